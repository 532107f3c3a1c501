// The question before a run, the bag of fragments, and the guides.
#include "collection/mastery/popup_args.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "items/small_rows/craft_row.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/template_class.h"

namespace {

using Currency = mastery::MASTERY_CURRENCY_TYPE;
using ITEM = Define::ITEM_TYPE;

class POPUP_common_popup_resize_yes_no_mastery : public PopupWith<mastery::RunQuestion> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "Anchor/btn_yes_no/btn_cancel");
    items::onTap(*cancelTopaz_, *this, [this] { Cancel(); });
    for (const auto* ok : {&payFragment_, &payTopaz_})
      items::onTap(**ok, *this, [this] { OnButton_btn_ok(); });
    items::onTap(*goBtnProbability_, *this, [this] { OnButton_btn_ProbOpen(); });

    auto& [masteryId, currency, run] = arg();
    const MASTERY_INFO* row = tables().GetMasteryInfo(masteryId);
    if (!row) return;
    if (mastery::fragmentsFor(currency, masteryId) < 1) currency = Currency::TOPAZ;
    const bool isBought = currency == Currency::TOPAZ;
    defaultYesOrNo_->setActive(!isBought);
    topazYesOrNo_->setActive(isBought);
    lblDesc_->setText(text::of(isBought ? "Mastery_fail" : "Mastery_ing"));
    fragmentIcon_->setPath(StringManager::GetTextureNameFromItemType(ITEM::ITEM_TYPE_FRAGMENT, masteryId));
    fragmentIcon_->object().setActive(currency == Currency::FRAGMENT);
    masterFragmentIcon_->setActive(currency == Currency::MASTER_FRAGMENT);
    currencyIcon_->setPath(StringManager::GetTextureNameFromItemType(row->_buyFragmentItemType, 0));
    lblTopazPrice_->setText(std::to_string(row->_buyFragmentItemValue));
  }

 private:
  void OnButton_btn_ok() {
    if (!isOpen()) return;
    const mastery::RunQuestion answer = arg();
    const bool isWanted = _PopupInfo.isWanted();
    Close(PopupInfo::EVENT_TYPE::OK);
    if (answer.run && isWanted) answer.run(answer.currencyType);
  }

  void OnButton_btn_ProbOpen() {
    const MASTERY_INFO* row = tables().GetMasteryInfo(arg().masteryId);
    if (!row)
      return engine::logWarning(
          text::format("[POPUP_common_popup_resize_yes_no_mastery] masteryId : {0} none", arg().masteryId));
    open(
        {.popupType = PopupType::PROBABILITY, .arg = MasteryProbabilityArg{row->_masteryType, row->_probId}});
  }

  Bound<widget::Label> lblDesc_{this, "Anchor/text/label_mastery"},
      lblTopazPrice_{this, "Anchor/btn_mastery_topaz/btn_topaz/lblPrice"};
  items::Part goBtnProbability_{this, "Anchor/btn_probability"};
  items::Part defaultYesOrNo_{this, "Anchor/btn_yes_no"},
      payFragment_{this, "Anchor/btn_yes_no/btn_fragment"},
      masterFragmentIcon_{this, "Anchor/btn_yes_no/btn_fragment/ico_master_fragment"};
  items::Part topazYesOrNo_{this, "Anchor/btn_mastery_topaz"},
      payTopaz_{this, "Anchor/btn_mastery_topaz/btn_topaz"},
      cancelTopaz_{this, "Anchor/btn_mastery_topaz/btn_cancel"};
  Bound<widget::Texture> fragmentIcon_{this, "Anchor/btn_yes_no/btn_fragment/ico_fragment"},
      currencyIcon_{this, "Anchor/btn_mastery_topaz/btn_topaz/ico_topaz"};
};
const Popup<POPUP_common_popup_resize_yes_no_mastery> question{"POPUP_common_popup_resize_yes_no_mastery"};

class POPUP_common_popup_mastery_fragment : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    std::vector<USER_ITEM_OTHER> held;
    for (const int32_t type : {ITEM::ITEM_TYPE_FRAGMENT, ITEM::ITEM_TYPE_MASTERY_MASTER_FRAGMENT})
      for (const OtherItem* item : inventory().GetOtherItemList(type)) held.push_back(*item);
    fragmentList_.tapped = [](const USER_ITEM_OTHER& item) {
      util::ShowPopupItemGetInfo(item.itemtype, item.iteminfo_ID);
    };
    fragmentList_.set(std::move(held));
  }

 private:
  Rows<ITEM_Craft> fragmentList_{this, "ScrollView", "Prefab/ITEM_CRAFT"};
};
const Popup<POPUP_common_popup_mastery_fragment> bag{"POPUP_common_popup_mastery_fragment"};

struct POPUP_common_popup_mastery_guide : POPUP_GuideBase {};
struct POPUP_common_popup_mastery_skill_card_guide : POPUP_GuideBase {};
struct POPUP_common_popup_mastery_character_guide : POPUP_GuideBase {};
struct POPUP_common_popup_mastery_dice_guide : POPUP_GuideBase {};
const Popup<POPUP_common_popup_mastery_guide> goodsGuide{"POPUP_common_popup_mastery_guide"};
const Popup<POPUP_common_popup_mastery_skill_card_guide> cardGuide{
    "POPUP_common_popup_mastery_skill_card_guide"};
const Popup<POPUP_common_popup_mastery_character_guide> characterGuide{
    "POPUP_common_popup_mastery_character_guide"};
const Popup<POPUP_common_popup_mastery_dice_guide> diceGuide{"POPUP_common_popup_mastery_dice_guide"};

}  // namespace
