// What several mails, or a draw from the box, have brought: equal items are one row.
#include "app/player_status.h"
#include "collection/characters/character_rules.h"
#include "commerce/offers/smart_popup_store.h"
#include "data/records/define.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "missions/mail/receive_all.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using Data = AllReceiveInfo::Data;

struct ITEM_common_popup_mailbox_allcheckbox_list : ListRow<Data> {
  void Show(const Data& gain) override {
    ITEM_alltype_icon::at(*icon).Initialize(ITEM_alltype_icon::Item{
        .itemType = gain.itemType, .itemInfoID = gain.itemInfoID, .grade = gain.grade, .isMail = true});
    name->setText(
        gain.itemType == ITEM_TYPE_CHARACTER
            ? strings().GetItemCountString(gain.itemType, gain.itemValue, gain.itemInfoID, gain.grade)
            : strings().GetItemCountString(gain.itemType, gain.itemValue, gain.itemInfoID, true));
  }

  items::Part icon{this, "PI_ALLTYPE"};
  Bound<widget::Label> name{this, "label"};
};
const TemplateClass<ITEM_common_popup_mailbox_allcheckbox_list> row{
    "ITEM_common_popup_mailbox_allcheckbox_list", "ITEM_COMMON_POPUP_MAILBOX_ALLCHECKBOX_LIST"};

class POPUP_common_popup_mailbox_allcheckbox : public POPUP_Base {
 public:
  bool takes(const std::any& arg) const override {
    return !arg.has_value() || arg.type() == typeid(AllReceiveInfo) ||
           arg.type() == typeid(AllBoxGachaReceiveInfo);
  }

  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_common_popup_mailbox_allcheckbox::OnButton_btn_close, "Anchor/btn_ok");
    const auto* draw = std::any_cast<AllBoxGachaReceiveInfo>(&_PopupInfo.arg);
    title_->setText(text::of(draw ? "box_gacha_result" : "s1205"));
    confirm_->setText(text::of(draw ? "b1015" : "b1122"));
    if (draw)
      BoxGachaMakeList(*draw);
    else if (received())
      for (const auto& kind : received()->gains)
        for (const Data& gain : kind) AddToDataList(gain);
    gridReuse_.tapped = [](const Data& gain) {
      util::ShowPopupItemGetInfo(gain.itemType, gain.itemInfoID, gain.grade);
    };
    gridReuse_.set(lstData_);
  }

 private:
  const AllReceiveInfo* received() const { return std::any_cast<AllReceiveInfo>(&_PopupInfo.arg); }

  void AddToDataList(const Data& gain) {
    const auto held = std::ranges::find_if(lstData_, [&](const Data& one) {
      return one.itemType == gain.itemType && one.itemInfoID == gain.itemInfoID && one.grade == gain.grade;
    });
    if (held == lstData_.end())
      lstData_.push_back(gain);
    else
      held->itemValue += gain.itemValue;
  }

  void BoxGachaMakeList(const AllBoxGachaReceiveInfo& draw) {
    for (const REWARD_ITEM_INFO& reward : draw.RewardItems)
      AddToDataList(
          reward.reward_ItemType == ITEM_TYPE_CHARACTER
              ? Data{ITEM_TYPE_CHARACTER, 1, reward.reward_iteminfoID, int32_t(reward.reward_iteminfo_value)}
              : Data{reward.reward_ItemType, reward.reward_iteminfo_value, reward.reward_iteminfoID});
  }

  void ShowSmartStoreNewbie() {
    const AllReceiveInfo* all = received();
    if (!all || !util::IsNewbieStampUser()) return;
    if (const auto goods = inventory().GetGoods(all->lastGoodsSeq))
      smartPopupStore().OnGetGoods(goods->_userItemGoods, true);
    else if (const auto card = inventory().GetSkillCard(all->lastSkillSeq))
      smartPopupStore().OnGetSkillCard(card->UserItemSkill(), true);
    else if (const auto character = inventory().GetCharacter(all->lastCharacterSeq, false))
      smartPopupStore().OnGetCharacter(character->userItemCharacter, true);
  }

  void ShowToast_CharacterMastery() {
    int64_t fragments = 0;
    for (const Data& gain : lstData_)
      if (gain.itemType == ITEM_TYPE_CHARACTER)
        fragments += gain.itemValue * characters::masteryFragmentsOf(gain.itemInfoID, gain.grade);
    if (fragments > 0) PopupManager::ShowToast(text::of("mastery_character_alert_result", fragments));
  }

  void OnButton_btn_close() {
    ShowSmartStoreNewbie();
    ShowToast_CharacterMastery();
    if (received() && !received()->boxesLeft.empty())
      PopupManager::ShowToastQueue("", text::of(received()->boxesLeft), 1);
    Close();
  }

  std::vector<Data> lstData_;
  Rows<ITEM_common_popup_mailbox_allcheckbox_list> gridReuse_{
      this, "Anchor/list_box/ScrollView", "Prefab/ITEM_COMMON_POPUP_MAILBOX_ALLCHECKBOX_LIST"};
  Bound<widget::Label> title_{this, "Anchor/title/label"}, confirm_{this, "Anchor/btn_ok/label"};
};
const Popup<POPUP_common_popup_mailbox_allcheckbox> registered{"POPUP_common_popup_mailbox_allcheckbox"};

}  // namespace
