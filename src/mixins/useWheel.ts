import type { Draw, Sector } from '@/models/loyalty/points/wheel'
import { ref } from 'vue'
import { angleAfterSpin, findProductIndex, SPIN_LASTS } from '@/models/loyalty/points/wheel'
import { toast } from '@/platform/dialogs'
import { useAction } from './useAction'
import { useTimers } from './useTimers'

const STOPS_AFTER = SPIN_LASTS + 100
const ANNOUNCES_AFTER = 300

interface Game {
  sectors: () => Sector[]
  draw: () => Promise<Draw>
  /** Reloads what a draw has changed; not before the wheel stands, which would give the result away. */
  onStop: () => void
}

/** A go at a prize wheel: the backend draws, and the wheel turns to its result. One at a time. */
export function useWheel({ sectors, draw, onStop }: Game) {
  const angle = ref(0)
  const { busy, run } = useAction()
  const { wait } = useTimers()

  async function play() {
    const result = await draw()
    const sector = findProductIndex(sectors(), result)
    if (sector !== undefined) {
      angle.value = angleAfterSpin(angle.value, sector)
      await wait(STOPS_AFTER)
    }
    else if (!result.won) {
      return toast(result.excuse)
    }
    onStop()
    if (result.won && result.announcement) {
      await wait(ANNOUNCES_AFTER)
      toast(result.announcement, { duration: 3000 })
    }
  }

  return { angle, busy, spin: () => run(play) }
}
