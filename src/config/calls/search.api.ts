/** Hot terms and search history. */
export default {
  hot_term: 'POST /dorvshop/hot_term/findPageList',
  findSearchHistory: 'POST /dorvshop/search_history/findSearchHistory',
  search_history_add: 'POST /dorvshop/search_history/add',
  search_history_del: 'GET /dorvshop/search_history/deleteByUser',
} as const
