/** Frequent questions. */
export default {
  faq_category: 'POST /im/faq_category/allList',
  faq_question: 'GET /im/faq_question/appList',
} as const
