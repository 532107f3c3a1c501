#include "collection/cards/transcend_rules.h"

#include "core/time_window.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"

namespace cards {
namespace {

int64_t GetRequireExp(int32_t level) {
  if (level == 0) return 0;
  const auto* step = data::firstWhere(tables()._skillCardTranscendRequireExpInfoList,
                                      [level](const auto& row) { return row.level == level; });
  return step ? step->exp : std::numeric_limits<int32_t>::max();
}

// The ids of the abilities that the table has for the next step, else for the present one. None when it has
// rows for neither.
template <class Table>
std::optional<std::vector<int32_t>> offeredIn(const Table& table, int32_t type, int32_t level,
                                              bool hasEvents) {
  for (const int32_t step : {level + 1, level}) {
    std::optional<std::vector<int32_t>> ids;
    for (const SKILLCARD_TRANSCEND_PROB_INFO& row : table) {
      if (row.type != type || row.level != step) continue;
      if (!ids) ids.emplace();
      if (hasEvents && TimeWindow{row.startTime, row.endTime}.isOpen(TimeWindow::withoutEnd))
        ids->insert(ids->end(), row.eventIdList->begin(), row.eventIdList->end());
      else
        ids->insert(ids->end(), row.idList.begin(), row.idList.end());
    }
    if (ids) return ids;
  }
  return {};
}

std::optional<int32_t> addedByEvent(const ITEM_SKILLCARD& card, int32_t level) {
  const auto* event = tables()._mapSkillTranscendStatBuffInfoMap.find(card.type);
  if (!event || now() >= event->endTime || event->skillTranscendIDList.empty()) return {};
  if (!event->skillIDList->empty() && std::ranges::count(*event->skillIDList, card.id) == 0) return {};
  const auto& idByLevel = event->skillTranscendIDList;
  return idByLevel[std::clamp<ptrdiff_t>(level, 0, std::ssize(idByLevel) - 1)];
}

// A special material has a worth of its own, other cards have that of their level and season.
std::optional<Feed> worthOf(const ITEM_SKILLCARD& card) {
  if (const auto* fixed = data::firstWhere(tables()._skillCardTranscendFixedConsumeInfoList,
                                           [&](const auto& row) { return row.id == card.id; }))
    return Feed{fixed->exp, fixed->requestItemInfo.itemValue};
  if (const auto* common = data::firstWhere(
          tables()._skillCardTranscendConsumeInfoList,
          [&](const auto& row) { return row.level == card.level && row.season == card.season; }))
    return Feed{common->exp, common->requestItemInfo.itemValue};
  return {};
}

}  // namespace

Feed feedOf(const Cards& materials) {
  Feed sum;
  for (const Card& material : materials) {
    const ITEM_SKILLCARD& card = *material->skillCardInfo();
    const std::optional<Feed> worth = worthOf(card);
    if (!worth) engine::log("Not Exist Data - Skill ID: " + std::to_string(card.id));
    sum.exp += worth ? worth->exp : 0;
    sum.gold += worth ? worth->gold : 0;
  }
  return sum;
}

bool isMaterialFor(const SkillCard& target, const SkillCard& card) {
  if (card.seq() == target.seq() || card.isLock()) return false;
  if (IsTranscendMaterial(card)) return true;
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  const auto& worths = tables()._skillCardTranscendConsumeInfoList;
  return row.type == target.skillCardInfo()->type &&
         std::ranges::count(worths, row.level, &SKILLCARD_TRANSCEND_CONSUME_INFO::level) > 0 &&
         std::ranges::count(worths, row.season, &SKILLCARD_TRANSCEND_CONSUME_INFO::season) > 0;
}

float transcendGauge(const SkillCard& target, int64_t moreExp) {
  const int32_t level = target.GetTranscendLevel();
  const int64_t from = GetRequireExp(level), whole = GetRequireExp(level + 1) - from;
  const int64_t reached = target.UserItemSkill().transcendExp - from + moreExp;
  return reached >= whole ? 1 : std::max(float(reached) / float(whole), 0.f);
}

int32_t percentTaken(const SkillCard& target, int64_t exp) {
  const int64_t missing = GetRequireExp(target.GetTranscendLevel() + 1) - target.UserItemSkill().transcendExp;
  return exp <= missing ? 100 : int32_t((missing * 100 + exp - 1) / exp);
}

bool IsMaxChangeGold(const SkillCard& card) {
  return card.UserItemSkill().IsMaxChangeGold(*tables()._skillCardTranscendConstInfo);
}

std::vector<const TranscendAbility*> nextAbilitiesOf(const SkillCard& card) {
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  const int32_t level = card.GetTranscendLevel();
  auto ids = offeredIn(tables()._skillCardTranscendProbpInfoFirstList, row.id, level, true);
  if (!ids) ids = offeredIn(tables()._skillCardTranscendProbpInfoList, row.type, level, false);
  if (!ids) ids.emplace();
  if (const auto added = addedByEvent(row, level)) ids->push_back(*added);

  std::vector<const TranscendAbility*> abilities;
  for (const int32_t id : *ids)
    if (const TranscendAbility* ability = TranscendAbility::of(id);
        ability && std::ranges::count(abilities, ability->type, &TranscendAbility::type) == 0)
      abilities.push_back(ability);
  return abilities;
}

}  // namespace cards
