// The pet that walks about in the lobby. Once a day it brings a present, which a tap on it collects.
#include "app/account_saved.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/random.h"
#include "items/icons/item_parts.h"
#include "lobby/lobby_feeds.h"
#include "net/messages/pets.h"
#include "pets/lobby_pet.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/pet_requests.h"
#include "rules/pet_rules.h"
#include "text/format.h"
#include "ui/replies.h"
#include "widgets/widget.h"

namespace {

class LobbyPet_Agent : public engine::Component {
 public:
  void created() override;
  void Refresh();  // puts the pet at another place
  void Run();
  void Stop();

 private:
  bool CreateOrChangedLobbyPet(int32_t petId);
  void SpawnPet();
  void place(const engine::Object& point);
  void ShowPet();
  void HidePet();
  void ExternalState(PetState state, PetDirection direction = PetDirection::None);
  void enter(PetState state);
  void OnCompletedAnimation(PetState state);
  void OnTouch(PetState state);
  void OnDailyReward();
  engine::Routine CoRunDailyReward();
  engine::Routine UpdateCheckArea();
  void CheckArea();

  items::Part pivotReward_{this, "PivotReward"}, pivotRewardEnd_{this, "PivotRewardEnd"},
      spawns_{this, "Spwans"};
  Bound<widget::Widget> area_{this, "Area"};
  std::map<int32_t, engine::Ref<LobbyPet>> lobbyPets_;  // by kind
  engine::Ref<LobbyPet> pet_;
  PetState state_ = PetState::None;
  PetDirection direction_ = PetDirection::None;
  bool isPlaced_ = false;
};

const AccountSaved<int32_t> presentIsHere{"{account}_LOBBY_PET_REWARD"};

void LobbyPet_Agent::created() {
  on<P_GC_PET_LOBBY_REWARD>(*this, [this](const P_GC_PET_LOBBY_REWARD&) {
    if (!pets().IsLobbyEquipped()) Stop();
  });
}

// --- which one, and where

bool LobbyPet_Agent::CreateOrChangedLobbyPet(int32_t petId) {
  const PET_DATA* kind = tables().PetDatas.find(petId);
  if (!kind) return false;
  if (!engine::assets::hasTemplate(kind->ingamePrefab.str())) {
    engine::logError(text::format("Not Found LobbyPet : {0}", petId));
    return false;
  }
  auto& pet = lobbyPets_[petId];
  if (!pet) {
    pet = LobbyPet::make(*kind, object());
    if (!pet) return false;
    pet->OnCompleted = [this](PetState state) { OnCompletedAnimation(state); };
    pet->OnTouch = [this](PetState state) { OnTouch(state); };
    pet->OnDailyReward = [this] { OnDailyReward(); };
    pet->object().setActive(false);
  }
  if (pet_ && pet_ != pet) {
    pet->object().setPosition(pet_->object().position());
    pet_->object().setActive(false);
  }
  pet_ = pet;
  return true;
}

void LobbyPet_Agent::SpawnPet() {
  if (!pet_ || spawns_->childCount() == 0) return;
  place(spawns_->child(engine::random::range(0, static_cast<int>(spawns_->childCount()))));
}

// Puts the pet at that point, looking to the side that the point tells.
void LobbyPet_Agent::place(const engine::Object& point) {
  isPlaced_ = true;
  engine::Object& pet = pet_->object();
  pet.setWorldPosition(point.worldPosition());
  const engine::Vec3 scale = pet.scale();
  pet.setScale({std::copysign(scale.x, point.scale().x), scale.y, scale.z});
}

// --- from the lobby

void LobbyPet_Agent::Refresh() {
  if (pets().IsLobbyEquipped()) SpawnPet();
}

void LobbyPet_Agent::Run() {
  if (pets().IsLobbyEquipped() && CreateOrChangedLobbyPet(pets().GetLobbyPet().id)) {
    if (!isPlaced_) SpawnPet();
    ShowPet();
  }
  restart(CoRunDailyReward(), "CoRunDailyReward");
}

void LobbyPet_Agent::Stop() {
  stop("CoRunDailyReward");
  HidePet();
}

void LobbyPet_Agent::ShowPet() {
  if (!pet_) return;
  pet_->object().setActive(true);
  direction_ = PetDirection::None;
  enter(PetState::Idle);  // also when it idled as it was hidden: nothing else would wake it
  restart(UpdateCheckArea(), "UpdateCheckArea");
}

void LobbyPet_Agent::HidePet() {
  stop("UpdateCheckArea");
  for (const auto& [kind, pet] : lobbyPets_)
    if (pet) {
      pet->stopAll();
      pet->object().setActive(false);
    }
  state_ = PetState::None;
}

// The day's present is brought in before the player's eyes. Until it is taken, the pet waits with it.
engine::Routine LobbyPet_Agent::CoRunDailyReward() {
  int32_t kind = pets().GetLobbyPet().id;
  if (!ExtensionDefine::IsVaild(pets().GetLobbyPet())) {
    const USER_PET_INFO* other = pets().IsLobbyPetReward() ? pets().GetDefaultPet() : nullptr;
    if (!other) co_return;
    kind = other->id;
  }
  co_await engine::until([] { return now() >= pets().GetPetEquipInfo().resetTime; });
  if (!CreateOrChangedLobbyPet(kind)) co_return;
  const bool isHere = presentIsHere >= 1;
  if (isHere) place(*pivotRewardEnd_);
  ShowPet();
  ExternalState(isHere ? PetState::RewardComplete : PetState::Reward,
                isHere ? PetDirection::None : PetDirection::Right);
  presentIsHere.set(1);
}

// --- what it does

void LobbyPet_Agent::ExternalState(PetState state, PetDirection direction) {
  direction_ = direction;
  if (state != state_) enter(state);
}

void LobbyPet_Agent::enter(PetState state) {
  state_ = state;
  if (!pet_) return;
  if (state == PetState::Reward) {
    pet_->object().setPosition(pivotReward_->position());
    isPlaced_ = true;
  }
  pet_->ChangeState(state, direction_);
}

void LobbyPet_Agent::OnCompletedAnimation(PetState state) {
  switch (state) {
    case PetState::Idle: {
      const int way = engine::random::range(static_cast<int>(PetDirection::Left),
                                            static_cast<int>(PetDirection::RightBottom) + 1);
      const bool runs = engine::random::range(0, 2) == 1;
      return ExternalState(runs ? PetState::Run : PetState::Walk, static_cast<PetDirection>(way));
    }
    case PetState::Good:
      // Without a time for its next present the pet does not belong in the lobby.
      if (pets().GetPetEquipInfo().resetTime < 1) return HidePet();
      return ExternalState(PetState::Idle);
    case PetState::Reward:
      return ExternalState(PetState::RewardComplete);
    case PetState::RewardComplete:
      return;
    default:
      return ExternalState(PetState::Idle);
  }
}

void LobbyPet_Agent::OnTouch(PetState state) {
  if (state_ == PetState::OutOfArea || state_ == PetState::Reward) return;
  if (state == PetState::RewardComplete)
    OnDailyReward();
  else
    ExternalState(PetState::Touch);
}

void LobbyPet_Agent::OnDailyReward() {
  ExternalState(PetState::Good);
  presentIsHere.set(0);
  NetworkProcess::Send_CG_PET_LOBBY_REWARD();
}

// --- the area that it stays in

engine::Routine LobbyPet_Agent::UpdateCheckArea() {
  while (pet_) {
    if (state_ == PetState::Idle || state_ == PetState::Walk || state_ == PetState::Run) CheckArea();
    co_await engine::seconds(0.1f);
  }
}

void LobbyPet_Agent::CheckArea() {
  const engine::Vec3 centre = area_->object().position(), at = pet_->object().position();
  const float halfWidth = static_cast<float>(area_->width()) / 2,
              halfHeight = static_cast<float>(area_->height()) / 2;
  const bool isBelow = (pet_->top() + pet_->bottom()) / 2 < centre.y, isLeft = at.x < centre.x;
  using enum PetDirection;
  if (pet_->front() <= centre.x - halfWidth)
    ExternalState(PetState::OutOfArea, isBelow ? IdleToRightTop : IdleToRightBottom);
  else if (pet_->front() >= centre.x + halfWidth)
    ExternalState(PetState::OutOfArea, isBelow ? IdleToLeftTop : IdleToLeftBottom);
  else if (pet_->top() >= centre.y + halfHeight)
    ExternalState(PetState::OutOfArea, isLeft ? IdleToRightBottom : IdleToLeftBottom);
  else if (pet_->bottom() <= centre.y - halfHeight)
    ExternalState(PetState::OutOfArea, isLeft ? IdleToRightTop : IdleToLeftTop);
}

const engine::ComponentClass<LobbyPet_Agent> registered{"LobbyPet_Agent"};

template <void (LobbyPet_Agent::*step)()>
void tell(engine::Object& lobby) {
  if (const auto place = lobby.find("Anchor/LobbyPet_Agent")) (place->getOrAdd<LobbyPet_Agent>().*step)();
}
const LobbyPanel panel{LobbyPanel::pet,
                       {.begin = tell<&LobbyPet_Agent::Stop>,
                        .refresh = tell<&LobbyPet_Agent::Refresh>,
                        .highlight = tell<&LobbyPet_Agent::Run>}};

}  // namespace
