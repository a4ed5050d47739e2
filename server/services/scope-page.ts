import type { Address } from './address.ts'

/** A small business-scope service. The app shows its page in a frame, where people tick what an enterprise does. */

interface ScopeItem {
  code: string
  name: string
  /** When the permit is needed: "1" before the licence, "2" after it. "6": on the negative list. General items have no permit. */
  permit?: '1' | '2' | '6'
  /** People apply for the permit separately from the licence. */
  apart?: true
}

/** The access code that the app has to send to this service. */
export const scopeAuthCode = 'a1b2c3d4e5'

export const scopeItems: ScopeItem[] = [
  { code: 'F1001', name: '日用百货销售' },
  { code: 'F1002', name: '食品销售（仅销售预包装食品）' },
  { code: 'F1003', name: '新鲜水果零售' },
  { code: 'F1004', name: '新鲜蔬菜零售' },
  { code: 'F1005', name: '服装服饰零售' },
  { code: 'F1006', name: '五金产品零售' },
  { code: 'F1007', name: '文具用品零售' },
  { code: 'F1008', name: '货物进出口' },
  { code: 'I2001', name: '软件开发' },
  { code: 'L3001', name: '信息咨询服务（不含许可类信息咨询服务）' },
  { code: 'L3002', name: '广告制作' },
  { code: 'K4001', name: '物业管理' },
  { code: 'O5001', name: '家政服务' },
  { code: 'O5002', name: '洗染服务' },
  { code: 'H6001', name: '餐饮服务', permit: '2' },
  { code: 'F6002', name: '烟草制品零售', permit: '2' },
  { code: 'H6003', name: '住宿服务', permit: '2', apart: true },
  { code: 'O6004', name: '生活美容服务', permit: '2', apart: true },
  { code: 'F6005', name: '烟花爆竹零售', permit: '1' },
  { code: 'E6006', name: '民用爆炸物品销售', permit: '1' },
  { code: 'I6007', name: '互联网新闻信息服务', permit: '6' },
]

/** Runs in the page. `cNo` holds the positions of the chosen items in the list, in the order in which they were ticked. */
const script = `
const [, query = ''] = location.hash.split('?')
const asked = new URLSearchParams(query)
const reading = asked.get('closeButton') === 'true'
const chosen = (asked.get('cNo') || '').match(/\\d\\d/g)?.map((at) => items[at - 1]).filter(Boolean) ?? []
const limited = new Set()
const tags = { 1: '前置许可', 2: '后置许可', 6: '负面清单' }
const $ = (id) => document.getElementById(id)

const row = (item) => {
  const on = chosen.includes(item)
  const tag = item.permit ? '<small>' + tags[item.permit] + '</small>' : ''
  const branch = on && asked.get('xfz') === 'open' ? '<label class="branch"><input type="checkbox" data-branch="' + item.code + '"' + (limited.has(item) ? ' checked' : '') + '>由分支机构经营</label>' : ''
  const main = chosen[0] === item ? '<small class="main">主营</small>' : ''
  return '<li><label>' + (reading ? '' : '<input type="checkbox" data-code="' + item.code + '"' + (on ? ' checked' : '') + '>') +
    '<span>' + item.name + '</span>' + main + tag + '</label>' + branch + '</li>'
}
const group = (title, list) => (list.length ? '<h2>' + title + '</h2><ul>' + list.map(row).join('') + '</ul>' : '')

function draw() {
  const found = items.filter((item) => item.name.includes($('search').value.trim()))
  $('list').innerHTML =
    group('一般经营项目', found.filter((item) => !item.permit)) + group('许可经营项目', found.filter((item) => item.permit)) ||
    '<p>没有符合的条目，请换一个词</p>'
  $('count').textContent = chosen.length ? '已选 ' + chosen.length + ' 项' : '请勾选经营项目'
  $('done').disabled = !chosen.length
}

const posted = (list) => list.map((item) => ({ scopeCode: item.code, standardItem: item.name, ...(item.permit && { permitType: item.permit }) }))

function selection() {
  const general = chosen.filter((item) => !item.permit)
  const permitted = chosen.filter((item) => item.permit)
  const names = (list) => list.map((item) => item.name + (limited.has(item) ? '【分支机构经营】' : '')).join('；')
  return {
    genSelectList: posted(general),
    perSelectList: posted(permitted),
    limitSelectList: posted(chosen.filter((item) => limited.has(item))),
    selectList: posted(chosen),
    jyfwStr:
      (general.length ? '一般项目：' + names(general) + '。（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）' : '') +
      (permitted.length ? '许可项目：' + names(permitted) + '。（依法须经批准的项目，经相关部门批准后方可开展经营活动）' : ''),
    cNo: chosen.map((item) => String(items.indexOf(item) + 1).padStart(2, '0')).join(''),
  }
}

$('search').oninput = draw
$('list').onchange = ({ target }) => {
  const { code, branch } = target.dataset
  const item = items.find((one) => one.code === (code || branch))
  if (branch) target.checked ? limited.add(item) : limited.delete(item)
  else if (target.checked) chosen.push(item)
  else chosen.splice(chosen.indexOf(item), 1), limited.delete(item)
  draw()
}
$('done').onclick = () => parent.postMessage(selection(), '*')
$('bar').hidden = reading
if (asked.get('authCode') === authCode && asked.get('ac')) draw()
else document.body.textContent = '访问码无效，请联系管理员'
`

const style = `
body { margin: 0; padding: 0 0 84px; background: #f4f6fa; color: #1c2430; font: 16px/1.5 system-ui, sans-serif }
header { position: sticky; top: 0; padding: 12px; background: #f4f6fa }
#search { box-sizing: border-box; width: 100%; padding: 10px 16px; border: 0; border-radius: 22px; background: #fff; font: inherit }
h2 { margin: 8px 16px; color: #6b7686; font-size: 14px; font-weight: 400 }
ul { margin: 0 12px 12px; padding: 0; border-radius: 12px; background: #fff; list-style: none }
li + li { border-top: 1px solid #e6eaf1 }
label { display: flex; align-items: center; gap: 10px; padding: 12px 14px }
label span { flex: 1 }
.branch { padding-top: 0; padding-left: 44px; color: #6b7686; font-size: 14px }
input[type=checkbox] { flex: none; width: 20px; height: 20px; margin: 0; accent-color: #1d5fd0 }
small { flex: none; padding: 1px 8px; border-radius: 10px; background: #f4f6fa; color: #6b7686; font-size: 12px }
.main { background: #eaf1fd; color: #1d5fd0 }
p { margin: 60px 16px; color: #6b7686; text-align: center }
footer { position: fixed; inset: auto 0 0; display: flex; align-items: center; justify-content: space-between; padding: 10px 16px; border-top: 1px solid #e6eaf1; background: #fff }
footer[hidden] { display: none }
button { padding: 10px 36px; border: 0; border-radius: 22px; background: #1d5fd0; color: #fff; font: inherit }
button:disabled { opacity: 0.5 }
`

const page = `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>经营范围规范表述</title>
<style>${style}</style>
<header><input id="search" type="search" placeholder="搜索经营项目" aria-label="搜索经营项目"></header>
<div id="list"></div>
<footer id="bar"><span id="count"></span><button id="done">确定</button></footer>
<script>
const items = ${JSON.stringify(scopeItems)}
const authCode = ${JSON.stringify(scopeAuthCode)}
${script}
</script>
</html>`

export const scopeService: Record<string, Address> = { '/jyfw/': () => ({ type: 'text/html', body: page }) }
