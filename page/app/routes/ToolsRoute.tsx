/*
 * Shows the tools hub as a route, with the self-check card supplied.
 */
import { SelfCheckCard } from '../../platforms/selfCheck/SelfCheckCard'
import { ToolsHub } from '../../work/tools/ToolsHub'

export const ToolsRoute = () => <ToolsHub selfCheck={<SelfCheckCard />} />
