import { inDemo } from '../runtime'
import { connectDemoNim } from './demoProvider'

/** Only the demo has a provider. */
export const connectNim = inDemo ? connectDemoNim : undefined
