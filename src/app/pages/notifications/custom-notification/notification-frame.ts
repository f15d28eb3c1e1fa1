const ACTIVE = 'script, meta, base, link, iframe, frame, object, embed';

/** Markup without what would run or lead the frame elsewhere. */
function clean(html: string): string {
  const page = new DOMParser().parseFromString(html, 'text/html');
  for (const element of page.querySelectorAll(ACTIVE)) element.remove();
  for (const element of page.querySelectorAll('*'))
    for (const { name, value } of [...element.attributes])
      if (name.startsWith('on') || /^\s*javascript:/i.test(value)) element.removeAttribute(name);
  return page.head.innerHTML + page.body.innerHTML;
}

/**
 * The document of a notification's frame. Its rules let nothing run but the loader, which waits for the one script
 * that the app hands over. The loader hides the key to those rules, and the phone's bridge, before that script comes.
 */
export function notificationFrame(html: string): string {
  const nonce = crypto.randomUUID();
  return `<!doctype html>
<html>
  <head>
    <meta http-equiv="Content-Security-Policy" content="script-src 'nonce-${nonce}' 'unsafe-eval'; object-src 'none'">
    <script nonce="${nonce}">
      document.querySelector('meta').remove();
      document.currentScript.remove();
      Object.defineProperty(window, 'webkit', { value: undefined });
      addEventListener('message', ({ source, data }) => source === parent && new Function(data)(), { once: true });
    </script>
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <base target="_blank">
    <style>
      :root { color-scheme: dark; }
      body { margin: 1rem; color: #f1f4f8; font: 1rem/1.5 system-ui, sans-serif; overflow-wrap: anywhere; }
      img { max-width: 100%; }
    </style>
  </head>
  <body>${clean(html)}</body>
</html>`;
}
