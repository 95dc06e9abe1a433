// Stands in for WeChat's script: `shared` is what its menu would share.
const listen = (share) => (window.wx.shared = share)
window.wx = {
  config() {},
  ready: (listener) => listener(),
  onMenuShareAppMessage: listen,
  onMenuShareTimeline: listen,
}
