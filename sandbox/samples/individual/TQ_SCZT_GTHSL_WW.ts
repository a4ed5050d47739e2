/*
 * Puts the sample records of 13 forms together into the record of the container form for an
 * individual business. Only two of them are from this folder. Six are shared with the company
 * samples and five are from the opening folder, so a change to a shared record for the sake of one
 * container also changes the other.
 */
import { record as TQ_SCZT_GTH_JBXX } from './TQ_SCZT_GTH_JBXX'
import { record as SUB_SCZT_NZDJ_JBRXX } from '../company/SUB_SCZT_NZDJ_JBRXX'
import { record as TQ_SCZT_GTH_RYXX } from './TQ_SCZT_GTH_RYXX'
import { record as TQ_SUB_SCZT_QYSL_LLY } from '../company/TQ_SUB_SCZT_QYSL_LLY'
import { record as TQ_SCZT_NZGSSL_JYFW } from '../company/TQ_SCZT_NZGSSL_JYFW'
import { record as TQ_SUB_SCZT_QYSL_DZHY } from '../company/TQ_SUB_SCZT_QYSL_DZHY'
import { record as TQ_SUB_SCZT_QYSL_LBJL } from '../company/TQ_SUB_SCZT_QYSL_LBJL'
import { record as TQ_SCZT_QYKB_KZYZ } from '../opening/TQ_SCZT_QYKB_KZYZ'
import { record as TQ_SCZT_QYKB_SWDJ } from '../opening/TQ_SCZT_QYKB_SWDJ'
import { record as TQ_SCZT_QYKB_SBDJ } from '../opening/TQ_SCZT_QYKB_SBDJ'
import { record as TQ_SCZT_QYKB_GJJDJ } from '../opening/TQ_SCZT_QYKB_GJJDJ'
import { record as TQ_SCZT_QYKB_YhYYKH } from '../opening/TQ_SCZT_QYKB_YhYYKH'
import { record as TQ_SUB_SCZT_QYSL_SGZ } from '../company/TQ_SUB_SCZT_QYSL_SGZ'

/**
 * The import aliases become the keys of sonData, so they must stay equal to the form codes.
 */
export const record = {
  YinCang: '',
  sonData: {
    TQ_SCZT_GTH_JBXX,
    SUB_SCZT_NZDJ_JBRXX,
    TQ_SCZT_GTH_RYXX,
    TQ_SUB_SCZT_QYSL_LLY,
    TQ_SCZT_NZGSSL_JYFW,
    TQ_SUB_SCZT_QYSL_DZHY,
    TQ_SUB_SCZT_QYSL_LBJL,
    TQ_SCZT_QYKB_KZYZ,
    TQ_SCZT_QYKB_SWDJ,
    TQ_SCZT_QYKB_SBDJ,
    TQ_SCZT_QYKB_GJJDJ,
    TQ_SCZT_QYKB_YhYYKH,
    TQ_SUB_SCZT_QYSL_SGZ,
  },
}

/** Nobody fills in these forms, because they are never shown. */
export const given = ['TQ_SUB_SCZT_QYSL_DZHY', 'TQ_SUB_SCZT_QYSL_LBJL', 'TQ_SUB_SCZT_QYSL_SGZ']
