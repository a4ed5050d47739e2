import { nextTick } from 'vue'
import { myRequest } from '@/app/request'
import { baseServiceUrl } from '@/app/settings'
import { push } from '@/platform/pages'

type Operation = 'yutianbao' | 'tokefu'

export interface ConsultMessage {
  isme: boolean
  /** 0: the person's own text. 1: an answer. 2: an action, which runs `click` when people choose it. */
  type: 0 | 1 | 2
  data: string
  click?: Operation
}

/** A talk with the knowledge base. It has two text inputs, which are used in turn. The page has to make this object reactive. */
export class CulChat {
  /** The messages, with the oldest first. */
  msgs: ConsultMessage[] = []
  /** If true, the second input takes the next text, else the first. */
  conversion = true
  msgInput = { msg1: '', msg2: '' }
  /** The message to scroll to. */
  scrollIndex = ''

  async sub1(text: string) {
    if (!this.conversion) await this.sub(text)
  }

  async sub2(text: string) {
    if (this.conversion) await this.sub(text)
  }

  async sub(text: string) {
    if (text) {
      this.msgInput = { msg1: '', msg2: '' }
      this.msgs.push({ isme: true, type: 0, data: text })
    }
    this.conversion = !this.conversion
    void this.jumpScroll()
    if (text === '预填报') this.msgs.push({ isme: false, type: 2, click: 'yutianbao', data: '点击填写信息' })
    else if (text) await this.answer(text)
  }

  /** If no answer comes, only the question is shown. */
  private async answer(keyword: string) {
    const { data } = await myRequest({ url: baseServiceUrl.knowledge(), form: { keyword } }).catch(() => ({}))
    const answer = Array.isArray(data) && !data.length ? '我不知道该怎么回答你这个问题' : data?.answer
    if (answer) this.msgs.push({ isme: false, type: 1, data: answer })
  }

  async jumpScroll() {
    this.scrollIndex = ''
    await nextTick()
    this.scrollIndex = `msg-${this.msgs.length - 1}`
  }

  zixuncallback(name: Operation) {
    return this[name]()
  }

  yutianbao() {
    return push('pages/zixun/fill')
  }

  tokefu() {
    return push('pages/zixun/kefu')
  }
}
