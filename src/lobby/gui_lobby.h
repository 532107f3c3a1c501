// The lobby as it is seen. It draws little itself: it holds the panels of lobby/hub/ and refreshes them, at
// most once a frame. Features feed its buttons and marks through lobby/lobby_feeds.h.
#pragma once

#include "ui/ui_root_ex.h"

class GUILobbyCenterInfo;
class GUILobbyDuelistPassInfo;
class GUILobbyGamblerSeasonInfo;
class GUILobbyGameCenter;
class GUILobbyImageNotice;
class GUILobbyMembershipInfo;
class GUILobbyMissionInfo;
class GUILobbyRightMenu;
class GUILobbySideMenu;
class GUILobbyUserInfo;
class GUILobbyWidgetMenu;

class GUIlobby : public UIRootEx {
 public:
  static GUIlobby* current();  // null while another screen is shown

  void Initialize() override;  // at each visit; the scene's controller does that by showing the screen

  void Refresh() { needsRefresh_ = true; }  // everything, at the end of this frame
  void RefreshAll();

  // --- single panels, at once
  void RefreshUserInfo();
  void RefreshCenter();
  void RefreshSideMenu();
  void RefreshDuelistPass();
  void RefreshNewIcons();
  void RefreshTournament();
  void RefreshLeagueTournament();
  void RefreshFinalTournament();
  void RefreshNationalWar();
  void RefreshTeamTag();
  void RefreshTournamentBetting();
  void ProcessExpandMenu();

  // --- what the start-up popups and the replies bring
  void ActiveTournamentIcon();
  void ActiveLeagueTournamentIcon();
  void ActiveFinalTournamentIcon();
  void SetImageNoticeCount(int count);
  void ShowPackageAlert();
  void RefreshGameStartGuide();
  void ShowPopupStamp();
  void OpenMissionBettingPopup(int64_t endTime);
  void ShowRizoduvBid(bool isBidding);

  // --- the ranking button
  bool _isShowRankingPopup = false;                  // from its tap until the ranking is shown or refused
  void OnReceive_GC_REFRESH_LADDER_RANK_SCHEDULE();  // the ranking, or why there is none
  void ShowRankPopup();

  void RunLobbyPet();  // the pet that walks through the lobby

  struct Comp {
    engine::Ref<GUILobbyUserInfo> _guiUserInfo;
    engine::Ref<GUILobbyGameCenter> _guiGameCenter;
    engine::Ref<GUILobbyCenterInfo> _guiCenterInfo;
    engine::Ref<GUILobbyRightMenu> _guiRightMenu;
    engine::Ref<GUILobbySideMenu> _guiSideMenu;
    engine::Ref<GUILobbyImageNotice> _guiImageNotice;
    engine::Ref<GUILobbyMissionInfo> _guiMissionInfo;
    engine::Ref<GUILobbyWidgetMenu> _guiWidgetMenu;
    engine::Ref<GUILobbyDuelistPassInfo> _guiDuelistPassInfo;
    engine::Ref<GUILobbyGamblerSeasonInfo> _guiGamblerSeason;
    engine::Ref<GUILobbyMembershipInfo> _guiMembership;
  } _c;

  void lateUpdate() override;

 private:
  void InitComponent();
  engine::Routine CoShowPopupStamp();

  bool needsRefresh_ = true;
};
