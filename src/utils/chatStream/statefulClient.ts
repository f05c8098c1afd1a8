import type { ChatPush, StateListener, TransportState } from '@/models/chat/wire/contract'
import { TRANSPORT_STATE } from '@/models/chat/wire/contract'
import { Listeners } from '@/models/common/listeners'

/** What the transports with a standing connection share: its state, and pushes. */
export class StatefulClient {
  protected state: TransportState = TRANSPORT_STATE.IDLE
  protected readonly pushListeners = new Listeners<[ChatPush]>()
  private readonly stateListeners = new Listeners<Parameters<StateListener>>()

  getState = () => this.state
  onStateChange = (listener: StateListener) => this.stateListeners.add(listener, [this.state, this.state])
  onPushMessage = (listener: (push: ChatPush) => void) => this.pushListeners.add(listener)

  protected setState(state: TransportState) {
    const previous = this.state
    this.state = state
    if (state !== previous)
      this.stateListeners.tell(state, previous)
  }
}
