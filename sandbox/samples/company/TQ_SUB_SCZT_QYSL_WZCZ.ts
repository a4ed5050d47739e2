export const record = {
  BiZhong: '156',
  ENT_ShiJiaoChuZiE: '10',
  TouZiZongEWanYuan: '90.9',
  TouZiZongEZheWanMeiYuanWanMei: '',
}

/** Follows from the founders, or is only carried. */
export const given = Object.keys(record)
