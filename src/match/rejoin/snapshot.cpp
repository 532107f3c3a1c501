#include "match/rejoin/snapshot.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/world.h"
#include "match/aiming/card_use.h"
#include "match/core/catching_up.h"
#include "match/core/character_change.h"
#include "match/core/drop_items.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/match_pots.h"
#include "match/core/match_rules.h"
#include "match/core/mini_battle.h"
#include "match/core/theme_trait.h"
#include "match/core/told_buff.h"
#include "match/core/turn_dice.h"
#include "match/rejoin/reconnect.h"
#include "net/messages/match_snapshot.h"
#include "text/format.h"

using engine::Routine;
using Snapshot = P_GC_CONTINUE_DATA_INFO;

void forgetTurn(ingame_main& main) {
  main._currentTurnUserId = main._blizzardCurPlayerID = -1;
  main.CurrentTurnPlayerId = -1;
  main.CurTurnPhase = ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE;
  main._isPausedTurn = false;
  main.DiceDoubleCount = -1;
  main._autoPlayOffCalledTurn = -1;
  main.state<TurnDice>() = {};
  main.state<WayAhead>() = {};
  main.notes<AutoGetBlock>() = {};
  main.notes<TrickStarOrder>() = {};
  main.notes<CardInUse>() = {};
  for (auto& player : main._players) {
    player->_isPausedTurn = player->IsImprintDeferredChangeBlock = false;
    handOf(main, player->PlayerID()).isCharmInUse = false;
  }
}

namespace {

// What fits nothing is left out; the rest of the match comes back all the same.
void leaveOut(std::string_view what, int64_t id) {
  engine::logError(text::format("GC_CONTINUE_DATA_INFO: there is no {0} {1}", std::string(what), id));
}

BoardBlock* knownBlock(ingame_main& main, int32_t id) {
  BoardBlock* block = main.GetBlock(id);
  if (!block) leaveOut("block", id);
  return block;
}

// --- players

// The records stand in the order of the players, with gaps for empty seats.
void restorePlayers(ingame_main& main, const Snapshot& p) {
  auto next = main._players.begin();
  for (const USER_PLAY_INFO& record : p.playInfo) {
    if (record._slotIndex == -1) continue;
    if (next == main._players.end()) return leaveOut("player on seat", record._slotIndex);
    Player& player = **next++;
    if (record._currentBlockId != -1) knownBlock(main, record._currentBlockId);  // -1: the player is out
    player.SetPlayerInfo(record);
    player.OverwriteFakeCurrentBlock(player.CurrentBlockId());
    player.IsExitPlayer = record._isExit;
    player.DoubleDiceAtFirstTurn = false;
    if (std::ranges::count(record._buffInfo, BUFF_TYPE::BFT_BLIZZARD, &USER_BUFF_INFO::_buffType) > 0)
      main._blizzardCurPlayerID = player.PlayerID();
  }
}

// The server names cards by their places, so every card is kept, also one that the player has not brought.
void restoreHand(ingame_main& main, const Player& me, const Snapshot& p) {
  Hand& hand = handOf(main, me.PlayerID());
  hand.cards.clear();
  for (size_t slot = 0; slot < p.mySkill.size() && !me.Bankruptcy; ++slot) {
    const int32_t id = p.mySkill[slot];
    if (id < 1) continue;  // an empty place
    const HeldCard card{.skillId = id,
                        .enchantAbilityId = p.mySkillEnchant[slot],
                        .termTimeLimit = main.GetTermTimeLimit(me.PlayerID(), id),
                        .parameter = {p.mySkillIsRedraw[slot], p.mySkillReinforceLevel[slot]},
                        .startTurnEnhance = p.mySkillStartTurnEnchance[slot]};
    if (!card.row()) MLog::LogError("GC_CONTINUE_DATA_INFO equipSkill none : " + std::to_string(id));
    hand.cards.push_back(bringIntoPlay(main, card));
  }
}

// --- counters

void restoreCounters(ingame_main& main, const Snapshot& p) {
  main._isGameStart = true;
  main._remainedCycle = p.remainedCycle;
  if (p.miniBattleMultiplyValue >= 1) {
    main.state<MiniBattleStep>().CurMultiplyValue = p.miniBattleMultiplyValue;
    main.RecentlyUseMiniBattleMultiple = p.recentlyUseMiniBattleMultiplyValue;
  }
  main.state<GoldCow>() = {main.GetPlayer(p.goldCowPlayerId) ? p.goldCowPlayerId : -1, p.goldCowStep};
  MatchPots& pots = main.state<MatchPots>();
  pots.TotalBettingMoney = std::max<int64_t>(p.totalBettingMoney, 0);
  pots.ChargedTax = std::max<int64_t>(p.chargedTax, 0);
}

// --- the board

// The blocks keep their types: the server tells those only as they change.
void clearBoard(ingame_main& main) {
  main.notes<DroppedItems>().byBlock.clear();
  for (auto& block : main._blocks) {
    block->ClearOwner();
    block->GetBuffControl()._attachedBuffInfoList.clear();
  }
}

void restoreBlock(ingame_main& main, BoardBlock& block, const Snapshot::Region& region) {
  if (region.dropItemID != -1) main.notes<DroppedItems>().drop(region.id, region.dropItemID);
  // A ghost is nobody's, even where the server still names the player who has lost it.
  const int64_t owner = region.isGhost ? -1 : region.owner;
  if (owner != -1 && !main.GetPlayer(owner)) return leaveOut("player", owner);
  if (owner == -1 && !region.isGhost) return;
  const int32_t grade = std::clamp(region.grade, 0, block.MaxGrade());
  if (block.BlockType() == BoardBlock::BT_RESORT && owner != -1) {
    RecvGetResort(main, owner, block, grade);  // the others of its side take the grade over
    return;
  }
  block.SetOwner(owner);
  block.SetGrade(grade, false);
  block.IsGhost = region.isGhost;
}

std::vector<std::pair<BoardBlock*, BUFF_INFO>> restoredBuffs(ingame_main& main, const Snapshot& p) {
  std::vector<std::pair<BoardBlock*, BUFF_INFO>> buffs;
  for (const Snapshot::RegionBuff& record : p.regionBuffs) {
    BoardBlock* const block = knownBlock(main, record.id);
    if (!block) continue;
    BUFF_INFO buff = buffOf(record);
    buff.additionalData = record.additional;
    buff.causeType = record.causeType;
    keepUntold(buff, block->GetBuffControl().GetBuffByType(record.buffType));
    buffs.emplace_back(block, buff);
  }
  return buffs;
}

// The server tells the grade of a free block in the buff that raises its toll.
void restoreKeptGrade(BoardBlock& block) {
  const BUFF_INFO* phantom = block.GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_INCREASE_TOLL_PHANTOM);
  if (!phantom || !block.IsEmpty() || !(phantom->additionalData >= 0)) return;
  block.IsGhost = false;
  block.SetGrade(static_cast<int32_t>(std::min<double>(phantom->additionalData, block.MaxGrade())), false);
}

void restoreBoard(ingame_main& main, const Snapshot& p) {
  const auto buffs = restoredBuffs(main, p);  // with what was known of them
  clearBoard(main);
  for (const Snapshot::Region& region : p.regions)
    if (BoardBlock* block = knownBlock(main, region.id)) restoreBlock(main, *block, region);
  for (const auto& [block, buff] : buffs) block->GetBuffControl().AddBuff(buff, false);
  if (themeTrait<MapRules>(main).freeBlocksKeepGrade)
    for (auto& block : main._blocks) restoreKeptGrade(*block);
  std::erase_if(main._enhancedLandmarkInfo, [&main](const auto& landmark) {
    const BoardBlock* block = main.GetBlock(landmark.first);
    return !block || block->Owner() != landmark.second.playerId;
  });
}

// --- the messages

// Blocks tell their views of every change, so they are written when the old views are down and before the new
// ones listen.
Routine showAnewWithBoard(ingame_main& main, Snapshot p) {
  if (!main.showState.watched()) co_return restoreBoard(main, p);
  const auto inBetween = main.preparing.listen([&] { restoreBoard(main, p); });
  co_await main.ShowAnew();
}

Routine rebuild(ingame_main& main, Snapshot p, bool isDirectObserver) {
  const auto logStep = [=](const std::string& step) {
    if (!isDirectObserver) MLog::Log("Deferred_GC_CONTINUE_DATA_INFO - " + step);
  };
  logStep("Start");
  engine::World::current().time.scale = 1;
  main.state<Rejoining>() = {.isAwaited = true, .isSilent = true};
  forgetTurn(main);
  restorePlayers(main, p);
  logStep("playerInfo End");
  restoreCounters(main, p);
  const Player* me = main.IsWatcher() ? nullptr : main.GetPlayer(main.CurrentMyPlayerID);
  if (me) restoreHand(main, *me, p);
  if (me && me->Bankruptcy) main.keepOwnLoss(p.exp, p.ladderpoint);
  logStep("block Info start");
  co_await showAnewWithBoard(main, p);
  logStep("block Info end");

  // The server has played for who was away, and goes on until it is stopped.
  if (me) main.IsAutoPlay = !me->Bankruptcy;
  if (!isDirectObserver)
    for (auto& player : main._players) takeSubstitute(main, *player, player->PlayInfo()._selectTeamCharIndex);
  main.OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE);
  co_await main.moment(MatchRestored{p, isDirectObserver});
  main.moment(RestoredMatchSounds{});
}

Routine Deferred_GC_CONTINUE_DATA_INFO(ingame_main& main, Snapshot p) {
  co_await rebuild(main, p, false);
  MLog::Log("Deferred_GC_CONTINUE_DATA_INFO - success Start");
  co_await main.moment(BackInMatch{});
  MLog::Log("Deferred_GC_CONTINUE_DATA_INFO - success Finish");
}
const MatchHandler continueData{Deferred_GC_CONTINUE_DATA_INFO};

// The player's own game may be the team's next one, and begins soon after this one's end.
Routine hurryToTheEnd(ingame_main& main) {
  co_await engine::until([&main] { return main.HasPacket(Packet_GC::GC_GAME_END); });
  engine::World::current().time.scale = catchingUp;
}

Routine Deferred_GC_DIRECT_OBSERVE_DATA_INFO(ingame_main& main, P_GC_DIRECT_OBSERVE_DATA_INFO p) {
  co_await rebuild(main, p, true);
  // The notice stays until the first turn, unless none comes or the watching is over.
  constexpr float longest = 30;  // seconds
  const float end = main.ElapsedTimeSinceGameStart + longest;
  co_await engine::until([&] {
    return main._serverRemainedCycle != -1 || main.ElapsedTimeSinceGameStart > end ||
           std::ranges::any_of(std::array<int32_t, 3>{P_GC_EXIT_DIRECT_OBSERVE::ID, Packet_GC::GC_GAME_END,
                                                      P_GC_EXIT_TEAM_TAG_OBSERVE::ID},
                               [&main](int32_t type) { return main.HasPacket(type); });
  });
  main.start(hurryToTheEnd(main), "hurryToTheEnd");
  co_await main.moment(BackInMatch{});
}
const MatchHandler directObserve{Deferred_GC_DIRECT_OBSERVE_DATA_INFO};

template <class Exit>
Routine Deferred_GC_EXIT_DIRECT_OBSERVE(ingame_main&, Exit) {
  if (!global().isInMatch()) co_return;
  global().ClearMatchRoom();
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}
const MatchHandler exitDirect{Deferred_GC_EXIT_DIRECT_OBSERVE<P_GC_EXIT_DIRECT_OBSERVE>};
const MatchHandler exitTeamTag{Deferred_GC_EXIT_DIRECT_OBSERVE<P_GC_EXIT_TEAM_TAG_OBSERVE>};

}  // namespace
