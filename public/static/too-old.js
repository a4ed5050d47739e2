// Browsers older than Safari 15.4 and Chrome 97 can't read the app's scripts, or stop in the middle of them. But they can
// all read this one. The app never waits for it.
if (!Array.prototype.findLast) {
  document.body.innerHTML = '<p class="opening soft">浏览器版本过低<br>请更新手机系统或浏览器后再打开</p>'
}
