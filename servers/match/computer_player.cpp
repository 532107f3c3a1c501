#include "servers/match/computer_player.h"

#include <ranges>

#include "net/messages/match_cards.h"
#include "servers/match/card_rules.h"

namespace servers {

namespace {

// Whether it is the last city that the player lacks of a colour group.
bool completesColour(const BoardRules& rules, const Block& block) {
  const auto lacking = std::ranges::count_if(rules.Board(), [&](const Block& other) {
    return other.GetBlockType() == Block::BT_DEAL && other.GetGroup() == block.GetGroup() &&
           !rules.onOneSide(other.GetOwner(), rules.CurrentPlayerID());
  });
  return block.GetBlockType() == Block::BT_DEAL && lacking == 1;
}

// A player can take over only a few blocks. The computer keeps that for valuable ones, and for the last city
// of a colour group.
bool wantsToTakeOver(const BoardRules& rules, const Block& block) {
  constexpr int32_t lastRounds = 8;
  return completesColour(rules, block) || block.GetGrade() >= 2 || rules.GameCycle() <= lastRounds;
}

// The highest bet that the toll is worth and that leaves a reserve; 0: none.
int32_t bet(const BoardRules& rules, const Block& block) {
  const int64_t reserve = rules.infoOf(rules.CurrentPlayerID())._veyMoney;
  for (const int32_t step : {2, 1}) {
    const int64_t fee = rules.bettingFee(block, step);
    if (block.CurrentToll() * 5 >= fee && reserve >= 6 * fee) return step;
  }
  return 0;
}

// Uses the first card that changes something. It jumps only onto a block that it can buy.
bool playsCard(CardRules& rules) {
  const int64_t own = rules.CurrentPlayerID();
  for (size_t index = 0; index < rules.handOf(own).size(); ++index) {
    if (rules.restrictionOf(index) != CardRules::SUT_ENABLE_USE) continue;
    P_CG_USE_SKILLCARD use;
    use.skillIndex = static_cast<int32_t>(index);
    use.skillID = rules.handOf(own)[index].iteminfo_skill_ID;
    const bool jumps = CardScript::of(use.skillID)->effect == CardScript::Effect::warp;
    for (const CardRules::Aim aim : rules.usefulAims(index) | std::views::reverse) {
      if (jumps &&
          (rules.Board()[aim.blockId].GetOwner() != -1 || rules.Board()[aim.blockId].highestToll() == 0))
        continue;
      use.targetBlockID = aim.blockId;
      use.targetPlayerID = aim.playerId;
      return rules.useCard(own, use);
    }
  }
  return false;
}

}  // namespace

bool isWorthPlaying(const CardRules& rules, size_t index) {
  if (rules.restrictionOf(index) != CardRules::SUT_ENABLE_USE) return false;
  const int32_t card = rules.handOf(rules.CurrentPlayerID())[index].iteminfo_skill_ID;
  const bool jumps = CardScript::of(card)->effect == CardScript::Effect::warp;
  return std::ranges::any_of(rules.usefulAims(index), [&](const CardRules::Aim& aim) {
    if (aim.blockId == -1) return false;
    const Block& block = rules.Board()[aim.blockId];
    return jumps ? block.GetOwner() == -1 && completesColour(rules, block) : block.GetGrade() >= 3;
  });
}

void decideAsComputer(CardRules& rules, const USER_AUTOPLAY_OPTION& may) {
  using Waiting = BoardRules::Waiting;
  const int32_t blockId = rules.AskedAbout();
  switch (rules.waiting()) {
    case Waiting::roll:
      if (!may.autoSkill || !playsCard(rules)) rules.ThrowDice();
      return;
    case Waiting::discard:
      rules.discard(rules.CurrentPlayerID(), 0);  // the oldest card
      return;
    case Waiting::prison: {
      const int64_t money = rules.infoOf(rules.CurrentPlayerID())._playMoney;
      const bool isCheap = money >= 5 * rules.PrisonBreakCharge();
      return rules.PrisonBreakResultProcess(may.autoPrison && isCheap);
    }
    case Waiting::loan:
      return rules.LoanResultProcess(may.autoLoan);
    case Waiting::buyout:
      return rules.BuyoutResultProcess(may.autoBuyout && wantsToTakeOver(rules, rules.Board().at(blockId)),
                                       blockId);
    case Waiting::betting:
      return rules.BettingResultProcess(may.autoBetting ? bet(rules, rules.Board().at(blockId)) : 0, blockId);
    case Waiting::crossBlock:
      return rules.CrossBlockProcess(true);
    case Waiting::nothing:
    case Waiting::nextTurn:
      return;
  }
}

}  // namespace servers
