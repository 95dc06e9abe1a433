import { proxyPartOf } from '@/commons/settings'

/** Where people's uploads lie on the platform, its file service first. */
export function uploadFolders(): string[] {
  return (import.meta.env.VITE_UPLOAD_PATHS ?? '')
    .split(',')
    .map((path) => path.trim().replace(/\/+$/, ''))
    .filter(Boolean)
}

/** The file service's path as browsers ask for it. Landing pages ask, too: they have the edition's settings alone. */
export function fileServicePath(): string {
  const [path = ''] = uploadFolders()
  if (!path || import.meta.env.VITE_USE_PROXY !== 'true') return path
  return `/${proxyPartOf(import.meta.env.VITE_PROXY_VERSION)}${path}`
}

/** Anybody may have written a page there. Some servers take small letters for capital ones. */
export function isUpload(address: URL): boolean {
  const path = `${pathAsServed(address)}/`.toLowerCase()
  return uploadFolders().some((folder) => path.includes(`${folder}/`.toLowerCase()))
}

/** Servers read a letter's code as the letter, drop what stands behind ";", and follow steps to other folders. */
function pathAsServed({ pathname }: URL): string {
  const plain = pathname
    .replace(/%([0-7][\da-f])/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)))
    .replace(/;[^/\\]*|[?#]/g, '')
    .replace(/[/\\]+/g, '/')
  return new URL(plain, 'https://platform').pathname
}
