/**
 * Milliseconds after which a page that still runs stays. iPhones end all requests of a page before they load it anew, as
 * if the connection had broken: until then, nobody can tell one from the other.
 */
export const longestGoodbye = 2000
