#include "ui/direct_move_manager.h"

#include "app/application.h"
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/match_entry.h"
#include "app/tournament_state.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "rules/content_rules.h"
#include "rules/event_times.h"
#include "rules/ladder_grades.h"
#include "ui/current_gui.h"
#include "ui/direct_move_routes.h"
#include "ui/gui_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/lock_checks.h"
#include "ui/not_open_yet.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/ui_events.h"

using Move = DirectMoveManager::Move;
using Start = Route::Start;

namespace {

std::map<Move, Shortcut::Steps>& shortcuts() {
  static std::map<Move, Shortcut::Steps> all;
  return all;
}

Shortcut::Steps stepsOf(Move code) {
  const auto found = shortcuts().find(code);
  return found == shortcuts().end() ? Shortcut::Steps() : found->second;
}

bool isInWaitingRoom() {
  return global().isIn(SCENE::SCENE_ROOM, SCENE::SCENE_TOURNAMENT_ROOM, SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM,
                       SCENE::SCENE_FINAL_TOURNAMENT_ROOM, SCENE::SCENE_TEAM_TAG_MATCH);
}

void closePopups() {
  if (GUIManager* gui = GUIManager::Instance()) gui->DestroyAllPopup();
}

// Shows the guide only if the player sees the place: not while the scene changes, nor behind a popup.
void showGuide(Move code) {
  if (global()._nextScene == SCENE::SCENE_NONE && GUIManager::openPopups() == 0) GuideCtrl::ShowGuide(code);
}

bool isOpen(Move code) {
  if (const auto own = stepsOf(code).isOpen) return own();
  switch (code) {
    case Move::PLAY_GAME_UNIVERSE:
      return util::IsUniverseTime();
    case Move::GUILD_SHOP:
    case Move::GUILD_EMBLERM:
    case Move::GUILD_AGIT:
      return GuildManager::IsGuildJoin();
    case Move::GUILD_CREATE:
      return !GuildManager::IsGuildJoin();
    case Move::TOURNAMENT:
      return cup().info.has_value();
    default:
      return true;
  }
}

void showPetFood() {
  publish(EVENT_UPDATE_PET_SHOP_TAB{PetShopMenuTypes::Food});
  publish(EVENT_UPDATE_PET_TAB{Define::PET_TAB_TYPES::Shop});
}
const Shortcut petFood{Move::PET_SHOP_FOOD, {.arrive = showPetFood}};

}  // namespace

Shortcut::Shortcut(Move code, Steps steps) {
  if (!shortcuts().emplace(code, steps).second)
    throw std::logic_error("shortcut " + std::to_string(code) + " is registered twice");
}

// --- looking up

Move DirectMoveManager::GetMoveType(int32_t placeId) {
  const ITEM_GET_PLACE_INFO* place = tables()._itemGetPlaceInfoMap.find(placeId);
  return place ? Move{place->type} : Move::NONE;
}

void DirectMoveManager::SetIDFromMoveType(Move moveType) {
  const auto& places = tables()._itemGetPlaceInfoMap;
  const auto place = std::ranges::find(places, int32_t(moveType), &ITEM_GET_PLACE_INFO::type);
  id_ = place == places.end() ? 0 : place->ID;
}

SceneKind DirectMoveManager::GetTargetScene(Move type) {
  const Route* route = Route::of(type);
  return route ? route->scene : SCENE::SCENE_NONE;
}

engine::Ref<engine::Object> DirectMoveManager::currentScreen() {
  const GUIManager* gui = currentGui();
  return gui ? gui->_goCurrentRootUI : nullptr;
}

bool DirectMoveManager::CanMove(Move type, bool showErrorLog) {
  const SceneKind scene = GetTargetScene(type);
  if (scene == SCENE::SCENE_NONE) return false;
  // These are left by their own way out.
  if (global().isInMatch() || isInWaitingRoom() || matchEntry().isSearch()) {
    if (showErrorLog) PopupManager::ShowToastID("mission_shortcut_fail_alert");
    return false;
  }
  if (showErrorLog ? util::ProcessIsUserLevelLocked(scene) : util::IsUserLevelLocked(scene)) return false;
  if (showErrorLog && scene == SCENE::SCENE_GUILD_AGIT && util::lacksGuildRecord()) return false;
  if (type == Move::SKILLCARD_ENCHANT) {
    const Refusal why = whyLevelIsTooLow(Define::CONTENT_LEVEL_LIMIT::LL_SKILLCARD_ENCHANT);
    return showErrorLog ? !refused(why) : !why;
  }
  if (isOpen(type)) return true;
  if (showErrorLog) PopupManager::ShowToastID("mission_shortcut_fail_alert");
  return false;
}

// --- setting out

void DirectMoveManager::StartMove(TYPE type, int32_t placeId, std::string toastMessage) {
  StartMove(type, GetMoveType(placeId), std::move(toastMessage));
}

void DirectMoveManager::StartMove(TYPE type, Move moveType, std::string toastMessage, bool isGuide,
                                  std::any popupArg) {
  type_ = type;
  SetIDFromMoveType(moveType);
  toastMessage_ = std::move(toastMessage);
  isGuide_ = isGuide;
  popupArg_ = std::move(popupArg);
  from_ = global().currentScene;
  if (!Route::of(moveType)) engine::logWarning("no shortcut has the number " + std::to_string(moveType));
  if (!CanMove(moveType, true)) {
    // The reason that the player has been told must not be replaced at once.
    if (GetTargetScene(moveType) != SCENE::SCENE_NONE) toastMessage_.clear();
    return Clear();
  }
  setOut(moveType);
  // A move that still waits for its screen shows the guide when it has arrived.
  const bool isThere = !HasWork() || Route::of(moveType)->start == Start::staysPending;
  if (isGuide && isThere) showGuide(moveType);
}

void DirectMoveManager::setOut(Move moveType) {
  const Route& route = *Route::of(moveType);
  if (route.start == Start::nothing) return Clear();  // otherwise the next scene would take up the move
  const bool foundsGuild =
      route.start == Start::guildCreate || (route.start == Start::guild && !GuildManager::IsGuildJoin());
  scene_ = foundsGuild ? SCENE::SCENE_GUILD_CREATE : route.scene;

  if (!global().isIn(scene_)) {
    closePopups();
    if (route.start == Start::subStory) storymodeInfo().selectedMainPhase = tables().GetLastStoryMainPhase();
    return global().ChangeScene(scene_, route.start == Start::pet, route.start == Start::subStory);
  }

  switch (route.start) {
    case Start::staysPending:
      return;
    case Start::sceneOnly:
    case Start::guild:
    case Start::guildCreate:
      return Clear();
    case Start::keepPopups:
      return DoWork();
    case Start::showPopup:
      // One that fades out is still found, and is opened again.
      if (const POPUP_Base* there = PopupManager::GetPopupRoot(route.arrival.isThere);
          there && there->isOpen())
        return Clear();
      closePopups();
      DoWork();
      return Clear();
    default:
      closePopups();
      DoWork();
  }
}

// --- arriving

void DirectMoveManager::DoWork() {
  const Move code = GetMoveType(id_);
  const Route* route = Route::of(code);
  if (!route || route->scene != global().currentScene) {
    Clear();
    // The scene where a guild is founded is not that of its route.
    const bool founds = code == Move::GUILD_CREATE && global().isIn(SCENE::SCENE_GUILD_CREATE);
    if (isGuide_ && founds) showGuide(code);
    return;
  }
  if (type_ == SHOP_NAVIGATION) global().ClearPrevScene();

  // The move stays pending, for the next controller to look at.
  if ((code == Move::VEY_MALL || code == Move::PLAY_BOX) && refused(ladder::whyIsBanned()))
    return toastMessage_.clear();

  if (code == Move::VEY_MALL && refused(ladder::whyNotVeyMall()))
    toastMessage_.clear();
  else if (const auto arrive = stepsOf(code).arrive)
    arrive();
  else if (route->arrival.own) {
    engine::logWarning("no shortcut does this: " + std::string(route->arrival.own));
    toastMessage_.clear();
    tellNotOpenYet();
  } else if (route->arrival.opens != PopupType::NONE)
    showAskedPopup(
        {.popupType = route->arrival.opens, .arg = code == Move::BANNER_MALL ? popupArg_ : std::any()});
  Clear();
  if (isGuide_) showGuide(code);
}

void DirectMoveManager::leaveFor(SceneKind nextScene) {
  if (!HasWork() || scene_ == nextScene) return;
  toastMessage_.clear();  // it speaks of the place that the player doesn't come to
  Clear();
}

void DirectMoveManager::Clear() {
  const std::string toast = std::exchange(toastMessage_, {});
  id_ = 0;
  popupArg_.reset();
  if (!toast.empty() && !isGuide_ && !IsGuideTutorialInProcess())
    PopupManager::ShowToast(toast, PopupManager::TOAST::GUIDE_MISSION);
}
