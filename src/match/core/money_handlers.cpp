// What the messages about money change, and the end of the match.
#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"

using engine::Pending;
using engine::Routine;

namespace {

constexpr int64_t bank = -1, moneyBox = -2;

// Skills as they are, buffs from 1000.
enum MoneyCause : int32_t {
  thiefArea = 225,
  finalBlow = 243,
  passedCharacter = 1000 + BUFF_TYPE::BFT_GET_MONEY_FROM_PASSED_CHAR,
  banPassBy = 1000 + BUFF_TYPE::BFT_BAN_PASS_BY,
  runAndHeat = 1000 + BUFF_TYPE::BFT_RUN_AND_HEAT,
  daggerOfDarkness = 1000 + BUFF_TYPE::BFT_DAGGER_OF_DARKNESS,
  thiefAreaOnBlock = 1000 + BUFF_TYPE::BFT_THIEF_AREA,
  secretBomb = 1594
};

bool isGuildRaid() { return PlayTypeHelper::IsPlayGuildRaid(GameGlobal::Instance().RoomInfo.playType); }

Pending moveMoney(ingame_main& main, const P_GC_MOVE_MONEY& p) {
  Player *from = main.GetPlayer(p.fromId), *to = main.GetPlayer(p.toId);
  if (from && to) {
    if (from->PlayInfo()._isGuildRaidBoss && from != to && isGuildRaid()) main.AddGuildRaidCurrency(p.amount);
    if (from == to) return to->GetMoneyFromVey(p.toBeforeMoney, p.amount);
    if (p.fromVey && p.toVey) return from->UpdateMoveVeyToVey(*to, p.amount);
    if (p.fromVey) return from->UpdateVeyMoveMoney(*to, p.fromBeforeMoney, p.toBeforeMoney, p.amount);
    if (p.toVey) return from->UpdateMoneyMoveVey(*to, p.fromBeforeMoney, p.toBeforeMoney, p.amount);
    return from->MoveMoney(*to, p.fromBeforeMoney, p.toBeforeMoney, p.amount);
  }
  if (from && p.toId == moneyBox) return from->SendMoneyToMoneyBox(p.fromBeforeMoney, -p.amount);
  if (to && p.fromId == bank) return to->GetMoneyFromBank(p.toBeforeMoney, p.amount);
  return {};
}

}  // namespace

namespace {

Routine moveAlone(ingame_main& main, P_GC_MOVE_MONEY p) { co_await moveMoney(main, p); }

// Some transfers wait for a piece to come over a block: on which, and whose.
struct Crossing {
  int32_t blockId = -1;
  int64_t playerId = -1;
};
Crossing crossingOf(const ingame_main& main, const P_GC_MOVE_MONEY& p) {
  const auto standsOn = [&](int64_t id) { return main.ExpectPlayer(id).CurrentBlockId(); };
  switch (p.causeType) {
    case MoneyCause::thiefArea:
    case MoneyCause::banPassBy:
      return {standsOn(p.toId), p.fromId};
    case MoneyCause::passedCharacter:
    case MoneyCause::runAndHeat:
    case MoneyCause::daggerOfDarkness:
      return {standsOn(p.fromId), p.toId};
    case MoneyCause::thiefAreaOnBlock:
      return {p.causeValue, p.fromId};
    default:
      return {};
  }
}

}  // namespace

Routine Deferred_GC_MOVE_MONEY(ingame_main& main, P_GC_MOVE_MONEY p) {
  // Before a turn's cards, a skill moves money at once.
  const bool isAtOnce = main.CurTurnPhase == ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE &&
                        p.causeType != -1 && p.causeType < 1000;
  if (const Crossing crossing = isAtOnce ? Crossing() : crossingOf(main, p); crossing.blockId != -1) {
    main.ExpectBlock(crossing.blockId).AddBlockAction(crossing.playerId, [&main, p] {
      main.start(moveAlone(main, p), "coMoveMoney");
    });
    co_return;
  }
  if (!isAtOnce && (p.causeType == MoneyCause::finalBlow || p.causeType == MoneyCause::secretBomb))
    co_await engine::until([&main] { return main._curDirectionPlayCount == 0; });
  co_await moveMoney(main, p);
}
const MatchHandler moveOne{Deferred_GC_MOVE_MONEY};

Routine Deferred_GC_MOVE_MONEY_SIMULTANEOUSLY(ingame_main& main, P_GC_MOVE_MONEY_SIMULTANEOUSLY p) {
  for (size_t i = 0; i < p.amountList.size(); ++i) {
    P_GC_MOVE_MONEY one;
    one.fromId = p.fromIdList[i], one.toId = p.toIdList[i], one.amount = p.amountList[i];
    if (one.fromId == one.toId) continue;
    if (const Player* from = main.GetPlayer(one.fromId)) one.fromBeforeMoney = from->PlayMoney;
    if (const Player* to = main.GetPlayer(one.toId)) one.toBeforeMoney = to->PlayMoney;
    moveMoney(main, one);
  }
  co_return;
}
const MatchHandler moveSeveral{Deferred_GC_MOVE_MONEY_SIMULTANEOUSLY};

Routine Deferred_GC_CHANGE_RECENTLY_LOSE_MONEY(ingame_main& main, P_GC_CHANGE_RECENTLY_LOSE_MONEY p) {
  main.ExpectPlayer(p.playerID).PlayInfo()._recentlyLoseMoney = p.loseMoney;
  co_return;
}
const MatchHandler recentlyLost{Deferred_GC_CHANGE_RECENTLY_LOSE_MONEY};

Routine Deferred_GC_GET_REWARD(ingame_main& main, P_GC_GET_REWARD p) {
  Player& player = main.ExpectPlayer(p.playerID);
  constexpr int32_t raidBounty = 10076;
  const bool isBounty = p.causeType == raidBounty && isGuildRaid();
  if (isBounty && !player.PlayInfo()._isGuildRaidBoss) main.AddGuildRaidCurrency(p.amount);
  player.GetReward(p.toBeforeMoney, p.amount, isBounty);
  co_return;
}
const MatchHandler getReward{Deferred_GC_GET_REWARD};

Routine Deferred_GC_LOTTO(ingame_main& main, P_GC_LOTTO p) {
  main.ExpectPlayer(p.playerID).GetMoneyFromBank(p.toBeforeMoney, p.lottoMoney);
  co_return;
}
const MatchHandler lotto{Deferred_GC_LOTTO};

Routine Deferred_GC_PAY_TOLL(ingame_main& main, P_GC_PAY_TOLL p) {
  Player& payer = main.ExpectPlayer(p.playerID);
  co_await payer.PayToll(main.ExpectPlayer(p.toId), p.fromBeforeMoney, p.toBeforeMoney, p.amount,
                         p.discountValue);
}
const MatchHandler payToll{Deferred_GC_PAY_TOLL};

Routine Deferred_GC_PAY_TAX(ingame_main& main, P_GC_PAY_TAX p) {
  if (p.curAmount > 0) main.ExpectPlayer(p.playerID).SendMoneyToMoneyBox(p.fromBeforeMoney, -p.curAmount);
  co_return;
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

// --- the end -----------------------------------------------------------------------------------------------

Routine Deferred_GC_GAME_END(ingame_main& main, P_GC_GAME_END p) {
  main.IsAutoPlay = false;
  if (main.IsWatcher()) co_return;
  for (const BATTLE_RESULT_PLAYER_INFO& result : p.playResultInfoList)
    if (result._playerId == main.CurrentMyPlayerID) GameGlobal::Instance().OwnerInfo.exp += result._exp;
}
const MatchHandler gameEnd{Deferred_GC_GAME_END};
