import { get, post } from '../endpoint'

/** Frequent questions. */
export default {
  faq_category: post<{ id: number, name: string }[]>('/im/faq_category/allList', []),
  faq_question: get<{ id: number, questionContent: string, answerContent?: string | null }[]>('/im/faq_question/appList', []),
}
