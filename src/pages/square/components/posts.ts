import type { SquarePost, SquareTopic } from '@/models/square/square'
import { onUnmounted } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { usePage } from '@/mixins/usePage'
import { asPage } from '@/models/common/paging'
import { isLiked, toggledLike } from '@/models/square/square'
import { toast } from '@/platform/dialogs'
import { goBack, openPage } from '@/utils/navigation'

const POSTS_CHANGED = 'squarePostsChanged'

export const findTopics = (current: number, size: number) => api.topicList({ current, size }).then(asPage, noneYet)

export const openPost = (id: number) => openPage('/pages/square/squareInfo', { id })
export const openTopic = ({ id }: SquareTopic) => openPage('/pages/square/talkInfo', { id })
export const joinTopic = ({ id, topic }: SquareTopic) => openPage('/pages/square/release', { id, title: topic })

/** Likes a post or takes the like back; returns the changed fields of the post. */
export async function toggleLike(post: SquarePost) {
  await (isLiked(post) ? api.unThumbsUp : api.thumbsUp)({ id: post.id })
  return toggledLike(post)
}

/** False when there was no text to send. */
export async function sendComment(form: { id: number, comment: string, parentId: number }): Promise<boolean> {
  if (!form.comment.trim()) {
    toast('请输入评论内容')
    return false
  }
  await api.comment(form)
  toast('评论成功')
  return true
}

/** A page above this one has published or deleted a post. */
export function onPostsChanged(reload: () => unknown) {
  uni.$on(POSTS_CHANGED, reload)
  onUnmounted(() => uni.$off(POSTS_CHANGED, reload))
}

/** Ends a page that has published or deleted a post, once its toast has been read. */
export function useLeavingAfterChange() {
  const page = usePage()

  function leave() {
    uni.$emit(POSTS_CHANGED)
    page.leave(goBack, 1500)
  }

  return { leaving: page.leaving, leave }
}
