/**
 * What may load before the login form can be used: thousand bytes of JavaScript and CSS, compressed. A firm's settings are
 * in it, and need some room.
 */
export const startKilobytes = 107
/** What the home page may wait for on top of that, in the same measure: it loads anew with each release. */
export const homeKilobytes = 85
