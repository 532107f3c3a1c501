#include "lobby/hub/widget_menu.h"

#include "app/claimed_in_time.h"
#include "app/content_records.h"
#include "app/device_checks.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/mini_game_requests.h"
#include "app/player_status.h"
#include "app/rank_requests.h"
#include "app/remembered.h"
#include "app/schedules.h"
#include "commerce/packages/timed_offers.h"
#include "commerce/shared/chance_games.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/badges.h"
#include "lobby/gui_lobby.h"
#include "lobby/hub/center_info.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/hub/side_menu.h"
#include "net/game/network_manager.h"
#include "net/messages/mini_games.h"
#include "rules/event_times.h"
#include "rules/ladder_grades.h"
#include "society/friends/community_arg.h"
#include "society/match_log/last_games.h"
#include "society/rankings/ranking_args.h"
#include "ui/awaited_motions.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/news.h"
#include "ui/not_open_yet.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

using engine::Object;

namespace {

const TemplateClass<GUILobbyWidgetMenu> registered{"GUILobbyWidgetMenu", "LOBBY_POPUP_WIDGET"};

constexpr int rowHeight = 104, windowFrame = 36;

bool oddRankingRuns() { return util::oddRankingMatches().isOpen(TimeWindow::withoutEnd); }

void OnButton_btn_guide_mission() {
  if (const auto& guide = lobbyFeeds().guideMission) return guide->show({});
  PopupManager::ShowToastID("complete_guide_mission_alert_desc");
}

void OnButton_btn_play_box() {
  if (refused(ladder::whyIsBanned())) return;
  if (PopupManager::ShowPopupEx({.popupType = PopupType::PLAYBOX_NEW}))
    onScreen(&GUILobbyWidgetMenu::OnButton_btn_close);
}

void OnButton_btn_minigame() {
  if (global().GetMyLevel() < tables().GetUiDefineValue(UIDefine::OPEN_TAPTAP_LEVEL)) return;
  NetworkProcess::Send_CG_MINIGAME_SCORE();
  global().ChangeScene(GameGlobal::SCENE::SCENE_MINIGAME);
}

void OnButton_btn_jackpot() {
  if (UserJackpotData().IsEnable()) {
    PopupManager::ShowPopupEx({.popupType = PopupType::JACKPOT});
    return;
  }
  PopupManager::ShowToastID("jackpot_closed");
  NetworkProcess::Send_CG_REFRESH_USER_JACKPOT_INFO();
}

bool hasJackpotNews() {
  return UserJackpotData().IsExistHistoryReward() ||
         UserJackpotData().IsCanPlayJackot(*tables().JackpotAmountInfo);
}

void OnButton_btn_Badge() {
  PopupManager::ShowPopupEx({.popupType = PopupType::BADGE, .okAction = [] { marksChanged()(); }});
  marksChanged()();
}

// After a season nobody needs to know any more whether the player has opened its ranking.
void forgetPastOddRanking() {
  const auto& opened = remembered::openedOddRanking;
  if (!util::IsOpenOddRankingPopupTime() && opened.exists()) opened.forget();
}

void dressOddRanking(Object& button) {
  const TimeWindow counting{util::oddRankingMatches().end, util::oddRankingRewards().start};
  const bool isCounted = counting.isOpen(TimeWindow::withoutEnd);
  hub::write(button, "Label", text::of(isCounted ? "compute_odd_ranking" : "btn_oddranking"));
}

const TimedRecord oddRankingReward =
    claimedInTime<hub::hasOddRankingReward, [] { NetworkProcess::Send_CG_ODD_RANK_REWARD(); }>();

const net::OnMessage oddRankingPaid{[](const P_GC_ODD_RANK_REWARD& reward) {
  tellNews({.popupType = PopupType::ODDRANKING_RESULT_REWARD, .arg = reward, .cancelAction = [] {
              onScreen(&GUILobbyWidgetMenu::ProcessExpandMenu);
            }});
}};

// Opens the ranking. After a season its reward is claimed first, and the popup about that leads on to it.
engine::Routine showOddRanking() {
  const auto list =
      co_await web::send(PacketSendGetOddRankListPacket{.season = schedules().OddRankingSchedule.season,
                                                        .group = schedules().UserOddRankingInfo.group},
                         web::locked);
  if (!list) co_return;
  std::vector<UserInfo>& users = list->seasonRankInfo.lstUserInfo;
  const hub::OddRankingStep next = hub::afterOddRankList(std::ssize(users));
  if (next == hub::OddRankingStep::askForReward) {
    engine::setCause(engine::Cause::program);  // nobody has asked for it, so it may hang
    if (co_await reply<P_GC_ODD_RANK_REWARD>(NetworkProcess::Send_CG_ODD_RANK_REWARD()) ||
        !net::isConnected())
      co_return;
  }
  if (next == hub::OddRankingStep::showWithoutList) users.clear();
  PopupManager::ShowPopupEx({.popupType = PopupType::ODDRANKING,
                             .arg = OddRankingArg{users},
                             .cancelAction = [] { onScreen(&GUILobbyWidgetMenu::ProcessExpandMenu); }});
}

void OnButton_btn_oddRanking() {
  constexpr TimeWindow::Bounds bounds = TimeWindow::withoutEnd;
  if (!oddRankingRuns() && !util::oddRankingPoints().isOpen(bounds) &&
      !util::oddRankingRewards().isOpen(bounds)) {
    PopupManager::ShowToastID("not_oddrank_time");
    return onScreen(&GUILobbyWidgetMenu::ProcessExpandMenu);
  }
  if (!oddRankingRuns() && schedules().UserOddRankingInfo.group < 0) {
    PopupManager::ShowPopupEx({.message = text::of("non_group_alert_desc")});
    return;
  }
  if (GUIlobby* lobby = GUIlobby::current()) lobby->start(showOddRanking());
}

// The side menu has one button for offers. While a newcomer's offer takes it, the others are found here.
bool IsShow_UrgentPopup() { return hub::newbieOfferEnd() && hub::urgentOffersEnd(); }

bool isNoReview() { return !util::IsReview(); }

const MarkSource miniGameReward{Mark::miniGame,
                                [] { return miniGames().userMiniGameRankingExistsReward.HaveReward(); }};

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
    {LobbyPlace::menu, "Btn/btn_luckypot", {.open = OnButton_btn_jackpot, .isMarked = hasJackpotNews}},
    {LobbyPlace::menu, "Btn/btn_game_record", {.open = showLastGames}},
    {LobbyPlace::menu,
     "Btn/btn_oddranking",
     {.open = OnButton_btn_oddRanking,
      .isMarked = marked(Mark::oddRanking),
      .canBeTaken = hub::hasOddRankingReward,
      .isShown = util::IsOpenOddRankingPopupTime,
      .dress = dressOddRanking}},
    {LobbyPlace::menu,
     "Btn/btn_badge",
     {.open = OnButton_btn_Badge,
      .isMarked = marked(Mark::badge),
      .isShown = [] { return tables().IsOpenBadge(); }}},
    {LobbyPlace::menu,
     "Btn/btn_urgent_popup",
     {.open =
          [] {
            PopupManager::ShowPopupEx(
                {.popupType = PopupType::URGENCY_POPUP_STORE, .arg = GetUrgencyPopupStoreList(true)});
          },
      .isShown = IsShow_UrgentPopup,
      .dress = [](Object& button) { hub::countOffersDown(button, hub::urgentOffersEnd); }}},
};

}  // namespace

void GUILobbyWidgetMenu::InitComponent() {
  isInitialized_ = true;
  for (const LobbyPlace place : {LobbyPlace::menuTop, LobbyPlace::menu}) hub::bindButtons(place, *panel_);
  for (const char* path : {"btn_menu", "bg_black"})
    if (const auto button = util::Find(*panel_, path)) hub::onTap(*button, [this] { OnButton_btn_close(); });
  miniGames().OnChange_UserMiniGameRankingExistsReward.listen(*this, &GUILobbyWidgetMenu::ProcessExpandMenu);
}

void GUILobbyWidgetMenu::Show() {
  if (!isInitialized_) InitComponent();
  if (remembered::oddRankGroupNote.exists()) remembered::oddRankGroupNote.set(0);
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
  if (oddRankingRuns()) scene->ProcessTutorialLocal("tutorial_oddranking");
  if (badges().CanTutorial() && !scene->IsPlayingTutorial()) scene->ProcessTutorialLocal("tutorial_badge");
}

void GUILobbyWidgetMenu::ProcessExpandMenu() {
  if (!isInitialized_ || !object().activeInHierarchy()) return;
  forgetPastOddRanking();
  hub::refreshButtons(LobbyPlace::menuTop, *panel_);
  const auto shown = hub::refreshButtons(LobbyPlace::menu, *panel_);
  const size_t slots = arrExpandedMenu_.size() * MAX_EXPANDED_MENU_ITEM_COUNT;
  if (shown.size() > slots) engine::logError("Over ExpandMenu Count!!!");

  for (size_t i = 0; i < shown.size(); ++i) {
    shown[i]->setActive(i < slots);
    if (i < slots) putIntoSlot(*shown[i], i);
  }
  const size_t filled = std::min(shown.size(), slots);
  const size_t rows = (filled + MAX_EXPANDED_MENU_ITEM_COUNT - 1) / MAX_EXPANDED_MENU_ITEM_COUNT;
  window_->setHeight(int(rows + 1) * rowHeight + windowFrame);
}

void GUILobbyWidgetMenu::putIntoSlot(Object& button, size_t place) {
  const size_t row = place / MAX_EXPANDED_MENU_ITEM_COUNT, column = place % MAX_EXPANDED_MENU_ITEM_COUNT;
  const auto slot = util::Find(*arrExpandedMenu_[row], "menu/Slot/btn_Slot" + std::to_string(column + 1));
  if (!slot || button.parent().get() == slot.get()) return;
  button.setParent(slot.get(), false);
  button.setPosition({});
}

void GUILobbyWidgetMenu::OnButton_btn_close() {
  if (!std::exchange(isClosing_, true)) start(Co_Close());
}

engine::Routine GUILobbyWidgetMenu::Co_Close() {
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "lobby_popup_widget_out");
  object().setActive(false);
}

void GUILobbyWidgetMenu::CloseImmediate() {
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  object().setActive(false);
}
