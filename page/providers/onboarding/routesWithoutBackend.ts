/**
 * Screens that stay available without a backend, so that the user can sign in to an external one
 * again or switch it off.
 */
export const routesWithoutBackend = ['/settings', '/account', '/aqo-account']
