// A member of the guild with the points of the week's matches or of the raid.
#pragma once

#include "data/records/web_guild.h"
#include "ui/rows.h"
#include "widgets/label.h"

struct RankedMember {
  GuildUserInfo member;
  bool isRaid = false;
};

// Template "Prefab/GUI/Guild/GUILD_MEMBER_RANGKING_LIST".
class ITEM_guild_member_ranking_list : public ListRow<RankedMember> {
 public:
  void Show(const RankedMember& one) override;

 private:
  Bound<widget::Label> lblNickName_{this, "info/nick"}, lblPoint_{this, "info/point"};
  Bound<engine::Object> week_{this, "info/guild_p_icon"}, raid_{this, "info/guild_raid_icon"};
};
