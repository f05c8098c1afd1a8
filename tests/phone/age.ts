/** Makes engines as old as the oldest phones': Chrome 83 for the app's logic, web views from Chrome 84 and iOS 14.5 on. */
import { readdirSync, readFileSync } from 'node:fs'

const LIBRARIES = 'node_modules/typescript/lib'

/** Code that deletes what the language has learnt since 2020. The type checker lists it by year. */
export const forgetNewerBuiltIns = readdirSync(LIBRARIES)
  .filter(name => /^lib\.es(?:202[1-9]|20[3-9]\d|next)\./.test(name))
  .flatMap(name => newIn(readFileSync(`${LIBRARIES}/${name}`, 'utf8')))
  .concat('structuredClone')
  .map(name => `delete globalThis.${name};`)
  .join('')

/** The same for the app's logic, whose engine on Android has no `Intl` either. */
export const forgetInLogic = `${forgetNewerBuiltIns}delete globalThis.Intl`

function newIn(library: string): string[] {
  const globals = [...library.matchAll(/^declare (?:var|function) (\w+)/gm)].map(([, name]) => name)
  const members = [...library.matchAll(/^ *interface (\w+?)(Constructor)?\b[^{]*\{(.*?)^ *\}/gms)]
    .flatMap(([, holder, isStatic, body]) => [...body.matchAll(/^ +(\w+)\??[<(:]/gm)].map(([, name]) => `${holder}?.${isStatic ? '' : 'prototype?.'}${name}`))
  return [...globals, ...members]
}

const NEWER_STYLES = new RegExp([
  /(?<=[;{(]\s*)(?:inset|aspect-ratio|translate|rotate|scale|accent-color)(?=\s*:)/,
  /(?<=contain-intrinsic-size:\s*)auto/,
  /(?<=overflow(?:-[xy])?:\s*)clip/,
  /(?<=:)(?:is|where|has)(?=\()/,
  /(?<=\d)[dls]v[hw]\b/,
].map(({ source }) => source).join('|'), 'g')

/**
 * A style sheet in which the words that old web views don't know are misspelt: today's Chromium then passes over them too.
 * Web views 85 to 88 never show what they have skipped while it had no height.
 */
export const oldStyles = (css: string) => css.replace(NEWER_STYLES, 'newer').replace(/(?<=content-visibility:\s*)auto/g, 'hidden')
