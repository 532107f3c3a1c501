#include "match/core/match_input.h"

#include "app/game_global.h"
#include "match/core/ingame_main.h"
#include "match/local/dummy_server.h"
#include "net/messages/match_mini_battles.h"
#include "rules/play_type_helper.h"

ingame_main& MatchInput::main() { return static_cast<ingame_main&>(*this); }

void MatchInput::OnDiceButton(float /*guageValue*/, bool /*isForce*/) {
  main().CurTurnPhase = MatchTurn::TURN_PHASE::DICE_PHASE;
  if (main().UseDummyServer) return main().DummyServer->DiceProcess();
  engine::notBuilt("NetworkProcess.Send_CG_THROW_DICE");
}

void MatchInput::OnUseBuyout(bool need, int32_t blockID) {
  if (main().UseDummyServer) return main().DummyServer->BuyoutResultProcess(need, blockID);
  engine::notBuilt("NetworkProcess.Send_CG_BUYOUT");
}

void MatchInput::OnUseBetting(int32_t bettingType, int32_t blockID) {
  if (main().UseDummyServer) return main().DummyServer->BettingResultProcess(bettingType, blockID);
  engine::notBuilt("NetworkProcess.Send_CG_BETTING");
}

void MatchInput::OnPrisonBreak(bool byMoney) {
  if (main().UseDummyServer) return main().DummyServer->PrisonBreakResultProcess(byMoney);
  engine::notBuilt("NetworkProcess.Send_CG_SELECT_PRISON_BREAK_WAY");
}

void MatchInput::OnUseLoan(bool use, int32_t /*subCharIndex*/) {
  if (main().UseDummyServer) return main().DummyServer->LoanResultProcess(use);
  engine::notBuilt("NetworkProcess.Send_CG_LOAN");
}

void MatchInput::OnCrossBlock(bool enable) {
  if (main().UseDummyServer) main().DummyServer->CrossBlockProcess(enable);  // the game server asks nobody
}

void MatchInput::OnUseSkillCard(int32_t /*skillIndex*/, int32_t skillID, int32_t targetBlockID,
                                int64_t targetPlayerID, bool isCharSkill, bool isSupportSkill) {
  if (!isCharSkill && !isSupportSkill) main().CurTurnPhase = MatchTurn::TURN_PHASE::SKILL_PHASE;
  if (main().UseDummyServer) return main().DummyServer->UseSkillCard(skillID, targetBlockID, targetPlayerID);
  engine::notBuilt("NetworkProcess.Send_CG_USE_SKILLCARD");
}

engine::Routine MatchInput::PausedTurnBySkill() {
  main()._isPausedTurnBySkill = true;
  co_await engine::seconds(2);
  main()._isPausedTurnBySkill = false;
}

void MatchInput::OnRemoveSkillCard(int32_t skillIdx) {
  if (main().UseDummyServer) {
    main().ExpectPlayer(main().ViewerID()).RemoveSkillCard(skillIdx);
    return;
  }
  engine::notBuilt("NetworkProcess.Send_CG_REMOVE_SKILLCARD");
}

void MatchInput::OnMiniBattleSelect(int32_t select) {
  if (!main().UseDummyServer) return engine::notBuilt("NetworkProcess.Send_CG_MINI_BATTLE_SELECT");
  // The rules on this device know no such battles: who has chosen loses to nobody.
  auto result = std::make_unique<P_GC_MINI_BATTLE_RESULT>();
  result->type = P_GC_MINI_BATTLE_RESULT::ID;
  result->playerID = 1;
  constexpr int64_t stake = 100'000'000;
  result->resultList = {{{1, select, 0}, {2, 0, stake}, {-1, 0, stake}, {-1, 0, stake}}};
  main().Receiver(std::move(result));
}

void MatchInput::OnSelectDrawCardIdx(int32_t /*select*/) {
  if (!main().UseDummyServer) engine::notBuilt("NetworkProcess.Send_CG_DRAW_SELECT_CARD");
}

void MatchInput::OnAutoPlay(bool on) {
  if (main().UseDummyServer) {  // has nobody to ask, and nothing to wait for
    main().IsAutoPlay = on;
    return;
  }
  if (on) {
    main().IsAutoPlay = true;
  } else {
    if (main()._isLoadEnd) {
      if (main()._autoPlayOffCalledTurn != -1) return;
      main()._autoPlayOffCalledTurn = main()._remainedCycle;
    }
    GameGlobal& global = GameGlobal::Instance();
    if (IsAutoMatchGame(global.RoomInfo.playType)) global.SetAutoMatch(false);
  }
  engine::notBuilt("NetworkProcess.Send_CG_AUTO_PLAY");
}

bool MatchInput::IsAutoMatchGame(int32_t playType) {
  const GameGlobal& global = GameGlobal::Instance();
  return !global.isObserverMode && !global.isTeamTagObserver &&
         !PlayTypeHelper::IsPlayTournamentMode(playType) &&
         !PlayTypeHelper::IsPlayLeagueTournamentMode(playType) &&
         !PlayTypeHelper::IsPlayFinalTournamentMode(playType) &&
         !PlayTypeHelper::IsPlayTeamTagMode(playType) && !PlayTypeHelper::IsPlayTypeFree(playType) &&
         !PlayTypeHelper::IsGuildMatch(playType) && !PlayTypeHelper::IsPlayGuildRaid(playType);
}

void MatchInput::GiveUp(bool useRankShield, bool useMembershipPoint) {
  GameGlobal& global = GameGlobal::Instance();
  if (!main().IsWatcher() && !main().UseDummyServer) {
    if (!PlayTypeHelper::IsPlayTypeFree(global.RoomInfo.playType))
      global.battleLoseMoney = main().GetCurMyBattleLoseMoney();
    engine::notBuilt("MissionManager.SaveContinuosWinResultInfo");
  }
  OnExit(useRankShield, useMembershipPoint);
}

void MatchInput::OnExit(bool /*useRankShield*/, bool /*useMembershipPoint*/) {
  if (main().UseDummyServer) return GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
  engine::notBuilt("NetworkProcess.Send_CG_EXIT_PLAY");
}
