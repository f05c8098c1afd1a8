/** The square: topics, posts, comments, likes. */
export default {
  hotTopics: 'POST /msg/topicInfo/hotTopics',
  dynamicPage: 'POST /msg/dynamicInfo/pageList',
  dynamicInfo: 'GET /msg/dynamicInfo/details',
  comment: 'GET /msg/dynamicInfo/comment',
  thumbsUp: 'GET /msg/dynamicInfo/thumbsUp',
  unThumbsUp: 'GET /msg/dynamicInfo/unThumbsUp',
  topicList: 'POST /msg/topicInfo/pageList',
  dynamicAdd: 'POST /msg/dynamicInfo/add',
  commentPage: 'POST /msg/dynamicInfo/commentPage',
  inform: 'GET /msg/dynamicInfo/inform',
  dynamicMsg: 'POST /msg/dynamicInfo/message',
  topicsDetails: 'POST /msg/topicInfo/topicsDetails',
  removeMyDynamic: 'GET /msg/dynamicInfo/removeMyDynamic',
  dynamicInfoReaded: 'GET /msg/dynamicInfo/readed',
} as const
