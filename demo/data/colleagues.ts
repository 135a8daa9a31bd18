/**
 * The colleagues with name, department, position and site. A "-" after the name means a drawing with short hair or a
 * beard. Some texts contain HTML entities, as in a real backend.
 */
export const COLLEAGUES = `
Ada Brandt | Production planning | Production planner | Plant Nord
Jonas Weber - | Communications | Internal editor | Head office
Mira Okafor | IT | Platform owner | Head office
Henrik Solberg - | Management | Managing director | Head office
Katharina Lindner | Management | Head of finance | Head office
Tomasz Wójcik - | Hangar | Team lead, shift A | Plant Nord
Leyla Demir | Hangar | Aircraft mechanic | Plant Nord
Piet van Dijk - | Hangar | Crane operator | Plant Nord
Greta Holm | Hangar | Aircraft mechanic | Plant Nord
Samuel Osei - | Hangar | Team lead, shift B | Plant Nord
Nina Petrova | Quality | Quality engineer | Plant Nord
Rasmus Krogh - | Quality | Inspector | Plant Nord
Elif Kaya | Production planning | Materials planner | Plant Nord
Bernd Hofmann - | Logistics | Warehouse lead | Plant Nord
Sofia Marques | Logistics | Dispatcher | Plant Nord
Ole Jansen - | Logistics | Harbour coordinator | Plant Nord
Franziska Vogt | Safety | Occupational safety officer | Plant Nord
Deniz Aydın - | Maintenance | Electrician | Plant Nord
Carla Bianchi | Maintenance | Facilities engineer | Plant Nord
Malte Petersen - | Apprentices | Apprentice, second year | Plant Nord
Johanna Reuter | Apprentices | Apprentice, first year | Plant Nord
Viktor Hansen - | Apprentices | Training supervisor | Plant Nord
Lucía Romero | Electronics | Antenna engineer | Plant South
Matthias Egger - | Electronics | Team lead, beacons | Plant South
Aylin Şahin | Electronics | Test engineer | Plant South
Gregor Steiner - | Electronics | Soldering specialist | Plant South
Theresa Moser | Electronics | Firmware developer | Plant South
Paul Adeyemi - | Electronics | Firmware developer | Plant South
Ingrid Bauer | Quality | Calibration lead | Plant South
Stefan Koller - | Logistics | Goods inward | Plant South
Marlene Huber | Canteen | Head chef | Plant South
Emil Novak - | Canteen | Cook | Plant Nord
Yasmin Haddad | Canteen | Canteen manager | Plant Nord
Ruben Castillo - | Field service | Beacon technician | On the road
Anneke Visser | Field service | Beacon technician | On the road
Kofi Mensah - | Field service | Pilot, calibration flights | On the road
Birgit Sandvik | Field service | Head of field service | Head office
Leon Fischer - | Field service | Beacon technician | On the road
Hannah Schreiber | People | HR business partner | Head office
David Cohen - | People | Payroll specialist | Head office
Amelie Roth | People | Recruiter | Head office
Priya Raman | People | Learning and development | Head office
Lars Engström - | IT | Service desk | Head office
Wei Zhang | IT | Network engineer | Head office
Moritz Keller - | IT | Service desk | Plant Nord
Eleni Papadakis | Sales | Key account manager | Head office
Robert Nowak - | Sales | Proposal manager | Head office
Claire Dubois | Sales | Key account manager | Head office
Ibrahim Diallo - | Purchasing | Strategic buyer | Head office
Susanne Kraft | Purchasing | Buyer | Plant South
Nikolai Berg - | Finance | Controller | Head office
Magda Zielińska | Finance | Accountant | Head office
Oskar Lindgren - | Engineering | Structural engineer | Plant Nord
Fatima El Amrani | Engineering | Project lead, hangar 2 | Plant Nord
Tim Beck - | Engineering | Design engineer | Plant Nord
Zoë Martens | Engineering | Design engineer | Plant South
Walter Gruber - | Works council | Chair of the works council | Plant South
Renate Schulz | Works council | Works council | Plant Nord
Anton Maier - | Communications | Photographer | Head office
Isabel Fuchs | Communications | Head of communications | Head office
Jakob Winter - | Electronics | Apprentice, third year | Plant South
Siobhán O&apos;Brien | Travel &amp; events | Lead &lt;Terminal 2&gt; | Head office
`.trim();
