#include "match/core/player.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/match_pots.h"
#include "match/core/story_match.h"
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
  (*_user->_noteInfo).GenerateAbilityList([](int32_t chapterId, int32_t idx) {
    return DataManager::get().GetResearchNoteListByChapterId(chapterId, idx);
  });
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
const USER_GAME_RECORD& Player::GameRecordInfo() const { return _user->_gameRecordInfo; }
const USER_GUILD_INFO& Player::GuildInfo() const { return _user->_guildInfo; }
const USER_NOTE_INFO& Player::ResearchNoteInfo() const { return *_user->_noteInfo; }
GuildRaidSupportSkill& Player::SupportSkill() const { return _user->_inGameSupportSkill; }
GuildRaidSupportGoods& Player::SupportGoods() const { return _user->_inGameSupportGoods; }
bool Player::IsInfinityMoney() const { return PlayInfo()._isInfinityMoney; }
bool Player::IsInfinityVey() const { return PlayInfo()._isInfinityVey; }

int32_t Player::EquippedDecoration(int32_t decoType) const {
  const auto& ids = EquipInfo().decoEquipInfo.ids;
  return decoType >= 1 && decoType <= std::ssize(ids) ? ids[decoType - 1] : 0;
}

void Player::SetCountryCode(int32_t code) {
  _countryCode = gameState<StoryMatch>().isPlaying ? 0 : code;
  countryChanged(*this, code);
}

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
  TameBuff.takeOver(playInfo);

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
  constexpr int32_t lastSkill = 999;  // the buff of a skill goes by that skill's name
  if (buff._causeType != -1 && buff._causeType <= lastSkill)
    _buffInfo->buffName = StringManager::GetSkillNameID(buff._causeType, buff._causeID);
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
  if (_buffInfo->remainTurnCount > 0) --_buffInfo->remainTurnCount;  // below 0 a buff is endless
  TameBuff.DecreaseBuffRemainCount();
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
  const auto* skin =
      DataManager::get().DecorationItems.find(EquippedDecoration(Define::DECO_TYPE::CHARACTER_SKIN));
  return skin ? skin->characterSkinID : -1;
}

bool Player::HasBlackCardEffect() const {
  const int32_t cursor = EquippedDecoration(Define::DECO_TYPE::CURSOR_SKIN);
  return std::ranges::count(DataManager::get().DecorationMonthlyFree.find(Define::DECO_TYPE::BLACK_CARD),
                            cursor, &DECORATION_MONTHLY_FREE::itemID) != 0;
}

// --- abilities ---------------------------------------------------------------------------------------------

int32_t Player::GetBoostDataValue(int32_t itemType) const {
  const auto& boosts = _user->_boostData.boostInfo;
  const auto first = std::ranges::find(boosts, itemType, &USER_BOOST_INFO::boostType);
  return first == boosts.end() ? 0 : std::max(first->boostValue, 0);
}

int32_t Player::GetBoostDataOpenAbilityValue(int32_t itemType, int32_t abilityType) const {
  int32_t value = 0;
  for (const USER_BOOST_INFO& boost : _user->_boostData.boostInfo)
    if (boost.boostType == itemType)
      value = DataManager::get().GetItemBoostAbilityValue(itemType, boost.openAbilityId, abilityType,
                                                          boost.boostLevel);
  return value;
}

int32_t Player::GetImprintValue(int32_t abilityType) const {
  const auto isImprinted = [](const auto& item) { return item.imprintID >= 1; };
  const bool hasAny = std::ranges::any_of(EquipInfo().goodsList.goodsList, isImprinted) ||
                      std::ranges::any_of(EquipInfo().skillList.skillList, isImprinted);
  return hasAny && data::firstWhere(DataManager::get().ImprintMaterialInfos,
                                    [&](const auto& row) { return row.abilityType == abilityType; });
}

int64_t Player::GetTrialStatValue(int32_t statCategory) const {
  constexpr int32_t statBuffs = 1;
  int64_t sum = 0;
  for (const TRIAL_BUFF_DATA* buff : TrialBuffs(statBuffs))
    if (buff->abilityData.abilityType == statCategory) sum += buff->abilityData.abilityValue[0];
  return sum;
}

// --- turns and moves ---------------------------------------------------------------------------------------

engine::Pending Player::GetTurn() { return msgGetTurn(*this); }
engine::Pending Player::LostTurn() { return msgLostTurn(*this); }
engine::Pending Player::PauseTurn(bool bIs) { return msgPauseTurn(*this, bIs); }
void Player::ReadyForPlay() { msgReadyForPlay(*this); }

void Player::OverwriteCurrentBlock(int32_t v) {
  if (v == _curBlock) return;
  leavesBlock(*this, _curBlock);
  _curBlock = v;
}

engine::Pending Player::MoveForward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType) {
  _fakeCurBlock = fakeBlock;
  OverwriteCurrentBlock(block);
  return msgMoveForward(*this, step, causeType);
}

engine::Pending Player::MoveBackward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType) {
  _fakeCurBlock = fakeBlock;
  OverwriteCurrentBlock(block);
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
  _main.state<MatchPots>().ChargedTax = 0;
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
  _main.state<MatchPots>().ChargedTax -= amount;
  return msgSendMoneyToMoneyBox(*this, before, AddPlayMoney(before, amount));
}

engine::Pending Player::SendMoneyToMoneyBox_MAT_4TH(int64_t before, int64_t amount) {
  _main.state<MatchPots>().ChargedTax -= amount / 2;  // the bank keeps the rest
  return msgSendMoneyToMoneyBox_MAT_4TH(*this, before, AddPlayMoney(before, amount));
}

engine::Pending Player::PayPrisonBreakCharge(int64_t before, int64_t amount) {
  return msgPayPrisonBreakCharge(*this, before, AddPlayMoney(before, amount));
}
