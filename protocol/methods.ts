/*
 * Merges the tables of the separate areas into one object, in which a method's name leads to its
 * wire path, parameter schema and result schema. The spreads apply in order, so a key present in
 * two tables would silently take the later entry.
 */
import { configMethods } from './methods/config'
import { dictationMethods } from './methods/dictation'
import { extensionMethods } from './methods/extensions'
import { gatewayMethods } from './methods/gateways'
import { jobMethods } from './methods/jobs'
import { providerMethods } from './methods/providers'
import { recipeMethods } from './methods/recipes'
import { scheduleMethods } from './methods/schedules'
import { sessionMethods } from './methods/sessions'
import { sourceMethods } from './methods/sources'
import { toolMethods } from './methods/tools'

/** Every product method that the backend offers, beside those of the standard protocol. */
export const methods = {
  ...sessionMethods,
  ...extensionMethods,
  ...toolMethods,
  ...configMethods,
  ...providerMethods,
  ...recipeMethods,
  ...jobMethods,
  ...scheduleMethods,
  ...sourceMethods,
  ...dictationMethods,
  ...gatewayMethods,
}

/**
 * Derived from the object, so a new table entry reaches both types without an edit here.
 */
export type Methods = typeof methods
export type MethodName = keyof Methods
