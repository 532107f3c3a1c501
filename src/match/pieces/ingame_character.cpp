/*
 * Moves one piece over the board and plays the clips of its model. `Initialize` caches the clip
 * players, `update` carries the piece to its destination, and routines play clips and wait for
 * their end. Idling is an endless routine that the play routines stop and, if asked, start again;
 * `plays_` settles which of several overlapping ones may do that. `Use3D` chooses both the clip
 * player and the way clips are named. Changing the model has a fixed order: `dropModel`, put in
 * the new one, `Initialize`, `idleAgain`.
 */
#include "match/pieces/ingame_character.h"

#include "engine/broker.h"
#include "engine/material.h"
#include "engine/random.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "match/pieces/character_model.h"
#include "ui/awaited_motions.h"
#include "ui/item_models.h"
#include "ui/template_parts.h"

using engine::ClipPlayer;
using engine::Pending;
using engine::Routine;
using engine::Vec3;

namespace {

const engine::ComponentClass<ingame_character> registered{"ingame_character"};

}  // namespace

void ingame_character::Initialize() {
  renderObject_ = object().find(pieceBody);
  charAnimation_ = renderObject_ ? renderObject_->get<ClipPlayer>() : nullptr;
  const auto solid = renderObject_ ? renderObject_->find("main_3d") : nullptr;
  char3DAnimation_ = solid ? solid->get<ClipPlayer>() : nullptr;
  char3DIdleAniSelector_ = solid ? solid->get<CharacterIdleAnimationSelector>() : nullptr;
}

// --- going somewhere

void ingame_character::Face(bool right) {
  if (!renderObject_) return;
  if (!Use3D) {
    renderObject_->setScale({right ? -1.0f : 1.0f, 1, 1});
    for (const auto& sprite : renderObject_->allInChildren<FlipSprite>(true)) sprite->Flip(right);
    return;
  }
  // The sign alone turns the model: with a `SrcScale.x` of 2 it is -2 to the right and 2 to the
  // left. The renderers get the same signed width.
  const float width = right ? -SrcScale.x : SrcScale.x;
  renderObject_->setScale({width, SrcScale.y, SrcScale.z});
  for (const auto& part : renderObject_->allInChildren<engine::Renderer>(true))
    part->overrides.set("_PivotFactor", width);
}

void ingame_character::SetDestination(Vec3 dst, float time) {
  const Vec3 way = dst - object().worldPosition();
  Face(way.x > 0);
  destination_ = dst;
  dir_ = way.direction();
  // Whole hundredths, the rest cut off: 5 units in 0.256 seconds become 5 / 0.25 = 20 units a
  // second. The small addend saves a product that rounding left just below a whole number.
  const float hundredths = std::trunc(time * 100 + 1e-3f);
  // A way along z alone jumps too, since `update` judges the arrival by x and y.
  if (hundredths < 1 || (way.x == 0 && way.y == 0)) {
    object().setWorldPosition(dst);
    moveSpeed_ = 0;
  } else {
    moveSpeed_ = way.length() / (hundredths * 0.01f);
  }
}

void ingame_character::update() {
  if (moveSpeed_ == 0) return;
  const Vec3 place = object().worldPosition() + dir_ * (moveSpeed_ * engine::World::current().time.frame);
  const Vec3 left = destination_ - place;
  // Past the goal once the way left points against the direction on either axis. With 0.3 left and
  // a step of 0.5 it is -0.2, and the piece is put on the goal itself. An exact landing gives 0
  // and ends one frame later.
  const bool over = dir_.x * left.x < 0 || dir_.y * left.y < 0;
  object().setWorldPosition(over ? destination_ : place);
  if (over) moveSpeed_ = 0;
}

// --- animations

std::string ingame_character::clipName(std::string_view aniName) const {
  return Use3D ? std::string(aniName) : std::string(util::flatClips).append(aniName);
}

void ingame_character::changed(std::string_view aniName) {
  engine::Broker::common().publish(
      EVENT_CHARACTER_ANIMATION_EVENT{currentAniName_, std::string(aniName), this});
}

void ingame_character::ActiveIdleAni(bool on) {
  // Asking for the present state leaves a running idle clip alone.
  if (activeIdleAni_ == on) return;
  activeIdleAni_ = on;
  stop("UpdateIdleAni");
  if (on) start(UpdateIdleAni(), "UpdateIdleAni");
}

void ingame_character::ActivePlayAni(bool on) {
  activePlayAni_ = on;
  ActiveIdleAni(on);
}

std::string ingame_character::nextIdle() const {
  if (Use3D && !ChangeIdleAnimation.empty()) return ChangeIdleAnimation;
  if (Use3D && char3DIdleAniSelector_) return char3DIdleAniSelector_->GetRandomIdleAnimation();
  return engine::random::range(0, 10) < 2 ? "idle_random" : "idle";
}

Routine ingame_character::UpdateIdleAni() {
  for (;;) {
    // Waits instead of ending, so the idling goes on by itself once the model is shown again.
    if (Bankrupt || !IsShown()) {
      co_await engine::nextFrame();
      continue;
    }
    const std::string idle = nextIdle();
    const Pending shown = util::WaitAnimation(player(), clipName(idle));
    // The wait is already over then, and without a frame in between the loop would never give
    // control back.
    if (shown.done()) co_await engine::nextFrame();  // the model has no such clip
    co_await shown;
    if (Use3D && idle != currentAniName_) {
      changed(idle);
      currentAniName_ = idle;
    }
  }
}

Routine ingame_character::PlayAni(std::string aniName, bool reserveIdle) {
  if (!activePlayAni_ || !object().activeInHierarchy()) co_return;
  ActiveIdleAni(false);
  // Sent before the check below, so listeners hear the name even if the clip is then not played.
  changed(aniName);
  // Who is on the way out shows nothing else.
  if (player() && player()->playing(clipName("warp_open"))) co_return;
  // If this play has number 1 and another takes 2 while it waits, it wakes to 1 != 2 and leaves
  // the name and the idling to the later one.
  const uint32_t own = ++plays_;
  co_await util::WaitAnimation(player(), clipName(aniName));
  if (own != plays_) co_return;
  currentAniName_ = aniName;
  if (reserveIdle && activePlayAni_) ActiveIdleAni(true);
}

Routine ingame_character::PlayAniAsync(std::string aniName, bool reserveIdle) {
  if (!activePlayAni_ || !object().activeInHierarchy()) co_return;
  ActiveIdleAni(false);
  if (player() && player()->playing(clipName("warp_open"))) co_return;
  const engine::Ref<ingame_character> piece(*this);  // who waits may outlive it
  const uint32_t own = ++plays_;
  // `currentAniName_` stays as it was, so the next event still names the earlier animation as the
  // previous one.
  co_await ForcePlayAni(aniName);
  // `piece` is tested first, as `plays_` is gone together with the piece.
  if (piece && own == plays_ && reserveIdle && activePlayAni_) ActiveIdleAni(true);
}

Pending ingame_character::ForcePlayAni(std::string_view aniName) {
  return util::WaitAnimation(player(), clipName(aniName));
}

void ingame_character::PlayAniQueued(std::string_view aniName, ClipPlayer::Queue mode) {
  if (player()) player()->queue(clipName(aniName), mode);
}

void ingame_character::PlayClip(std::string_view name) {
  if (Use3D && name.starts_with(util::flatClips)) name.remove_prefix(util::flatClips.size());
  if (player()) player()->replay(name);  // each step begins anew
}

void ingame_character::PlayCharLadderRankEffectInTurn() {
  if (CharLadderRankEffectAni) CharLadderRankEffectAni->play("ani_character_ranker");
}

// --- buffs that end on the way

void ingame_character::AddRemoveCharBuffByPassBlockId(int32_t blockID) {
  auto& ids = removeCharBuffByPassBlockIdList_;
  if (std::ranges::find(ids, blockID) == ids.end()) ids.push_back(blockID);
}

int32_t ingame_character::RemoveCharBuffByPassBlockId(int32_t blockID) {
  // The entry is used up: asking again for the same block gives -1.
  return std::erase(removeCharBuffByPassBlockIdList_, blockID) != 0 ? blockID : -1;
}

// --- another model

void ingame_character::dropModel() {
  // The routines end first, because the idling waits on a clip of the model that is about to go.
  stopAll();
  if (!renderObject_) return;
  renderObject_->setName("destroyed_render_object");
  renderObject_->destroyNow();
}

// The idling has ended with the old model.
void ingame_character::idleAgain() {
  const bool wasIdling = activeIdleAni_;
  // `stopAll` ended the routine but not the flag. Left on, it would make `ActiveIdleAni(true)`
  // return at once.
  activeIdleAni_ = false;
  ActiveIdleAni(wasIdling);
}

void ingame_character::ChangeCharacterResource() {
  const auto prepared = object().find(preparedBody);
  // With nothing prepared the present model stays and idles on.
  if (!prepared) return;
  dropModel();
  prepared->setName(pieceBody);
  prepared->setActive(true);
  Initialize();
  idleAgain();
}

void ingame_character::ChangeInGameCharacterResource(engine::Object* model) {
  dropModel();
  if (model) {
    engine::Object& copy = model->instantiate(&object());
    copy.setName(pieceBody);
    copy.setPosition({});
    copy.setRotation({});
    copy.setScale(model->scale());
    copy.setActive(true);
  }
  Initialize();
  idleAgain();
}
