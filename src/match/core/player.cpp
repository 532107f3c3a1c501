#include "match/core/player.h"

#include "app/game_global.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"

Player::Player(ingame_main& main, std::shared_ptr<GameUser> user)
    : PlayerHand(*this), PlayerRecords(*user), _main(main), _user(std::move(user)), _buffInfo(new BUFF_INFO) {
  const USER_PLAY_INFO& playInfo = PlayInfo();
  SlotIndex = playInfo._slotIndex;
  OrderNum = playInfo._orderNum;
  WarGroupId = _user->_warGroupId;
  WalletVey = playInfo._walletVey;
  IsExitPlayer = playInfo._isExit;
  SetPlayerInfo(playInfo);
  for (const EQUIP_INSTANCE_ITEM_INFO& equipped : EquipInfo().instance) {
    constexpr int32_t doubleDice = 1;
    const auto* item = DataManager::get().GetItemInfo<ITEM_INSTANCE>(equipped.itemInfoID);
    if (item && item->type == doubleDice) DoubleDiceAtFirstTurn = true;
  }
}

Player::~Player() = default;

int64_t Player::PlayerID() const { return UserInfo().accountSeq; }
USER_INFO& Player::UserInfo() const { return *_user->_userInfo; }
USER_EQUIP_INFO& Player::EquipInfo() const { return *_user->_equipInfo; }
USER_PLAY_INFO& Player::PlayInfo() const { return _user->_playInfo; }

std::string Player::NickName() const {
  const std::string name = UserInfo().nickName.str();
  return PlayerID() <= Define::AI_USER_START_ID ? StringManager::Instance().GetString(name) : name;
}

void Player::SetPlayerInfo(const USER_PLAY_INFO& playInfo) {
  PlayInfo() = playInfo;
  _curBlock = playInfo._currentBlockId;
  TeamType = playInfo._teamType;
  _skillCount = playInfo._skillCount;
  _buyoutCount = playInfo._buyoutCount;
  VeyMoney = playInfo._veyMoney;
  PlayMoney = playInfo._playMoney;
  Bankruptcy = playInfo._isBankrup;
  BankruptCause = playInfo._bankruptCauseType;
  BankruptCauseID = playInfo._bankruptCauseID;
  _prisonRemainedCount = playInfo._prisonRemainedCount;
  AbilityBuffType = playInfo._abilityBuffType;
  AbilityBuffTurnCount = playInfo._abilityBuffTurnCount;
  AbilityBuffValue = playInfo._abilityBuffValue;
  MapAbilityGrade = playInfo._curMapAbilityGrade;

  const USER_BUFF_INFO& buff = playInfo._buffInfo.front();
  const BUFF_INFO* row = buff._buffType == 0 ? nullptr : DataManager::get().GetBuffInfo(buff._buffType);
  *_buffInfo = row ? *row : BUFF_INFO();
  if (!row) return;
  _buffInfo->value = buff._buffValue;
  _buffInfo->triggerPlayerId = buff._buffTriggerPlayerId;
  _buffInfo->remainTurnCount = buff._remainTurnCount;
  _buffInfo->additionalData = buff._additionalData;
  _buffInfo->causeType = buff._causeType;
  _buffInfo->causeID = buff._causeID;
}

void Player::SetBuyoutCount(int32_t c) {
  _buyoutCount = c;
  buyoutCountChanged(*this);
}

void Player::SetExitPlayer(bool isExit) {
  IsExitPlayer = isExit;
  exitChanged(*this);
}

engine::Pending Player::SetBuff(const BUFF_INFO& buff, int32_t causeType) {
  *_buffInfo = buff;
  return buffChanged(*this, causeType);
}

void Player::DecreaseBuffRemainCount() {
  --_buffInfo->remainTurnCount;
  buffChanged(*this, -1);
}

double Player::MinMultiplyBlockValue() const {
  float least = 1;
  for (const auto& block : _main._blocks)
    if (block->BlockType() == BoardBlock::BT_DEAL && _main.IsSameTeam(block->Owner(), PlayerID()))
      least = std::min(least, static_cast<float>(block->GetMultiplyValue()));
  return least;
}

int32_t Player::SkinCharacterId() const {
  if (!util::IsCharacterSkinMode(GameGlobal::Instance().RoomInfo.playType, PlayerID())) return -1;
  const auto* skin = DataManager::get().DecorationItems.find(
      EquipInfo().decoEquipInfo.ids[Define::DECO_TYPE::CHARACTER_SKIN - 1]);
  return skin ? skin->characterSkinID : -1;
}

// --- turns and moves ---------------------------------------------------------------------------------------

engine::Pending Player::GetTurn() { return msgGetTurn(*this); }
engine::Pending Player::LostTurn() { return msgLostTurn(*this); }
engine::Pending Player::PauseTurn(bool bIs) { return msgPauseTurn(*this, bIs); }
void Player::ReadyForPlay() { msgReadyForPlay(*this); }

engine::Pending Player::MoveForward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType) {
  _fakeCurBlock = fakeBlock;
  _curBlock = block;
  return msgMoveForward(*this, step, causeType);
}

engine::Pending Player::MoveBackward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType) {
  _fakeCurBlock = fakeBlock;
  _curBlock = block;
  return msgMoveBackward(*this, step, causeType);
}

engine::Pending Player::SetPrisonRemainedCount(int32_t c) {
  _prisonRemainedCount = c;
  return msgOnPrison(*this);
}

// --- money -------------------------------------------------------------------------------------------------

int64_t Player::AddPlayMoney(int64_t before, int64_t amount) {
  const int64_t after = before + amount;
  const int64_t missing = std::min<int64_t>(after, 0);  // Vey pays that
  PlayMoney = after - missing;
  VeyMoney += missing;
  msgUpdateMoney(*this, amount, missing, false);
  return after;
}

engine::Pending Player::UpdateVey(int64_t amount) {
  VeyMoney += amount;
  return msgUpdateVey(*this, amount);
}

engine::Pending Player::PayToll(Player& to, int64_t fBefore, int64_t tBefore, int64_t amount,
                                double discountValue) {
  const int64_t fAfter = AddPlayMoney(fBefore, -amount);
  const int64_t tAfter = to.AddPlayMoney(tBefore, amount);
  return msgPayToll(*this, to, discountValue, {fBefore, fAfter, tBefore, tAfter});
}

engine::Pending Player::MoveMoney(Player& to, int64_t fBefore, int64_t tBefore, int64_t amount) {
  const int64_t fAfter = AddPlayMoney(fBefore, -amount);
  const int64_t tAfter = to.AddPlayMoney(tBefore, amount);
  return msgMoveMoney(*this, to, {fBefore, fAfter, tBefore, tAfter});
}

engine::Pending Player::UpdateVeyMoveMoney(Player& to, int64_t fBefore, int64_t tBefore, int64_t amount) {
  UpdateVey(-amount);
  const int64_t tAfter = to.AddPlayMoney(tBefore, amount);
  return msgMoveMoney(*this, to, {fBefore, VeyMoney, tBefore, tAfter});
}

engine::Pending Player::UpdateMoneyMoveVey(Player& to, int64_t fBefore, int64_t tBefore, int64_t amount) {
  const int64_t fAfter = AddPlayMoney(fBefore, -amount);
  to.UpdateVey(amount);
  return msgMoveMoney(*this, to, {fBefore, fAfter, tBefore, to.VeyMoney});
}

engine::Pending Player::UpdateMoveVeyToVey(Player& to, int64_t amount) {
  UpdateVey(-amount);
  return to.UpdateVey(amount);
}

engine::Pending Player::GetReward(int64_t before, int64_t amount, bool isVey) {
  if (isVey) {
    before = VeyMoney;
    UpdateVey(amount);
    return msgGetReward(*this, before, VeyMoney);
  }
  return msgGetReward(*this, before, AddPlayMoney(before, amount));
}

engine::Pending Player::GetMoneyFromBank(int64_t before, int64_t amount) {
  return msgGetMoneyFromBank(*this, before, AddPlayMoney(before, amount));
}

engine::Pending Player::GetMoneyFromVey(int64_t before, int64_t amount) {
  const int32_t playType = GameGlobal::Instance().RoomInfo.playType;
  const bool costsNothing =
      PlayTypeHelper::IsPlayTypeFree(playType) && !PlayTypeHelper::IsPlayTypeFriendlyMatch(playType);
  const int64_t vey = costsNothing ? 0 : -amount;
  PlayMoney = before + amount;
  VeyMoney += vey;
  msgUpdateMoney(*this, amount, vey, true);
  return msgGetMoneyFromBank(*this, before, PlayMoney);
}

engine::Pending Player::SendMoneyToMoneyBox(int64_t before, int64_t amount) {
  return msgSendMoneyToMoneyBox(*this, before, AddPlayMoney(before, amount));
}

engine::Pending Player::SendMoneyToMoneyBox_MAT_4TH(int64_t before, int64_t amount) {
  return msgSendMoneyToMoneyBox_MAT_4TH(*this, before, AddPlayMoney(before, amount));
}

engine::Pending Player::PayPrisonBreakCharge(int64_t before, int64_t amount) {
  return msgPayPrisonBreakCharge(*this, before, AddPlayMoney(before, amount));
}
