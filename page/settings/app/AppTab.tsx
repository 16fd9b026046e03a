/*
 * Stacks the four settings blocks in one column; none receives props, so their order here is
 * independent of their data.
 */
import { AppSettingsSection } from './AppSettingsSection'
import { AuthSettings } from './AuthSettings'
import { AgentLoopSettings } from './agentLoop/AgentLoopSettings'
import { ConfigSettings } from './configuration/ConfigSettings'

export const AppTab = () => (
  <div className="flex flex-col gap-4">
    <ConfigSettings />
    <AppSettingsSection />
    <AuthSettings />
    <AgentLoopSettings />
  </div>
)
