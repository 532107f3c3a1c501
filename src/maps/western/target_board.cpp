#include "maps/western/target_board.h"

#include "core/sound_manager.h"
#include "data/records/rows_theme_ability.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "engine/particles.h"
#include "engine/random.h"
#include "maps/shared/map_digits.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "ui/awaited_motions.h"

using engine::Routine;
using Place = MatchStage::Place;

namespace {

const engine::ComponentClass<UIWesternMark> registered{"UIWesternMark"};

const WesternSettings& settings() { return util::LoadSo<GlobalSo>().Western; }

// Gives all paint of the effect one of the colours.
void OnChangeParticleColor(engine::Object& effect) {
  const auto& colors = settings().HitColors;
  if (colors.empty()) return;
  const engine::Color color = colors[engine::random::range(0, static_cast<int>(colors.size()))];
  for (size_t i = 0; i < effect.childCount(); ++i)
    if (const auto paint = effect.child(i).get<engine::ParticleSystem>()) paint->startColor = color;
}

engine::Pending splash(const Place& effect) {
  effect->setActive(false);
  OnChangeParticleColor(*effect);
  return util::DelayDeactiveByEffectAlive(effect);
}

}  // namespace

const char* nameOfMark(int32_t type) {
  constexpr std::array names{"head", "left_arm", "right_arm", "heart", "body"};
  return names.at(type - Define::WESTERN_MARK_TYPES::HEAD);
}

const ingame_main& UIWesternMark::main() const { return stage_->main(); }

Place UIWesternMark::markOf(int32_t type) const {
  return object().find(std::string("marks/") + nameOfMark(type));
}

void UIWesternMark::Initialize(MatchStage& stage) {
  stage_ = stage;
  showMarks();
  showTurn();
}

void UIWesternMark::showMarks() const {
  constexpr int32_t highestLevel = 3;
  const WesternModel& model = main().state<WesternModel>();
  const WesternRows rows(main());
  const bool isLocked = !model._isEquipWeaponEnable;
  for (const auto& [type, info] : model.Marks(rows)) {
    const Place mark = markOf(type);
    const WESTERN_MARK_DATA* row = isLocked ? nullptr : rows.realMark(info.GetCurrentId());
    mark->find("scope")->get<engine::SpriteRenderer>()->setPicture(
        "western/mark_" + (row ? std::to_string(std::clamp(row->level, 1, highestLevel)) : "disable"));
    showPart(mark, "unavailable", info.remainCount > 0 && !isLocked);
    showPart(mark, "scope_dim", isLocked);
    showPart(mark, "grid", info.remainCount < 1 && !isLocked && info.scopeNumber > 0);
    showTwoDigits(*mark->find("grid"), info.scopeNumber);
  }
}

void UIWesternMark::showTurn() {
  const int64_t playerID = main()._currentTurnUserId;
  showPart(object(), "marks", main().IsLocalPlayer(playerID));
  const bool attacks = !main().IsOnMySide(playerID);
  if (playerID == -1 || std::exchange(isAttacking_, attacks) == attacks) return;
  playClips(object(),
            attacks ? "INGAME_WESTERN_TARGET_IDLE_TO_ATTACK" : "INGAME_WESTERN_TARGET_ATTACK_TO_IDLE");
}

// --- shots

Routine UIWesternMark::shoot(int64_t shooter, int32_t diceSum, bool isHit) {
  if (main().IsLocalPlayer(shooter)) co_return co_await HitMarkAsync(diceSum);
  if (main().IsOnMySide(shooter) || !isHit) co_return;
  const engine::Pending paint = splash(object().find("eff_paint_bursting"));
  co_await PlayCountAttackHitAnimationAsync();
  co_await paint;
}

Routine UIWesternMark::HitMarkAsync(int32_t diceSum) {
  const WesternModel& model = main().state<WesternModel>();
  if (!model._isEquipWeaponEnable) co_return;
  bool isAnyHit = false, isRealHit = false;
  for (const auto& [type, info] : model._marks) {
    if (info.scopeNumber != diceSum) continue;
    isAnyHit = true;
    isRealHit = isRealHit || WesternRows(main()).realMark(info.GetCurrentId());
    splash(markOf(type)->find("eff_western_hit"));
  }
  if (isRealHit) start(PlayShotAnimationAsync());
  if (isAnyHit)
    co_await engine::seconds(1);
  else
    OnPlayAnimationAsync("INGAME_WESTERN_TARGET_MISS");
}

Routine UIWesternMark::counterAttack(int64_t playerID) {
  if (!main().IsOnMySide(playerID)) {
    const engine::Pending shot = start(PlayShotAnimationAsync());
    co_await OnPlayAnimationAsync("INGAME_WESTERN_TARGET_COUNTER_ATTACK_ENEMY");
    co_return co_await shot;
  }
  co_await OnPlayAnimationAsync("INGAME_WESTERN_TARGET_IDLE_TO_ATTACK");
  if (main().IsLocalPlayer(playerID)) {
    const engine::Pending shake = start(PlayCountAttackHitAnimationAsync());
    co_await OnPlayAnimationAsync("INGAME_WESTERN_TARGET_COUNTER_ATTACK");
    co_await shake;
  }
  co_await OnPlayAnimationAsync("INGAME_WESTERN_TARGET_ATTACK_TO_IDLE");
}

engine::Pending UIWesternMark::OnPlayAnimationAsync(std::string_view aniName) const {
  for (const char* effect : {"eff_paint_bursting", "eff_shoot", "eff_paint"})
    showPart(object(), effect, false);
  OnChangeParticleColor(*object().findDeep("eff_paint"));
  return util::WaitAnimation(object(), aniName);
}

Routine UIWesternMark::PlayShotAnimationAsync() const {
  SoundManager::PlayEffect("fx_western_shot");
  const auto& camera = stage_->_cameraControl->MainCamera();
  if (!settings().IsAnimation || !camera) co_return;
  co_await engine::Tween::punch(camera->object(), settings().ShotFx.Bounds, settings().ShotFx.Duration);
}

Routine UIWesternMark::PlayCountAttackHitAnimationAsync() const {
  const auto& camera = stage_->_cameraControl->MainCamera();
  if (!settings().IsAnimation || !camera) co_return;
  const WesternSettings::Shake& shake = settings().CountAttackFx;
  co_await engine::Tween::shake(camera->object(), shake.Strength, shake.Duration, shake.Vibrato,
                                shake.Randomness);
}
