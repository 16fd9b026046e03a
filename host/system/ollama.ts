import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import { log } from '../log'

/** Whether the local model service Ollama is running. */
export async function checkForOllama(): Promise<boolean> {
  try {
    const { stdout } = await promisify(execFile)('ps', ['aux'], { maxBuffer: 2 ** 26 })
    return /\bollama\b/i.test(stdout)
  } catch (error) {
    log.error('Error executing ps command:', error)
    return false
  }
}
