type EffectName = 'fadeIn' | 'fadeIns' | 'fadeInUp' | 'fadeInDown' | 'zoomIn'

/** How something comes in with its slide, and after how many seconds: `<p v-bind="effect('fadeInUp', 0.8)">`. */
export function effect(name: EffectName, seconds: number): object {
  return { class: `effect ${name}`, style: { '--after': `${seconds}s` } }
}

/** Like `effect`, for what comes in by itself in the dark skin only: in the light one, it comes in with its card. */
export function darkEffects(skinNum: boolean): typeof effect {
  return (name, seconds) => (skinNum ? effect(name, seconds) : {})
}
