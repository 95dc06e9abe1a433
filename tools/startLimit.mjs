/** What may load before the login form can be used: thousand bytes of JavaScript and CSS, compressed. */
export const startKilobytes = 104
/** What the home page may wait for on top of that, in the same measure: it loads anew with each release. */
export const homeKilobytes = 85
