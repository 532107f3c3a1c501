/*
 * Fills a badge with the fragments that an upgrade gives. The public updates differ just in the
 * table that turns a grade, a transcend level or a number of holes into a count; all of them end
 * in show(), which finds the mastery of the item and writes text and icon.
 */
#include "items/mastery_fragments.h"

#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Badge = ITEM_TRANSCEND_MASTERY_FRAGMENTS;
using MASTERY = Define::MASTERY_TYPE;

namespace {
const TemplateClass<Badge> registered{"ITEM_TRANSCEND_MASTERY_FRAGMENTS", "ITEM_TRANSCEND_MASTERY_FRAGMENTS"};
}  // namespace

bool Badge::UpdateCharacterMasteryReward(int32_t characterGrade, int32_t characterId) {
  return show(MASTERY::CHARACTER, characterId, tables().GetMasteryCharacterRewardCount(characterGrade));
}

bool Badge::UpdateCharacterMasteryTranscend(int32_t transcend, int32_t characterId) {
  return show(MASTERY::CHARACTER, characterId, tables().GetMasteryCharacterTranscendCount(transcend));
}

bool Badge::UpdateDiceMasteryHole(int32_t holeCount, int32_t diceId) {
  return show(MASTERY::DICE, diceId, tables().GetMasteryDiceHoleCount(holeCount));
}

bool Badge::show(int32_t masteryType, int32_t itemId, int32_t count) {
  const MASTERY_INFO* mastery = tables().GetMasteryInfoByType(masteryType, itemId);
  // Checked before anything is written, so that a false leaves no half-filled badge.
  if (!mastery || count < 1) return false;
  masteryCountLabel_->setText(text::of("mastery_Goods_trans_result", count));
  // The icon goes by the ID of the mastery, not by that of the item.
  icon_->setPath(
      StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, mastery->_masteryId));
  return true;
}
