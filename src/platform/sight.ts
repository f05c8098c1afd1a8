import type { ComponentPublicInstance } from 'vue'
import { onPhone } from './runtime'

interface Sighting {
  id: string
  /** The element's "data-at". */
  at: number
  near: boolean
  /** In pixels. */
  height: number
}

/** 0.01 reports the elements that first only touched the edge, with no part of them in sight. */
const thresholds = [0, 0.01]

/** Milliseconds in which the runtime has sent a page's nodes to its view again. */
const RESTORING = 100

/**
 * Tells when elements of a component come within a margin above and below the screen, and when they leave it. Returns
 * the function that ends this. In the browser, the runtime's own observer copies too much data for long lists.
 */
export function watchSight(host: ComponentPublicInstance, selector: string, margin: number, seen: (sighting: Sighting) => void): () => void {
  if (onPhone) {
    const observer = uni.createIntersectionObserver(host, { observeAll: true, thresholds }).relativeToViewport({ top: margin, bottom: margin })
    const observe = () => observer.observe(selector, ({ id, dataset, intersectionRatio, boundingClientRect: { top, bottom } }: any) =>
      seen({ id, at: Number(dataset.at), near: intersectionRatio > 0, height: bottom - top }))
    observe()
    const stopListening = onDrawnAnew(host, () => {
      observer.disconnect()
      observe()
    })
    return () => {
      observer.disconnect()
      stopListening()
    }
  }
  const observer = new IntersectionObserver(entries => entries.forEach(({ target, intersectionRatio, boundingClientRect }) =>
    seen({ id: target.id, at: Number(target.getAttribute('data-at')), near: intersectionRatio > 0, height: boundingClientRect.height }),
  ), { rootMargin: `${margin}px 0px`, threshold: thresholds })
  const root: HTMLElement = host.$el
  root.querySelectorAll(selector).forEach(element => observer.observe(element))
  return () => observer.disconnect()
}

/** iOS may end the web process of a hidden page. Once its view is ready again, the runtime draws the page anew, but without its observers. */
function onDrawnAnew(host: ComponentPublicInstance, act: () => void): () => void {
  const page = String((host.$.root.proxy as any).$page.id)
  const listener = (_: unknown, id: string) => id === page && setTimeout(act, RESTORING)
  UniServiceJSBridge.subscribe('onWebviewReady', listener)
  return () => UniServiceJSBridge.unsubscribe('onWebviewReady', listener)
}
