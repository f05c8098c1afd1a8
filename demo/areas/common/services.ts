import type { World } from '../../world'
import type { User } from '../account/world'
import { Buffer } from 'node:buffer'
import { extname } from 'node:path'

/** Bytes that are answered as they are. */
export class StoredFile {
  constructor(readonly type: string, readonly bytes: Buffer) {}
}

export const EXPIRED = { code: 401, desc: '登录已过期' }

interface Request {
  world: World
  data: Record<string, any>
  segments: string[]
  user?: User
}

/** What the app asks beside the call tables; the answers are whole bodies. */
export const serviceTable = {
  addAction: 'POST /prod-api/action/addAction',
  marketDict: 'GET /prod-api/dict/data/type',
  loginfo: 'POST /api/index/loginfo',
  kelvarversion: 'GET /api/index/kelvarversion',
  subversion: 'GET /api/index/subversion',
  imgupload: 'POST /common/file_attachment/imgupload',
  fileUpload: 'POST /file/upload',
  coordinateConvert: 'GET /v3/assistant/coordinate/convert',
  detailExcel: 'GET /dorvshop/book_info/detailExcel',
  pcExportAccount: 'POST /dorvshop/supplier_account/pcExportAccount',
} as const

export type ServiceName = keyof typeof serviceTable

export const services: Record<ServiceName, (request: Request) => unknown> = {
  addAction: () => ({ code: 200 }),
  marketDict: ({ segments: [type] }) => ({ code: 200, data: marketDictionary(type) }),
  loginfo: () => ({ code: 0 }),
  kelvarversion: () => ({ code: 0, data: {} }),
  subversion: () => ({ code: 0, data: {} }),
  imgupload: async request => request.user ? { code: 0, data: { viewOssPath: await store(request) } } : EXPIRED,
  fileUpload: async request => request.user ? { code: 200, data: { url: await store(request) } } : EXPIRED,
  coordinateConvert({ data }) {
    const [longitude, latitude] = data.locations.split(',').map(Number)
    return { status: 1, info: 'ok', locations: `${(longitude + 0.0031).toFixed(6)},${(latitude - 0.0027).toFixed(6)}` }
  },
  detailExcel: ({ user }) => user ? spreadsheet() : EXPIRED,
  pcExportAccount: ({ user }) => user ? spreadsheet() : EXPIRED,
}

const DICTIONARIES: Record<string, string[]> = {
  shop_type: ['餐饮店', '便利店', '单位食堂'],
  problem_type: ['功能异常', '商品问题', '配送问题', '其他'],
  common_problem_type: ['账号', '下单', '售后'],
}

function marketDictionary(type: string) {
  return DICTIONARIES[type]?.map((dictLabel, i) => ({ dictCode: i + 1, dictValue: String(i + 1), dictLabel }))
}

/** Keeps an upload and answers the path under which it is served. */
async function store({ world, data }: Request): Promise<string> {
  const file = data.file as File
  const path = `upload/${world.nextId()}${extname(file.name)}`
  world.files.set(`/${path}`, new StoredFile(file.type, Buffer.from(await file.arrayBuffer())))
  return path
}

function spreadsheet() {
  return new StoredFile('application/vnd.ms-excel', Buffer.from('<meta charset="utf-8"><table><tr><th>商品</th><th>数量</th><th>金额</th></tr><tr><td>土豆</td><td>10</td><td>25.00</td></tr></table>'))
}
