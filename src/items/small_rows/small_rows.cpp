/*
 * Fills three unrelated kinds of rows from records of the tables, each through its own
 * `Initialize`. The rows for dust and flags also take taps: one opens the details of the dice, the
 * other marks itself as chosen and tells its owner. Names are looked up as texts by the key in the
 * record.
 */
#include "items/small_rows/small_rows.h"

#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_holes.h"
#include "items/item_info.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "rules/dice_grades.h"
#include "text/dust_need.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/listener.h"

namespace {

const TemplateClass<ITEM_dice_dust_item> dust{"ITEM_dice_dust_item", "DICE_DUST_ITEM"};
const TemplateClass<ITEM_national_flag_setting> flag{"ITEM_national_flag_setting", "NATIONAL_FLAG_ITEM"};
const TemplateClass<ITEM_minigame_score_reward> reward{"ITEM_minigame_score_reward",
                                                       "MINIGAME_POPUP_SCORE_REWARD_LIST"};

}  // namespace

void ITEM_dice_dust_item::Initialize(const ITEM_DICE_DUST& diceDustInfo) {
  // Only the address is kept, for `Refresh` and for taps, so the record has to outlive this row.
  itemDiceDust_ = &diceDustInfo;
  const auto showDice = [this](engine::Object&) {  // at its highest grade
    // The dice is looked up at the tap, from the record that the row holds by then. If no highest
    // grade is known, grade 0 is shown.
    const int32_t dice = tables().GetDiceDustOwnerDiceInfoID(itemDiceDust_->itemInfoID);
    util::ShowPopupItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_DICE, dice, highestDiceGrade(dice).value_or(0));
  };
  widget::Listener::of(object()).click.set(showDice, this);
  Refresh();
}

void ITEM_dice_dust_item::Refresh() {
  // Before `Initialize` there is nothing to show. Afterwards this can be called again whenever the
  // amount of dust has changed.
  if (itemDiceDust_ == nullptr) return;
  txtrDiceDust_->setPath(items::pictureOf(*itemDiceDust_));
  const std::string name = text::of(itemDiceDust_->nameIndex.view());
  lblDiceDustName_->setText(name);
  lblDiceDustName_->object().setActive(true);
  lblDiceDustName_powder_->setText(name);
  lblDiceDustName_powder_->object().setActive(false);
  count_->setActive(true);

  const int32_t dice = tables().GetDiceDustOwnerDiceInfoID(itemDiceDust_->itemInfoID);
  // Shows the dust owned and what the next grade takes, such as "20 / 50".
  lblDiceDustCount_->setText(std::to_string(inventory().GetOwnDiceDustCount(dice)) + " / " +
                             text::dustNeed(util::dustForNextGrade(dice)));
}

void ITEM_national_flag_setting::Initialize(const NationalFlagInfo& info, bool isSelected,
                                            SelectAction selectAction) {
  nationFlagInfo_ = info;
  const auto choose = [this, selectAction = std::move(selectAction)](engine::Object&) {
    // The mark also serves as the state: a row that is already chosen ignores the tap and does not
    // call the action again.
    if (goSelect_->active()) return;
    // The row marks only itself, and does so before the action runs. Clearing the mark of the row
    // chosen before is left to the action, which may also be empty.
    SetSelect(true);
    if (selectAction) selectAction(*this);
  };
  widget::Listener::of(object()).click.set(choose, this);
  SetUI(isSelected);
}

void ITEM_national_flag_setting::SetUI(bool isSelected) {
  txtrNationalFlag_->setPath(
      IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::NATIONAL_FLAG, nationFlagInfo_.resourcePath.view()));
  const std::string name = text::of(nationFlagInfo_.stringIndex.view());
  lblNationalName_->setText(name);
  // The mark has a label of its own, so both need the name for the row to read the same when
  // chosen.
  lblNationalName_select_->setText(name);
  SetSelect(isSelected);
}

void ITEM_minigame_score_reward::Initialize() {
  // The reward has to be set before this call. A row without one is hidden, and its labels are
  // left as they were.
  if (_minigameFinalRewardInfo == nullptr) return object().setActive(false);
  const REWARD_ITEM_INFO& item = _minigameFinalRewardInfo->rewardItem;
  textureItem_->setPath(IconTexts::GetTextureNameFromItemType(item.reward_ItemType, item.reward_iteminfoID));
  lblRewardScore_->setText(std::to_string(_minigameFinalRewardInfo->limitFinalStep));
  lblRewardName_->setText(strings().GetItemCountString(item, false));
}
