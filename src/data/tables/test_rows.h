// A row of the sample tables, for a test to change: each test has tables of its own.
#pragma once

template <class Row>
Row& edit(const Row& row) {
  return const_cast<Row&>(row);
}
