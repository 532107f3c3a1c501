// The waiting room of one of the final tournament's three games.
#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "match/entry/match_making.h"
#include "net/messages/errors.h"
#include "net/messages/lobby.h"
#include "rules/tournament_rules.h"
#include "tournament/shared/tournament_watch.h"
#include "tournament/shared/waiting_room.h"
#include "ui/near_match.h"
#include "ui/scene_message_ex.h"

namespace {

// A player who searches for the opponent or is about to play can't leave. Once the time to join is over and
// the search has found nobody, the way out is free.
class GUIFinalTournamentRoom : public WaitingRoom {
 public:
  void Initialize() override {
    WaitingRoom::Initialize();
    on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
      if (error.errorCode == PACKET_ERROR_CODE::ERROR_AUTO_MATCH) endSearch();
    });
    on<P_GC_FINAL_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_FINAL_TOURNAMENT_PLAYER_INFO&) {
      if (isTimeOver_ && !isWaitCount_ && finals().ClientScore() >= game_) endWithoutMatch();
    });
    on<P_GC_SCHEDULE_INFO>(*this, [this](const P_GC_SCHEDULE_INFO& told) { leaveIfMoved(told); });
    items::hide(own_.trophies, opponent_.trophies);
    game_ = FinalTournamentInfo::ClientStage();
    if (!finals()._info || !finals()._listPlayerInfo || game_ < 1) return goBtnMatchStart_->setActive(false);
    announce(text::of(finals()._info->sName.str()), text::of("Tournament_21", game_));
    for (const FINAL_TOURNAMENT_PLAYER_INFO& player : *finals()._listPlayerInfo) {
      const bool isOwn = global().IsOwner(player._accountId);
      Side& side = isOwn ? own_ : opponent_;
      side.Show(player._accountId, player._nickName.str(), player._guildName.str(), player._exp, player._mcc,
                player._pin);
      side.ShowCharacter(player._characterID[game_ - 1], false);
    }
    startWaiting();
  }

  void Cancel() {
    stopWaiting();
    if (isMatch_) leaveSearch();
    global().ChangeScene(SCENE::SCENE_LOBBY);
  }

 private:
  int64_t joinsEnd() const override {
    const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
    return times && game_ >= 1 ? util::finalJoinsEnd(*times, game_ - 1, true) : 0;
  }

  // The player is called to the game again. The two clocks may differ a little.
  void leaveIfMoved(const P_GC_SCHEDULE_INFO& told) {
    constexpr int64_t slack = 5;  // seconds
    const auto& times = told.finalTournamentTimeInfo;
    if (isWaitCount_ || game_ < 1 || times.timestampForStageBegin[game_ - 1] <= now() + slack) return;
    tellOfNoMatch(text::of("tournament_put_off"));
    endWithoutMatch();
  }

  net::Sent search() override {
    if (!finals()._info) return {};
    return NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_FINAL_TOURNAMENT_INDIVIDUAL,
                                              finals()._info->mapID[game_ - 1]);
  }

  void matchFound() override { restart(leaveUnlessItBegins(), "leaveUnlessItBegins"); }

  // The servers may break the match off while its beginning is counted down.
  static engine::Routine leaveUnlessItBegins() {
    co_await engine::until([] { return !matchEntry().isInGameReady(); });
    if (!global().isBoundForMatch() && net::isConnected()) global().ChangeScene(SCENE::SCENE_LOBBY);
  }

  void askWhoHasWon() override { tournaments().RefreshFinalTournamentInfos(); }

  void OnButton_btn_matchStart() override {
    if (isMatch_ || isTimeOver_) return PopupManager::ShowToastID("ft_cannot_cancel_preparation");
    WaitingRoom::OnButton_btn_matchStart();
    goWaitOpponent_->setActive(isMatch_);
  }

  void OnButton_btn_back() override {
    const bool isLate = now() > joinsEnd() + Define::MAX_FINAL_TOURNAMENT_WAIT_TIME;
    if (isWaitCount_ || (isMatch_ && !isLate)) return PopupManager::ShowToastID("ft_cannot_exit_room");
    agreeToMissMatch();
    Cancel();
  }

  int32_t game_ = 0;
};
const TemplateClass<GUIFinalTournamentRoom> screen{"GUIFinalTournamentRoom", "FINAL_TOURNAMENT_ROOM_UI"};

class FinalTournamentRoomSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_FINAL_TOURNAMENT_CANCEL>(*this, [this](const P_GC_FINAL_TOURNAMENT_CANCEL&) {
      if (auto* room = dynamic_cast<GUIFinalTournamentRoom*>(_CurrentRoot.get())) room->Cancel();
    });
    SceneMessageEx::Initialize();
  }
};
const Scene<FinalTournamentRoomSceneMessage> scene{SCENE::SCENE_FINAL_TOURNAMENT_ROOM,
                                                   "GUIFinalTournamentRoom",
                                                   "Prefab/GUI/Tournament/FINAL_TOURNAMENT_ROOM_UI",
                                                   {.asksTime = true}};

}  // namespace
