import { app, type BrowserWindow } from 'electron'
import type { WindowConfig } from '../../bridge/windowConfig'
import { appLocale } from '../settings/appLocale'
import type { CreateWindowOptions } from './createMainWindow'
import type { WindowPlace } from './windowBackend'

const configs = new WeakMap<BrowserWindow, WindowConfig>()

/** Stores the configuration that the window's page requests before its first script runs. */
export function setWindowConfig(window: BrowserWindow, config: WindowConfig): void {
  configs.set(window, config)
}

export const getWindowConfig = (window: BrowserWindow): WindowConfig => configs.get(window) ?? {}

/** Configuration for every window. */
export function baseWindowConfig(): WindowConfig {
  const { env } = process
  return {
    QEM_DEFAULT_PROVIDER: env.QEM_DEFAULT_PROVIDER,
    QEM_DEFAULT_MODEL: env.QEM_DEFAULT_MODEL,
    QEM_PREDEFINED_MODELS: env.QEM_PREDEFINED_MODELS,
    QEM_PATH_ROOT: env.QEM_PATH_ROOT,
    QEM_PRODUCT_SITE: app.isPackaged ? undefined : env.QEM_PRODUCT_SITE,
    QEM_ALLOWLIST_WARNING: env.QEM_ALLOWLIST_WARNING === 'true',
    QEM_LOCALE: appLocale(),
  }
}

export function chatWindowConfig(
  options: CreateWindowOptions,
  { workingDir, external }: WindowPlace,
): WindowConfig {
  const { env } = process
  const { dir, recipeDeeplink, recipeId, recipeParameters, scheduledJobId } = options
  return {
    ...baseWindowConfig(),
    QEM_WORKING_DIR: workingDir,
    QEM_EXTERNAL_BACKEND: external !== undefined,
    QEM_EXTERNAL_BACKEND_URL: external?.url ?? '',
    QEM_EXTERNAL_BACKEND_SOURCE: external?.source ?? '',
    REQUEST_DIR: dir,
    QEM_VERSION: env.QEM_VERSION,
    recipeDeeplink,
    recipeId,
    recipeParameters,
    scheduledJobId,
    SECURITY_ML_MODEL_MAPPING: env.SECURITY_ML_MODEL_MAPPING,
    SECURITY_PROMPT_ENABLED_OVERRIDE: env.SECURITY_PROMPT_ENABLED_OVERRIDE,
    SECURITY_COMMAND_CLASSIFIER_ENABLED_OVERRIDE: env.SECURITY_COMMAND_CLASSIFIER_ENABLED_OVERRIDE,
  }
}
