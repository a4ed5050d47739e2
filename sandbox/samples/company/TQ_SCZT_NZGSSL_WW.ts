import { record as TQ_SUB_SCZT_NZGSSL_JBXX } from './TQ_SUB_SCZT_NZGSSL_JBXX'
import { record as SUB_SCZT_NZDJ_JBRXX } from './SUB_SCZT_NZDJ_JBRXX'
import { record as TQ_SCZT_NZGSSL_JYFW } from './TQ_SCZT_NZGSSL_JYFW'
import { record as TQ_SUB_SCZT_QYSL_DZHY } from './TQ_SUB_SCZT_QYSL_DZHY'
import { record as TQ_SUB_SCZT_QYSL_SGZ } from './TQ_SUB_SCZT_QYSL_SGZ'
import { record as TQ_SUB_SCZT_QYSL_LBJL } from './TQ_SUB_SCZT_QYSL_LBJL'
import { record as TQ_SUB_SCZT_NZGSSL_GDXX } from './TQ_SUB_SCZT_NZGSSL_GDXX'
import { record as TQ_SUB_SCZT_QYSL_WZCZ } from './TQ_SUB_SCZT_QYSL_WZCZ'
import { record as TQV_SCZT_NZGSSL_RYXX } from './TQV_SCZT_NZGSSL_RYXX'
import { record as TQ_SUB_SCZT_QYSL_LLY } from './TQ_SUB_SCZT_QYSL_LLY'
import { record as TQ_SUB_SCZT_QYSL_CWFZR } from './TQ_SUB_SCZT_QYSL_CWFZR'
import { record as TQ_SCZT_NZGSSL_BCXX } from './TQ_SCZT_NZGSSL_BCXX'
import { record as TQ_SCZT_QYKB_KZYZ } from '../opening/TQ_SCZT_QYKB_KZYZ'
import { record as TQ_SCZT_QYKB_SWDJ } from '../opening/TQ_SCZT_QYKB_SWDJ'
import { record as TQ_SCZT_QYKB_SBDJ } from '../opening/TQ_SCZT_QYKB_SBDJ'
import { record as TQ_SCZT_QYKB_GJJDJ } from '../opening/TQ_SCZT_QYKB_GJJDJ'
import { record as TQ_SCZT_QYKB_YhYYKH } from '../opening/TQ_SCZT_QYKB_YhYYKH'
import { record as TQ_SUB_SCZT_QYSL_ZZFL } from './TQ_SUB_SCZT_QYSL_ZZFL'

export const record = {
  NeiZiGongSi: '',
  sonData: {
    TQ_SUB_SCZT_NZGSSL_JBXX,
    SUB_SCZT_NZDJ_JBRXX,
    TQ_SCZT_NZGSSL_JYFW,
    TQ_SUB_SCZT_QYSL_DZHY,
    TQ_SUB_SCZT_QYSL_SGZ,
    TQ_SUB_SCZT_QYSL_LBJL,
    TQ_SUB_SCZT_NZGSSL_GDXX,
    TQ_SUB_SCZT_QYSL_WZCZ,
    TQV_SCZT_NZGSSL_RYXX,
    TQ_SUB_SCZT_QYSL_LLY,
    TQ_SUB_SCZT_QYSL_CWFZR,
    TQ_SCZT_NZGSSL_BCXX,
    TQ_SCZT_QYKB_KZYZ,
    TQ_SCZT_QYKB_SWDJ,
    TQ_SCZT_QYKB_SBDJ,
    TQ_SCZT_QYKB_GJJDJ,
    TQ_SCZT_QYKB_YhYYKH,
    TQ_SUB_SCZT_QYSL_ZZFL,
  },
}

/** Nobody fills in these forms, because they are never shown. */
export const given = [
  'SUB_SCZT_NZDJ_JBRXX',
  'TQ_SUB_SCZT_QYSL_DZHY',
  'TQ_SUB_SCZT_QYSL_SGZ',
  'TQ_SUB_SCZT_QYSL_LBJL',
  'TQ_SUB_SCZT_QYSL_CWFZR',
  'TQ_SUB_SCZT_QYSL_ZZFL',
]

/** The founders in this sample are a person and an enterprise. A company of this type can have both. */
export const query = 'kind=GS&type=1140'
