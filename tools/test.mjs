// Runs all checks side by side and shows the output of each as a whole.
import { spawn } from 'node:child_process'
import { constants, setPriority } from 'node:os'

const steps = {
  check: 'npm run --silent check',
  lint: 'npm run --silent lint',
  'test:unit': 'npm run --silent test:unit',
  'test:build': 'npm run --silent test:build',
  'test:browser': 'npm run --silent test:browser -- --reporter=dot',
}
/** Playwright ends its web server and browsers by itself, if it is given the time. */
const farewellSeconds = 10

const running = new Map()
const failed = []

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => {
    process.exitCode = 1
    endAll('SIGINT')
    setTimeout(() => endAll('SIGKILL'), farewellSeconds * 1000).unref()
  })
}

console.info(`Side by side: ${Object.keys(steps).join(', ')} ...`)
await Promise.all(Object.entries(steps).map(run))
if (failed.length) console.error(`\nFailed: ${failed.join(', ')}`)
else console.info('\nAll passed.')
process.exitCode ||= failed.length ? 1 : 0

function run([name, command]) {
  const start = Date.now()
  const output = []
  // A process group of its own, so that a signal reaches the step's children, too. On Windows, it always does.
  const step = spawn(command, {
    shell: true,
    detached: process.platform !== 'win32',
    stdio: ['ignore', 'pipe', 'pipe'],
    env: { ...process.env, ...(process.stdout.isTTY && { FORCE_COLOR: '1' }) },
  })
  running.set(name, step)
  // The browser tests take longest and look at the clock: the others leave them the processor.
  if (name !== 'test:browser') setPriority(step.pid, constants.priority.PRIORITY_BELOW_NORMAL)
  step.stdout.on('data', (text) => output.push(text))
  step.stderr.on('data', (text) => output.push(text))
  return new Promise((resolve) =>
    step.on('close', (code) => {
      running.delete(name)
      if (code !== 0) failed.push(name)
      const seconds = Math.round((Date.now() - start) / 1000)
      console.info(`\n=== ${name}: ${code === 0 ? 'passed' : 'FAILED'} after ${seconds} s`)
      process.stdout.write(Buffer.concat(output))
      resolve()
    }),
  )
}

function endAll(signal) {
  for (const { pid } of running.values()) {
    try {
      process.kill(-pid, signal)
    } catch {
      // It has just ended by itself.
    }
  }
}
