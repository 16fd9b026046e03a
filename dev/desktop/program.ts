import { dirname, join } from 'node:path'

/** The application's main script, which Node runs after this one. */
export const mainScript = process.argv[1] ?? ''

/** Set by the program of a packaged application, which is `packaged.sh` under another name. */
const program = process.env.DESKTOP_PROGRAM
delete process.env.DESKTOP_PROGRAM

export const isPackaged = program !== undefined

/** What Node needs before the arguments of another start; a packaged program knows by itself. */
export const nodeArguments = isPackaged ? [] : process.execArgv

// In a package nothing shows of Node and the script: the application has one program.
if (program) {
  process.execPath = program
  process.argv.splice(0, 2, program)
  Object.assign(process, { resourcesPath: join(dirname(program), 'resources') })
}
