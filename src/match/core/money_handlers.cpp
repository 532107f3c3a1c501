// What the messages about money change.
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "data/records/rows_story.h"
#include "data/settings/global_so.h"
#include "match/core/causes.h"
#include "match/core/emotion.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/map_rules.h"
#include "match/core/match_rules.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"

using engine::Pending;
using engine::Routine;

namespace {

// All that the boss of a raid pays to a player counts for the guild.
void countRaidPoints(ingame_main& main, const Player& payer, int64_t amount) {
  if (payer.PlayInfo()._isGuildRaidBoss && IsRaidMatch()) main.AddGuildRaidCurrency(amount);
}

Pending transfer(ingame_main& main, const P_GC_MOVE_MONEY& p) {
  Player *from = main.GetPlayer(p.fromId), *to = main.GetPlayer(p.toId);
  if (from && to) {
    if (from == to) return to->GetMoneyFromVey(p.toBeforeMoney, p.amount);
    if (p.fromVey && p.toVey) return from->UpdateMoveVeyToVey(*to, p.amount);
    if (p.fromVey) return from->UpdateVeyMoveMoney(*to, p.fromBeforeMoney, p.toBeforeMoney, p.amount);
    if (p.toVey) return from->UpdateMoneyMoveVey(*to, p.fromBeforeMoney, p.toBeforeMoney, p.amount);
    return from->MoveMoney(*to, p.fromBeforeMoney, p.toBeforeMoney, p.amount);
  }
  if (from && p.toId == P_GC_MOVE_MONEY::moneyBox)
    return from->SendMoneyToMoneyBox(p.fromBeforeMoney, -p.amount);
  if (to && p.fromId == P_GC_MOVE_MONEY::bank) return to->GetMoneyFromBank(p.toBeforeMoney, p.amount);
  return {};
}

Pending moveMoney(ingame_main& main, const P_GC_MOVE_MONEY& p) {
  main.moment(MoneyMoves{p.fromId, p.toId, p.causeType});
  const Player *from = main.GetPlayer(p.fromId), *to = main.GetPlayer(p.toId);
  if (from && to && from != to) countRaidPoints(main, *from, p.amount);
  return transfer(main, p);
}

// Some transfers wait for a piece to come over a block: on which, and whose.
struct Meeting {
  const BoardBlock* block = nullptr;
  int64_t playerId = -1;
};
Meeting meetingOf(const ingame_main& main, const P_GC_MOVE_MONEY& p) {
  const auto under = [&](int64_t id) {
    const Player* player = main.GetPlayer(id);
    return player ? main.GetBlock(player->CurrentBlockId()) : nullptr;
  };
  switch (p.causeType) {
    case SKILL_TYPE::ST_THIEF_AREA:
    case cause::buff(BUFF_TYPE::BFT_BAN_PASS_BY):
      return {under(p.toId), p.fromId};
    case cause::buff(BUFF_TYPE::BFT_GET_MONEY_FROM_PASSED_CHAR):
    case cause::buff(BUFF_TYPE::BFT_RUN_AND_HEAT):
    case cause::buff(BUFF_TYPE::BFT_DAGGER_OF_DARKNESS):
      return {under(p.fromId), p.toId};
    case cause::buff(BUFF_TYPE::BFT_THIEF_AREA):
      return {main.GetBlock(p.causeValue), p.fromId};
    default:
      return {};
  }
}

Routine Deferred_GC_MOVE_MONEY(ingame_main& main, P_GC_MOVE_MONEY p) {
  tellStory(main, STORY_INGAME_SCRIPT_TYPE::LOSE_VEY, {storyActor(main, p.fromId), p.amount});
  if (!isDrawnSkill(main, p.causeType)) {
    if (const Meeting meeting = meetingOf(main, p); meeting.block) {
      meeting.block->AddBlockAction(meeting.playerId, [&main, p] { moveMoney(main, p); });
      co_return;
    }
    if (cause::isAnyOf(p.causeType, {SKILL_TYPE::ST_FINAL_BLOW, cause::buff(BUFF_TYPE::BFT_SECRET_BOMB)}))
      co_await main.whenOwnersSettled();
  }
  co_await main.moment(MoneyAnnounced{p.fromId, p.toId, p.causeType, p.causeValue});
  co_await moveMoney(main, p);
}
const MatchHandler moveOne{Deferred_GC_MOVE_MONEY};

Routine Deferred_GC_MOVE_MONEY_SIMULTANEOUSLY(ingame_main& main, P_GC_MOVE_MONEY_SIMULTANEOUSLY p) {
  for (size_t i = 0; i < p.amountList.size(); ++i) {
    P_GC_MOVE_MONEY one;
    one.fromId = p.fromIdList[i];
    one.toId = p.toIdList[i];
    one.amount = p.amountList[i];
    if (one.fromId == one.toId) continue;
    if (const Player* from = main.GetPlayer(one.fromId)) one.fromBeforeMoney = from->PlayMoney;
    if (const Player* to = main.GetPlayer(one.toId)) one.toBeforeMoney = to->PlayMoney;
    main.moment(MoneyMoves{one.fromId, one.toId, cause::none});
    transfer(main, one);
  }
  co_await engine::seconds(3);
}
const MatchHandler moveSeveral{Deferred_GC_MOVE_MONEY_SIMULTANEOUSLY};

Routine Deferred_GC_CHANGE_RECENTLY_LOSE_MONEY(ingame_main& main, P_GC_CHANGE_RECENTLY_LOSE_MONEY p) {
  main.ExpectPlayer(p.playerID).PlayInfo()._recentlyLoseMoney = p.loseMoney;
  if (main.IsLocalPlayer(p.playerID)) main.moment(CardValuesChanged{});
  co_return;
}
const MatchHandler recentlyLost{Deferred_GC_CHANGE_RECENTLY_LOSE_MONEY};

Routine Deferred_GC_GET_REWARD(ingame_main& main, P_GC_GET_REWARD p) {
  Player& player = main.ExpectPlayer(p.playerID);
  if (p.causeType != cause::raidBounty) {
    player.GetReward(p.toBeforeMoney, p.amount, false);
  } else if (IsRaidMatch()) {
    if (!player.PlayInfo()._isGuildRaidBoss) main.AddGuildRaidCurrency(p.amount);
    player.GetReward(p.toBeforeMoney, p.amount, true);
    co_await engine::nextFrame();
  }
}
const MatchHandler getReward{Deferred_GC_GET_REWARD};

Routine Deferred_GC_LOTTO(ingame_main& main, P_GC_LOTTO p) {
  main.ExpectPlayer(p.playerID).GetMoneyFromBank(p.toBeforeMoney, p.lottoMoney);
  co_return;
}
const MatchHandler lotto{Deferred_GC_LOTTO};

Routine Deferred_GC_PAY_TOLL(ingame_main& main, P_GC_PAY_TOLL p) {
  Player& payer = main.ExpectPlayer(p.playerID);
  tellStory(main, STORY_INGAME_SCRIPT_TYPE::LOSE_VEY, {storyActor(main, p.playerID), p.amount});
  const Pending paid =
      payer.PayToll(main.ExpectPlayer(p.toId), p.fromBeforeMoney, p.toBeforeMoney, p.amount, p.discountValue);
  countRaidPoints(main, payer, p.amount);
  co_await paid;
}
const MatchHandler payToll{Deferred_GC_PAY_TOLL};

Routine Deferred_GC_PAY_TAX(ingame_main& main, P_GC_PAY_TAX p) {
  if (isTaxExempt(main, p) || p.curAmount <= 0) co_return;
  Player& payer = main.ExpectPlayer(p.playerID);
  if (themeTrait<MapRules>(main).bankSharesTax && util::LoadSo<GlobalSo>().isPayTax_MAT_4TH)
    payer.SendMoneyToMoneyBox_MAT_4TH(p.fromBeforeMoney, -p.curAmount);
  else
    payer.SendMoneyToMoneyBox(p.fromBeforeMoney, -p.curAmount);
  co_await engine::nextFrame();
}
const MatchHandler payTax{Deferred_GC_PAY_TAX};

Routine Deferred_GC_PAY_PRISON_BREAK_CHARGE(ingame_main& main, P_GC_PAY_PRISON_BREAK_CHARGE p) {
  co_await main.ExpectPlayer(p.playerID).PayPrisonBreakCharge(p.fromBeforeMoney, -p.charge);
}
const MatchHandler payPrisonBreak{Deferred_GC_PAY_PRISON_BREAK_CHARGE};

Routine Deferred_GC_LOAN_RESULT(ingame_main& main, P_GC_LOAN_RESULT p) {
  Player& player = main.ExpectPlayer(p.playerID);
  player.GetMoneyFromVey(0, p.amount);  // loans are for those who have nothing left
  ++player.PlayInfo()._loanCount;
  tellStory(main, STORY_INGAME_SCRIPT_TYPE::LOAN, {storyActor(main, p.playerID)});
  main.moment(Emotion{p.playerID, EMOTION_TYPE::ET_LOAN});
  co_return;
}
const MatchHandler loanResult{Deferred_GC_LOAN_RESULT};

Routine Deferred_GC_CHANGE_BUYOUT_COUNT(ingame_main& main, P_GC_CHANGE_BUYOUT_COUNT p) {
  main.ExpectPlayer(p.playerID).SetBuyoutCount(p.buyoutCount);
  co_return;
}
const MatchHandler changeBuyoutCount{Deferred_GC_CHANGE_BUYOUT_COUNT};

Routine Deferred_GC_USE_BUYOUT(ingame_main& main, P_GC_USE_BUYOUT p) {
  Player& player = main.ExpectPlayer(p.playerID);
  player.SetBuyoutCount(player.GetBuyoutCount() - 1);
  co_return;
}
const MatchHandler useBuyout{Deferred_GC_USE_BUYOUT};

// --- the stakes

// One of two raises, which add up. It holds for everybody on the player's side.
void raiseStakes(ingame_main& main, int64_t playerID, int32_t USER_PLAY_INFO::* raise, int32_t percent) {
  for (auto& player : main._players)
    if (main.IsSameTeam(player->PlayerID(), playerID)) player->PlayInfo().*raise = percent;
}

Routine Deferred_GC_MODIFY_BREAK_THROUGH_VEY(ingame_main& main, P_GC_MODIFY_BREAK_THROUGH_VEY p) {
  raiseStakes(main, p.playerID, &USER_PLAY_INFO::_breakThroughVeyValue, p.breakThroughValue);
  co_return;
}
const MatchHandler breakThrough{Deferred_GC_MODIFY_BREAK_THROUGH_VEY};

Routine Deferred_GC_OVER_LIMIT_BETTING_RESULT(ingame_main& main, P_GC_OVER_LIMIT_BETTING_RESULT p) {
  if (p.selectedIndex > 0)
    raiseStakes(main, p.playerID, &USER_PLAY_INFO::_overLimitBreakThroughVeyValue, p.breakthroughRatio);
  co_return;
}
const MatchHandler overLimitBetting{Deferred_GC_OVER_LIMIT_BETTING_RESULT};

}  // namespace
