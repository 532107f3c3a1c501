// How every list of guild members shows one: picture, level, name, grade and when they were last there.
#pragma once

#include "data/records/web_guild.h"
#include "items/icons/user_widgets.h"

class MemberCell {
 public:
  explicit MemberCell(engine::Component* row) : row_(row) {}
  void show(const GuildUserInfo& member, bool showsLastTime = true) const;
  // In place of the profile, which a tap on the picture opens.
  void onTap(std::function<void(int64_t accountSeq)> action) const;

 private:
  ITEM_UserPic& picture() const { return items::placed<ITEM_UserPic>(*_itemUserPic, "Prefab/ITEM_USER_PIC"); }

  engine::Component* row_;
  items::Part _itemUserPic{row_, "PI_IMG"}, _goMaster{row_, "lv_name/ico_master"},
      _goAdmin{row_, "lv_name/ico_admin"}, _goOn{row_, "label_time_on", mayBeMissing};
  Bound<widget::Label> _lblLevel{row_, "lv_name/lv/num"}, _lblNickName{row_, "lv_name/name"},
      _lblTime{row_, "label_time", mayBeMissing};
};
