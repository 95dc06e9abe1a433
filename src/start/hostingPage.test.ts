/*
 * Parses the inline scripts of both pages as ES5, where `const` or an arrow function is an error.
 */
import { parse } from 'acorn'
import { expect, it } from 'vitest'
import page from '../../index.html?raw'
import cover from './cover.html?raw'

it.each([page, cover])('engines that are too old for the app can read the scripts that say so', (part) => {
  const scripts = [...part.matchAll(/<script>(.*?)<\/script>/gs)].map(([, script]) => script!)
  // Without a match, the loop would check nothing and pass.
  expect(scripts).not.toEqual([])
  for (const script of scripts) parse(script, { ecmaVersion: 5 })
})
