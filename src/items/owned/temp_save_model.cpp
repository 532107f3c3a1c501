/*
 * Notes how many fragments of an item's mastery the player holds, so that the reply's total can
 * later be turned into a gain. It goes from the item's seq to its mastery, and from there to the
 * fragment held.
 */
#include "items/owned/temp_save_model.h"

#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"

template <class Item>
void TempSaveModel::SaveTakeMasteryItemFragment(int64_t itemSeq) {
  using enum Define::MASTERY_TYPE::Type;
  const MASTERY_INFO* mastery = nullptr;
  if constexpr (std::is_same_v<Item, Goods>) {
    if (const auto goods = inventory().GetGoods(itemSeq))
      mastery = tables().GetMasteryInfoByType(GOODS, goods->_type());
  } else if constexpr (std::is_same_v<Item, SkillCard>) {
    if (const auto card = inventory().GetSkillCard(itemSeq))
      mastery = tables().GetMasteryInfoByType(SKILLCARD, card->skillCardInfo()->type);
  } else if (const auto character = inventory().GetCharacter(itemSeq, false)) {
    // Characters are matched by their id, goods and cards by their type.
    mastery = tables().GetMasteryInfoByType(CHARACTER, character->iteminfo_char_ID());
  }
  const OtherItem* held =
      mastery ? inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, mastery->_masteryId)
              : nullptr;
  // An unknown item, a missing mastery and no fragments yet all give 0, so the whole total then
  // counts as gained.
  fragmentsBefore_ = held ? held->value : 0;
}

// The template's body is only in this source file, so each kind of item that callers use must be
// instantiated here.
template void TempSaveModel::SaveTakeMasteryItemFragment<Goods>(int64_t);
template void TempSaveModel::SaveTakeMasteryItemFragment<SkillCard>(int64_t);
template void TempSaveModel::SaveTakeMasteryItemFragment<Character>(int64_t);
