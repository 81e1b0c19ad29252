/** One choice of a filter, such as the state "New". */
export interface FilterChoice {
  selected: boolean;
  custom: { type: string; column: string; value: string };
}

type Ordering = 'ORDERBY' | 'ORDERBYDESC';
type Joiner = '^' | '^OR' | '^NQ';

const isOrdering = (operator: string): operator is Ordering => /^ORDERBY(DESC)?$/.test(operator);

/** The instance ends a condition at a caret; doubled, it is a mere character. */
const escaped = (value: string): string => value.replaceAll('^', '^^');

/**
 * Writes the query language of an instance. Conditions that nothing joins are alternatives, and of several joiners in
 * a row the last one holds.
 */
export class EncodedQueryBuilder {
  #parts: string[] = [];
  #joiner?: Joiner;

  and = (): this => this.#join('^');
  or = (): this => this.#join('^OR');
  newQuery = (): this => this.#join('^NQ');

  addBinary(field: string, operator: string, value: string): this {
    return this.#add(field + operator + escaped(value));
  }

  addUnary(field: string, operator: string): this {
    return this.#add(isOrdering(operator) ? operator + field : field + operator);
  }

  addComparator(field: string, operator: string, otherField: string): this {
    return this.#add(field + operator + otherField);
  }

  addBetween(field: string, start: string, end: string): this {
    return this.#add(`${field}BETWEEN${escaped(start)}@${escaped(end)}`);
  }

  /** What is chosen in one column are alternatives; each column narrows the list further. */
  applyFilters(options: FilterChoice[]): this {
    const selected = options.filter((option) => option.selected);
    for (const column of new Set(selected.map(({ custom }) => custom.column))) {
      const chosen = selected.map(({ custom }) => custom).filter((choice) => choice.column === column);
      if (chosen[0]?.type !== 'numerical_inclusion') continue;
      this.addBinary(column, 'IN', chosen.map(({ value }) => value).join(',')).and();
    }
    return this;
  }

  build(): string {
    return this.#parts.join('');
  }

  #join(joiner: Joiner): this {
    if (this.#parts.length > 0) this.#joiner = joiner;
    return this;
  }

  #add(condition: string): this {
    if (this.#parts.length > 0) this.#parts.push(this.#joiner ?? '^OR');
    this.#joiner = undefined;
    this.#parts.push(condition);
    return this;
  }
}
