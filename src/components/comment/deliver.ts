import { findSensitiveWords, type Posted } from '@/api/comment'
import { showToast } from '@/commons/toast'
import { componentsStrings } from '../i18n'
import { tellFailure } from './tell'

/** Posts what holds no forbidden word, and tells the learner what became of it. */
export async function deliver<Answer extends Posted>(
  text: string,
  position: 'middle' | 'bottom',
  post: () => Promise<Answer>,
): Promise<Answer | undefined> {
  const { commitCommentAuditTips, commitCommentAuditStatus, commitCommentSuccess } = componentsStrings
  try {
    const words = await findSensitiveWords(text)
    if (words.length) {
      showToast(
        commitCommentAuditTips.replace('{0}', () => words.join()),
        { position },
      )
      return undefined
    }
    const posted = await post()
    showToast(posted.auditStatus === 0 ? commitCommentAuditStatus : commitCommentSuccess, { position })
    return posted
  } catch (failure) {
    tellFailure(failure, componentsStrings.commitCommentFailed)
    return undefined
  }
}
