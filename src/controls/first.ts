/** Controls of the home page and of the frame around every page. Phones wait for these, so there are no others here. */
export { Button, Cell, Dialog, Empty, Icon, Loading, Popup, Tabbar, TabbarItem } from 'vant'
