// Stands in for the whiteboard service's script: one page on which the lecturer has written.
window.liveWhiteboard = {
  joinRoom: async ({ uuid, roomToken }) => {
    // In an async function this rejects the promise, so callers meet it where they await the room.
    if (!uuid || !roomToken) throw new Error('No such whiteboard')
    return {
      setZoomScale() {},
      disableOperations() {},
      bindHtmlElement(element) {
        // Replaces whatever the element held. The `viewBox` scales the drawing to the element: at
        // 640 by 360 everything is twice its size.
        element.innerHTML = `<svg viewBox="0 0 320 180" width="100%" height="100%" font-size="14" fill="#1f2329">
          <rect width="320" height="180" fill="#fffdf5"/>
          <text x="20" y="34" font-size="18" font-weight="600">橱窗三步</text>
          <text x="20" y="66">1. 主推商品放在眼睛的高度</text>
          <text x="20" y="92">2. 红色不超过三分之一</text>
          <text x="20" y="118">3. 灯光从侧面打，留出影子</text>
          <path d="M20 140q70-16 140 0t140 0" fill="none" stroke="#d54941" stroke-width="3"/>
        </svg>`
      },
    }
  },
}
