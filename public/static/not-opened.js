// If the app doesn't open, this script tries again, or tells the person why. It uses only old syntax, because browsers that can't
// read the app's scripts have to read this one. The app never waits for it.
;(function () {
  // Browsers older than Safari 15.4 and Chrome 97 can't read the app's scripts, or stop in the middle of them.
  if (!Array.prototype.findLast) {
    document.body.innerHTML = '<p class="opening soft">浏览器版本过低<br>请更新手机系统或浏览器后再打开</p>'
    return
  }

  function tell() {
    var text = document.querySelector('#app > .opening')
    // If there is a link already, the app itself has told why it doesn't open.
    if (text && !text.querySelector('a')) text.innerHTML = '网络异常，应用没有打开<br><a href="">重新打开</a>'
  }

  function addScript(address, onFailure) {
    var script = document.createElement('script')
    script.type = 'module'
    script.src = address
    script.onerror = onFailure
    document.head.append(script)
  }

  addEventListener('load', function () {
    // The app also opens without its styles, but then people can hardly use it. Only without them, the page has a margin.
    if (getComputedStyle(document.body).marginTop !== '0px') {
      document.querySelectorAll('link[rel=stylesheet]').forEach(function (link) {
        function addAgain() {
          link.replaceWith(link.cloneNode())
        }
        fetch(link.href, { cache: 'reload' }).then(addAgain, addAgain)
      })
    }

    // While developing, there is another script before the app's own.
    var app = Array.from(document.querySelectorAll('script[type=module]')).pop().src
    // If the app has started, this does nothing, because a browser runs a module only once.
    addScript(app, function () {
      // Safari keeps the failure of a preloaded file until the file is fetched anew.
      var preloaded = Array.from(document.querySelectorAll('link[rel=modulepreload]'))
      var files = preloaded.map(function (link) {
        return link.href
      })
      var fetched = files.concat(app).map(function (file) {
        return fetch(file, { cache: 'reload' })
      })
      Promise.allSettled(fetched).then(function () {
        addScript(app, tell)
      })
    })
  })

  // Some files neither arrive nor fail. If they arrive after this time, the app still opens.
  setTimeout(tell, 60000)
})()
