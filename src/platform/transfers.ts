import { last } from '@/models/common/lists'

/** Each file that is being uploaded, with the page from which. */
const underWay = new Set<{ page: unknown }>()

const currentPage = () => last(getCurrentPages())

export async function noteTransfer<T>(upload: Promise<T>): Promise<T> {
  const transfer = { page: currentPage() }
  underWay.add(transfer)
  return upload.finally(() => underWay.delete(transfer))
}

/** What keeps the page's buttons from sending: a picture that its user has added would be missing. */
export function transferRefusal(): string | false {
  return [...underWay].some(({ page }) => page === currentPage()) && '图片上传中...'
}
