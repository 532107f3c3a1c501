// The lobby's controller. At each visit it asks the servers for what the lobby shows, collects the rewards of
// seasons that have ended, and then runs the start-up popups (start_up/popup_chain.h).
//
// start_up/lobby_start.cpp has the visit's beginning, lobby_replies.cpp what it does about the servers'
// messages, lobby_watchers.cpp what it keeps fresh meanwhile.
#pragma once

#include "lobby/gui_lobby.h"
#include "net/game/wire.h"
#include "ui/scene_message_ex.h"

class LobbySceneMessage : public SceneMessageEx {
 public:
  LobbySceneMessage();
  void Initialize() override;
  void Release() override;
  void paused(bool isPause) override;
  void stopAsking();  // ends all that this visit waits for and watches

  bool ProcessTutorial(std::string_view name) override;

  void CheckPopups();  // goes on with a shortcut that leads here, or shows the start-up popups

  // --- for the start-up popups; true: something is shown
  bool ShowMissionBettingPopup();
  bool TournamentRefresh();
  bool LeagueTournamentRefresh();
  void ShowLobbyPetReward();

  engine::Ref<GUIlobby> _guiLobby;

 private:
  // The routine ends with this visit.
  void restartForVisit(engine::Routine routine, const std::string& name);

  // --- the beginning of a visit
  void prepareDevice();
  void askOnEntry();
  void checkTerms();
  engine::Routine CoStart();
  engine::Routine collectSeasonRewards();
  engine::Routine ShowLadderRankAndRewards();
  void showLadderRankAndRewards();
  template <class Reply>
  engine::Routine answer(net::Sent request);
  void askAfterStart();
  engine::Routine SendWebDataAsync();
  void WebPacketRefresh();

  // --- replies
  template <class Reply, class Handler>
  void hear(Handler handler);
  void hearReplies();
  void hearRankings();
  void hearTournaments();
  void hearTournamentBets();
  void hearEvents();
  void hearItems();

  // --- watchers
  void watchBets();
  engine::Routine CheckMissionBettingPopup();
  engine::Routine revealTournaments();
  engine::Routine CoTeamTagRemainTime();

  std::map<std::string, engine::RoutineHandle> running_;
  bool waitsForTerms_ = false;
  bool isWaitRankLadderReward_ = false;
  bool hasClaimedBetweenRounds_ = false;
  bool isShowMissionBettingPopup_ = false;
};
