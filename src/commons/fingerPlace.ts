export type FingerPlace = { x: number; y: number }

/** To be compared with later. Some iPhones use one `Touch` for all events of a finger: a kept one would move along. */
export const placeOf = (finger: Touch | undefined): FingerPlace | undefined =>
  finger && { x: finger.clientX, y: finger.clientY }
