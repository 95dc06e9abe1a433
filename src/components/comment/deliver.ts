import { findSensitiveWords, type Posted } from '@/api/comment'
import { Setback } from '@/commons/failure'
import { sendOnce, type Attempt } from '@/commons/sendOnce'
import { showToast } from '@/commons/toast'
import { componentsStrings } from '../i18n'
import { tellFailure } from './tell'

/** Posts what holds no forbidden word, once, and tells the learner what became of it. */
export async function deliver(
  text: string,
  position: 'middle' | 'bottom',
  attempt: Attempt<Posted>,
): Promise<Posted | undefined> {
  const { commitCommentAuditTips, commitCommentAuditStatus, commitCommentSuccess } = componentsStrings
  async function allow(): Promise<void> {
    const words = await findSensitiveWords(text)
    if (!words.length) return
    showToast(
      commitCommentAuditTips.replace('{0}', () => words.join()),
      { position },
    )
    throw new Setback()
  }
  try {
    const posted = await sendOnce({ ...attempt, allow })
    showToast(posted.auditStatus === 0 ? commitCommentAuditStatus : commitCommentSuccess, { position })
    return posted
  } catch (failure) {
    tellFailure(failure, componentsStrings.commitCommentFailed)
    return undefined
  }
}
