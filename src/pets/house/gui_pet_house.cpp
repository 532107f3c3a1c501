/*
 * Shows the selected pet of the pet house with its values, portrait, countdown and buttons, and
 * turns taps into popups or messages to the server. The selection is the shared state: pet() looks
 * it up anew at each call, and UpdateContent redraws from that record after InitializePet has
 * settled on a pet. Broker events bring in hatchings, level and heart gains and new lists.
 * Initialize makes the list and the two tab panels, and redrawing checks for them until then.
 */
#include "pets/house/gui_pet_house.h"

#include "core/time_manager.h"
#include "data/records/rows_pet.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/pet_shop_prompt.h"
#include "net/messages/pets.h"
#include "pets/pet_abilities.h"
#include "pets/shared/pet_requests.h"
#include "pets/shared/popup_args.h"
#include "rules/pet_names.h"
#include "rules/pet_rules.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/empty_mark.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

using ExtensionDefine::isEgg;
using ExtensionDefine::IsVaild;

namespace {

const PetTab<GUIPet_House> house{Define::PET_TAB_TYPES::House, "Anchor/contents/house"};

// How far value is between from and to, held to 0..1: 150 between 100 and 300 gives 0.25. An empty
// or reversed range gives 0 instead of a division by zero.
float part(int64_t value, int64_t from, int64_t to) {
  return to > from ? std::clamp(static_cast<float>(value - from) / static_cast<float>(to - from), 0.f, 1.f)
                   : 0;
}

}  // namespace

std::string percentOf(float part, std::string_view form) {
  // Cuts to two decimals instead of rounding: 0.99996 becomes 9999 and then 99.99, where rounding
  // would tell 100 of a bar that isn't full.
  return text::format(form, std::floor(part * 10000) * 0.01);
}

const USER_PET_INFO& GUIPet_House::pet() const {
  // With nothing selected it asks for seq 0, and callers that need a real pet test the record with
  // IsVaild.
  return pets().GetPet(SelectedPet() ? SelectedPet()->seq : 0);
}

void GUIPet_House::created() {
  // The three animations play only while the panel is active. List changes are taken at other
  // times too, so that the list is current when the panel comes back.
  engine::Broker& broker = engine::Broker::common();
  broker.listen<EVENT_PET_HATCHING>(*this, [this](const EVENT_PET_HATCHING& event) {
    if (activeAndEnabled()) start(PlayHatchingAnimation(event.Seq), "hatching");
  });
  broker.listen<EVENT_UPDATE_PET_LEVEL_UP>(*this, [this](const EVENT_UPDATE_PET_LEVEL_UP& event) {
    if (activeAndEnabled()) OnLevelUp(event.PetInfo);
  });
  broker.listen<EVENT_UPDATE_PET_HEART_UP>(*this, [this](const EVENT_UPDATE_PET_HEART_UP& event) {
    if (activeAndEnabled()) OnHeartExpUp(event.PetInfo);
  });
  broker.listen<EVENT_UPDATE_PET_INVENTORY>(
      *this, [this](const EVENT_UPDATE_PET_INVENTORY& event) { OnUpdateInventory(event); });
}

// InitComponent hands the sort buttons a function that uses inventory_, so the list must be made
// before sorted_.apply runs. ProcessTutorial may reorder the list and therefore comes last.
void GUIPet_House::Initialize() {
  InitComponent();
  InitTabs();
  hatchAniSkipObj_->setActive(false);
  levelUpAniSkipObj_->setActive(false);
  petRootObj_->setScale(util::LoadSo<GlobalSo>().Pet.PetHouseDefaultScale);
  inventory_ = list_->getOrAdd<UIPetHouseInventory>();
  inventory_->SelectPet(pet().seq);
  inventory_->Initialize();
  inventory_->show(pets().AllPet());
  inventory_->SetNotify(true);
  sorted_.apply(SortOptions::Level);
  ProcessTutorial();
}

void GUIPet_House::InitComponent() {
  const auto bind = [this](const Part& button, auto action) { items::onTap(*button, *this, action); };
  bind(heartRewards_, [this] { OnRewardHeart(); });
  bind(collect_, [this] { SendTrainingResult(); });
  bind(toShop_, [] { publish(EVENT_UPDATE_PET_TAB{Define::PET_TAB_TYPES::Shop}); });
  bind(petGiveUpObj_, [this] { OnPetGiveUp(); });
  bind(feed_, [this] { OnFeed(); });
  bind(play_, [this] { OnTakeCareOf(); });
  bind(nicknameChangeObj_, [this] { OnInputNickName(); });
  // The switch shows its present side, so a tap on the off side registers the pet and one on the
  // on side takes it back.
  bind(lobbyPetOff_, [this] { start(OnLobbyPet(true)); });
  bind(lobbyPetOn_, [this] { start(OnLobbyPet(false)); });
  bind(guide_, [] { PopupManager::ShowPopupEx({.popupType = PopupType::PET_HOUSE_GUIDE}); });
  bind(levelUpAniSkipObj_, [this] { OnLevelUpAnimationSkip(); });
  EmptyMark::of(*whyEmpty_).isKnown = [] { return pets().isKnown; };
  sorted_.clear();
  sorted_.sort = [this](SortOptions option, bool detail) {
    if (option == SortOptions::Stamina)
      inventory_->OrderByStamina(detail);
    else
      inventory_->OrderByLevel(detail, Define::PET_TAB_TYPES::House);
  };
  sorted_.add(*byLevel_, *this, SortOptions::Level, true);
  sorted_.add(*byStamina_, *this, SortOptions::Stamina, false);
}

void GUIPet_House::InitTabs() {
  // The order here, that of tabPanels_ below and the index handed to SelectedTab must agree: 0 is
  // skills, 1 is stats.
  const std::array buttons{&skillTab_, &statTab_};
  for (int32_t index = 0; index < std::ssize(buttons); ++index)
    tabs_[index].Init(buttons[index]->get(), [this, index] { SelectedTab(index); }, this);
  auto& abilities = skillPanel_->getOrAdd<UIPetAbilityList>();
  abilities.Prefab = UIAbilityItem::smallPath;
  tabPanels_ = {&abilities, &statPanel_->getOrAdd<UIPetStatus>()};
  for (const auto& panel : tabPanels_) panel->Initialize();
}

void GUIPet_House::SelectedTab(int32_t index) {
  for (int32_t i = 0; i < std::ssize(tabs_); ++i) {
    tabs_[i].SetOn(i == index);
    if (tabPanels_[i]) tabPanels_[i]->SetVisible(i == index);
  }
}

// --- which pet

// An egg can't be selected. A tap on one asks whether to hatch it, and the present pet stays selected.
void GUIPet_House::SelectPet(int64_t seq) {
  const USER_PET_INFO& chosen = pets().GetPet(seq);
  // A seq that no pet has isn't taken for an egg. It goes on to UpdateContent, where InitializePet
  // picks a pet in its place.
  if (IsVaild(chosen) && isEgg(chosen)) {
    if (!pets().IsHatchingCompleted(seq)) return PopupManager::ShowToastID("pethouse_pet_waiting");
    start(AskToHatch(seq), "AskToHatch");
    return;
  }
  // Comes before the selection changes, as pet() would give the new pet afterwards. Choosing the
  // same pet again doesn't stop its fills here.
  if (seq != pet().seq) stopFills();
  GUIPetChildPanel::SelectPet(seq);
  UpdateContent();
}

engine::Routine GUIPet_House::AskToHatch(int64_t egg) {
  if (!co_await ask({.popupType = PopupType::OKCANCEL, .message = text::of("pet_egg_hatch_popup")}))
    co_return;
  ProcessTutorial();
  start(SendHatcing(egg), "SendHatcing");
}

engine::Routine GUIPet_House::SendHatcing(int64_t egg) {
  if (!tables().PetEggDatas.find(pets().GetPet(egg).id)) co_return;
  // The base's method is called directly, because SelectPet of this class would ask about the egg
  // again.
  GUIPetChildPanel::SelectPet(egg);
  UpdateIcon();
  const auto sent = NetworkProcess::Send_CG_PET_HATCHING(egg);
  const auto hatched = co_await reply<P_GC_PET_HATCHING>(sent);
  // A missing reply and a reply without a pet are handled alike. SelectPet(0) runs into
  // InitializePet, which leaves the egg for the equipped or the default pet.
  if (!hatched || hatched->userPetInfo.seq < 1) SelectPet(0);  // refused: shows a pet again
}

void GUIPet_House::InitializePet() {
  // A hatched pet stays selected. Otherwise the equipped pet comes first, then the default one,
  // then 0 for none.
  if (IsVaild(pet()) && !isEgg(pet())) return;
  const USER_PET_INFO* other = pets().GetDefaultPet();
  const int64_t equipped = pets().GetEquipPet().seq;
  GUIPetChildPanel::SelectPet(equipped > 0 ? equipped : other ? other->seq : 0);
}

// --- what is shown

void GUIPet_House::UpdateContent() {
  const bool isEmpty = pets().PetCount() < 1;
  emptyObj_->setActive(isEmpty);
  for (const Part* shown : {&contentObj_, &petIconObj_, &goPetLang_, &lobbyPetObj_, &petGiveUpObj_})
    (*shown)->setActive(!isEmpty);
  if (isEmpty) {
    count_->setText("0");
    countMax_->setText("0");
    if (inventory_) inventory_->UpdateContent();
    return;
  }
  // May change the selection, so it has to come before pet() is read below.
  InitializePet();
  UpdateContent(pet());
}

void GUIPet_House::UpdateContent(const USER_PET_INFO& selectedPet) {
  // Restarted by name, so that the watch for the new day follows the pet now shown.
  if (activeAndEnabled()) restart(UpdateResetTime(), "UpdateResetTime");
  for (const auto& effect : effectList_) effect->setActive(false);
  stopHatching();
  showPet();
  if (inventory_) {
    inventory_->SelectPet(selectedPet.seq);
    inventory_->UpdateContent();
  }
  showLobbyPet();
  // Comes after showPet, which hides the countdown and the check marks that this may turn on.
  UpdateTrainingTimes();
}

void GUIPet_House::showPet() {
  SelectedTab(0);
  UpdateText();
  items::hide(completedHatchObj_, completedTrainingObj_, remainObj_);
  UpdateIcon();
  updatePanels();
  UpdateHeartReward();
  UpdateLang();
}

void GUIPet_House::showLobbyPet() {
  SetLobbyPet(pets().IsLobbyEquipped() && pets().GetLobbyPet().seq == pet().seq);
}

void GUIPet_House::updatePanels() {
  for (const auto& panel : tabPanels_)
    if (panel) {
      panel->SelectPet(pet().seq);
      panel->UpdateContent();
    }
}

void GUIPet_House::UpdateText() {
  count_->setText(std::to_string(pets().AllPetCount()));
  countMax_->setText(std::to_string(tables().PetConfig->inventoryCnt));
  // Sets the values to 0 first. For an egg they stay so, with feeding locked; for a pet the two
  // calls at the end fill in the real ones.
  InitializeStatus();
  nicknameChangeObj_->setActive(!isEgg(pet()));
  if (isEgg(pet())) return dailyFoodLockObj_->setActive(true);
  UpdateProfile();
  UpdateActivity();
}

void GUIPet_House::InitializeStatus() {
  const bool isKnown = isEgg(pet()) ? tables().PetEggDatas.find(pet().id) != nullptr
                                    : tables().PetDatas.find(pet().id) != nullptr;
  if (!isKnown) return;
  petName_->setText(petNameOf(pet()));
  for (const Label* number : {&staminaValue_, &staminaMax_, &heartStep_, &heartPercent_, &exp_, &level_,
                              &foodLeft_, &foodMax_, &playsLeft_, &playsMax_})
    (*number)->setText("0");
  for (const Bar* bar : {&staminaProgress_, &heartProgress_, &expProgress_}) (*bar)->setValue(0);
  disposition_->setText(text::of("pet_egg_disposition"));
  dailyFoodLockObj_->setActive(isEgg(pet()));
  playLockObj_->setActive(isEgg(pet()));
  heartRewards_->setActive(!isEgg(pet()));
}

void GUIPet_House::UpdateProfile() {
  const USER_PET_INFO& shown = pet();
  const PET_DISPOSITION_DADA* disposition = tables().PetDisposition.find(shown.dispositionID);
  if (!disposition) return;
  level_->setText(std::to_string(shown.level));
  disposition_->setText(text::of(disposition->name.view()));
  // The bar covers the present level alone: if that runs from 200 to 300 exp, 250 fills half of
  // it.
  showExp(part(shown.exp, ExtensionDefine::LevelToExp(shown, shown.level - 1),
               ExtensionDefine::CurrentLevelToExp(shown)),
          ExtensionDefine::MaxLevel(shown) == shown.level);
}

void GUIPet_House::showExp(float filled, bool isGreatest, std::string_view form) {
  expProgress_->setValue(filled);
  exp_->setText(isGreatest ? text::of("lobby_exp") : percentOf(filled, form));
}

void GUIPet_House::UpdateActivity() {
  const USER_PET_INFO& shown = pet();
  const PET_DATA* kind = tables().PetDatas.find(shown.id);
  if (isEgg(shown) || !kind) return;
  const int32_t mostStamina = ExtensionDefine::MaxStamina(shown);
  staminaValue_->setText(std::to_string(shown.stamina));
  staminaMax_->setText(std::to_string(mostStamina));
  staminaProgress_->setValue(part(shown.stamina, 0, mostStamina));
  foodLeft_->setText(std::to_string(ExtensionDefine::EnableEatCount(shown)));
  foodMax_->setText(std::to_string(kind->eatCnt));
  dailyFoodLockObj_->setActive(ExtensionDefine::IsFoodLock(shown));
  playsLeft_->setText(std::to_string(ExtensionDefine::EnableToyCount(shown)));
  playsMax_->setText(std::to_string(kind->toyCnt));
  playLockObj_->setActive(ExtensionDefine::IsToyLock(shown));

  // A kind without heart rewards ends here, and its heart values keep the 0 set by
  // InitializeStatus.
  if (tables().PetHeartDatas.find(shown.id).empty()) return rewardStateRoot_->setActive(false);
  const int32_t step = ExtensionDefine::HeartExpToStep(shown);
  const bool isGreatest = ExtensionDefine::IsMaxHeartStep(shown);
  // Runs from this step's threshold to the next: 150 between 100 and 200 reads 50.00%.
  const float filled = part(shown.heartExp, ExtensionDefine::HeartStepToExp(shown, step),
                            ExtensionDefine::HeartStepToExp(shown, step + 1));
  heartStep_->setText(std::to_string(step));
  heartProgress_->setValue(filled);
  heartPercent_->setText(isGreatest ? "max" : percentOf(filled));
  // Hidden only when the top step is reached and no reward is left to claim.
  rewardStateRoot_->setActive(!isGreatest || ExtensionDefine::IsHeartReward(shown));
}

void GUIPet_House::UpdateIcon() {
  const USER_PET_INFO& shown = pet();
  icon_->object().setActive(isEgg(shown));
  for (const Part* ofPets : {&petRootObj_, &petGiveUpObj_, &lobbyPetObj_})
    (*ofPets)->setActive(!isEgg(shown));
  if (isEgg(shown)) {
    icon_->setPath(petPictureOf(shown));
    return;
  }
  const auto model = CreatePet(shown.id);
  figures_.hideAllBut(shown.id);
  // While the tab is out of sight the figure is made, but neither switched on nor set to Idle
  // here.
  if (!model || !IsVisible()) return;
  model->object().setActive(true);
  model->ChangeState(PetState::Idle);
}

engine::Ref<LobbyPet> GUIPet_House::CreatePet(int32_t petId) {
  const PET_DATA* kind = tables().PetDatas.find(petId);
  return kind ? figures_.of(*kind, *petRootObj_) : nullptr;
}

engine::Ref<LobbyPet> GUIPet_House::figure() { return isEgg(pet()) ? nullptr : figures_.find(pet().id); }

// Counts down to the end of a lesson or of a training. If both run, it tells that of the training.
void GUIPet_House::UpdateTrainingTimes() {
  remainTime_.stop();
  if (isEgg(pet())) return;
  // The training comes second, so its countTo replaces the lesson's: with a lesson until 500 and a
  // training until 800, at 400 the clock counts to 800. An end below 1 is passed over.
  for (const int64_t end : {pet().skillEducationTime, pet().trainingTime}) {
    if (end < 1) continue;
    if (now() < end) {
      countTo(end);
      continue;
    }
    items::hide(remainObj_, completedHatchObj_);
    completedTrainingObj_->setActive(true);
  }
}

void GUIPet_House::countTo(int64_t end) {
  remainDesc_->setText(text::of("pethouse_pet_edu"));
  remainObj_->setActive(true);
  remainTime_.until(
      end, [](int64_t left) { return strings().TimeToStr(left, true); },
      [this] {
        remainObj_->setActive(false);
        // Goes through both times again. The end has now passed, so the check mark appears.
        UpdateTrainingTimes();
      });
}

void GUIPet_House::UpdateHeartReward() {
  if (!SelectedPet()) return;
  // A claimed step holds its number and an open one 0, so {1, 2, 0} doesn't count as all.
  const bool hasAll = std::ranges::none_of(pet().heartReward, [](int32_t step) { return step < 1; });
  allHeartRewards_->setActive(hasAll);
  heartRewardWaits_->setActive(!hasAll && ExtensionDefine::IsHeartReward(pet()));
}

void GUIPet_House::UpdateLang() {
  goPetLang_->setActive(SelectedPet());
  languages_.show(pet());
}

engine::Routine GUIPet_House::UpdateResetTime() {
  // Kept, because the player may choose another pet while this waits. beginDay is tried once a
  // second until it succeeds or the pet is gone, and the values are redrawn only if that pet is
  // still the one shown.
  const int64_t seq = pet().seq;
  while (pets().holds(seq) && !pets().beginDay(seq)) co_await engine::seconds(1);
  if (pet().seq == seq) UpdateActivity();
}

// --- what the player does

void GUIPet_House::OnFeed() { pets().OnFeed(pet()); }

void GUIPet_House::OnTakeCareOf() {
  if (isEgg(pet())) return;
  if (ExtensionDefine::EnableToyCount(pet()) < 1) return PopupManager::ShowToastID("non_pethouse_count");
  if (ExtensionDefine::IsToyLock(pet())) return;
  if (util::CheckOrMovePetShop(Define::ITEM_TYPE::ITEM_TYPE_PET_TOY, Define::PET_TAB_TYPES::Shop,
                               static_cast<int32_t>(PetShopMenuTypes::Toy)))
    return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::PET_ITEM_INVENTORY, .arg = PetWarehouseArg{PetWarehouseArg::Toy, pet()}});
}

void GUIPet_House::OnPetGiveUp() {
  if (!IsVaild(pet()) || isEgg(pet())) return;
  if (pet().seq == pets().GetEquipPet().seq) return PopupManager::ShowToastID("pet_delet_toast_1");
  // The seq is copied, since the selection can change while the question is open. Whether the pet
  // is still there is checked at the answer.
  PopupManager::ShowPopupEx({.popupType = PopupType::PET_GIVEUP, .okAction = [seq = pet().seq] {
                               if (pets().holds(seq)) NetworkProcess::Send_CG_PET_KILL(seq);
                             }});
}

void GUIPet_House::OnInputNickName() {
  if (!IsVaild(pet()) || isEgg(pet())) return;
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::PET_RENAMING, .arg = PetRenamingArg{pet().seq, !hasNickname(pet())}});
}

void GUIPet_House::OnRewardHeart() {
  if (allHeartRewards_->active()) return;
  PopupManager::ShowPopupEx({.popupType = PopupType::PET_HEART_REWARD, .arg = pet().seq});
}

// The switch turns at once, and back if the server has it otherwise.
engine::Routine GUIPet_House::OnLobbyPet(bool isRegistered) {
  // Kept over the waits below, so that the message names the pet that was tapped.
  const int64_t seq = pet().seq;
  if (!IsVaild(pet()) || isEgg(pet()) || isRegistered == IsLobbyPet()) co_return;
  if (!ExtensionDefine::IsEnableLobbyPet(pet())) co_return PopupManager::ShowToastID("lobbypet_btn_toast");
  const int64_t walking = pets().GetLobbyPet().seq;  // 0 if no pet walks in the lobby
  // Asks when another pet walks there. The same pet, or 0, goes straight on.
  if (walking > 0 && walking != seq &&
      !co_await ask({.popupType = PopupType::OKCANCEL, .message = text::of("lobbypet_popup_1")}))
    co_return;
  SetLobbyPet(isRegistered);
  if (!isRegistered) PopupManager::ShowToastID("lobbypet_toast_2");
  // A -1 in place of a seq takes the pet out of the lobby.
  const auto sent = NetworkProcess::Send_CG_PET_LOBBY_FIX(isRegistered ? seq : -1);
  if (!co_await reply<P_GC_PET_LOBBY_FIX>(sent)) showLobbyPet();
}

void GUIPet_House::SendTrainingResult() {
  const USER_PET_INFO& shown = pet();
  if (!IsVaild(shown) || ExtensionDefine::isLearning(shown)) return;
  // Without a training time the result asked for is that of a lesson. While isLearning holds,
  // nothing is sent at all.
  if (shown.trainingTime < 1)
    NetworkProcess::Send_CG_PET_EDUCATION_RESULT(shown.seq, false);
  else
    NetworkProcess::Send_CG_PET_TRAINING_RESULT(shown.seq, false);
}

// --- the list

void GUIPet_House::OnUpdateInventory(const EVENT_UPDATE_PET_INVENTORY& event) {
  using Tab = Define::PET_TAB_TYPES;
  // A list marked Max is taken as well as one marked House; those for other tabs are passed over.
  if (!inventory_ || (event.TabIndex != Tab::Max && event.TabIndex != Tab::House)) return;
  inventory_->show(event.PetList);
  // show has put in a new list, so the chosen order has to be applied again.
  sorted_.applyCurrent();
}

// Shows a player without a pet how the first egg hatches.
void GUIPet_House::ProcessTutorial() {
  constexpr const char* lesson = "tutorial_pet_guide";
  SceneMessageEx* scene = SceneMessageEx::current();
  if (pets().PetCount() > 0 || !pets().GetHatchingCompletedEgg() || !scene || scene->IsPlayingTutorial())
    return;
  if (!SceneMessageEx::IsTutorialCompleted(lesson)) inventory_->OrderByTutorial();
  if (scene->ProcessTutorial(lesson))
    PopupManager::CloseAllPopup();
  else if (DirectMoveManager::Instance().HasWork())
    DirectMoveManager::Instance().DoWork();
}

// --- coming and going

void GUIPet_House::OnShow() {
  UpdateContent();
  if (inventory_) inventory_->SetVisible(true);
}

void GUIPet_House::OnHide() {
  stop("UpdateResetTime");
  stopFills();
  // Dropping the selection makes InitializePet choose again, so the next visit begins with the
  // equipped or the default pet, not the one last looked at.
  GUIPetChildPanel::SelectPet(0);
  InitializePet();
}

void GUIPet_House::Release() {
  remainTime_.stop();
  sorted_.clear();
  GUIPetChildPanel::SelectPet(0);
  items::hide(hatchAniSkipObj_, levelUpAniSkipObj_);
}

// Hidden here as well, so that a panel disabled in the middle of an animation leaves no skip layer
// behind.
void GUIPet_House::disabled() { items::hide(hatchAniSkipObj_, levelUpAniSkipObj_); }
