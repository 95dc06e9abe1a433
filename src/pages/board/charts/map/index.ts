import { registerMap } from '../library'
import china from './china.json?raw'
import { provinces } from './cities.json'

// Under this name, the library adds the islands in the south.
registerMap('china', china)

export { init } from '../library'
export { provinces }
