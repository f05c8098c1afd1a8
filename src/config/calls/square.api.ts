import { get, post } from '../endpoint'

/** The square: topics, posts, comments, likes. */
export default {
  hotTopics: post('/msg/topicInfo/hotTopics'),
  dynamicPage: post('/msg/dynamicInfo/pageList'),
  dynamicInfo: get('/msg/dynamicInfo/details'),
  comment: get('/msg/dynamicInfo/comment'),
  thumbsUp: get('/msg/dynamicInfo/thumbsUp'),
  unThumbsUp: get('/msg/dynamicInfo/unThumbsUp'),
  topicList: post('/msg/topicInfo/pageList'),
  dynamicAdd: post('/msg/dynamicInfo/add'),
  commentPage: post('/msg/dynamicInfo/commentPage'),
  inform: get('/msg/dynamicInfo/inform'),
  dynamicMsg: post('/msg/dynamicInfo/message'),
  topicsDetails: post('/msg/topicInfo/topicsDetails'),
  removeMyDynamic: get('/msg/dynamicInfo/removeMyDynamic'),
  dynamicInfoReaded: get('/msg/dynamicInfo/readed'),
}
