/** The app's own addresses as the server's routes: both sides keep one table. */

export const path = (address: string): string => `/${address}`
export const at = (address: (id: string) => string): string =>
  path(address('{id}')).replace('%7Bid%7D', ':id')
