#include "commerce/odds/odds_lines.h"

#include <boost/json/value.hpp>
#include <map>

#include "core/mlog.h"
#include "core/probability.h"
#include "core/time_manager.h"
#include "data/records/mall_records.h"
#include "data/records/received_json.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_powder_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/stars_of_grade.h"
#include "data/tables/data_manager.h"
#include "items/imprint_info.h"
#include "items/owned/research_holdings.h"
#include "rules/mastery_rules.h"
#include "text/grade_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace odds {

namespace {

using data::JsonNode;
using ITEM = Define::ITEM_TYPE;

constexpr int32_t gradeCount = 11;
constexpr int32_t powderSlots = std::tuple_size_v<decltype(USER_POWDER_MALL_INFO::powderMallInfo)>;

// --- lines

struct Weighted {
  OddsLine line;
  int64_t weight = 0;
  bool isListed = true;  // false: takes part in the odds, but has no line
};
using Table = std::vector<Weighted>;
enum Columns { two, three };

void append(OddsLines& lines, const Table& table, Columns columns = three) {
  double sum = 0;
  for (const Weighted& one : table) sum += double(one.weight);
  for (const Weighted& one : table) {
    if (!one.isListed) continue;
    const std::string chance = util::GetProbValue(sum > 0 ? double(one.weight) / sum : 0);
    OddsLine& line = lines.emplace_back(one.line);
    if (columns == three)
      line.chance = chance;
    else
      line.grade = chance;
  }
}

OddsLine heading(std::string text) { return {OddsLine::heading, std::move(text)}; }
OddsLine namedHeading(std::string_view key) { return heading("<" + text::of(key) + ">"); }
OddsLine drawHeading(size_t first, size_t last) {
  const std::string range = std::to_string(first) + (first == last ? "" : "~" + std::to_string(last));
  return heading(text::of("item_probability02", "<" + range + ">"));
}
OddsLine titles(std::string_view name, Columns columns = three) {
  if (columns == two) return {OddsLine::titles, text::of(name), text::of("PROBABILITY")};
  return {OddsLine::titles, text::of(name), text::of("s1195"), text::of("PROBABILITY")};
}
OddsLine ungraded(std::string name) { return {.name = std::move(name), .grade = "-"}; }
OddsLine unknown(std::string_view what, int32_t id) {
  MLog::LogWarning(text::format("[ITEM_probability] {0} : {1} none", what, id));
  return {};
}

OddsLine characterLine(int32_t id, int32_t grade) {
  const auto* row = tables().GetItemInfo<ITEM_CHARACTER>(id);
  if (!row) return unknown("ITEM_CHARACTER", id);
  return {.name = text::of(row->nameIndex), .grade = util::ConvertCharGrade(grade)};
}

OddsLine cardLine(int32_t id) {
  const auto* row = tables().GetItemInfo<ITEM_SKILLCARD>(id);
  if (!row) return unknown("ITEM_SKILLCARD", id);
  return {.name = text::of(row->nameStrID), .grade = util::ConvertSkillGrade(row->level, row->edition)};
}

OddsLine goodsLine(int32_t id) {
  const auto* row = tables().GetItemInfo<ITEM_GOODS>(id);
  if (!row) return unknown("ITEM_GOODS", id);
  return {.name = text::of(row->name), .grade = std::to_string(starsOfGrade(row->grade))};
}

OddsLine diceLine(int32_t id) {
  const auto* row = tables().GetItemInfo<ITEM_DICE>(id);
  return row ? OddsLine{.name = text::of(row->nameIndex)} : unknown("ITEM_DICE", id);
}

OddsLine imprintLine(int32_t id) {
  const auto* row = imprintMaterial(id);
  if (!row) return unknown("ITEM_TYPE_SKILLCARD_IMPRINT_TICKET", id);
  const auto* rare = imprintRarity(*row);
  if (!rare) unknown("ITEM_TYPE_SKILLCARD_IMPRINT_TICKET - ImprintRareInfos", id);
  return {.name = text::of(row->name), .grade = rare ? text::of(rare->name) : ""};
}

OddsLine enchantLine(int32_t id) {
  const auto* row = tables().GetSkillEnchantAbility(id);
  return row ? ungraded(text::of(row->titleStringIndex)) : unknown("SKILL_ENCHANT_ABILITY", id);
}

OddsLine landmarkLine(int32_t itemType, int32_t id) {
  if (itemType == ITEM::ITEM_TYPE_LANDMARK_EXP) {
    const auto* row = tables().MapTuningItems.find(itemType);
    return {.name = row ? text::of(row->itemNameIndex) : "", .grade = "-", .color = 0xa9a9a9ff};
  }
  const auto* row = itemType == ITEM::ITEM_TYPE_LANDMARK ? tables().ItemLandmarks.find(id) : nullptr;
  if (!row) return unknown("ITEM_LANDMARK", id);
  const bool isPlain = row->grade == ITEM_LANDMARK::uncommon;
  return {.name = text::of(row->nameIndex),
          .grade = text::of(isPlain ? "Engraver_a4" : "elandmark_grade_rare"),
          .color = isPlain ? 0x6495edffu : 0xc45aecffu};
}

OddsLine rewardLine(const REWARD_ITEM_INFO& reward) {
  return ungraded(strings().GetItemCountString(reward, false));
}

OddsLine masteryAbilityLine(int32_t masteryId, int32_t abilityId) {
  const auto* ability = tables().GetMasteryAbilityInfo(abilityId);
  if (!ability) return unknown("MASTERY_ABILITY_INFO", abilityId);
  const auto* mastery = tables().GetMasteryInfo(masteryId);
  const auto* dice = mastery && mastery->_masteryType == Define::MASTERY_TYPE::DICE
                         ? tables().GetItemInfo<ITEM_DICE>(mastery->_itemType)
                         : nullptr;
  return ungraded(textOf(*ability, dice).name);
}

bool canStillBeFound(const RESEARCH_NOTE& note) {
  const USER_RESEARCH_NOTE_INFO* held = researchHoldings().GetUserResearchNote(note.m_chapter_id, note.m_idx);
  return !held || (!held->m_got_reward && held->m_gauge < note.m_max_gauge);
}

OddsLine noteLine(const RESEARCH_NOTE& note) {
  const REWARD_ITEM_INFO& reward = note.m_reward_item;
  if (reward.reward_ItemType > 0)
    return {.name = strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID)};
  return {.name = note.m_apply_ids->empty() ? "" : text::of(note.m_title)};
}

// --- replies

using Members = std::vector<std::pair<int32_t, JsonNode>>;  // names that are numbers, with their values

Members membersOf(const boost::json::value& reply, std::string_view name) {
  Members members;
  const auto* found = reply.is_object() ? reply.get_object().if_contains(name) : nullptr;
  if (found && found->is_object())
    for (const auto& member : found->get_object())
      members.emplace_back(data::toInt(member.key()), member.value());
  return members;
}

std::vector<JsonNode> allEntries(const Members& members) {
  std::vector<JsonNode> entries;
  for (const auto& [id, list] : members) data::each(list, [&](JsonNode entry) { entries.push_back(entry); });
  return entries;
}

Weighted weighted(int32_t id, int64_t weight, const auto& line) {
  const bool isListed = id > 0 && weight > 0;
  return {isListed ? line(id) : OddsLine(), weight, isListed};
}

Table tableOf(JsonNode entries, Family family, int32_t ownAbilityId) {
  Table table;
  data::each(entries, [&](JsonNode entry) {
    const int32_t id = entry[family == Family::enchants ? "abilityId" : "itemInfoID"].toInt();
    const int32_t weight = entry["probValue"].toInt();
    if (family == Family::characters) {
      const std::vector<JsonNode> weights = entry["probArray"].elements();
      for (int32_t grade = 0; grade < std::min<int64_t>(gradeCount, std::ssize(weights)); ++grade)
        table.push_back(
            weighted(id, weights[grade].toInt(), [&](int32_t who) { return characterLine(who, grade); }));
    } else if (family == Family::enchants) {
      if (id != ownAbilityId) table.push_back(weighted(id, weight, enchantLine));
    } else {
      table.push_back(weighted(id, weight,
                               family == Family::cards   ? cardLine
                               : family == Family::goods ? goodsLine
                                                         : imprintLine));
    }
  });
  return table;
}

OddsLines dustLines(const Members& kinds, const Members& amounts) {
  Table dice, counts;
  for (const JsonNode entry : allEntries(kinds))
    dice.push_back(weighted(entry["itemInfoID"].toInt(), entry["probValue"].toInt(), diceLine));
  for (const JsonNode entry : allEntries(amounts))
    counts.push_back(weighted(entry["itemCount"].toInt(), entry["probValue"].toInt(),
                              [](int32_t count) { return OddsLine{.name = std::to_string(count)}; }));
  OddsLines lines{namedHeading("b1057"), titles("s1994", two)};
  append(lines, dice, two);
  lines.push_back(namedHeading("s1994"));
  lines.push_back(titles("DICECOUNT_NAME", two));
  append(lines, counts, two);
  return lines;
}

OddsLines landmarkLines(const Members& lists) {
  Table table;
  for (const JsonNode entry : allEntries(lists))
    table.push_back(
        {landmarkLine(entry["itemType"].toInt(), entry["itemInfoID"].toInt()), entry["probValue"].toInt()});
  OddsLines lines{titles("enhanced_landmark")};
  append(lines, table);
  return lines;
}

OddsLines titled(OddsLine title, const Table& table, Columns columns = three) {
  OddsLines lines{std::move(title)};
  append(lines, table, columns);
  return lines;
}

}  // namespace

OddsLines ofReply(const boost::json::value& reply, Family family, int32_t ownAbilityId) {
  if (family == Family::none) return {};
  const Members draws = membersOf(reply, "lstCountProbInfo");
  const Members lists = membersOf(reply, "lstItemProbablityInfo");
  if (family == Family::dust) return dustLines(draws, lists);
  if (family == Family::landmarks) return landmarkLines(lists);

  std::map<int32_t, Table> byId;
  for (const auto& [id, entries] : lists)
    if (!byId.contains(id)) byId[id] = tableOf(entries, family, ownAbilityId);
  OddsLines lines;
  if (family == Family::enchants) {
    for (const auto& [place, table] : draws) {
      lines.push_back(titles("s3131"));
      append(lines, byId[table.toInt()]);
    }
    return lines;
  }

  // Neighbouring draws from one table share a section. The last, which is often the best, comes first.
  constexpr const char* names[] = {
      "s1983", "s1985", "b1307", "s1994", "skill_imprint_common_name", "goods_imprint_common_name"};
  for (size_t last = draws.size(); last > 0;) {
    const int32_t table = draws[last - 1].second.toInt();
    size_t first = last;
    while (first > 1 && draws[first - 2].second.toInt() == table) --first;
    lines.push_back(drawHeading(first, last));
    lines.push_back(titles(names[int(family)]));
    append(lines, byId[table]);
    last = first - 1;
  }
  return lines;
}

OddsLines of(const LuxuryGachaProbabilityArg& luxury) {
  Table table;
  for (const auto& [card, weight] : luxury.probList)
    table.push_back({card > 0 ? cardLine(card) : OddsLine(), weight, card > 0});
  return titled(titles("map_27_guide_3"), table);
}

OddsLines of(const MasteryAbilityProbabilityArg& mastery) {
  std::vector<MASTERY_ABILITY_PROB> rows;
  for (const MASTERY_ABILITY_PROB& row : tables()._masteryAbilityProbs)
    if (row.id == mastery.masteryId) rows.push_back(row);
  if (rows.empty()) {
    MLog::LogError(
        text::format("[ParseMasteryAbilityProb] null {0} {1}", mastery.masteryId, mastery.userAbilityId));
    return {};
  }
  std::ranges::stable_sort(rows, {}, &MASTERY_ABILITY_PROB::abilityId);
  Table table;
  for (const MASTERY_ABILITY_PROB& row : rows)
    if (row.prob != 0) table.push_back({masteryAbilityLine(row.id, row.abilityId), row.prob});
  return titled(titles("Mastery_ability_title_2"), table);
}

OddsLines of(const MasteryProbabilityArg& mastery) {
  const MASTERY_PROB* row = tables().GetMasteryProb(mastery.MasteryProbId);
  if (!row) return {};
  OddsLines lines{
      namedHeading("mastery_g_info"),
      {OddsLine::titles, text::of("mastery_g_slot"), text::of("mastery_g_buff"), text::of("PROBABILITY")}};
  const std::string unit = mastery.MasteryType == Define::MASTERY_TYPE::CHARACTER ? "" : "%";
  for (int number = 0; const int32_t hundredths : row->_slot)
    lines.push_back({.name = std::to_string(++number),
                     .grade = text::format("+{0}{1}", hundredths / 100.0, unit),
                     .chance = std::to_string(100 / row->_slot.size()) + unit});
  return lines;
}

OddsLines of(const ResearchProbabilityArg& research) {
  const auto notes = tables().GetResearchNoteList(research.noteType, research.chapterId);
  if (notes.empty()) {
    MLog::LogError(text::format("[ParseResearchProb] null {0} {1}", research.noteType, research.chapterId));
    return {};
  }
  Table table;
  for (const RESEARCH_NOTE* note : notes)
    if (note->m_idx != 0 && canStillBeFound(*note)) table.push_back({noteLine(*note), note->m_probability});
  return titled(titles("map_27_guide_3", two), table, two);
}

OddsLines ofPowderMall() {
  OddsLines lines;
  for (int32_t place = 0; place < powderSlots; ++place) {
    const POWDER_MALL_SLOT_INFO* slot = tables().GetPowderMallSlotInfo(place);
    if (!slot) continue;
    lines.push_back(heading(text::format("<{0} {1}>", slot->slotIndex, text::of("mastery_g_slot"))));
    lines.push_back(titles("s1994"));
    Table table;
    for (const POWDER_MALL_ITEM_INFO& item : tables()._powderMallItemProbMap.find(slot->probIndex))
      if (item.prob != 0 && *item.startTime <= now())
        table.push_back({rewardLine(item.rewardItemInfo), item.prob});
    append(lines, table);
  }
  return lines;
}

OddsLines ofRandomBox(int32_t randomBoxId) {
  const ITEM_RANDOM_BOX* box = tables()._itemRandomBoxtMap.find(randomBoxId);
  if (!box) {
    MLog::LogCritical(text::format("[ParseRandomBoxProb] {0} null", randomBoxId));
    return {};
  }
  OddsLines lines;
  for (size_t number = 0; const int32_t index : box->prob_index) {
    if (index <= 0) continue;
    Table table;
    for (const ITEM_RANDOM_BOX_PROB& prize : tables()._itemRandomBoxProbtMap.find(index))
      table.push_back({rewardLine(prize.rewardItemInfo), prize.prob});
    if (table.empty()) continue;
    ++number;
    lines.push_back(drawHeading(number, number));
    lines.push_back(titles("map_27_guide_3"));
    append(lines, table);
  }
  return lines;
}

OddsLines ofCharacterSmelt(int32_t probId, int32_t targetGrade) {
  const auto rows = tables().GetRandomSmeltCharProbList(probId);
  if (rows.empty() || targetGrade < 0 || targetGrade >= gradeCount) {
    MLog::LogCritical(text::format("[ParseSmeltCharProb] {0} null", probId));
    return {};
  }
  Table table;
  for (const CHAR_PROBABILITY_INFO& row : rows)
    table.push_back(weighted(row.itemInfoID, row.rate[targetGrade],
                             [&](int32_t who) { return characterLine(who, targetGrade); }));
  return titled(titles("s1983"), table);
}

OddsLines ofValuation(int32_t scheduleId) {
  for (const TRANSFORM_SKILL_SCHEDULE_INFO* schedule : tables().GetCurrentTransformScheduleList()) {
    if (schedule->_id != scheduleId) continue;
    const bool isEvent = now() < *schedule->_eventTime;
    Table table;
    for (const TransformProbRow& row :
         tables()._dicSkillTransformGaugeProb.find(isEvent ? schedule->_eventProb : schedule->_baseProb))
      table.push_back({{.name = std::to_string(row.outcome)}, row.weight});
    return titled(titles("valuation_gauge", two), table, two);
  }
  return {};
}

}  // namespace odds
