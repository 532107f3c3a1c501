#include "items/small_rows/small_rows.h"

#include "data/tables/data_manager.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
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
  _itemDiceDust = &diceDustInfo;
  const auto showDice = [this](engine::Object&) {  // at its highest grade
    const int32_t dice = DataManager::get().GetDiceDustOwnerDiceInfoID(_itemDiceDust->itemInfoID);
    const DICE_ENCHANT_INFO* grades = DataManager::get().GetDiceEnchantInfo(dice);
    util::ShowPopupItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_DICE, dice,
                               grades ? grades->enchantValueMax - 1 : 0);
  };
  widget::Listener::of(object()).click.set(showDice, this);
  Refresh();
}

void ITEM_dice_dust_item::Refresh() {
  if (_itemDiceDust == nullptr) return;
  _txtrDiceDust->setPath(
      IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::DICE_DUST, _itemDiceDust->prefabName.view()));
  const std::string name = text::of(_itemDiceDust->nameIndex.view());
  _lblDiceDustName->setText(name), _lblDiceDustName->object().setActive(true);
  _lblDiceDustName_powder->setText(name), _lblDiceDustName_powder->object().setActive(false);
  count_->setActive(true);

  const DataManager& data = DataManager::get();
  const int32_t dice = data.GetDiceDustOwnerDiceInfoID(_itemDiceDust->itemInfoID);
  const int32_t next = inventory().GetDiceEnchantGrade(dice) + (inventory().IsOwnDice(dice) ? 1 : 0);
  const int64_t need = data.GetDiceEnchantDustNeedValue(dice, next);
  _lblDiceDustCount->setText(
      std::to_string(inventory().GetOwnDiceDustCount(dice)) + " / " +
      (need == 0 ? "[FFD941]MAX[-]" : std::to_string(need)));
}

void ITEM_national_flag_setting::Initialize(const NationalFlagInfo& info, bool isSelected,
                                            SelectAction selectAction) {
  _nationFlagInfo = info;
  const auto choose = [this, selectAction = std::move(selectAction)](engine::Object&) {
    if (_goSelect->active()) return;
    SetSelect(true);
    if (selectAction) selectAction(*this);
  };
  widget::Listener::of(object()).click.set(choose, this);
  SetUI(isSelected);
}

void ITEM_national_flag_setting::SetUI(bool isSelected) {
  _txtrNationalFlag->setPath(
      IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::NATIONAL_FLAG, _nationFlagInfo.resourcePath.view()));
  const std::string name = text::of(_nationFlagInfo.stringIndex.view());
  _lblNationalName->setText(name), _lblNationalName_select->setText(name);
  SetSelect(isSelected);
}

void ITEM_minigame_score_reward::Initialize() {
  if (_minigameFinalRewardInfo == nullptr) return object().setActive(false);
  const REWARD_ITEM_INFO& item = _minigameFinalRewardInfo->rewardItem;
  _textureItem->setPath(IconTexts::GetTextureNameFromItemType(item.reward_ItemType, item.reward_iteminfoID));
  _lblRewardScore->setText(std::to_string(_minigameFinalRewardInfo->limitFinalStep));
  _lblRewardName->setText(StringManager::Instance().GetItemCountString(item, false));
}
