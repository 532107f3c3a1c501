/*
 * Saves statistics to a temporary folder and compares the whole text of the file that comes out.
 */
#include "devtools/item_csv.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "data/records/define.h"

namespace {

TEST(ItemCsv, HoldsALineForEachItem) {
  // The process id keeps test runs at the same time out of each other's folder.
  const auto folder = std::filesystem::temp_directory_path() / ("item_csv" + std::to_string(getpid()));
  const auto saved = [&](int32_t type, const devtools::ItemStatistics& data, const char* file) {
    devtools::SaveUserDataToCsv(type, data, folder);
    std::ostringstream text;
    text << std::ifstream(folder / file).rdbuf();
    return text.str();
  };
  // Type 7 is given first but 2 is written first, because the map sorts by type; items within a
  // type keep their order.
  EXPECT_EQ(saved(Define::ITEM_TYPE::ITEM_TYPE_HARDCORE_TICKET,
                  {{7, {{3, 9, 20}, {1, 8, 10}}}, {2, {{0, 1, 5}}}}, "ITEM_TYPE_HARDCORE_TICKET.csv"),
            "Type,EnhanceLevel,ItemGrade,ItemId\n2,0,1,5\n7,3,9,20\n7,1,8,10\n");
  EXPECT_EQ(saved(-3, {}, "-3.csv"), "Type,EnhanceLevel,ItemGrade,ItemId\n");
  std::filesystem::remove_all(folder);
}

}  // namespace
