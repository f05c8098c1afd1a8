import { get, post } from '../endpoint'

/** Frequent questions. */
export default {
  faq_category: post('/im/faq_category/allList'),
  faq_question: get('/im/faq_question/appList'),
}
