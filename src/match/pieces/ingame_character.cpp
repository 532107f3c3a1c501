#include "match/pieces/ingame_character.h"

#include "engine/broker.h"
#include "engine/material.h"
#include "engine/random.h"
#include "engine/renderer.h"
#include "engine/world.h"
#include "match/pieces/character_model.h"
#include "ui/awaited_motions.h"
#include "ui/template_parts.h"

using engine::ClipPlayer;
using engine::Pending;
using engine::Routine;
using engine::Vec3;

namespace {

const engine::ComponentClass<ingame_character> registered{"ingame_character"};

constexpr std::string_view flatPrefix = "ingame_character_";

}  // namespace

void ingame_character::Initialize() {
  _renderObject = object().find("render_object");
  _charAnimation = _renderObject ? _renderObject->get<ClipPlayer>() : nullptr;
  const auto solid = _renderObject ? _renderObject->find("main_3d") : nullptr;
  _char3DAnimation = solid ? solid->get<ClipPlayer>() : nullptr;
  _char3DIdleAniSelector = solid ? solid->get<CharacterIdleAnimationSelector>() : nullptr;
}

// --- going somewhere ---------------------------------------------------------------------------------------

void ingame_character::Face(bool right) {
  if (!_renderObject) return;
  if (!Use3D) {
    _renderObject->setScale({right ? -1.0f : 1.0f, 1, 1});
    for (const auto& sprite : _renderObject->allInChildren<FlipSprite>(true)) sprite->Flip(right);
    return;
  }
  const float width = right ? -SrcScale.x : SrcScale.x;
  _renderObject->setScale({width, SrcScale.y, SrcScale.z});
  for (const auto& part : _renderObject->allInChildren<engine::Renderer>(true))
    part->overrides.set("_PivotFactor", width);
}

void ingame_character::SetDestination(Vec3 dst, float time) {
  const Vec3 way = dst - object().worldPosition();
  Face(way.x > 0);
  _destination = dst;
  _dir = way.direction();
  const float hundredths = std::trunc(time * 100 + 1e-3f);
  if (hundredths < 1 || (way.x == 0 && way.y == 0)) {
    object().setWorldPosition(dst);
    _moveSpeed = 0;
  } else {
    _moveSpeed = way.length() / (hundredths * 0.01f);
  }
}

void ingame_character::update() {
  if (_moveSpeed == 0) return;
  const Vec3 place = object().worldPosition() + _dir * (_moveSpeed * engine::World::current().time.frame);
  const Vec3 left = _destination - place;
  const bool over = _dir.x * left.x < 0 || _dir.y * left.y < 0;
  object().setWorldPosition(over ? _destination : place);
  if (over) _moveSpeed = 0;
}

// --- animations --------------------------------------------------------------------------------------------

std::string ingame_character::clipName(std::string_view aniName) const {
  return Use3D ? std::string(aniName) : std::string(flatPrefix).append(aniName);
}

void ingame_character::changed(std::string_view aniName) {
  engine::Broker::common().publish(
      EVENT_CHARACTER_ANIMATION_EVENT{_currentAniName, std::string(aniName), this});
}

void ingame_character::ActiveIdleAni(bool on) {
  if (_activeIdleAni == on) return;
  _activeIdleAni = on;
  stop("UpdateIdleAni");
  if (on) start(UpdateIdleAni(), "UpdateIdleAni");
}

void ingame_character::ActivePlayAni(bool on) {
  _activePlayAni = on;
  ActiveIdleAni(on);
}

std::string ingame_character::nextIdle() const {
  const bool random = engine::random::range(0, 10) < 2;
  if (Use3D && !ChangeIdleAnimation.empty()) return ChangeIdleAnimation;
  if (Use3D && _char3DIdleAniSelector) return _char3DIdleAniSelector->GetRandomIdleAnimation();
  return random ? "idle_random" : "idle";
}

Routine ingame_character::UpdateIdleAni() {
  for (;;) {
    if (Bankrupt || !IsShown()) {
      co_await engine::nextFrame();
      continue;
    }
    const std::string idle = nextIdle();
    const Pending shown = util::WaitAnimation(player(), clipName(idle));
    if (shown.done()) co_await engine::nextFrame();  // the model has no such clip
    co_await shown;
    if (Use3D && idle != _currentAniName) {
      changed(idle);
      _currentAniName = idle;
    }
  }
}

Routine ingame_character::PlayAni(std::string aniName, bool reserveIdle) {
  if (!_activePlayAni || !object().activeInHierarchy()) co_return;
  ActiveIdleAni(false);
  changed(aniName);
  // Who is on the way out shows nothing else.
  if (player() && player()->playing(clipName("warp_open"))) co_return;
  const uint32_t own = ++_plays;
  co_await util::WaitAnimation(player(), clipName(aniName));
  if (own != _plays) co_return;
  _currentAniName = aniName;
  if (reserveIdle && _activePlayAni) ActiveIdleAni(true);
}

Routine ingame_character::PlayAniAsync(std::string aniName, bool reserveIdle) {
  if (!_activePlayAni || !object().activeInHierarchy()) co_return;
  ActiveIdleAni(false);
  if (player() && player()->playing(clipName("warp_open"))) co_return;
  const engine::Ref<ingame_character> piece(*this);  // who waits may outlive it
  const uint32_t own = ++_plays;
  co_await ForcePlayAni(aniName);
  if (piece && own == _plays && reserveIdle && _activePlayAni) ActiveIdleAni(true);
}

Pending ingame_character::ForcePlayAni(std::string_view aniName) {
  return util::WaitAnimation(player(), clipName(aniName));
}

void ingame_character::PlayAniQueued(std::string_view aniName, ClipPlayer::Queue mode) {
  if (player()) player()->queue(aniName, mode);
}

void ingame_character::PlayClip(std::string_view name) {
  if (Use3D && name.starts_with(flatPrefix)) name.remove_prefix(flatPrefix.size());
  if (!player()) return;
  player()->stop();  // each step begins anew
  player()->play(name);
}

void ingame_character::PlayCharLadderRankEffectInTurn() {
  if (CharLadderRankEffectAni) CharLadderRankEffectAni->play("ani_character_ranker");
}

// --- buffs that end on the way -----------------------------------------------------------------------------

void ingame_character::AddRemoveCharBuffByPassBlockId(int32_t blockID) {
  auto& ids = _removeCharBuffByPassBlockIdList;
  if (std::ranges::find(ids, blockID) == ids.end()) ids.push_back(blockID);
}

int32_t ingame_character::RemoveCharBuffByPassBlockId(int32_t blockID) {
  return std::erase(_removeCharBuffByPassBlockIdList, blockID) != 0 ? blockID : -1;
}

// --- another model -----------------------------------------------------------------------------------------

void ingame_character::dropModel() {
  stopAll();
  if (!_renderObject) return;
  _renderObject->setName("destoryed_render_object");
  _renderObject->destroyNow();
}

void ingame_character::idleAgain() {
  if (std::exchange(_activeIdleAni, false)) ActiveIdleAni(true);
}

void ingame_character::ChangeCharacterResource() {
  const auto prepared = object().find("render_object_ad");
  if (!prepared) return;
  dropModel();
  prepared->setName("render_object");
  prepared->setActive(true);
  Initialize();
  idleAgain();
}

void ingame_character::ChangeInGameCharacterResource(engine::Object* model) {
  dropModel();
  if (model) {
    engine::Object& copy = model->instantiate(&object());
    copy.setName("render_object");
    copy.setPosition({});
    copy.setRotation({});
    copy.setScale(model->scale());
    copy.setActive(true);
  }
  Initialize();
  idleAgain();
}
