import { expect, it } from 'vitest'
import { roughly } from './wait'

it('phones that begin to wait together ask one after the other', () => {
  const pauses = Array.from({ length: 1000 }, () => roughly(1000))
  expect(Math.min(...pauses)).toBeGreaterThanOrEqual(500)
  expect(Math.max(...pauses)).toBeLessThan(1500)
  expect(new Set(pauses.map((pause) => Math.floor(pause / 100))).size).toBe(10)
})
