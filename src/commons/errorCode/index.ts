import { defineTexts } from '../texts'

/**
 * What the backend's refusals mean to a learner, by their code.
 * Where a code has no text, `gone`, `forbidden` and `refused` tell what the platform has decided, and 3 of any other
 * trouble. `network` stands for a request without an answer.
 */
export const errorCodeStrings = defineTexts({
  zh: {
    network: '网络连接失败，请检查网络后重试',
    3: '系统繁忙，请稍后重试',
    gone: '该资源已不存在',
    forbidden: '暂无访问权限',
    refused: '平台未通过此请求，如有疑问请联系管理员',

    // Signing in
    90106: '账号或密码错误，请重新输入',
    90110: '该账号或手机号已注册，请直接登录',
    90118: '图形验证码错误，请重新输入',
    90121: '为保护账号安全，请输入图形验证码后再登录',
    90123: '平台不存在，请核对平台名称',
    90127: '企业已过期，请联系管理员',
    90128: '企业未生效，请联系管理员',
    90129: '企业已被禁用，请联系管理员',
    90130: '未找到绑定的账号、手机或邮箱，请联系管理员',
    90132: '当前登录人数已达最大在线数，请稍后再试',
    90144: '该微信尚未绑定账号，请先绑定',
    90901: '您的账号已在其他设备登录，请重新登录',
    90902: '您已被管理员下线，请重新登录',

    // Account and face
    20100: '无法注册人脸，请联系管理员',
    20134: '验证失败，请核对后重试',
    20151: '照片中的人脸不清晰，请正对镜头重新拍摄',
    90137: '人脸服务暂不可用，您可以先跳过验证',

    // What a learner opens, hands in or publishes
    30117: '直播不存在或已被删除',
    30120: '您不在本场考试的参考名单中，如有疑问请联系管理员',
    30149: '考试已结束，不能再提交答卷',
    30207: '该答卷已有人评阅，请选择其他答卷',
    40312: '直播名称在系统内已存在，不允许重名',
    40318: '直播不存在',
    60104: '该提报不存在或已被删除',
    70120: '您暂时不能发布问题，如有疑问请联系管理员',
    80019: '评分时间已过',
    80100: '您没有权限查看该内容，如需查看请联系管理员',
    100019: '您已在其他终端进入直播，请退出后再进入',
    900005: '该内容已不存在或已下架',

    // Points mall
    21901: '收货地址有误，请核对后重新保存',
    33023: '该商品已下架，看看其他商品吧',
    33024: '该商品库存不足，请减少数量或看看其他商品',

    // Quiz game
    33301: '请先通过前面的关卡',
    33302: '本局已经结束，请重新开始',
  },
  en: {
    network: 'No connection. Check your network and try again.',
    3: 'The system is busy. Please try again later.',
    gone: 'This is not available any more.',
    forbidden: 'You do not have access to this.',
    refused: 'The platform has turned this down. If you don’t know why, ask your administrator.',

    90106: 'Wrong account or password. Please try again.',
    90110: 'This account or phone number is registered already. Please sign in.',
    90118: 'That is not the code in the picture. Please try again.',
    90121: 'To protect your account, enter the code in the picture and sign in again.',
    90123: 'There is no platform of that name. Please check it.',
    90127: "Your company's access has expired. Please contact your administrator.",
    90128: "Your company's access has not started yet. Please contact your administrator.",
    90129: "Your company's access is switched off. Please contact your administrator.",
    90130: 'No account, phone number or e-mail address matches. Please contact your administrator.',
    90132: 'Too many people are signed in at the moment. Please try again later.',
    90144: 'This WeChat account is not linked yet. Please link it first.',
    90901: 'Your account was used to sign in on another device. Please sign in again.',
    90902: 'An administrator has signed you out. Please sign in again.',

    20100: 'Your face cannot be registered. Please contact your administrator.',
    20134: 'That could not be verified. Please check and try again.',
    20151: 'Your face is not clear in the photo. Look straight at the camera and take another.',
    90137: 'The face check is not available now. You can skip it.',

    30117: 'This live broadcast does not exist any more.',
    30120: 'You are not on the list for this exam. Please ask your administrator.',
    30149: 'The exam is over. Answers can no longer be handed in.',
    30207: 'Somebody else has marked this paper. Please choose another one.',
    40312: 'There is a live broadcast of that name already. Please choose another name.',
    40318: 'This live broadcast does not exist.',
    60104: 'This nomination does not exist any more.',
    70120: 'You cannot publish questions at the moment. Please ask your administrator.',
    80019: 'The time for scoring is over.',
    80100: 'You do not have access to this. Please ask your administrator.',
    100019: 'You are in this live broadcast on another device. Leave it there first.',
    900005: 'This is not available any more.',

    21901: 'The delivery address is not valid. Please check it and save again.',
    33023: 'This item is no longer on offer. Have a look at the others.',
    33024: 'Only a few are left. Take fewer, or have a look at the others.',

    33301: 'Pass the levels before this one first.',
    33302: 'This round is over. Please start a new one.',
  },
})
