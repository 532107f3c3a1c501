/*
 * Registers a popup that shows a nickname together with the reward and level limit from
 * _recommend_info, then asks for confirmation. The name and the account number come in through
 * RecommenderArg. OK leaves the name in friendship(), sends the account number and closes; cancel
 * only closes.
 */
#include "society/friends/recommender_popup.h"

#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "society/friends/friendship.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "widgets/texture.h"

namespace {

class POPUP_common_popup_recommender_reward : public PopupWith<RecommenderArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_cancel");
    // The tables must already hold _recommend_info when this popup opens.
    const RECOMMEND_INFO& terms = *tables()._recommend_info;
    const REWARD_ITEM_INFO& reward = terms.rewardItemInfo;
    icon_->setPath(
        StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
    count_->setText(strings().GetItemCountString(reward, false));
    guide_->setText(text::of("RECOMMEND_GUIDE_2", terms.limit_level));
    name_->setText(arg()._nick_name);
    ok_->clicked.set(*this, &POPUP_common_popup_recommender_reward::OnButton_btn_register);
  }

 private:
  void OnButton_btn_register() {
    // The request carries only the account number, so the name is left in the shared state before
    // it is sent.
    friendship().Recommender_nick_name = arg()._nick_name;
    NetworkProcess::Send_CG_RECOMMEND_USER(arg()._account_seq);
    Close();
  }

  Bound<widget::Texture> icon_{this, "Anchor/icon_frame/ico_ticket"};
  Bound<widget::Label> count_{this, "Anchor/icon_frame/count/Label"}, guide_{this, "Anchor/set_nick/label"},
      name_{this, "Anchor/name"};
  Bound<widget::Button> ok_{this, "Anchor/btn_ok"};
};

const Popup<POPUP_common_popup_recommender_reward> registered{"POPUP_common_popup_recommender_reward"};

}  // namespace
