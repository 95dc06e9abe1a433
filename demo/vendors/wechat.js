// Stands in for WeChat's script: `shared` is what its menu would share, and codes are typed.
const listen = (share) => (window.wx.shared = share)
window.wx = {
  config() {},
  ready: (listener) => listener(),
  onMenuShareAppMessage: listen,
  onMenuShareTimeline: listen,
  scanQRCode({ success, cancel }) {
    const resultStr = window.prompt('Text of the code')
    if (resultStr) success({ resultStr })
    else cancel()
  },
}
