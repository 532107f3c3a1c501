// Somebody who stands in the guild's headquarters: a member, or a boss of the raid. At first only a plain
// figure is shown; the map loads as many characters as the device can draw.
#pragma once

#include <optional>

#include "data/records/web_guild.h"
#include "engine/clip.h"
#include "ui/bound.h"

struct GUILD_RAID_BOSS_INFO;

// Template "Prefab/Agit/AGIT_PLAYER".
class AgitPlayer : public engine::Component {
 public:
  enum class STATE { DUMMY, LOADED, RAID };  // RAID: a boss whose model is not loaded yet

  static constexpr engine::Vec3 outOfSight{3000, 0, 0};
  static AgitPlayer& Create(engine::Object& parent);  // makes the figure at `outOfSight`
  void Initialize(const GuildUserInfo& info);
  void Initialize(const GUILD_RAID_BOSS_INFO& info, bool isPreboss);

  void LoadModel();
  void putBefore(float y);  // figures further down on the map cover those behind them
  void PlayChatAni();       // turns around and hops
  engine::Routine Co_PlayAni(std::string ani);

  bool isMember() const { return _guildUserInfo.has_value(); }
  bool is(int64_t accountSeq) const { return isMember() && _guildUserInfo->account_seq == accountSeq; }

  STATE _state = STATE::DUMMY;
  std::optional<GuildUserInfo> _guildUserInfo;          // of a member
  const GUILD_RAID_BOSS_INFO* _raidBossInfo = nullptr;  // of a boss
  bool _isPreboss = false;                              // the boss belongs to the previous raid

 private:
  void show(const std::string& path);
  void loadBoss();
  void Flip();
  engine::Routine Co_PlayChatAni();

  Bound<engine::Object> pivotDummyPrivate_{this, "pivotDummy/PRIVATE"},
      pivotCharacter_{this, "pivotCharacter"};
  engine::Ref<engine::Object> goCharacter_;
  engine::Ref<engine::ClipPlayer> aniCharacter_;
  std::string idle_;
  float y_ = 0;
};
