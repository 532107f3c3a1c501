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

  // Set by the tournaments. Until then nothing is held back.
  std::function<bool()> IsPresetLockTime;  // team tag presets can't be changed now
  // This item is in a tournament.
  std::function<bool(TournamentItem::EItem, int64_t seq)> TournamentItemBanLock;
};
