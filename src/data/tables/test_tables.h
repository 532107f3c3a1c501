// For tests: a new store, which reads the rows that the test writes.
//
//   TestTables tables;
//   tables.put("Item_Dice", "itemInfoID | openDate", {"1 | 2024-01-01", "3 | -1"});
//
// Fields that are not named are 0 or empty.
#pragma once

#include <gtest/gtest.h>

#include "data/tables/data_manager.h"

struct TestTables {
  TestTables();
  ~TestTables();

  // Adds rows to a file.
  void put(std::string_view file, std::string_view fields, std::initializer_list<std::string_view> rows);

  std::map<std::string, std::vector<uint8_t>, std::less<>> files;
  std::map<std::string, int, std::less<>> reads;  // how often a file was asked for
};

struct TablesTest : testing::Test {
  TestTables tables;
  DataManager& store = DataManager::get();
};
