/** Hands the mail link behind the "#" to the mail program; see mail.html. */
const address = location.hash.slice(1);
if (/^mailto:/i.test(address)) {
  const link = document.createElement('a');
  link.href = address;
  link.textContent = address.slice('mailto:'.length).split('?')[0] || document.title;
  document.body.append(link);
  link.click();
}
