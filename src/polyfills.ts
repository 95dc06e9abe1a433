// What web views of 2020 (Chrome 87, iOS 14) lack, and the app or its libraries need.
type List = { length: number; [index: number]: unknown }

function at(this: List, index: number): unknown {
  // No index, or NaN, counts as 0. In a list of three, -1 reads place 2.
  const place = Math.trunc(index) || 0
  return this[place < 0 ? this.length + place : place]
}

// The last is the constructor from which all typed arrays inherit.
for (const list of [Array, String, Object.getPrototypeOf(Uint8Array)]) {
  if (!('at' in list.prototype)) {
    // Not enumerable, so that `for...in` over an array doesn't meet it.
    Object.defineProperty(list.prototype, 'at', { value: at, writable: true, configurable: true })
  }
}

if (!('hasOwn' in Object)) {
  Object.defineProperty(Object, 'hasOwn', {
    value: (owner: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, key),
    writable: true,
    configurable: true,
  })
}

if (!('timeOrigin' in Performance.prototype)) {
  // `now()` counts from the origin, so the difference is the origin itself.
  Object.defineProperty(Performance.prototype, 'timeOrigin', { value: Date.now() - performance.now() })
}
