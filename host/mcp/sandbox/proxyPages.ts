import { randomBytes } from 'node:crypto'

const policyPlaceholder = '{{OUTER_CSP}}'

/** Page between a window and an app. With its secret, apps can be uploaded and get its policy. */
interface ProxyPage {
  secret: string
  csp: string
  html: string
}

/** Creates one page for each policy, so that an app never gets another app's permissions. */
export class ProxyPages {
  private readonly pages: ProxyPage[] = []

  prepare(templateHtml: string, csp: string): ProxyPage {
    const html = templateHtml.replaceAll(policyPlaceholder, csp)
    const known = this.pages.find((page) => page.csp === csp)
    if (known) return Object.assign(known, { html })
    const page = { secret: randomBytes(24).toString('hex'), csp, html }
    this.pages.push(page)
    return page
  }

  find(secret: string): ProxyPage | undefined {
    return this.pages.find((page) => page.secret === secret)
  }
}

export function checkTemplate(templateHtml: unknown): asserts templateHtml is string {
  const isTemplate =
    typeof templateHtml === 'string' &&
    templateHtml !== '' &&
    Buffer.byteLength(templateHtml) <= 524_288
  if (!isTemplate) throw new Error('invalid sandbox template')
  if (!templateHtml.includes(policyPlaceholder)) {
    throw new Error('sandbox template is missing the CSP placeholder')
  }
}
