// Stands in for DingTalk's script: `title` is what its title bar would show.
const setTitle = ({ title }) => (window.dd.title = title)
window.dd = { ready: (listener) => listener(), biz: { navigation: { setTitle } } }
