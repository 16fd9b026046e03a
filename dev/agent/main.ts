/*
 * Hands the command line's remaining arguments to the subcommand named first.
 */
import { aqo } from './aqo'
import { serve } from './serve'
import { version } from './version'

const [command, ...args] = process.argv.slice(2)

async function run(): Promise<void> {
  if (command === 'serve') await serve(args)
  else if (command === 'aqo') await aqo(args)
  else if (command === '--version') console.log(`qem ${version}`)
  else throw new Error('Usage: qem serve | qem aqo <command> | qem --version')
}

run().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error)
  // Setting the code instead of exiting at once lets pending output drain before the process ends.
  process.exitCode = 1
})
