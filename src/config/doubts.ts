import { ref } from 'vue'

/** Counts the writes whose answer was lost. Nobody knows whether they have taken effect, so what is shown may be out of date. */
export const doubts = ref(0)
