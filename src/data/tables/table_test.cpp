#include "data/tables/table.h"

#include <gmock/gmock.h>

#include "data/records/converted.h"
#include "data/records/row_registry.h"
#include "data/records/rows_dice.h"
#include "data/tables/table_reading.h"
#include "data/tables/test_tables.h"
#include "engine/log.h"
#include "testing/log_watch.h"

namespace data {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

// A row with a number, and a text at its end.
struct Sample {
  static constexpr Table table{12, "sample"};
  int32_t id = 0;
  Text<8> name;
  void fields(auto&& f) { FIELDS(id, name); }
};

struct Listed {
  static constexpr Table table{12, "listed"};
  int32_t id = 0;
  IntList<8> parts;
  void fields(auto&& f) { FIELDS(id, parts); }
};

struct TableTest : testing::Test {
  TestTables tables;
  std::vector<std::string> log;
  int listener = engine::addLogListener([this](const engine::LogEntry& entry) { log.push_back(entry.text); });
  ~TableTest() override { engine::removeLogListener(listener); }

  void SetUp() override { put("sample", {{3, "c"}, {1, "a"}, {3, "C"}, {2, "b"}, {1, "A"}}); }

  void put(std::string_view file, std::initializer_list<Sample> rows) {
    auto& bytes = tables.files[std::string(file)];
    bytes.clear();
    for (const Sample& row : rows) std::ranges::copy(encode(row), std::back_inserter(bytes));
  }

  static std::vector<std::string> names(const auto& rows) {
    std::vector<std::string> names;
    for (const Sample& row : rows) names.push_back(row.name.str());
    return names;
  }
};

TEST_F(TableTest, ARepeatedKeyFollowsTheTablesRule) {
  expectError("is taken by an earlier row");
  expectError("key duplicated");
  const TableMap<Sample> first(by<&Sample::id>, Repeated::keepsFirst);
  EXPECT_THAT(names(first), ElementsAre("c", "a", "b"));
  EXPECT_EQ(first.find(3)->name, "c");
  EXPECT_EQ(first.find(4), nullptr);
  EXPECT_TRUE(log.empty());

  const TableMap<Sample> last(by<&Sample::id>, Repeated::keepsLast);
  EXPECT_THAT(names(last), ElementsAre("C", "A", "b"));
  EXPECT_EQ(last.find(1)->name, "A");

  const TableMap<Sample> logged(by<&Sample::id>);
  EXPECT_THAT(names(logged), ElementsAre("c", "a", "b"));
  EXPECT_THAT(log, UnorderedElementsAre(HasSubstr("sample, row 3"), HasSubstr("sample, row 5")));

  log.clear();
  tables.put("Client/item_get_info", "itemType | itemInfoID", {"3 | 7", "3 | 8", "3 | 7"});
  EXPECT_EQ(DataManager::get()._itemGetInfoMap.size(), 2u);
  EXPECT_THAT(log, ElementsAre("LoadItemGetInfo key duplicated: itemType:3,iteminfoID:7"));
}

TEST_F(TableTest, ManyUselessRowsTakeFewLinesOfTheLog) {
  expectError("is taken by an earlier row");
  expectError("table sample: 99 rows can't be used");
  tables.files["sample"].assign(size_t{100} * Sample::table.rowSize, 0);
  EXPECT_EQ(TableMap<Sample>(by<&Sample::id>).size(), 1u);
  EXPECT_EQ(log.size(), 21u);
}

TEST_F(TableTest, GroupsKeepTheOrderOfTheFile) {
  const TableGroups<Sample> groups(by<&Sample::id>);
  EXPECT_THAT(names(groups.find(3)), ElementsAre("c", "C"));
  EXPECT_THAT(names(groups.find(2)), ElementsAre("b"));
  EXPECT_TRUE(groups.find(7).empty());
  ASSERT_EQ(groups.groups().size(), 3u);
  EXPECT_EQ(groups.groups()[1].key, 1);

  const TableGroups<Sample, std::string_view> byName(by<&Sample::name>);
  EXPECT_EQ(byName.find("b").front().id, 2);
}

TEST_F(TableTest, ARowThatIsCutShortEndsItsTable) {
  expectError(", row ");
  tables.files["sample"].resize(2 * 12 + 3);
  const TableList<Sample> rows;
  EXPECT_THAT(names(rows), ElementsAre("c", "a"));
  EXPECT_THAT(log, ElementsAre(HasSubstr("sample, row 3")));
}

TEST_F(TableTest, ARowWithAnOddTextIsLeftOutAlone) {
  expectError("table listed, row 2");
  put("listed", {{1, "4;5"}, {2, "4;five"}, {3, ""}});
  const TableMap<Listed> rows(by<&Listed::id>);
  EXPECT_EQ(rows.size(), 2u);
  EXPECT_THAT(*rows.find(1)->parts, ElementsAre(4, 5));
  EXPECT_TRUE(rows.find(3));
  EXPECT_EQ(log.size(), 1u);
}

TEST_F(TableTest, AFileMayEndWithinItsLastText) {
  tables.put("Item_Dice", "itemInfoID | web_desc_param", {"1 | ", "2 | abcdef"});
  tables.files["Item_Dice"].resize(2 * 556 - 61);
  const auto& dice = DataManager::get()._itemDiceMap;
  ASSERT_EQ(dice.size(), 2u);
  EXPECT_EQ(dice.find(2)->web_desc_param, "abc");
  EXPECT_TRUE(log.empty());
}

TEST_F(TableTest, MissingAndEmptyTablesAreEmpty) {
  const TableList<Sample> missing("nowhere");
  EXPECT_TRUE(missing.empty());
  EXPECT_EQ(missing.at(0), nullptr);
  EXPECT_EQ(missing[5].id, 0);
  EXPECT_EQ(missing.size(), 0u);
  EXPECT_EQ(tables.reads["nowhere"], 1);

  const TableRecord<Sample> record("nowhere");
  EXPECT_EQ(record->id, 0);
  EXPECT_EQ(TableRecord<Sample>()->name, "A") << "the last row counts";

  tables.files["sample"].resize(15);  // a row, and something else
  TableRecord<Sample> first;
  first.keepFirst();
  EXPECT_EQ(first->name, "c");
}

TEST_F(TableTest, RowsStayWhenTheirTableIsReadAgain) {
  TableMap<Sample> rows(by<&Sample::id>, Repeated::keepsFirst);
  const Sample* old = rows.find(2);
  put("sample", {{2, "new"}});
  rows.reload();
  EXPECT_EQ(rows.find(2)->name, "new");
  EXPECT_EQ(old->name, "b");
}

TEST_F(TableTest, FilesOfAFamilyAreReadOnceWhenAskedFor) {
  expectError("no 8");
  expectError("no 9");
  put("of_7", {{1, "seven"}});
  TableFamily<Sample> family("of_{0}");
  EXPECT_THAT(names(family.find(7)), ElementsAre("seven"));
  EXPECT_TRUE(family.find(8).empty());
  family.find(7);
  EXPECT_EQ(tables.reads["of_7"], 1);

  family.logMissing("no {0}");
  for (int look = 0; look < 2; ++look) EXPECT_TRUE(family.find(8).empty());
  EXPECT_THAT(log, ElementsAre("no 8", "no 8")) << "the file may come later";
  family.rememberMissing();
  for (int look = 0; look < 2; ++look) EXPECT_TRUE(family.find(9).empty());
  EXPECT_EQ(tables.reads["of_9"], 1);
}

// Each file has an empty row, one full of nonsense and the first byte of a third.
TEST_F(TableTest, BrokenFilesAreNamedAndTheProgramGoesOn) {
  expectError("table ");
  expectError("edition value wrong");
  expectError("LoadCollectItemInfo");
  DataManager& store = DataManager::get();
  std::vector<std::string> beginWithNumbers;
  for (const TableBase* table : TableBase::all())
    for (const std::string& file : table->files()) {
      const TableRowType* type = tableRowTypeOf(file);
      if (!type || file.find('{') != file.npos) continue;
      const auto row = type->create();
      std::optional<Field::Kind> first;
      try {
        type->fields(row.get(), [&](const Field& field) { first = first.value_or(field.kind); });
      } catch (const std::invalid_argument&) {  // there are texts that must not be empty
      }
      if (first != Field::Kind::text) beginWithNumbers.push_back(file);
      auto& bytes = tables.files[file];
      bytes = type->write(row.get());
      bytes.resize(2 * bytes.size(), 0xFF);
      bytes.push_back(0);
    }
  store.LoadData();
  EXPECT_GT(beginWithNumbers.size(), 200u);
  for (const char* single : {"CharacterData", "GoodsData", "minigame_setting"})
    EXPECT_EQ(std::erase(beginWithNumbers, single), 1u) << "only its first row is read";
  for (const std::string& file : beginWithNumbers)
    EXPECT_THAT(log, testing::Contains(HasSubstr("table " + file + ", row "))) << file;
}

}  // namespace
}  // namespace data
