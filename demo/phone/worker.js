// Answers the addresses of the demo phone's files from the browser's storage, whole or in the part asked for.
const worker = /** @type {any} */ (self)

worker.addEventListener('install', () => worker.skipWaiting())
worker.addEventListener('activate', (/** @type {any} */ event) => event.waitUntil(worker.clients.claim()))
worker.addEventListener('fetch', (/** @type {any} */ event) => {
  if (event.request.url.includes('/demo-phone-files/')) event.respondWith(answer(event.request))
})

/** @param {Request} request */
async function answer(request) {
  const cache = await caches.open('demo-phone-files')
  const stored = await cache.match(request.url, { ignoreVary: true })
  if (!stored) return new Response('', { status: 404 })
  const range = /^bytes=(\d+)-(\d*)$/.exec(request.headers.get('Range') ?? '')
  if (!range) return stored

  const file = await stored.blob()
  const start = Number(range[1])
  const end = range[2] ? Math.min(Number(range[2]), file.size - 1) : file.size - 1
  return new Response(file.slice(start, end + 1), {
    status: 206,
    headers: {
      'Content-Type': file.type,
      'Content-Range': `bytes ${start}-${end}/${file.size}`,
      'Accept-Ranges': 'bytes',
    },
  })
}
