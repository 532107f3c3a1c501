#include "pets/lobby_pet.h"

#include "data/records/rows_pet.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "engine/tween.h"
#include "items/icons/item_parts.h"
#include "text/format.h"
#include "ui/panel_depths.h"
#include "widgets/root.h"

namespace {

const engine::ComponentClass<LobbyPet> registered{"LobbyPet"};
const engine::ComponentClass<LobbyPetGait> gaits{"LobbyPetGait"};

struct Clip {
  const char* name;
  float LobbyPetGait::Tempo::* tempo;
};

Clip clipOf(PetState state) {
  using Tempo = LobbyPetGait::Tempo;
  switch (state) {
    case PetState::Idle:
    case PetState::RewardComplete:
      return {"outgame_pet_idle", &Tempo::idle};
    case PetState::Walk:
      return {"outgame_pet_Walk", &Tempo::walk};
    case PetState::Run:
    case PetState::Reward:
      return {"outgame_pet_Run", &Tempo::run};
    case PetState::Good:
      return {"outgame_pet_Happy", &Tempo::happy};
    case PetState::Touch:
      return {"outgame_pet_Touch", &Tempo::touch};
    default:
      return {"", nullptr};
  }
}

// The figure is made for the board, and measured in its units.
void InitializeOutGamePrefab(engine::Object& figure) {
  constexpr float besideTheBoard = 0.6f;
  const auto body = figure.find("transform");
  const auto root = figure.inParents<widget::Root>();
  if (body && root) {
    const engine::Vec3 scale = body->scale(), screen = root->object().scale();
    body->setScale({scale.x / screen.x * besideTheBoard, scale.y / screen.y * besideTheBoard,
                    scale.z / screen.z * besideTheBoard});
  }
  if (const auto lobby = figure.find("lobby")) lobby->setActive(true);
}

}  // namespace

void LobbyPetGait::Tempo::fields(engine::FieldVisitor& f) {
  f("idle", idle);
  f("walk", walk);
  f("run", run);
  f("happy", happy);
  f("touch", touch);
}

void LobbyPetGait::fields(engine::FieldVisitor& f) {
  f("walk", walk);
  f("run", run);
  f("slope", slope);
  f("rest", rest);
  f("way", way);
  f("entrance", entrance);
  f("tempo", tempo);
}

engine::Ref<LobbyPet> LobbyPet::make(const PET_DATA& kind, engine::Object& place) {
  const auto figure = engine::assets::instantiate(kind.ingamePrefab.str(), &place);
  if (!figure) {
    engine::logError(text::format("Not Found CreatePet : {0}", kind.id));
    return {};
  }
  InitializeOutGamePrefab(*figure);
  figure->setPosition({});
  figure->setAngles({});
  figure->setLayer(place.layer(), true);
  auto& pet = figure->getOrAdd<LobbyPet>();
  pet.hearTouches();
  return &pet;
}

void LobbyPet::lateUpdate() { util::drawOverPanel(object()); }

// --- the present and touches

void LobbyPet::hearTouches() {
  if (const auto touch = object().find("lobby/touch"))
    items::onTap(*touch, *this, [this] {
      if (OnTouch) OnTouch(state_);
    });
  if (const auto reward = object().find("lobby/reward"))
    items::onTap(*reward, *this, [this] {
      if (OnDailyReward) OnDailyReward();
    });
  ShowReward(false);
}

void LobbyPet::ShowReward(bool isShown) const {
  if (const auto reward = object().find("lobby/reward")) reward->setActive(isShown);
}

// The size of the part that takes touches.
engine::Vec2 LobbyPet::size() const {
  const auto touch = object().find("lobby/touch");
  const auto box = touch ? touch->get<widget::Widget>() : nullptr;
  const engine::Vec2 own =
      box ? engine::Vec2{float(box->width()), float(box->height())} : engine::Vec2{100, 100};
  return {own.x * object().scale().x, own.y * object().scale().y};
}

float LobbyPet::front() const { return object().position().x - size().x / 2; }
float LobbyPet::top() const { return object().position().y + size().y; }

// --- what it does

void LobbyPet::ChangeState(PetState state, PetDirection direction) {
  state_ = state;
  stopAll();
  ShowReward(state == PetState::RewardComplete);
  if (state == PetState::OutOfArea) {
    start(OnOutOfArea(direction));
    return;
  }
  const bool isOnce = state == PetState::Good || state == PetState::Touch;
  PlayAnimation(state, !isOnce);
  start(direction == PetDirection::None ? OnEmpty() : UpdateMove(direction));
}

void LobbyPet::PlayAnimation(PetState state, bool loop) {
  const auto [name, tempo] = clipOf(state);
  currentAnimationName_ = name;
  const auto figure = object().find("transform/pet");
  const auto player = figure ? figure->get<engine::ClipPlayer>() : nullptr;
  const auto clip = player ? player->state(currentAnimationName_) : nullptr;
  if (!clip) return;
  clip->speed = gait().tempo.*tempo;
  clip->wrap = loop ? engine::Wrap::loop : engine::Wrap::once;
  player->replay(currentAnimationName_);
}

float LobbyPet::clipLength() const {
  const auto figure = object().find("transform/pet");
  const auto player = figure ? figure->get<engine::ClipPlayer>() : nullptr;
  const auto clip = player ? player->state(currentAnimationName_) : nullptr;
  return clip ? clip->length() : 0;
}

const LobbyPetGait& LobbyPet::gait() const {
  static const LobbyPetGait usual;
  const auto lobby = object().find("lobby");
  const auto own = lobby ? lobby->get<LobbyPetGait>() : nullptr;
  return own ? *own : usual;
}

float LobbyPet::duration() const {
  switch (state_) {
    case PetState::Idle:
      return clipLength() + gait().rest;
    case PetState::Walk:
    case PetState::Run:
    case PetState::OutOfArea:
      return clipLength() + gait().way;
    case PetState::Reward:
      return clipLength() + gait().entrance;
    default:
      return clipLength();
  }
}

engine::Routine LobbyPet::OnEmpty() {
  co_await engine::seconds(duration());
  if (OnCompleted) OnCompleted(state_);
}

namespace {

struct Way {
  float x, y;         // the direction, as a vector of length 1
  bool turns = true;  // the pet looks in that direction
};

Way wayOf(PetDirection direction, float slope) {
  const float angle = slope * std::numbers::pi_v<float> / 180;
  const float along = std::cos(angle), across = std::sin(angle);
  switch (direction) {
    case PetDirection::Left:
      return {-1, 0};
    case PetDirection::Right:
      return {1, 0};
    case PetDirection::Top:
      return {0, 1, false};
    case PetDirection::Bottom:
      return {0, -1, false};
    case PetDirection::LeftTop:
    case PetDirection::IdleToLeftTop:
      return {-along, across};
    case PetDirection::RightTop:
    case PetDirection::IdleToRightTop:
      return {along, across};
    case PetDirection::LeftBottom:
    case PetDirection::IdleToLeftBottom:
      return {-along, -across};
    case PetDirection::RightBottom:
    case PetDirection::IdleToRightBottom:
      return {along, -across};
    default:
      return {0, 0, false};
  }
}

}  // namespace

// The figure is drawn looking to the left.
engine::Routine LobbyPet::UpdateMove(PetDirection direction) {
  const auto [x, y, turns] = wayOf(direction, gait().slope);
  const engine::Vec3 scale = object().scale();
  if (turns) object().setScale({x < 0 ? std::abs(scale.x) : -std::abs(scale.x), scale.y, scale.z});
  const bool isRunning = state_ == PetState::Run || state_ == PetState::Reward;
  const float distance = duration() * (isRunning ? gait().run : gait().walk);
  const engine::Vec3 from = object().position();
  co_await engine::Tween::move(object(), {from.x + x * distance, from.y + y * distance, from.z}, duration())
      .ease(engine::Ease::linear);
  if (OnCompleted) OnCompleted(state_);
}

engine::Routine LobbyPet::OnOutOfArea(PetDirection direction) {
  PlayAnimation(PetState::Idle, false);
  co_await engine::seconds(clipLength());
  PlayAnimation(PetState::Walk, true);
  co_await UpdateMove(direction);
}

// --- the figures of a panel

engine::Ref<LobbyPet> PetFigures::of(const PET_DATA& kind, engine::Object& place) {
  engine::Ref<LobbyPet>& figure = byKind_[kind.id];
  if (figure) return figure;
  figure = LobbyPet::make(kind, place);
  if (!figure) return figure;
  // Figures grow with the screen's height, but the yards they stand in don't.
  constexpr float yardsAreDrawnFor = 576;
  const auto body = figure->object().find("transform");
  const auto root = place.inParents<widget::Root>();
  if (body && root) body->setScale(body->scale() * (yardsAreDrawnFor / float(root->activeHeight())));
  figure->OnCompleted = [figure = figure](PetState done) {
    if (done != PetState::Idle) figure->ChangeState(PetState::Idle);
  };
  return figure;
}

engine::Ref<LobbyPet> PetFigures::find(int32_t kind) const {
  const auto found = byKind_.find(kind);
  return found != byKind_.end() ? found->second : nullptr;
}

void PetFigures::hideAllBut(int32_t kind) {
  for (const auto& [other, figure] : byKind_)
    if (figure && other != kind) {
      figure->stopAll();
      figure->object().setActive(false);
    }
}
