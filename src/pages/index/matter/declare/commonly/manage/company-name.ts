/*
 * Collects the parts of a company's name and its domicile, and turns them into the record that is
 * saved when the name is declared. A city or district chosen for the name is carried over to the
 * domicile, and the flags cityTaken and districtTaken then lock the matching questions there. What
 * write returns doesn't contain these flags, so they are worked out again after a stored name is
 * loaded.
 */
import { login } from '@/app/session'
import { baseServiceConfig } from '@/app/settings'
import { defineForm, type Data } from '@/toolkit/definition'
import { companyParts, formWord, regionText } from '@/toolkit/names/company'
import { pickValues, type NameDefinition } from '@/toolkit/names/composer'
import { domicile, forgetReading, industry, tradeName } from '@/toolkit/names/fields'
import { organsOfCompanies } from '@/toolkit/names/organs'
import { cities, districts, divisionOf, noChoice, provinces, fillDomicile, fillMissingDomicile, isUnique } from '@/toolkit/names/regions'
import { chinese, chineseTyhz, judgeBadWord, unusualCharactersFault, twoToSix } from '@/toolkit/names/words'

/** Locks the parts of the domicile that come from the name. The city stays locked even if the name no longer contains a place. */
function lock(data: Data) {
  // A district is enough to lock the city too. If both are chosen and then both are emptied,
  // cityTaken stays '1' and districtTaken goes back to ''.
  if (data.city || data.district) data.cityTaken = '1'
  data.districtTaken = data.district ? '1' : ''
}

/**
 * With neither a city nor a district, the domicile isn't filled again and keeps the place it had.
 * The locks are still brought up to date, so that the district of the domicile can be chosen
 * freely again.
 */
function follow(data: Data) {
  if (data.city || data.district) fillDomicile(data, divisionOf)
  lock(data)
}

/**
 * The fields without a label in the last section ask nothing. They carry values through the form,
 * such as the flags for the locks and the type of enterprise that write picks up.
 */
const form = defineForm({
  sections: [
    {
      fields: {
        province: {
          label: '行政区划',
          placeholder: '请选择省份',
          // The result is the message for a required field, or false for an optional one. With an
          // empty province and a chosen city, both sides of the "or" are false, so the province
          // may stay empty. With approvalType 'B' it is optional in any case.
          must: ({ approvalType, province, city, district }) =>
            approvalType !== 'B' && (Boolean(province) || !(city || district)) && '请输入名称行政区划！',
          list: () => [noChoice, ...provinces()],
        },
        city: {
          label: '',
          placeholder: '请选择城市',
          list: () => [noChoice, ...cities()],
          onChange(data) {
            // The old district must go before follow runs. Otherwise follow would treat it as part
            // of the new name, and would lock the district of the domicile because of it.
            data.district = ''
            follow(data)
          },
        },
        district: {
          label: '',
          placeholder: '请选择地区',
          list: ({ city }) => [noChoice, ...districts(city, isUnique)],
          onChange: follow,
        },
        keyWord: {
          label: '字号',
          placeholder: '请填写字号',
          hint: tradeName,
          must: '请输入字号内容！',
          checks: [
            [(word) => chinese(word) && twoToSix(word), '字号必须为汉字，最少2个，最多六个！'],
            [chineseTyhz, unusualCharactersFault],
          ],
          onChange: forgetReading,
        },
        ...industry('', '请输入行业内容！'),
        ...formWord('请选择组织形式！', () => true),
      },
    },
    {
      fields: domicile({
        ask: ['请选择住址', '请选择住址'],
        must: ['请输入住所内容！', '请选择登记机关！'],
        lock: [({ cityTaken }) => Boolean(cityTaken), ({ districtTaken }) => Boolean(districtTaken)],
        organs: organsOfCompanies,
        first: ({ organizationWord }) => !organizationWord && '请选择组织形式！',
      }),
    },
    {
      // These start values are for a company owned by one natural person. A stored name can have different values here.
      fields: {
        approvalType: { start: '1' },
        enterpriseCategory: { start: '1000' },
        enterpriseCategoryName: { start: '内资企业' },
        enterpriseType: { start: '1100' },
        enterpriseTypeName: { start: '有限责任公司' },
        enterpriseTypeCode: { start: '1151' },
        enterpriseTypeDesc: { start: '自然人独资' },
        isStateAssets: {},
        serialNo: {},
        applier: {},
        applierNameIn: {},
        cityTaken: {},
        districtTaken: {},
      },
    },
  ],
  loaded(data) {
    fillMissingDomicile(data)
    lock(data)
  },
})

/** The name of a company, as it is declared. */
export const companyName: NameDefinition = {
  form,
  parts: companyParts,
  // Despite its name, judgeBadWord is true for an acceptable name. The message is given when it
  // returns false.
  last: (name) => !judgeBadWord(name) && '当前企业全名包含禁用字符，请修改后再操作',
  checkFailed: '名称检查失败！',
  saveFailed: '名称保存失败！',
  declared: {
    notice: '智能登记业务仅能办理自然人独资公司，且不能包含许可经营范围。如有需要请前往电脑端办理',
    commitment:
      '本企业郑重承诺，将规范使用企业名称，按照《企业名称登记管理规定》、《企业名称禁限用规则》、《企业名称相同相近比对规则》等有关法律法规规定，申请人提交的信息和材料应当真实、准确、完整，知晓企业自主申报系统提示的禁限用字词信息，并承诺不侵犯他人企业名称权、商标权或者其他知识产权，不损害他人的合法权益。如果与在先企业名称相似产生了名称争议， 或者造成公众误认，本企业自愿服从市场监管部门处理，被要求更改企业名称时，将主动申请名称变更登记。本企业愿意承担因名称争议所产生的一切后果和法律责任。',
    savesAnyway: true,
  },
  blank: {
    info: {
      id: '',
      acceptanceState: '6',
      businessType: '0',
      noKeyWord: '0',
      isParent: '0',
      approvalState: '24',
      promiseMsg: '0',
      isTrack: '0',
      isIndexed: '0',
      isSync: '0',
      regionNames: '',
    },
    extendInfo: {
      extId: '',
      enterpriseInfoId: '',
      subEntname: '',
      subEnttype: '',
      subUnscid: '',
      regin: '',
      street: '',
      parentName: '',
      grpshform: '',
      clearBrackets: '0',
    },
    state: 0,
  },
  write(data, name) {
    // Some stored names have the applicant's account, but not the applicant's name. The person who is logged in must not replace
    // that applicant.
    const declared = data.applier && !data.applierNameIn
    // If applier is 'u1' and applierNameIn is empty, the record keeps 'u1' with an empty name.
    // Otherwise both values come from the login, so that an account and a name of two different
    // people are never mixed. The domicile's province comes from the settings, because the form
    // asks only for its city and district. The organ chosen as regorg is also sent as
    // approvalRegorg.
    return {
      info: {
        ...pickValues(data, 'approvalType keyWord keyWordPinyin industryCode industryName organizationCode organizationWord serialNo'),
        ...pickValues(
          data,
          'enterpriseCategory enterpriseCategoryName enterpriseType enterpriseTypeName enterpriseTypeCode enterpriseTypeDesc',
        ),
        industryCategory: data.industryCategory || 'A',
        compoundMode: '1',
        enterpriseName: name,
        QiYeMingChen: name,
        applier: declared ? data.applier : login.value?.userId,
        applierNameIn: declared ? '' : login.value?.userName,
      },
      extendInfo: {
        ...pickValues(data, 'province provinceName city cityName district districtName isStateAssets regorg regorgName'),
        ...pickValues(data, 'addrCity addrCityName addrDistrict addrDistrictName'),
        regionNames: regionText(data),
        addrProvince: baseServiceConfig.provinceCode,
        addrProvinceName: baseServiceConfig.provinceName,
        approvalRegorg: data.regorg,
      },
    }
  },
}
