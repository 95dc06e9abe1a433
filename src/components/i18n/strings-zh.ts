import { onPhones } from '@/commons/i18n/phoneWords'

export const zh = {
  // Cache, readers and players
  componentsClear: '清除缓存',
  componentsSuccess: '清除成功！',
  componentsFirstPage: '已翻到第一页了',
  componentsLastPage: '已翻到最后一页了',
  previousPhoto: '上一张',
  nextPhoto: '下一张',
  slide: (place: number, count: number): string => `第 ${place} 张图，共 ${count} 张`,

  // Comments
  componentsTop: '顶',
  componentsMaster: '精',
  componentsTips1: '评论成功！！',
  componentsTips2: '取消评论',
  componentsTips3: '说点什么…',
  componentsTips4: '请输入讨论的内容',
  componentsTips5: '讨论的内容不能超过3000个字符!',

  // Players
  componentsTips6: '请选择视频清晰度',
  componentsTips7: '播放将消耗',
  componentsFlow: '流量',
  componentsKeepPlay: '继续播放',
  componentsSubmit: '发送',

  // Filter menus
  componentsType: '类别',
  componentsSort: '排序',
  componentsNewest: '最新',
  componentsHottest: '最热',
  componentsPraise: '好评',
  componentsDefaultAddress: '默认地址',
  componentsOriginalPainting: '原图',

  // Exam records, by their status
  componentsStatues: {
    0: '全部',
    1: '未开始',
    2: '进行中',
    4: '异常',
    5: '待评卷',
    6: '及格',
    7: '不及格',
    8: '已完成',
    9: '良好',
    10: '优秀',
  },
  componentsTypeAndSort: '类别和排序',
  componentsFootText: '已经到底了',

  // Lists and long texts
  componentsUnfold: '展开',
  componentsFold: '收起',
  componentsListScrollTips1: '释放刷新',
  componentsListScrollTips2: '下拉刷新',
  componentsListScrollTips3: '加载中...',
  componentsListScrollTips4: '没有更多了',
  componentsMask: '正在加载中...',
  componentsCourseMenu: { courseMenu: '课程目录', all: '全部', back: '返回', other: '其他', no: '暂无目录' },

  // Saving pictures, public notices
  componentsSaveSucess: '保存成功！',
  componentsSavedToPhotos: '保存到相册！',
  componentsSaveError: '保存失败！',
  componentsKnow: '知道了',
  componentsGoNow: '立即前往',

  // Replies
  componentsReply: '回复',
  componentsSend: '发送',
  componentsReport: '举报',
  componentsDelete: '删除',
  componentsSaySomeThing: '说点什么…',
  componentsDiscussLimit1: '请输入讨论的内容!',
  componentsDiscussLimit2: '讨论的内容不能超过3000个字符!',
  componentsDiscussLimit3: '暂不支持输入表情!',
  componentsDiscussTips1: '温馨提示',
  componentsDiscussTips2: '请确认是否删除',
  componentsResult: '确认',

  // Scores
  componentsScoreTips1: '查看学习内容评分',
  componentsScoreTips2: '欢迎对学习内容进行评分',
  componentsScoreTips3: '请选择评分!',
  componentsScoreTips4: '评分成功',
  componentsScore: '评分',
  componentsSubmitText: '提交',

  // Sharing
  componentsCancel: '取消',
  componentsShare: {
    operation: '操作',
    shareTo: '分享到',
    /** What a shared title begins with, by the kind of the shared item. */
    shareType: {
      1: '【课程】',
      2: '【专题】',
      3: '【知识】',
      4: '【直播】',
      5: '【Murmel】',
      6: '【调研】',
      7: '【APP】',
      8: '【讨论】',
      9: '【内容】',
      10: '【内容】',
      11: '【分享】',
    },
    shareItemList: { 0: '微信朋友圈', 1: '微信好友', 2: 'QQ空间', 3: '新浪微博', 4: 'Murmel' },
  },
  componentsShareSuccess: '分享成功',
  componentsShareQQError: '未检测到QQ客户端!',
  componentsShareWeiBoError: '未检测到微博客户端!',
  componentsShareWeixinError: '未检测到微信客户端!',

  // What stands in place of content
  componentsStatusComponentsLoadError: '加载失败',
  componentsStatusComponentsLoadAgain: '重新加载',
  componentsStatusComponentsLoading: '努力加载中...',
  componentsStatusComponentsNoDownContent: '暂无下载内容',
  componentsStatusComponentsNoContent: '暂无内容',
  componentsStatusComponentsAskNoContent: '暂无与你相关的内容，赶快去关注你喜欢的内容吧！',
  componentsStatusComponentsAskNoTopic: '暂无可选标签',
  componentsStatusComponentsNoSearch: '没有搜索结果',
  componentsStatusComponentsNoPower: '您没有权限查看该赛事',
  componentsStatusComponentsNoResources: '该资源已不存在',
  componentsStatusComponentsNoWifi: onPhones('暂无网络，请检查您的手机是否联网', '暂无网络，请检查网络连接'),
  toDownloads: '看已下载的内容',
  componentsStatusComponentsTaskEnd: '真厉害，你的任务都完成了',

  // Reporting a comment
  componentsTipoffReport: '举报',
  componentsTipoffReportText: '举报说明',
  componentsTipoffReportReasonText: '请说明你的举报理由',
  componentsTipoffLimit1: '违反法律法规',
  componentsTipoffLimit2: '内容不准确',
  componentsTipoffLimit3: '垃圾信息',
  componentsTipoffLimit4: '其他',
  componentsTipoffLimit5: '请选择举报类型',
  componentsTipoffLimit6: '请输入举报内容!',
  componentsTipoffLimit7: '举报内容不能超过1000个字符!',
  componentsTipoffLimit8: '举报成功,等待管理员处理!',
  componentsTipoffLimit9: '您已举报过该内容，请耐心等待审核!',

  componentsCheckWifi: '请检查设备网络',

  // What became of a comment
  commitCommentSuccess: '发送成功',
  commitCommentFailed: '提交失败',
  commitCommentAuditStatus: '发送成功，等待管理员审核!',
  commitCommentAuditTips: '您好，您发表的内容被系统检测到包含敏感词{0}，请重新编辑!',
  commitCommentDelSuccess: '删除成功',
  commitCommentDelFailed: '删除失败',
  replyDetail: '讨论详情',

  // Firms in the course filter
  companyName: { allCourse: '全部课程', otherCourse: '其他课程', rootCourse: '集团目录' },
}
