/** A third-party organisation chart for profiles. It shows the line from the management to the person. */
(() => {
  const base = document.currentScript.src;

  class OrgChart extends HTMLElement {
    async connectedCallback() {
      const response = await fetch(
        new URL(`org-chart/${encodeURIComponent(this.getAttribute('user'))}`, base),
      );
      if (!response.ok) return;
      const list = document.createElement('ol');
      list.style.cssText = `margin: 0; padding: 20px; list-style: none; display: grid; gap: 12px;
        border-radius: var(--radius-card); background: var(--card); box-shadow: var(--shadow)`;
      for (const [depth, { name, position }] of (await response.json()).entries()) {
        const item = document.createElement('li');
        item.style.cssText = `margin-left: ${depth * 24}px; padding-left: 12px; border-left: 3px solid var(--branch)`;
        const title = document.createElement('strong');
        title.style.display = 'block';
        title.textContent = name;
        item.append(title, position ?? '');
        list.append(item);
      }
      this.replaceChildren(list);
    }
  }
  customElements.define('workday-org-chart', OrgChart);
})();
