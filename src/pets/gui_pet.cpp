/*
 * Runs the pet screen by turning taps, server replies and broadcast events into changes of its
 * tabs and panels. GUIPet::Initialize subscribes to the events, builds the tabs, draws the panels
 * and then opens the house. The tab index is the shared key: buttons, panels and guide pages are
 * all looked up by it. PetSceneMessage answers further pet replies with toasts and with events,
 * and GUIPet hears EVENT_UPDATE_PET among them and passes the pet to the visible panel.
 */
#include "pets/gui_pet.h"

#include "app/game_global.h"
#include "core/saved.h"
#include "net/messages/errors.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_requests.h"
#include "pets/shared/popup_args.h"
#include "rules/alert_marks.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<GUIPet> screen{"GUIPet", "PET_UI_ROOT"};
}

// The order matters. InitComponent fills childPanel_ before the loop uses it, the loop leaves the
// panels hidden before SelectedTab shows one, and the guide is set up before ShowGuideCtrl may
// open it.
void GUIPet::Initialize() {
  UIRootEx::Initialize();
  engine::Broker& broker = engine::Broker::common();
  listen(broker.received<EVENT_UPDATE_PET_TAB>(),
         [this](const EVENT_UPDATE_PET_TAB& event) { SelectedTab(event.TabIndex); });
  listen(broker.received<EVENT_UPDATE_PET>(),
         [this](const EVENT_UPDATE_PET& event) { OnUpdateSelectedPet(event.PetInfo.seq); });
  listen(broker.received<EVENT_TRAINING_PET_STATUS_RESULT>(), &GUIPet::OnTrainingStatusResult);
  listen(marksChanged(), &GUIPet::showNews);
  on<P_GC_PET_LIST>(*this, [this](const P_GC_PET_LIST&) {
    publishPetInventory();
    UpdateContent();
  });

  InitComponent();
  for (const auto& panel : childPanel_)
    if (panel) {
      panel->Initialize();
      panel->SetVisible(true);  // draws its content for the first time
      panel->SetVisible(false);
    }
  SelectedTab(Tabs::House);
  InitGuideCtrl();
  ShowGuideCtrl();
  InitBack([] { global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY); });
  items::onTap(*warehouse_, *this, [this] { OnOpenInventory(); });
  UpdateContent();
  // Comes last, so that opening the house above can't override a tab that the pending work
  // selects.
  if (DirectMoveManager::Instance().HasWork()) DirectMoveManager::Instance().DoWork();
}

void GUIPet::Release() {
  for (const auto& panel : childPanel_)
    if (panel) panel->Release();
  UIRootEx::Release();
}

void GUIPet::InitComponent() {
  for (int32_t index = 0; index < Tabs::Max; ++index) {
    if (!buttons_[index]) continue;
    tabBtns_[index].Init(buttons_[index].get(), [this, index] { tapTab(index); }, this);
    tabBtns_[index].SetLock(index == Tabs::Lock_2);
  }
  // A panel is made only if the prefab has its place; otherwise the entry stays empty, which is
  // why the loops over childPanel_ test each one. An index outside the array makes at() throw.
  for (const auto& [index, tab] : PetTabEntry::all())
    if (const auto place = object().find(tab.path)) childPanel_.at(index) = tab.make(*place);
}

// The locked tab answers with a toast and leaves the open tab as it is. A tap on the tab already
// open does nothing.
void GUIPet::tapTab(int32_t index) {
  if (index == Tabs::Lock_2) return PopupManager::ShowToastID("Contents_Comming_soon");
  if (index != tabIndex_) SelectedTab(index);
}

// A locked tab never counts as open, so tabIndex_ moves only to an unlocked tab that has a button.
// Choosing the training tab, for instance, switches the house button off and hides its panel in
// the same pass.
void GUIPet::SelectedTab(int32_t index) {
  for (int32_t i = 0; i < Tabs::Max; ++i) {
    if (!tabBtns_[i]._Go) continue;
    const bool isOpen = !tabBtns_[i].IsLock() && i == index;
    if (!tabBtns_[i].IsLock()) tabBtns_[i].SetOn(isOpen);
    if (childPanel_[i]) childPanel_[i]->SetVisible(isOpen);
    if (isOpen) tabIndex_ = index;
  }
}

void GUIPet::showNews() {
  UpdateNotify(Tabs::House, pets().IsNew());
  UpdateNotify(Tabs::Training, pets().IsTrainingCompleted());
}

// Hidden panels are updated too, because SelectedTab only changes visibility and asks for no new
// content.
void GUIPet::UpdateContent() {
  showNews();
  for (const auto& panel : childPanel_)
    if (panel) panel->UpdateContent();
}

void GUIPet::UpdateNotify(int32_t tabType, bool isNew) {
  if (!tabBtns_.at(tabType).IsLock()) tabBtns_[tabType].SetNew(isNew);
}

// Only a visible panel is told; the others keep their own selection.
void GUIPet::OnUpdateSelectedPet(int64_t seq) {
  for (const auto& panel : childPanel_)
    if (panel && panel->IsVisible()) panel->SelectPet(seq);
}

void GUIPet::OnTrainingStatusResult(const EVENT_TRAINING_PET_STATUS_RESULT& result) {
  open({.popupType = PopupType::PET_TRAINING_RESULT,
        .arg = TwoPetsArg{result.BeforePetInfo, result.AfterPetInfo}});
}

void GUIPet::OnOpenInventory() { open({.popupType = PopupType::PET_ITEM_INVENTORY}); }

void GUIPet::InitGuideCtrl() {
  guideCtrl_->Init(
      [this]() -> int32_t {
        // The entries must stand in the order of the tab indexes. The index is read at each call,
        // so the guide follows the open tab: index 1 gives PetTraining, and an index of 4 or more
        // gives None.
        constexpr std::array guides{EContent::PetHouse, EContent::PetTraining, EContent::Shop,
                                    EContent::PetLang};
        return tabIndex_ < std::ssize(guides) ? guides[tabIndex_] : EContent::None;
      },
      object(), guideButton_.get());
}

void GUIPet::ShowGuideCtrl() {
  const Saved<int32_t> wasShown{"PET_GUIDE"};
  if (wasShown == 0) {
    // Stored before the guide opens, so later visits find 1 and don't open it by themselves.
    wasShown.set(1);
    guideCtrl_->Show(true);
  }
}

// --- the scene

namespace {

struct PetSceneMessage : SceneMessageEx {
  void Initialize() override {
    SceneMessageEx::Initialize();
    const auto tell = [](const char* key) { PopupManager::ShowToastID(key); };

    on<P_GC_ERROR>(*this, [=](const P_GC_ERROR& error) {
      // Only the education error cancels the training; other codes have no effect in this handler.
      if (error.errorCode == PACKET_ERROR_CODE::ERROR_PET_EDUCATION) publish(EVENT_SKILL_TRAINING_CANCEL());
    });
    on<P_GC_PET_FOOD>(*this, [=](const P_GC_PET_FOOD&) { tell("usefood_toast_1"); });
    on<P_GC_PET_TOY>(*this, [=](const P_GC_PET_TOY&) { tell("usetoy_toast_1"); });
    on<P_GC_PET_KILL>(*this, [=](const P_GC_PET_KILL&) {
      tell("pet_delet_toast_2");
      publishPetInventory();
      // No pet is named here, so listeners get a default PetInfo, unlike after a nickname change,
      // which sends the renamed pet.
      publish(EVENT_UPDATE_PET());
    });
    on<P_GC_PET_NICKNAME_CHANGE>(*this, [=](const P_GC_PET_NICKNAME_CHANGE& reply) {
      tell("pethouse_name_toast_2");
      publish(EVENT_UPDATE_PET{reply.userPetInfo});
    });
    on<P_GC_PET_LOBBY_FIX>(*this, [=](const P_GC_PET_LOBBY_FIX& reply) {
      // A lobbyPetSeq above 0 picks the first toast, and 0 picks the second.
      tell(reply.userPetEquipInfo.lobbyPetSeq > 0 ? "lobbypet_toast_1" : "lobbypet_toast_2");
    });
    on<P_GC_PET_BUY_RECOMMEND_MALL>(*this, [=](const P_GC_PET_BUY_RECOMMEND_MALL&) {
      publishPetInventory();
      publish(EVENT_UPDATE_PET_SHOP_DATA());
    });
  }
};
// Ties the scene to its message handler and prefab. The path ends in the root name given to
// `screen` above.
const Scene<PetSceneMessage> scene{
    SCENE::SCENE_PET, "GUIPet", "Prefab/GUI/Pet/PET_UI_ROOT", {.tutorials = true}};

}  // namespace
