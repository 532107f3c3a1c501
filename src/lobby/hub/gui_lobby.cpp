#include "lobby/gui_lobby.h"

#include "app/all_mall.h"
#include "app/content_records.h"
#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/mission_link.h"
#include "app/player_status.h"
#include "app/schedules.h"
#include "commerce/auction/vey_auction.h"
#include "commerce/packages/packages.h"
#include "engine/log.h"
#include "engine/reactive.h"
#include "lobby/hub/center_info.h"
#include "lobby/hub/hub_rules.h"
#include "lobby/hub/image_notice.h"
#include "lobby/hub/info_panels.h"
#include "lobby/hub/right_menu.h"
#include "lobby/hub/side_menu.h"
#include "lobby/hub/widget_menu.h"
#include "rules/ladder_grades.h"
#include "rules/stamp_rules.h"
#include "ui/direct_move_manager.h"
#include "ui/find.h"
#include "ui/not_open_yet.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/ui_events.h"
#include "widgets/make.h"

using engine::Object;

namespace {

const TemplateClass<GUIlobby> registered{"GUIlobby", "LOBBY_UI_ROOT"};

const Shortcut toStamps{UIDefine::DIRECT_MOVE_TYPE::MONTH_STAMP,
                        {.arrive = [] { onScreen(&GUIlobby::ShowPopupStamp); }}};

constexpr std::string_view specialShop = "AnchorTopLeft_Wide/SPECIAL_SHOP_LOBBY_BUTTON";

template <class Panel>
void attach(engine::Ref<Panel>& panel, Object& root, std::string_view path) {
  panel = util::GetOrAddComponent<Panel>(root, path);
}

void run(LobbyPanel::Id id, void (*LobbyPanel::Steps::*step)(Object&), Object& lobby) {
  if (const auto own = LobbyPanel::of(id).*step) own(lobby);
}
void refreshPanel(LobbyPanel::Id id, Object& lobby) { run(id, &LobbyPanel::Steps::refresh, lobby); }
void highlight(LobbyPanel::Id id, Object& lobby) { run(id, &LobbyPanel::Steps::highlight, lobby); }

}  // namespace

GUIlobby* GUIlobby::current() {
  const auto screen = DirectMoveManager::currentScreen();
  return screen ? screen->get<GUIlobby>().get() : nullptr;
}

void GUIlobby::InitComponent() {
  Object& root = object();
  attach(_c._guiUserInfo, root, "AnchorTopLeft/user_info");
  attach(_c._guiGameCenter, root, "AnchorTopLeft/game_center");
  attach(_c._guiCenterInfo, root, "Anchor");
  _c._guiRightMenu = root.add<GUILobbyRightMenu>();
  attach(_c._guiSideMenu, root, "AnchorBottomLeft/widget_menu");
  attach(_c._guiImageNotice, root, "AnchorTopRight/grp_notice");
  attach(_c._guiMissionInfo, root, "AnchorBottom");
  attach(_c._guiDuelistPassInfo, root, "AnchorTopLeft_Wide/pass_lv");
  attach(_c._guiGamblerSeason, root, "AnchorTopLeft_Wide/season_lv");
  attach(_c._guiMembership, root, "AnchorTopLeft/Membership");
  const auto menu = widget::addTemplate(*root.find("Anchor/widget_popup_pivot"), "Prefab/LOBBY_POPUP_WIDGET");
  _c._guiWidgetMenu = menu->add<GUILobbyWidgetMenu>();
  hub::onTap(*root.find(specialShop),
             opensPopup(PopupType::BANNER_MALL, BannerMallArg{._isFirstSpecial = true}));
  _c._guiImageNotice->Initialize();
}

void GUIlobby::Initialize() {
  if (_isInitialized()) return;
  UIRootEx::Initialize();
  if (!_c._guiUserInfo) InitComponent();
  _c._guiImageNotice->object().setActive(util::IsShowInReview());
  hub::show(object(), "AnchorTopRight/sale_event", !util::IsAppleReview());
  _c._guiWidgetMenu->CloseImmediate();
  _c._guiRightMenu->Initialize();
  _isShowRankingPopup = false;
  for (int id = 0; id <= LobbyPanel::pet; ++id) run(LobbyPanel::Id(id), &LobbyPanel::Steps::begin, object());
  MissionLink::get().refresh();

  const auto refreshSoon = [this] { Refresh(); };
  listen(marksChanged(), refreshSoon);
  listen(allMall().loaded, refreshSoon);
  listen(schedules().OnScheduleRx, refreshSoon);
  listen(engine::changesOf([] { return schedules().GetCurrentScheduleInfo() != nullptr; }), refreshSoon);
  listen(duelistPass().OnUpdateUserDuelistInfo, refreshSoon);
  listen(engine::whenChanged([] { return veyAuctions().takesBids(); }), &GUIlobby::ShowRizoduvBid);
  listen(engine::Broker::common().received<EVENT_BASE_HUD_UPDATE>(),
         [this](const EVENT_BASE_HUD_UPDATE&) { Refresh(); });
  Refresh();
}

void GUIlobby::lateUpdate() {
  if (!needsRefresh_) return;
  engine::guarded("lobby", [this] { RefreshAll(); });
  // Only now, as a panel that asks for a refresh while it is refreshed would get one in each frame.
  needsRefresh_ = false;
}

void GUIlobby::RefreshAll() {
  if (!object().active()) return;
  _c._guiMembership->Refresh();
  RefreshUserInfo();
  _c._guiGameCenter->Refresh();
  RefreshCenter();
  _c._guiRightMenu->Refresh();
  RefreshSideMenu();
  _c._guiMissionInfo->Refresh();
  _c._guiWidgetMenu->ProcessExpandMenu();
  RefreshDuelistPass();
  _c._guiGamblerSeason->Refresh();
  refreshPanel(LobbyPanel::boost, object());
  hub::show(object(), specialShop, hub::isOpenSpecialShop());
}

void GUIlobby::RefreshCenter() {
  if (!_c._guiCenterInfo->Refresh()) return;
  RefreshTournament();
  RefreshLeagueTournament();
  RefreshFinalTournament();
  RefreshNationalWar();
}

void GUIlobby::RefreshUserInfo() { _c._guiUserInfo->Refresh(); }
void GUIlobby::RefreshSideMenu() { _c._guiSideMenu->Refresh(); }
void GUIlobby::RefreshDuelistPass() { _c._guiDuelistPassInfo->Refresh(); }
void GUIlobby::RefreshNewIcons() { _c._guiRightMenu->RefreshNewIcons(); }
void GUIlobby::RefreshTournament() { refreshPanel(LobbyPanel::tournament, object()); }
void GUIlobby::RefreshLeagueTournament() { refreshPanel(LobbyPanel::leagueTournament, object()); }
void GUIlobby::RefreshFinalTournament() { refreshPanel(LobbyPanel::finalTournament, object()); }
void GUIlobby::RefreshNationalWar() { refreshPanel(LobbyPanel::war, object()); }
void GUIlobby::RefreshTeamTag() { refreshPanel(LobbyPanel::teamTag, object()); }
void GUIlobby::RefreshTournamentBetting() { refreshPanel(LobbyPanel::tournamentBetting, object()); }
void GUIlobby::ProcessExpandMenu() { _c._guiWidgetMenu->ProcessExpandMenu(); }

// --- what the start-up popups and the replies bring

void GUIlobby::ActiveTournamentIcon() { highlight(LobbyPanel::tournament, object()); }
void GUIlobby::ActiveFinalTournamentIcon() { highlight(LobbyPanel::finalTournament, object()); }

void GUIlobby::ActiveLeagueTournamentIcon() {
  if (ladder::hasLeagueGrade()) highlight(LobbyPanel::leagueTournament, object());
}

void GUIlobby::SetImageNoticeCount(int count) { _c._guiImageNotice->SetImageNoticeCount(count); }
void GUIlobby::ShowPackageAlert() { _c._guiSideMenu->ShowPackageAlert(); }
void GUIlobby::RefreshGameStartGuide() { _c._guiRightMenu->RefreshGameStartGuide(); }
void GUIlobby::OpenMissionBettingPopup(int64_t endTime) {
  GUILobbyCenterInfo::OpenMissionBettingPopup(endTime);
}
void GUIlobby::ShowRizoduvBid(bool isBidding) { _c._guiCenterInfo->ShowRizoduvBid(isBidding); }

void GUIlobby::RunLobbyPet() { highlight(LobbyPanel::pet, object()); }

void GUIlobby::ShowPopupStamp() { restart(CoShowPopupStamp(), "CoShowPopupStamp"); }

engine::Routine GUIlobby::CoShowPopupStamp() {
  co_await engine::nextFrame();
  if (!refused(util::whyNoStamps()))
    showAskedPopup({.popupType = PopupType::USER_GUIDE_POPUP, .arg = Define::USER_GUIDE_POPUP::STAMP});
}

// --- the ranking button

void GUIlobby::OnReceive_GC_REFRESH_LADDER_RANK_SCHEDULE() {
  if (schedules().GetCurrentScheduleInfo()) return ShowRankPopup();
  PopupManager::ShowToastID(schedules()._currentSchedule().empty() ? "rank_schedule_none"
                                                                   : "rank_schedule_time");
}

void GUIlobby::ShowRankPopup() { showAskedPopup({.popupType = PopupType::RANK}); }
