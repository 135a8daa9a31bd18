/** A third-party organisation chart: its script, and the reporting line of a person. */
import { readFile } from 'node:fs/promises';
import type { Api } from '../http/api';
import { notFound } from '../http/errors';
import type { Person } from '../state';
import { fullName } from '../views/people';

export const ORG_CHART_SCRIPT = '/demo/blocks/orgChart.js';

export function orgChartRoutes(api: Api) {
  api.open('GET', ORG_CHART_SCRIPT, async () => {
    const script = await readFile(new URL('../data/widgetPages/orgChart.js', import.meta.url), 'utf8');
    return new Response(script, { headers: { 'Content-Type': 'text/javascript; charset=utf-8' } });
  });

  // Answers with the line from the director through the lead of the department to the person, top
  // first.
  api.open('GET', '/demo/blocks/org-chart/:user', call => {
    const people = [...call.state.people.values()];
    const person = people.find(({ userName }) => userName === call.param('user'));
    if (!person) throw notFound('person');
    // Builds a test for a person's position. Someone without a position is tested as an empty text
    // and so matches neither pattern below.
    const holds = (pattern: RegExp) => (other: Person) => pattern.test(other.profile.position ?? '');
    const director = people.find(holds(/^Managing director/));
    const team = people.filter(({ profile }) => profile.department === person.profile.department);
    // The lead is the first person of the same department whose position contains `lead` or starts
    // with `head`, in any case.
    const line = person === director ? [person] : [director, team.find(holds(/lead|^head/i)), person];
    // A person who leads the department would appear twice, and the set removes the repetition. A
    // missing director or lead is skipped, so the line can be shorter than three.
    return [...new Set(line)].flatMap(one =>
      one ? [{ name: fullName(one), position: one.profile.position }] : [],
    );
  });
}
