export enum Wave {
  Morning = 1,
  Evening = 2,
  SmallHours = 3,
}

export interface WaveOption {
  label: string
  value: Wave
}

export const allWaves: WaveOption[] = [
  { label: '早上送', value: Wave.Morning },
  { label: '晚上送', value: Wave.Evening },
  { label: '凌晨送', value: Wave.SmallHours },
]

interface WaveRules {
  /** Which wave is chosen for a supplier that names none. */
  unnamed?: 'first' | 'none'
  /** Which waves are offered to a supplier whose codes are all unknown. */
  unknown?: 'all' | 'none'
}

/** The waves that a supplier's `restGroupDeliveryType` offers, and the one to begin with. */
export function servedWaves(named?: string | null, { unnamed = 'first', unknown = 'all' }: WaveRules = {}): { waves: WaveOption[], chosen?: Wave } {
  if (!named)
    return { waves: allWaves, chosen: unnamed === 'first' ? Wave.Morning : undefined }
  const codes = String(named).split(',').map(Number).filter(code => !Number.isNaN(code))
  const served = allWaves.filter(({ value }) => codes.includes(value))
  const waves = !codes.length || (!served.length && unknown === 'all') ? allWaves : served
  return { waves, chosen: waves[0]?.value }
}
