import type { Area, OpenAsk } from '../../answer'
import { Buffer } from 'node:buffer'
import { extname } from 'node:path'
import { Bytes, EXPIRED, spreadsheet } from '../../answer'

const sample = ({ user }: OpenAsk) => user ? spreadsheet([['商品', '数量', '金额'], ['土豆', 10, '25.00']]) : EXPIRED

export const services: Area['services'] = {
  addAction: { at: 'POST /prod-api/action/addAction', answer: () => ({ code: 200 }) },
  marketDict: { at: 'GET /prod-api/dict/data/type', answer: ({ segments: [type] }) => ({ code: 200, data: marketDictionary(type) }) },
  loginfo: { at: 'POST /api/index/loginfo', answer: () => ({ code: 0 }) },
  queryLogUser: { at: 'GET /api/index/queryLogUser', answer: () => ({ code: 0, data: '13800000005' }) },
  kelvarversion: { at: 'GET /api/index/kelvarversion', answer: versionSwitches },
  subversion: { at: 'GET /api/index/subversion', answer: versionSwitches },
  imgupload: { at: 'POST /common/file_attachment/imgupload', answer: async ask => ask.user ? { code: 0, data: { viewOssPath: await store(ask) } } : EXPIRED },
  fileUpload: { at: 'POST /file/upload', answer: async ask => ask.user ? { code: 200, data: { url: await store(ask) } } : EXPIRED },
  pcExportAccount: { at: 'POST /dorvshop/supplier_account/pcExportAccount', answer: sample },
}

function versionSwitches() {
  return { code: 0, data: { enableControl: true, openTracking: true, mtu: 128 } }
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
async function store({ world, data }: OpenAsk): Promise<string> {
  const file = data.file as File
  const path = `upload/${world.nextId()}${extname(file.name)}`
  world.files.set(`/${path}`, new Bytes(file.type, Buffer.from(await file.arrayBuffer())))
  return path
}
