// What a block does to the player who arrives there, and what follows from the answers to its offers.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_mini_battles.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "rules/board/board_rules.h"
#include "rules/board/toll_multiplier.h"

namespace {

bool isCity(const Block& block) { return block.GetBlockType() == Block::BT_DEAL; }
bool isProperty(const Block& block) { return isCity(block) || block.GetBlockType() == Block::BT_RESORT; }

auto ownedBy(int64_t playerID) {
  return [playerID](const Block& block) { return isProperty(block) && block.GetOwner() == playerID; };
}

}  // namespace

void BoardRules::ArriveAtBlock(int64_t playerID, Block& block) {
  switch (block.GetBlockType()) {
    case Block::BT_DEAL:
    case Block::BT_RESORT:
      if (block.GetOwner() == -1) return arriveAtFreeBlock(playerID, block);
      if (!onOneSide(block.GetOwner(), playerID)) return arriveAtOwnedBlock(playerID, block);
      if (isCity(block) && block.GetOwner() == playerID) offerBet(playerID, block);
      return;
    case Block::BT_PRISON:
      infoOf(playerID)._prisonRemainedCount = terms_.map->maxPrisonStay;
      return SendPrisonState(playerID);
    case Block::BT_MINI_BATTLE: {
      P_GC_ON_MINI_BATTLE battle;
      battle.curMiniBattleSuccessReward = 1'000'000'000;
      battle.curMiniBattleFailReward = 500'000'000;
      battle.curMiniBattleMultiplyValue = 1;
      battle.curMiniBattlePlayerCount = 2;
      return say(battle, playerID);
    }
    case Block::BT_TAX:
      return payTax(playerID);
    case Block::BT_REWARD:
      return getReward(playerID);
    default:
      if (block.isCrossing()) offerCrossBlock(playerID, block);
  }
}

// --- cities and resorts

void BoardRules::arriveAtFreeBlock(int64_t playerID, Block& block) {
  block.SetOwner(playerID);
  if (isCity(block))
    block.SetGrade(1);
  else
    CalcResortGrade(playerID);
  P_GC_GET_BLOCK get;
  get.blockID = block.GetId();
  get.grade = block.GetGrade();
  say(get, playerID);
  MonopolyProcess(block);
}

int64_t BoardRules::raisedToll(const Block& block) {
  const int64_t owner = block.GetOwner();
  int32_t more = helpWith(isCity(block) ? Help::moreCityToll : Help::moreResortToll, owner);
  if (block.GetBuff(BUFF_TYPE::BFT_COLOR_MONOPOLY)) more += helpWith(Help::moreColourToll, owner);
  const int64_t toll = tollOf(block);
  return toll + toll * more / 100;
}

void BoardRules::arriveAtOwnedBlock(int64_t playerID, Block& block) {
  const USER_PLAY_INFO& payer = infoOf(playerID);
  P_GC_PAY_TOLL toll;
  toll.toId = block.GetOwner();
  toll.fromBeforeMoney = payer._playMoney;
  toll.toBeforeMoney = infoOf(toll.toId)._playMoney;
  int32_t discount = tollDiscountOf(playerID);
  if (discount < 100) discount = std::min(discount + helpWith(Help::lessToll, playerID), 100);
  const int64_t full = raisedToll(block);
  toll.amount = full - full * discount / 100;
  toll.discountValue = discount;
  say(toll, playerID);
  CalcPlayMoney(playerID, -toll.amount);
  CalcPlayMoney(toll.toId, toll.amount);

  if (waiting_ != Waiting::nothing || payer._isBankrup || payer._buyoutCount < 1) return;
  P_GC_BUYOUT offer;
  offer.blockId = askedAbout_ = block.GetId();
  say(offer, playerID);
  waiting_ = Waiting::buyout;
}

void BoardRules::BuyoutResultProcess(bool needBuyout, int32_t blockID) {
  if (waiting_ != Waiting::buyout || blockID != askedAbout_) return;
  waiting_ = Waiting::nothing;
  if (needBuyout) takeOver(blockID);
  endTurnUnlessAsked();
}

void BoardRules::takeOver(int32_t blockID) {
  Block& block = blocks_.at(blockID);
  if (block.GetOwner() == -1) return;  // the owner has left meanwhile
  P_GC_CHANGE_BUYOUT_COUNT count;
  count.buyoutCount = --currentInfo()._buyoutCount;
  count.causeType = -1;
  say(count, CurrentPlayerID());
  ChangeBlockOwnerProcess(CurrentPlayerID(), block);
}

void BoardRules::ChangeBlockOwnerProcess(int64_t newOwnerID, Block& block) {
  const int64_t oldOwner = block.GetOwner();
  block.SetOwner(newOwnerID);
  if (!isCity(block)) {
    CalcResortGrade(oldOwner);
    CalcResortGrade(newOwnerID);
  }
  P_GC_CHANGE_BLOCK_OWNER change;
  change.newOwnerID = newOwnerID;
  change.blockID = block.GetId();
  change.grade = block.GetGrade();
  change.causeType = -1;
  say(change, CurrentPlayerID());
  MonopolyProcess(block);
}

void BoardRules::CalcResortGrade(int64_t playerId) {
  const auto resorts = blocksWhere([&](const Block& b) {
    return b.GetBlockType() == Block::BT_RESORT && onOneSide(b.GetOwner(), playerId);
  });
  for (Block* resort : resorts) resort->SetGrade(static_cast<int32_t>(resorts.size()));
}

// The side that owns all cities of a colour gets higher tolls there; with enough colours it has won.
void BoardRules::MonopolyProcess(Block& changed) {
  if (!isCity(changed)) return;
  const auto group =
      blocksWhere([&](const Block& b) { return isCity(b) && b.GetGroup() == changed.GetGroup(); });
  const int64_t owner = changed.GetOwner();
  const bool complete =
      std::ranges::all_of(group, [&](const Block* b) { return onOneSide(b->GetOwner(), owner); });
  int64_t& holder = monopolies_[changed.GetGroup()];
  const int64_t newHolder = complete ? owner : -1;
  if (holder == newHolder || onOneSide(holder, newHolder)) return;

  if (holder != -1)
    for (Block* city : group) removeBuff(*city, BUFF_TYPE::BFT_COLOR_MONOPOLY);
  holder = newHolder;
  if (holder == -1) return;
  for (Block* city : group) addBuff(*city, BUFF_TYPE::BFT_COLOR_MONOPOLY, fullColourFactor, holder);
  const auto isTheirs = [&](const auto& one) { return onOneSide(one.second, newHolder); };
  if (std::ranges::count_if(monopolies_, isTheirs) >= colorsToWin) FinishPlay(newHolder);
}

// --- bets

void BoardRules::offerBet(int64_t playerID, const Block& block) {
  if (terms_.map->blockBettingType == BettingStyle::ofTheme) return;
  if (block.GetBuff(BUFF_TYPE::BFT_BETTING_TYPE_2)) return;
  if (infoOf(playerID)._veyMoney < bettingFee(block, 1) || !opponentMovesAgain()) return;
  P_GC_BETTING offer;
  offer.enable = true;
  offer.blockId = askedAbout_ = block.GetId();
  offer.cookId = -1;           // no dish
  offer.sweetCount = {-1, 1};  // candy or nothing
  say(offer, playerID);
  waiting_ = Waiting::betting;
}

void BoardRules::BettingResultProcess(int32_t bettingType, int32_t blockID) {
  if (waiting_ != Waiting::betting || blockID != askedAbout_) return;
  waiting_ = Waiting::nothing;
  placeBet(bettingType, blockID);
  endTurnUnlessAsked();
}

void BoardRules::placeBet(int32_t bettingType, int32_t blockID) {
  Block& block = blocks_.at(blockID);
  // To bet low twice is to bet high.
  const bool raises = block.GetBuff(BUFF_TYPE::BFT_BETTING_TYPE_1) != nullptr;
  const bool isHigh = raises || bettingType == BUFF_TYPE::BFT_BETTING_TYPE_2;
  const int32_t buffType = isHigh ? BUFF_TYPE::BFT_BETTING_TYPE_2 : BUFF_TYPE::BFT_BETTING_TYPE_1;
  const BUFF_INFO* row = tables().GetBuffInfo(buffType);
  const int64_t fee = bettingFee(block, isHigh ? 2 : 1) - (raises ? bettingFee(block, 1) : 0);
  if (bettingType == BUFF_TYPE::BFT_NONE || !row || block.GetBuff(buffType) || fee > currentInfo()._veyMoney)
    return;
  currentInfo()._veyMoney -= fee;
  seats_.at(currentTurnSlot_).stakes += fee;
  P_GC_EFFECT_SCRIPT stakes;
  stakes._effectType = Define::EFFECT_SCRIPT_TYPE::UPDATE_BETTING_VALUE;
  stakes.addValues[0] = fee;
  say(stakes, CurrentPlayerID());
  addBuff(block, buffType, row->value, CurrentPlayerID());
  if (raises) removeBuff(block, BUFF_TYPE::BFT_BETTING_TYPE_1);
}

void BoardRules::addBuff(Block& block, int32_t buffType, double value, int64_t playerID, int32_t turns,
                         int32_t causeType) {
  BUFF_INFO buff;
  buff.buffType = buffType;
  buff.value = value;
  buff.triggerPlayerId = playerID;
  buff.remainTurnCount = turns;
  buff.isImmortal = turns < 0;
  buff.causeType = causeType;
  block.AddBuff(buff);

  P_GC_ADD_BUFF_TO_BLOCK add;
  add.blockID = block.GetId();
  add.buffType = buffType;
  add.buffValue = value;
  add.triggerPlayerID = playerID;
  add.turnCount = turns;
  add.isImmortal = turns < 0;
  add.causeType = causeType;
  say(add, CurrentPlayerID());
}

void BoardRules::removeBuff(Block& block, int32_t buffType) {
  block.RemoveBuff(buffType);
  P_GC_REMOVE_BUFF_FROM_BLOCK remove;
  remove.blockID = block.GetId();
  remove.buffType = buffType;
  remove.targetBlock = remove.causeType = -1;
  say(remove, CurrentPlayerID());
}

// --- tax and reward

void BoardRules::payTax(int64_t playerID) {
  // The tax on a building grows every three rounds.
  const int32_t rounds = terms_.map->battleTotalCycle + 1 - gameCycle_;
  P_GC_PAY_TAX tax;
  tax.fromBeforeMoney = infoOf(playerID)._playMoney;
  tax.baseTax = (rounds + 2) / 3 * 100'000;
  tax.buildingCount = static_cast<int32_t>(std::ranges::count_if(blocks_, ownedBy(playerID)));
  tax.originalAmount = tax.curAmount = tax.baseTax * tax.buildingCount;
  if (tax.curAmount > 0) tax.curAmount -= tax.curAmount * helpWith(Help::lessTax, playerID) / 100;
  tax.causeType = -1;
  say(tax, playerID);
  if (tax.curAmount == 0) return;
  chargedTax_ += tax.curAmount;
  CalcPlayMoney(playerID, -tax.curAmount);
}

void BoardRules::getReward(int64_t playerID) {
  if (chargedTax_ < 1) return;
  P_GC_GET_REWARD reward;
  reward.toBeforeMoney = infoOf(playerID)._playMoney;
  reward.amount = std::exchange(chargedTax_, 0);
  reward.causeType = -1;
  say(reward, playerID);
  CalcPlayMoney(playerID, reward.amount);
}

// --- money

void BoardRules::CalcPlayMoney(int64_t playerID, int64_t amount) {
  USER_PLAY_INFO& info = infoOf(playerID);
  if (info._isInfinityMoney) return;
  info._playMoney += amount;
  if (info._playMoney >= 0) return;

  // What is missing comes out of the reserve.
  info._veyMoney += std::exchange(info._playMoney, 0);
  const MAP_LOGIC_INFO& map = *terms_.map;
  if (info._loanCount >= map.maxLoanCount || info._veyMoney <= map.loanAmount)
    return BankruptProcess(playerID);
  P_GC_LOAN offer;
  const int64_t larger = map.loanAmount + map.loanAmount * helpWith(Help::moreLoan, playerID) / 100;
  offer.amount = offeredLoan_ = std::min(larger, info._veyMoney);
  say(offer, playerID);
  waiting_ = Waiting::loan;
}

void BoardRules::LoanResultProcess(bool needLoan) {
  if (waiting_ != Waiting::loan) return;
  waiting_ = Waiting::nothing;
  if (needLoan) {
    P_GC_LOAN_RESULT loan;
    loan.amount = offeredLoan_;
    currentInfo()._playMoney += loan.amount;
    if (!terms_.loansAreFree) currentInfo()._veyMoney -= loan.amount;
    ++currentInfo()._loanCount;
    say(loan, CurrentPlayerID());
  } else {
    BankruptProcess(CurrentPlayerID());
  }
  endTurnUnlessAsked();
}

void BoardRules::BankruptProcess(int64_t playerID) {
  USER_PLAY_INFO& info = infoOf(playerID);
  if (info._playMoney > 0) {  // gave up
    P_GC_MOVE_MONEY rest;
    rest.fromId = playerID;
    rest.toId = P_GC_MOVE_MONEY::moneyBox;
    rest.fromBeforeMoney = rest.amount = info._playMoney;
    rest.causeType = -1;
    say(rest, playerID);
    chargedTax_ += std::exchange(info._playMoney, 0);
  }
  info._isBankrup = true;
  P_GC_BANKRUPT bankrupt;
  bankrupt.exp = terms_.loseExp;
  bankrupt.causeType = bankrupt.causeID = -1;
  say(bankrupt, playerID);
  for (Block* block : blocksWhere(ownedBy(playerID))) {
    block->Abandon();
    MonopolyProcess(*block);
  }
  CalcResortGrade(playerID);  // a partner may still own resorts
}

// --- prison

void BoardRules::PrisonBreakResultProcess(bool byMoney) {
  if (waiting_ != Waiting::prison) return;
  USER_PLAY_INFO& info = currentInfo();
  if (byMoney && info._playMoney >= askedBail_) {
    P_GC_PAY_PRISON_BREAK_CHARGE pay;
    pay.fromBeforeMoney = info._playMoney;
    pay.charge = askedBail_;
    say(pay, CurrentPlayerID());
    CalcPlayMoney(CurrentPlayerID(), -pay.charge);
    info._prisonRemainedCount = 0;
    SendPrisonState(CurrentPlayerID());
  }
  mayThrow();
}

// --- crossings

// The cities among which a crossing draws.
std::vector<Block*> BoardRules::targetsOfCrossBlock(int64_t playerID, int32_t type) {
  return blocksWhere([&](const Block& block) {
    const int64_t owner = block.GetOwner();
    if (!isCity(block)) return false;
    if (type == Block::BT_GET_BLOCK) return owner == -1;
    if (type == Block::BT_DONATE_BLOCK) return owner == playerID;
    return owner != -1 && !onOneSide(owner, playerID);
  });
}

void BoardRules::offerCrossBlock(int64_t playerID, const Block& block) {
  P_GC_ON_CROSS_BLOCK offer;
  offer.blockType = block.GetBlockType();
  const bool needsCity = offer.blockType == Block::BT_GET_BLOCK ||
                         offer.blockType == Block::BT_DONATE_BLOCK || offer.blockType == Block::BT_TORNADO;
  offer.enable = !needsCity || !targetsOfCrossBlock(playerID, offer.blockType).empty();
  say(offer, playerID);
  waiting_ = Waiting::crossBlock;
}

void BoardRules::CrossBlockProcess(bool enable) {
  if (waiting_ != Waiting::crossBlock) return;
  waiting_ = Waiting::nothing;
  if (enable) applyCrossBlock(CurrentPlayerID(), currentBlock().GetBlockType());
  endTurnUnlessAsked();
}

void BoardRules::applyCrossBlock(int64_t playerID, int32_t type) {
  const auto goTo = [&](Block* target) {
    if (target) MoveToTargetBlockByID(playerID, *target);
  };
  switch (type) {
    case Block::BT_GET_ACQUIRING: {
      P_GC_CHANGE_BUYOUT_COUNT count;
      count.buyoutCount = ++infoOf(playerID)._buyoutCount;
      count.causeType = -1;
      return say(count, playerID);
    }
    case Block::BT_GET_BLOCK:
    case Block::BT_TORNADO:
      return goTo(drawFrom(targetsOfCrossBlock(playerID, type)));
    case Block::BT_LOTTO: {
      P_GC_LOTTO lotto;
      lotto.toBeforeMoney = infoOf(playerID)._playMoney;
      lotto.lottoMoney = 5'000'000;
      say(lotto, playerID);
      return CalcPlayMoney(playerID, lotto.lottoMoney);
    }
    case Block::BT_GO_TAX:
      return goTo(GetBlockByType(Block::BT_TAX));
    case Block::BT_DONATE_BLOCK:
      if (Block* city = drawFrom(targetsOfCrossBlock(playerID, type))) donateCity(playerID, *city);
      return;
    default:
      return;
  }
}

// Gives the city to an opponent. Poorer ones get it more often.
void BoardRules::donateCity(int64_t playerID, Block& city) {
  std::vector<const Seat*> opponents;
  for (const Seat& seat : seats_)
    if (!onOneSide(seat.id, playerID) && !seat.info._isBankrup) opponents.push_back(&seat);

  static constexpr int weights[][3] = {{1}, {1, 2}, {1, 3, 6}};  // by how many others are richer
  std::vector<int64_t> lots;
  for (const Seat* one : opponents) {
    const auto richer = std::ranges::count_if(
        opponents, [&](const Seat* other) { return other->info._playMoney > one->info._playMoney; });
    lots.insert(lots.end(), weights[opponents.size() - 1][richer], one->id);
  }
  if (!lots.empty()) ChangeBlockOwnerProcess(lots.at(draw(static_cast<int32_t>(lots.size()))), city);
}

// --- cards

void BoardRules::UseSkillCard(int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID) {
  P_GC_USE_SKILLCARD use;
  use.skillId = skillID;
  use.targetBlockID = targetBlockID;
  use.targetPlayerID = targetPlayerID;
  use.skillIndex = -1;
  say(use, CurrentPlayerID());
}
