const message = 'The runtime runs it for the first page only: wrap it, () => f().'

/** The runtime ties a function to the first page that gives it to one of its hooks. Those made in `setup` are new for each page. */
export const pageHooks = {
  create: context => ({
    'CallExpression[callee.name=/^on(Load|Ready|Show|EachShow|Hide|Unload)$/] > .arguments': (node) => {
      let root = node
      while (root.object)
        root = root.object
      let scope = context.sourceCode.getScope(node)
      while (scope && !scope.set.has(root.name))
        scope = scope.upper
      const isImported = scope?.set.get(root.name).defs.some(({ type }) => type === 'ImportBinding')
      if (isImported || (scope?.type === 'module' && !context.filename.endsWith('.vue')))
        context.report({ node, message })
    },
  }),
}
