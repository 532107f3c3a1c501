#include "items/info/reward_alerts.h"

#include "app/game_global.h"
#include "app/late_taps.h"
#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/info_parts.h"
#include "items/item_info.h"
#include "text/item_face.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/make.h"

using enum Define::ITEM_TYPE::Type;
using Alert = POPUP_complete_popup_reward_alert;

namespace {

// A ticket for one character is announced as that character.
REWARD_ITEM_INFO announced(const REWARD_ITEM_INFO& reward) {
  const auto* ticket = reward.reward_ItemType == ITEM_TYPE_CHARACTER_TICKET
                           ? ticketForOneCharacter(reward.reward_iteminfoID)
                           : nullptr;
  if (!ticket) return reward;
  return {ITEM_TYPE_CHARACTER, ticket->itemCharacterID, ticket->itemCharacterGrade, {}, {}};
}

std::string nameOf(const REWARD_ITEM_INFO& reward) {
  if (reward.reward_ItemType == ITEM_TYPE_CHARACTER) {
    const auto* row = tables()._itemCharacterMap.find(reward.reward_iteminfoID);
    return row ? text::of(row->nameIndex.view()) : "";
  }
  const auto* row = tables()._itemSkillCardMap.find(reward.reward_iteminfoID);
  return row ? text::of(row->nameStrID.view()) : "";
}

std::string countText(const REWARD_ITEM_INFO& reward, const std::string& format) {
  const int32_t type = reward.reward_ItemType;
  const int64_t value = reward.reward_iteminfo_value;
  if (!format.empty()) {
    const std::string pattern = strings().GetString(format);
    if (type == ITEM_TYPE_CHARACTER || type == ITEM_TYPE_SKILLCARD)
      return text::format(pattern, nameOf(reward));
    return text::format(pattern, amountText(type, value));
  }
  if (type == ITEM_TYPE_CHARACTER) return "";
  return type == ITEM_TYPE_DICE_DUST ? text::of("shop_0337", value)
                                     : strings().GetItemCountString(reward, false);
}

class POPUP_complete_popup_continue_bonus : public PopupWith<REWARD_ITEM_INFO> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    backButtonEvent_ = BackButtonController::Keep(*this, [] {});  // the back key does nothing
    items::onTap(*close_, *this, [this] { Close(); });
    items::onTap(*btnView_, *this, [this] { util::OnPackageOrItemGetInfo(arg()); });
    auto& icon = ITEM_alltype_icon::at(*icon_);
    icon.Initialize(arg());
    icon.OffBtnView();
    btnView_->setActive(util::IsPackage(arg()) != util::PACKAGE_TYPE::NONE);
    uiLabelBonusRewardName_->setText(strings().GetItemCountString(arg(), false));
  }

 private:
  items::Part close_{this, "btn_close"}, btnView_{this, "background/item/btn_view"},
      icon_{this, "background/item/PI_ALLTYPE"};
  Bound<widget::Label> uiLabelBonusRewardName_{this, "background/item/info_name/Label"};
};

class POPUP_complete_popup_goods_alert_info : public PopupWith<GoodsArgData> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    go_btn_move_->setActive(arg()._show_change_scene_btn);
    items::onTap(*go_btn_move_, *this, [] { items::leaveFor(GameGlobal::SCENE::SCENE_GOODS); });
    const auto goods = items::goodsToShow(arg()._goods_item_info_id, arg()._goods_exp);
    if (!goods) return;
    ITEM_GoodsBasic::at(*item_).Initialize(goods, false);
    lblMaxInfo_->setText(
        strings().GetGoodsMaxInfo(goods->_id(), goods->_level(), goods->_transcendGrade(), false));
  }

 private:
  items::Part item_{this, "item/PI_ITEM"}, go_btn_move_{this, "btn_move"};
  Bound<widget::Label> lblMaxInfo_{this, "label_max_info"};
};

const Popup<Alert> reward{"POPUP_complete_popup_reward_alert"};
const Popup<POPUP_complete_popup_continue_bonus> bonus{"POPUP_complete_popup_continue_bonus"};
const Popup<POPUP_complete_popup_goods_alert_info> goods{"POPUP_complete_popup_goods_alert_info"};

}  // namespace

void Alert::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&Alert::OnButton_btn_ok, "btn_ok");
  SelectGuildLabel(Guide::Complete, true);
  goRewardTitle_->setActive(!arg().isBonus);
  goBonusRewardTitle_->setActive(arg().isBonus);
  const REWARD_ITEM_INFO shown = announced(arg().reward);
  ITEM_alltype_icon::at(*icon_).Initialize(shown);
  lblItemCount_->setText(countText(shown, arg().countFormat));
  // Most come after an animation. A tap that was meant for the page would close them unread.
  engine::startFree(letTapsPass(), "letTapsPass");
}

void Alert::SelectGuildLabel(Guide state, bool flag) {
  mailGuide_->setActive((state == Guide::Complete) == flag);
  editionGuide_->setActive((state == Guide::EditionCard) == flag);
  transformGuide_->setActive((state == Guide::TransformCard) == flag);
}

void Alert::ShowRPSRewardEffect() {
  auto effect = object().find("eff_Victory_Reward");
  if (!effect) effect = widget::addTemplate(object(), "Effect/Prefab/ui_effect/eff_Victory_Reward");
  if (!effect) return;
  effect->setLayer(object().layer(), true);
  util::DelayDeactiveByEffectAlive(effect, {}, true);
}

void Alert::OnButton_btn_ok() {
  const engine::Ref<Alert> self = this;
  if (const auto action = std::exchange(_PopupInfo.okAction, {})) action();
  if (self) Close();
}
