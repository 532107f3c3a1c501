// The static tables: which files there are, and what their rows hold.
//
// A row class names its file, the size of a row in it, and its fields. Its topic's .cpp lists it:
//
//   struct DICE_ENCHANT_INFO {
//     static constexpr data::Table table{12, "Dice_Enchant"};
//     ...
//   };
//   TABLE_ROWS(ITEM_DICE, DICE_ENCHANT_INFO)
//
// So code that works with any table (the content compiler, tests, inspectors) needs no list of its own.
#pragma once

#include "core/named_constants.h"
#include "data/records/named_fields.h"
#include "data/records/table.h"

namespace data {

struct TableRowType {
  std::string_view name;  // of the class
  Table table;

  std::shared_ptr<void> (*create)();
  // Returns the offset after the row.
  size_t (*read)(void* row, std::span<const uint8_t> bytes, size_t offset);
  std::vector<uint8_t> (*write)(const void* row);
  void (*fields)(void* row, const NamedFields::Each& each);  // each may set the field
};

// All row types, by the names of their classes.
const std::map<std::string_view, TableRowType>& tableRowTypes();

// The rows of a file: "Dice_Reward_3" has those of "Dice_Reward_{0}". None for an unknown name.
const TableRowType* tableRowTypeOf(std::string_view file);

template <class Row>
TableRowType tableRowType(std::string_view name) {
  return {name,
          Row::table,
          [] { return std::shared_ptr<void>(new Row, [](void* row) { delete static_cast<Row*>(row); }); },
          [](void* row, std::span<const uint8_t> bytes, size_t offset) {
            return decode(*static_cast<Row*>(row), bytes, offset);
          },
          [](const void* row) { return encode(*static_cast<const Row*>(row)); },
          [](void* row, const NamedFields::Each& each) {
            NamedFields walk(each);
            static_cast<Row*>(row)->fields(walk);
          }};
}

void addTableRowType(const TableRowType& type);

template <class... Rows>
struct TableRows {
  explicit TableRows(std::string_view names) {
    (addTableRowType(tableRowType<Rows>(takeListed(names))), ...);
  }
};

#define TABLE_ROWS(...) static const data::TableRows<__VA_ARGS__> registered(#__VA_ARGS__);

}  // namespace data
