/*
 * Animates the figure of Dr. X and the alert of his buff. The presenter has to call Initialize
 * first, as the later calls need the body, the stage and the season. Moods and raids play on the
 * body itself, whereas the alerts live in the user interface, are kept by name for reuse and are
 * moved along with him each frame. A change of buff runs as a routine that a newer change
 * replaces.
 */
#include "maps/drx/drx_boss.h"

#include "data/records/effect_types.h"
#include "engine/assets.h"
#include "maps/drx/drx_model.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/hud/buff_line.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "widgets/measure.h"

using engine::Routine;

namespace {

const engine::ComponentClass<ingame_char_drx> registered{"ingame_char_drx"};

}  // namespace

void ingame_char_drx::Initialize(MatchStage& stage, int32_t season, const Place& goTargetEffect) {
  stage_ = stage;
  season_ = season;
  body_ = object().find("main_3d");
  goTargetEffect_ = goTargetEffect;
}

void ingame_char_drx::PlayRageStepAnimation(int32_t curRageStep) const {
  const int32_t mood = moodOf(season_, curRageStep);
  // These four moods have an effect of their own, and at most one is left visible. Mood 3 shows
  // eff_1005_idle_03 with the clip 1005_Idle_03; mood 0 hides all four and plays "idle".
  for (const int32_t loud : {2, 3, 5, 6})
    showPart(body_, text::format("eff_1005_idle_0{0}", loud), loud == mood);
  playClips(body_, mood == 0 ? "idle" : text::format("1005_Idle_0{0}", mood));
}

// The jump happens between the two clips, when the warp has opened. Without a mount he stays where
// he is, but both clips still play.
Routine ingame_char_drx::CoMoveToBlock(Place mount) const {
  co_await util::WaitAnimation(body_, "warp_open");
  // Dr. X stands in front of the pieces.
  if (mount) object().setWorldPosition(mount->worldPosition() + engine::Vec3(0, 0, -5));
  co_await util::WaitAnimation(body_, "warp_close");
}

Routine ingame_char_drx::ReturnPosition(int32_t curRageStep) const {
  co_await util::WaitAnimation(body_, "warp_open");
  // The zero position is relative to his parent, which puts him back home from whichever block he
  // raided.
  object().setPosition({});
  co_await util::WaitAnimation(body_, "warp_close");
  PlayRageStepAnimation(curRageStep);
}

engine::Pending ingame_char_drx::CoActiveTargetEffect() const {
  return util::DelayDeactiveByEffectAlive(goTargetEffect_, {}, true);
}

// --- his buff

ingame_char_drx::Place ingame_char_drx::showAlert(const std::string& name) {
  // A reference into the map, so the new object is stored under its name and found again at the
  // next call.
  Place& known = alerts_[name];
  if (!known)
    known = engine::assets::instantiate("Prefab/" + name,
                                        stage_->_uiRoot->find("Anchor/Panel/alert_mount").get());
  known->setActive(true);
  return known;
}

void ingame_char_drx::showBuff(const BUFF_INFO& buff) { restart(changeBuff(buff), "buff"); }

Routine ingame_char_drx::changeBuff(BUFF_INFO buff) {
  // Emptied together with the type before the wait, so a restart in the middle can't break the
  // same alert twice.
  const Place last = std::exchange(curAlert_, {});
  // The breaking is played only if the type differs and an alert was up; the same type told again
  // just refreshes the text.
  if (std::exchange(shownBuffType_, buff.buffType) != buff.buffType && last) {
    playClips(last, "ingame_alert_out");
    co_await util::WaitAnimation(showAlert(last->name() + "_DESTROY"), "ingame_alert_skill_destroy");
  }
  // Also clears away the breaking alert that was just played, so one alert at most remains.
  for (const auto& [name, shown] : alerts_) shown->setActive(false);
  const bool isBuff = buff.buffEffectType == BUFF_EFFECT_TYPE::BET_BUFF;
  if (buff.buffType == BUFF_TYPE::BFT_NONE ||
      (!isBuff && buff.buffEffectType != BUFF_EFFECT_TYPE::BET_DEBUFF))
    co_return;
  const std::string name = BuffLine::alertOf(isBuff);
  curAlert_ = showAlert(name);
  // The name is read again at the next change to find the matching "_DESTROY" prefab, so it must
  // be exactly this one.
  curAlert_->setName(name);
  writePart(curAlert_, "skill_name", text::of(buff.buffName.str()));
  showTurns(stage_->main().state<DrXModel>().buff);  // a turn may have passed meanwhile
  playClips(curAlert_, "ingame_alert_in");
}

void ingame_char_drx::showTurns(const BUFF_INFO& buff) const {
  writePart(curAlert_, "skill_turn", BuffLine::turnsOf(buff));
}

// Runs late in the frame, so the alerts follow the place he has reached in it. Hidden ones are
// skipped until they are shown again.
void ingame_char_drx::lateUpdate() {
  constexpr float belowFeet = 0.1f;
  for (const auto& [name, shown] : alerts_) {
    if (!shown || !shown->active()) continue;
    const engine::Vec3 spot = widget::seenFrom(object().worldPosition(), object(), *shown);
    shown->setWorldPosition({spot.x, spot.y - belowFeet, 0});
    if (const auto body = shown->find("main"))
      body->setPosition({});  // not over his head, where his gauge is
  }
}

// The alerts hang under the stage's interface and not under him, so they would stay behind if he
// didn't remove them.
void ingame_char_drx::destroyed() {
  for (const auto& [name, shown] : alerts_)
    if (shown) shown->destroy();
}
