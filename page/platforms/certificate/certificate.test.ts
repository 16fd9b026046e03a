import { expect, test } from 'vitest'
import type { AqoUser } from '../../../bridge/records/aqo'
import { partnerCertificateNumber } from './certificateNumber'
import {
  type PartnerCertificateInput,
  partnerCertificateKind,
  partnerCertificateLevel,
} from './partnerCertificate'
import {
  formatCertificateDate,
  maskMobileNumber,
  renderPartnerCertificate,
} from './renderPartnerCertificate'

const mei: PartnerCertificateInput = {
  kind: 'fde',
  name: 'Mei <b> & Co',
  account: '13812345678',
  userId: 'user-2031',
  level: 'L2',
  printedAt: '2026-03-05',
  server: 'aqo.test:4802/x',
}

test.each<[AqoUser, string | undefined, string]>([
  [{ role: 'fde', level_code: ' l2' }, 'fde', 'L2'],
  [{ role: 'fde', level_code: 'S', level: ' l3 资深' }, 'fde', 'L3'],
  [{ role: 'fde', level: '高级' }, 'fde', ''],
  [{ role: 'partner', nature: 'channel' }, 'channel', ''],
  [{ role: 'partner', nature: 'direct' }, undefined, ''],
])('%o has the certificate %s of the level "%s"', (user, kind, level) => {
  expect([partnerCertificateKind(user), partnerCertificateLevel(user)]).toEqual([kind, level])
})

test.each<[Partial<PartnerCertificateInput>, string]>([
  [{}, 'KVR-FDE-L2-2031'],
  [{ level: '' }, 'KVR-FDE-2031'],
  [{ kind: 'channel', userId: '2031' }, 'KVR-CH-2031'],
  [{ userId: '' }, 'KVR-FDE-L2-—'],
  [{ noOverride: 'A-1' }, 'A-1'],
])('with %o the certificate has the number %s', (change, number) => {
  expect(partnerCertificateNumber({ ...mei, ...change })).toBe(number)
})

test.each([
  [maskMobileNumber, ' 13812345678 ', '138****5678'],
  [maskMobileNumber, '12812345678', '12812345678'],
  [maskMobileNumber, '1381234567', '1381234567'],
  [formatCertificateDate, '2026-03-05', '2026年3月5日'],
  [formatCertificateDate, 'March', 'March'],
])('%o writes %j as %j', (write, text, written) => {
  expect(write(text)).toBe(written)
})

test("the document escapes names and uses the platform's own texts", () => {
  const html = renderPartnerCertificate({ ...mei, validFromOverride: '2026年1月1日' })
  const page = new DOMParser().parseFromString(html, 'text/html')
  expect(page.title).toBe('认证证书 · Mei <b> & Co')
  const text = page.body.textContent.replace(/\s+/g, ' ')
  expect(text).toContain('兹授权 Mei <b> & Co（AQO 账号 138****5678）')
  expect(text).toContain('自 2026年1月1日 起')
  expect(text).toContain('登录 aqo.test:4802 查询')
})
