// What the messages about turns, dice and moves change.
#include <charconv>

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_mini_battles.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"

using engine::Routine;

Routine Deferred_GC_APPLY_START_ITEM(ingame_main& main, P_GC_APPLY_START_ITEM) {
  main._isGameStart = true;
  for (const auto& player : main._players) player->ReadyForPlay();
  main._applyStartItemCount = static_cast<int32_t>(main._players.size());
  NetworkProcess::Send_CG_READY_OK();
  co_return;
}
const MatchHandler applyStartItem{Deferred_GC_APPLY_START_ITEM};

Routine Deferred_GC_AUTO_PLAY(ingame_main& main, P_GC_AUTO_PLAY p) {
  if (main.IsWatcher() || p.playerID != main.CurrentMyPlayerID) co_return;
  float& timeScale = engine::World::current().time.scale;
  if (!p.on) {
    main._autoPlayOffCalledTurn = -1;
    timeScale = 1;
  } else if (p.byApplicationPause) {
    timeScale = 5;  // until what was missed has been caught up with
  }
  main.IsAutoPlay = p.on;
}
const MatchHandler autoPlay{Deferred_GC_AUTO_PLAY};

Routine Deferred_GC_GIVE_TURN(ingame_main& main, P_GC_GIVE_TURN p) {
  main.CurTurnPhase = ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE;
  main._isPausedTurn = true;
  // What was missed in the background has been caught up with.
  float& timeScale = engine::World::current().time.scale;
  if (timeScale == 5 && p.remainedCycle == main._serverRemainedCycle && p.toId == main._serverCurPlayerID)
    timeScale = 1;

  main._currentTurnUserId = p.toId;
  main._remainedCycle = p.remainedCycle;
  Player* const outgoing = main.GetPlayer(p.playerID);
  Player& incoming = main.ExpectPlayer(p.toId);
  if (outgoing) outgoing->LostTurn();
  incoming.GetTurn();
  incoming.PauseTurn(true);
  main.CurrentTurnPlayerId = p.toId;
  incoming.DoubleDiceAtFirstTurn = false;

  main.CalcBuffTurnCount(p.playerID, p.toId);
  if (main.IsAutoPlay && main._autoPlayOffCalledTurn != -1)
    NetworkProcess::Send_CG_AUTO_PLAY(p.remainedCycle, false);
  if (outgoing && outgoing != &incoming)
    for (int32_t& turns : outgoing->PlayInfo()._curGoodsRemainTurnByImprint) turns = std::max(turns - 1, 0);
  co_return;
}
const MatchHandler giveTurn{Deferred_GC_GIVE_TURN};

Routine Deferred_GC_PAUSE_TURN(ingame_main& main, P_GC_PAUSE_TURN p) {
  main._isPausedTurn = p.bIs;
  if (Player* player = main.GetPlayer(p.playerID)) player->PauseTurn(p.bIs);
  co_return;
}
const MatchHandler pauseTurn{Deferred_GC_PAUSE_TURN};

Routine Deferred_GC_TURN_END(ingame_main& main, P_GC_TURN_END) {
  if (!main.IsWatcher()) NetworkProcess::Send_CG_FINISH_TURN();
  co_return;
}
const MatchHandler turnEnd{Deferred_GC_TURN_END};

Routine Deferred_GC_TURN_OVER(ingame_main& main, P_GC_TURN_OVER) {
  main._remainedCycle = 0;
  co_return;
}
const MatchHandler turnOver{Deferred_GC_TURN_OVER};

Routine Deferred_GC_THROW_DICE(ingame_main& main, P_GC_THROW_DICE p) {
  main.CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  main.OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::THROW_DICE);
  main.OnIngameEvent(Define::INGAME_EVENT::THROW_DICE);
  Player& thrower = main.ExpectPlayer(p.playerID);
  thrower.ThrowedDice = p.dice1 + p.dice2 + p.dice3 + p.jump;
  USER_EQUIP_INFO& equipment = thrower.EquipInfo();
  const int32_t secondDice = equipment.secondDice.iteminfo_dice_ID;
  if (PlayTypeHelper::IsPlayTypeGrade(GameGlobal::Instance().RoomInfo.playType) && secondDice > 0 &&
      secondDice == p.throwDiceId)
    ++equipment.boostBonusTotalCount;
  co_return;
}
const MatchHandler throwDice{Deferred_GC_THROW_DICE};

namespace {

// On some maps a resort grows with every visit.
void visit(ingame_main& main, int32_t blockId) {
  BoardBlock* block = main.GetBlock(blockId);
  if (!block || block->BlockType() != BoardBlock::BT_RESORT || block->Owner() == -1 ||
      main.MapLogicInfo().useKeepGradeResort != 1 ||
      block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_ICE_BARRIER))
    return;
  block->SetOwnerAndGrade(block->Owner(), std::min(block->Grade() + 1, block->MaxGrade()), false, -1);
}

template <class Message>
Routine walk(ingame_main& main, Message p, bool forward) {
  Player& mover = main.ExpectPlayer(p.playerID);
  const auto after = [&](int32_t steps) {
    return main.GetDestinationBlockID(mover, steps, forward, p.causeType);
  };
  std::vector<int32_t> way;
  for (int32_t step = 1; step <= p.fakeStep; ++step) way.push_back(after(step));
  const int32_t shown = after(p.fakeStep), real = after(p.step);
  co_await (forward ? mover.MoveForward(shown, real, p.step, p.causeType)
                    : mover.MoveBackward(shown, real, p.step, p.causeType));
  // What waited on the way for the piece. Where the walk is shown, the piece has been there already.
  for (const int32_t blockId : way) main.ExpectBlock(blockId).CastBlockAction(p.playerID);
  visit(main, mover.CurrentBlockId());
}

}  // namespace

Routine Deferred_GC_MOVE_FORWARD(ingame_main& main, P_GC_MOVE_FORWARD p) { return walk(main, p, true); }
const MatchHandler moveForward{Deferred_GC_MOVE_FORWARD};

Routine Deferred_GC_MOVE_BACKWARD(ingame_main& main, P_GC_MOVE_BACKWARD p) { return walk(main, p, false); }
const MatchHandler moveBackward{Deferred_GC_MOVE_BACKWARD};

Routine Deferred_GC_MOVE_TO_BLOCK(ingame_main& main, P_GC_MOVE_TO_BLOCK p) {
  if (ingame_main::IsStopped(p)) co_return;
  Player& mover = main.ExpectPlayer(p.playerID);
  mover.OverwriteFakeCurrentBlock(p.blockID);
  mover.OverwriteCurrentBlock(p.blockID);
  visit(main, p.blockID);
  co_return;
}
const MatchHandler moveToBlock{Deferred_GC_MOVE_TO_BLOCK};

bool ingame_main::IsStopped(const P_GC_MOVE_TO_BLOCK& move) {
  return move.blockID == -1 || move.causeType == 5001 || move.causeType == 5022;
}

Routine Deferred_GC_PASS_START(ingame_main& main, P_GC_PASS_START p) {
  ++main.ExpectPlayer(p.playerID).PlayInfo()._countOfPassStartBlock;
  main.ExpectBlock(p.blockId).AddBlockAction(p.playerID, [&main, p] {
    for (const auto& block : main._blocks)
      if (block->BlockType() == BoardBlock::BT_DEAL && block->Owner() == p.playerID)
        block->SetGrade(block->Grade() + p.increaseGrade, true);
  });
  co_return;
}
const MatchHandler passStart{Deferred_GC_PASS_START};

Routine Deferred_GC_ON_PRISON(ingame_main& main, P_GC_ON_PRISON p) {
  main.ExpectPlayer(p.playerID).SetPrisonRemainedCount(p.remainedCount);
  co_return;
}
const MatchHandler onPrison{Deferred_GC_ON_PRISON};

Routine Deferred_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS(ingame_main& main,
                                                         P_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS p) {
  if (Player* player = main.GetPlayer(p.playerID)) player->PlayInfo()._recentArriveCitys = p.arriveCitys;
  co_return;
}
const MatchHandler recentCities{Deferred_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS};

// Some statuses carry a number after their name.
Routine Deferred_GC_SHARED_STATUS(ingame_main& main, P_GC_SHARED_STATUS p) {
  const std::string_view status = p.status.view();
  const auto read = [&](std::string_view name, auto& value) {
    const size_t at = status.find(name);
    if (at == status.npos) return;
    const std::string_view digits = status.substr(at + name.size());
    std::decay_t<decltype(value)> number = 0;
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), number);
    if (error == std::errc() && end == digits.end()) value = number;
  };
  USER_ITEM_ADDITIONAL_VALUE& values = main.ExpectPlayer(p.playerID).PlayInfo()._itemAdditionalValue;
  read("ENERGY_CRYSTALS_", values._gt_energy_crystals_value);
  read("GT_BIG_RED_BUTTON_", values._gt_big_red_button_value);
  co_return;
}
const MatchHandler sharedStatus{Deferred_GC_SHARED_STATUS};

Routine Deferred_GC_SELECT_BLOCK_WHEN_START_TURN(ingame_main& main, P_GC_SELECT_BLOCK_WHEN_START_TURN p) {
  main.ExpectPlayer(p.playerID).Map4th_Coin = p._map4thCoin;
  co_return;
}
const MatchHandler selectAtTurnStart{Deferred_GC_SELECT_BLOCK_WHEN_START_TURN};

Routine Deferred_GC_SKILL_STATE(ingame_main& main, P_GC_SKILL_STATE p) {
  if (!main.IsWatcher() && p.playerID == main.CurrentMyPlayerID)
    engine::notBuilt("SkillCardHud.ProcessSkillCardState");
  co_return;
}
const MatchHandler skillState{Deferred_GC_SKILL_STATE};

Routine Deferred_GC_ON_MINI_BATTLE(ingame_main& main, P_GC_ON_MINI_BATTLE p) {
  main.RecentlyUseMiniBattleMultiple = p.curMiniBattleMultiplyValue;
  co_return;
}
const MatchHandler miniBattle{Deferred_GC_ON_MINI_BATTLE};

Routine Deferred_GC_EXIT_PLAY(ingame_main& main, P_GC_EXIT_PLAY p) {
  co_await engine::until([&main] { return !main._isWaitProcessBankrupt; });
  main.ExpectPlayer(p.userId).SetExitPlayer(true);
}
const MatchHandler exitPlay{Deferred_GC_EXIT_PLAY};

namespace {

// These change nothing: they are offers and marks for those who show them.
template <class Message>
Routine onlyShown(ingame_main&, Message) {
  co_return;
}
const MatchHandler offersAndMarks[] = {MatchHandler(onlyShown<P_GC_SELECT_PRISON_BREAK_WAY>),
                                       MatchHandler(onlyShown<P_GC_ON_CROSS_BLOCK>),
                                       MatchHandler(onlyShown<P_GC_BUYOUT>),
                                       MatchHandler(onlyShown<P_GC_BETTING>),
                                       MatchHandler(onlyShown<P_GC_LOAN>),
                                       MatchHandler(onlyShown<P_GC_DRAW>),
                                       MatchHandler(onlyShown<P_GC_DRAW_SELECT_CARD>),
                                       MatchHandler(onlyShown<P_GC_DRAW_RESULT>),
                                       MatchHandler(onlyShown<P_GC_DROP_ITEM>),
                                       MatchHandler(onlyShown<P_GC_SELECT_BLOCK>),
                                       MatchHandler(onlyShown<P_GC_SELECT_REGION>),
                                       MatchHandler(onlyShown<P_GC_OVER_LIMIT_BETTING>),
                                       MatchHandler(onlyShown<P_GC_OVER_LIMIT_BETTING_RESULT>),
                                       MatchHandler(onlyShown<P_GC_REFRESH_MULTIPLE_VALUE>),
                                       MatchHandler(onlyShown<P_GC_USE_SKILLCARD>)};

}  // namespace
