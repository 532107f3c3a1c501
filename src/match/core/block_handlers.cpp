// What the messages about owners and buildings change, and a bankruptcy.
#include "core/mlog.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_story.h"
#include "match/core/block_changes.h"
#include "match/core/causes.h"
#include "match/core/emotion.h"
#include "match/core/gold_cow.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/match_rules.h"
#include "match/core/story_match.h"
#include "match/core/theme_trait.h"
#include "match/effects/owner_causes.h"
#include "net/messages/match_board.h"
#include "net/messages/match_money.h"
#include "text/format.h"

using engine::Pending;
using engine::Routine;
using Block = BoardBlock;

// Resorts have a way of their own, on which the cause is not passed along. The result tells when
// the change has been shown, and some callers drop it on purpose to go on at once.
Pending giveBlock(ingame_main& main, Block& block, int64_t owner, int32_t grade, int32_t causeType) {
  return block.BlockType() == Block::BT_RESORT ? RecvGetResort(main, owner, block, grade)
                                               : block.SetOwnerAndGrade(owner, grade, false, causeType);
}

namespace {

constexpr float longestWait = 10;  // seconds, for what may never come

// Gives the block up as the map wants it. Where free blocks keep their grade, it is read before
// the owner is cleared and set again afterwards. What is returned lasts until the old building has
// gone; in the other case there is nothing to wait for.
Pending abandon(const ingame_main& main, Block& block) {
  if (!themeTrait<MapRules>(main).freeBlocksKeepGrade) {
    block.Abandon();
    return {};
  }
  const int32_t grade = block.Grade();
  const Pending fallen = block.ClearOwner();
  block.GetBuffControl().ClearBuffByOwnerChange();
  block.SetGrade(grade, false);
  return fallen;
}

// Counts what is being shown, so that later changes of owners and grades wait for it.
Routine counted(ingame_main& main, Routine shown) {
  // The count goes down in the destructor, so it is right again even if the routine is ended
  // halfway. Otherwise later changes would wait for good.
  struct Count {
    int32_t& count;
    explicit Count(int32_t& count) : count(count) { ++count; }
    ~Count() { --count; }
  } count(main._curDirectionPlayCount);
  co_await std::move(shown);
}

// The last change of each block. Whatever else may go on beside it, what follows on the same block waits.
struct OwnersOnTheirWay {
  std::map<int32_t, Pending> byBlock;
};

Routine Deferred_GC_GET_BLOCK(ingame_main& main, P_GC_GET_BLOCK p) {
  Block& block = main.ExpectBlock(p.blockID);
  // If the block was just given up in a bankruptcy, the purchase waits here until the old building
  // has fallen. A block without such a change has an empty entry.
  co_await main.state<OwnersOnTheirWay>().byBlock[p.blockID];
  const int64_t buyer = main.ExpectPlayer(p.playerID).PlayerID();
  if (block.BlockType() == Block::BT_RESORT) {
    // Not awaited here but kept, so that a takeover that follows can wait for it.
    main.state<LastPurchase>()._recvGetResortSync = RecvGetResort(main, buyer, block, p.grade);
    co_return;
  }
  block.SetOwnerAndGrade(buyer, p.grade, false, cause::none);
  main.moment(Emotion{buyer, EMOTION_TYPE::ET_BUILD});
}
const MatchHandler getBlock{Deferred_GC_GET_BLOCK};

// --- another owner

OwnerChange changeOf(const ingame_main& main, const P_GC_CHANGE_BLOCK_OWNER& p) {
  // Takes the previous owner from the block as it is now, so this has to be called before the
  // block changes.
  return {p.playerID,   p.blockID,   main.ExpectBlock(p.blockID).Owner(),
          p.newOwnerID, p.causeType, p.useTransform};
}

Routine takeOver(ingame_main& main, Block& block, OwnerChange change, int32_t grade) {
  main.moment(TakeOverBegins{change});
  // Takes the purchase out of the state and leaves an empty one, so only one takeover waits for
  // it.
  co_await std::exchange(main.state<LastPurchase>()._recvGetResortSync, {});
  // The old building has to be gone before the new owner's is set. That one is not waited for.
  co_await block.ClearOwner();
  giveBlock(main, block, change.owner, grade, cause::none);
  // The block has left the previous owner by now, so the grades of that player's remaining resorts
  // are reckoned anew.
  if (block.BlockType() == Block::BT_RESORT) CalcResortGrade(main, change.previous);
  if (change.causeType != cause::winterRobbery) co_await main.moment(TakenOver{change});
}

Routine rebuild(ingame_main& main, Block& block) {
  // Owner and grade are read first, because clearing the owner comes before both are given back.
  const int64_t owner = block.Owner();
  const int32_t built = block.Grade();
  co_await block.ClearOwner();
  giveBlock(main, block, owner, built, cause::none);
}

Routine changeOwner(ingame_main& main, P_GC_CHANGE_BLOCK_OWNER p) {
  Block& block = main.ExpectBlock(p.blockID);
  const OwnerChange change = changeOf(main, p);
  // A ghost counts as free even if an owner is noted. Such a block is reserved before the first
  // wait, so it is already promised to the new owner while the change is announced.
  const bool wasFree = change.previous == -1 || block.IsGhost;
  if (change.owner != -1 && wasFree) block.Reserve(change.owner, p.grade);
  tellStory(main, STORY_INGAME_SCRIPT_TYPE::OWN_BLOCK,
            {storyActor(main, change.previous), storyActor(main, change.owner)});
  main.moment(Emotion{p.playerID, EMOTION_TYPE::ET_BUYOUT});
  co_await main.moment(OwnerChanges{change});

  // Without a new owner, grade 0 clears the block and its buffs, while a higher grade leaves it to
  // the map's rule for free blocks. With a new owner, grade 0 changes nothing on the block, but
  // the moments before and after are still told.
  if (change.owner == -1 && p.grade < 1) {
    co_await block.ClearOwner();
    block.GetBuffControl().ClearBuffByOwnerChange();
  } else if (change.owner == -1) {
    co_await abandon(main, block);
  } else if (p.grade < 1) {
    // Nothing is built.
  } else if (wasFree) {
    co_await giveBlock(main, block, change.owner, p.grade, p.causeType);
  } else if (change.previous != change.owner) {
    co_await takeOver(main, block, change, p.grade);
  } else {
    if (p.causeType == cause::luckForAll) co_await rebuild(main, block);
    // The owner stays the same, so only one cause has the building put up again; for the others
    // this moment is all.
    main.moment(OwnerStays{change});
  }
  co_await main.moment(OwnerChanged{change});
}

// Takes the last change by value, since its place in the map is overwritten with this very
// routine.
Routine changeOwnerAfter(ingame_main& main, Pending last, P_GC_CHANGE_BLOCK_OWNER p) {
  co_await last;
  co_await changeOwner(main, p);
}

Pending ChangeBlockOwner(ingame_main& main, const P_GC_CHANGE_BLOCK_OWNER& p) {
  MLog::Log(text::format("[ChangeBlockOwner] {0} {1} {2} {3} {4} {5}", main.CurTurnPhase.get(), p.newOwnerID,
                         p.blockID, p.grade, p.causeType, int{p.useTransform}));
  if (p.causeType != cause::blockShield) {
    // Chains the changes of one block: of three that come quickly, the second waits for the first
    // and the third for the second, while other blocks go on. A reference into a std::map stays
    // valid when other blocks are entered.
    Pending& last = main.state<OwnersOnTheirWay>().byBlock[p.blockID];
    last = main.start(counted(main, changeOwnerAfter(main, last, p)), "ChangeBlockOwner");
    return last;
  }
  // With this cause the change is announced but not carried out, and there is nothing to wait for.
  main.moment(OwnerChanges{changeOf(main, p)});
  return {};
}

Routine afterImprintAlert(ingame_main& main, P_GC_CHANGE_BLOCK_OWNER p) {
  const Pending alert = main.moment(ImprintTakesBlock{changeOf(main, p)});
  // Goes on after ten seconds even if the alert has not ended, so the change of owner cannot get
  // lost.
  co_await main.whenOrAfter([alert] { return alert.done(); }, longestWait);
  for (auto& player : main._players) player->IsImprintDeferredChangeBlock = false;
  ChangeBlockOwner(main, p);
}

Routine Deferred_GC_CHANGE_BLOCK_OWNER(ingame_main& main, P_GC_CHANGE_BLOCK_OWNER p) {
  using Pace = OwnerCause::Pace;
  main.ExpectBlock(p.blockID);
  if (p.newOwnerID != -1) main.ExpectPlayer(p.newOwnerID);
  const Pace pace = ownerCause(p.causeType).pace;
  if (pace == Pace::holdsMessages) {
    // The only pace at which the next message waits until the change has been shown.
    co_await ChangeBlockOwner(main, p);
  } else if (pace == Pace::afterAlert) {
    // Runs in a routine of its own, so that other messages go on during the alert.
    main.start(afterImprintAlert(main, p), "defferedChangeBlock");
  } else if (const Block* start = pace == Pace::atStartBlock ? startBlockOf(main, p.playerID) : nullptr) {
    start->AddBlockAction(p.playerID, [&main, p] { ChangeBlockOwner(main, p); });
  } else {
    // A cause meant for the start block gets here too if there is no such block. Changes that may
    // go on beside others skip this wait, but still queue up behind the last one on the same
    // block.
    if (pace != Pace::beside) co_await main.whenOwnersSettled();
    ChangeBlockOwner(main, p);
  }
}
const MatchHandler changeBlockOwner{Deferred_GC_CHANGE_BLOCK_OWNER};

// --- grades and types

Routine Deferred_GC_CHANGE_BLOCK_GRADE(ingame_main& main, P_GC_CHANGE_BLOCK_GRADE p) {
  if (p.grade <= 0) {
    engine::logError("wrong grade");
    co_return;
  }
  co_await main.whenOwnersSettled();
  Block& block = main.ExpectBlock(p.blockID);
  // Started before the grade changes, so listeners can still see the old one. If the grade stays
  // the same, this is all that happens.
  const Pending told = main.moment(GradeChanges{p.blockID, p.grade, p.causeType});
  // From 2 to 3 the building grows in place, and the next message waits for both the moment and
  // the growth. From 3 to 1 it is torn down and built again below.
  if (block.Grade() < p.grade) {
    const Pending grown = block.SetGrade(p.grade, true);
    co_await told;
    co_await grown;
  } else if (block.Grade() > p.grade) {
    // Has to be read before ClearOwner, which takes it from the block.
    const int64_t owner = block.Owner();
    co_await block.ClearOwner();
    if (owner == -1) {  // nobody owned the block: it shows a ghost, or keeps its grade without an owner
      if (themeTrait<MapRules>(main).freeBlocksKeepGrade) block.SetGrade(p.grade, false);
      co_return;
    }
    const Pending rebuilt = block.SetOwnerAndGrade(owner, p.grade, true, cause::none);
    // Usually the rebuilding goes on beside the next messages; only this cause waits for it.
    if (p.causeType == cause::waitedDowngrade) co_await rebuilt;
  }
}
const MatchHandler changeGrade{Deferred_GC_CHANGE_BLOCK_GRADE};

Routine Deferred_GC_CHANGE_BLOCK_TYPE(ingame_main& main, P_GC_CHANGE_BLOCK_TYPE p) {
  // Blocks that are not on this board are passed over, and the rest of the list still counts.
  for (const auto& change : p.blockList)
    if (Block* block = main.GetBlock(change.blockID))
      block->ChangeBlockType(static_cast<Block::Type>(change.blockType));
  co_return;
}
const MatchHandler changeType{Deferred_GC_CHANGE_BLOCK_TYPE};

Routine Deferred_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL(ingame_main& main,
                                                      P_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL p) {
  if (Block* block = main.GetBlock(p.targetBlockId)) block->BaseTollAdditiolValue = p.additionalValue;
  co_await engine::nextFrame();
}
const MatchHandler baseToll{Deferred_GC_UPDATE_BLOCK_BASE_TOLL_ADDITIONAL};

// --- bankruptcy

void loseGoldCow(ingame_main& main, int64_t bankruptId) {
  // Only the bankruptcy of the cow's holder matters; in any other case the cow stays where it is.
  if (main.state<GoldCow>().GoldCowPlayerID != bankruptId) return;
  giveGoldCow(main, -1);
  // Only the team mates' blocks are cleared here, since the bankrupt player's own are given up in
  // loseBlocks.
  for (auto& block : main._blocks)
    if (block->Owner() != bankruptId && main.IsSameTeam(block->Owner(), bankruptId))
      block->GetBuffControl().RemoveBuff(BUFF_TYPE::BFT_GOLD_COW);
}

void loseBlocks(ingame_main& main, int64_t bankruptId) {
  for (const auto& mate : main._players)
    if (mate->PlayerID() != bankruptId && main.IsSameTeam(mate->PlayerID(), bankruptId))
      CalcResortGrade(main, mate->PlayerID());
  for (auto& block : main._blocks) {
    if (block->Owner() != bankruptId) {
      // Blocks of others stay as they are, but lose the buffs that the bankrupt player caused,
      // except immortal ones.
      block->GetBuffControl().ClearBuffByTriggerBankrupt(bankruptId);
      continue;
    }
    main._enhancedLandmarkInfo.erase(block->Id());  // one that is still to be built is given up, too
    // Who takes the block at once builds when the old building has gone.
    if (Pending fallen = abandon(main, *block); !fallen.done())
      main.state<OwnersOnTheirWay>().byBlock[block->Id()] = std::move(fallen);
  }
}

// A bankrupt player gets no more turns, so the player's buffs would never end.
void loseBuffs(ingame_main& main, Player& player) {
  if (player.GetBuffInfo().buffType != BUFF_TYPE::BFT_NONE) player.SetBuff({}, cause::none);
  // Loops over a copy, because RemoveTameBuff changes the list itself.
  for (const BUFF_INFO& tame : std::vector(player.TameBuff.GetTameBuffInfos())) {
    player.TameBuff.RemoveTameBuff(tame.buffType);
    main.moment(TameGoes{player.PlayerID(), tame.buffType});
  }
}

Routine ProcessBankrupt(ingame_main& main, Player& player, P_GC_BANKRUPT p) {
  // Marks the bankruptcy as running until the routine is over, and clears the mark even if the
  // routine is ended early.
  struct Running {
    bool& flag;
    explicit Running(bool& flag) : flag(flag) { flag = true; }
    ~Running() { flag = false; }
  } running(main._isWaitProcessBankrupt);
  // The moves of money that empty the account may still follow.
  co_await main.whenOrAfter([&player] { return player.PlayMoney == 0; }, longestWait);

  // Reached when the account is empty or ten seconds have passed, so money that never moves cannot
  // block the bankruptcy.
  loseBuffs(main, player);
  player.Bankruptcy = true;
  player.BankruptCause = p.causeType;
  player.BankruptCauseID = p.causeID;
  tellStory(main, STORY_INGAME_SCRIPT_TYPE::BANKRUPT, {storyActor(main, p.playerID)});
  loseGoldCow(main, p.playerID);
  loseBlocks(main, p.playerID);
  if (p.playerID == main.CurrentMyPlayerID) {
    // No turns are left to play, and a request to end auto play would never be answered.
    main.IsAutoPlay = false;
    main._autoPlayOffCalledTurn = -1;
    main.keepOwnLoss(p.exp, p.ladderpoint);
  }
  // The mark and the count of what is being shown are kept until the listeners have finished, so
  // changes that wait for settled owners come after that.
  co_await player.wentBankrupt(player);
}

Routine Deferred_GC_BANKRUPT(ingame_main& main, P_GC_BANKRUPT p) {
  // Not awaited, because ProcessBankrupt waits for moves of money that come in later messages.
  // Holding those back would use up the whole ten seconds each time.
  main.start(counted(main, ProcessBankrupt(main, main.ExpectPlayer(p.playerID), p)), "ProcessBankrupt");
  co_return;
}
const MatchHandler bankrupt{Deferred_GC_BANKRUPT};

}  // namespace
