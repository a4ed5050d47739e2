export const record = {
  BiZhong: '156',
  ENT_ShiJiaoChuZiE: '10',
  TouZiZongEWanYuan: '90.9',
  TouZiZongEZheWanMeiYuanWanMei: '',
}

/** Nobody fills in these fields. Their values are worked out from the founders, or are only loaded and saved. */
export const given = Object.keys(record)
