// The tables that come with the game: each can be read, and whatever a row names exists.
#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/row_registry.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/log.h"

namespace {

using ItemType = Define::ITEM_TYPE;

struct Reference {
  std::string_view field;   // "CLASS.field"
  std::string_view target;  // another field, or a family of files
};

constexpr std::array references{
    Reference{"ITEM_CHARACTER.levelIndex", "Char_Level_Info_{0}"},
    Reference{"ITEM_CHARACTER.itemInfoID", "character_{0}_Stats"},
    Reference{"ITEM_CHARACTER.backwardID", "ITEM_CHARACTER.itemInfoID"},
    Reference{"CREATE_SCENE_CHRACTER_INFO.itemInfoID_Char", "ITEM_CHARACTER.itemInfoID"},
    Reference{"CREATE_SCENE_CHRACTER_INFO.itemInfoID_Dice", "ITEM_DICE.itemInfoID"},
    Reference{"CREATE_SCENE_CHRACTER_INFO.itemInfoID_skill", "ITEM_SKILLCARD.id"},
    Reference{"ITEM_DICE.abilityIndex", "Dice_Ability_{0}"},
    Reference{"ITEM_DICE.rewardIndex", "Dice_Reward_{0}"},
    Reference{"ITEM_DICE.effectIndex", "DICE_EFFECT.itemInfoID"},
    Reference{"DICE_ENCHANT_DICE_DUST.itemInfoID", "ITEM_DICE.itemInfoID"},
    Reference{"DICE_ENCHANT_DICE_DUST.itemInfoID_Dust", "ITEM_DICE_DUST.itemInfoID"},
    Reference{"ITEM_GOODS.levelIndex", "GoodsLevel_{0}"},
    Reference{"DEFAULT_RESOURCES_INFO.characterID", "ITEM_CHARACTER.itemInfoID"},
    Reference{"DEFAULT_RESOURCES_INFO.diceID", "ITEM_DICE.itemInfoID"},
    Reference{"DEFAULT_RESOURCES_INFO.goodsID", "ITEM_GOODS.itemInfoID"},
    Reference{"DEFAULT_RESOURCES_INFO.skillCardID", "ITEM_SKILLCARD.id"},
};

// Where the items of a type stand. Others, like money, have no rows.
const std::map<int, std::string_view> itemTables{
    {ItemType::ITEM_TYPE_CHARACTER, "ITEM_CHARACTER.itemInfoID"},
    {ItemType::ITEM_TYPE_DICE, "ITEM_DICE.itemInfoID"},
    {ItemType::ITEM_TYPE_SKILLCARD, "ITEM_SKILLCARD.id"},
    {ItemType::ITEM_TYPE_INSTANCE, "ITEM_INSTANCE.itemInfoID"},
    {ItemType::ITEM_TYPE_DICE_DUST, "ITEM_DICE_DUST.itemInfoID"},
    {ItemType::ITEM_TYPE_GOODS, "ITEM_GOODS.itemInfoID"},
    {ItemType::ITEM_TYPE_PACKAGE, "ITEM_PACKAGE.itemInfoID"},
    {ItemType::ITEM_TYPE_RANDOM_BOX, "ITEM_RANDOM_BOX.itemInfoID"},
};

// Fields that hold keys of texts.
const std::set<std::string_view> textFields{"nameIndex",    "descIndex",       "nameStringIndex",
                                            "explainIndex", "messageIndex",    "nameStrID",
                                            "descStrID",    "tip_stringIndex", "stringIndex"};

struct Cell {
  std::string file;
  int row;
  std::string value;
};

std::string_view lastName(std::string_view field) {
  return field.substr(field.rfind('.') == field.npos ? 0 : field.rfind('.') + 1);
}

struct ContentTables : testing::Test {
  std::map<std::string, std::vector<Cell>, std::less<>> cells;  // by "CLASS.field", without places in lists
  std::map<std::string, std::set<std::string>, std::less<>> values;
  std::vector<std::pair<std::string_view, Cell>> items;  // a table and the id that it should have

  ContentTables() {
    for (const std::string& path : engine::assets::list("Data", "bytes")) readFile(path.substr(5));
  }

  void readFile(const std::string& file) {
    const data::TableRowType* type = data::tableRowTypeOf(file);
    ASSERT_NE(type, nullptr) << file;
    const auto bytes = *engine::assets::bytes("Data/" + file);
    if (type->table.rowSize) EXPECT_EQ(bytes.size() % type->table.rowSize, 0u) << file;
    size_t at = 0;
    for (int number = 1; at < bytes.size(); ++number) {
      const auto row = type->create();
      at = type->read(row.get(), bytes, at);
      int itemType = 0;
      type->fields(row.get(), [&](const data::Field& field) {
        const Cell cell{file, number, field.text()};
        std::string name = std::string(type->name) + '.' + std::string(field.name);
        if (const size_t place = name.find('['); place != name.npos && name.back() == ']') name.resize(place);
        cells[name].push_back(cell);
        values[name].insert(cell.value);

        const std::string own = data::lowerCase(lastName(field.name));
        if (own.ends_with("itemtype")) itemType = std::stoi(cell.value);
        if (const auto table = itemTables.find(itemType);
            own.ends_with("iteminfoid") && table != itemTables.end())
          items.emplace_back(table->second, cell);
      });
    }
  }
};

TEST_F(ContentTables, CanAllBeRead) {
  EXPECT_GT(cells.size(), 100u) << "there is no content";
  std::vector<std::string> log;
  const int listener =
      engine::addLogListener([&](const engine::LogEntry& entry) { log.push_back(entry.text); });
  DataManager::Clear();
  for (const data::TableBase* table : (DataManager::get(), data::TableBase::all())) table->load();
  DataManager::Clear();
  engine::removeLogListener(listener);
  EXPECT_EQ(log, std::vector<std::string>());
}

TEST_F(ContentTables, WhatTheirRowsNameExists) {
  const auto expectRow = [&](std::string_view target, const Cell& cell, std::string_view field) {
    const auto found = values.find(target);
    EXPECT_TRUE(found != values.end() && found->second.contains(cell.value))
        << cell.file << ", row " << cell.row << ": " << field << " " << cell.value << " is no " << target;
  };
  for (const auto& [field, target] : references) {
    const auto found = cells.find(field);
    if (found == cells.end()) continue;
    for (const Cell& cell : found->second) {
      if (std::stoi(cell.value) <= 0) continue;
      const size_t place = target.find("{0}");
      if (place == target.npos) {
        expectRow(target, cell, field);
        continue;
      }
      const std::string file = std::string(target).replace(place, 3, cell.value);
      EXPECT_TRUE(engine::assets::exists("Data/" + file, "bytes"))
          << cell.file << ", row " << cell.row << ": there is no " << file;
    }
  }
  for (const auto& [table, cell] : items) expectRow(table, cell, "item");
}

// Key, text and size of each text, each with its length before it.
std::set<std::string> textKeys(const std::string& language) {
  const auto bytes = engine::assets::bytes("Data_String/String_" + language);
  std::set<std::string> keys;
  if (!bytes) return keys;
  data::Reader reader(*bytes);
  for (int part = 0; reader.left() > 0; part = (part + 1) % 3) {
    int32_t length = 0;
    std::string text;
    reader(length);
    reader.text(text, length);
    if (part == 0) keys.insert(text);
  }
  return keys;
}

TEST_F(ContentTables, TextsOfTheirRowsExist) {
  for (const std::string language : {"en", "kr"}) {
    const auto keys = textKeys(language);
    for (const auto& [field, column] : cells)
      if (textFields.contains(lastName(field)))
        for (const Cell& cell : column)
          EXPECT_TRUE(cell.value.empty() || keys.contains(cell.value))
              << cell.file << ", row " << cell.row << ": no text " << cell.value << " in " << language;
  }
}

}  // namespace
