#include "match/pets/ingame_pet_manager.h"

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/renderer.h"
#include "items/icons/pet_language_icon.h"
#include "match/board/match_stage.h"
#include "match/board/piece_depths.h"
#include "match/board/stage_parts.h"
#include "match/core/first_round.h"
#include "match/core/match_views.h"
#include "match/core/pet_moments.h"
#include "match/effects/move_effects.h"
#include "match/pets/match_pets.h"
#include "match/pets/pet_button.h"
#include "match/rejoin/snapshot.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_turn.h"
#include "rules/pet_rules.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/make.h"
#include "widgets/sprite.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {
const engine::ComponentClass<IngamePetManager> registered{"IngamePetManager"};
const MatchView<IngamePetManager> view{ViewOrder::pets};
}  // namespace

const ingame_main& IngamePetManager::main() const { return stage_->main(); }

void IngamePetManager::created() {
  stage_ = object().get<MatchStage>();
  main().joined.listen(*this, &IngamePetManager::join);
  main().showState.listen(*this, &IngamePetManager::showState);
  main().before<P_GC_GIVE_TURN>(*this, &IngamePetManager::beginTurn);
  main().at<PetOwnerLeaves>(*this, [this](const PetOwnerLeaves& owner) { start(CoHidePet(owner.playerID)); });
  main().at<PetOwnerStays>(*this, [this](const PetOwnerStays& owner) { start(CoShowPet(owner.playerID)); });
  stage_->arrived.listen(*this, [this](int64_t playerID) { start(CoShowPet(playerID)); });
  main().at<PetMakesWay>(*this, [this](const PetMakesWay& owner) { return CoHidePet(owner.playerID); });
  main().after<P_GC_REMOVE_TAME_FROM_CHAR>(
      *this, [this](const P_GC_REMOVE_TAME_FROM_CHAR& p) { return CoShowPet(p.targetPlayerId); });
  main().after<P_GC_USE_PET_LANG>(*this, [this](const P_GC_USE_PET_LANG& p) {
    if (UIMsgPet && main().IsLocalPlayer(p.playerID)) UIMsgPet->Refresh();
    return CoUsePetLang(p.playerID, p.usePetSlot);
  });
  main().after<P_GC_USE_PET_STAMINA>(*this, [this](const P_GC_USE_PET_STAMINA&) {
    if (UIMsgPet) UIMsgPet->UpdateStamina();
  });
  // The message that allows the next language may have been missed.
  main().at<MatchRestored>(*this,
                           [this](const MatchRestored&) { main().notes<MatchPets>().usedLanguage.clear(); });
}

void IngamePetManager::join(const Player& player) {
  const USER_PET_INFO& pet = player.EquipInfo().petInfo;
  if (ExtensionDefine::IsVaild(pet)) TryAdd(player.PlayerID(), pet.id);
  player.wentBankrupt.listen(*this, [this](const Player& own) {
    if (PetObject* gone = GetPet(own.PlayerID())) {
      gone->isShown = false;
      gone->figure->setActive(false);
    }
  });
}

void IngamePetManager::showState() {
  // Who watches a team tag match sees a pet when its owner has moved.
  const bool haveAllComeOut = !main().IsFirstGameCycle() && !global().isTeamTagObserver;
  for (const auto& player : main()._players) {
    if (!haveAllComeOut && !main().notes<MatchPets>().cameOut.contains(player->PlayerID())) continue;
    if (const PetObject* pet = bringOut(player->PlayerID()))
      playClips(pet->figure, pet->BaseAniName + "_idle");
  }
  SortPetPos(playerInFront(main()));
  if (const Player* viewer = main().Viewer(); viewer && main().IsLocalPlayer(viewer->PlayerID()))
    makeButton(*viewer);
}

void IngamePetManager::beginTurn(const P_GC_GIVE_TURN& turn) {
  haveSpoken_.clear();
  SortPetPos(turn.toId);
  if (UIMsgPet && main().IsLocalPlayer(turn.toId)) UIMsgPet->Refresh();
  if (isOfFirstRound(main(), turn.remainedCycle)) start(CoShowPet(turn.toId));
}

void IngamePetManager::makeButton(const Player& viewer) {
  const auto& languages = viewer.EquipInfo().petInfo.onTriggerAbilityIds;
  if (UIMsgPet || std::ranges::none_of(languages, [](int32_t id) { return id > 0; })) return;
  const auto panel = stage_->GetHUD(viewer.PlayerID());
  const auto place = panel ? panel->findDeep("btn_point_pet") : nullptr;
  const auto button = place ? widget::addTemplate(*place, "Prefab/INGAME_BTN_PET_LANG") : nullptr;
  if (!button) return;
  UIMsgPet = button->getOrAdd<UIMessagePet>();
  UIMsgPet->Init(*stage_, viewer);
}

// --- on the board

IngamePetManager::PetObject* IngamePetManager::GetPet(int64_t playerId) {
  const auto found = dicPetObjects_.find(playerId);
  return found != dicPetObjects_.end() && found->second.figure ? &found->second : nullptr;
}

void IngamePetManager::TryAdd(int64_t playerId, int32_t petId) {
  const PET_DATA* row = tables().PetDatas.find(petId);
  if (!row || GetPet(playerId)) return;
  const auto root = engine::assets::instantiate(row->ingamePrefab.str(), stage_->_particleEffectRoot.get());
  const auto figure = root ? root->find("transform/pet") : nullptr;
  if (!figure) return;
  figure->setActive(false);
  dicPetObjects_[playerId] = {petId, root, root->find("transform"), figure, row->ingameAniName.str()};
}

bool IngamePetManager::IsShowPossible(const Player& player) {
  const PetObject* pet = GetPet(player.PlayerID());
  return pet && !pet->isShown && !player.Bankruptcy && player.TameBuff.GetTameBuffInfos().empty();
}

IngamePetManager::PetObject* IngamePetManager::bringOut(int64_t playerId) {
  const Player* owner = main().GetPlayer(playerId);
  if (!owner || !IsShowPossible(*owner) || isAboutToMove(main(), playerId)) return nullptr;
  PetObject* pet = GetPet(playerId);
  if (!UpdateTransform(*pet, owner->CurrentBlockId())) return nullptr;
  pet->isShown = true;
  pet->figure->setActive(true);
  main().notes<MatchPets>().cameOut.insert(playerId);
  return pet;
}

bool IngamePetManager::UpdateTransform(const PetObject& pet, int32_t blockId) const {
  const auto place = placeBehind(*stage_, blockId);
  if (!place) return false;
  pet.Root->setWorldPosition(place->position);
  pet.Root->setScale({place->looksRight ? -1.0f : 1.0f, 1, 1});
  return true;
}

Routine IngamePetManager::CoShowPet(int64_t playerId) {
  const PetObject* pet = bringOut(playerId);
  if (!pet) co_return;
  co_await util::WaitAnimation(pet->figure, pet->BaseAniName + "_in");
  if (pet->isShown) playClips(pet->figure, pet->BaseAniName + "_idle");
}

Routine IngamePetManager::CoHidePet(int64_t playerId) {
  PetObject* pet = GetPet(playerId);
  if (!pet || !pet->isShown) co_return;
  pet->isShown = false;
  co_await util::WaitAnimation(pet->figure, pet->BaseAniName + "_out");
  if (!pet->isShown && pet->figure) pet->figure->setActive(false);
}

void IngamePetManager::SortPetPos(int64_t frontId) {
  for (const PieceDepth& depth : pieceDepths(main(), frontId))
    if (const PetObject* pet = GetPet(depth.playerID)) {
      const engine::Vec3 place = pet->RenderObject->position();
      pet->RenderObject->setPosition({place.x, place.y, depth.pet});
    }
}

// --- a language

Routine IngamePetManager::CoUsePetLang(int64_t playerId, int32_t usePetLangSlot) {
  const Player* player = main().GetPlayer(playerId);
  const PET_LANG_INFO* language = player ? petLanguageOf(*player, usePetLangSlot) : nullptr;
  if (!language || !haveSpoken_.insert(playerId).second) co_return;
  co_await CoHidePet(playerId);
  if (!goPetLangAlert_ && stage_->_uiPopupPanel)
    goPetLangAlert_ = widget::addTemplate(*stage_->_uiPopupPanel, "Prefab/INGAME_ALERT_PET_LANG");
  if (const auto alert = goPetLangAlert_) {
    alert->setActive(true);
    const auto speaker = showSpeaker(*player);
    if (const auto icon = util::GetComponent<widget::Sprite>(*alert, "info/text/lang_title/icon"))
      icon->setName(util::GetPetLangSpriteName(language->langType));
    writePart(alert, "title", text::of(language->name.str()));
    writePart(alert, "desc", text::of(language->desc.str()));
    playClips(speaker, "pet_001_in", {"outgame_pet_Happy"});
    co_await util::WaitAnimation(alert, "INGAME_ALERT_PET_LANG_open");
    co_await engine::seconds(1.5f);
    playClips(speaker, "pet_001_out");
    co_await util::WaitAnimation(alert, "INGAME_ALERT_PET_LANG_closed");
    if (alert) alert->setActive(false);
  }
  co_await CoShowPet(playerId);
}

Ref<Object> IngamePetManager::showSpeaker(const Player& player) const {
  const auto holder = goPetLangAlert_->find("info/pet");
  if (!holder) return {};
  // The figure is made for the board, and measured in its units.
  const engine::Vec3 screen = stage_->_uiRoot->worldScale();
  holder->setScale({1 / screen.x, 1 / screen.y, 1 / screen.z});
  const auto nameOf = [](const Player& one) { return "Pet_" + std::to_string(one.PlayerID()); };
  for (const auto& one : main()._players)
    if (const auto other = holder->find(nameOf(*one))) other->setActive(false);

  auto model = holder->find(nameOf(player));
  if (!model) {
    const PET_DATA* row = tables().PetDatas.find(player.EquipInfo().petInfo.id);
    model = row ? engine::assets::instantiate(row->ingamePrefab.str(), holder.get()) : nullptr;
    if (!model) return {};
    model->setLayer(holder->layer(), true);
    model->setName(nameOf(player));
    constexpr int overThePanels = 4000;
    for (const auto& part : model->allInChildren<engine::Renderer>(true))
      part->material().queue = overThePanels;
    if (const auto body = model->find("transform")) body->setPosition({0, 0, 0});
  }
  model->setActive(true);
  return model->find("transform/pet");
}
