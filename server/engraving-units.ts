/** The licensed engravers of seals in the sample region. */
export const engravingUnits = [
  {
    entname: 'Kelvar金石印章有限公司',
    dom: 'Kelvar自治区云屏市云岭区长宁路26号',
    linkman: '钱立新',
    mobile: '13800000021',
    tel: '0990-2300021',
  },
  {
    entname: '云屏市方圆刻章服务部',
    dom: 'Kelvar自治区云屏市锦溪区文化街8号',
    linkman: '冯秀兰',
    mobile: '13800000022',
    tel: '0990-2300022',
  },
  {
    entname: '松陵市公信印章制作中心',
    dom: 'Kelvar自治区松陵市松泉区解放路112号',
    linkman: '马建军',
    mobile: '13800000023',
  },
]
