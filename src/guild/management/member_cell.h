// How the lists of a guild's members and its board show one: picture, level, name, grade, and whether they
// are online or when they were last.
#pragma once

#include "data/records/web_guild.h"
#include "items/icons/user_widgets.h"

class MemberCell {
 public:
  explicit MemberCell(engine::Component* row) : row_(row) {}
  void show(const GuildUserInfo& member, bool showsPresence = true) const;
  // Sets what a tap on the picture does. Without it the tap opens the member's profile.
  void onTap(std::function<void(int64_t accountSeq)> action) const;

 private:
  ITEM_UserPic& picture() const { return items::placed<ITEM_UserPic>(*itemUserPic_, "Prefab/ITEM_USER_PIC"); }

  engine::Component* row_;
  items::Part itemUserPic_{row_, "PI_IMG"}, goMaster_{row_, "lv_name/ico_master"},
      goAdmin_{row_, "lv_name/ico_admin"}, goOn_{row_, "label_time_on", mayBeMissing};
  Bound<widget::Label> lblLevel_{row_, "lv_name/lv/num"}, lblNickName_{row_, "lv_name/name"},
      lblTime_{row_, "label_time", mayBeMissing};
};
