/** Whether a process with this id runs, and belongs to this user. */
export function isRunning(processId: number): boolean {
  try {
    return process.kill(processId, 0)
  } catch {
    return false
  }
}
