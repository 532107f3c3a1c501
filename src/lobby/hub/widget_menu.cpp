/*
 * Runs the menu that slides over the lobby, from binding its buttons to packing those that apply
 * into rows. `Show()` binds them on first use, plays the opening clip, fills the slots through
 * `ProcessExpandMenu()` and may start a tutorial. Closing goes through a routine that waits for
 * the clip before it hides the object. `isClosing_` and the back button's entry tie the two
 * together: `Show()` renews both, and closing uses them up.
 */
#include "lobby/hub/widget_menu.h"

#include "app/content_records.h"
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/mini_game_requests.h"
#include "app/player_status.h"
#include "app/remembered.h"
#include "commerce/packages/timed_offers.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/badges.h"
#include "lobby/gui_lobby.h"
#include "lobby/hub/center_info.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/hub/side_menu.h"
#include "rules/ladder_grades.h"
#include "society/friends/community_arg.h"
#include "society/match_log/last_games.h"
#include "society/rankings/odd_season.h"
#include "ui/awaited_motions.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/scene_message_ex.h"

using engine::Object;

namespace {

const TemplateClass<GUILobbyWidgetMenu> registered{"GUILobbyWidgetMenu", "LOBBY_POPUP_WIDGET"};

// The window's height is made of these: one `rowHeight` for each row, and `windowFrame` once.
constexpr int rowHeight = 104, windowFrame = 36;

void OnButton_btn_guide_mission() {
  if (const auto& guide = lobbyFeeds().guideMission) return guide->show({});
  PopupManager::ShowToastID("complete_guide_mission_alert_desc");
}

// A banned player is turned away first. The menu closes only if the popup really opened, so a
// failed attempt leaves the player where they were.
void OnButton_btn_play_box() {
  if (refused(ladder::whyIsBanned())) return;
  if (PopupManager::ShowPopupEx({.popupType = PopupType::PLAYBOX_NEW}))
    onScreen(&GUILobbyWidgetMenu::OnButton_btn_close);
}

// Below the required level the tap does nothing; a level equal to it is enough. The scores are
// requested before the scene changes.
void OnButton_btn_minigame() {
  if (global().GetMyLevel() < tables().GetUiDefineValue(UIDefine::OPEN_TAPTAP_LEVEL)) return;
  NetworkProcess::Send_CG_MINIGAME_SCORE();
  global().ChangeScene(GameGlobal::SCENE::SCENE_MINIGAME);
}

// The marks are raised twice: at once after the popup is requested, and again through its
// `okAction`.
void OnButton_btn_Badge() {
  PopupManager::ShowPopupEx({.popupType = PopupType::BADGE, .okAction = [] { marksChanged()(); }});
  marksChanged()();
}

// The side menu has one button for offers. While a newcomer's offer takes it, the others are found here.
bool IsShow_UrgentPopup() { return hub::newbieOfferEnd() && hub::urgentOffersEnd(); }

bool isNoReview() { return !util::IsReview(); }

// The mini game's button shows this mark only until the content counts as visited, even if a
// reward still waits.
const MarkSource miniGameReward{Mark::miniGame,
                                [] { return miniGames().userMiniGameRankingExistsReward.HaveReward(); }};

// The paths start at `panel_`. The `menuTop` entries keep their places in the template, while the
// `menu` entries are moved into slots by `ProcessExpandMenu()`, so hiding one lets the later ones
// move up.
const LobbyButton buttons[] = {
    {LobbyPlace::menuTop,
     "menu_01/menu/btn_attendance",
     {.open = [] { onScreen(&GUIlobby::ShowPopupStamp); }, .isMarked = marked(Mark::stamp)}},
    {LobbyPlace::menuTop,
     "menu_01/menu/btn_community",
     {.open = opensPopup(PopupType::COMMUNITY, CommunityArg{CommunityArg::STATE::ADMIN}),
      .isMarked = marked(Mark::friends),
      .isShown = util::IsShowInReview}},
    {LobbyPlace::menuTop,
     "menu_01/menu/btn_hall_of_fame ",
     {.open = opensPopup(PopupType::HALL_OF_FAME), .isShown = isNoReview}},
    {LobbyPlace::menuTop,
     "menu_01/menu/btn_guide_mission",
     {.open = OnButton_btn_guide_mission,
      .isMarked = marked(Mark::guideMission),
      .dress = [](Object& button) { hub::show(button, "lock", !lobbyFeeds().guideMission); }}},

    {LobbyPlace::menu, "Btn/btn_membership", {.open = opensPopup(PopupType::MEMBERSHIP_INFO)}},
    {LobbyPlace::menu,
     "Btn/btn_vey_mall",
     {.open = [] { onScreen(&GUILobbyCenterInfo::OnButton_btn_vey_mall); }}},
    {LobbyPlace::menu,
     "Btn/btn_research",
     {.open = opensScene(GameGlobal::SCENE::SCENE_RESEARCH), .isMarked = marked(Mark::research)}},
    {LobbyPlace::menu,
     "Btn/btn_schedule",
     {.open = opensPopup(PopupType::SCHEDULE), .isMarked = marked(Mark::schedule), .isShown = isNoReview}},
    {LobbyPlace::menu, "Btn/btn_guide", {.open = opensPopup(PopupType::MORROWVANE_GUIDE_POPUP)}},
    {LobbyPlace::menu,
     "Btn/btn_play_box",
     {.open = OnButton_btn_play_box, .isMarked = marked(Mark::playBox)}},
    {LobbyPlace::menu,
     "Btn/btn_decorating",
     {.open = opensPopup(PopupType::POPUP_DECORATE_INVENTORY), .isMarked = marked(Mark::decoration)}},
    {LobbyPlace::menu,
     "Btn/btn_minigame",
     {.open = OnButton_btn_minigame,
      .isMarked = [] { return !hub::wasVisited(hub::Content::MINIGAME) && isMarked(Mark::miniGame); }}},
    {LobbyPlace::menu, "Btn/btn_game_record", {.open = showLastGames}},
    {LobbyPlace::menu,
     "Btn/btn_badge",
     {.open = OnButton_btn_Badge,
      .isMarked = marked(Mark::badge),
      .isShown = [] { return tables().IsOpenBadge(); }}},
    {LobbyPlace::menu,
     "Btn/btn_urgent_popup",
     {.open =
          [] {
            // The list is fetched at the tap, not at the last refresh. Only the general offers are
            // asked for, as the side menu's button already leads to the newcomer's.
            PopupManager::ShowPopupEx(
                {.popupType = PopupType::URGENCY_POPUP_STORE, .arg = GetUrgencyPopupStoreList(true)});
          },
      .isShown = IsShow_UrgentPopup,
      .dress = [](Object& button) { hub::countOffersDown(button, hub::urgentOffersEnd); }}},
};

}  // namespace

// Runs once, at the first `Show()`; the flag keeps the buttons from being bound a second time. The
// close button and the dark background do the same, and one that the template lacks is skipped.
void GUILobbyWidgetMenu::InitComponent() {
  isInitialized_ = true;
  for (const LobbyPlace place : {LobbyPlace::menuTop, LobbyPlace::menu}) hub::bindButtons(place, *panel_);
  for (const char* path : {"btn_menu", "bg_black"})
    if (const auto button = util::Find(*panel_, path)) hub::onTap(*button, [this] { OnButton_btn_close(); });
  miniGames().OnChange_UserMiniGameRankingExistsReward.listen(*this, &GUILobbyWidgetMenu::ProcessExpandMenu);
}

// The object must be active before `ProcessExpandMenu()`, which otherwise returns at once.
void GUILobbyWidgetMenu::Show() {
  if (!isInitialized_) InitComponent();
  // Opening the menu counts as having seen the group's news, so the side menu's alert does not
  // play afterwards. A note that was never stored is not created here.
  if (remembered::oddRankGroupNote.exists()) remembered::oddRankGroupNote.set(0);
  // Takes away an earlier entry for the back button, so that showing the menu twice does not leave
  // two.
  CloseImmediate();
  isClosing_ = false;
  object().setActive(true);
  backButtonEvent_ = BackButtonController::AddComponentEvent(*this, &GUILobbyWidgetMenu::OnButton_btn_close);
  if (const auto player = object().get<engine::ClipPlayer>()) player->play("lobby_popup_widget_in");
  ProcessExpandMenu();
  offerTutorials();
}

void GUILobbyWidgetMenu::offerTutorials() {
  SceneMessageEx* const scene = SceneMessageEx::current();
  if (!scene || scene->IsPlayingTutorial()) return;
  if (oddSeason().matches().isOpen(TimeWindow::withoutEnd))
    scene->ProcessTutorialLocal("tutorial_oddranking");
  // Asked again, because the ranking's tutorial may just have started; the badge's then waits for
  // another visit to the menu.
  if (badges().CanTutorial() && !scene->IsPlayingTutorial()) scene->ProcessTutorialLocal("tutorial_badge");
}

// Also called when the mini game's reward changes, which may happen before the menu was ever
// opened or while it is hidden; nothing is drawn then.
void GUILobbyWidgetMenu::ProcessExpandMenu() {
  if (!isInitialized_ || !object().activeInHierarchy()) return;
  hub::refreshButtons(LobbyPlace::menuTop, *panel_);
  const auto shown = hub::refreshButtons(LobbyPlace::menu, *panel_);
  // Four rows of four give 16 slots. With 18 buttons to show, the first 16 are placed, the last
  // two are hidden and an error is logged.
  const size_t slots = arrExpandedMenu_.size() * MAX_EXPANDED_MENU_ITEM_COUNT;
  if (shown.size() > slots) engine::logError("Over ExpandMenu Count!!!");

  for (size_t i = 0; i < shown.size(); ++i) {
    shown[i]->setActive(i < slots);
    if (i < slots) putIntoSlot(*shown[i], i);
  }
  const size_t filled = std::min(shown.size(), slots);
  // Rounds up, so a row that is only begun counts: 9 buttons need (9 + 3) / 4 = 3 rows.
  const size_t rows = (filled + MAX_EXPANDED_MENU_ITEM_COUNT - 1) / MAX_EXPANDED_MENU_ITEM_COUNT;
  // The extra row is the fixed one on top. Three filled rows give 4 * 104 + 36 = 452.
  window_->setHeight(int(rows + 1) * rowHeight + windowFrame);
}

// Counts from 0, while the slots' names count from 1: place 6 is row 1, column 2, thus `btn_Slot3`
// in `menu_03`. A button that is already there is left alone, and one whose slot is missing stays
// where it was.
void GUILobbyWidgetMenu::putIntoSlot(Object& button, size_t place) {
  const size_t row = place / MAX_EXPANDED_MENU_ITEM_COUNT, column = place % MAX_EXPANDED_MENU_ITEM_COUNT;
  const auto slot = util::Find(*arrExpandedMenu_[row], "menu/Slot/btn_Slot" + std::to_string(column + 1));
  if (!slot || button.parent().get() == slot.get()) return;
  button.setParent(slot.get(), false);
  button.setPosition({});
}

// Only the first call starts the closing; further taps during the clip are ignored until `Show()`
// resets the flag.
void GUILobbyWidgetMenu::OnButton_btn_close() {
  if (!std::exchange(isClosing_, true)) start(Co_Close());
}

engine::Routine GUILobbyWidgetMenu::Co_Close() {
  // The entry goes before the clip plays, so the back button no longer acts on a menu that is
  // closing. Exchanging it for an empty one keeps a later removal from using it again.
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "lobby_popup_widget_out");
  object().setActive(false);
}

void GUILobbyWidgetMenu::CloseImmediate() {
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  object().setActive(false);
}
