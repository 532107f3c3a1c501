/*
 * Turns the server's messages about buffs on blocks into changes of the blocks, payments of bets
 * and moments to be shown. Adding and changing both end in AddBuffToBlock, which writes the buff,
 * shows it, takes the fee and then reports it settled. A handler holds the next message back as
 * long as its own routine runs, so what it awaits sets the pace. Bets of a house card take a
 * second way: they are collected in the match's NeedHouse state on arrival, and the handlers then
 * only wait for them.
 */
#include "match/core/block_buff_handlers.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_map.h"
#include "data/records/rows_story.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "match/core/buff_waits.h"
#include "match/core/causes.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/core/theme_trait.h"
#include "match/core/told_buff.h"
#include "net/messages/match_buffs.h"
#include "rules/play_rules.h"
#include "text/format.h"

using engine::Pending;
using engine::Routine;
using Block = BoardBlock;

namespace {

// --- bets

int64_t resortBettingFee(const ingame_main& main) {
  // The fee stands in the map's second ability, so a map with fewer than two costs nothing. With a
  // room multiplier of 3 and a condition value of 100 it is 300, reckoned in 64 bits.
  const auto abilities = tables().GetMapAbilityInfoList(mapAbilityOf(main));
  if (IsFreeOfVey() || abilities.size() < 2) return 0;
  return int64_t{global().RoomInfo.multiplyValue} * abilities[1].conditionValue1;
}

// A bet is paid when it stands on the block; who raises one pays the difference.
void payBet(ingame_main& main, const Block& block, const BUFF_INFO& bet) {
  // Buffs that are no bets, and bets whose causer is not found among the players, cost nothing.
  Player* player = isBet(bet.buffType, bet.causeType) ? main.GetPlayer(bet.triggerPlayerId) : nullptr;
  if (!player) return;
  // The new bet is on the block by now, so a bet of type 1 beside one of type 2 means that it was
  // raised. If the small one costs 10 and the large one 25, raising takes 15 and a large bet by
  // itself takes 25.
  const bool isRaised = block.GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_BETTING_TYPE_1) != nullptr;
  switch (bet.buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
      if (bet.causeType == cause::betForNothing) return;
      [[fallthrough]];
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
      player->UpdateVey(-main.GetBettingFee(block, 1));
      break;
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
      player->UpdateVey((isRaised ? main.GetBettingFee(block, 1) : 0) - main.GetBettingFee(block, 2));
      break;
    case BUFF_TYPE::BFT_SUGAR_HIGH_CANDY:
      player->UpdateVey(-main.GetBettingFee(block, 2));
      break;
    default:
      // Only the resort bet gets here, as isBet lets just five types through and the other four
      // have their cases above.
      player->UpdateVey(-resortBettingFee(main));
  }
}

// Puts the buff on the block, or in the place of the one of its type. Over when that has been shown.
Routine AddBuffToBlock(ingame_main& main, int32_t blockID, BUFF_INFO info, int32_t causeType, bool isModify,
                       double additionalData) {
  Block& block = main.ExpectBlock(blockID);
  info.causeType = causeType;
  MLog::Log(text::format("[AddBuffToBlock] {0} [{1}] [{2} {3} {4} {5}]", main.CurTurnPhase.get(), blockID,
                         info.buffType, causeType, int{isModify}, additionalData));
  // Both calls pass false, so the block's changed event stays silent here and listeners go by the
  // moments below.
  if (isModify)
    block.GetBuffControl().ModifyBuff(info, false);
  else
    block.GetBuffControl().AddBuff(info, false);
  // The moment points to info, which lives in this routine's frame, so the pointer is good only
  // while the routine runs.
  const BlockBuffAdded added{blockID,    info.buffType,  info.buffEffectType,  causeType,
                             info.value, additionalData, info.triggerPlayerId, &info};
  co_await main.moment(added);
  payBet(main, block, info);
  co_await main.moment(BlockBuffSettled{added});
  if (main.GetPlayer(block.Owner()))
    tellStory(main, STORY_INGAME_SCRIPT_TYPE::BUFF_BLOCK,
              {storyActor(main, block.Owner()), main.GetBlockCurrentToll(&block)});
}

// --- the messages

constexpr double WAIT_ADD_BUFF_BLOCK = 0.08;  // in seconds: many buffs at once run over the board like a wave

Pending add(ingame_main& main, const P_GC_ADD_BUFF_TO_BLOCK& p) {
  BUFF_INFO info = buffOf(p);
  info.additionalData = p.additionalData;
  info.targetPlayerId = p.targetPlayerID;
  info.causeID = p.causeID;
  info.activeCount = p.activeCount;
  return main.start(AddBuffToBlock(main, p.blockID, info, p.causeType, false, p.additionalData),
                    "AddBuffToBlock");
}

Pending update(ingame_main& main, const P_GC_MODIFY_BUFF_FROM_BLOCK& p) {
  BUFF_INFO info = buffOf(p);
  info.additionalData = p.additional;
  // The old buff has to be read before the routine starts, because ModifyBuff overwrites the whole
  // entry.
  keepUntold(info, main.ExpectBlock(p.blockID).GetBuffControl().GetBuffByType(p.buffType));
  return main.start(AddBuffToBlock(main, p.blockID, info, p.causeType, true, 0), "AddBuffToBlock");
}

// The block that the piece of who caused the buff has to reach before it lands; none: it lands at once.
const Block* meetingPlace(const ingame_main& main, const P_GC_ADD_BUFF_TO_BLOCK& p) {
  if (p.causeType == cause::buffAtStartBlock) return startBlockOf(main, p.triggerPlayerID);
  const bool isOnTheWay =
      cause::isAnyOf(p.causeType, {cause::buff(BUFF_TYPE::BFT_HORROR_SPEEDING), cause::buff(536)});
  return isOnTheWay ? main.GetBlock(p.blockID) : nullptr;
}

bool holdsMessages(const ingame_main& main, const P_GC_ADD_BUFF_TO_BLOCK& p) {
  if (p.buffType == BUFF_TYPE::BFT_CREATURE) return true;
  const BuffWaits& waits = themeTrait<BuffWaits>(main);
  // A theme may leave the function empty, and calling an empty std::function throws.
  return waits.holdsMessages && waits.holdsMessages(p);
}

template <class Message>
bool isHouseCardBet(const Message& p) {
  return p.causeType == SKILL_TYPE::ST_NEED_HOUSE && util::IsBettingBuffType(p.buffType);
}

// --- a house card changes the bets of several blocks together. Each comes in a message of its own with the
// value 1 and is kept here until the last one comes, with a higher value; then all of them land at once.

struct NeedHouse {
  struct Bet {
    int32_t blockId;
    std::function<void()> apply;
  };
  std::vector<Bet> _needHouseSkillCardAni;
  // The timeout runs while more bets may come, the landing while the collected ones are shown. The
  // handlers wait for both.
  engine::RoutineHandle timeout, landing;
};

// Applies the collected bets when the last one does not come. Each further bet starts the three
// seconds anew, and the list is emptied before the first bet is applied, so none lands twice.
Routine TimeoutNeedHouseEffect(ingame_main& main) {
  co_await engine::seconds(3);
  for (const auto& bet : std::exchange(main.state<NeedHouse>()._needHouseSkillCardAni, {})) bet.apply();
}

// Starts everything before it waits, so the bets land side by side and not one after the other.
// Only the landing moments are awaited, not the routines that apply the bets.
Routine land(ingame_main& main, std::vector<NeedHouse::Bet> bets) {
  std::vector<Pending> shown;
  for (const auto& bet : bets) {
    bet.apply();
    shown.push_back(main.moment(HouseCardLands{bet.blockId}));
  }
  co_await engine::whenAll(std::move(shown));
}

template <class Message>
void collect(ingame_main& main, const Message& p, Pending (*apply)(ingame_main&, const Message&)) {
  // With the values 1, 1 and 2, the first two bets are stored and the third lets them land. The
  // third is not in the list: its own handler puts it on the block.
  if (!isHouseCardBet(p) || !main.GetBlock(p.blockID)) return;
  NeedHouse& house = main.state<NeedHouse>();
  // A running timer means that the collection is still open, so its bets are kept.
  if (house.timeout.running())
    house.timeout.end();
  else
    house._needHouseSkillCardAni.clear();  // left from before a lost connection
  if (p.buffValue > 1) {
    house.landing = main.start(land(main, std::exchange(house._needHouseSkillCardAni, {})));
    return;
  }
  // The message is copied into the closure, because it is applied long after this call has
  // returned.
  house._needHouseSkillCardAni.push_back({p.blockID, [&main, p, apply] { apply(main, p); }});
  house.timeout = main.start(TimeoutNeedHouseEffect(main), "TimeoutNeedHouseEffect");
}

Routine whenHouseCardsLanded(const ingame_main& main) {
  const NeedHouse& house = main.state<NeedHouse>();
  co_await engine::until([&house] { return !house.timeout.running() && !house.landing.running(); });
}

}  // namespace

// Expects one of the two messages about adding or changing a buff, as whatever is not the first is
// read as the second. It has to run before the handler of the same message, which counts on the
// bet being collected.
void PlayNeedHouseEffectAnimation(ingame_main& main, const PACKET_GAME_BASE& packet) {
  if (packet.type == P_GC_ADD_BUFF_TO_BLOCK::ID)
    collect(main, packet.as<P_GC_ADD_BUFF_TO_BLOCK>(), add);
  else
    collect(main, packet.as<P_GC_MODIFY_BUFF_FROM_BLOCK>(), update);
}

namespace {

Routine Deferred_GC_ADD_BUFF_TO_BLOCK(ingame_main& main, P_GC_ADD_BUFF_TO_BLOCK p) {
  main.ExpectBlock(p.blockID);
  constexpr int32_t allAtOnce = 900028;
  // Five messages in a row thus take 0.4 seconds, while those of the exempt cause take none.
  if (p.causeType != allAtOnce) co_await engine::seconds(WAIT_ADD_BUFF_BLOCK);
  if (const Block* place = meetingPlace(main, p)) {
    // The routine ends here and lets the next message go on; the buff lands when the piece of this
    // player gets there.
    place->AddBlockAction(p.triggerPlayerID, [&main, p] { add(main, p); });
    co_return;
  }
  if (holdsMessages(main, p)) co_return co_await add(main, p);
  if (p.buffType == BUFF_TYPE::BFT_AQUA_BUBBLE)
    co_await main.moment(BubbleRises{p.blockID, p.triggerPlayerID});
  // The result is not awaited: the buff is shown while the waits below hold back the next message.
  if (!isHouseCardBet(p) || p.buffValue > 1) add(main, p);  // the others were collected

  if (p.causeType == SKILL_TYPE::ST_MEGA_SPIKE) {
    // Together with the wait at the start this makes 1.08 or 0.58 seconds.
    co_await engine::seconds(p.additionalData == 1 ? 1 : 0.5);
  } else if (isHouseCardBet(p)) {
    co_await whenHouseCardsLanded(main);
    if (p.buffValue > 1) co_await main.moment(HouseCardEnds{p.blockID});
  } else if (p.causeType == SKILL_TYPE::ST_SPARTA_TRAINING) {
    co_await main.moment(TrainerWorks{});
  } else if (p.causeType == cause::strengthenLandmark) {
    co_await engine::seconds(1.5);
  }
}
const MatchHandler addBuff{Deferred_GC_ADD_BUFF_TO_BLOCK};

Routine Deferred_GC_MODIFY_BUFF_FROM_BLOCK(ingame_main& main, P_GC_MODIFY_BUFF_FROM_BLOCK p) {
  Block& block = main.ExpectBlock(p.blockID);
  constexpr int32_t oneByOne = 980525, pandaGrowsAtOnce = 900043;
  if (p.causeType == oneByOne) co_await engine::seconds(WAIT_ADD_BUFF_BLOCK);

  // A growing panda waits for the piece of its causer on the block itself; only the update with
  // the exempt cause skips that.
  const bool isPanda = p.buffType == BUFF_TYPE::BFT_GROWTH_PANDA ||
                       (p.buffType == BUFF_TYPE::BFT_GROWTH_PANDA_UPDATE && p.causeType != pandaGrowsAtOnce);
  if (isPanda) {
    block.AddBlockAction(p.triggerPlayerID, [&main, p] { update(main, p); });
  } else if (p.buffType == BUFF_TYPE::BFT_CREATURE ||
             cause::isAnyOf(p.causeType, {cause::raidBoss(11), cause::raidMap(1016)})) {
    co_await update(main, p);
  } else if (isHouseCardBet(p)) {
    co_await whenHouseCardsLanded(main);
    if (p.buffValue <= 1) co_return;  // the bet was collected, and lands with the others
    // The last changed bet lands after the collected ones, whereas the last added bet is started
    // before the wait for them.
    update(main, p);
    co_await main.moment(HouseCardEnds{p.blockID});
  } else {
    update(main, p);
  }
}
const MatchHandler modifyBuff{Deferred_GC_MODIFY_BUFF_FROM_BLOCK};

Routine Deferred_GC_REMOVE_BUFF_FROM_BLOCK(ingame_main& main, P_GC_REMOVE_BUFF_FROM_BLOCK p) {
  // The buff is gone before the moment is told, so listeners find the block without it.
  main.ExpectBlock(p.blockID).GetBuffControl().RemoveBuff(p.buffType);
  co_await main.moment(
      BlockBuffRemoved{p.blockID, p.buffType, p.causeType, p.targetBlock, p.refreshMultipleValue == -1});
}
const MatchHandler removeBuff{Deferred_GC_REMOVE_BUFF_FROM_BLOCK};

}  // namespace
