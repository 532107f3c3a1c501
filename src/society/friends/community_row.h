// A player in the friends' window, with what can be done about them.
#pragma once

#include "items/icons/user_widgets.h"
#include "ui/rows.h"
#include "widgets/button.h"
#include "widgets/grid.h"

struct CommunityEntry {
  enum class State { FRIEND, RECOMMEND, WAIT_FOR_ACCEPT_ME, SEARCH_RESULT };
  // Whether somebody who was found can be named as the one who brought the player into the game.
  enum class Recommender { hidden, possible, impossible };

  UserInfo user;
  State state = State::FRIEND;
  Recommender recommender = Recommender::hidden;
};

class ITEM_common_popup_community_list : public ListRow<CommunityEntry> {
 public:
  void Show(const CommunityEntry& entry) override;
  void playGift();  // points were sent or received

  Bound<widget::Button> add{this, "btns/btn_add"}, remove{this, "btns/btn_del"},
      sendGp{this, "btns/btn_send_gp"}, sendBeforeReceiving{this, "btns/btn_send_receive_gp"},
      receiveGp{this, "btns/btn_receive_gp"}, recommend{this, "btns/btn_add_recommend"},
      recommendInactive{this, "btns/btn_add_recommend_inactive"};

 private:
  void SetName(const UserInfo& user);
  engine::Routine CoGpTimer();
  void showGpButtons();

  Bound<widget::Label> lblLevel_{this, "lv_name/lv/num"}, lblNickName_{this, "lv_name/name"},
      lblGuildName_{this, "guild_name"}, lblLastConnectedTime_{this, "connect_time/Label"},
      lblGpTime_{this, "btns/btn_send_gp/time/time"}, addLabel_{this, "btns/btn_add/label"},
      removeLabel_{this, "btns/btn_del/label"};
  items::Part itemUserPic_{this, "PI_IMG"}, goLastConnectedTime_{this, "connect_time"},
      goSendGpRemainedTime_{this, "btns/btn_send_gp/time"}, sendLabel_{this, "btns/btn_send_gp/label"},
      goEff_use_gift_{this, "eff_use_gift"};
  Bound<widget::Grid> gridBtn_{this, "btns"};
  std::optional<engine::Vec3> guildPlace_;  // beside the last connection, which only friends show
};
