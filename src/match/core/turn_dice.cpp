/*
 * Keeps the number of dice for the coming throw in step with the mover's buff and block.
 * recountDiceUnderBuff() starts from the present count and recountDiceAtArrival() from the block;
 * both ask isAboutToThrow() and end in recount(), which stores the number and sends DiceRecounted.
 * The other public functions change nothing and answer questions about the turn, such as whether
 * the viewer may still roll.
 */
#include "match/core/turn_dice.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "match/core/block_filters.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_turn.h"

namespace {

// The throw itself sets DICE_PHASE, so the move that follows it no longer changes the count.
bool isAboutToThrow(const ingame_main& main, const Player& player) {
  return player.PlayerID() == main._currentTurnUserId &&
         main.CurTurnPhase.get() != ingame_main::TURN_PHASE::DICE_PHASE;
}

bool isOnEventBlock(const ingame_main& main, const Player& player) {  // a good or a bad one
  const BoardBlock* block = main.GetBlock(player.CurrentBlockId());
  return block && (main.IsGoodBlock(block->BlockType()) || main.IsBadBlock(block->BlockType()));
}

void recount(ingame_main& main, int32_t count) {
  TurnDice& dice = main.state<TurnDice>();
  // A fairy turn keeps the count it was given, and DiceRecounted is not sent either.
  if (dice.isFairyTurn) return;
  dice.count = count;
  main.moment(DiceRecounted{});
}

bool leavesOneDie(int32_t buffType) {
  return buffType == BUFF_TYPE::BFT_USE_SINGLE_DICE || buffType == BUFF_TYPE::BFT_SLOW ||
         buffType == BUFF_TYPE::BFT_CONFUSION;
}

// With how many dice somebody throws under this buff; now they have `count`.
int32_t diceUnder(const BUFF_INFO& buff, int32_t count, bool isOnEvent) {
  if (leavesOneDie(buff.buffType)) return 1;
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_TRICKSTAR:
    case BUFF_TYPE::BFT_TRICKSTAR_FORCE:
    case BUFF_TYPE::BFT_TRICKSTAR_FORCE_TOLL_ZERO:
      // One die becomes two, while two and three both give three, so repeated recounts never go
      // past three.
      return buff.additionalData2 > 0 ? std::min(count, 2) + 1 : count;
    case BUFF_TYPE::BFT_INSPIRATION:
    case BUFF_TYPE::BFT_INSPIRATION_MAX:
      return buff.value > 1 ? 2 : 1;
    case BUFF_TYPE::BFT_FIX_DOUBLE_DICE_BUFF:
    case BUFF_TYPE::BFT_FIX_DOUBLE_DICE:
    case BUFF_TYPE::BFT_DICECONTROL:
      return 2;
    case BUFF_TYPE::BFT_USE_TRIPLE_DICE:
      return 3;
    case BUFF_TYPE::BFT_WHAT_A_LUCKY:
    case BUFF_TYPE::BFT_GET_DROP_ITEM_ON_MOVE_ROUTE:
      return count;
    default:
      // The former count is dropped here, so a third die does not outlast the buff that gave it
      // once the dice are recounted.
      return isOnEvent ? 1 : 2;
  }
}

}  // namespace

void recountDiceUnderBuff(ingame_main& main, const Player& player) {
  if (!isAboutToThrow(main, player)) return;
  TurnDice& dice = main.state<TurnDice>();
  if (player.EnableSecondDice >= 0) dice.diceId = player.EquipInfo().dice.iteminfo_dice_ID;
  // A count below 1, such as the initial -1, is taken as two dice; otherwise a trickstar buff
  // would make 0 of -1.
  recount(main,
          diceUnder(player.GetBuffInfo(), dice.count < 1 ? 2 : dice.count, isOnEventBlock(main, player)));
}

bool isBeforeOwnThrow(const ingame_main& main) {
  return main.IsOwnerTurn() && main.CurTurnPhase.get() != ingame_main::TURN_PHASE::DICE_PHASE;
}

bool isOwnTurnOpen(const ingame_main& main) {
  const Player* mover = main.IsOwnerTurn() ? main.Viewer() : nullptr;
  return mover && !mover->Bankruptcy && !main._isPausedTurn && !main.IsAutoPlay && !main._isGameEnd;
}

bool mayStillRoll(const ingame_main& main) { return isOwnTurnOpen(main) && isBeforeOwnThrow(main); }

bool isDouble(const P_GC_THROW_DICE& thrown) {
  // The test for at least 1 keeps a throw of 0 and 0 from passing as a double.
  return thrown.dice1 >= 1 && thrown.dice1 == thrown.dice2 && thrown.dice3 == 0;
}

bool throwsOneDie(const ingame_main& main, const Player& player) {
  return isOnEventBlock(main, player) || leavesOneDie(player.GetBuffInfo().buffType);
}

void recountDiceAtArrival(ingame_main& main, const Player& player) {
  const BoardBlock* block = main.GetBlock(player.CurrentBlockId());
  // Among buffs only those that leave one die matter here: an arrival under a buff for three dice
  // sets two. A block that does not answer arrivals leaves the count alone.
  if (block && answersArrivals(*block) && isAboutToThrow(main, player))
    recount(main, throwsOneDie(main, player) ? 1 : 2);
}
