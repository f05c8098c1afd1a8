/** What opens or closes a page. */
const NAVIGATES = /^(?:open(?:Page|ForResult|Address|Route|Category|Cart|Campaign|Orders)|replacePage|goBack\w*|handBack|jumpTo|followLink|chatWith|writeSureOrder)$/
const message = 'The user may have gone elsewhere meanwhile: use goOn or leave of usePage.'

/** After a wait, pages are opened and closed through `usePage` only. */
export const lateNavigation = {
  create(context) {
    /** For each function around: whether it has waited. */
    const waited = []
    const comesLater = ({ type, callee, key }) => (type === 'CallExpression' && callee.property?.name === 'then') || (type === 'Property' && key.name === 'after')
    const check = node => NAVIGATES.test(node.name) && context.report({ node, message })
    return {
      ':function': ({ parent }) => waited.push(comesLater(parent)),
      ':function:exit': () => waited.pop(),
      'AwaitExpression:exit': () => waited[waited.length - 1] = true,
      'CallExpression': ({ callee }) => waited.at(-1) && check(callee),
      'Property[key.name="after"]': ({ value }) => check(value),
    }
  },
}
