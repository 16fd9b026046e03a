import { expect, test } from 'vitest'
import { listConfigYamlCandidates } from './configYaml'

const older = '/home/ann/.qcli/qem/config.yaml'

test.each([
  [
    { QEM_CONFIG_DIR: 'relative', XDG_CONFIG_HOME: '' },
    ['/home/ann/.config/qem/config.yaml', older],
  ],
  [{ QEM_CONFIG_DIR: '/etc/qem', XDG_CONFIG_HOME: '/x' }, ['/etc/qem/config.yaml', older]],
  [{ QEM_PATH_ROOT: ' /root ', QEM_CONFIG_DIR: '/etc' }, ['/root/config/config.yaml', older]],
  [{ QEM_CONFIG_DIR: '/home/ann/.qcli/qem' }, [older]],
])('with %j the configuration is looked for in %j', (env, paths) => {
  const system = { platform: 'linux', env, homeDir: '/home/ann' } as const
  expect(listConfigYamlCandidates(system)).toEqual(paths)
})

test('on Windows older versions kept it in other places', () => {
  const homeDir = String.raw`C:\Users\ann`
  expect(listConfigYamlCandidates({ platform: 'win32', env: { APPDATA: '' }, homeDir })).toEqual(
    [
      String.raw`AppData\Roaming\Velmont\qem\config\config.yaml`,
      String.raw`AppData\Roaming\Velmont\qem\config.yaml`,
      String.raw`AppData\Roaming\qem\config.yaml`,
      String.raw`.qcli\qem\config.yaml`,
    ].map((path) => `${homeDir}\\${path}`),
  )
})
