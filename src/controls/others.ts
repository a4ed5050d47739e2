/** Controls that only the other screens use. */
export {
  Cascader,
  CellGroup,
  Checkbox,
  CheckboxGroup,
  DatePicker,
  Field,
  List,
  NumberKeyboard,
  Radio,
  RadioGroup,
  Search,
  Step,
  Steps,
  Switch,
  Uploader,
} from 'vant'
