#include "pets/lobby_pet.h"

#include "data/records/rows_pet.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "engine/renderer.h"
#include "text/format.h"
#include "widgets/panel.h"
#include "widgets/root.h"

namespace {

const engine::ComponentClass<LobbyPet> registered{"LobbyPet"};

const char* clipOf(PetState state) {
  switch (state) {
    case PetState::Idle:
    case PetState::RewardComplete:
      return "outgame_pet_idle";
    case PetState::Walk:
      return "outgame_pet_Walk";
    case PetState::Run:
    case PetState::Reward:
      return "outgame_pet_Run";
    case PetState::Good:
      return "outgame_pet_Happy";
    case PetState::Touch:
      return "outgame_pet_Touch";
    default:
      return "";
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

engine::Ref<LobbyPet> LobbyPet::make(const PET_DATA& kind, engine::Object& place) {
  const auto figure = engine::assets::instantiate(kind.ingamePrefab.str(), &place);
  if (!figure) {
    engine::logError(text::format("Not Found CreatePet : {0}", kind.id));
    return {};
  }
  InitializeOutGamePrefab(*figure);
  figure->setPosition({}), figure->setAngles({});
  figure->setLayer(place.layer(), true);
  return &figure->getOrAdd<LobbyPet>();
}

// Over what its panel draws, and below the next one.
void LobbyPet::lateUpdate() {
  const auto panel = object().inParents<widget::Panel>();
  const int queue = panel ? panel->firstQueue() + panel->queueCount() : 0;
  if (!panel || std::exchange(_queue, queue) == queue) return;
  for (const auto& part : object().allInChildren<engine::Renderer>(true)) part->material().queue = queue;
}

void LobbyPet::ChangeState(PetState state, PetDirection direction) {
  _state = state;
  stopAll();
  const bool isOnce = state == PetState::Good || state == PetState::Touch;
  PlayAnimation(state, !isOnce);
  if (direction == PetDirection::None)
    start(OnEmpty());
  else
    engine::notBuilt("LobbyPet: directions, touches, reward and area");
}

void LobbyPet::PlayAnimation(PetState state, bool loop) {
  _currentAnimationName = clipOf(state);
  const auto figure = object().find("transform/pet");
  const auto player = figure ? figure->get<engine::ClipPlayer>() : nullptr;
  const auto clip = player ? player->state(_currentAnimationName) : nullptr;
  if (!clip) return;
  clip->wrap = loop ? engine::Wrap::loop : engine::Wrap::once;
  player->stop();
  player->play(_currentAnimationName);
}

float LobbyPet::duration() const {
  const auto figure = object().find("transform/pet");
  const auto player = figure ? figure->get<engine::ClipPlayer>() : nullptr;
  const auto clip = player ? player->state(_currentAnimationName) : nullptr;
  return clip ? clip->length() : 0;
}

engine::Routine LobbyPet::OnEmpty() {
  co_await engine::seconds(duration());
  if (OnCompleted) OnCompleted(_state);
}
