import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { fetchFile } from './files'

const { backend, signInColleague } = useDemoBackend()

it.each([
  { path: 'default/2024.05/photo.JPG', ending: 'JPG' },
  { path: 'https://files.example/film.mp4?sign=a.b', ending: 'mp4' },
  { path: 'default/2024.05/plan', ending: '' },
])('the file $path, of which nobody names the ending, has "$ending"', async ({ path, ending }) => {
  signInColleague()
  backend().controls.trouble({ path: 'file/safe', body: JSON.stringify({ path, configId: 'default' }) })
  expect((await fetchFile('photo')).extention).toBe(ending)
})
