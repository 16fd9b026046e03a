import { defineMessages } from 'react-intl'

export const extensionLocalizationMessages = defineMessages({
  analyzeDescription: {
    id: 'extensionLocalization.analyze.description',
    defaultMessage:
      'Analyze code structure with tree-sitter: directory overviews, file details, symbol call graphs',
  },
  analyzeName: { id: 'extensionLocalization.analyze.name', defaultMessage: 'Analyze' },
  appsDescription: {
    id: 'extensionLocalization.apps.description',
    defaultMessage:
      'Create and manage custom Qem apps through chat. Apps are HTML/CSS/JavaScript and run in sandboxed windows.',
  },
  appsName: { id: 'extensionLocalization.apps.name', defaultMessage: 'Apps' },
  autovisualiserDescription: {
    id: 'extensionLocalization.autovisualiser.description',
    defaultMessage: 'Data visualization and UI generation tools',
  },
  autovisualiserName: {
    id: 'extensionLocalization.autovisualiser.name',
    defaultMessage: 'Auto Visualiser',
  },
  chatrecallDescription: {
    id: 'extensionLocalization.chatrecall.description',
    defaultMessage: 'Search past conversations and load session summaries for contextual memory',
  },
  chatrecallName: { id: 'extensionLocalization.chatrecall.name', defaultMessage: 'Chat Recall' },
  codeExecutionDescription: {
    id: 'extensionLocalization.code_execution.description',
    defaultMessage: 'Qem will make extension calls through code execution, saving tokens',
  },
  codeExecutionName: {
    id: 'extensionLocalization.code_execution.name',
    defaultMessage: 'Code Mode',
  },
  computercontrollerDescription: {
    id: 'extensionLocalization.computercontroller.description',
    defaultMessage:
      "General computer control tools that don't require you to be a developer or engineer.",
  },
  computercontrollerName: {
    id: 'extensionLocalization.computercontroller.name',
    defaultMessage: 'Computer Controller',
  },
  developerDescription: {
    id: 'extensionLocalization.developer.description',
    defaultMessage: 'Write and edit files, and execute shell commands',
  },
  developerName: { id: 'extensionLocalization.developer.name', defaultMessage: 'Developer' },
  extensionmanagerDescription: {
    id: 'extensionLocalization.extensionmanager.description',
    defaultMessage:
      'Enable extension management tools for discovering, enabling, and disabling extensions',
  },
  extensionmanagerName: {
    id: 'extensionLocalization.extensionmanager.name',
    defaultMessage: 'Extension Manager',
  },
  memoryDescription: {
    id: 'extensionLocalization.memory.description',
    defaultMessage: 'Teach qem your preferences as you go.',
  },
  memoryName: { id: 'extensionLocalization.memory.name', defaultMessage: 'Memory' },
  orchestratorDescription: {
    id: 'extensionLocalization.orchestrator.description',
    defaultMessage:
      'Manage agent sessions: list, view, start, send messages, interrupt, and stop agents',
  },
  orchestratorName: {
    id: 'extensionLocalization.orchestrator.name',
    defaultMessage: 'Orchestrator',
  },
  schedulerDescription: {
    id: 'extensionLocalization.scheduler.description',
    defaultMessage: 'Create and manage scheduled recipe execution',
  },
  schedulerName: { id: 'extensionLocalization.scheduler.name', defaultMessage: 'Scheduler' },
  skillsDescription: {
    id: 'extensionLocalization.skills.description',
    defaultMessage: 'Discover and provide skill instructions from filesystem and builtins',
  },
  skillsName: { id: 'extensionLocalization.skills.name', defaultMessage: 'Skills' },
  summarizeDescription: {
    id: 'extensionLocalization.summarize.description',
    defaultMessage: 'Load files/directories and get an LLM summary in a single call',
  },
  summarizeName: { id: 'extensionLocalization.summarize.name', defaultMessage: 'Summarize' },
  summonDescription: {
    id: 'extensionLocalization.summon.description',
    defaultMessage: 'Load knowledge and delegate tasks to subagents',
  },
  summonName: { id: 'extensionLocalization.summon.name', defaultMessage: 'Summon' },
  todoDescription: {
    id: 'extensionLocalization.todo.description',
    defaultMessage: 'Enable a todo list for qem so it can keep track of what it is doing',
  },
  todoName: { id: 'extensionLocalization.todo.name', defaultMessage: 'Todo' },
  tomDescription: {
    id: 'extensionLocalization.tom.description',
    defaultMessage:
      'Inject custom context into every turn via QEM_TURN_CONTEXT_TEXT and QEM_TURN_CONTEXT_FILE environment variables',
  },
  tomName: { id: 'extensionLocalization.tom.name', defaultMessage: 'Top Of Mind' },
  tutorialDescription: {
    id: 'extensionLocalization.tutorial.description',
    defaultMessage: 'Access interactive tutorials and guides',
  },
  tutorialName: { id: 'extensionLocalization.tutorial.name', defaultMessage: 'Tutorial' },
})
