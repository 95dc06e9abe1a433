/** The controls by hand: http://localhost:5173/demo-backend */
export const controlPage = `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Demo backend</title>
<style>body{font:15px/1.5 system-ui;max-width:720px;margin:24px auto;padding:0 16px}input{margin:4px 0;padding:6px}
label{display:inline-block;margin-right:12px}pre{background:#f5f7fa;padding:12px;overflow:auto}
#commands form{margin-bottom:14px}</style>
<h1>Demo backend</h1>
<p>Troubles and rules hold for this browser. A trouble meets requests whose address contains its path.</p>
<form id="trouble">
  <label>Path <input name="path" required placeholder="system/setting"></label>
  <label>Delay (ms) <input name="delay" type="number"></label>
  <label>Status <input name="status" type="number"></label>
  <label>Error code <input name="errorCode"></label>
  <label><input name="cut" type="checkbox"> Cut off</label>
  <button>Add</button> <button type="button" id="calm">Remove all</button>
</form>
<pre id="troubles"></pre>
<form id="session"><label>Account <input name="account" value="learner"></label>
  <label>Error code <input name="errorCode" placeholder="90901"></label><button>End the session</button></form>
<form id="rule"><label>Rule <input name="key" required placeholder="LOGIN_PAGE_CONFIG"></label>
  <label>Value <input name="value" size="40" placeholder='{"switch":false}'></label><button>Set</button></form>
<form id="mail"><label>Phone or e-mail <input name="to" required value="13800000001"></label><button>Show its messages</button>
  <pre id="messages"></pre></form>
<h2>What happens in the company</h2>
<p>All of it happens for everybody. <code>live-windows+anything</code>, here and in the address of the app, is a broadcast of your own.</p>
<div id="commands"></div>
<p>Captcha: <b id="captcha"></b></p>
<h2>Received</h2><pre id="requests"></pre>
<script>
const ask = (path, method, body) => fetch('/demo-backend/' + path, { method,
  headers: body && { 'Content-Type': 'application/json' }, body: body && JSON.stringify(body) }).then((a) => a.json())
const fields = (form) => Object.fromEntries([...new FormData(form)].filter(([, v]) => v !== '')
  .map(([k, v]) => [k, ['delay', 'status'].includes(k) ? Number(v) : k === 'cut' ? true : v]))
async function show() {
  troubles.textContent = JSON.stringify(await ask('troubles'), null, 1)
  captcha.textContent = (await ask('captcha')).text
  requests.textContent = (await ask('requests')).reverse().map((r) => r.method + ' ' + r.url + ' ' + JSON.stringify(r.body ?? '')).join('\\n')
}
trouble.onsubmit = async (e) => { e.preventDefault(); await ask('troubles', 'POST', fields(trouble)); show() }
session.onsubmit = async (e) => { e.preventDefault(); await ask('end-session', 'POST', fields(session)) }
rule.onsubmit = async (e) => { e.preventDefault(); const { key, value } = fields(rule)
  let parsed = value; try { parsed = JSON.parse(value) } catch {}
  await ask('rules', 'POST', { key, value: typeof parsed === 'object' ? parsed : value }) }
mail.onsubmit = async (e) => { e.preventDefault()
  messages.textContent = (await ask('messages?to=' + encodeURIComponent(fields(mail).to))).map((m) => m.text).join('\\n') }
ask('commands').then((all) => all.forEach(({ name, says, asks }) => {
  const form = document.createElement('form')
  const labels = Object.entries(asks).map(([name, value]) => {
    const label = document.createElement('label')
    const words = name.replace(/[A-Z]/g, (letter) => ' ' + letter.toLowerCase())
    label.append(words[0].toUpperCase() + words.slice(1), ' ', Object.assign(document.createElement('input'), { name, value }))
    return label
  })
  form.append(Object.assign(document.createElement('button'), { textContent: says }), ' ', ...labels)
  form.onsubmit = (e) => { e.preventDefault(); ask('commands/' + name, 'POST', fields(form)) }
  commands.append(form)
}))
calm.onclick = async () => { await ask('troubles', 'DELETE'); show() }
show(); setInterval(show, 2000)
</script></html>`
