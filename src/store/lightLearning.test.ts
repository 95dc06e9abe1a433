import { afterEach, expect, it, vi } from 'vitest'
import { isLightLearning } from './lightLearning'

afterEach(() => vi.unstubAllEnvs())

it.each([
  { address: 'https://light.example/x', isIts: true },
  { address: 'https://h5.light.example/x', isIts: true },
  { address: 'https://evil.example/light.example', isIts: false },
  { address: 'https://light.example.evil.example/', isIts: false },
  { address: 'https://light.example@evil.example/', isIts: false },
  { address: '/home/course', isIts: false },
])('$address belongs to the light-learning product: $isIts', ({ address, isIts }) => {
  expect(isLightLearning(address)).toBe(false)
  for (const site of ['light.example', 'https://light.example/']) {
    vi.stubEnv('VITE_LIGHT_LEARNING_SITE', site)
    expect(isLightLearning(address)).toBe(isIts)
  }
})
