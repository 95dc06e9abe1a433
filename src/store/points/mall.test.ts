import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useMallStore } from './mall'

const { backend, signInColleague } = useDemoBackend()

const home = {
  recipient: '林晓雯',
  recipientNumber: '13800138000',
  recipientAddress: '南京东路 299 号',
  postcode: '',
}
const office = { ...home, recipientAddress: '天钥桥路 133 弄' }

it('the order follows what becomes of its address in the book', async () => {
  signInColleague()
  const mall = useMallStore()
  await mall.saveAddress(home)
  await mall.saveAddress(office)
  await mall.chooseDefaultAddress()
  const [first, second] = mall.addressList
  expect(mall.orderInfo.curSelAddress).toMatchObject(home)

  await mall.saveAddress({ ...home, recipient: '冯志远' }, first!.id)
  expect(mall.orderInfo.curSelAddress?.recipient).toBe('冯志远')
  await mall.saveAddress({ ...office, recipient: '苏曼' }, second!.id)
  expect(mall.orderInfo.curSelAddress?.recipient).toBe('冯志远')

  backend().controls.trouble({ path: 'set-default', cut: 'answer', times: 1 })
  await mall.setDefaultAddress(second!)
  expect(mall.orderInfo.curSelAddress?.id).toBe(second!.id)
  expect((await mall.getAddressList()).map(({ isDefault }) => isDefault)).toEqual([0, 1])

  await mall.deleteAddress(first!)
  expect(mall.orderInfo.curSelAddress?.id).toBe(second!.id)
  await mall.deleteAddress(second!)
  expect(mall.orderInfo.curSelAddress).toBeNull()
  expect(await mall.getAddressList()).toEqual([])
})

it('an address is saved once, though the answer is lost', async () => {
  signInColleague()
  const mall = useMallStore()
  backend().controls.trouble({ path: 'receiving-address', method: 'POST', cut: 'answer', times: 1 })
  await mall.saveAddress(home)
  expect(await mall.getAddressList()).toHaveLength(1)

  // Put right while the first try is still on its way: it is another one.
  const corrected = { ...office, recipientNumber: '13900139000' }
  await Promise.all([mall.saveAddress(office), mall.saveAddress(corrected)])
  expect(await mall.getAddressList()).toContainEqual(expect.objectContaining(corrected))
})
