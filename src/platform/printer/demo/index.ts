import { demoCentral } from './central'
import { createMachine } from './machine'
import { demoGprinter, demoVelmor } from './plugins'
import { mountTray } from './tray'

/** One simulated printer, which is found under several names over each of the three links. */
export function createStandIn() {
  const machine = createMachine()
  if (typeof document !== 'undefined') {
    mountTray(machine)
    // For those who drive the browser from outside.
    Object.assign(window, { demoPrinter: machine })
  }
  return { machine, ble: demoCentral(machine), gprinter: demoGprinter(machine), velmor: demoVelmor(machine) }
}
