/** When a screen has last asked for anything: what was asked for right after a change may not know of it (`noteChange`). */
export const lastReading = { askedAt: -Infinity }
