import { addressIn } from '@/commons/address/addressIn'
import { getResourceUrl } from '@/commons/address/addresses'
import { isOpenableAddress } from '@/commons/address/outsideAddress'

type WebContent = {
  url?: string
  /** "h5": a path inside a courseware package; "excel": a preview address of the platform, which may be relative. */
  type?: string
  /** The courseware package. */
  resourceId?: string
}

/** Where the page lies that a screen was asked to show; undefined for what is no web address, or may not be opened. */
export function webAddress(content: WebContent): string | undefined {
  const address = completed(content)
  return isOpenableAddress(address) ? address : undefined
}

function completed({ url = '', type, resourceId = '' }: WebContent): string | undefined {
  if (/(https?|ftp):\/\/[^\s/]/i.test(url)) return addressIn(url)
  const beginsWithHost = /^[\w-]+(\.[\w-]+)+/.test(url)
  if (beginsWithHost) return `http://${url}`
  if (type === 'h5') {
    const server = getResourceUrl('default', 'viewUrl').replace(/\/?$/, '/')
    return `${server}ware/#/preview?id=${resourceId}&url=${server}scorm-file/${url}`
  }
  return type === 'excel' ? url : undefined
}
