#include "servers/match/computer_player.h"

#include "rules/board/board_rules.h"

namespace servers {

namespace {

// Take-overs are few: one is kept for a block that is worth it, or that completes a colour.
bool wantsToTakeOver(const BoardRules& rules, const Block& block) {
  constexpr int32_t lastRounds = 8;
  const auto lacking = std::ranges::count_if(rules.Board(), [&](const Block& other) {
    return other.GetBlockType() == Block::BT_DEAL && other.GetGroup() == block.GetGroup() &&
           !rules.onOneSide(other.GetOwner(), rules.CurrentPlayerID());
  });
  return (block.GetBlockType() == Block::BT_DEAL && lacking == 1) || block.GetGrade() >= 2 ||
         rules.GameCycle() <= lastRounds;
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

}  // namespace

void decideAsComputer(BoardRules& rules) {
  using Waiting = BoardRules::Waiting;
  const int32_t blockId = rules.AskedAbout();
  switch (rules.waiting()) {
    case Waiting::roll:
      return rules.ThrowDice();
    case Waiting::prison:  // while it is cheap
      return rules.PrisonBreakResultProcess(rules.infoOf(rules.CurrentPlayerID())._playMoney >=
                                            5 * rules.PrisonBreakCharge());
    case Waiting::loan:
      return rules.LoanResultProcess(true);
    case Waiting::buyout:
      return rules.BuyoutResultProcess(wantsToTakeOver(rules, rules.Board().at(blockId)), blockId);
    case Waiting::betting:
      return rules.BettingResultProcess(bet(rules, rules.Board().at(blockId)), blockId);
    case Waiting::crossBlock:
      return rules.CrossBlockProcess(true);
    case Waiting::nothing:
    case Waiting::nextTurn:
      return;
  }
}

}  // namespace servers
