/**
 * When a screen has last asked for anything: what was asked for right after a change may not know of it (`noteChange`).
 * It stands apart because the login page writes it, too, and does without `olderCopy.ts`.
 */
export const lastReading = { askedAt: -Infinity }
