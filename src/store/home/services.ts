import { finishFirstSetting } from '@/api/accountSetup'
import { readRule } from '@/commons/firmRule'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { untilCalm } from '@/commons/navigation/untilCalm'
import { presentWish } from '@/commons/navigation/wishes'
import { ownId, root } from '@/commons/root'
import { changeUser } from '@/commons/session/currentUser'
import { forSameLearner } from '@/commons/session/sameLearner'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'

/** What the home portal does beside its page. */

const texts = defineTexts({
  zh: {
    reminder: '温馨提示',
    givenPassword: '您的密码为初始密码，\n请修改后再使用!',
    changePassword: '修改密码',
    later: '稍后处理',
    changeLater: '在个人中心中可以继续修改初始密码',
  },
  en: {
    reminder: 'A reminder',
    givenPassword: 'You still use the password that you were given.\nPlease choose one of your own.',
    changePassword: 'Change password',
    later: 'Later',
    changeLater: 'You can change it in your profile at any time',
  },
})

/**
 * The first-day check goes away a moment later, when it is known whether the learner still has to change a given
 * password.
 */
export async function setFirst(memberId: string): Promise<void> {
  await masked(() => finishFirstSetting(memberId))
  const { rootOrganization, initSetting } = root.global.currentUser ?? {}
  setTimeout(async () => {
    await getFirstPwdUpdate({ oId: rootOrganization?.id ?? '', initSetting }).catch(console.warn)
    if (ownId() === memberId) changeUser({ initSetting: 1 })
  }, 1000)
}

/** Who still has the password of the first day is asked to change it, where the firm wants that. */
export async function getFirstPwdUpdate(member: { oId: string; initSetting?: 0 | 1 }): Promise<void> {
  const isUndisturbed = presentWish()
  const { value } = await forSameLearner(readRule('PSW_FORCE_UPDATE', { organizationId: member.oId }))
  if (Number(value.PSW_FORCE_UPDATE ?? 0) !== 0 && !member.initSetting) void offerNewPassword(isUndisturbed)
}

/** They are asked once only: no screen may open over the question, nor may it lie over what somebody has just opened. */
async function offerNewPassword(isUndisturbed: () => boolean): Promise<void> {
  await forSameLearner(untilCalm(isUndisturbed))
  const question = {
    title: texts.reminder,
    message: texts.givenPassword,
    confirmText: texts.changePassword,
    cancelText: texts.later,
    cancel: true,
    mustRead: true,
  }
  if (await forSameLearner(showMessageBox(question))) await openScreen('resetPass', { isOffered: true })
  else showToast(texts.changeLater)
}
