import { readdirSync } from 'node:fs'
import { app } from 'electron'
import { expect, test, vi } from 'vitest'
import type { SettingKey } from '../../bridge/settings'
import * as bridge from '../bridge'
import { testFolder } from '../testFolder'
import { changeSetting, onSettingChange } from './changeSetting'
import { appLocale } from './settings'

test('an accepted change is stored, applied and told to the pages; another one is nothing', () => {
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
