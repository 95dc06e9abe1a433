import type { PluginCall } from '@/commons/plugin'
import { ownId } from '@/commons/root'
import { settings } from '@/commons/settings'
import { getDownloadFolder } from './downloadRecord'

/**
 * What the phone's reader needs for a book that lies at `path`: an iPhone's one looks for it among the files of whom it
 * belongs to. `options` are what the reader shows beside the book.
 */
export function bookParams(path: string, id: string, options: unknown[] = []): PluginCall {
  const single = settings().global.SIMPLA_DOWNLOAD_DIR
  const owner = path.startsWith(`${getDownloadFolder(single)}/`) ? single : ownId()
  return {
    androidParams: [path, ...options],
    iosParams: [path, owner, id, 'epub', ...(options.length ? [options] : [])],
  }
}
