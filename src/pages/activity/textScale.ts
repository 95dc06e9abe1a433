/** How much larger than usual the phone shows text: a learner may have chosen that in its settings. */
export function textScale(): number {
  const probe = document.createElement('span')
  probe.textContent = 'M'
  probe.style.cssText = 'position: absolute; font-size: 100px; line-height: 1'
  document.body.append(probe)
  const scale = probe.offsetHeight / 100
  probe.remove()
  return scale
}
