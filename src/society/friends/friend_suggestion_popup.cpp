// After a match of teams the lobby suggests the partner as a friend, once.
#include "app/friend_manager.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "lobby/start_up/popup_chain.h"
#include "match/core/friend_suggestion.h"
#include "society/friends/friendship.h"
#include "ui/kit.h"
#include "ui/pavlek_localize.h"
#include "ui/popup_types.h"

namespace {

std::optional<FriendSuggestion::Partner>& suggested() {
  return gameState<FriendSuggestion>()._requestFriends;
}

class POPUP_lobby_popup_team_friends : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const auto leave = [this] {
      suggested().reset();
      Close();
    };
    InitBack(leave);
    cancel_->clicked.set(leave, this);
    if (!suggested()) return Close();
    const auto& [partner, pin] = *suggested();
    ITEM_UserPic::at(*picture_).Refresh(partner.accountSeq, partner.mcc, pin);
    guild_->setText(partner.guildName.str());
    name_->setText(partner.nickName.str());
    level_->setText(std::to_string(tables().ExpToUserLevel(partner.exp)));
    question_->Set({partner.nickName.str()});
    ok_->clicked.set(
        [this, user = UserInfo(partner), leave] {
          friends::request(user, [self = engine::Ref<engine::Component>(this), leave] {
            if (self) leave();
          });
        },
        this);
  }

 private:
  items::Part picture_{this, "ITEM_USER_PIC"};
  Bound<widget::Label> guild_{this, "lv_name/guild_name"}, level_{this, "lv_name/lv/num"},
      name_{this, "lv_name/name"};
  Bound<PavlekLocalize> question_{this, "desc/Label"};
  Bound<widget::Button> ok_{this, "button/ok"}, cancel_{this, "button/cancel"};
};

const Popup<POPUP_lobby_popup_team_friends> registered{"POPUP_lobby_popup_team_friends"};

engine::Task<bool> TeamFriendRecommendationAsync(LobbySceneMessage&) {
  if (!suggested()) co_return false;
  co_await engine::until([] { return startUpNotes().isLoadFriend; });
  if (!suggested()) co_return false;
  const int64_t partner = suggested()->user.accountSeq;
  if (friends::whyNotAdd(partner) || FriendManager::instance().wasAsked(partner)) {
    suggested().reset();
    co_return false;
  }
  co_return offer({.popupType = PopupType::LOBBY_POPUP_TEAM_FRIENDS});
}
const StartUpStep step{StartUpOrder::RECOMMEND_TEAMMATE_TO_FRIEND, TeamFriendRecommendationAsync};

}  // namespace
