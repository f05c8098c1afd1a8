import type { Page } from '../../models/common/paging'
import { get, post } from '../endpoint'

/** Hot terms and search history. */
export default {
  hot_term: post<Page<{ termName: string }>>('/dorvshop/hot_term/findPageList', {}),
  findSearchHistory: post<Page<{ keyWord: string }>>('/dorvshop/search_history/findSearchHistory', {}),
  search_history_add: post('/dorvshop/search_history/add'),
  search_history_del: get('/dorvshop/search_history/deleteByUser'),
}
