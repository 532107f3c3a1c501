#include "collection/shared/collection_scene.h"

#include "app/changed_offers.h"
#include "data/records/define.h"
#include "items/purchase_dialogs.h"
#include "missions/duelist/guide_missions.h"
#include "net/messages/gacha.h"
#include "net/messages/lobby.h"
#include "text/text_of.h"
#include "ui/bundle_notice.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

bool CollectionScene::isNamedByGuideMission(std::string_view tutorial) {
  return util::CanGuideMissionTutorial(tutorial);
}

void CollectionScene::begin(std::initializer_list<std::string_view> tutorials) {
  ClearAction();
  AddAction(PhaseType::Else, [this] {
    closeDraw();
    Entry();
  });
  if (const auto named = std::ranges::find_if(tutorials, isNamedByGuideMission); named != tutorials.end())
    ProcessTutorial(*named);
  PlayActionPhase();
}

void CollectionScene::hearDrawNews() {
  on<P_GC_REFRESH_WEB_DATA>(*this, [this](const P_GC_REFRESH_WEB_DATA& notice) {
    if (!changesOffers(notice.webRefreshType) || !isDrawOpen()) return;
    util::leaveChangedOffers([this] {
      closeDraw();
      releaseBundleNotice();  // a reveal may have held it
    });
  });
  on<P_GC_REWARD_GACHA_MILEAGE>(*this, [this](const P_GC_REWARD_GACHA_MILEAGE&) {
    refreshDraw();
    PopupManager::ShowPopupEx({.message = text::of("s_GachaMileage_Reward")});
    if (POPUP_Base* mileage = PopupManager::GetPopupRoot(PopupType::GACHA_MILEAGE)) mileage->Close();
  });
}
