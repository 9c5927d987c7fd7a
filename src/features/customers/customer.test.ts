/*
 * Runs the customer search over short lists of names and compares what it finds, in order. The
 * first table mixes word order, blanks, scripts and mobile numbers; the second is about names that
 * are found across scripts by their sound.
 */
import { searchedCustomers, type CustomerSummary } from './customer';

/**
 * Two customers share a number, so a search for it must find both and pass over those who have
 * none.
 */
const customers = [
  ['Asha Kulkarni', '9820011111'],
  ['Asha Kale', '9820011111'],
  ['रमेश जोशी', null],
  ['Ramesh Patil', null],
  ['Kulkarni Clinic', null],
].map(([name, mobile]) => ({ id: name, name, mobile, gstin: null }) as CustomerSummary);

// An empty search has no word that could be missing, so everybody is found, sorted by name.
it.each([
  ['kulkarni asha', ['Asha Kulkarni']],
  ['  asha   kul ', ['Asha Kulkarni']],
  ['आशा कुलकर्णी', ['Asha Kulkarni']],
  ['Asha Kulkarnee', ['Asha Kulkarni']],
  // Who it is may be written in either script.
  ['ramesh', ['Ramesh Patil', 'रमेश जोशी']],
  ['रमेश', ['Ramesh Patil', 'रमेश जोशी']],
  // What is written so comes before what only sounds like it.
  ['kale', ['Asha Kale']],
  ['+91 98200-11111', ['Asha Kale', 'Asha Kulkarni']],
  ['usha', []],
  ['', ['Asha Kale', 'Asha Kulkarni', 'Kulkarni Clinic', 'Ramesh Patil', 'रमेश जोशी']],
])('finds for %j: %j', (search, names) => {
  expect(searchedCustomers(customers, search).map(({ name }) => name)).toEqual(names);
});

it.each([
  ['गीता जैन', 'Geeta Jain'],
  ['पूजा', 'Pooja Rathod'],
  ['राठौड़', 'Pooja Rathod'],
  ['चौधरी', 'Seema Choudhary'],
  ['saini', 'सीमा सैनी'],
])('finds for %s %s', (search, found) => {
  const names = ['Geeta Jain', 'Pooja Rathod', 'Seema Choudhary', 'सीमा सैनी', 'Ramesh Patil'];
  const known = names.map((name) => ({ id: name, name, mobile: null, gstin: null }) as CustomerSummary);
  expect(searchedCustomers(known, search).map(({ name }) => name)).toEqual([found]);
});
