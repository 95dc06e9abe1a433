import { beforeAll, expect, it, vi } from 'vitest'
import { showToast } from '@/commons/toast'
import { tellWhatIsCut } from './pasted'

vi.mock('@/commons/toast')
beforeAll(tellWhatIsCut)

it.each([
  { most: 6, pasted: '1234567', isTold: true },
  { most: 6, pasted: '123456\n', isTold: false },
  { most: 6, value: '12', pasted: '34567', isTold: true },
  { most: 6, value: '12', isSelected: true, pasted: '34567', isTold: false },
  { pasted: '1234567', isTold: false },
])(
  '$pasted into a field of $most with "$value": told $isTold',
  ({ most, value = '', isSelected, pasted, isTold }) => {
    vi.mocked(showToast).mockReset()
    const field = document.createElement('input')
    document.body.replaceChildren(field)
    if (most) field.maxLength = most
    field.value = value
    field.setSelectionRange(isSelected ? 0 : value.length, value.length)
    const clipboardData = { getData: () => pasted }
    field.dispatchEvent(Object.assign(new Event('paste', { bubbles: true }), { clipboardData }))
    expect(showToast).toHaveBeenCalledTimes(Number(isTold))
  },
)
