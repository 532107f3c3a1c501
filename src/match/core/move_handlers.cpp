// What the messages about moves change.
#include "core/mlog.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "engine/log.h"
#include "match/core/block_changes.h"
#include "match/core/block_filters.h"
#include "match/core/causes.h"
#include "match/core/crossing_ways.h"
#include "match/core/emotion.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/piece_put.h"
#include "match/core/turn_dice.h"
#include "match/core/whole_number.h"
#include "net/messages/match_board.h"

using engine::Routine;
using Block = BoardBlock;

namespace {

// On some maps a resort grows with every visit.
void visit(ingame_main& main, Block& block) {
  if (block.BlockType() != Block::BT_RESORT || block.IsEmpty() ||
      main.MapLogicInfo().useKeepGradeResort != 1 ||
      block.GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_ICE_BARRIER))
    return;
  main.state<LastPurchase>()._recvGetResortSync =
      RecvGetResort(main, block.Owner(), block, std::min(block.Grade() + 1, block.MaxGrade()));
}

void takeStep(ingame_main& main, Player& mover) {
  WayAhead& way = main.state<WayAhead>();
  if (way.blocks.empty()) return;
  Block& block = main.ExpectBlock(way.blocks.front());
  way.blocks.pop_front();
  block.CastBlockAction(mover.PlayerID());
  main.moment(PiecePasses{mover.PlayerID(), block.Id()});

  const BUFF_INFO& buff = mover.GetBuffInfo();
  const bool blesses =
      way.isForward && !way.blocks.empty() && buff.buffType == BUFF_TYPE::BFT_MOVE_THE_BLESSING;
  if (!blesses || !isOwnedCity(block) || block.Grade() >= block.MaxGrade()) return;
  main.moment(BlockBlessed{block.Id()});
  block.SetGrade(block.Grade() + wholeNumber(buff.value), true);
}

// The mark of the walk's end may stand elsewhere (`fakeStep`) than the piece goes.
template <class Message>
Routine walk(ingame_main& main, Message p, bool forward) {
  Player& mover = main.ExpectPlayer(p.playerID);
  // Who shows the walk has got ready for it, so it has to end like any other.
  if (const int32_t steps = std::max(p.step, p.fakeStep); steps > longestWay)
    co_return engine::logError("no piece walks " + std::to_string(steps) + " steps");
  const auto after = [&](int32_t steps) {
    return main.GetDestinationBlockID(mover, steps, forward, p.causeType);
  };
  WayAhead& way = main.state<WayAhead>();
  way = {.blocks = {}, .isForward = forward, .takeStep = [&] { takeStep(main, mover); }};
  for (int32_t step = 1; step <= p.step; ++step) way.blocks.push_back(after(step));
  const int32_t shown = after(p.fakeStep), real = after(p.step);
  co_await (forward ? mover.MoveForward(shown, real, p.step, p.causeType)
                    : mover.MoveBackward(shown, real, p.step, p.causeType));
  while (!way.blocks.empty()) way.takeStep();

  Block& goal = main.ExpectBlock(real);
  if (isCrossing(goal) && main._currentTurnUserId == p.playerID) main.DiceDoubleCount = -1;
  visit(main, goal);
  recountDiceAtArrival(main, mover);
}

Routine Deferred_GC_MOVE_FORWARD(ingame_main& main, P_GC_MOVE_FORWARD p) { return walk(main, p, true); }
const MatchHandler moveForward{Deferred_GC_MOVE_FORWARD};

Routine Deferred_GC_MOVE_BACKWARD(ingame_main& main, P_GC_MOVE_BACKWARD p) { return walk(main, p, false); }
const MatchHandler moveBackward{Deferred_GC_MOVE_BACKWARD};

Routine Deferred_GC_MOVE_TO_BLOCK(ingame_main& main, P_GC_MOVE_TO_BLOCK p) {
  if (ingame_main::IsStopped(p)) co_return;
  Player& mover = main.ExpectPlayer(p.playerID);
  Block& goal = main.ExpectBlock(p.blockID);
  mover.OverwriteFakeCurrentBlock(p.blockID);
  mover.OverwriteCurrentBlock(p.blockID);
  co_await main.moment(PiecePut{p.playerID, p.blockID, p.causeType, p.causePlayerId});
  visit(main, goal);
  recountDiceAtArrival(main, mover);
}
const MatchHandler moveToBlock{Deferred_GC_MOVE_TO_BLOCK};

}  // namespace

// --- over the start

void growCities(ingame_main& main, int64_t playerId, int32_t increaseGrade) {
  const Player* player = main.GetPlayer(playerId);
  if (!player || player->GetBuffInfo().buffType == BUFF_TYPE::BFT_LIMIT_UPGRADE_BLOCK) return;
  for (auto& block : main._blocks) {
    if (!isCityOf(*block, playerId) || block->Grade() >= block->MaxGrade()) continue;
    const BUFF_INFO* fixed = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_FIX_BLOCK_GRADE);
    const bool isHeld = fixed && !main.IsSameTeam(fixed->triggerPlayerId, playerId);
    const int32_t grown = block->Grade() + std::min(increaseGrade, block->MaxGrade());
    block->SetGrade(isHeld ? wholeNumber(fixed->value) : grown, true);
  }
}

namespace {

// Who has put the tame creature of this buff on the player; -1: there is none.
int64_t tamerOf(const Player& player, int32_t buffType) {
  const BUFF_INFO* tame = player.TameBuff.TameBuffInfo(buffType);
  return tame ? tame->triggerPlayerId : -1;
}

void passStart(ingame_main& main, Player& passer, int32_t increaseGrade) {
  const int32_t buff = passer.GetBuffInfo().buffType;
  if (buff == BUFF_TYPE::BFT_MOVE_TO_BLOCK_PASS_START || buff == BUFF_TYPE::BFT_WANTED_UNTIL_PASS_START) {
    passer.SetBuff({}, cause::none);
    main.moment(BountyEnded{passer.PlayerID()});
  }
  // One snake takes the growth for its master, the other one shares it.
  if (const int64_t thief = tamerOf(passer, BUFF_TYPE::BFT_TRICK_EYES_SNAKE); thief != -1) {
    growCities(main, thief, increaseGrade);
  } else {
    growCities(main, passer.PlayerID(), increaseGrade);
    growCities(main, tamerOf(passer, BUFF_TYPE::BFT_BLIND_EYES_SNAKE), increaseGrade);
  }
  main.moment(Emotion{passer.PlayerID(), EMOTION_TYPE::ET_STARTBLOCK});
}

Routine Deferred_GC_PASS_START(ingame_main& main, P_GC_PASS_START p) {
  Player* passer = main.GetPlayer(p.playerID);
  if (!passer) co_return;
  ++passer->PlayInfo()._countOfPassStartBlock;
  main.ExpectBlock(p.blockId).AddBlockAction(
      p.playerID, [&main, p] { passStart(main, main.ExpectPlayer(p.playerID), p.increaseGrade); });
  if (main.IsLocalPlayer(p.playerID)) main.moment(CardValuesChanged{});
  MLog::Log("recv pass start");
}
const MatchHandler passesStart{Deferred_GC_PASS_START};

}  // namespace
