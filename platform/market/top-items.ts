import type { Reader } from '../area';
import { blocksOf } from '../feed/reports';
import { newestFirst } from '../world';
import { isOffered, items, type StoredItem } from './items';
import { isWanted, requirements } from './requirements';

/** All that the reader may see and hasn't blocked. */
export function offered(reader: Reader): StoredItem[] {
  const isBlocked = blocksOf(reader);
  return items.filter(i => isOffered(i) && !isBlocked('sn-items', i._id, i.organization)).sort(newestFirst);
}

/** One product for each line: what is bought most, or offered most. */
export function topItems(reader: Reader, type: string): StoredItem[] {
  const best = new Map<string, { item: StoredItem; weight: number }>();
  for (const item of offered(reader)) {
    const line = item.product_line;
    if (!line || best.has(line)) continue;
    const weight =
      type === 'Buy'
        ? requirements.filter(r => r.product_line === line && r.type === 'Buy' && isWanted(r)).length
        : items.filter(i => i.product_line === line).length;
    best.set(line, { item, weight });
  }
  return [...best.values()].sort((a, b) => b.weight - a.weight).map(b => b.item);
}
