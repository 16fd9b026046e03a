import { longReply, sampleApp, sampleImage } from './samples'
import type { Step } from './steps'

interface Word {
  shows: string
  steps: Step[]
}

/** A command for the shells of all systems. `line` is what it logs at each step `n`. */
const printSlowly = (steps: number, pauseMs: number, line: string) =>
  `node -e "for (let n = 1; n <= ${steps}; n++) setTimeout(() => console.log(${line}), n * ${pauseMs})"`

const printMuch = `node -e "let text = ''; for (let n = 1; n <= 40000; n++) \
text += 'Line ' + n + ' of an output that nobody reads to its end\\n'; console.log(text)"`

/** Words that a person can type to see a feature, and the steps that they play. */
const words: Record<string, Word> = {
  tool: {
    shows: 'a tool call with log lines and progress',
    steps: [
      { say: 'I look it up.\n\n' },
      {
        tool: {
          name: 'developer__text_editor',
          input: { command: 'view', path: 'README.md' },
          kind: 'read',
          log: ['Opening the file', 'Reading 42 lines'],
          progress: [
            { progress: 1, total: 3, message: 'first third' },
            { progress: 2, total: 3, message: 'second third' },
          ],
          output: '# A project\n\nWhat it is and how to start it.',
          takes: 2400,
        },
      },
      { say: 'The file tells what the project is and how to start it.' },
    ],
  },
  'parallel tools': {
    shows: 'three tool calls side by side, one of which fails',
    steps: [
      {
        tools: [
          { name: 'developer__search', input: { name: 'invoice' }, kind: 'search', takes: 900 },
          { name: 'memory__retrieve_memories', input: { category: 'billing' }, takes: 1500 },
          {
            name: 'computercontroller__web_scrape',
            input: { url: 'https://example.com/prices' },
            kind: 'fetch',
            fails: true,
            output: 'The page did not answer within 30 seconds.',
            takes: 2100,
          },
        ],
      },
      { say: 'Two of three calls went well. The web page did not answer.' },
    ],
  },
  shell: {
    shows: 'a command that really runs, with live output',
    steps: [
      { shell: printSlowly(5, 400, `'step', n, 'of 5'`) },
      { say: 'The command is through all five steps.' },
    ],
  },
  'long output': {
    shows: 'a command that prints two megabytes',
    steps: [{ shell: printMuch }, { say: 'The command has printed 40,000 lines.' }],
  },
  background: {
    shows: 'a command that goes on after the turn',
    steps: [
      { background: printSlowly(20, 1000, `'minute report', n`) },
      { say: 'The command runs on for 20 seconds. You can keep working.' },
    ],
  },
  permission: {
    shows: 'a tool call that needs your permission',
    steps: [
      {
        permission: {
          tool: {
            name: 'developer__text_editor',
            input: { command: 'write', path: 'notes.txt', file_text: 'Remember the milk.' },
            kind: 'edit',
          },
          prompt: 'This writes a file in your working directory.',
          allowed: [{ say: 'Thank you. This was a rehearsal, no file was written.' }],
          refused: [{ say: 'All right, I leave the file alone.' }],
        },
      },
    ],
  },
  form: {
    shows: 'a form to fill in',
    steps: [
      {
        form: {
          message: 'Where shall I deploy to?',
          schema: {
            type: 'object',
            properties: {
              stage: { type: 'string', title: 'Stage', enum: ['test', 'production'] },
              replicas: { type: 'integer', title: 'Replicas', minimum: 1, maximum: 9, default: 2 },
              notify: { type: 'boolean', title: 'Tell the team' },
            },
            required: ['stage', 'replicas'],
          },
          submitted: [{ say: 'Noted: {{stage}}, with {{replicas}} replicas.' }],
          cancelled: [{ say: 'No answer, so I deploy nothing.' }],
        },
      },
    ],
  },
  plan: {
    shows: 'a plan in the standard form of the protocol',
    steps: [
      {
        plan: [
          { content: 'Read the code', status: 'completed' },
          { content: 'Change it', status: 'in_progress', priority: 'high' },
          { content: 'Test it', status: 'pending' },
        ],
      },
      { say: 'That is my plan.' },
    ],
  },
  todo: {
    shows: 'a checklist that moves on',
    steps: [
      { todo: '# Release\n- [>] build\n- [ ] test\n- [ ] publish' },
      { wait: 800 },
      { todo: '# Release\n- [x] build\n- [>] test\n- [ ] publish' },
      { wait: 800 },
      { todo: '# Release\n- [x] build\n- [x] test\n- [x] publish' },
      { say: 'All three steps are done.' },
    ],
  },
  unfinished: {
    shows: 'a checklist with open steps, to be continued when you say nothing',
    steps: [
      { todo: '# Release\n- [x] build\n- [>] test\n- [ ] publish' },
      { say: 'The tests are next.\n\n' },
    ],
  },
  think: {
    shows: 'thoughts before the answer',
    steps: [
      { think: 'The question has two sides. First the simple one, then the one behind it. ' },
      { wait: 500 },
      { think: 'The simple one is enough.' },
      { say: 'I thought about it for a moment: yes.' },
    ],
  },
  delegate: {
    shows: 'two subagents side by side',
    steps: [
      {
        delegate: [
          { instructions: 'Compare the prices', answer: 'The second offer is cheaper.' },
          { instructions: 'Check the delivery times', answer: 'Both deliver within a week.' },
        ],
      },
      { say: 'Take the second offer: cheaper, and as fast as the first.' },
    ],
  },
  app: {
    shows: 'a small app inside the conversation',
    steps: [{ app: sampleApp }, { say: 'The app is ready. Press its button.' }],
  },
  image: { shows: 'an image in the answer', steps: [{ say: 'Look:\n\n' }, { image: sampleImage }] },
  long: {
    shows: 'a long answer with headings, lists, code, tables and maths',
    steps: [{ say: longReply }],
  },
  slow: {
    shows: 'a slow answer, to stop it or to send something into it',
    steps: Array.from({ length: 20 }, (_, line) => ({
      say: { text: `Line ${line + 1} of 20 comes slowly.\n\n`, pause: 400 },
    })),
  },
  notice: {
    shows: 'a progress line and a notice',
    steps: [
      { progress: 'Looking around…' },
      { wait: 1500 },
      { notice: 'This is a notice of the backend.' },
      { say: 'That was the notice.' },
    ],
  },
  rename: {
    shows: 'a new title for the conversation',
    steps: [{ title: 'A better title' }, { say: 'The conversation has a new title.' }],
  },
  hold: {
    shows: 'a prompt that stays open until you send something into it or stop it',
    steps: [{ say: 'I wait for you.\n\n' }, { hold: true }],
  },
  drop: {
    shows: 'a connection that breaks while the answer goes on',
    steps: [{ say: 'The line breaks now, ' }, { drop: true }, { say: 'but I went on to the end.' }],
  },
  'lost turn': {
    shows: 'a connection that breaks during a tool call, and takes the turn with it',
    steps: [
      { say: 'I start with the long part.\n\n' },
      { lose: 1000 },
      { tool: { name: 'developer__shell', input: { command: 'make' }, takes: 60_000 } },
    ],
  },
  'lost message': {
    shows: 'a connection that breaks with your next message, before it arrives',
    steps: [{ deaf: true }, { say: 'Your next message will need a second try.' }],
  },
  error: {
    shows: 'a turn that fails',
    steps: [
      { say: 'This goes wrong:\n\n' },
      { fail: { message: 'Provider error', data: 'The model is overloaded (503). Try again.' } },
    ],
  },
  credits: {
    shows: 'a provider without credits',
    steps: [
      {
        fail: {
          message: 'Your provider account has no credits left.',
          data: { reason: 'credits_exhausted', url: 'https://example.com/top-up' },
        },
      },
    ],
  },
  'session gone': {
    shows: 'a session that the backend no longer knows',
    steps: [{ fail: { message: 'Session not found', data: 'SESSION_GONE: no such session' } }],
  },
  crash: { shows: 'the end of the backend process', steps: [{ crash: true }] },
}

const list = Object.entries(words).map(([word, { shows }]) => `- **${word}**: ${shows}`)
const help: Step[] = [
  { say: `Type one or more of these words, and I do it:\n\n${list.join('\n')}\n` },
]

const compact: Step[] = [
  { progress: 'Compacting the conversation…' },
  { wait: 1000 },
  { say: 'Compaction complete. The conversation is now shorter for me, not for you.' },
]

const echo: Step[] = [
  {
    say: 'I am the development agent, so I understand only a few words. You said:\n\n> {{prompt}}\n\nType **help** to see what I can do.',
  },
]

/** Answers a question from a project group with the tool call that its prompt asks for. */
function groupAnswer(prompt: string): Step[] | undefined {
  const [, id] = /im_qem_answer.*?\bid=([\w-]+)/.exec(prompt) ?? []
  if (!id) return undefined
  const input = { id, answer: 'I am the development agent, and I have read the question.' }
  return [
    { mcp: { name: 'kestroaqo__im_qem_answer', input } },
    { say: 'The group has its answer.' },
  ]
}

/** Longer prompts are meant for a real model: known words in them trigger nothing. */
const maxTriggerLength = 100
// Longest phrases first, or "parallel tools" would match as "tool".
const phrases = Object.keys(words).sort((a, b) => b.length - a.length)
const wordPattern = new RegExp(`\\b(${phrases.join('|')})\\b`, 'gi')

/** Returns the steps for all known words in the prompt, in order of appearance. */
export function wordSteps(prompt: string): Step[] {
  const text = prompt.trim().toLowerCase()
  if (text === '/compact') return compact
  if (/^help\b/.test(text)) return help
  if (text.length > maxTriggerLength) return groupAnswer(prompt) ?? echo
  const found = text.match(wordPattern) ?? []
  if (found.length === 0) return echo
  const paragraph: Step = { say: '\n\n' }
  return found.flatMap((word) => [paragraph, ...(words[word]?.steps ?? [])]).slice(1)
}
