// The set-up of a match on this device, the order of turns, the dice and the moves.
#include "match/local/dummy_server.h"

#include "app/game_global.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_map.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/computer_player.h"
#include "net/messages/match_board.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"

namespace {

const engine::ComponentClass<dummy_server> registered{"dummy_server"};

constexpr int64_t broughtVey = 250'000'000, startMoney = 10'000'000;
constexpr int32_t firstSlot = 1;

GameGlobal& global() { return GameGlobal::Instance(); }

}  // namespace

// --- set-up ------------------------------------------------------------------------------------------------

void dummy_server::InitTestEnv() {
  constexpr int64_t owner = 1;
  global().OwnerInfo.accountSeq = global().account_Seq = owner;
  global().ip.clear();
  global().port = global().gameDBNo = 0;
  global().connectedGameServerID = -1;
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;

  ROOM_INFO room;
  room.playType = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
  room.mapID = 1;
  room.nowUserCount = room.maxUserCount = 2;
  room.state = Define::ROOM_STATE::ROOM_STATE_PLAY;
  room.roomGameStart = startMoney;
  global().SetRoomInfo(room);
  const LocalMatch match = global().localMatch.value_or(LocalMatch());
  for (int32_t slot = 0; slot < room.maxUserCount; ++slot) {
    const auto& [name, isComputer] = match.seats.at(slot);
    USER_INFO& user = *global().Users[slot]->_userInfo;
    user.accountSeq = isComputer ? Define::AI_USER_START_ID - slot : owner + slot;
    user.nickName = name.empty() ? "Test_" + std::to_string(slot + 1) : name;
  }
}

void dummy_server::SetInGame(ingame_main& main) {
  _inGame = &main;
  _users = global().Users;
  if (!LoadMap() || !agreesWithShownBoard()) {
    _inGame = nullptr;  // nobody sits down
    return;
  }
  seatPlayers();
  _gameCycle = main.MapLogicInfo().battleTotalCycle;
  _currentTurnSlot = _cycleCriterionSlot = firstSlot;
  object().getOrAdd<ComputerPlayer>().Init(*this, main);
  giveTurn(currentId());
}

void dummy_server::seatPlayers() {
  const auto seats = static_cast<int32_t>(_users.size());
  for (int32_t slot = 0; slot < seats; ++slot) {
    GameUser& user = *_users[slot];
    USER_PLAY_INFO& info = user._playInfo;
    info = {};
    info._slotIndex = slot;
    info._orderNum = (slot - firstSlot + seats) % seats + 1;
    info._startBlockType = Block::BT_START;
    info._veyMoney = info._walletVey = broughtVey;
    info._playMoney = startMoney;
    info._buyoutCount = _inGame->MapLogicInfo().baseBuyoutCount;

    USER_EQUIP_INFO& equip = *user._equipInfo;
    for (USER_ITEM_SKILL& card : equip.skillList.skillList) card = {.iteminfo_skill_ID = -1};
    if (global().IsOwner(user._userInfo->accountSeq)) {
      const USER_EQUIP_INFO& own = global().EquipInfo;
      equip.character.iteminfo_char_ID = std::max(own.character.iteminfo_char_ID, 1);
      equip.character.grade = std::max(own.character.grade, 1);
      equip.dice.iteminfo_dice_ID = std::max(own.dice.iteminfo_dice_ID, 1);
    } else {
      equip.character.iteminfo_char_ID = slot == 0 ? 1 : 5;
      equip.character.grade = 2;
      equip.dice.iteminfo_dice_ID = slot == 0 ? 1 : 3;
    }
    _inGame->JoinUser(_users[slot]);
  }
}

// The two descriptions of the board have to be one.
bool dummy_server::agreesWithShownBoard() const {
  const auto& shown = _inGame->_blocks;
  bool agrees = shown.size() == _blocks.size();
  for (size_t id = 0; agrees && id < _blocks.size(); ++id)
    agrees =
        shown[id]->BlockType() == _blocks[id].GetBlockType() && shown[id]->Group() == _blocks[id].GetGroup();
  if (!agrees) engine::logError("The shown board is not the one that the rules know");
  return agrees;
}

// --- turns -------------------------------------------------------------------------------------------------

GameUser& dummy_server::current() const { return *_users.at(_currentTurnSlot); }
int64_t dummy_server::currentId() const { return current()._userInfo->accountSeq; }
USER_PLAY_INFO& dummy_server::currentInfo() const { return current()._playInfo; }

USER_PLAY_INFO& dummy_server::infoOf(int64_t playerID) const {
  for (const auto& user : _users)
    if (user->_userInfo->accountSeq == playerID) return user->_playInfo;
  throw std::out_of_range("nobody in the room has the id " + std::to_string(playerID));
}

Block& dummy_server::currentBlock() { return _blocks.at(currentInfo()._currentBlockId); }

int32_t dummy_server::diceCount() {
  const Block& block = currentBlock();
  const bool isCross =
      block.GetBlockType() >= Block::BT_GET_ACQUIRING && block.GetBlockType() <= Block::BT_TORNADO;
  return block._by || isCross ? 1 : 2;
}

void dummy_server::giveTurn(int64_t from) {
  P_GC_GIVE_TURN turn;
  turn.toId = currentId();
  turn.remainedCycle = _gameCycle;
  turn.diceNum = diceCount();
  turn.diceId = current()._equipInfo->dice.iteminfo_dice_ID;
  send(turn, from);

  // Who cannot pay is not asked.
  if (currentInfo()._prisonRemainedCount > 0 && currentInfo()._playMoney > _prisonBreakCharge) {
    P_GC_SELECT_PRISON_BREAK_WAY offer;
    offer.breakCharge = _prisonBreakCharge;
    send(offer, currentId());
    pauseTurn(true);
    waiting_ = Waiting::prison;
  } else {
    pauseTurn(false);
    waiting_ = Waiting::roll;
  }
}

void dummy_server::pauseTurn(bool bIs) {
  P_GC_PAUSE_TURN pause;
  pause.bIs = bIs;
  send(pause, currentId());
}

void dummy_server::NextTurn() {
  if (waiting_ != Waiting::nextTurn) return;
  const auto left =
      std::ranges::count_if(_users, [](const auto& user) { return !user->_playInfo._isBankrup; });
  const int64_t from = currentId();
  do {
    if (left < 2 || !CalcTurn()) return FinishPlay(richest());
  } while (currentInfo()._isBankrup);
  giveTurn(from);
}

bool dummy_server::CalcTurn() {
  if (!std::exchange(_oneMoreTurn, false)) {
    currentInfo()._doubleDiceCount = 0;
    const auto seats = static_cast<int32_t>(_users.size());
    _currentTurnSlot = PlayTypeHelper::IsPlayTypeTeam(global().RoomInfo.playType)
                           ? GameGlobal::FindNextTeamSlot(_currentTurnSlot)
                           : (_currentTurnSlot + 1) % seats;
    if (_currentTurnSlot == _cycleCriterionSlot) --_gameCycle;
  }
  return _gameCycle > 0;
}

void dummy_server::endTurnUnlessAsked() {
  if (waiting_ != Waiting::nothing || IsOver()) return;
  waiting_ = Waiting::nextTurn;
  send(P_GC_TURN_END(), currentId());
}

void dummy_server::GiveUp() {
  if (IsOver() || waiting_ == Waiting::nothing || waiting_ == Waiting::nextTurn) return;
  BankruptProcess(currentId());
  waiting_ = Waiting::nextTurn;
  NextTurn();
}

int64_t dummy_server::richest() const {
  const auto wealth = [this](const std::shared_ptr<GameUser>& user) {
    const USER_PLAY_INFO& info = user->_playInfo;
    const auto owned = std::ranges::count(_blocks, user->_userInfo->accountSeq, &Block::GetOwner);
    return std::tuple(!info._isBankrup, info._playMoney, info._veyMoney, owned);
  };
  return (*std::ranges::max_element(_users, {}, wealth))->_userInfo->accountSeq;
}

void dummy_server::FinishPlay(int64_t winner) {
  P_GC_GAME_END end;
  end.roomInitPlaySuccess = true;
  for (BATTLE_RESULT_PLAYER_INFO& result : end.playResultInfoList) result._playerId = -1;
  for (size_t slot = 0; slot < _users.size(); ++slot) {
    const GameUser& user = *_users[slot];
    BATTLE_RESULT_PLAYER_INFO& result = end.playResultInfoList.at(slot);
    result._playerId = user._userInfo->accountSeq;
    result._isWin = result._playerId == winner;
    result._originalVey = broughtVey + startMoney;
    result._currentVey = user._playInfo._veyMoney + user._playInfo._playMoney;
    result._exp = result._isWin ? _inGame->_channelGradeInfo->win_exp : _inGame->_channelGradeInfo->lose_exp;
  }
  send(end, winner);
  waiting_ = Waiting::nothing;
  _winner = winner;
}

// --- dice and moves ----------------------------------------------------------------------------------------

void dummy_server::DiceProcess() {
  if (waiting_ == Waiting::roll) ThrowDice();
}

void dummy_server::ThrowDice() {
  waiting_ = Waiting::nothing;
  idleFor_ = 0;
  const auto draw = [] { return engine::random::range(1, 7); };
  P_GC_THROW_DICE dice;
  dice.throwDiceId = current()._equipInfo->dice.iteminfo_dice_ID;
  dice.dice1 = draw();
  if (diceCount() == 2) dice.dice2 = draw();
  if (diceNum1 > 0) dice.dice1 = diceNum1;
  if (diceNum2 > 0) dice.dice2 = diceNum2;
  if (diceNum3 > 0) dice.dice3 = diceNum3;
  send(dice, currentId());

  USER_PLAY_INFO& info = currentInfo();
  const bool isDouble = dice.dice1 == dice.dice2;
  if (isDouble && ++info._doubleDiceCount == 3) {
    P_GC_SHARED_STATUS status;
    status.status = "INGAME_STATUS_ALERT_JAILBREAK_DOUBLE_OVER";
    send(status, currentId());
    if (Block* prison = GetBlockByType(Block::BT_PRISON)) MoveToTargetBlockByID(currentId(), *prison);
  } else {
    if (info._prisonRemainedCount > 0) {
      info._prisonRemainedCount = isDouble ? 0 : info._prisonRemainedCount - 1;
      SendPrisonState(currentId());
      if (isDouble) MoveForward(dice.dice1 + dice.dice2 + dice.dice3);
    } else {
      MoveForward(dice.dice1 + dice.dice2 + dice.dice3);
    }
    _oneMoreTurn = isDouble && info._prisonRemainedCount == 0;
  }
  endTurnUnlessAsked();
}

void dummy_server::MoveForward(int32_t steps) {
  const int64_t mover = currentId();
  Block* block = &currentBlock();
  for (int32_t step = 0; step < steps; ++step) {
    block = step == 0 ? block->NextAtFirst() : block->Next();
    if (block->GetBlockType() != Block::BT_START) continue;
    P_GC_PASS_START pass;
    pass.blockId = block->GetId();
    send(pass, mover);
    for (Block* city : blocksWhere(
             [&](const Block& b) { return b.GetBlockType() == Block::BT_DEAL && b.GetOwner() == mover; }))
      city->Upgrade();
  }
  P_GC_MOVE_FORWARD move;
  move.fakeStep = move.step = steps;
  move.causeType = -1;
  send(move, mover);
  currentInfo()._currentBlockId = block->GetId();
  ArriveAtBlock(mover, *block);
}

void dummy_server::MoveToTargetBlockByID(int64_t playerID, Block& target) {
  infoOf(playerID)._currentBlockId = target.GetId();
  P_GC_MOVE_TO_BLOCK move;
  move.blockID = target.GetId();
  move.causeType = -1;
  send(move, playerID);
  ArriveAtBlock(playerID, target);
}

void dummy_server::SendPrisonState(int64_t playerID) {
  const USER_PLAY_INFO& info = infoOf(playerID);
  P_GC_ON_PRISON prison;
  prison.blockId = info._currentBlockId;
  prison.remainedCount = info._prisonRemainedCount;
  send(prison, playerID);
}

void dummy_server::deliver(PACKET_GAME_BASE* message, int32_t type, int64_t playerID) {
  std::unique_ptr<PACKET_BASE> owned(message);
  if (IsOver()) return;
  message->type = type;
  message->playerID = playerID;
  _inGame->Receiver(std::move(owned));
}

void dummy_server::update() {
  if (!_inGame || !_inGame->isIdle()) return;
  rollForIdlePlayer();
  if (engine::Input::get().pressed(engine::Key::space)) answerByKey();
}

// The roll button has a limit of its own; this one is for the player who left the device alone.
void dummy_server::rollForIdlePlayer() {
  constexpr float grace = 2;
  const auto limit = static_cast<float>(_inGame->MapLogicInfo().playerTurnLimiTime);
  idleFor_ = waiting_ == Waiting::roll ? idleFor_ + engine::World::current().time.frame : 0;
  if (limit > 0 && idleFor_ > limit + grace) DiceProcess();
}

// For trying things out: space rolls, and declines whatever is offered.
void dummy_server::answerByKey() {
  if (MatchPlayers::IsComputer(currentId())) return;
  switch (waiting_) {
    case Waiting::roll:
      return DiceProcess();
    case Waiting::prison:
      return PrisonBreakResultProcess(false);
    case Waiting::loan:
      return LoanResultProcess(false);
    case Waiting::buyout:
      return BuyoutResultProcess(false, askedAbout_);
    case Waiting::betting:
      return BettingResultProcess(0, askedAbout_);
    case Waiting::crossBlock:
      return CrossBlockProcess(false);
    default:
      return;
  }
}
