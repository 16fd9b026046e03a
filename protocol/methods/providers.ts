/*
 * Describes how model providers are listed, set up, configured and checked, including those that
 * the user defines. Calls about one provider share one schema, and calls that accept a selection
 * share another. Saving, deleting or authenticating a config, like creating or updating a custom
 * provider, answers with the provider's status and the outcome of a refresh, so the caller needs
 * no second call for the status.
 */
import { z } from 'zod'
import { method, noParams, nothing } from '../method'
import { customProviderDetail, customProviderSpec } from '../records/customProviders'
import {
  providerCatalogEntry,
  providerCatalogTemplate,
  setupProviderEntry,
} from '../records/providerCatalog'
import {
  canonicalModelInfo,
  providerConfigField,
  providerCredential,
  providerEntry,
  providerStatus,
  refreshOutcome,
} from '../records/providers'

/**
 * The id has no default, so `{}` fails here, while with `providers` below it parses to an empty
 * list and thus addresses every provider.
 */
const provider = z.object({ providerId: z.string() })
/** An empty list means all providers. */
const providers = z.object({ providerIds: z.array(z.string()).default([]) })
/**
 * Carries no id, because the caller has just named the provider in its request.
 */
const changed = z.object({ status: providerStatus, refresh: refreshOutcome })
/**
 * Adds the id because a create request has none: `customProviderSpec` lacks `providerId`, so the
 * caller first learns it from this answer.
 */
const changedProvider = changed.extend({ providerId: z.string() })

/**
 * A readiness answer may say `ready: false` without an `error`, so callers can't rely on a reason.
 * Deleting a custom provider reports the refresh but no status. A `modelInfo` that is missing
 * reads as null, just like one that is null.
 */
export const providerMethods = {
  providersList: method('providers/list', providers, z.object({ entries: z.array(providerEntry) })),
  providersSupportedModelsList: method(
    'providers/supported-models/list',
    provider,
    z.object({ providerId: z.string(), models: z.array(z.string()) }),
  ),
  providersCatalogList: method(
    'providers/catalog/list',
    z.object({ format: z.string().nullish() }),
    z.object({ providers: z.array(providerCatalogEntry) }),
  ),
  providersSetupCatalogList: method(
    'providers/setup/catalog/list',
    noParams,
    z.object({ providers: z.array(setupProviderEntry) }),
  ),
  providersCatalogTemplate: method(
    'providers/catalog/template',
    provider,
    z.object({ template: providerCatalogTemplate }),
  ),
  providersCustomCreate: method('providers/custom/create', customProviderSpec, changedProvider),
  providersCustomRead: method(
    'providers/custom/read',
    provider,
    z.object({ provider: customProviderDetail, editable: z.boolean(), status: providerStatus }),
  ),
  providersCustomUpdate: method(
    'providers/custom/update',
    customProviderSpec.extend({ providerId: z.string() }),
    changedProvider,
  ),
  providersCustomDelete: method(
    'providers/custom/delete',
    provider,
    z.object({ providerId: z.string(), refresh: refreshOutcome }),
  ),
  providersInventoryRefresh: method('providers/inventory/refresh', providers, refreshOutcome),
  providersReadinessCheck: method(
    'providers/readiness/check',
    provider,
    z.object({ providerId: z.string(), ready: z.boolean(), error: z.string().nullish() }),
  ),
  providersConfigRead: method(
    'providers/config/read',
    provider,
    z.object({ fields: z.array(providerConfigField) }),
  ),
  providersConfigStatus: method(
    'providers/config/status',
    providers,
    z.object({ statuses: z.array(providerStatus) }),
  ),
  providersConfigSave: method(
    'providers/config/save',
    provider.extend({ fields: z.array(z.object({ key: z.string(), value: z.string() })) }),
    changed,
  ),
  providersConfigDelete: method('providers/config/delete', provider, changed),
  providersConfigAuthenticate: method('providers/config/authenticate', provider, changed),
  providersSecretsList: method(
    'providers/secrets/list',
    noParams,
    z.object({ secrets: z.array(providerCredential) }),
  ),
  providersSecretsDelete: method('providers/secrets/delete', z.object({ id: z.string() }), nothing),
  providersCanonicalModelInfo: method(
    'providers/canonical-model-info',
    z.object({ provider: z.string(), model: z.string() }),
    z.object({ modelInfo: canonicalModelInfo.nullable().default(null) }),
  ),
}
