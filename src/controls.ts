import type { App } from 'vue'
import {
  Button,
  Calendar,
  Cascader,
  Cell,
  CellGroup,
  Checkbox,
  CheckboxGroup,
  DatePicker,
  Dialog,
  Empty,
  Field,
  Icon,
  ImagePreview,
  List,
  Loading,
  NavBar,
  NumberKeyboard,
  Popup,
  Radio,
  RadioGroup,
  Search,
  Step,
  Steps,
  Switch,
  Tab,
  Tabbar,
  TabbarItem,
  Tabs,
  Uploader,
} from 'vant'
import 'vant/lib/index.css'

/** The control kit's pieces that screens use, and no others: the first screen pays for each. */
export const controls = [
  Button, Calendar, Cascader, Cell, CellGroup, Checkbox, CheckboxGroup, DatePicker, Dialog, Empty, Field, Icon,
  ImagePreview, List, Loading, NavBar, NumberKeyboard, Popup, Radio, RadioGroup, Search, Step, Steps, Switch, Tab,
  Tabbar, TabbarItem, Tabs, Uploader,
]

export const controlKit = (app: App) => controls.forEach((control) => app.use(control))
