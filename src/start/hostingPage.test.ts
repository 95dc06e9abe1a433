import { parse } from 'acorn'
import { expect, it } from 'vitest'
import page from '../../index.html?raw'

it('engines that are too old for the app can read the script that says so', () => {
  const scripts = [...page.matchAll(/<script>(.*?)<\/script>/gs)].map(([, script]) => script!)
  expect(scripts).not.toEqual([])
  for (const script of scripts) parse(script, { ecmaVersion: 5 })
})
