import { mkdirSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { testFolder } from '../testFolder'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.doUnmock('node:fs')
})

/** Loads everything anew, as another process would: the runtime keeps its lock in memory. */
async function startInstance() {
  vi.resetModules()
  const { app, dialog } = await import('electron')
  vi.spyOn(app, 'whenReady').mockResolvedValue()
  const showErrorBox = vi.spyOn(dialog, 'showErrorBox').mockReturnValue()
  const instance = await import('./claimSingleInstance')
  const isClaimed = instance.claimSingleInstance()
  const { hasRoomToStart } = await import('./roomToStart')
  const starts = isClaimed && hasRoomToStart()
  if (!starts) await instance.explainRefusedStart()
  return { isClaimed, starts, told: showErrorBox.mock.calls.map(([, text]) => text) }
}

const onLinux = test.runIf(process.platform === 'linux')

onLinux.each([
  ['after old temporary files were deleted', '', ['tmp']],
  ['from a Flatpak, which shares only one folder with it', 'example.qem', ['tmp', 'run']],
])('a second start finds the first one %s', async (_case, flatpak, emptied) => {
  const home = testFolder()
  mkdirSync(join(home, 'run', 'app', flatpak), { recursive: true })
  vi.stubEnv('FLATPAK_ID', flatpak)
  for (const [variable, name] of [
    ['TMPDIR', 'tmp'],
    ['XDG_RUNTIME_DIR', 'run'],
    ['XDG_CONFIG_HOME', 'config'],
  ] as const) {
    vi.stubEnv(variable, join(home, name))
    mkdirSync(join(home, name, 'Qem'), { recursive: true })
  }
  expect((await startInstance()).isClaimed).toBe(true)
  expect(process.env.TMPDIR).toBe(join(home, 'tmp'))
  const files = emptied.flatMap((folder) =>
    readdirSync(join(home, folder)).map((name) => join(home, folder, name)),
  )
  for (const file of files.filter((file) => !file.endsWith('app'))) {
    rmSync(file, { recursive: true })
  }
  expect(await startInstance()).toEqual({ isClaimed: false, starts: false, told: [] })
})

onLinux('a start that is refused though no instance runs here tells why', async () => {
  const home = testFolder()
  vi.stubEnv('XDG_CONFIG_HOME', join(home, 'file'))
  writeFileSync(join(home, 'file'), '')
  const unwritable = await startInstance()
  expect(unwritable.told).toEqual([expect.stringContaining('can’t write to its folder')])

  vi.stubEnv('XDG_CONFIG_HOME', home)
  const folder = join(home, 'Qem')
  mkdirSync(folder)
  symlinkSync('office-pc-4242', join(folder, 'SingletonLock'))
  const instance = { computer: 'office-pc', processId: 2 ** 30 }
  writeFileSync(join(folder, 'instance.json'), JSON.stringify(instance))
  const elsewhere = await startInstance()
  expect(elsewhere.told).toEqual([expect.stringContaining('“office-pc”')])
})

onLinux.each([
  ['is full', 'ENOSPC', false],
  ['only claims to be full', '', true],
])('a start on a disk that %s', async (_case, code, starts) => {
  const home = testFolder()
  vi.stubEnv('XDG_CONFIG_HOME', home)
  vi.stubEnv('XDG_RUNTIME_DIR', home)
  mkdirSync(join(home, 'Qem'))
  vi.doMock('node:fs', async (load) => {
    const fs = await load<typeof import('node:fs')>()
    const writeFileSync = (path: string, data: string | Buffer) => {
      if (code && data.length > 1000) throw Object.assign(new Error('no space left'), { code })
      fs.writeFileSync(path, data)
    }
    return { ...fs, writeFileSync, statfsSync: () => ({ bavail: 0, bsize: 4096 }) }
  })
  const told = starts ? [] : [expect.stringContaining('disk is full')]
  expect(await startInstance()).toEqual({ isClaimed: true, starts, told })
})
