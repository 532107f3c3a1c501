// The host's choice of whom to invite to a seat: a friend, or a member of the guild.
#pragma once

#include "data/records/kinds.h"
#include "data/records/web_user.h"
#include "ui/back_button.h"
#include "ui/rows.h"
#include "ui/tabs.h"

class GUIRoomInvite;

struct Invitee {
  UserInfo user;
  bool isMember = false;  // listed by the guild
};

class ITEM_room_invite_friends_list : public ListRow<Invitee> {
 public:
  void Show(const Invitee& one) override;
  void update() override;

 private:
  engine::Ref<GUIRoomInvite> guiRoomInvite_;
  Bound<engine::Object> userPic_{this, "PI_IMG"}, goOn_{this, "frame_on"}, goOff_{this, "frame_off"};
  Bound<widget::Label> lblName_{this, "name"}, lblLevel_{this, "Lv/Label"}, lblGuildName_{this, "guild_name"};
  Bound<engine::Object> goBtnInvite_{this, "frame_on/btn_invite"}, inviteOffline_{this, "frame_off/btn_off"};
  Bound<engine::Object> goBtnWait_{this, "frame_on/btn_wait"};
  Bound<widget::Label> lblWaitTime_{this, "frame_on/btn_wait/label"};
};

class GUIRoomInvite : public engine::Component {
 public:
  void Initialize(PlayKind playType);
  void Show();
  void Hide();

  void invite(Invitee one);
  int64_t coolDown(int64_t account) const;  // seconds until they may be invited again; below 1: now

  void destroyed() override { BackButtonController::Remove(backButtonEvent_); }

 private:
  enum class STATE { FRIEND, GUILD };

  bool isGuildRoom() const;
  Refusal whyNotInvite(const Invitee& one) const;
  void load(STATE tab);
  void loaded(STATE tab, bool hasCome);
  void RefreshFriend();
  void RefreshGuild();
  engine::Routine vanish();

  int32_t playType_ = 0;
  bool isOpen_ = false;
  std::set<STATE> loaded_;
  std::map<int64_t, int64_t> dicLastInviteTime_;  // by account
  BackButtonController::Item backButtonEvent_;

  Tabs<STATE> tabs_{
      this, {{STATE::FRIEND, "tab/tab1", "ScrollViewFriend"}, {STATE::GUILD, "tab/tab2", "ScrollViewGuild"}}};
  Rows<ITEM_room_invite_friends_list> friends_{this, "ScrollViewFriend", "Prefab/ROOM_INVITE_FRIENDS_LIST",
                                               "noneFriend"};
  Rows<ITEM_room_invite_friends_list> members_{this, "ScrollViewGuild", "Prefab/ROOM_INVITE_FRIENDS_LIST",
                                               "noneGuild"};
  Bound<engine::Object> goNoneFriend_{this, "noneFriend"}, goNoneGuild_{this, "noneGuild"};
  Bound<engine::Object> goTitleFriend_{this, "title"}, goTitleGuild_{this, "title_guild"};
  Bound<engine::Object> close_{this, "btn_close"};
};
