import { isIOS } from '@/commons/env'

/** How the phone is held: upright, or on one of its sides. */
export type Orientation = 'upright' | 'left' | 'right'

type Range = [after: number, before: number]
const ranges: Record<'ios' | 'android', Record<Orientation, Range>> = {
  ios: { upright: [-10, 30], left: [50, 90], right: [-90, -50] },
  android: { upright: [-10, 10], left: [-90, -70], right: [70, 90] },
}

/** What a tilt in degrees says; nothing between the ranges, where the screen stays as it is. */
export function tiltedTo(angle: number): Orientation | undefined {
  const own = Object.entries(ranges[isIOS ? 'ios' : 'android']) as [Orientation, Range][]
  return own.find(([, [after, before]]) => angle > after && angle < before)?.[0]
}
