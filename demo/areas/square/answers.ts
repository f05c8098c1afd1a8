/*
 * Serves the square, where users write posts under topics, like them and comment on them. Each
 * world has one list of posts, with likes and comments inside the post; handlers find a post
 * through `named` and change it in place. What the app sees is built anew by `postRecord` and
 * `byline` on each call, so counts are never stored.
 */
import type { Answers, Ask } from '../../answer'
import type { Post, Written } from './world'
import { ON_THE_POST } from '../../../src/models/square/square'
import { found, need, pagedList, Refusal } from '../../answer'
import { postsOf, TOPICS } from './world'

export const answers: Answers = {
  hotTopics: () => TOPICS,
  topicList: ({ data }) => pagedList(TOPICS, data),
  topicsDetails(ask) {
    const topic = topicOf(ask.data.id)
    const page = postPage(ask, postsOf(ask.world).filter(({ topicId }) => topicId === topic.id))
    return { ...topic, dynamicInfoList: page, total: page.total }
  },

  dynamicPage: ask => postPage(ask, postsOf(ask.world)),
  dynamicInfo: ask => postRecord(ask, named(ask)),
  dynamicAdd(ask) {
    const { world, data } = ask
    need(data, 'topicId', 'type', 'content', 'dynamicImageList')
    const pictures = data.dynamicImageList.map(({ imgUrl }: { imgUrl: string }) => imgUrl)
    // New posts go to the front, and pages keep that order. The id is taken from the found topic,
    // so it is a number even if the app sent text; `topicsDetails` compares it strictly.
    postsOf(world).unshift({ ...written(ask, data.content), topicId: topicOf(data.topicId).id, type: data.type, pictures, likes: new Set(), comments: [] })
    return true
  },
  removeMyDynamic(ask) {
    const post = named(ask)
    // Compares the user objects themselves, so an author must be the world's own object and not a
    // copy.
    if (post.author !== ask.user)
      throw new Refusal('只能删除自己的动态')
    const posts = postsOf(ask.world)
    posts.splice(posts.indexOf(post), 1)
    return true
  },
  // Stores nothing: an existing post gives true, and a missing one is refused by `named`.
  inform: ask => Boolean(named(ask)),

  thumbsUp(ask) {
    // A set of users, so liking twice counts once, and taking back a like that isn't there changes
    // nothing.
    named(ask).likes.add(ask.user)
    return true
  },
  unThumbsUp(ask) {
    named(ask).likes.delete(ask.user)
    return true
  },

  comment(ask) {
    need(ask.data, 'comment', 'parentId')
    // The parent becomes a number because `commentPage` compares it strictly with ids. ON_THE_POST
    // marks a comment on the post itself.
    named(ask).comments.push({ ...written(ask, ask.data.comment), parentId: Number(ask.data.parentId) })
    return true
  },
  commentPage(ask) {
    const { comments } = named(ask)
    const below = (id: number) => comments.filter(({ parentId }) => parentId === id).map(each => ({ ...byline(each), comContent: each.content }))
    // Comments come latest first, the replies under them oldest first. With 1 and 2 on the post
    // and 3 as a reply to 1, the page has 2, then 1 with 3 below. `reverse` turns a fresh list,
    // not the stored one.
    return pagedList(below(ON_THE_POST).reverse().map(each => ({ ...each, children: below(each.id) })), ask.data)
  },

  dynamicMsg({ world, user, data }) {
    // Collects what others wrote under the user's own posts; the user's own comments there are no
    // news. The picture is undefined for a post without any.
    const messages = postsOf(world).filter(({ author }) => author === user).flatMap(({ id, comments, pictures }) =>
      comments.filter(({ author }) => author !== user).map(each => ({ ...byline(each), dynamicId: id, content: each.content, imgUrl: pictures[0] })))
    // Sorted across all posts, because the collected list is still grouped by post.
    return pagedList(messages.sort((a, b) => b.createTime - a.createTime), data)
  },
  dynamicInfoReaded({ data }) {
    need(data, 'id')
    return true
  },
}

function named({ world, data }: Ask): Post {
  return found(postsOf(world).find(({ id }) => id === Number(data.id)), '该动态不存在')
}

function topicOf(topicId: unknown) {
  return found(TOPICS.find(({ id }) => id === Number(topicId)), '话题不存在')
}

function written({ world, user }: Ask, content: string): Written {
  return { id: world.nextId(), author: user, createTime: world.now(), content }
}

function byline({ id, author: { info }, createTime }: Written) {
  // An empty nickname also falls back to the mobile number.
  return { id, userCode: info.userCode, userName: info.nickname || info.mobile, userHeadImg: info.iconUrl, createTime }
}

function postPage(ask: Ask, posts: Post[]) {
  return pagedList(posts.map(post => postRecord(ask, post)), ask.data)
}

/**
 * The same post differs by caller: `thumbsUpMe` tells whether this user is among the likes.
 */
function postRecord({ user }: Ask, post: Post) {
  return {
    ...byline(post),
    type: post.type,
    content: post.content,
    expertLabel: post.author.shops.length ? '美食达人' : undefined,
    topicInfo: topicOf(post.topicId),
    dynamicImageList: post.pictures.map(imgUrl => ({ imgUrl })),
    thumbsUp: post.likes.size,
    thumbsUpMe: post.likes.has(user) ? 1 : 0,
    comment: post.comments.length,
  }
}
