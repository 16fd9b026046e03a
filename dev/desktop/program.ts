import { dirname, join } from 'node:path'

/** Path of the application's main script, which Node runs after this one. */
export const mainScript = process.argv[1] ?? ''

/** Path of a packaged application's executable, a copy of `packaged.sh` that sets this variable. */
const program = process.env.DESKTOP_PROGRAM
delete process.env.DESKTOP_PROGRAM

export const isPackaged = program !== undefined

/** Arguments that Node needs to start the application again. Packaged programs need none. */
export const nodeArguments = isPackaged ? [] : process.execArgv

// Hides Node and the main script: a packaged application appears as a single program.
if (program) {
  process.execPath = program
  process.argv.splice(0, 2, program)
  Object.assign(process, { resourcesPath: join(dirname(program), 'resources') })
}
