import { readdirSync } from 'node:fs'
import { app } from 'electron'
import { afterEach, expect, test, vi } from 'vitest'
import type { SettingKey } from '../../bridge/settings'
import * as bridge from '../bridge'
import { testFolder } from '../testFolder'
import { ensureTtsClientId } from '../voice/register'
import { appLocale } from './appLocale'
import { changeSetting, onSettingChange } from './changeSetting'
import { loadSettings } from './settings'

afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllEnvs()
})

test('a valid change is stored, applied and sent to the pages; an invalid one is ignored', () => {
  const folder = testFolder()
  vi.spyOn(app, 'getPath').mockReturnValue(folder)
  const tell = vi.spyOn(bridge, 'broadcast').mockReturnValue()
  const applied = vi.fn()
  onSettingChange('language', () => {
    throw new Error('broken')
  })
  onSettingChange('language', applied)

  changeSetting('language', JSON.parse('"xx"'))
  changeSetting('unknown' as SettingKey, true)
  expect(readdirSync(folder)).toEqual([])
  expect(tell).not.toHaveBeenCalled()

  vi.stubEnv('QEM_LOCALE', 'ja')
  expect(appLocale()).toBe('ja')
  changeSetting('language', 'fr')
  expect(appLocale()).toBe('fr')
  expect(applied).toHaveBeenCalledWith('fr')
  expect(tell.mock.calls).toEqual([['setting-changed', { key: 'language', value: 'fr' }]])
})

test('a page that changes the voice settings can’t remove the id of the installation', () => {
  vi.spyOn(app, 'getPath').mockReturnValue(testFolder())
  vi.spyOn(bridge, 'broadcast').mockReturnValue()
  const seenByPage = loadSettings().kestroVoice
  const { ttsClientId } = ensureTtsClientId()
  changeSetting('kestroVoice', { ...seenByPage, ttsSpeed: 1 })
  expect(loadSettings().kestroVoice).toMatchObject({ ttsClientId, ttsSpeed: 1 })
})
