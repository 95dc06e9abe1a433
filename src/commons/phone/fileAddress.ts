import type { LocalEntry } from '@/commons/plugin/shell'

/** Files of this phone, by their addresses: on some phones these begin with "https". */
const onPhone = new Set<string>()

/** The address under which the page itself can show a file. The phone's own player and viewers want its path. */
export function addressOfFile({ localURL }: LocalEntry): string {
  onPhone.add(localURL)
  return localURL
}

/** What lies on the phone uses no mobile data. */
export function comesByNetwork(address: string): boolean {
  return address.includes('http') && !onPhone.has(address)
}
