/** Controls that the first screen doesn't need. They are loaded after it. */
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
