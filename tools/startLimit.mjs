/** What may load before the login form can be used: thousand bytes of JavaScript and CSS, compressed. */
export const startKilobytes = 150
