import type { ListReply } from '@/models/common/paging'
import type { SquareComment, SquareMessage, SquarePost, SquareTopic, TopicDetail } from '@/models/square/square'
import { get, once, post } from '../endpoint'

/** The square: topics, posts, comments, likes. */
export default {
  hotTopics: post<SquareTopic[]>('/msg/topicInfo/hotTopics', []),
  dynamicPage: post<ListReply<SquarePost>>('/msg/dynamicInfo/pageList', {}),
  dynamicInfo: get<SquarePost>('/msg/dynamicInfo/details'),
  comment: once(get('/msg/dynamicInfo/comment')),
  thumbsUp: get('/msg/dynamicInfo/thumbsUp'),
  unThumbsUp: get('/msg/dynamicInfo/unThumbsUp'),
  topicList: post<ListReply<SquareTopic>>('/msg/topicInfo/pageList', {}),
  dynamicAdd: once(post('/msg/dynamicInfo/add')),
  commentPage: post<ListReply<SquareComment>>('/msg/dynamicInfo/commentPage', {}),
  inform: get('/msg/dynamicInfo/inform'),
  dynamicMsg: post<ListReply<SquareMessage>>('/msg/dynamicInfo/message', {}),
  topicsDetails: post<TopicDetail>('/msg/topicInfo/topicsDetails'),
  removeMyDynamic: get('/msg/dynamicInfo/removeMyDynamic'),
  dynamicInfoReaded: get('/msg/dynamicInfo/readed'),
}
