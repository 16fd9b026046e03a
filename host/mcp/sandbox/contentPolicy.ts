import type { AppDomains } from './domains'

/** Builds an app's content security policy. `guestOrigin` serves the apps' own pages. */
export function buildMcpAppSandboxCsp(domains: AppDomains, guestOrigin: string): string {
  const { connectDomains, resourceDomains, frameDomains, baseUriDomains, scriptDomains } = domains
  // An app brings its own code anyway. Allowing it to use `eval` or workers, which apps can't
  // declare, gives it access to no further address.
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
