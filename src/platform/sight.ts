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

/**
 * Tells when elements of a component come within a margin above and below the screen, and when they leave it. Returns
 * the function that ends this. In the browser, the runtime's own observer copies too much data for long lists.
 */
export function watchSight(host: ComponentPublicInstance, selector: string, margin: number, seen: (sighting: Sighting) => void): () => void {
  if (onPhone) {
    const observer = uni.createIntersectionObserver(host, { observeAll: true, thresholds }).relativeToViewport({ top: margin, bottom: margin })
    observer.observe(selector, ({ id, dataset, intersectionRatio, boundingClientRect: { top, bottom } }: any) =>
      seen({ id, at: Number(dataset.at), near: intersectionRatio > 0, height: bottom - top }))
    return () => observer.disconnect()
  }
  const observer = new IntersectionObserver(entries => entries.forEach(({ target, intersectionRatio, boundingClientRect }) =>
    seen({ id: target.id, at: Number(target.getAttribute('data-at')), near: intersectionRatio > 0, height: boundingClientRect.height }),
  ), { rootMargin: `${margin}px 0px`, threshold: thresholds })
  const root: HTMLElement = host.$el
  root.querySelectorAll(selector).forEach(element => observer.observe(element))
  return () => observer.disconnect()
}
