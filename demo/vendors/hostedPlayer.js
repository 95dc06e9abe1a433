// Stands in for the player of hosted videos: a film with the browser's own controls.
window.Aliplayer = function ({ id, source, cover, autoplay, width, height }, created) {
  const place = document.getElementById(id)
  const film = Object.assign(document.createElement('video'), {
    src: source,
    poster: cover,
    controls: true,
    autoplay,
  })
  Object.assign(film.style, { width, height })
  place.replaceChildren(film)
  Object.assign(this, {
    // "ready" waits for the metadata, since the film's duration is unknown before. Other names go
    // to the video element unchanged, so they must be events it really fires.
    on: (event, listener) => film.addEventListener(event === 'ready' ? 'loadedmetadata' : event, listener),
    getDuration: () => film.duration,
    getCurrentTime: () => film.currentTime,
    seek: (second) => (film.currentTime = second),
    setSpeed: (speed) => (film.playbackRate = speed),
    loadByUrl: (address) => (film.src = address),
    play: () => film.play().catch(() => undefined),
    pause: () => film.pause(),
  })
  // Runs before the constructor returns, so the callback must use its argument, not the variable
  // being assigned.
  created(this)
}
