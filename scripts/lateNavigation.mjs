import { readdirSync, readFileSync } from 'node:fs'

const UTILS = new URL('../src/utils/', import.meta.url)
const message = 'The user may have gone elsewhere meanwhile: use goOn or leave of usePage.'

/** What opens or closes a page or changes the buyer, and the functions of utils/ that come down to it. */
const navigating = withCallers(
  ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateBack', 'exchangeCurrentRole', 'takeRole'],
  readdirSync(UTILS, { recursive: true }).filter(file => file.endsWith('.ts'))
    .flatMap(file => readFileSync(new URL(file, UTILS), 'utf8').split(/^(?=\w)/m))
    .flatMap((text) => {
      const by = /^(?:export )?(?:async )?(?:function|const) (\w+)/.exec(text)?.[1]
      // Whose session ends is led away wherever they are, and warehouse staff only from where they have started.
      return /^(?:redirectToLogin|offerLogin|logout|checkPuhuoUser)$/.test(by) ? [] : [...text.matchAll(/(\w+)\(/g)].map(([, name]) => ({ by, name }))
    }),
)

/** Adds the functions that call one of the names, and those that call these. */
function withCallers(names, calls) {
  const known = new Set(names)
  for (let size = 0; size < known.size;) {
    size = known.size
    calls.forEach(({ by, name }) => by && known.has(name) && known.add(by))
  }
  return known
}

/** What runs the functions that it is given after a wait. */
const DEFERS = /^(?:then|catch|finally|after|every|nextTick|setTimeout|setInterval)$/
const nameOf = node => node?.name ?? node?.property?.name

/** After a wait, pages are opened and closed, the buyer changed, and questions asked, through `usePage` only. */
export const lateNavigation = {
  create(context) {
    const calls = []
    const functions = []
    const declared = new Set()
    const isDeferred = ({ type, callee, key }) => DEFERS.test(type === 'CallExpression' ? nameOf(callee) : type === 'Property' && key.name)
    const note = (node, isLate = functions.at(-1)?.hasWaited) => calls.push({ node, name: nameOf(node), isLate, by: functions.at(-1)?.name })

    const visitors = {
      ':function': ({ id, parent }) => {
        const name = nameOf(id ?? (parent.type === 'VariableDeclarator' && parent.id))
        declared.add(name)
        functions.push({ name, hasWaited: isDeferred(parent) })
      },
      ':function:exit': () => functions.pop(),
      'AwaitExpression:exit': () => functions.length && (functions.at(-1).hasWaited = true),
      'CallExpression:exit': (node) => {
        note(node.callee)
        if (isDeferred(node))
          node.arguments.forEach(argument => note(argument, true))
      },
      'Property[key.name="after"]': ({ value }) => note(value, true),
      'Property[key.name="ask"]': node => calls.push({ node, name: 'confirm', isLate: functions.at(-1)?.hasWaited }),
    }
    const { defineTemplateBodyVisitor } = context.sourceCode.parserServices
    return {
      ...defineTemplateBodyVisitor ? defineTemplateBodyVisitor(visitors, visitors) : visitors,
      'Program:exit': function () {
        const imported = [...navigating].filter(name => !declared.has(name))
        const opens = withCallers(imported, calls.filter(({ isLate }) => !isLate))
        if (!declared.has('confirm'))
          opens.add('confirm')
        calls.filter(({ name, isLate }) => isLate && opens.has(name)).forEach(({ node }) => context.report({ node, message }))
      },
    }
  },
}
