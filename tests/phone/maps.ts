import type { lenient } from './device'

// This function runs in the web views, which get it as text: it uses nothing from outside.

/** Maps know a centre and a zoom level. `labelsInSight` tells which markers can be seen, by their labels. */
export function maps(tolerant: typeof lenient) {
  const markers = new Set<any>()
  const state = { zoom: 12, center: { longitude: 0, latitude: 0 }, width: 0, height: 0 }
  const place = ({ longitude, latitude }: typeof state.center) => [longitude, Math.asinh(Math.tan(latitude * Math.PI / 180)) * 180 / Math.PI]
  const isInSight = (point: typeof state.center) => {
    const pixels = 256 * 2 ** state.zoom / 360
    const [[x, y], [middle, centre]] = [place(point), place(state.center)]
    return Math.abs(x - middle) * pixels < state.width / 2 && Math.abs(y - centre) * pixels < state.height / 2
  }
  const setStyles = ({ center, width, height }: Record<string, any>) => {
    state.center = center ?? state.center
    state.width = Number.parseInt(width ?? state.width)
    state.height = Number.parseInt(height ?? state.height)
  }
  Object.assign(window, { labelsInSight: () => [...markers].filter(({ point }) => isInSight(point)).map(({ label }) => label) })
  return {
    Point: function Point(longitude: number, latitude: number) {
      return { longitude, latitude }
    },
    Marker: function Marker(point: object) {
      const marker = tolerant({ point, label: '', setLabel: (text: string) => marker.label = text })
      return marker
    },
    create: (_: string, styles: object) => {
      setStyles(styles)
      return tolerant({
        setStyles,
        setZoom: (zoom: number) => state.zoom = zoom,
        addOverlay: (overlay: object) => 'point' in overlay && markers.add(overlay),
        removeOverlay: (overlay: object) => markers.delete(overlay),
      })
    },
  }
}
