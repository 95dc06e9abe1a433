import { defineTexts } from '@/commons/texts'

/** The home page's frame: its header, the choice of a home, the menu and the announcements. */
export const portalStrings = defineTexts({
  zh: {
    chooseHome: '切换机构',
    organization: '机构',
    loadMore: '加载更多',
    voiceSearch: '语音搜索',
    scan: '扫一扫',
    messages: '消息',
    unreadMessages: '消息，有未读',
    announcements: '运营公告',
    downloads: '我的下载',
    settings: '设置',
    createLive: '创建直播',
    menu: '主导航',
    open: '展开',
    takeUp: '收起',
    notGranted: '功能权限未开启，快联系管理员吧~',
  },
  en: {
    chooseHome: 'Choose organization',
    organization: 'Organization',
    loadMore: 'Show more',
    voiceSearch: 'Search by voice',
    scan: 'Scan a code',
    messages: 'Messages',
    unreadMessages: 'Messages, some unread',
    announcements: 'Announcements',
    downloads: 'My downloads',
    settings: 'Settings',
    createLive: 'Create a live broadcast',
    menu: 'Main menu',
    open: 'More',
    takeUp: 'Less',
    notGranted: 'This is not open to you yet. Please ask your administrator.',
  },
})
