/**
 * When iPhones load a page anew, they first end all of its requests, as if the connection had broken. A page that still
 * runs after so many milliseconds stays: only then can it tell one from the other.
 */
export const longestGoodbye = 2000
