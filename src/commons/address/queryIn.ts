/** The values of an address's query. Tokens and tickets hold a "+", which browsers would take for a blank. */
export function queryIn(search: string): URLSearchParams {
  return new URLSearchParams(search.replace(/\+/g, '%2B'))
}
