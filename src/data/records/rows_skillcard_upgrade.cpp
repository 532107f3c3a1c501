/*
 * Lists the upgrade rows that have a table for the registry, and holds what the edition rows
 * compute: the range of editions, the comparison of two items and the key of a collection.
 */
#include "data/records/rows_skillcard_upgrade.h"

#include "data/records/row_registry.h"
#include "engine/log.h"

TABLE_ROWS(SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO, SKILLCARD_TRANSCEND_CONSUME_INFO,
           SKILLCARD_TRANSCEND_FIXED_CONSUME_INFO, SKILLCARD_TRANSCEND_ABILITY_TABLE,
           SKILLCARD_TRANSCEND_PROB_INFO, SKILLCARD_TRANSCEND_FIRST_PROB_INFO,
           SKILLCARD_TRANSCEND_TICKET_INFO, SKILLCARD_TRANSCEND_CHANGE_INFO,
           SKILLCARD_TRANSCEND_ABILITY_STRING_INFO, SKILLCARD_TRANSCEND_BUFF_INFO,
           SKILLCARD_TRANSCEND_CONST_INFO, SKILL_TRANSCEND_FRAME, SKILLCARD_EDITION_INFO, SKILL_TRANSFORM,
           TRANSFORM_SKILL_SCHEDULE_INFO, TRANSFORM_SKILL_MATERIAL_INFO)

std::pair<int32_t, int32_t> editionRange(std::string_view text) {
  const auto numbers = data::integers(text);
  // Numbers after the second are ignored: "3;10;5" gives 3 and 10.
  if (numbers.size() >= 2) return {numbers[0], numbers[1]};
  engine::logError("skill edition material edition value wrong");
  return {};
}

bool SKILLCARD_EDITION_ITEM_INFO::IsSameItemInfo(const SKILLCARD_EDITION_ITEM_INFO& other) const {
  // The parsed bounds count and not the texts, so "3;10" equals "3;10;5".
  return equipFlag == other.equipFlag && minEdition() == other.minEdition() &&
         maxEdition() == other.maxEdition() && grade == other.grade;
}

std::string SKILLCARD_EDITION_INFO::madeIndex() const {
  // Only 0 to 9 get a leading zero: 7 becomes "07", while 12 and -1 stay as they are.
  const std::string digits = std::to_string(number);
  return std::to_string(startTime) + (number >= 0 && number < 10 ? "0" : "") + digits + "skilledition";
}
