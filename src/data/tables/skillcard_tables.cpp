#include "data/tables/skillcard_tables.h"

#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_event.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "engine/numbers.h"

using data::by;
using data::firstWhere;
using data::Repeated;

SkillCardTables::SkillCardTables()
    : _itemSkillCardMap(by<&ITEM_SKILLCARD::id>),
      _itemSkillcardTicketMap(by<&ITEM_SKILLCARD_TICKET::itemInfoID>),
      _itemskillcardMixMap(by<&ITEM_SKILLCARD_MIX::itemInfoID>),
      _itemSkillCardTimeLimitMap(by<&ITEM_SKILLCARD_TIME_LIMIT::id>),
      _mapTodaySkillCardInfo(by<&TODAY_SKILL_CARD_INFO::dayIndex>),
      _dicSkillCardSub(by<&SKILLCARD_SUB::scriptID>),
      _dicSkillTurnEnhance(by<&SKILL_TURN_ENHANCE::id>),
      _enableAddSkillDecks("enable_addskilldeck_list", by<&ListedIdRow::id>, Repeated::keepsFirst),
      _skillCardOptionInfoMap(by<&SkillCardOptionInfo::id>),
      _dicSkillCardDecreaseGoods(by<&DecreaseGoodsRow::key>, Repeated::keepsFirst) {
  _itemSkillCardMap.readFrom({"Item_SkillCard_1", "Item_SkillCard_2", "Item_SkillCard_3", "Item_SkillCard_4",
                              "Item_SkillCard_5", "Item_SkillCard_OnlyBlack"});
}

SkillCardTables::~SkillCardTables() = default;

namespace {

bool contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

}  // namespace

const ITEM_SKILLCARD* SkillCardTables::GetSkillCardByType(int32_t skillCardType) const {
  return firstWhere(_itemSkillCardMap,
                    [&](const ITEM_SKILLCARD& card) { return card.type == skillCardType; });
}

std::vector<const ITEM_SKILLCARD*> SkillCardTables::GetSkillCardListByType(int32_t equipGroup) const {
  return data::allWhere(_itemSkillCardMap,
                        [&](const ITEM_SKILLCARD& card) { return card.equip_group == equipGroup; });
}

const ITEM_SKILLCARD_TIME_LIMIT* SkillCardTables::GetItemSkillCardTimeLimit(int32_t id) const {
  return _itemSkillCardTimeLimitMap.find(id);
}

const TODAY_SKILL_CARD_INFO* SkillCardTables::GetTodaySkillCardInfo(int32_t daySkillSettingIndex) const {
  return _mapTodaySkillCardInfo.find(daySkillSettingIndex);
}

const SKILLCARD_SUB* SkillCardTables::GetSkillCardSub(int32_t id) const { return _dicSkillCardSub.find(id); }

const SKILL_REINFORCE_LEVE_INFO* SkillCardTables::GetSkillReinforceLevelInfo(int32_t skillId,
                                                                             int32_t skillType) const {
  return firstWhere(_listSkillReinforceLevelInfo, [&](const SKILL_REINFORCE_LEVE_INFO& row) {
    return row.type == skillType && (row.id == skillId || row.id < 0);
  });
}

const EVENT_GET_SKILL_CARD_INFO* SkillCardTables::GetEventSkillCardInfo(int32_t eventID,
                                                                        int32_t skillID) const {
  return firstWhere(_eventGetSkillCardInfoMapMap.find(eventID),
                    [&](const EVENT_GET_SKILL_CARD_INFO& row) { return row.skillID == skillID; });
}

SkillCardTables::Hologram SkillCardTables::GetSkillHologramTuple(int32_t skillId, int64_t limitTime) const {
  const ITEM_SKILLCARD* card = _itemSkillCardMap.find(skillId);
  if (!card || card->hologramTime <= 0 || limitTime >= card->hologramTime) return {};
  const CHARACTER_SKILL_INFO* ofCharacter = tables().GetCharacterSkillInfoBySkillId(skillId);
  if (!ofCharacter) return {.plain = true};
  const int64_t start = tables().GetEventBuffCharacterStartTime(ofCharacter);
  return {.ofCharacter = start != 0 && start < limitTime};
}

bool SkillCardTables::GetSkillHologram(int32_t skillId, int64_t limitTime) const {
  const Hologram hologram = GetSkillHologramTuple(skillId, limitTime);
  return hologram.ofCharacter || hologram.plain;
}

bool SkillCardTables::IsRemoveDiceMicroCtrl(int32_t skillId, int64_t gameStartTime) const {
  const ITEM_SKILLCARD* card = _itemSkillCardMap.find(skillId);
  if (!card) return false;
  const auto* decides =
      firstWhere(tables()._listDiceMicroCtrlData, [&](const DICE_MICRO_CTRL_LIMIT_DATA& row) {
        return row.skillType == card->type && (row.grade < 1 || row.grade <= card->level);
      });
  return decides && (decides->checkHologram < 1 || GetSkillHologram(skillId, gameStartTime));
}

namespace {

constexpr int32_t goodsScripts = 1000;  // the key of scripts that name goods instead of a buff

int32_t argument(const SKILL_SCRIPT& script, int32_t place) {
  if (place < 0 || place >= std::ssize(script.args)) return 0;
  return engine::toNumber<int32_t>(script.args[place]).value_or(0);
}

struct Places {
  int32_t turns = 0, percent = 0;
};

// Where the scripts of cards of this type have the two numbers. A row whose first type is below 0 serves all
// cards.
std::optional<Places> placesFor(const DecreaseGoodsRow* row, int32_t skillType) {
  if (!row || row->positions.empty() || row->skillTypes.empty()) return {};
  const auto& types = row->skillTypes;
  if (std::ranges::find(types, skillType) == types.end() && types[0] >= 0) return {};
  const auto& positions = row->positions;
  return positions.size() > 1 ? Places{positions[0], positions[1]} : Places{0, positions[0]};
}

}  // namespace

SkillCardTables::GoodsWeakening SkillCardTables::GetDecreaseGoodsBuff(
    int32_t skillType, std::span<const SKILL_SCRIPT> data) const {
  for (const SKILL_SCRIPT& script : data) {
    if (!contains(script.name, "buff") || script.args.empty()) continue;
    const auto buff = engine::toNumber<int32_t>(script.args[0]);
    if (!buff) continue;
    const auto places = placesFor(_dicSkillCardDecreaseGoods.find(*buff), skillType);
    if (!places) continue;
    const int32_t percent = argument(script, places->percent);
    if (percent < 1) continue;
    // A number that names a text is no position in the script.
    const bool namesText = places->turns >= GoodsWeakening::firstText;
    return {namesText ? places->turns : argument(script, places->turns), percent};
  }

  const SKILL_SCRIPT* ofGoods = firstWhere(data, [](const SKILL_SCRIPT& script) {
    constexpr std::string_view goods = "gooods";  // the tables write it so
    return std::ranges::any_of(script.args, [&](const auto& text) { return contains(text, goods); });
  });
  if (!ofGoods) return {};
  const auto places = placesFor(_dicSkillCardDecreaseGoods.find(goodsScripts), skillType);
  if (!places || argument(*ofGoods, places->percent) < 1) return {};
  return {argument(*ofGoods, places->turns), argument(*ofGoods, places->percent)};
}

const SKILL_SCRIPT* SkillCardTables::FindBuffSkillScript(std::string_view findBuffName, int32_t findType,
                                                         std::span<const SKILL_SCRIPT> data) {
  if (findBuffName == "-1") return nullptr;
  return firstWhere(data, [&](const SKILL_SCRIPT& script) {
    return contains(script.name, findBuffName) && !script.args.empty() &&
           data::integer(script.args[0]) == findType;
  });
}
