/** Configuration that a page gets before its first script runs. */
export interface WindowConfig {
  QEM_DEFAULT_PROVIDER?: string
  QEM_DEFAULT_MODEL?: string
  /** A JSON list of models, parsed by the page. */
  QEM_PREDEFINED_MODELS?: string
  QEM_PATH_ROOT?: string
  /** Overrides the address of the product's website in a development start. */
  QEM_PRODUCT_SITE?: string
  QEM_ALLOWLIST_WARNING?: boolean
  QEM_LOCALE?: string
  QEM_WORKING_DIR?: string
  QEM_EXTERNAL_BACKEND?: boolean
  QEM_EXTERNAL_BACKEND_URL?: string
  QEM_EXTERNAL_BACKEND_SOURCE?: '' | 'env' | 'settings'
  /** Kept for the fixed interface: no page reads it. */
  REQUEST_DIR?: string
  QEM_VERSION?: string
  recipeDeeplink?: string
  recipeId?: string
  recipeParameters?: Record<string, string>
  /** Kept for the fixed interface: no page reads it. */
  scheduledJobId?: string
  SECURITY_ML_MODEL_MAPPING?: string
  SECURITY_PROMPT_ENABLED_OVERRIDE?: string
  SECURITY_COMMAND_CLASSIFIER_ENABLED_OVERRIDE?: string
}

/** The page's read-only view of its configuration. `QEM_LOCALE` is always up to date. */
export interface AppConfig {
  get<Key extends keyof WindowConfig>(key: Key): WindowConfig[Key]
  getAll(): WindowConfig
}
