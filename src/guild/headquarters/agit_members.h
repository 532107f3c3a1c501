// The members of the player's guild in the orders of the headquarters: by this week's points, and by what
// they have done in the raid.
#pragma once

#include <vector>

#include "data/records/web_guild.h"

struct AgitMembers {
  std::vector<GuildUserInfo> _lstGuildUserInfo;         // members who have points of this week come first
  std::vector<GuildUserInfo> _lstRanker, _lstUnRanker;  // the best three of those; all others
  std::vector<GuildUserInfo> _lstRaidRanker, _lstRaidOther;  // the raid's best three; all others who fought

  int GetRank(int64_t accountSeq) const;  // 1 for the week's best; 0 for who is none of the three
  void arrange();                         // from the guild's members, as they are known now
  void arrangeRaid(const std::vector<GuildRaidContributionInfo>& contributions);
};
