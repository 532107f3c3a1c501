// The looks of the headquarters. A guild owns the first one from the beginning; each other is opened by a
// mission of its members. Skins of a group are steps of one look.
#pragma once

#include "missions/board/mission_manager.h"

struct GUILD_SKIN_INFO;

struct GuildSkinGroup {
  int32_t group = 0;
  int32_t index = 0;                              // of the group in its list
  std::vector<const GUILD_SKIN_INFO*> _lst = {};  // never empty

  bool hasSkin() const;  // any of them
  bool isEquip() const;
  bool hasNew() const;  // the reward of a skin's mission can be taken
};

std::vector<GuildSkinGroup> guildSkinGroups();

bool ownsGuildSkin(int32_t id);
bool isGuildSkinEquipped(int32_t id);
MissionManager::Mission guildSkinMission(int32_t id);  // none for the first
bool isGuildSkinRewarded(const MissionInfo& mission);
bool hasGuildSkinReward(const GUILD_SKIN_INFO& skin);
