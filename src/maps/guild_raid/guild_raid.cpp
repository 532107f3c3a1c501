// The boss of a guild's raid: how it grows, and what it does on each of its maps.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"
#include "engine/broker.h"
#include "match/board/match_stage.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/buffs/status_marks.h"
#include "match/core/effect_script.h"
#include "match/core/room_rules.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "match/hud/ingame_hud.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/rejoin/snapshot.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using text::format;
using Place = MatchStage::Place;
using enum MAP_ABILITY_TYPE::Type;

namespace {

Routine Deferred_GC_GUILD_RAID_PLAY_INFO(ingame_main& main, P_GC_GUILD_RAID_PLAY_INFO p) {
  if (p.playerID == main.CurrentMyPlayerID && p.achieveCurrency > 0)
    main._guildRaidAchieveCurrency = p.achieveCurrency;
  co_return;
}
const MatchHandler playInfo{Deferred_GC_GUILD_RAID_PLAY_INFO};

struct RaidBoss {
  int32_t _raidBossLevel = 0;  // as far as it has been seen to grow
  // On its panel. A player who comes back into the match is told it without having seen the boss grow.
  int32_t markedLevel = 0;
  bool isPoweredUp = false;
  std::optional<P_GC_EFFECT_SCRIPT> stealing;  // the command whose marks lie on the board
};

constexpr int32_t highestLevel = Define::MAX_GUILD_RAID_BOSS_LEVEL;
constexpr const char *aura = "eff_raid3_idle", *mask = "M_1001_Boss_DrX_Mask", *poweredUp = "power_up";

bool isRaidMap(const ingame_main& main) {
  return mapAbilityOf(main) >= MAT_GUILD_RAID_RED_VEY_LAND && mapAbilityOf(main) <= MAT_GUILD_RAID_ISABEL;
}

engine::Vec3 GetBossLevelUpScale(int32_t level) {
  const float scale = level >= 1 && level <= highestLevel ? 1 + 0.1f * static_cast<float>(level) : 1;
  return {scale, scale, scale};
}

// Puts the mask or an effect on the boss, if it is not there yet. A flat model wears the mask on its body.
Place putOn(const ingame_character& boss, const std::string& name) {
  const Place& body = boss.RenderObject();
  if (!body) return {};
  if (const Place own = body->findDeep(name)) return own;
  Place holder = body->find("main_3d");
  if (!holder && name == mask) holder = body->find("main/body");
  return childFrom(holder ? *holder : *body, name, "Effect/Prefab/map/" + name);
}

void wear(const ingame_character& boss, const std::string& name, bool isOn) {
  if (isOn) putOn(boss, name);
  showPart(boss.RenderObject(), name, isOn);
}

class GuildRaid : public MatchTheme {
 public:
  void created() override;
  void restore(ingame_main&, const MatchRestored& restored) override;

 private:
  RaidBoss& state() const { return main().notes<RaidBoss>(); }
  const Player* boss() const;
  engine::Ref<ingame_character> bossPiece() const;
  void showState();
  void markLevel(int32_t level, bool hasJustGrown = false) const;
  Routine playCommand(P_GC_EFFECT_SCRIPT p);

  Routine UpdateGuildRaidBossLevelUp(int64_t playerID, int32_t bossId, int32_t level);
  Routine showBanner(std::string bossName, int32_t level) const;
  Routine moveCity(P_GC_EFFECT_SCRIPT p) const;
  void changeIdle(bool powerUp);
  void steal(const P_GC_EFFECT_SCRIPT& p) const;
  void OnEvent(const EVENT_CHARACTER_ANIMATION_EVENT& e) const;
};
const Theme<GuildRaid> registered{[](const ingame_main& main) { return IsRaidMatch() || isRaidMap(main); }};

void GuildRaid::created() {
  main().showState.listen(*this, &GuildRaid::showState);
  main().after<P_GC_EFFECT_SCRIPT>(*this, &GuildRaid::playCommand);
  main().after<P_GC_GUILD_RAID_PLAY_INFO>(*this, [this](const P_GC_GUILD_RAID_PLAY_INFO& p) {
    if (p.playerID == main().CurrentMyPlayerID && p.boosLevel > state()._raidBossLevel)
      markLevel(p.boosLevel);
  });
  if (mapAbilityOf(main()) == MAT_GUILD_RAID_EDEN_OF_THE_END)
    engine::Broker::common().received<EVENT_CHARACTER_ANIMATION_EVENT>().listen(*this, &GuildRaid::OnEvent);
}

void GuildRaid::restore(ingame_main&, const MatchRestored& restored) {
  if (isRaidMap(main()) && !restored.isDirectObserver) playClips(stage()._goMapBG, raidBackground);
}

const Player* GuildRaid::boss() const {
  for (const auto& player : main()._players)
    if (player->PlayInfo()._isGuildRaidBoss) return player.get();
  return nullptr;
}

engine::Ref<ingame_character> GuildRaid::bossPiece() const {
  return boss() ? stage().GetIngameCharacter(boss()->PlayerID()) : nullptr;
}

void GuildRaid::showState() {
  const RaidBoss known = state();
  if (known.markedLevel > 0) markLevel(known.markedLevel);
  if (const auto piece = bossPiece(); piece && known._raidBossLevel > 0)
    piece->object().setScale(GetBossLevelUpScale(known._raidBossLevel));
  if (known.isPoweredUp) changeIdle(true);
  if (known.stealing) steal(*known.stealing);
}

Routine GuildRaid::playCommand(P_GC_EFFECT_SCRIPT p) {
  using enum Define::EFFECT_SCRIPT_TYPE::Type;
  const int32_t a0 = numberOf(p, 0);
  switch (p._effectType) {
    case GUILD_RAID_BOSS_LEVEL_UP:
      if (const Player* player = main().GetPlayer(p.playerID); player && player->PlayInfo()._isGuildRaidBoss)
        co_await UpdateGuildRaidBossLevelUp(p.playerID, a0, numberOf(p, 1));
      break;
    case GUILD_RAID_MAP_BLEEDING_MOVE_MONEY:
      if (const auto alerts = stage().GetCharAlert(p.playerID))
        alerts->OnShowAlert("INGAME_ALERT_SKILL_BLEEDING", 1.0f);
      break;
    case GUILD_RAID_MAP_GET_CITY_EFFECT:
      if (const auto effects = stage().GetBlockEffect(a0);
          effects && mapAbilityOf(main()) == MAT_GUILD_RAID_EDEN_OF_THE_END)
        co_await effects->StartBuffEffect("Effect/Prefab/map/eff_raid3_portal", 0, {.useFullPath = true});
      break;
    case GUILD_RAID_MAP_23_CITY_MOVE:
      co_return co_await moveCity(p);
    case GUILD_RAID_MAP_CHANGED_IDLE_ANI:
      co_return changeIdle(a0 == 1);
    case GUILD_RAID_MAP_RUINED_LIFE_STEAL_TOLL:
      co_return steal(p);
    default:
      break;
  }
}

// --- the boss grows

void GuildRaid::markLevel(int32_t level, bool hasJustGrown) const {
  state().markedLevel = level;
  if (const Place hud = boss() ? stage().GetHUD(boss()->PlayerID()) : nullptr)
    hud->get<UIIngameHud>()->ShowGuildRaidBossLevel(level, hasJustGrown);
}

Routine GuildRaid::UpdateGuildRaidBossLevelUp(int64_t playerID, int32_t bossId, int32_t level) {
  const auto piece = stage().GetIngameCharacter(playerID);
  if (!piece) co_return;
  state().isPoweredUp = false;
  wear(*piece, aura, false);
  piece->ChangeIdleAnimation = "idle";
  piece->ActiveIdleAni(false);
  markLevel(level, true);
  util::DelayDeactiveByEffectAlive(putOn(*piece, "eff_level_up"));
  if (const GUILD_RAID_BOSS_INFO* row = tables().GetGuildRaidBossInfo(bossId)) {
    co_await showBanner(text::of(row->bossName.str()), level);
    co_await stage().PlayCharAnimation(playerID, "level_up", true);
  }
  state()._raidBossLevel = level;
  co_await engine::Tween::scale(piece->object(), GetBossLevelUpScale(level), 1);
  piece->ActiveIdleAni(true);
}

Routine GuildRaid::showBanner(std::string bossName, int32_t level) const {
  if (level < 1 || level > highestLevel) co_return;
  const Place banner = ingame_popup_manager::of(main()).AddToPanel("Prefab/INGAME_POPUP_BOSS_LEVEL_UP");
  if (!banner) co_return;
  writePart(banner, "text_title", text::of(format("boss_enforce_alert_{0}", level), bossName));
  writePart(banner, "text_prev_level", std::to_string(level - 1));
  writePart(banner, "text_current_level", std::to_string(level));
  SoundManager::PlayEffect(format("Raid_anger_level{0}", level));
  co_await util::WaitAnimation(banner, "ingame_toast_alert");
  co_await engine::seconds(1);
  if (banner) banner->destroy();
}

// --- what the boss does

Routine GuildRaid::moveCity(P_GC_EFFECT_SCRIPT p) const {
  const auto piece = stage().GetIngameCharacter(p.playerID);
  if (piece) {
    if (piece == bossPiece()) state().isPoweredUp = false;
    wear(*piece, aura, false);
    if (piece->ChangeIdleAnimation == poweredUp)
      co_await util::DelayDeactiveByEffectAlive(putOn(*piece, "eff_raid3_end"));
  }
  for (const int argument : {0, 1})
    playOnBlock(stage(), numberOf(p, argument), "eff_raid3_block", "Effect/Prefab/map/");
  co_await engine::seconds(1);
  if (!piece) co_return;
  piece->ChangeIdleAnimation = "idle";
  wear(*piece, mask, false);
  piece->PlayAniQueued("idle", engine::ClipPlayer::Queue::now);
}

void GuildRaid::changeIdle(bool powerUp) {
  const auto piece = IsRaidMatch() ? bossPiece() : nullptr;
  if (!piece) return;
  state().isPoweredUp = powerUp;
  piece->ChangeIdleAnimation = powerUp ? poweredUp : "idle";
  piece->ActiveIdleAni(false);
  piece->ActiveIdleAni(true);
  start(stage().PlayCharAnimation(piece->PlayerID, piece->ChangeIdleAnimation, true));
  wear(*piece, aura, powerUp);
}

void GuildRaid::steal(const P_GC_EFFECT_SCRIPT& p) const {
  if (mapAbilityOf(main()) != MAT_GUILD_RAID_RUINED_LIFE) return;
  const int32_t isOn = numberOf(p, 1);
  if (isOn == 1) state().stealing = p;
  if (isOn == 0) state().stealing.reset();
  EffectRuinedLifeStealToll(stage(), p.playerID, numberOf(p, 0), isOn);
}

// The boss's piece has begun another motion, and wears what fits that.
void GuildRaid::OnEvent(const EVENT_CHARACTER_ANIMATION_EVENT& e) const {
  const auto piece = bossPiece();
  if (!piece || e.IngameCharacter != piece) return;
  // A flat model does not tell when it idles again, so it keeps its aura.
  if (e.PrevAniName == poweredUp && piece->Use3D) wear(*piece, aura, false);
  if (e.CurrentAniName == "idle" || e.CurrentAniName == poweredUp) {
    for (const char* part : {mask, aura}) wear(*piece, part, piece->ChangeIdleAnimation == poweredUp);
  } else if (e.CurrentAniName == "level_up") {
    piece->ChangeIdleAnimation = "idle";
    wear(*piece, aura, false);
    if (!piece->Use3D) wear(*piece, mask, false);
  }
}

}  // namespace
