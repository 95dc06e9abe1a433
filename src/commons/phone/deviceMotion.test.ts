import { expect, it } from 'vitest'
import { tiltAngle } from './deviceMotion'

it.each([
  { x: 9.81, z: 0, onIOS: false, angle: -90 },
  { x: -4.905, z: 0, onIOS: true, angle: 45 },
  { x: 9.81, z: 5, onIOS: false, angle: null },
  { x: 9.81, z: 5, onIOS: true, angle: -90 },
  { x: 9.81, z: -5, onIOS: true, angle: null },
])('gravity of $x to the side and $z to the front is $angle degrees', ({ x, z, onIOS, angle }) => {
  expect(tiltAngle(x, z, onIOS)).toBe(angle)
})
