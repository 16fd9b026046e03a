import { type FileHandle, open } from 'node:fs/promises'

/** Opens a file, runs the task and closes the file. */
export async function withFile<Result>(
  path: string,
  flags: string | number,
  task: (file: FileHandle) => Promise<Result>,
): Promise<Result> {
  const file = await open(path, flags)
  try {
    return await task(file)
  } finally {
    await file.close()
  }
}
