import { execFile } from 'node:child_process'
import { chmod, copyFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { shell } from 'electron'
import { startAfter, startDetached } from '../../system/startProgram'
import { bundleScript, bundleScriptName, copyScript } from './macInstallScript'
import type { InstallPlan } from './planInstall'

/** Starts the installation. Scripts that launch the new version wait for this process to exit. */
export async function startInstall(
  plan: InstallPlan,
  file: string,
  processId: number,
): Promise<void> {
  switch (plan.kind) {
    case 'open': {
      const problem = await shell.openPath(file)
      if (problem) throw new Error(problem)
      return
    }
    case 'runInstaller':
      return startDetached(file, plan.args)
    case 'replaceBundle': {
      await copyBundle(file, plan.bundle)
      const script = join(dirname(file), bundleScriptName)
      await writeFile(script, bundleScript, { mode: 0o755 })
      return startDetached('/bin/bash', [script, String(processId), file, plan.bundle])
    }
    case 'replaceProgram':
      await replaceProgram(plan.program, file)
      return startAfter(processId, plan.program)
  }
}

/** Quitting waits for the copy, so a disk image that doesn't answer must not hold it up forever. */
const longestCopyMs = 300_000

const copyBundle = (image: string, bundle: string): Promise<void> =>
  new Promise((resolve, reject) => {
    const args = ['-c', copyScript, 'copy', image, bundle]
    execFile('/bin/bash', args, { timeout: longestCopyMs }, (error, _output, problem) => {
      if (error) reject(new Error(problem.trim() || 'The new version could not be copied.'))
      else resolve()
    })
  })

async function replaceProgram(program: string, file: string): Promise<void> {
  const next = `${program}.new`
  try {
    await copyFile(file, next)
    await chmod(next, 0o755)
    await rename(next, program)
  } catch (error) {
    await rm(next, { force: true })
    throw error
  }
}
