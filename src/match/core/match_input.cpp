#include "match/core/match_input.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "match/core/ingame_main.h"
#include "match/core/leaving.h"
#include "match/core/match_requests.h"
#include "match/core/room_rules.h"
#include "match/core/tournament_exit.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"

using namespace NetworkProcess;

void MatchInput::OnDiceButton(float gaugeValue, bool isForce) const {
  main_.CurTurnPhase = MatchTurn::TURN_PHASE::DICE_PHASE;
  Send_CG_THROW_DICE(gaugeValue, isForce);
  askedToThrow();
}

void MatchInput::OnUseBuyout(bool need, int32_t blockID) const {
  Send_CG_BUYOUT(need, blockID);
  main_.server().noteClick(MatchServer::Click::buyout);
}

void MatchInput::OnUseBetting(int32_t bettingType, int32_t blockID) const {
  Send_CG_BETTING(bettingType, blockID);
}

void MatchInput::OnPrisonBreak(bool byMoney) const { Send_CG_SELECT_PRISON_BREAK_WAY(byMoney); }

void MatchInput::OnUseLoan(bool use, int32_t subCharIndex) const { Send_CG_LOAN(use, subCharIndex); }

void MatchInput::OnCrossBlock(bool enable) const { main_.server().crossBlockRead(enable); }

void MatchInput::OnUseSkillCard(int32_t skillIndex, int32_t skillID, int32_t targetBlockID,
                                int64_t targetPlayerID, bool isCharSkill, bool isSupportSkill) const {
  Send_CG_USE_SKILLCARD(skillIndex, skillID, targetBlockID, targetPlayerID, isCharSkill, isSupportSkill);
  askedToUseCard({isCharSkill, isSupportSkill});
  if (!isCharSkill && !isSupportSkill) main_.CurTurnPhase = MatchTurn::TURN_PHASE::SKILL_PHASE;
}

void MatchInput::PausedTurnBySkill() const {
  const auto pause = [](ingame_main& main) -> engine::Routine {
    main._isPausedTurnBySkill = true;
    co_await engine::seconds(2);
    main._isPausedTurnBySkill = false;
  };
  main_.start(pause(main_));
}

void MatchInput::OnRemoveSkillCard(int32_t skillIdx) const { Send_CG_REMOVE_SKILLCARD(skillIdx); }

void MatchInput::OnMiniBattleSelect(int32_t select) const { Send_CG_MINI_BATTLE_SELECT(select); }

void MatchInput::OnSelectDrawCardIdx(int32_t select) const { Send_CG_DRAW_SELECT_CARD(select); }

void MatchInput::OnAutoPlay(bool on) const {
  const int32_t cycle = main_.RoundsLeft();
  if (on) {
    main_.IsAutoPlay = true;
  } else {
    if (main_._isLoadEnd) {
      if (main_._autoPlayOffCalledTurn != -1) return;
      main_._autoPlayOffCalledTurn = cycle;
    }
    if (main_.server().isOnline() && IsAutoMatchGame(global().RoomInfo.playType))
      global().SetAutoMatch(false);
  }
  Send_CG_AUTO_PLAY(cycle, on);
}

void MatchInput::OnBlockEmoticon(int64_t playerID, bool isBlocked) const {
  main_.ExpectPlayer(playerID).IsBlockEmoticon = isBlocked;
}

bool MatchInput::IsAutoMatchGame(int32_t playType) {
  return !IsWatchedMatch() && !util::IsSingleTournament(playType) &&
         !PlayTypeHelper::IsPlayTeamTagMode(playType) && !PlayTypeHelper::IsPlayTypeFree(playType) &&
         !PlayTypeHelper::IsGuildMatch(playType) && !PlayTypeHelper::IsPlayGuildRaid(playType);
}

void MatchInput::GiveUp(bool useRankShield, bool useMembershipPoint) const {
  const bool isForVey = !PlayTypeHelper::IsPlayTypeFree(global().RoomInfo.playType);
  if (isForVey && !main_.IsWatcher() && main_.server().isOnline())
    lobbyState().battleLoseMoney = main_.GetCurMyBattleLoseMoney();
  main_.notes<NextMatch>().asked.reset();  // one that was wished for before, and whose answer didn't come
  OnExit(useRankShield, useMembershipPoint);
}

void MatchInput::OnExit(bool useRankShield, bool useMembershipPoint) const {
  main_.moment(PlayerLeaves{});
  if (global().isObserverMode) return Send_CO_LEAVE_ROOM();
  main_.state<ShieldAsked>().isAsked = useRankShield;
  Send_CG_EXIT_PLAY(useRankShield, useMembershipPoint);
}
