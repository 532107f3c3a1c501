// Which of the player's four teams fights which boss.
#pragma once

#include "items/icons/item_parts.h"

struct GUILD_RAID_BOSS_INFO;

// A boss that has come is no shadow in later raids.
void noteRaidBoss(const GUILD_RAID_BOSS_INFO& boss);

class GuildRaidPresetSlot : public engine::Component {
 public:
  std::function<void(int32_t number)> openTeam;  // called with the number of a team that is incomplete

  void Init(const GUILD_RAID_BOSS_INFO& boss);

 private:
  void showTeams();
  engine::Routine choose(int32_t number);

  Bound<widget::Label> name_{this, "boss_info/name/lblName"};
  Bound<widget::Texture> picture_{this, "boss_info/sprite_bg/boss_img"};
  BoundList<engine::Object> arrSelectBtn_{this, "preset/btn_preset_{1..4}"};
  const GUILD_RAID_BOSS_INFO* bossInfo_ = nullptr;
};

class GUIGuildRaidItemPreset : public engine::Component {
 public:
  std::function<void(int32_t number)> openTeam;

  void ShowRaidPreset();

 private:
  BoundList<engine::Object> arrBossPreset_{this, "grid/RaidSlot_0{1..4}"};
};
