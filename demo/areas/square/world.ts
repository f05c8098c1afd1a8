import type { SquareTopic } from '../../../src/models/square/square'
import type { User } from '../account/world'
import { ON_THE_POST, PostType } from '../../../src/models/square/square'
import { HOUR, MINUTE } from '../../clock'
import { part } from '../../part'

export interface Written {
  id: number
  author: User
  createTime: number
  content: string
}

export interface Post extends Written {
  topicId: number
  type: number
  pictures: string[]
  likes: Set<User>
  comments: (Written & { parentId: number })[]
}

const picture = (name: string) => `pictures/${name}.svg`

export const TOPICS: SquareTopic[] = [
  { id: 1, topic: '今日拿手菜', title: '晒晒你家卖得最好的一道菜', topicLabel: '热议', topicImage: picture('pot-of-food'), useAmount: 1286 },
  { id: 2, topic: '挑菜&存菜', title: '老师傅都是怎么挑、怎么存的', topicLabel: '干货', topicImage: picture('leafy-green'), useAmount: 842 },
  { id: 3, topic: '开店日记', title: '小店的酸甜苦辣', topicLabel: undefined, topicImage: picture('convenience-store'), useAmount: 517 },
  { id: 4, topic: '贵州味道', title: '一口就想家的味道', topicLabel: '本地', topicImage: picture('hot-pepper'), useAmount: 309 },
]

/** The author's place among the users, the topic, the text, the pictures. */
const POSTS: [number, number, string, string?][] = [
  [1, 1, '今天的酸汤鱼，番茄是早上刚到的，汤色特别亮。中午不到一点就卖完了！', 'pot-of-food tomato fish hot-pepper garlic'],
  [3, 2, '绿叶菜别急着洗，用厨房纸包好竖着放冰箱，能多放三天。', 'leafy-green broccoli'],
  [4, 4, '惠水的新辣椒下来了，产地直发，欢迎各位老板来尝。', 'hot-pepper'],
  [2, 1, '食堂今天做了土豆烧牛肉，孩子们全都光盘了。', 'potato cut-of-meat carrot'],
  [1, 3, '开店第五年，最大的心得：菜要新鲜，账要清楚。'],
  [3, 4, '出差回来第一顿，必须是肠旺面。', 'steaming-bowl'],
  [2, 2, '挑茄子看萼片，白边越宽越嫩。', 'eggplant'],
  [1, 2, '土豆和苹果放在一起不容易发芽，试了一个月，真的管用。', 'potato red-apple'],
  [3, 1, '第一次做菌菇汤，鲜得不用放味精。', 'mushroom'],
  [2, 3, '新学期的菜单排好了，一周五天不重样。'],
  [1, 4, '糟辣椒自己剁的才香，今年做了八十斤。', 'hot-pepper garlic'],
  [3, 1, '玉米排骨汤，小火两个钟头。', 'ear-of-corn'],
]

const REMARKS = ['看着就香，改天一定去尝尝', '学到了，谢谢分享']

/** The posts, the latest first. */
export const postsOf = part(({ users, now, nextId }) => POSTS.map(([place, topicId, content, pictures], n): Post => {
  const author = users[place]
  const createTime = now() - (1 + 7 * n) * HOUR
  const others = users.slice(1, 5).filter(user => user !== author)
  const comments = REMARKS.slice(n % 3).map((content, k) => ({ id: nextId(), author: others[k], createTime: createTime + (k + 1) * 9 * MINUTE, content, parentId: Number(ON_THE_POST) }))
  if (comments.length)
    comments.push({ id: nextId(), author, createTime: createTime + 30 * MINUTE, content: '谢谢捧场！', parentId: comments[0].id })
  return {
    id: n + 1,
    author,
    createTime,
    content,
    topicId,
    type: author === users[4] ? PostType.Advert : PostType.Ordinary,
    pictures: pictures?.split(' ').map(picture) ?? [],
    likes: new Set(others.slice(n % 3)),
    comments,
  }
}))
