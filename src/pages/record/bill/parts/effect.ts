type EffectName = 'fadeIn' | 'fadeIns' | 'fadeInUp' | 'fadeInDown' | 'zoomIn'

/** How something comes in with its slide, and after how many seconds: `<p v-bind="effect('fadeInUp', 0.8)">`. */
export function effect(name: EffectName, seconds: number): object {
  return { class: `effect ${name}`, style: { '--after': `${seconds}s` } }
}

/** The same for what comes in by itself in the dark skin; in the light one, a card brings it. */
export function darkEffects(skinNum: boolean): typeof effect {
  return (name, seconds) => (skinNum ? effect(name, seconds) : {})
}
