/** A delivery window as the checkout shows it and hands it over. */
export interface DeliveryWindow {
  today: boolean
  /** "HH:MM" */
  start: string
  end: string
}

export function deliveryText({ today, start, end }: DeliveryWindow): string {
  return `预计${today ? '今日' : '次日'}${start}-${end}可送达`
}

export function parseDeliveryText(text: string): DeliveryWindow | undefined {
  const parts = /(\d{1,2}:\d{2})-(\d{1,2}:\d{2})/.exec(text)
  return parts ? { today: text.includes('今'), start: parts[1], end: parts[2] } : undefined
}
