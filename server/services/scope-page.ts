/*
 * Builds one HTML page from the item list, the style and a browser script when the module loads,
 * and answers with that string. The script takes its parameters from the hash of the frame's
 * address, turns `cNo` into the array `chosen`, and redraws the list from `chosen` and `limited`
 * after each search or tick. The order of `chosen` carries meaning: its first item is marked as
 * the main business, and the result keeps the order. The button posts the selection to the parent
 * window, with a new `cNo` that can open the page again with the same items.
 */
import type { Address } from './address.ts'

/** A small business-scope service. The app shows its page in a frame, where people tick what an enterprise does. */

interface ScopeItem {
  /**
   * The change handler finds the ticked item by this code, from `data-code` or `data-branch`, and
   * takes the first match, so each item needs a code of its own. The code goes out as `scopeCode`,
   * but `cNo` doesn't contain it, because a saved choice is a position. The list isn't sorted by
   * code: F1009 follows M5006, for instance. Sorting it would make saved choices point to other
   * items.
   */
  code: string
  /**
   * The search text has to be a part of the name, while with `words` either may contain the other.
   * So 川菜饭店 finds 餐饮服务 through its word 饭店, although the name doesn't contain the text. An item
   * without `words`, such as 烟花爆竹零售, is found only by a part of its name. `fits` skips the empty
   * word that splitting an empty string gives, since every text contains it and the item would
   * match any search. An empty search lists all items, because every name contains the empty text.
   */
  name: string
  /** When the permit is needed: "1" before the licence, "2" after it. "6": on the negative list. General items have no permit. */
  permit?: '1' | '2' | '6'
  /** People apply for the permit separately from the licence. */
  apart?: true
  /** Other words by which people find the item, with blanks between them. */
  words?: string
}

/** The access code that the app has to send to this service. */
export const scopeAuthCode = 'a1b2c3d4e5'

/** Saved choices hold the positions of items in this list. So new items belong at its end. */
export const scopeItems: ScopeItem[] = [
  { code: 'F1001', name: '日用百货销售', words: '超市 便利店 百货 杂货 小卖部' },
  { code: 'F1002', name: '食品销售（仅销售预包装食品）', words: '零食 酒水 饮料 粮油 糕点 蛋糕 面包 甜品 副食' },
  { code: 'F1003', name: '新鲜水果零售', words: '果蔬 鲜果' },
  { code: 'F1004', name: '新鲜蔬菜零售', words: '果蔬 生鲜 菜店' },
  { code: 'F1005', name: '服装服饰零售', words: '服饰 衣服 时装 童装 女装 男装' },
  { code: 'F1006', name: '五金产品零售', words: '工具 水暖' },
  { code: 'F1007', name: '文具用品零售', words: '办公用品' },
  { code: 'F1008', name: '货物进出口', words: '外贸 贸易' },
  { code: 'I2001', name: '软件开发', words: '程序 小程序 网站' },
  { code: 'L3001', name: '信息咨询服务（不含许可类信息咨询服务）', words: '咨询' },
  { code: 'L3002', name: '广告制作', words: '招牌 传媒' },
  { code: 'K4001', name: '物业管理', words: '小区管理' },
  { code: 'O5001', name: '家政服务', words: '保姆 月嫂 钟点工' },
  { code: 'O5002', name: '洗染服务', words: '洗衣 干洗' },
  {
    code: 'H6001',
    name: '餐饮服务',
    words: '餐馆 饭店 饭馆 餐厅 酒楼 川菜 面馆 拉面 粉店 米粉 麻辣烫 火锅 烧烤 烤肉 小吃 快餐 早餐 蛋糕 甜品 奶茶 冷饮 咖啡 茶艺 茶楼 食堂',
    permit: '2',
  },
  { code: 'F6002', name: '烟草制品零售', words: '香烟 烟酒', permit: '2' },
  { code: 'H6003', name: '住宿服务', words: '宾馆 酒店 旅馆 民宿 客栈', permit: '2', apart: true },
  { code: 'O6004', name: '生活美容服务', words: '美容 护肤', permit: '2', apart: true },
  { code: 'F6005', name: '烟花爆竹零售', permit: '1' },
  { code: 'E6006', name: '民用爆炸物品销售', permit: '1' },
  { code: 'I6007', name: '互联网新闻信息服务', permit: '6' },
  { code: 'O5003', name: '理发服务', words: '理发 美发 发廊 剪发' },
  { code: 'M5004', name: '专业设计服务', words: '设计' },
  { code: 'M5005', name: '平面设计', words: '设计 图文 排版 插画' },
  { code: 'M5006', name: '工业设计服务', words: '设计 产品设计' },
  { code: 'F1009', name: '鞋帽零售', words: '鞋店 帽子' },
  { code: 'F1010', name: '化妆品零售', words: '护肤品 彩妆' },
  { code: 'F1011', name: '鲜肉零售', words: '肉店 生鲜' },
  { code: 'F1012', name: '水产品零售', words: '水产 海鲜 生鲜 鱼店' },
  { code: 'F1013', name: '食用农产品零售', words: '粮油 茶叶 大米 鸡蛋 土特产' },
  { code: 'F1014', name: '家用电器销售', words: '家电 电器' },
  { code: 'F1015', name: '通讯设备销售', words: '手机 通讯器材' },
  { code: 'F1016', name: '家具销售', words: '家居' },
  { code: 'F1017', name: '建筑材料销售', words: '建材 瓷砖 水泥' },
  { code: 'F1018', name: '建筑装饰材料销售', words: '建材 装饰 涂料' },
  { code: 'F1019', name: '汽车零配件零售', words: '汽车配件 汽配 轮胎' },
  { code: 'F1020', name: '眼镜销售（不含隐形眼镜）', words: '配镜' },
  { code: 'F1021', name: '礼品花卉销售', words: '花店 鲜花 花卉' },
  { code: 'F1022', name: '玩具销售', words: '母婴' },
  { code: 'F1023', name: '针纺织品销售', words: '布料 窗帘 床上用品' },
  { code: 'F1024', name: '珠宝首饰零售', words: '首饰 黄金' },
  { code: 'F1025', name: '体育用品及器材零售', words: '体育' },
  { code: 'F1026', name: '保健用品（非食品）销售', words: '保健 医药 药店' },
  { code: 'F1027', name: '第二类医疗器械销售', words: '医药 药店 口罩 血压计' },
  { code: 'F1028', name: '互联网销售（除销售需要许可的商品）', words: '网店 电商 直播带货' },
  { code: 'F1029', name: '农副产品销售', words: '土特产 农产品' },
  { code: 'F1030', name: '宠物食品及用品零售', words: '宠物' },
  { code: 'G7001', name: '装卸搬运', words: '搬家 搬运' },
  { code: 'G7002', name: '国内货物运输代理', words: '运输 物流 快递 货运' },
  { code: 'G7003', name: '普通货物仓储服务（不含危险化学品等需许可审批的项目）', words: '仓储 仓库' },
  { code: 'I2002', name: '信息系统集成服务', words: '信息科技 网络 弱电' },
  { code: 'I2003', name: '信息技术咨询服务', words: '信息科技' },
  { code: 'M2004', name: '技术服务、技术开发、技术咨询、技术交流、技术转让、技术推广', words: '科技 农业技术' },
  { code: 'M2005', name: '工程管理服务', words: '工程 建筑' },
  { code: 'L3003', name: '广告设计、代理', words: '设计 传媒' },
  { code: 'L3004', name: '企业管理咨询', words: '企业管理 商务' },
  { code: 'L3005', name: '财务咨询', words: '财税 会计 代理记账' },
  { code: 'L3006', name: '会议及展览服务', words: '会展 展会' },
  { code: 'L3007', name: '机械设备租赁', words: '租赁 出租' },
  { code: 'L3008', name: '小微型客车租赁经营服务', words: '汽车租赁 租车' },
  { code: 'L3009', name: '劳务服务（不含劳务派遣）', words: '劳务 人力' },
  { code: 'L3010', name: '市场营销策划', words: '营销 策划' },
  { code: 'L3011', name: '旅行社服务网点旅游招徕、咨询服务', words: '旅行 旅游' },
  { code: 'K4002', name: '房地产经纪', words: '房产 中介 二手房' },
  { code: 'N8001', name: '建筑物清洁服务', words: '保洁 清洁' },
  { code: 'N8002', name: '园林绿化工程施工', words: '绿化 园林' },
  { code: 'O5007', name: '摄影扩印服务', words: '照相 拍照 影楼 打印 复印' },
  { code: 'O5008', name: '婚庆礼仪服务', words: '结婚 司仪' },
  { code: 'O5009', name: '机动车修理和维护', words: '汽车维修 修车 洗车 汽修' },
  { code: 'O5010', name: '日用电器修理', words: '家电维修 电器维修' },
  { code: 'O5011', name: '电子产品维修', words: '手机维修 电脑维修' },
  { code: 'O5012', name: '宠物服务（不含动物诊疗）', words: '宠物店' },
  { code: 'O5013', name: '养生保健服务（非医疗）', words: '按摩 足浴 推拿' },
  { code: 'O5014', name: '缝纫修补服务', words: '裁缝 改衣' },
  { code: 'P9001', name: '业务培训（不含教育培训、职业技能培训等需取得许可的培训）', words: '培训' },
  { code: 'P9002', name: '组织文化艺术交流活动', words: '文化传媒 艺术' },
  { code: 'R9003', name: '健身休闲活动', words: '健身 瑜伽' },
  { code: 'R9004', name: '棋牌室服务', words: '棋牌 麻将' },
  { code: 'A0101', name: '蔬菜种植', words: '种菜 农场' },
  { code: 'A0102', name: '水果种植', words: '果园 农场' },
  { code: 'A0103', name: '花卉种植', words: '苗圃 花卉' },
  { code: 'C1001', name: '服装制造', words: '制衣 服装厂' },
  { code: 'C1002', name: '家具制造', words: '木业 木工' },
  { code: 'F1031', name: '金属制品销售', words: '金属 钢材' },
  { code: 'E4001', name: '家具安装和维修服务', words: '装修 安装' },
  { code: 'F1032', name: '国内贸易代理', words: '商贸 贸易 批发' },
  { code: 'O5015', name: '养老服务', words: '养老 敬老' },
  { code: 'A0104', name: '食用农产品初加工', words: '粮食加工 磨坊 榨油' },
  { code: 'O5016', name: '美甲服务', words: '美甲' },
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

/** People can type a part of a word, or more than the word, such as "川菜饭店" for "饭店". */
const fits = ({ name, words = '' }, text) =>
  name.includes(text) || words.split(' ').some((word) => word && (word.includes(text) || text.includes(word)))

function draw() {
  const text = $('search').value.trim()
  const found = items.filter((item) => fits(item, text))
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

/**
 * The `footer[hidden]` rule is needed because `display: flex` on the footer would override the
 * browser's own style for `hidden`, and the bar would stay visible when the page is only for
 * reading. The bottom padding of the body keeps the last items clear of the fixed footer. The 44px
 * to the left of a branch label are 14px of label padding, 20px of checkbox and a 10px gap, so the
 * branch checkbox starts right under the item's name. In a frame up to 300px high the header
 * scrolls away with the list instead of covering part of it.
 */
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
@media (max-height: 300px) { header { position: static } }
`

/**
 * The order of the parts matters. The script runs as soon as the browser reaches it and looks up
 * the search field, the list and the bar at once, so they stand above it, and `items` and
 * `authCode` are declared before the code that reads them. `cNo` is cut into pairs of digits that
 * count from 1: `1502` gives items[14], 餐饮服务, as the main item, then items[1], the packaged food.
 * A pair without an item, such as `00`, is dropped. Two digits leave room for 99 items, as
 * position 100 would be cut into `10` and a stray `0`.
 */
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

/**
 * The answer is the same for every request, because the parameters stand after the `#` and
 * browsers don't send that part to the server. The page checks them itself: without the matching
 * `authCode` and a non-empty `ac`, a message replaces its whole body. For `1502` the button posts
 * the packaged food in `genSelectList`, 餐饮服务 in `perSelectList`, and both in `selectList` in the
 * order of ticking. `jyfwStr` names the general items first, whatever that order is. The button is
 * disabled while nothing is chosen, so a posted `selectList` has at least one item.
 */
export const scopeService: Record<string, Address> = { '/jyfw/': () => ({ type: 'text/html', body: page }) }
