// The room in which two players of a tournament wait for their match. `WaitingRoom` has what every kind has:
// the two players, the time to join, the search and the count to the start. `BracketRoom` adds what those
// with brackets have: the opponent comes from the group's table, and after the match it shows who has won.
//
//   struct GUItournamentRoom : BracketRoom {
//     void hearServer() override { hear<CupMessages>(); }
//     net::Sent search() override { return NetworkProcess::Send_CG_AUTO_MATCH(...); }
//     ...
//   };
//
// Its template is a variant of `frames/waiting_room` (content/ui/tournament).
#pragma once

#include "app/tournament_state.h"
#include "core/saved.h"
#include "items/icons/item_parts.h"
#include "net/messages/lobby.h"
#include "tournament/shared/item_ban.h"
#include "ui/kit.h"
#include "ui/replies.h"

class WaitingRoom : public UIRootEx {
 public:
  void Initialize() override;

 protected:
  // One of the two players.
  struct Side {
    Side(engine::Component* owner, const std::string& place);
    void wait(std::string_view text);  // nobody is there yet
    void Show(int64_t accountSeq, const std::string& name, const std::string& guild, int64_t exp, int32_t mcc,
              int32_t pinButton);
    void ShowCharacter(int32_t characterID, bool hasHiddenCard);
    void Play(std::string_view clip);

    Bound<engine::Object> user, pivot, invited, waiting, hidden, flagPlace, pinPlace;
    Bound<widget::Label> waitingText, levelLabel, nameLabel, guildLabel;
    Bound<widget::Texture> portrait, flag, pin;
    Bound<engine::Object> result, won, lost, shade, trophies;
  };
  Side own_{this, "Anchor/SINGLE/User1"}, opponent_{this, "Anchor/SINGLE/User2"};

  // --- what differs from tournament to tournament
  virtual int64_t joinsEnd() const = 0;  // until then the match can be joined
  virtual net::Sent search() = 0;
  virtual int startSeconds() const { return 5; }  // between the server's start and the match
  virtual void joiningIsOver() {}
  virtual void askWhoHasWon() = 0;
  virtual void matchFound() {}
  virtual void OnButton_btn_matchStart();
  virtual void OnButton_btn_back() = 0;

  // Shows the tournament and the round, and plays the waiting rooms' voice.
  void announce(const std::string& tournament, const std::string& round);
  void startWaiting();  // count-down, reminders, and the wait for the match
  void stopWaiting();
  void leaveSearch();
  void endSearch();        // the server has refused it, and it can begin anew
  void endWithoutMatch();  // the player is told why, and led to the lobby
  void remindToSearch();
  void RefreshMatchStartButton();

  bool isMatch_ = false;      // the player's match is searched for
  bool isWaitCount_ = false;  // it begins in a few seconds
  bool isTimeOver_ = false;

  Bound<widget::Label> lblRemainTime_{this, "Anchor/time/max/time"},
      lbltournamentInfo_{this, "Anchor/time/RoundLabel"};
  Bound<widget::Label> lbltournamentName_{this, "Anchor/Trophy_Ribbon/label"};
  Bound<widget::Label> lblStartCount_{this, "Anchor/room_alarm/alarm_num/count"};
  Bound<widget::Label> lblLobbyMoveDelay_{this, "Anchor/Result_Button/Result_Button_Label"};
  Bound<engine::Object> goStartCount_{this, "Anchor/room_alarm/alarm_num"}, goVSObj_{this, "Anchor/LEVEL"};
  Bound<engine::Object> goTimeObj_{this, "Anchor/time"}, goResultBtnObj_{this, "Anchor/Result_Button"};
  Bound<engine::Object> goResultBtn_{this, "Anchor/Result_Button/Button"};
  Bound<engine::Object> goBtnMatchStart_{this, "Anchor/Match_Start_Button"};
  Bound<engine::Object> startLabel_{this, "Anchor/Match_Start_Button/startLabel"};
  Bound<engine::Object> stopLabel_{this, "Anchor/Match_Start_Button/stopLabel"};
  Bound<engine::Object> goWaitOpponent_{this, "Anchor/WaitOpponent"};
  Bound<engine::Object> goWaitLabel_{this,
                                     "Anchor/SINGLE/User2/pivot/PI_UserList/ROOM_USER_LIST/Tournament_Label"};

 private:
  engine::Routine CheckRemainTime();
  engine::Routine CoNoMatchCount();
  engine::Routine keepSearching();
  engine::Routine awaitDecision();
  engine::Routine CoWaitForStart();
  engine::Routine CoCount(int seconds);
};

class BracketRoom : public WaitingRoom {
 public:
  void Initialize() override;

 protected:
  // `Messages` names a kind's own: Info, Entry, DefaultWin, Table, Opponent, Cancel.
  template <class Messages>
  void hear() {
    on<typename Messages::Info>(*this, [this](const auto&) {
      if (isMatch_ && !isWaitCount_) leaveSearch();  // whoever is in this room is led to the lobby
    });
    on<typename Messages::DefaultWin>(*this, [this](const auto& notice) {
      if (notice.haveDefaultWin)
        endWithoutMatch();
      else
        takeDefaultLoss();
    });
    on<typename Messages::Entry>(*this, [this](const auto&) {
      if (isTimeOver_ && isMatch_ && !isWaitCount_ && !entry().hasMatch) endWithoutMatch();
    });
    on<typename Messages::Table>(*this, [this](const auto&) { takeTable(); });
    on<typename Messages::Opponent>(*this, [this](const typename Messages::Opponent& told) {
      takeOpponent(Messages::seqOf(told), told.characterID, told.stage);
    });
    on<typename Messages::Cancel>(*this, [this](const auto&) { cancelled(); });
  }

  // --- what differs from tournament to tournament
  struct Entry {
    int32_t stage = 0;
    bool hasMatch = false;                                    // in the present stage
    Define::TOURNAMENT_MATCH_RESULT::Type result{};           // of the last match
    std::span<const USER_TOURNAMENT_PLAYER_INFO> group = {};  // empty without its table
    bool* _isIngameFinish = nullptr;
  };
  static Entry entryOf(auto& bracket) {
    Entry entry{.stage = bracket._tournamentPlayInfo ? bracket._tournamentPlayInfo->stage : 0,
                .hasMatch = bracket.hasMatch(),
                .result = bracket._tournamentResult,
                ._isIngameFinish = &bracket._isIngameFinish};
    if (bracket.matchTableInGroup) entry.group = bracket.matchTableInGroup->players;
    return entry;
  }
  virtual Entry entry() const = 0;
  virtual TournamentItemBan::EContent content() const = 0;
  virtual void hearServer() = 0;
  virtual Saved<int32_t> placeTold() const = 0;
  virtual std::string tournamentName() const = 0;
  virtual std::string roundTitle() const = 0;
  virtual void askEntry() = 0;
  virtual void askOwnGroup() = 0;  // of the present stage
  virtual void askOpponent() = 0;
  virtual bool showsTrophies() const { return false; }

  void joiningIsOver() override;
  void askWhoHasWon() override { askEntry(); }
  void matchFound() override { askOpponent(); }
  void OnButton_btn_back() override;

 private:
  void leave();
  void leaveToLobby();
  void SetData();
  void takeDefaultLoss();
  void takeTable();
  void takeOpponent(int64_t accountSeq, int32_t characterID, int32_t stage);
  void takeDetails(const P_GC_USER_DETAIL_INFO& details);
  void takeError(int32_t code);
  void cancelled();
  void SetUser1EquipInfo(int32_t stage);
  bool isResult() const { return *entry()._isIngameFinish; }
  engine::Routine SetWinner(int64_t opponent);
  engine::Routine CoDelayMoveLobby();

  bool hasTable_ = false, isSetWinner_ = false;
};
