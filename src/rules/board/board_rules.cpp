// The seats, the order of turns, the dice and the moves.
#include "rules/board/board_rules.h"

#include <ranges>

#include "data/records/define.h"
#include "data/records/rows_map.h"
#include "net/messages/match_board.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"

// --- seats

void BoardRules::sitDown(std::vector<Seat> seats, const Terms& terms) {
  seats_ = std::move(seats);
  terms_ = terms;
  gameCycle_ = terms.map->battleTotalCycle;
  currentTurnSlot_ = terms.firstSlot;
  int32_t slot = terms.firstSlot;
  for (int32_t order = 1; order <= std::ssize(seats_); ++order) {
    Seat& seat = seats_.at(slot);
    seat.info._slotIndex = slot;
    seat.info._orderNum = order;
    if (terms.inTeams)
      seat.info._teamType = slot < 2 ? Define::TEAM_TYPE::TEAM_RED : Define::TEAM_TYPE::TEAM_BLUE;
    seat.info._startBlockType = Block::BT_START;
    seat.info._veyMoney = seat.info._walletVey = seat.vey;
    seat.info._playMoney = seat.money + seat.money * seat.moneyBonus / 1000;
    seat.info._buyoutCount = terms.map->baseBuyoutCount + seat.moreTakeOvers;
    slot = slotAfter(slot);
  }
}

const USER_PLAY_INFO& BoardRules::infoOf(int64_t playerID) const {
  const auto seat = std::ranges::find(seats_, playerID, &Seat::id);
  if (seat == seats_.end())
    throw std::out_of_range("nobody in the room has the id " + std::to_string(playerID));
  return seat->info;
}

USER_PLAY_INFO& BoardRules::infoOf(int64_t playerID) {
  return const_cast<USER_PLAY_INFO&>(std::as_const(*this).infoOf(playerID));
}

bool BoardRules::onOneSide(int64_t one, int64_t other) const {
  if (one == -1 || other == -1) return false;
  return one == other || (terms_.inTeams && infoOf(one)._teamType == infoOf(other)._teamType);
}

// Teams take turns.
int32_t BoardRules::slotAfter(int32_t slot) const {
  static constexpr std::array inTeams{2, 3, 1, 0};
  return terms_.inTeams ? inTeams.at(slot) : (slot + 1) % static_cast<int32_t>(seats_.size());
}

// --- decisions

bool BoardRules::decide(int64_t sender, const PACKET_BASE& request) {
  if (seats_.empty() || sender != CurrentPlayerID()) return false;
  if (waiting_ == Waiting::roll && request.type == P_CG_THROW_DICE::ID) {
    ThrowDice();
  } else if (waiting_ == Waiting::roll && request.type == P_CG_USE_SKILLCARD::ID) {
    const auto& use = request.as<P_CG_USE_SKILLCARD>();
    UseSkillCard(use.skillID, use.targetBlockID, use.targetPlayerID);
  } else if (waiting_ == Waiting::prison && request.type == P_CG_SELECT_PRISON_BREAK_WAY::ID) {
    PrisonBreakResultProcess(request.as<P_CG_SELECT_PRISON_BREAK_WAY>()._byMoney);
  } else if (waiting_ == Waiting::loan && request.type == P_CG_LOAN::ID) {
    LoanResultProcess(request.as<P_CG_LOAN>()._useLoan);
  } else if (waiting_ == Waiting::buyout && request.type == P_CG_BUYOUT::ID) {
    const auto& answer = request.as<P_CG_BUYOUT>();
    if (answer._blockID != askedAbout_) return false;
    BuyoutResultProcess(answer._needBuyout, answer._blockID);
  } else if (waiting_ == Waiting::betting && request.type == P_CG_BETTING::ID) {
    const auto& answer = request.as<P_CG_BETTING>();
    if (answer._blockID != askedAbout_) return false;
    BettingResultProcess(answer._bettingType, answer._blockID);
  } else {
    return false;
  }
  return true;
}

void BoardRules::deliver(std::shared_ptr<PACKET_GAME_BASE> message, int64_t playerID) {
  if (IsOver()) return;
  message->playerID = playerID;
  tell(std::move(message));
}

// --- turns

void BoardRules::applyStartItems() {
  P_GC_APPLY_START_ITEM items;
  for (auto& ofPlayer : items.startItemValue) ofPlayer.fill(-1);
  for (const Seat& seat : seats_)
    if (seat.moneyBonus > 0) items.startItemValue.at(seat.info._slotIndex)[0] = seat.moneyBonus;
  items.todayEffectCity.fill(-1);
  say(items, CurrentPlayerID());
}

void BoardRules::giveFirstTurn() {
  if (IsOver()) return;
  if (!currentInfo()._isBankrup) return giveTurn(CurrentPlayerID());
  waiting_ = Waiting::nextTurn;  // the first player has left while the others were loading
  NextTurn();
}

void BoardRules::takeTurn(int32_t slot) {
  currentTurnSlot_ = slot;
  currentInfo()._doubleDiceCount = 0;
  oneMoreTurn_ = false;
  waiting_ = Waiting::roll;
}

Block& BoardRules::currentBlock() { return blocks_.at(currentInfo()._currentBlockId); }

int32_t BoardRules::diceCount() {
  const Block& block = currentBlock();
  return block._by || block.isCrossing() ? 1 : 2;
}

void BoardRules::giveTurn(int64_t from) {
  P_GC_GIVE_TURN turn;
  turn.toId = CurrentPlayerID();
  turn.remainedCycle = gameCycle_;
  turn.diceNum = diceCount();
  turn.diceId = seats_[currentTurnSlot_].diceId;
  turn.enableSecondDice = secondDiceStateOf(turn.toId);
  say(turn, from);
  turnBegins(from);

  // Only a player who could pay the whole price is asked whether to buy their way out.
  if (currentInfo()._prisonRemainedCount > 0 && currentInfo()._playMoney >= prisonBreakCharge_) {
    P_GC_SELECT_PRISON_BREAK_WAY offer;
    offer.discountValue = helpWith(Help::lessBail, turn.toId);
    offer.breakCharge = askedBail_ = prisonBreakCharge_ - prisonBreakCharge_ * offer.discountValue / 100;
    say(offer, CurrentPlayerID());
    pauseTurn(true);
    waiting_ = Waiting::prison;
  } else {
    mayThrow();
  }
}

void BoardRules::mayThrow() {
  pauseTurn(false);
  waiting_ = Waiting::roll;
}

void BoardRules::pauseTurn(bool bIs) {
  P_GC_PAUSE_TURN pause;
  pause.bIs = bIs;
  say(pause, CurrentPlayerID());
}

void BoardRules::NextTurn() {
  if (waiting_ != Waiting::nextTurn) return;
  const int64_t from = CurrentPlayerID();
  do {
    if (isDecided()) return FinishPlay(richest());
    if (!CalcTurn()) return endRounds();
  } while (currentInfo()._isBankrup);
  giveTurn(from);
}

void BoardRules::skipTurn() {
  if (waiting_ == Waiting::loan) LoanResultProcess(false);  // nobody plays on with a debt
  if (waiting_ == Waiting::nothing || waiting_ == Waiting::nextTurn) return;
  waiting_ = Waiting::nothing;
  endTurnUnlessAsked();
}

bool BoardRules::CalcTurn() {
  if (!std::exchange(oneMoreTurn_, false)) {
    currentInfo()._doubleDiceCount = 0;
    currentTurnSlot_ = slotAfter(currentTurnSlot_);
    if (currentTurnSlot_ == terms_.firstSlot) --gameCycle_;
  }
  return gameCycle_ > 0;
}

void BoardRules::endTurnUnlessAsked() {
  if (waiting_ != Waiting::nothing || IsOver()) return;
  waiting_ = Waiting::nextTurn;
  say(P_GC_TURN_END(), CurrentPlayerID());
}

void BoardRules::GiveUp(int64_t playerID) {
  if (IsOver() || infoOf(playerID)._isBankrup) return;
  BankruptProcess(playerID);
  if (isDecided()) return FinishPlay(richest());
  if (playerID != CurrentPlayerID() || waiting_ == Waiting::nothing || waiting_ == Waiting::nextTurn) return;
  waiting_ = Waiting::nothing;
  endTurnUnlessAsked();
}

// --- the end

bool BoardRules::isDecided() const {
  auto playing = seats_ | std::views::filter([](const Seat& seat) { return !seat.info._isBankrup; });
  return std::ranges::all_of(playing,
                             [&](const Seat& seat) { return onOneSide(seat.id, playing.front().id); });
}

bool BoardRules::opponentMovesAgain() const {
  if (gameCycle_ > 1) return true;
  for (int32_t slot = slotAfter(currentTurnSlot_); slot != terms_.firstSlot; slot = slotAfter(slot))
    if (!seats_[slot].info._isBankrup && !onOneSide(seats_[slot].id, CurrentPlayerID())) return true;
  return false;
}

void BoardRules::endRounds() {
  say(P_GC_TURN_OVER(), CurrentPlayerID());
  finishUndecided("match_rounds_over");
}

void BoardRules::endByTime() {
  if (!IsOver()) finishUndecided("match_time_over");
}

// More than one side still plays, so the players are told what decides.
void BoardRules::finishUndecided(std::string_view title) {
  P_GC_SHOW_STRINGKEY_POPUP rule;
  rule._popupType = P_GC_SHOW_STRINGKEY_POPUP::EPopupType::Delay;
  rule._titleIndex = title;
  rule._descIndex = terms_.inTeams ? "match_rounds_over_team" : "match_rounds_over_desc";
  if (std::ranges::any_of(seats_, [](const Seat& seat) { return seat.info._isInfinityMoney; }))
    rule._descIndex = "match_rounds_over_raid";
  say(rule, CurrentPlayerID());
  FinishPlay(richest());
}

int64_t BoardRules::richest() const {
  const auto wealth = [this](const Seat& seat) {
    int64_t money = 0, vey = 0;
    for (const Seat& other : seats_)
      if (onOneSide(seat.id, other.id)) {
        money += other.info._playMoney;
        vey += other.info._veyMoney;
      }
    const auto owned = std::ranges::count_if(
        blocks_, [&](const Block& block) { return onOneSide(seat.id, block.GetOwner()); });
    // Money without an end is no wealth to compete with.
    return std::tuple(!seat.info._isBankrup, !seat.info._isInfinityMoney, money, vey, owned);
  };
  return std::ranges::max_element(seats_, {}, wealth)->id;
}

BATTLE_RESULT_PLAYER_INFO BoardRules::resultOf(int64_t playerID) const {
  const Seat& seat = seats_.at(infoOf(playerID)._slotIndex);
  BATTLE_RESULT_PLAYER_INFO result;
  result._playerId = playerID;
  result._isWin = onOneSide(playerID, winner_) && !seat.info._isExit;
  result._originalVey = seat.vey + seat.money;
  result._currentVey = seat.info._veyMoney + seat.info._playMoney;
  result._bettingVey = seat.stakes;
  result._exp = result._isWin ? terms_.winExp : terms_.loseExp;
  return result;
}

void BoardRules::FinishPlay(int64_t winner) {
  if (IsOver()) return;
  winner_ = winner;
  waiting_ = Waiting::nothing;
  auto end = std::make_unique<P_GC_GAME_END>();
  end->playerID = winner;
  end->roomInitPlaySuccess = true;
  for (size_t slot = 0; slot < end->playResultInfoList.size(); ++slot)
    if (slot < seats_.size())
      end->playResultInfoList[slot] = resultOf(seats_[slot].id);
    else
      end->playResultInfoList[slot]._playerId = -1;
  tell(std::move(end));
}

// --- dice and moves

P_GC_THROW_DICE BoardRules::rollDice() {
  constexpr int32_t faces = 6;
  P_GC_THROW_DICE dice;
  dice.throwDiceId = diceToThrow();
  dice.dice1 = 1 + draw(faces);
  if (diceCount() == 2) dice.dice2 = 1 + draw(faces);
  if (diceNum1 > 0) dice.dice1 = diceNum1;
  if (diceNum2 > 0) dice.dice2 = diceNum2;
  if (diceNum3 > 0) dice.dice3 = diceNum3;
  return dice;
}

void BoardRules::ThrowDice() {
  if (waiting_ != Waiting::roll) return;
  waiting_ = Waiting::nothing;
  const P_GC_THROW_DICE dice = rollDice();
  say(dice, CurrentPlayerID());

  USER_PLAY_INFO& info = currentInfo();
  const bool isDouble = dice.dice1 == dice.dice2;
  if (isDouble) ++info._doubleDiceCount;
  if (isDouble && info._doubleDiceCount == 3) {
    P_GC_SHARED_STATUS status;
    status.status = "INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER";
    say(status, CurrentPlayerID());
    if (Block* prison = GetBlockByType(Block::BT_PRISON)) MoveToTargetBlockByID(CurrentPlayerID(), *prison);
  } else {
    const bool isImprisoned = info._prisonRemainedCount > 0;
    if (isImprisoned) {
      info._prisonRemainedCount = isDouble ? 0 : info._prisonRemainedCount - 1;
      SendPrisonState(CurrentPlayerID());
    }
    if (!isImprisoned || isDouble) MoveForward(dice.dice1 + dice.dice2 + dice.dice3);
    oneMoreTurn_ = isDouble && info._prisonRemainedCount == 0;
  }
  endTurnUnlessAsked();
}

void BoardRules::MoveForward(int32_t steps) {
  const int64_t mover = CurrentPlayerID();
  Block* block = &currentBlock();
  int32_t startsPassed = 0;
  for (int32_t step = 0; step < steps; ++step) {
    block = step == 0 ? block->NextAtFirst() : block->Next();
    if (block->GetBlockType() != Block::BT_START) continue;
    ++startsPassed;
    P_GC_PASS_START pass;
    pass.blockId = block->GetId();
    say(pass, mover);
    for (Block* city : blocksWhere(
             [&](const Block& b) { return b.GetBlockType() == Block::BT_DEAL && b.GetOwner() == mover; }))
      city->Upgrade();
  }
  P_GC_MOVE_FORWARD move;
  move.fakeStep = move.step = steps;
  move.causeType = -1;
  say(move, mover);
  currentInfo()._currentBlockId = block->GetId();
  hasWalked(mover, startsPassed);
  arriveAfterWalk(mover, *block);
}

void BoardRules::MoveToTargetBlockByID(int64_t playerID, Block& target) {
  infoOf(playerID)._currentBlockId = target.GetId();
  P_GC_MOVE_TO_BLOCK move;
  move.blockID = target.GetId();
  move.causeType = -1;
  say(move, playerID);
  ArriveAtBlock(playerID, target);
}

void BoardRules::SendPrisonState(int64_t playerID) {
  const USER_PLAY_INFO& info = infoOf(playerID);
  P_GC_ON_PRISON prison;
  prison.blockId = info._currentBlockId;
  prison.remainedCount = info._prisonRemainedCount;
  say(prison, playerID);
}
