/**
 * Lays the firm's mark over the sheet on show. For pages that preview spreadsheets: they set `scriptConfig` and then
 * load this file.
 */
;(() => {
  const { show, type, text, imgSrc, opacityImg, opacityText } = window.scriptConfig ?? {}
  if (!show) return

  const layer = document.createElement('div')
  layer.className = `watermark-for-excel-${Date.now().toString(36).toUpperCase()}`
  Object.assign(layer.style, { position: 'absolute', top: 0, left: 0, zIndex: 999, pointerEvents: 'none' })

  /** One tile is repeated: as elements, hundreds of copies would slow the sheet down. */
  function fill(tile, transparency) {
    layer.style.background = `url("${tile}")`
    layer.style.opacity = (100 - transparency) / 100
    document.querySelector('.tab-nav')?.addEventListener('click', () => setTimeout(mount))
    mount()
  }

  /** Moves the layer to the sheet on show and gives it that sheet's size. */
  function mount() {
    const table = document.querySelector('.cur table')
    const sheet = table?.closest('.cur')
    if (!sheet) return
    layer.style.width = `${table.offsetWidth}px`
    layer.style.height = `${table.offsetHeight}px`
    sheet.style.position = 'relative'
    sheet.append(layer)
  }

  function textTile() {
    const size = Math.ceil(text.length * 10) + 60
    const words = document.createElement('b')
    words.textContent = text
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}"><text x="50%" y="50%" font-size="14" text-anchor="middle" transform="rotate(-45 ${size / 2} ${size / 2})">${words.innerHTML}</text></svg>`
    return `data:image/svg+xml,${encodeURIComponent(svg)}`
  }

  function pictureTile(picture) {
    const canvas = Object.assign(document.createElement('canvas'), { width: 170, height: 170 })
    const pen = canvas.getContext('2d')
    pen.rotate(-Math.PI / 4)
    pen.translate(0, 80)
    pen.drawImage(picture, 0, 0, 80, 80)
    return canvas.toDataURL()
  }

  if (type === '2') fill(textTile(), opacityText)
  if (type === '1') {
    const picture = new Image()
    picture.crossOrigin = 'anonymous'
    picture.onload = () => fill(pictureTile(picture), opacityImg)
    picture.src = imgSrc
  }
})()
