// Small popups that announce one item. That of a crafting bonus (MAKE_ITEM_BONUS_REWARD_INFO) takes the
// REWARD_ITEM_INFO itself.
#pragma once

#include "data/records/item_base.h"
#include "items/icons/item_parts.h"
#include "ui/popup_base.h"

struct RewardAlertArg {
  REWARD_ITEM_INFO reward;
  // A key or a text, for the count, or for the name of a character or a skill card. Empty: name and count, but
  // nothing for a character.
  std::string countFormat = {};
  bool isBonus = false;
};

// Popup type COMPLETE_REWARD_INFO. The request's `okAction` runs once, however it is left.
class POPUP_complete_popup_reward_alert : public PopupWith<RewardAlertArg> {
 public:
  enum class Guide { Complete, EditionCard, TransformCard };

  void OnInitialized() override;
  // Shows or hides this label, and does the opposite with the other two.
  void SelectGuildLabel(Guide state, bool flag);
  void TitleTextOff() { goRewardTitle_->setActive(false); }
  void SetTileText(std::string_view titleName) { title_->setText(titleName); }
  void ShowRPSRewardEffect();

 private:
  void OnButton_btn_ok();

  using Part = items::Part;
  Part icon_{this, "PI_ALLTYPE"}, goRewardTitle_{this, "complete_reward"},
      goBonusRewardTitle_{this, "complete_bonus"};
  Part mailGuide_{this, "Label"}, editionGuide_{this, "Label_edition"},
      transformGuide_{this, "Label_transform"};
  Bound<widget::Label> lblItemCount_{this, "Label_reward"}, title_{this, "complete_reward/text_complete"};
};

// The argument of popup type COMPLETE_GOODS_INFO.
struct GoodsArgData {
  int32_t _goods_item_info_id = 0;
  int64_t _goods_exp = 0;
  bool _show_change_scene_btn = false;
};
