import { isPhone } from '../env'

/** Words for whoever holds a phone. At a computer, where they would be false, others take their place. */
export function onPhones(words: string, atComputers: string): string {
  return isPhone ? words : atComputers
}

/** Words that send people from their phone to a computer. Whoever sits at one reads where it opens. */
export const toComputer = {
  zh: (words: string): string => onPhones(words, '请在学习平台的电脑版网站打开'),
  en: (words: string): string => onPhones(words, 'Please open it on the platform’s desktop site.'),
}
