/*
 * Puts the sample records of 18 forms together into the record of the container form for a new
 * company. Five of them come from the opening folder, and the others are in this folder. The
 * imported records aren't copied here, so a change to one of those files also shows up in this
 * sample. In index.ts, sample() copies the whole tree before entered() replaces the records inside
 * it, which keeps the shared ones unchanged.
 */
import { record as TQ_SUB_SCZT_NZGSSL_JBXX } from './TQ_SUB_SCZT_NZGSSL_JBXX.ts'
import { record as SUB_SCZT_NZDJ_JBRXX } from './SUB_SCZT_NZDJ_JBRXX.ts'
import { record as TQ_SCZT_NZGSSL_JYFW } from './TQ_SCZT_NZGSSL_JYFW.ts'
import { record as TQ_SUB_SCZT_QYSL_DZHY } from './TQ_SUB_SCZT_QYSL_DZHY.ts'
import { record as TQ_SUB_SCZT_QYSL_SGZ } from './TQ_SUB_SCZT_QYSL_SGZ.ts'
import { record as TQ_SUB_SCZT_QYSL_LBJL } from './TQ_SUB_SCZT_QYSL_LBJL.ts'
import { record as TQ_SUB_SCZT_NZGSSL_GDXX } from './TQ_SUB_SCZT_NZGSSL_GDXX.ts'
import { record as TQ_SUB_SCZT_QYSL_WZCZ } from './TQ_SUB_SCZT_QYSL_WZCZ.ts'
import { record as TQV_SCZT_NZGSSL_RYXX } from './TQV_SCZT_NZGSSL_RYXX.ts'
import { record as TQ_SUB_SCZT_QYSL_LLY } from './TQ_SUB_SCZT_QYSL_LLY.ts'
import { record as TQ_SUB_SCZT_QYSL_CWFZR } from './TQ_SUB_SCZT_QYSL_CWFZR.ts'
import { record as TQ_SCZT_NZGSSL_BCXX } from './TQ_SCZT_NZGSSL_BCXX.ts'
import { record as TQ_SCZT_QYKB_KZYZ } from '../opening/TQ_SCZT_QYKB_KZYZ.ts'
import { record as TQ_SCZT_QYKB_SWDJ } from '../opening/TQ_SCZT_QYKB_SWDJ.ts'
import { record as TQ_SCZT_QYKB_SBDJ } from '../opening/TQ_SCZT_QYKB_SBDJ.ts'
import { record as TQ_SCZT_QYKB_GJJDJ } from '../opening/TQ_SCZT_QYKB_GJJDJ.ts'
import { record as TQ_SCZT_QYKB_YhYYKH } from '../opening/TQ_SCZT_QYKB_YhYYKH.ts'
import { record as TQ_SUB_SCZT_QYSL_ZZFL } from './TQ_SUB_SCZT_QYSL_ZZFL.ts'

/**
 * Each name in sonData is both the imported record and its key, so the import aliases must be
 * exactly the form codes. With another alias, the record would be stored under a code that the
 * container doesn't have. The order of the names doesn't matter to entered(), because it takes the
 * codes from the form's definition and replaces each record by its code.
 */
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
