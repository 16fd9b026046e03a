import { ToolsHub } from '../../work/tools/ToolsHub'

export const ToolsRoute = () => <ToolsHub />
