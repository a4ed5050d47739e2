/** Controls of the home page and of the frame around every page. Phones wait for them, so no other controls are here. */
export { Button, Cell, Dialog, Empty, Icon, Loading, Popup, Tabbar, TabbarItem } from 'vant'
