/** The control kit's pieces that the home page and the frame around every page use: a phone waits for them, so no others. */
export { Button, Cell, Dialog, Empty, Icon, Loading, Popup, Tabbar, TabbarItem } from 'vant'
