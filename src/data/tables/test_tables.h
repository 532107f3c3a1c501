// For tests: a new store whose files are what the test puts there.
#pragma once

#include "data/records/codec.h"
#include "data/tables/data_manager.h"

// Tests name the few fields of a row that matter.
#pragma clang diagnostic ignored "-Wmissing-field-initializers"

struct TestTables {
  TestTables() {
    DataManager::Clear();
    data::setTableSource([this](std::string_view name) -> std::optional<std::vector<uint8_t>> {
      ++reads[std::string(name)];
      const auto file = files.find(name);
      if (file == files.end()) return {};
      return file->second;
    });
  }
  ~TestTables() {
    DataManager::Clear();
    data::setTableSource({});
  }

  // Adds rows to the table's file.
  template <class Row>
  void add(std::string_view table, std::initializer_list<Row> rows) {
    auto& file = files[std::string(table)];
    for (const Row& row : rows) {
      const auto bytes = data::encode(row);
      file.insert(file.end(), bytes.begin(), bytes.end());
    }
  }
  template <class Row>
  void add(std::initializer_list<Row> rows) {
    add(Row::table.name(), rows);
  }

  std::map<std::string, std::vector<uint8_t>, std::less<>> files;
  std::map<std::string, int, std::less<>> reads;
};
