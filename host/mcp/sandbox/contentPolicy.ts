import type { AppDomains } from './domains'

/** What an app may load and reach. `guestOrigin` is where the apps' own pages lie. */
export function buildMcpAppSandboxCsp(domains: AppDomains, guestOrigin: string): string {
  const { connectDomains, resourceDomains, frameDomains, baseUriDomains, scriptDomains } = domains
  // Apps bring code of their own in any case. Some evaluate it or run it in workers, which no app can
  // declare, and neither reaches another address than the rest of the app.
  const ownCode = ["'self'", "'unsafe-inline'", "'unsafe-eval'", 'blob:', 'data:']
  const scripts = [...ownCode, ...resourceDomains, ...scriptDomains]
  const styles = ["'self'", "'unsafe-inline'", ...resourceDomains]
  const media = ["'self'", 'data:', 'blob:', ...resourceDomains]
  const policy = {
    'default-src': ["'none'"],
    'script-src': scripts,
    'script-src-elem': scripts,
    'style-src': styles,
    'style-src-elem': styles,
    'connect-src': ["'self'", ...connectDomains],
    'img-src': media,
    'font-src': ["'self'", ...resourceDomains],
    'media-src': media,
    'frame-src': ["'self'", guestOrigin, ...frameDomains],
    'object-src': ["'none'"],
    'form-action': ["'none'"],
    'base-uri': ["'self'", ...baseUriDomains],
  }
  return Object.entries(policy)
    .map(([directive, sources]) => [directive, ...sources].join(' '))
    .join('; ')
}
