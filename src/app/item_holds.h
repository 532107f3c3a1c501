// What tournaments and guild raids hold back of the player's items.
#pragma once

#include "data/records/mode_presets.h"
#include "data/records/team_tag_records.h"
#include "data/records/user_equip.h"

struct ItemHolds {
  std::vector<USER_GUILD_RAID_EQUIP_INFO> UserGuildRaidEquipInfo;  // by slot

  // --- the team tag tournament
  std::optional<USER_TOURNAMENT_EQUIP_INFO> _teamTagEquipInfo;
  TEAM_TAG_USER_INFO _teamTagUserInfo;
  TEAM_TAG_TOURNAMENT_GROUP_INFO _teamTagGroupInfo;

  // Answered by the tournaments themselves; empty while there are none.
  std::function<bool()> IsPresetLockTime;                                         // of team tag presets
  std::function<bool(TournamentItem::EItem, int64_t seq)> TournamentItemBanLock;  // of all others
};
