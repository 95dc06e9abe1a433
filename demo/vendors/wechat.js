// Stands in for WeChat's script: `shared` is what its menu would share, and codes are typed.
let [signed, isPermitted] = ['', false]
const listen = (share) => (window.wx.shared = share)
window.wx = {
  // A signature runs out after a while, here at once: whoever sends it again may do nothing more.
  config({ signature }) {
    isPermitted = signature !== signed
    signed = signature
  },
  ready: (listener) => isPermitted && listener(),
  error: (listener) => isPermitted || listener({ errMsg: 'config:invalid signature' }),
  onMenuShareAppMessage: listen,
  onMenuShareTimeline: listen,
  scanQRCode({ success, cancel, fail }) {
    if (!isPermitted) return fail({ errMsg: 'scanQRCode:permission denied' })
    const resultStr = window.prompt('Text of the code')
    if (resultStr) success({ resultStr })
    else cancel()
  },
}
