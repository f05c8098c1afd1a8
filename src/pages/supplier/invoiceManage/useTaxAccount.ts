import { computed, ref } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useCountDown } from '@/mixins/useCountDown'
import { useForm } from '@/mixins/useForm'
import { useLoad } from '@/mixins/useLoad'
import { choiceOf } from '@/models/common/choices'
import { sameCode } from '@/models/common/codes'
import { loginIdentities } from '@/models/supplier/finance/invoices'
import { toast } from '@/platform/dialogs'
import { keepSupplier, storedSupplier } from '@/utils/supplier/storedSupplier'
import { fetchSupplier } from '@/utils/supplier/supplier'

const CODE_WAIT = 120_000
const SENDING = '数据提交中...'

/** The supplier's account at its tax bureau: the account is sent once to request an SMS code, and a second time with that code. */
export function useTaxAccount(supplierId?: string) {
  const shown = ref(false)
  const taxIdFixed = ref(false)
  const smsCode = ref('')
  const dictionary = useLoad(() => api.loadDictItemsByDictCode({ dictCode: 'PROVINCIAL' }), { loadOn: 'mount' })
  const provinces = computed(() => (dictionary.data.value ?? []).map(({ itemName, itemCode }) => ({ label: itemName, value: itemCode })))

  const blank = () => ({ supplierName: '', merchantTaxId: '', loginName: '', loginPassword: '', inAreaCode: '', loginAuth: '' as number | string })
  const { values, refusal, reset, submit } = useForm(blank, {
    rules: account => [
      !account.merchantTaxId.trim() && '请输入企业税号',
      !account.loginName.trim() && '请输入电税局登录名',
      !account.loginPassword.trim() && '请输入电税局登录密码',
      !choiceOf(provinces.value, account.inAreaCode) && '请选择所属省份',
      !choiceOf(loginIdentities, account.loginAuth) && '请选择电税局登录身份',
    ],
  })

  const nextCodeAt = ref<number>()
  const wait = useCountDown(() => nextCodeAt.value)
  const codeText = computed(() => {
    if (wait.value)
      return `${wait.value}秒后重新获取`
    return nextCodeAt.value ? '重新获取' : '获取验证码'
  })

  function open() {
    const { name, merchantTaxId, loginName, inAreaCode, loginAuth, inStatus } = storedSupplier()
    reset({
      supplierName: name ?? '',
      merchantTaxId: merchantTaxId ?? '',
      loginName: loginName ?? '',
      inAreaCode: inAreaCode ?? '',
      loginAuth: loginAuth ?? '',
    })
    taxIdFixed.value = sameCode(inStatus, 1)
    shown.value = true
    if (dictionary.state.value === 'failed')
      dictionary.load()
  }

  /** The password lives no longer than the open sheet. */
  function close() {
    shown.value = false
    smsCode.value = ''
    reset()
  }

  function send({ merchantTaxId, loginName, loginPassword, ...account }: typeof values, code?: { smsCode: string }) {
    const typed = { merchantTaxId: merchantTaxId.trim(), loginName: loginName.trim(), loginPassword: loginPassword.trim() }
    return api.supplierAddOrDelEtaxAccount({ supplierId, ...account, ...typed, type: 1, ...code })
  }

  async function askCode() {
    if (wait.value)
      return
    smsCode.value = ''
    await submit(send, { loading: SENDING, after: () => nextCodeAt.value = Date.now() + CODE_WAIT })
  }

  async function authenticate() {
    const code = smsCode.value.trim()
    if (!refusal.value && !code)
      return toast('请输入验证码')
    await submit(account => send(account, { smsCode: code }), { loading: SENDING, after: finish })
  }

  async function finish() {
    close()
    const supplier = await fetchSupplier().catch(orElse())
    if (supplier)
      keepSupplier(supplier)
  }

  return { shown, values, smsCode, provinces, taxIdFixed, wait, codeText, open, close, askCode, authenticate }
}
