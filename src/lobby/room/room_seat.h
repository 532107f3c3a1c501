// One seat of the waiting room: empty, taken or locked.
#pragma once

#include "app/game_user.h"
#include "ui/bound.h"

class ITEM_room_user_list : public engine::Component {
 public:
  void Initialize(std::function<void()> invite);  // none where this player can't invite anybody
  void SetLock();
  // Null for an empty seat. A user whose record has not come yet takes the seat without a name or picture.
  void SetGameUser(const GameUser* user, bool isHost);

 private:
  void SetGameUser(const USER_INFO& user);
  void SetUserEquipInfo(const USER_EQUIP_INFO& equip);

  Bound<engine::Object> goInvite_{this, "invite"}, goInvited_{this, "invited"}, goLock_{this, "lock"};
  Bound<engine::Object> button_{this, "invite/btn_friend"}, waiting_{this, "invite/waiting"};
  Bound<engine::Object> goFriendInvite_{this, "invite/label"}, goGuildInvite_{this, "invite/label_guild"};
  Bound<engine::Object> goRoomManager_{this, "invited/room_manager"};
  Bound<engine::Object> goHiddenCardIcon_{this, "invited/background/ico_change_hidden"};
  Bound<widget::Texture> texImg_{this, "invited/background/char_box/char_00"};
  Bound<widget::Label> lblLevel_{this, "invited/lv_name/lv_num"}, lblName_{this, "invited/lv_name/name"};
  Bound<widget::Label> lblGuildName_{this, "invited/lv_name/GuildName"};
};
