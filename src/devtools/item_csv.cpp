#include "devtools/item_csv.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "data/records/define.h"

namespace devtools {
namespace {

// The names of the item types, in the order of Define::ITEM_TYPE.
constexpr std::string_view itemTypes =
    "BEGIN CASH CASH_P GOLD VEY DUST SOCIAL CHARACTER DICE SKILLCARD CHARACTER_TICKET SKILLCARD_TICKET "
    "INSTANCE DICE_DUST_TICKET SKILLCARD_MIX PACKAGE DAY_PASS CHANGE_NICKNAME DICE_DUST CHANNEL_TICKET "
    "MILEAGE_POINT RANDOM_BOX GOODS GOODS_TICKET MYSTIC_POWDER TOPAZ CRAFT TIMEBOX DROP_REWARD "
    "SELECT_BOX SKILLENCHANT_MATERIAL SKILLENCHANT_TICKET CHARACTER_HIDDEN_CARD SKILLMIX_MILEAGE_POINT "
    "PURCHASE_MISSION TOPAZ_SUBSCRIPTION SELECT_GACHA USER_EXP USER_GAMBLER_EXP SKILLCARD_SUBSCRIPTION "
    "DAY_PASS_SKILLCARD_TERM SKILLCARD_TRANSCEND_TICKET PLAYBOX_KEY PLAYBOX_EVENT_KEY EVENT_CASH "
    "GACHA_TICEKT GACHA_MILEAGE CAPSULE BADGE BADGE_GACHA_TICKET LEVELUP_PACKAGE DUELIST_PACKAGE "
    "CHAR_TRANSCEND_TICKET WORLDRUN_POWER SKILLCARD_IMPRINT SKILLCARD_IMPRINT_TICKET "
    "SKILLCARD_IMPRINT_SUB GOODS_IMPRINT GOODS_IMPRINT_TICKET GOODS_IMPRINT_SUB "
    "GOODS_TRANSCEND_CHANGE_TICKET TRANSFROM_MATERIAL MEMBERSHIP_POINT MATCHING_CARD_POINT "
    "GUILD_USER_COIN GUILD_COMMON_COIN FRAGMENT GUILD_DISPATCH_CHANGE_COIN FREE_ENCHANT "
    "GUILD_RAID_TICKET MASTERY_MASTER_FRAGMENT BOX_GACHA PET_EGG PET PET_SKILLBOOK PET_TOY PET_FOOD "
    "MEDAL DECORATION MEDAL_LOWER AD_FREE BLOCK_PIECE LANDMARK LANDMARK_TICKET LANDMARK_EXP "
    "LANDMARK_PIECE LANDMARK_BRICK TIME_OF_ANGUISH PET_LANGUAGE HARDCORE_TOKEN HARDCORE_TICKET END";
static_assert(std::ranges::count(itemTypes, ' ') == Define::ITEM_TYPE::ITEM_TYPE_END);

std::string nameOf(int32_t itemType) {
  std::istringstream names{std::string(itemTypes)};
  std::string name;
  for (int32_t i = 0; i <= itemType && names; ++i) names >> name;
  return itemType < 0 || !names ? std::to_string(itemType) : "ITEM_TYPE_" + name;
}

}  // namespace

void SaveUserDataToCsv(int32_t itemType, const ItemStatistics& dicData, const std::string& folder) {
  const auto path = std::filesystem::path(folder) / (nameOf(itemType) + ".csv");
  try {
    std::filesystem::create_directories(folder);
    std::ofstream file;
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(path, std::ios::trunc);
    file << "Type,EnhanceLevel,ItemGrade,ItemId\n";
    for (const auto& [type, items] : dicData)
      for (const auto& [level, grade, id] : items)
        file << type << ',' << level << ',' << grade << ',' << id << '\n';
    file.close();
    std::printf("CSV 데이터가 성공적으로 파일에 저장되었습니다: %s\n", path.c_str());
  } catch (const std::exception& error) {
    std::printf("파일 저장 중 오류가 발생했습니다: %s\n", error.what());
  }
}

}  // namespace devtools
