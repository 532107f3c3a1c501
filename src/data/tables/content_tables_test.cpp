// The tables that come with the game: each can be read, and whatever a row names exists.
#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/records/row_registry.h"
#include "data/records/rows_item.h"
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
    Reference{"ITEM_CHARACTER.itemInfoID", "character_{0}_Emotion"},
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
    Reference{"ITEM_DICE_DUST_TICKET.probability_value", "Dice_Dust_Value_Prob_{0}"},
    Reference{"ITEM_RANDOM_BOX.prob_index", "Random_Box_Prob_{0}"},
    Reference{"ITEM_SELECTION_BOX.prob_index", "Select_Box_Prob_{0}"},
    Reference{"MAKE_ITEM_INFO.detailIndex", "makeItem_Detail_{0}"},
    Reference{"SKILL_TRANSFORM.id", "ITEM_SKILLCARD.id"},
    Reference{"TRANSFORM_SKILL_SCHEDULE_INFO._baseProb", "tsf_skill_prob_{0}"},
    Reference{"TRANSFORM_SKILL_SCHEDULE_INFO._eventProb", "tsf_skill_prob_{0}"},
    Reference{"CHAR_PROBABILITY_EVENT_INFO.probID", "Random_Smelt_Char_Prob_{0}"},
    Reference{"CHARACTER_SKILL_INFO.charID", "ITEM_CHARACTER.itemInfoID"},
    Reference{"CHARACTER_SKILL_INFO.skillID", "ITEM_SKILLCARD.id"},
    Reference{"MASTERY_INFO._probId", "MASTERY_PROB._id"},
    Reference{"MAP_PROB_INFO.index", "MAP_BASE_INFO.id"},
    Reference{"MAP_DISPLAY_INFO.mapID", "MAP_BASE_INFO.id"},
    Reference{"MAP_LOGIC_INFO.mapID", "MAP_BASE_INFO.id"},
    Reference{"MAP_LOGIC_INFO.mapAbilityID", "map_ability_{0}"},
    Reference{"MAP_LOGIC_INFO.miniBattleType", "MINI_BATTLE_SETTING_INFO.miniBattleType"},
    Reference{"STORYMODE_INFO.mapID", "MAP_BASE_INFO.id"},
    Reference{"STORYMODE_INFO.equipID", "STORYMODE_EQUIP_INFO.id"},
    Reference{"STORYMODE_INFO.ingameScriptID", "Client/Story_Ingame_Script_{0}"},
    Reference{"STORY_SCRIPT_FILE.name", "Client/{0}"},
    Reference{"GUILD_EMBLEM_INFO.emblemID", "guild_emblem_{0}_buff"},
    Reference{"GUILD_SHOP_INFO_BUFF.buffIndex", "buff_index_{0}"},
    Reference{"GUILD_RAID_BOSS_INFO.abilityId", "guild_raid_boss_{0}"},
    Reference{"GUILD_RAID_BOSS_INFO.reinforceId", "guild_boss_reinforce_{0}"},
    Reference{"GUILD_RAID_BOSS_INFO.presetId", "GUILD_RAID_BOSS_PRESET_INFO.id"},
    Reference{"GALAXY_MAP_INFO.personal_galaxy_prob", "GALAXY_PROB.id"},
    Reference{"GALAXY_PROB.galaxyID", "GALAXY_INFO.id"},
    Reference{"MAP_RUN_INFO.missionRunID", "MISSION_RUN_INFO.ID"},
    Reference{"IAP_INFO.displayPrice", "PRICE_TIER.money"},
    Reference{"IAP_PACKAGE_INFO.displayPrice", "PRICE_TIER.money"},
    Reference{"IAP_SUBSCRIPTION_INFO.productID", "SubscriptionInfo_{0}"},
    Reference{"MEMBERSHIP_INFO.priceTier", "PRICE_TIER.money"},
    Reference{"POWDER_MALL_SLOT_INFO.probIndex", "PowderMallItemProb_{0}"},
    Reference{"MYCARD_PACK.id", "mycard_pack_prob_{0}"},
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
    {ItemType::ITEM_TYPE_SELECT_BOX, "ITEM_SELECTION_BOX.itemInfoID"},
    {ItemType::ITEM_TYPE_CHARACTER_TICKET, "ITEM_CHARACTER_TICKET.itemInfoID"},
    {ItemType::ITEM_TYPE_SKILLCARD_TICKET, "ITEM_SKILLCARD_TICKET.itemInfoID"},
    {ItemType::ITEM_TYPE_GOODS_TICKET, "ITEM_GOODS_TICKET.iteminfoID"},
    {ItemType::ITEM_TYPE_DICE_DUST_TICKET, "ITEM_DICE_DUST_TICKET.itemInfoID"},
    {ItemType::ITEM_TYPE_DAY_PASS, "ITEM_DAYPASS.itemInfoID"},
    {ItemType::ITEM_TYPE_CRAFT, "ITEM_CRAFT.itemInfoID"},
    {ItemType::ITEM_TYPE_SKILLENCHANT_MATERIAL, "ITEM_SKILL_ENCHANT_MATERIAL.id"},
    {ItemType::ITEM_TYPE_PET, "PET_DATA.id"},
    {ItemType::ITEM_TYPE_PET_EGG, "PET_EGG_DATA.id"},
    {ItemType::ITEM_TYPE_LANDMARK, "ITEM_LANDMARK.itemInfoID"},
};

// The endings by which fields that hold keys of texts are known.
constexpr std::string_view textFields[]{
    "nameindex",       "descindex",   "messageindex",     "stringindex",     "explainindex", "titleindex",
    "mailsenderindex", "strid",       "strkey",           "stringkey",       "stringkey1",   "string_key",
    "titlekey",        "desckey",     "missiondescindex", "mailstringindex", "rewardtext",   "name_index",
    "contents_index",  "title_index", "_desc_index",      "mailnamestr",     "maildescstr",  "salenamestr"};

bool isTextKey(std::string_view field) {
  const std::string name = data::lowerCase(field);
  return std::ranges::any_of(textFields, [&](std::string_view end) { return name.ends_with(end); });
}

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
    for (const std::string& path : engine::assets::list("Data", "bytes"))
      if (!path.starts_with("Data/EditionSkillInfo")) readFile(path.substr(5));  // that one is JSON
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
  tables();  // makes the tables
  for (const data::TableBase* table : data::TableBase::all()) table->load();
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
    EXPECT_NE(found, cells.end()) << field;
    if (found == cells.end()) continue;
    for (const Cell& cell : found->second) {
      if (cell.value.empty() || cell.value == "0" || cell.value.starts_with('-')) continue;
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
std::map<std::string, std::string> textsIn(const std::string& language) {
  const auto bytes = engine::assets::bytes("Data_String/String_" + language);
  std::map<std::string, std::string> texts;
  if (!bytes) return texts;
  data::Reader reader(*bytes);
  const auto next = [&reader] {
    int32_t length = 0;
    std::string text;
    reader(length);
    reader.text(text, length);
    return text;
  };
  while (reader.left() > 0) {
    std::string key = next();
    texts[std::move(key)] = next();
    next();
  }
  return texts;
}

TEST_F(ContentTables, TextsOfTheirRowsExist) {
  for (const std::string language : {"en", "kr"}) {
    const auto texts = textsIn(language);
    for (const auto& [field, column] : cells)
      if (isTextKey(lastName(field)) && lastName(field) != "color_string_key")
        for (const Cell& cell : column)
          EXPECT_TRUE(cell.value.empty() || cell.value == "-1" || cell.value.starts_with("##") ||
                      texts.contains(cell.value))
              << cell.file << ", row " << cell.row << ": no text " << cell.value << " in " << language;
  }
}

// The game would show the English one to everybody.
TEST(ContentTexts, StandInEachLanguageWithTheSameValues) {
  // The numbers in {0} and {1:N0}.
  const auto valuesIn = [](std::string_view text) {
    std::set<char> values;
    for (size_t i = 1; i < text.size(); ++i)
      if (text[i - 1] == '{' && std::isdigit(static_cast<unsigned char>(text[i]))) values.insert(text[i]);
    return values;
  };
  const auto english = textsIn("en"), korean = textsIn("kr");
  for (const auto& [key, text] : english) {
    const auto other = korean.find(key);
    if (other == korean.end())
      ADD_FAILURE() << key << " has no text in content/text/kr/";
    else
      EXPECT_EQ(valuesIn(text), valuesIn(other->second)) << key;
  }
  for (const auto& [key, text] : korean)
    EXPECT_TRUE(english.contains(key)) << key << " has no text in content/text/en/";
}

TEST(GlobalData, HasARowForEachNumber) {
  EXPECT_EQ(tables()._globalDataList.size(), GLOBAL_DATA::END_GLOBAL_DATA) << "content/tables/globaldata.csv";
}

}  // namespace
