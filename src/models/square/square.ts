import type { Code } from '../common/codes'
import type { Time } from '../common/dates'
import type { ListReply } from '../common/paging'
import { sameCode } from '../common/codes'

export const PostType = { Ordinary: 1, Advert: 2 } as const
export const MOST_PICTURES = 6
/** The `parentId` of a comment that answers no other. */
export const ON_THE_POST = 0

export interface SquareTopic {
  id: number
  /** The topic's name. */
  topic: string
  title?: string | null
  topicLabel?: string | null
  topicImage?: string | null
  /** How many take part. */
  useAmount?: number | null
}

export interface TopicDetail extends SquareTopic {
  dynamicInfoList?: ListReply<SquarePost> | null
  total?: number | null
}

export interface Authored {
  userName?: string | null
  userHeadImg?: string | null
  createTime?: Time
}

export interface SquarePost extends Authored {
  id: number
  userCode?: string | null
  type?: Code | null
  expertLabel?: string | null
  topicInfo?: SquareTopic | null
  content: string
  dynamicImageList?: { imgUrl: string }[] | null
  thumbsUp?: number | null
  thumbsUpMe?: Code | null
  /** How many comments it has. */
  comment?: number | null
}

export interface SquareComment extends Authored {
  id: number
  comContent: string
  children?: Pick<SquareComment, 'userName' | 'comContent'>[] | null
}

/** Notifies an author of a comment. */
export interface SquareMessage extends Authored {
  id: number
  /** The id of the post. */
  dynamicId: number
  content?: string | null
  imgUrl?: string | null
}

export const isLiked = ({ thumbsUpMe }: SquarePost) => sameCode(thumbsUpMe, 1)
export const isAdvert = ({ type }: SquarePost) => sameCode(type, PostType.Advert)
export const picturesOf = ({ dynamicImageList }: SquarePost) => (dynamicImageList ?? []).map(({ imgUrl }) => imgUrl)

/** What changes when the user likes a post, or takes the like back. */
export function toggledLike(post: SquarePost) {
  const liked = isLiked(post)
  return { thumbsUpMe: liked ? 0 : 1, thumbsUp: Number(post.thumbsUp ?? 0) + (liked ? -1 : 1) }
}

export function labelled({ topicLabel }: SquareTopic, text?: string | null): string {
  return `${topicLabel ? `${topicLabel}: ` : ''}${text ?? ''}`
}
