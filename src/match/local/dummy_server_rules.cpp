// What a block does to the player who arrives there, and what follows from the answers to its offers.
#include "app/game_user.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "match/core/ingame_main.h"
#include "match/local/dummy_server.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_mini_battles.h"
#include "net/messages/match_money.h"

namespace {

bool isCity(const Block& block) { return block.GetBlockType() == Block::BT_DEAL; }
bool isProperty(const Block& block) { return isCity(block) || block.GetBlockType() == Block::BT_RESORT; }

// Resorts count as well as cities here, while cityOf below leaves resorts out. The id is captured
// by value, so the predicate may outlive the call that made it.
auto ownedBy(int64_t playerID) {
  return [playerID](const Block& block) { return isProperty(block) && block.GetOwner() == playerID; };
}
bool isFreeCity(const Block& block) { return isCity(block) && block.GetOwner() == -1; }
auto cityOf(int64_t playerID) {
  return [playerID](const Block& block) { return isCity(block) && block.GetOwner() == playerID; };
}
// A free city has owner -1, which differs from any player's id too, so it has to be ruled out
// separately.
auto cityOfOthers(int64_t playerID) {
  return [playerID](const Block& block) {
    return isCity(block) && block.GetOwner() != -1 && block.GetOwner() != playerID;
  };
}

// Gives null for an empty list, and callers rely on that to do nothing. The index stays in bounds
// because range leaves out its upper end.
template <class T>
T* drawFrom(const std::vector<T*>& all) {
  return all.empty() ? nullptr : all[engine::random::range(0, static_cast<int>(all.size()))];
}

}  // namespace

// Settles what needs no answer at once. A question is sent and noted in waiting_, and the matching
// ...Process method carries on from there when the player answers. A player's own resort does
// nothing, while their own city may take a bet.
void dummy_server::ArriveAtBlock(int64_t playerID, Block& block) {
  switch (block.GetBlockType()) {
    case Block::BT_DEAL:
    case Block::BT_RESORT:
      if (block.GetOwner() == -1) return arriveAtFreeBlock(playerID, block);
      if (block.GetOwner() != playerID) return arriveAtOwnedBlock(playerID, block);
      if (isCity(block)) offerBet(playerID, block);
      return;
    case Block::BT_PRISON:
      infoOf(playerID)._prisonRemainedCount = _inGame->MapLogicInfo().maxPrisonStay;
      return SendPrisonState(playerID);
    case Block::BT_MINI_BATTLE: {
      P_GC_ON_MINI_BATTLE battle;
      battle.curMiniBattleSuccessReward = 1'000'000'000;
      battle.curMiniBattleFailReward = 500'000'000;
      battle.curMiniBattleMultiplyValue = 1;
      battle.curMiniBattlePlayerCount = 2;
      return send(battle, playerID);
    }
    case Block::BT_TAX:
      return payTax(playerID);
    case Block::BT_REWARD:
      return getReward(playerID);
    case Block::BT_GET_ACQUIRING:
    case Block::BT_GET_BLOCK:
    case Block::BT_LOTTO:
    case Block::BT_GO_TAX:
    case Block::BT_DONATE_BLOCK:
    case Block::BT_TORNADO:
      return offerCrossBlock(playerID, block);
    default:
      return;
  }
}

// --- cities and resorts ------------------------------------------------------------------------------------

void dummy_server::arriveAtFreeBlock(int64_t playerID, Block& block) {
  // The owner has to be set before CalcResortGrade, which counts resorts by owner. Someone with
  // two resorts who takes a third gets grade 3 on all three. No money changes hands for a free
  // block.
  block.SetOwner(playerID);
  if (isCity(block))
    block.SetGrade(1);
  else
    CalcResortGrade(playerID);
  P_GC_GET_BLOCK get;
  get.blockID = block.GetId();
  get.grade = block.GetGrade();
  send(get, playerID);
  MonopolyProcess(block);
}

// The message carries both balances from before the payment, so it is filled in and sent before
// any money moves. With 10'000'000 each and a toll of 500'000, the payer ends at 9'500'000 and the
// owner at 10'500'000.
void dummy_server::arriveAtOwnedBlock(int64_t playerID, Block& block) {
  // A reference, not a copy: the check for bankruptcy further down has to see what CalcPlayMoney
  // did to the payer in between.
  const USER_PLAY_INFO& payer = infoOf(playerID);
  P_GC_PAY_TOLL toll;
  toll.toId = block.GetOwner();
  toll.fromBeforeMoney = payer._playMoney;
  toll.toBeforeMoney = infoOf(toll.toId)._playMoney;
  toll.amount = block.CurrentToll();
  send(toll, playerID);
  // The owner gets the full toll even if the payer's money does not cover it, since CalcPlayMoney
  // takes the rest from the payer's reserve.
  CalcPlayMoney(playerID, -toll.amount);
  CalcPlayMoney(toll.toId, toll.amount);

  // Paying may have led to a loan offer or to bankruptcy. A second question would overwrite
  // waiting_, and the answer to the loan would then be ignored.
  if (waiting_ != Waiting::nothing || payer._isBankrup || payer._buyoutCount < 1) return;
  P_GC_BUYOUT offer;
  offer.blockId = askedAbout_ = block.GetId();
  send(offer, playerID);
  waiting_ = Waiting::buyout;
}

// An answer counts if a take-over is being waited for and it names the block that was asked about;
// anything else changes nothing. A take-over costs one of the player's take-overs and no money.
// Declining just lets the turn go on.
void dummy_server::BuyoutResultProcess(bool needBuyout, int32_t blockID) {
  if (waiting_ != Waiting::buyout || blockID != askedAbout_) return;
  waiting_ = Waiting::nothing;
  if (needBuyout) {
    P_GC_CHANGE_BUYOUT_COUNT count;
    count.buyoutCount = --currentInfo()._buyoutCount;
    count.causeType = -1;
    send(count, currentId());
    ChangeBlockOwnerProcess(currentId(), _blocks.at(blockID));
  }
  endTurnUnlessAsked();
}

// The old owner is read before SetOwner, because losing a resort changes the grades on both sides.
// If one player has three resorts and another has one, handing one over leaves both with two
// resorts of grade 2. A city keeps its grade.
void dummy_server::ChangeBlockOwnerProcess(int64_t newOwnerID, Block& block) {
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
  send(change, currentId());
  MonopolyProcess(block);
}

// Every resort of a player has the number of resorts they own as its grade, so this has to run
// after each change of a resort's owner. A player with none gets 0 and no block is touched.
int32_t dummy_server::CalcResortGrade(int64_t playerId) {
  const auto resorts = blocksWhere([&](const Block& b) { return !isCity(b) && ownedBy(playerId)(b); });
  const auto count = static_cast<int32_t>(resorts.size());
  for (Block* resort : resorts) resort->SetGrade(count);
  return count;
}

// Who owns all cities of a colour gets twice the tolls there; who owns two colours has won.
void dummy_server::MonopolyProcess(Block& changed) {
  if (!isCity(changed)) return;
  const auto group =
      blocksWhere([&](const Block& b) { return isCity(b) && b.GetGroup() == changed.GetGroup(); });
  // A free city in the group has owner -1, so the colour can't be complete then, even if all its
  // cities are equally free.
  const int64_t owner = changed.GetOwner();
  const bool complete =
      owner != -1 && std::ranges::all_of(group, [&](const Block* b) { return b->GetOwner() == owner; });
  int64_t& holder = _monopolies[changed.GetGroup()];
  const int64_t newHolder = complete ? owner : -1;
  // Without this, any later change that leaves the holder the same would put the bonus on the
  // cities again.
  if (holder == newHolder) return;

  // The old bonus goes from the whole group, not just from the city that changed hands, and it
  // goes before a new holder's bonus is added.
  if (holder != -1)
    for (Block* city : group) removeBuff(*city, BUFF_TYPE::BFT_COLOR_MONOPOLY);
  holder = newHolder;
  if (holder == -1) return;
  for (Block* city : group) addBuff(*city, BUFF_TYPE::BFT_COLOR_MONOPOLY, 2, holder);
  // holder refers into _monopolies, so the colour just completed is already counted here and a
  // count of 2 means one other colour is held.
  if (std::ranges::count_if(_monopolies, [&](const auto& one) { return one.second == newHolder; }) > 1)
    FinishPlay(newHolder);
}

// --- bets --------------------------------------------------------------------------------------------------

void dummy_server::offerBet(int64_t playerID, const Block& block) {
  if (block.GetBuff(BUFF_TYPE::BFT_BETTING_TYPE_2)) return;
  if (infoOf(playerID)._veyMoney < _inGame->GetBettingFee(*_inGame->GetBlock(block.GetId()), 1)) return;
  P_GC_BETTING offer;
  offer.enable = true;
  offer.blockId = askedAbout_ = block.GetId();
  send(offer, playerID);
  waiting_ = Waiting::betting;
}

// A type of 0 declines, 2 asks for the second bet and any other value for the first. Nothing is
// charged if the bet has no row in the data or the block already has it.
void dummy_server::BettingResultProcess(int32_t bettingType, int32_t blockID) {
  if (waiting_ != Waiting::betting || blockID != askedAbout_) return;
  waiting_ = Waiting::nothing;
  Block& block = _blocks.at(blockID);
  const int32_t buffType = bettingType == 2 ? BUFF_TYPE::BFT_BETTING_TYPE_2 : BUFF_TYPE::BFT_BETTING_TYPE_1;
  const BUFF_INFO* row = DataManager::get().GetBuffInfo(buffType);
  if (bettingType != 0 && row && !block.GetBuff(buffType)) {
    // Has to be read before the buffs change. Since the check above rules out a bet the block
    // already has, this can be true only when going from the first bet to the second.
    const bool raises = block.GetBuff(BUFF_TYPE::BFT_BETTING_TYPE_1) != nullptr;
    const ingame_main::Block& shown = *_inGame->GetBlock(blockID);
    int64_t fee = _inGame->GetBettingFee(shown, bettingType == 2 ? 2 : 1);
    // The first bet was paid for earlier, so raising costs the difference. With fees of 10 and 30,
    // for example, the second bet costs 30 at once, or 20 on top of the first.
    if (raises) fee -= _inGame->GetBettingFee(shown, 1);
    currentInfo()._veyMoney -= fee;
    addBuff(block, buffType, row->value, currentId());
    if (raises) removeBuff(block, BUFF_TYPE::BFT_BETTING_TYPE_1);
  }
  endTurnUnlessAsked();
}

// Changes the server's block and tells the match the same values, so that both work out the same
// toll. Buffs put on here have no turn limit, so they stay until removeBuff takes them off.
void dummy_server::addBuff(Block& block, int32_t buffType, double value, int64_t playerID) {
  constexpr int32_t unlimited = -1;
  BUFF_INFO buff;
  buff.buffType = buffType;
  buff.value = value;
  buff.triggerPlayerId = playerID;
  buff.remainTurnCount = unlimited;
  block.AddBuff(buff);

  P_GC_ADD_BUFF_TO_BLOCK add;
  add.blockID = block.GetId();
  add.buffType = buffType;
  add.buffValue = value;
  add.triggerPlayerID = playerID;
  add.turnCount = unlimited;
  add.isImmortal = true;
  add.causeType = -1;
  send(add, currentId());
}

void dummy_server::removeBuff(Block& block, int32_t buffType) {
  block.RemoveBuff(buffType);
  P_GC_REMOVE_BUFF_FROM_BLOCK remove;
  remove.blockID = block.GetId();
  remove.buffType = buffType;
  remove.targetBlock = remove.causeType = -1;
  send(remove, currentId());
}

// --- tax and reward ----------------------------------------------------------------------------------------

void dummy_server::payTax(int64_t playerID) {
  // Grows by a step every three rounds.
  const int32_t rounds = _inGame->MapLogicInfo().battleTotalCycle + 1 - _gameCycle;
  P_GC_PAY_TAX tax;
  tax.fromBeforeMoney = infoOf(playerID)._playMoney;
  // Integer division makes the steps: rounds 1 to 3 give 100'000 and rounds 4 to 6 give 200'000.
  // The base is then multiplied by the number of cities and resorts owned, so three of them in
  // round 4 cost 600'000.
  tax.baseTax = (rounds + 2) / 3 * 100'000;
  tax.buildingCount = static_cast<int32_t>(std::ranges::count_if(_blocks, ownedBy(playerID)));
  tax.originalAmount = tax.curAmount = tax.baseTax * tax.buildingCount;
  tax.causeType = -1;
  send(tax, playerID);
  // A player without property is still told of the tax. Stopping here matters because
  // CalcPlayMoney takes a balance of 0 as running out, even when the amount is 0.
  if (tax.curAmount == 0) return;
  // The whole tax goes into the pot, even the part that CalcPlayMoney then takes from the reserve.
  // getReward pays it out.
  _chargedTax += tax.curAmount;
  CalcPlayMoney(playerID, -tax.curAmount);
}

// Whoever arrives takes the entire pot and leaves it at 0. With nothing in it, no message is sent.
void dummy_server::getReward(int64_t playerID) {
  if (_chargedTax < 1) return;
  P_GC_GET_REWARD reward;
  reward.toBeforeMoney = infoOf(playerID)._playMoney;
  reward.amount = std::exchange(_chargedTax, 0);
  reward.causeType = -1;
  send(reward, playerID);
  CalcPlayMoney(playerID, reward.amount);
}

// --- money -------------------------------------------------------------------------------------------------

void dummy_server::CalcPlayMoney(int64_t playerID, int64_t amount) {
  USER_PLAY_INFO& info = infoOf(playerID);
  info._playMoney += amount;
  if (info._playMoney > 0) return;

  // What is missing comes out of the reserve, and without money nobody plays on.
  info._veyMoney += std::exchange(info._playMoney, 0);
  const MAP_LOGIC_INFO& map = _inGame->MapLogicInfo();
  // The reserve has to be larger than the loan, as the loan is taken out of it; an equal amount
  // already means bankruptcy.
  if (info._loanCount >= map.maxLoanCount || info._veyMoney <= map.loanAmount)
    return BankruptProcess(playerID);
  P_GC_LOAN offer;
  offer.amount = map.loanAmount;
  send(offer, playerID);
  // LoanResultProcess books the answer to the current player, so this offer suits the player whose
  // turn it is.
  waiting_ = Waiting::loan;
}

// A loan moves money from the player's reserve to their balance, so their total stays the same.
// Declining means bankruptcy.
void dummy_server::LoanResultProcess(bool needLoan) {
  if (waiting_ != Waiting::loan) return;
  waiting_ = Waiting::nothing;
  if (needLoan) {
    P_GC_LOAN_RESULT loan;
    loan.amount = _inGame->MapLogicInfo().loanAmount;
    currentInfo()._playMoney += loan.amount;
    currentInfo()._veyMoney -= loan.amount;
    send(loan, currentId());  // who plays it counts the loan
  } else {
    BankruptProcess(currentId());
  }
  endTurnUnlessAsked();
}

// After a failed payment or a declined loan the balance is already 0, so the first part is
// skipped. Money that is left goes into the pot, where the next getReward finds it.
void dummy_server::BankruptProcess(int64_t playerID) {
  USER_PLAY_INFO& info = infoOf(playerID);
  if (info._playMoney > 0) {  // gave up
    P_GC_MOVE_MONEY rest;
    rest.fromId = playerID;
    rest.toId = -2;  // the money box
    rest.fromBeforeMoney = rest.amount = info._playMoney;
    rest.causeType = -1;
    send(rest, playerID);
    _chargedTax += std::exchange(info._playMoney, 0);
  }
  info._isBankrup = true;
  P_GC_BANKRUPT bankrupt;
  bankrupt.causeType = bankrupt.causeID = -1;
  send(bankrupt, playerID);
  // The blocks are collected once, before any is cleared, so clearing them doesn't disturb the
  // loop. MonopolyProcess follows each one to end the bonus of a colour that is no longer
  // complete.
  for (Block* block : blocksWhere(ownedBy(playerID))) {
    block->Clear();
    MonopolyProcess(*block);
  }
}

// --- prison ------------------------------------------------------------------------------------------------

void dummy_server::PrisonBreakResultProcess(bool byMoney) {
  if (waiting_ != Waiting::prison) return;
  USER_PLAY_INFO& info = currentInfo();
  // More than the charge is needed, not just as much. That keeps the balance above 0, so
  // CalcPlayMoney can't ask about a loan that the change to Waiting::roll below would overwrite.
  if (byMoney && info._playMoney > _prisonBreakCharge) {
    P_GC_PAY_PRISON_BREAK_CHARGE pay;
    pay.fromBeforeMoney = info._playMoney;
    pay.charge = _prisonBreakCharge;
    send(pay, currentId());
    CalcPlayMoney(currentId(), -pay.charge);
    info._prisonRemainedCount = 0;
    SendPrisonState(currentId());
  }
  pauseTurn(false);
  waiting_ = Waiting::roll;
}

// --- crossings ---------------------------------------------------------------------------------------------

void dummy_server::offerCrossBlock(int64_t playerID, const Block& block) {
  P_GC_ON_CROSS_BLOCK offer;
  offer.blockType = block.GetBlockType();
  offer.enable = true;
  if (offer.blockType == Block::BT_GET_BLOCK) offer.enable = std::ranges::any_of(_blocks, isFreeCity);
  if (offer.blockType == Block::BT_DONATE_BLOCK)
    offer.enable = std::ranges::any_of(_blocks, cityOf(playerID));
  if (offer.blockType == Block::BT_TORNADO)
    offer.enable = std::ranges::any_of(_blocks, cityOfOthers(playerID));
  send(offer, playerID);
  waiting_ = Waiting::crossBlock;
}

void dummy_server::CrossBlockProcess(bool enable) {
  if (waiting_ != Waiting::crossBlock) return;
  // Cleared before the effect is applied, so that a question raised by the effect isn't wiped out
  // afterwards.
  waiting_ = Waiting::nothing;
  // What happens depends on the block the player stands on, not on anything in the answer.
  if (enable) applyCrossBlock(currentId(), currentBlock().GetBlockType());
  endTurnUnlessAsked();
}

void dummy_server::applyCrossBlock(int64_t playerID, int32_t type) {
  // Takes null from drawFrom or GetBlockByType, in which case the player stays where they are.
  const auto goTo = [&](Block* target) {
    if (target) MoveToTargetBlockByID(playerID, *target);
  };
  switch (type) {
    case Block::BT_GET_ACQUIRING: {
      P_GC_CHANGE_BUYOUT_COUNT count;
      count.buyoutCount = ++infoOf(playerID)._buyoutCount;
      count.causeType = -1;
      return send(count, playerID);
    }
    case Block::BT_GET_BLOCK:
      return goTo(drawFrom(blocksWhere(isFreeCity)));
    case Block::BT_LOTTO: {
      P_GC_LOTTO lotto;
      lotto.toBeforeMoney = infoOf(playerID)._playMoney;
      lotto.lottoMoney = 5'000'000;
      send(lotto, playerID);
      return CalcPlayMoney(playerID, lotto.lottoMoney);
    }
    case Block::BT_GO_TAX:
      return goTo(GetBlockByType(Block::BT_TAX));
    case Block::BT_DONATE_BLOCK:
      return donateCity(playerID);
    case Block::BT_TORNADO:
      return goTo(drawFrom(blocksWhere(cityOfOthers(playerID))));
    default:
      return;
  }
}

// The poorer an opponent, the likelier the city goes there.
void dummy_server::donateCity(int64_t playerID) {
  std::vector<const GameUser*> opponents;
  for (const auto& user : _users)
    if (user->_userInfo->accountSeq != playerID && !user->_playInfo._isBankrup)
      opponents.push_back(user.get());

  // The row is chosen by the number of opponents, so there may be at most three. With balances of
  // 5, 3 and 1 million they get 1, 3 and 6 lots, and the poorest has 6 chances in 10. Equals get
  // the same number of lots. Without opponents the loop doesn't run and the table isn't read.
  static constexpr int weights[][3] = {{1}, {1, 2}, {1, 3, 6}};  // by how many others are richer
  std::vector<const GameUser*> lots;
  for (const GameUser* one : opponents) {
    const auto richer = std::ranges::count_if(opponents, [&](const GameUser* other) {
      return other->_playInfo._playMoney > one->_playInfo._playMoney;
    });
    lots.insert(lots.end(), weights[opponents.size() - 1][richer], one);
  }
  Block* const city = drawFrom(blocksWhere(cityOf(playerID)));
  const GameUser* const to = drawFrom(lots);
  // Either draw may have come up empty: no city to give, or nobody left to give it to.
  if (city && to) ChangeBlockOwnerProcess(to->_userInfo->accountSeq, *city);
}

// --- cards -------------------------------------------------------------------------------------------------

void dummy_server::UseSkillCard(int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID) {
  // Passes the card on to the match and changes nothing in the server's own blocks or players.
  P_GC_USE_SKILLCARD use;
  use.skillId = skillID;
  use.targetBlockID = targetBlockID;
  use.targetPlayerID = targetPlayerID;
  use.skillIndex = -1;
  send(use, currentId());
}
