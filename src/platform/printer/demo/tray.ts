import type { Machine } from './machine'
import { pictureOf } from './picture'

const SHOWN = 30

const STYLE = `
.demo-tab { position: fixed; z-index: 1000; top: 42%; right: 0; width: 22px; padding: 8px 4px; box-sizing: border-box; border-radius: 8px 0 0 8px; background: #1f2329b3; color: #fff; font-size: 11px; line-height: 13px; text-align: center; word-break: break-all; cursor: pointer }
.demo-tray { position: fixed; z-index: 1001; inset: 0 0 0 auto; width: min(340px, 88vw); padding: 12px; box-sizing: border-box; overflow: auto; background: #2b2f36; color: #fff; font-size: 13px }
.demo-tray button { margin: 8px 8px 0 0; padding: 7px 12px; border: 0; border-radius: 16px; background: #ffffff26; color: inherit; font: inherit; cursor: pointer }
.demo-tray img { display: block; max-width: 100%; margin-top: 12px; border-radius: 6px }`

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, members: Partial<HTMLElementTagNameMap[Tag]>) {
  return Object.assign(document.createElement(tag), members)
}

/** A tab at the edge of the browser's window; it opens the printer's tray with the latest labels, and its troubles. */
export function mountTray(machine: Machine) {
  const root = element('div', {})
  let open = false
  document.body.append(element('style', { textContent: STYLE }), root)
  machine.onChange(draw)

  function toggle() {
    open = !open
    draw()
  }

  function draw() {
    if (open)
      root.replaceChildren(tray())
    else if (machine.peer || !machine.on)
      root.replaceChildren(element('div', { className: 'demo-tab', textContent: `模拟打印机 ${machine.printed.length}`, onclick: toggle }))
    else
      root.replaceChildren()
  }

  function tray() {
    const { peer, on, paper, printed } = machine
    const button = (textContent: string, onclick: () => void) => element('button', { textContent, onclick })
    const roll = paper === Infinity ? '纸张充足' : `剩余 ${paper} 张纸`
    const panel = element('div', { className: 'demo-tray' })
    panel.append(
      element('div', { textContent: `模拟打印机 · ${on ? peer?.name ?? '未连接' : '已关机'} · ${roll} · 已出 ${printed.length} 张` }),
      button('收起', toggle),
      paper === Infinity ? button('只剩 3 张纸', () => machine.loadPaper(3)) : button('装纸', () => machine.loadPaper()),
      button('断开连接', machine.dropLink),
      button(on ? '关机' : '开机', () => machine.power(!on)),
      ...printed.slice(-SHOWN).reverse().map(sheet => element('img', { alt: '标签', src: `data:image/svg+xml,${encodeURIComponent(pictureOf(sheet))}` })),
    )
    return panel
  }
}
