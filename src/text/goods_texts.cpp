/*
 * Describes goods from their table rows: what they do at a level, how far they can grow, how often
 * they work and what their transcend ability adds. The values of a level are split out of one
 * string; chanceOf and strengthOf add abilities, events and other bonuses to the first two.
 * GetGoodsDesc puts these into the text of the goods, marks changes behind the chance and appends
 * lines for a second effect and an event. The short texts use the same sums, so both kinds of text
 * agree on the numbers.
 */
#include "text/goods_texts.h"

#include <charconv>

#include "core/item_terms.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/match_player.h"
#include "data/records/rows_event.h"
#include "data/records/rows_goods.h"
#include "data/records/stars_of_grade.h"
#include "data/tables/data_manager.h"
#include "data/tables/goods_changes.h"
#include "engine/log.h"
#include "text/change_texts.h"
#include "text/format.h"
#include "text/goods_short_text.h"
#include "text/money_texts.h"
#include "text/text_of.h"

namespace {

// The values of a level, which stand between commas.
std::vector<std::string_view> valuesOf(const auto& rates, int32_t level) {
  std::vector<std::string_view> values;
  // Levels count from 1. One without rates gives an empty list, which callers have to expect.
  if (level < 1 || level > std::ssize(rates)) return values;
  // The values are views into the rates and copy nothing, so the row has to outlive them. "12,3"
  // gives "12" and "3", and an empty string gives one empty value.
  std::string_view rest = rates[level - 1];
  while (true) {
    const size_t comma = rest.find(',');
    values.push_back(rest.substr(0, comma));
    if (comma == rest.npos) return values;
    rest.remove_prefix(comma + 1);
  }
}

// The number that the text begins with; 0 for none.
int32_t number(std::string_view text) {
  int32_t value = 0;
  // from_chars takes no plus sign and no blanks, so they are skipped first. If no digits follow,
  // it leaves the value at 0.
  text.remove_prefix(std::min(text.find_first_not_of(" +"), text.size()));
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

text::Value at(const std::vector<std::string_view>& values, size_t i) {
  // A missing value is written as an empty text, so its placeholder vanishes instead of spoiling
  // the whole text.
  return i < values.size() ? text::Value(values[i]) : text::Value();
}

int32_t transcendIncrease(int32_t grade) {
  const GOODS_TRANSCEND* row = tables()._goodsTranscendMap.find(grade);
  return row ? row->increase_probability : 0;
}

// Goods of these types gather something during a match, and tell how much it is.
std::optional<std::string> gathered(int32_t goodsType, const USER_ITEM_ADDITIONAL_VALUE* value) {
  // For other types the result is empty, and that is how GetGoodsDesc knows to keep the usual
  // text. A gatherer without a value still tells 0.
  enum Gatherer : int32_t { crystals = 181, otherCrystals = 185, redButton = 198, otherRedButton = 199 };
  switch (goodsType) {
    case redButton:
    case otherRedButton:
      return std::to_string(value ? value->_gt_big_red_button_value : 0);
    case crystals:
    case otherCrystals:
      return MoneyTexts::GetStringFromMoney(value ? value->_gt_energy_crystals_value : 0);
    default:
      return {};
  }
}

const GOODS_TRANSCEND_ABILITY* transcendAbility(int32_t id) {
  const auto* row = tables()._goodsTranscendAbilityMap.find(id);
  // The descriptions of goods search the table themselves, so an ability that is not there gets
  // logged only when its own name or text is asked for.
  if (!row) engine::logWarning("GOODS_TRANSCEND_ABILITY_TABLE NULL");
  return row;
}

int32_t raisedBy(const GOODS_TRANSCEND_ABILITY* ability, int32_t type) {
  // An ability raises one value only: type 1 the chance and type 2 the strength.
  return ability && ability->ability_type == type ? ability->ability_value1 : 0;
}

// The second of a level's values.
int32_t strengthOf(const std::vector<std::string_view>& values, const GOODS_TRANSCEND_ABILITY* ability,
                   const EVENT_GOODS_STAT_BUFF_INFO* event) {
  // For the values "12,3" and an ability of type 2 with 7 this is 10. Ability and event count even
  // when the level has no second value.
  return raisedBy(ability, 2) + (event ? event->activeValue : 0) +
         (values.size() > 1 ? number(values[1]) : 0);
}

const EVENT_GOODS_STAT_BUFF_INFO* eventOf(const ITEM_GOODS& row, int64_t time) {
  // Events are looked up by the stars that belong to the grade, not by the grade itself, and by
  // the time given.
  return tables().GetGoodsEventStatBuff(row.itemInfoID, starsOfGrade(row.grade), time);
}

// The first of a level's values: the chance that the goods work, in percent.
int32_t chanceOf(const GoodsDesc& goods, const std::vector<std::string_view>& values,
                 const GOODS_TRANSCEND_ABILITY* ability, const EVENT_GOODS_STAT_BUFF_INFO* event) {
  // A rate of 12 with 1 from the map, 20 from mastery, 40 from the play info and a decrease of 3
  // makes 70. abilityPlusValue and abilityMinusValue are not part of the sum; markChanges only
  // shows them.
  return goods.mapAbilityValue + goods.masteryAbilityGoodsActiveRateIncreaseValue + goods.playInfoGoodsRate +
         (event ? event->activeRate : 0) + transcendIncrease(goods.transcendGrade) + raisedBy(ability, 1) +
         (values.empty() ? 0 : number(values[0])) - goods.masteryAbilityGoodsActiveRateDecreaseValue;
}

// Fills the text for goods with so many values, of which the first two were calculated. `extra` stands behind
// the last one.
std::string describe(const StringTables& strings, std::string_view key, int32_t first, int32_t second,
                     const std::vector<std::string_view>& values, const std::string& extra) {
  // The number of values decides the index of `extra`: {1} behind one value, {2} behind two. With
  // no values or more than four, `extra` is the only one and becomes {0}.
  switch (values.size()) {
    case 1:
      return strings.GetSpecialString(key, first, extra);
    case 2:
      return strings.GetSpecialString(key, first, second, extra);
    case 3:
      return strings.GetSpecialString(key, first, second, values[2], extra);
    case 4:
      return strings.GetSpecialString(key, first, second, values[2], values[3], extra);
    default:
      return strings.GetString(key, extra);
  }
}

// What goods with a second effect do besides, in a line of its own.
std::string secondEffect(const StringTables& strings, const GoodsDesc& goods) {
  const auto* row = tables()._itemGoodsSubMap.find(goods.itemInfoID);
  if (!row) return {};
  const auto values = valuesOf(row->rate, goods.level);
  // More than four values do not fit the call below, so the text is then shown without any.
  if (values.size() > 4) return '\n' + strings.GetString(row->desc);
  return '\n' +
         strings.GetSpecialString(row->desc, at(values, 0), at(values, 1), at(values, 2), at(values, 3));
}

// Writes behind the first value what abilities add to it and what they take from it. A text that begins with
// the value stays as it is.
void markChanges(std::string& text, int32_t firstValue, const GoodsDesc& goods) {
  const std::string shown = std::to_string(firstValue) + '%';
  // The value is found by how it is written, with its percent sign. Only the first such place gets
  // marks, and a text without one gets none.
  const size_t place = text.find(shown);
  if (place == text.npos || place == 0) return;
  std::string marks;
  if (goods.abilityPlusValue >= 1) marks += text::changeText(goods.abilityPlusValue, "({0})");
  if (goods.abilityMinusValue < 0) marks += text::changeText(goods.abilityMinusValue, "({0})");
  text.insert(place + shown.size(), marks);
}

}  // namespace

std::string GoodsTexts::GetGoodsDesc(const GoodsDesc& goods) const {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(goods.itemInfoID);
  if (!row) return {};
  const int64_t now = ::now();
  // Being over is not enough: goods without a row in the time limit table keep their usual
  // description.
  if (isTermOver(goods.termTimeLimit, now))
    if (const auto* expired = tables()._itemGoodsTimeLimitMap.find(goods.itemInfoID))
      return GetString(expired->descKey);

  std::string key(row->desc), extra;
  // In a match, goods that gather something use a text of their own, which has room for the
  // amount.
  if (auto own = goods.isInGame ? gathered(row->type, goods.paramAdditionalValue) : std::nullopt) {
    key += "_ingame";
    extra = std::move(*own);
  }
  // The time asked for only chooses the event; whether the goods have expired is judged by the
  // present.
  const auto* event = eventOf(*row, goods.checkHologramTime == -1 ? now : goods.checkHologramTime);
  const auto* ability = tables()._goodsTranscendAbilityMap.find(goods.transcendAbilityID);
  const auto values = valuesOf(row->rate, goods.level);
  const int32_t first = chanceOf(goods, values, ability, event);
  const int32_t second = strengthOf(values, ability, event);

  std::string text = describe(*this, key, first, second, values, extra);
  // The marks go in before more lines are added, so that a percentage in the second effect cannot
  // be taken for the chance.
  markChanges(text, first, goods);
  text += secondEffect(*this, goods);
  // Both an empty description and "-1" mean that the event has no line.
  if (event && !event->desc.empty() && event->desc != "-1") text += '\n' + GetString(event->desc);
  return text;
}

// Only the strength is filled in, as {0}; the chance is added by the overload below.
std::string goodsShortText(const ITEM_GOODS& row, int32_t level, int32_t transcendAbilityID) {
  return text::of(
      row.shortDesc.view(),
      strengthOf(valuesOf(row.rate, level), tables()._goodsTranscendAbilityMap.find(transcendAbilityID),
                 eventOf(row, now())));
}

std::string goodsShortText(const GoodsDesc& goods) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(goods.itemInfoID);
  if (!row) return {};
  const int32_t chance =
      chanceOf(goods, valuesOf(row->rate, goods.level),
               tables()._goodsTranscendAbilityMap.find(goods.transcendAbilityID), eventOf(*row, now()));
  return text::format("{0}%: {1}", chance, goodsShortText(*row, goods.level, goods.transcendAbilityID));
}

std::string GoodsTexts::GetGoodsMaxInfo(int32_t itemInfoID, int32_t level, int32_t transcendGrade,
                                        bool isTranscend) const {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(itemInfoID);
  if (!row) return {};
  const auto now = valuesOf(row->rate, level);
  const auto last =
      valuesOf(row->rate, static_cast<int32_t>(tables()._goodsLevelInfo.find(row->levelIndex).size()));
  if (now.empty() || last.empty()) return {};
  // With `isTranscend` the highest chance includes the increase of the highest transcend grade, so
  // 20 and 30 make 50.
  const int32_t most = number(last[0]) + (isTranscend ? transcendIncrease(Define::MAX_TRANSCEND_GRADE) : 0);
  // The longer text is used only while the second value can still grow. At the last level both are
  // equal, and the chance alone is told.
  if (now.size() > 1 && last.size() > 1 && number(now[1]) != number(last[1]))
    return GetSpecialString("GOODS_MAX_ENCHANT_VAL2", number(now[0]), number(now[1]), most, number(last[1]));
  return GetSpecialString("GOODS_MAX_ENCHANT_VAL1", number(now[0]) + transcendIncrease(transcendGrade), most);
}

std::string GoodsTexts::GetGoodsActiveCount(int32_t id, int32_t activeCount) const {
  // The kind of goods is asked first, so a count below one means "no limit" only for goods that
  // neither wear out nor change after uses.
  if (tables().IsDurabilityGoods(id)) return GetString("s_goods_durability_limit", activeCount);
  if (changesAfterUses(id)) return GetString("s_goods_count_limit", activeCount);
  return activeCount < 1 ? GetString("s_goods_activecount_nolimit")
                         : GetString("s_goods_activecount_limit", activeCount);
}

std::string GoodsTexts::GetGoodsTranscendAbilityName(int32_t transcendAbilityID) const {
  const auto* ability = transcendAbility(transcendAbilityID);
  return ability ? GetString(ability->ability_Name) : "";
}

std::string GoodsTexts::GetGoodsTranscendAbilityDesc(int32_t transcendAbilityID) const {
  const auto* ability = transcendAbility(transcendAbilityID);
  if (!ability) return {};
  std::vector<text::Value> values{ability->ability_value1};
  // The values stop at the first one below 1: the third is given only if the second is, too.
  if (ability->ability_value1 >= 1 && ability->ability_value2 >= 1) {
    values.emplace_back(ability->ability_value2);
    if (ability->ability_value3 >= 1) values.emplace_back(ability->ability_value3);
  }
  const std::string text = GetString(ability->ability_Desc);
  // The number of values is known only at run time, hence fill and not format. A text that asks
  // for more values than there are stays as it is.
  return text::fill(text, values).value_or(text);
}
