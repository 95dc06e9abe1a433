import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { withTextId } from '../withTextId'

const book = 'api/v1/human/mall/receiving-address'

const paths = {
  setAddress: book,
  address: (id: string) => `${book}/${inPath(id)}`,
  setDefaultAddress: (id: string) => `${book}/set-default/${inPath(id)}`,
  addressList: `${book}/personal`,
}

/** Where goods and prizes are sent to. */
export type AddressForm = {
  recipient: string
  recipientNumber: string
  recipientAddress: string
  /** May be empty. */
  postcode: string
}
export type Address = AddressForm & {
  id: string
  /** 1: the one that counts unless another is chosen. */ isDefault: 0 | 1
}

export async function getAddressList(): Promise<Address[]> {
  const addresses = await request.list<Address>(paths.addressList)
  return addresses.map((address) => ({ ...withTextId(address), postcode: address.postcode ?? '' }))
}

export async function addAddress(address: AddressForm): Promise<void> {
  await request.post(paths.setAddress, address)
}

export async function editAddress(addressId: string, address: AddressForm): Promise<void> {
  await request.put(paths.address(addressId), { ...address, addressId })
}

export async function deleteAddress(addressId: string): Promise<void> {
  await request.delete(paths.address(addressId))
}

export async function setDefaultAddress(addressId: string): Promise<void> {
  await request.put(paths.setDefaultAddress(addressId))
}
