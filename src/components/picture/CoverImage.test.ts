/*
 * Mounts the cover and plays the browser's part by triggering `error` on its picture, then looks
 * whether an `img` or a drawn `svg` stands there. The network's state is shared through `root`,
 * which the second test leaves connected.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import type { CoverType } from '@/commons/look/covers'
import { root } from '@/commons/root'
import CoverImage from './CoverImage.vue'

it('draws a cover where a picture is missing or broken, and tries the next picture', async () => {
  const cover = mount(CoverImage, { props: { src: 'https://a.example/1.png', type: 'course' } })
  expect(cover.find('svg').exists()).toBe(false)
  await cover.get('img').trigger('error')
  expect(cover.find('img').exists()).toBe(false)
  expect(cover.find('svg').exists()).toBe(true)

  // The failure belongs to the old address: a new one has to get its own try.
  await cover.setProps({ src: 'https://a.example/2.png' })
  expect(cover.get('img').attributes('src')).toBe('https://a.example/2.png')
  await cover.setProps({ src: '' })
  expect(cover.find('svg').exists()).toBe(true)
})

it('a picture that broke off a moment before the phone told of a lost network comes once that is back', async () => {
  const cover = mount(CoverImage, { props: { src: 'https://a.example/1.png' } })
  await cover.get('img').trigger('error')
  for (const isConnected of [false, true]) {
    // Each step gets its own tick. Vue's watchers run in batches, so going off and on within one
    // tick could look like no change.
    root.isConnectNetwork = isConnected
    await nextTick()
  }
  expect(cover.find('img').exists()).toBe(true)
})

it('the kinds of a mixed list differ by their colour', () => {
  const kinds: CoverType[] = [
    'course',
    'subject',
    'exam',
    'class',
    'gensee',
    'research',
    'knowledge',
    'match',
  ]
  const colours = kinds.map((type) =>
    mount(CoverImage, { props: { type } }).get('svg').element.getAttribute('style')!,
  )
  // A set drops equal styles: if two of the eight kinds shared one, it would hold seven.
  expect(new Set(colours).size).toBe(kinds.length)
})
