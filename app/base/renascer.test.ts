import assert from 'node:assert/strict';
import { test } from 'node:test';
import { renascer } from './renascer.ts';

test('a page that dies is loaded again at once, and one that keeps dying every 15 s', ({ mock }) => {
  mock.timers.enable({ apis: ['setTimeout', 'Date'], now: 4 * 3_600_000 });
  let cargas = 0;
  const morreu = renascer(() => cargas++);
  morreu();
  mock.timers.tick(1);
  assert.equal(cargas, 1);
  // Windows learns the time from the internet some minutes after the start.
  mock.timers.setTime(3_600_000);
  morreu();
  morreu();
  mock.timers.tick(14_000);
  assert.equal(cargas, 1);
  mock.timers.tick(1_000);
  assert.equal(cargas, 2);
});
