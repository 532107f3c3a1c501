// Small tables of numbers and texts.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

// A setting of the user interface, known by its place: a UIDefine::TYPE.
struct UiSettingRow {
  static constexpr data::Table table{128, "Client/ui_define"};
  data::Text<128> value;
  void fields(auto&& f) { FIELDS(value); }
};

struct ServerSettingRow {
  static constexpr data::Table table{128, "WebServerData/MiscServerData"};
  data::Text<64> key;
  data::Text<64> value;
  void fields(auto&& f) { FIELDS(key, value); }
};

struct PreloadRow {
  static constexpr data::Table table{68, "Client/preload_data"};
  int32_t type = 0;  // 0: an atlas
  data::Text<64> name;
  void fields(auto&& f) { FIELDS(type, name); }
};

// Tables of single numbers: ids of items that test mode leaves out, and of cards that a tournament allows, that go with
// a second deck, that can be changed, that a selectable draw offers; ranks of the kinds of offers in the banner mall,
// by UIDefine::BANNERMALL_DISPLAY_ORDER.
struct ListedIdRow {
  static constexpr data::Table table{4,
                                     "Client/character_test_mode",
                                     "Client/dice_test_mode",
                                     "tournament_skill_list",
                                     "Client/bannermall_display",
                                     "enable_addskilldeck_list",
                                     "change_skill_list",
                                     "select_gacha_list_{0}"};
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(id); }
};

// Tables of one reward.
struct SingleRewardRow : REWARD_ITEM_INFO {
  static constexpr data::Table table{80, "chip_info", "HallofFame_Reward", "matchingcard_first_reward"};
};

struct PortraitReverseRow {
  static constexpr data::Table table{8, "Client/portrait_reverse"};
  int32_t itemInfoID = 0;
  int32_t reverseValue = 0;
  void fields(auto&& f) { FIELDS(itemInfoID, reverseValue); }
};

// Types of goods that exclude each other.
struct GoodsEquipGroupRow {
  static constexpr data::Table table{512, "Goods_Equip_Groups"};
  data::IntList<512> types;
  void fields(auto&& f) { FIELDS(types); }
};

struct GoodsTranscendProbRow {
  static constexpr data::Table table{132, "transcend_ability_prob"};
  int32_t probId = 0;
  data::IntList<128> abilities;
  void fields(auto&& f) { FIELDS(probId, abilities); }
};

struct GoodsEffectRow {
  static constexpr data::Table table{8, "Client/Goods_Ingame_Effect"};
  int32_t goodsType = 0;
  int32_t effectId = 0;
  void fields(auto&& f) { FIELDS(goodsType, effectId); }
};

struct ImprintSkillTypeRow {
  static constexpr data::Table table{8, "imprint_buff_condition"};
  int32_t imprintId = 0;
  int32_t skillType = 0;  // SKILL_TYPE
  void fields(auto&& f) { FIELDS(imprintId, skillType); }
};

// What an item of this rank adds to a loadout's power.
struct ExpeditionPointRow {
  static constexpr data::Table table{8, "expedition_char_point", "expedition_dice_point",
                                     "expedition_skill_point", "expedition_goods_point"};
  int32_t rank = 0;
  int32_t points = 0;
  void fields(auto&& f) { FIELDS(rank, points); }
};

struct LandmarkGachaRow {
  static constexpr data::Table table{12, "landmark_gacha_prob"};
  int32_t itemType = 0;
  int32_t itemId = 0;
  void fields(auto&& f) {
    FIELDS(itemType, itemId);
    data::skip<4>(f);
  }
};

struct LuckyDrawBadgeRow {
  static constexpr data::Table table{8, "luckydraw_board"};
  int32_t luckyDrawId = 0;
  int32_t badgeId = 0;
  void fields(auto&& f) { FIELDS(luckyDrawId, badgeId); }
};

// The tab that the shop of draws opens with, from startTime on.
struct GachaShopDefaultTab {
  static constexpr data::Table table{68, "GachaMall_info"};
  int32_t tabType = 0;
  data::Date<64> startTime;
  void fields(auto&& f) { FIELDS(tabType, startTime); }
};

// Numbers between commas and semicolons; anything else counts as 0.
std::vector<int32_t> looseIntegers(std::string_view text);

// Some cards weaken an opponent's equipment. This tells where in their scripts the number of turns and the
// percentage stand.
struct DecreaseGoodsRow {
  static constexpr data::Table table{68, "Client/decrease_Goods"};
  int32_t key = 0;  // BUFF_TYPE, or 1000 for scripts that name goods
  data::Converted<data::Text<32>, looseIntegers> positions;
  data::Converted<data::Text<32>, looseIntegers> skillTypes;
  void fields(auto&& f) { FIELDS(key, positions, skillTypes); }
};

// How likely one step of a transformation fills its gauge by `outcome`.
struct TransformProbRow {
  static constexpr data::Table table{8, "tsf_skill_prob_{0}"};
  int32_t outcome = 0;
  int32_t weight = 0;
  void fields(auto&& f) { FIELDS(outcome, weight); }
};
