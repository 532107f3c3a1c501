#include "match/core/player.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_map.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "match/core/character_buffs.h"
#include "match/core/ingame_main.h"
#include "match/core/match_pots.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "rules/play_rules.h"
#include "rules/worn_decorations.h"
#include "text/string_manager.h"

namespace {

// Who is out may stand on no block: the piece then stays where it is, or begins at the start.
int32_t placeOf(const USER_PLAY_INFO& player, const ingame_main& main, int32_t before) {
  if (main.GetBlock(player._currentBlockId)) return player._currentBlockId;
  if (main.GetBlock(before)) return before;
  const BoardBlock* start = main.GetBlock(static_cast<BoardBlock::Type>(player._startBlockType));
  return start ? start->Id() : 0;
}

}  // namespace

Player::Player(ingame_main& main, std::shared_ptr<GameUser> user)
    : PlayerHand(*this), PlayerRecords(*user), main_(main), user_(std::move(user)), buffInfo_(new BUFF_INFO) {
  const USER_PLAY_INFO& playInfo = PlayInfo();
  SlotIndex = playInfo._slotIndex;
  OrderNum = playInfo._orderNum;
  WarGroupId = user_->_warGroupId;
  WalletVey = playInfo._walletVey;
  IsExitPlayer = playInfo._isExit;
  SetPlayerInfo(playInfo);
  (*user_->_noteInfo).GenerateAbilityList([](int32_t chapterId, int32_t idx) {
    return tables().GetResearchNoteListByChapterId(chapterId, idx);
  });
  for (const EQUIP_INSTANCE_ITEM_INFO& equipped : EquipInfo().instance) {
    constexpr int32_t doubleDice = 1;
    const auto* item = tables().GetItemInfo<ITEM_INSTANCE>(equipped.itemInfoID);
    if (item && item->type == doubleDice) DoubleDiceAtFirstTurn = true;
  }
}

Player::~Player() = default;

int64_t Player::PlayerID() const { return UserInfo().accountSeq; }
const USER_INFO& Player::UserInfo() const { return *user_->_userInfo; }
USER_INFO& Player::UserInfo() { return *user_->_userInfo; }
const USER_EQUIP_INFO& Player::EquipInfo() const { return *user_->_equipInfo; }
USER_EQUIP_INFO& Player::EquipInfo() { return *user_->_equipInfo; }
const USER_PLAY_INFO& Player::PlayInfo() const { return user_->_playInfo; }
USER_PLAY_INFO& Player::PlayInfo() { return user_->_playInfo; }
const USER_GAME_RECORD& Player::GameRecordInfo() const { return user_->_gameRecordInfo; }
const USER_GUILD_INFO& Player::GuildInfo() const { return user_->_guildInfo; }
const USER_NOTE_INFO& Player::ResearchNoteInfo() const { return *user_->_noteInfo; }
const GuildRaidSupportSkill& Player::SupportSkill() const { return user_->_inGameSupportSkill; }
const GuildRaidSupportGoods& Player::SupportGoods() const { return user_->_inGameSupportGoods; }
GuildRaidSupportGoods& Player::SupportGoods() { return user_->_inGameSupportGoods; }
bool Player::IsInfinityMoney() const { return PlayInfo()._isInfinityMoney; }
bool Player::IsInfinityVey() const { return PlayInfo()._isGuildRaidBoss && PlayInfo()._isInfinityVey; }

int32_t Player::EquippedDecoration(int32_t decoType) const {
  return wornDecoration(EquipInfo().decoEquipInfo, decoType);
}

void Player::SetCountryCode(int32_t code) {
  countryCode_ = gameState<StoryMatch>().isPlaying ? 0 : code;
  countryChanged(*this, code);
}

std::string Player::NickName() const {
  const std::string name = UserInfo().nickName.str();
  return MatchPlayers::IsComputer(PlayerID()) ? strings().GetString(name) : name;
}

void Player::SetPlayerInfo(const USER_PLAY_INFO& playInfo) {
  PlayInfo() = playInfo;
  curBlock_ = placeOf(playInfo, main_, curBlock_);
  TeamType = playInfo._teamType;
  skillCount_ = playInfo._skillCount;
  buyoutCount_ = playInfo._buyoutCount;
  VeyMoney = playInfo._veyMoney;
  PlayMoney = playInfo._playMoney;
  Bankruptcy = playInfo._isBankrup;
  BankruptCause = playInfo._bankruptCauseType;
  BankruptCauseID = playInfo._bankruptCauseID;
  prisonRemainedCount_ = prisonCheckCount_ = playInfo._prisonRemainedCount;
  // Which enchantment has given an ability is not told here.
  if (AbilityBuffType != playInfo._abilityBuffType) AbilityBuffEnchantID = -1;
  AbilityBuffType = playInfo._abilityBuffType;
  AbilityBuffTurnCount = playInfo._abilityBuffTurnCount;
  AbilityBuffValue = playInfo._abilityBuffValue;
  MapAbilityGrade = playInfo._curMapAbilityGrade;
  TameBuff.takeOver(playInfo);

  const USER_BUFF_INFO& buff = playInfo._buffInfo.front();
  const BUFF_INFO* row = buff._buffType == 0 ? nullptr : tables().GetBuffInfo(buff._buffType);
  *buffInfo_ = row ? *row : BUFF_INFO();
  if (!row) return;
  buffInfo_->value = buff._buffValue;
  buffInfo_->triggerPlayerId = buff._buffTriggerPlayerId;
  buffInfo_->remainTurnCount = buff._remainTurnCount;
  buffInfo_->additionalData = buff._additionalData;
  buffInfo_->additionalData2 = buff._additionalData2;
  buffInfo_->causeType = buff._causeType;
  buffInfo_->causeID = buff._causeID;
  nameAfterSkill(*buffInfo_);
}

void Player::SetBuyoutCount(int32_t count) {
  buyoutCount_ = count;
  buyoutCountChanged(*this);
}

void Player::SetExitPlayer(bool isExit) {
  IsExitPlayer = isExit;
  exitChanged(*this);
}

engine::Pending Player::SetBuff(const BUFF_INFO& buff, int32_t causeType) {
  *buffInfo_ = buff;
  return buffChanged(*this, causeType);
}

void Player::DecreaseBuffRemainCount() {
  if (buffInfo_->remainTurnCount > 0) --buffInfo_->remainTurnCount;  // below 0 a buff is endless
  TameBuff.DecreaseBuffRemainCount();
  buffChanged(*this, -1);
}

double Player::MinMultiplyBlockValue() const {
  float least = 1;
  for (const auto& block : main_._blocks)
    if (block->BlockType() == BoardBlock::BT_DEAL && main_.IsSameTeam(block->Owner(), PlayerID()))
      least = std::min(least, static_cast<float>(block->GetMultiplyValue()));
  return least;
}

int32_t Player::SkinCharacterId() const {
  if (!util::IsCharacterSkinMode(global().RoomInfo.playType, PlayerID())) return -1;
  return skinCharacter(EquipInfo().decoEquipInfo);
}

bool Player::HasBlackCardEffect() const {
  const int32_t cursor = EquippedDecoration(Define::DECO_TYPE::CURSOR_SKIN);
  return std::ranges::count(tables().DecorationMonthlyFree.find(Define::DECO_TYPE::BLACK_CARD), cursor,
                            &DECORATION_MONTHLY_FREE::itemID) != 0;
}

// --- abilities

int32_t Player::GetBoostDataValue(int32_t itemType) const {
  const auto& boosts = user_->_boostData.boostInfo;
  const auto first = std::ranges::find(boosts, itemType, &USER_BOOST_INFO::boostType);
  return first == boosts.end() ? 0 : std::max(first->boostValue, 0);
}

int32_t Player::GetBoostDataOpenAbilityValue(int32_t itemType, int32_t abilityType) const {
  int32_t value = 0;
  for (const USER_BOOST_INFO& boost : user_->_boostData.boostInfo)
    if (boost.boostType == itemType)
      value = tables().GetItemBoostAbilityValue(itemType, boost.openAbilityId, abilityType, boost.boostLevel);
  return value;
}

bool Player::IsExistSkillImprint() const {
  return std::ranges::any_of(EquipInfo().skillList.skillList, [](auto& card) { return card.imprintID > 0; });
}

bool Player::IsExistGoodsImprint() const {
  return std::ranges::any_of(EquipInfo().goodsList.goodsList,
                             [](auto& goods) { return goods.imprintID > 0; });
}

int32_t Player::GetImprintValue(int32_t abilityType) const {
  const bool hasAny = IsExistGoodsImprint() || IsExistSkillImprint();
  return hasAny && data::firstWhere(tables().ImprintMaterialInfos,
                                    [&](const auto& row) { return row.abilityType == abilityType; });
}

int64_t Player::GetTrialStatValue(int32_t statCategory) const {
  constexpr int32_t statBuffs = 1;
  int64_t sum = 0;
  for (const TRIAL_BUFF_DATA* buff : TrialBuffs(statBuffs))
    if (buff->abilityData.abilityType == statCategory) sum += buff->abilityData.abilityValue[0];
  return sum;
}

// --- turns and moves

engine::Pending Player::GetTurn() {
  if (prisonRemainedCount_ > 0) --prisonCheckCount_;
  return msgGetTurn(*this);
}

engine::Pending Player::LostTurn() { return msgLostTurn(*this); }
engine::Pending Player::PauseTurn(bool isPaused) { return msgPauseTurn(*this, isPaused); }
void Player::ReadyForPlay() { msgReadyForPlay(*this); }

void Player::OverwriteCurrentBlock(int32_t blockId) {
  if (blockId == curBlock_) return;
  leavesBlock(*this, curBlock_);
  curBlock_ = blockId;
}

engine::Pending Player::MoveForward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType) {
  fakeCurBlock_ = fakeBlock;
  OverwriteCurrentBlock(block);
  return msgMoveForward(*this, step, causeType);
}

engine::Pending Player::MoveBackward(int32_t fakeBlock, int32_t block, int32_t step, int32_t causeType) {
  fakeCurBlock_ = fakeBlock;
  OverwriteCurrentBlock(block);
  return msgMoveBackward(*this, step, causeType);
}

engine::Pending Player::SetPrisonRemainedCount(int32_t turns) {
  const bool wasAnyTurnLeft = prisonCheckCount_ != 0;
  const bool isIn = turns != 0;
  prisonRemainedCount_ = turns;
  if (!isIn || !wasAnyTurnLeft) prisonCheckCount_ = turns;
  if (isIn) return msgOnPrison(*this, wasAnyTurnLeft ? PrisonNews::staysIn : PrisonNews::lockedUp);
  const bool hasRolledADouble = main_._currentTurnUserId == PlayerID() && main_.DiceDoubleCount > 0;
  return msgOnPrison(*this,
                     wasAnyTurnLeft || hasRolledADouble ? PrisonNews::letOutEarly : PrisonNews::hasSatItOut);
}

// --- money

int64_t Player::AddPlayMoney(int64_t before, int64_t amount) {
  const int64_t after = before + amount;
  const int64_t missing = std::min<int64_t>(after, 0);  // Vey pays that
  PlayMoney = after - missing;
  VeyMoney += missing;
  msgUpdateMoney(*this, amount - missing, missing, false);
  return after;
}

engine::Pending Player::UpdateVey(int64_t amount) {
  VeyMoney += amount;
  return msgUpdateVey(*this, amount);
}

engine::Pending Player::PayToll(Player& to, int64_t payerBefore, int64_t receiverBefore, int64_t amount,
                                double discountValue) {
  const int64_t payerAfter = AddPlayMoney(payerBefore, -amount);
  const int64_t receiverAfter = to.AddPlayMoney(receiverBefore, amount);
  return msgMoveMoney({this, &to, payerBefore, payerAfter, receiverBefore, receiverAfter,
                       MoneyMove::Kind::toll, discountValue});
}

engine::Pending Player::MoveMoney(Player& to, int64_t payerBefore, int64_t receiverBefore, int64_t amount) {
  const int64_t payerAfter = AddPlayMoney(payerBefore, -amount);
  const int64_t receiverAfter = to.AddPlayMoney(receiverBefore, amount);
  return msgMoveMoney({this, &to, payerBefore, payerAfter, receiverBefore, receiverAfter});
}

engine::Pending Player::UpdateVeyMoveMoney(Player& to, int64_t payerBefore, int64_t receiverBefore,
                                           int64_t amount) {
  UpdateVey(-amount);
  const int64_t receiverAfter = to.AddPlayMoney(receiverBefore, amount);
  return msgMoveMoney({this, &to, payerBefore, VeyMoney, receiverBefore, receiverAfter});
}

engine::Pending Player::UpdateMoneyMoveVey(Player& to, int64_t payerBefore, int64_t receiverBefore,
                                           int64_t amount) {
  const int64_t payerAfter = AddPlayMoney(payerBefore, -amount);
  to.UpdateVey(amount);
  return msgMoveMoney({this, &to, payerBefore, payerAfter, receiverBefore, to.VeyMoney});
}

engine::Pending Player::UpdateMoveVeyToVey(Player& to, int64_t amount) {
  UpdateVey(-amount);
  return to.UpdateVey(amount);
}

engine::Pending Player::getFromBank(int64_t before, int64_t after, MoneyMove::Kind kind) {
  return msgMoveMoney({nullptr, this, after - before, 0, before, after, kind});
}

engine::Pending Player::payToBank(int64_t before, int64_t amount, MoneyMove::Kind kind) {
  const int64_t after = AddPlayMoney(before, amount);
  return msgMoveMoney({this, nullptr, before, after, 0, before - after, kind});
}

engine::Pending Player::GetReward(int64_t before, int64_t amount, bool isVey) {
  main_.state<MatchPots>().ChargedTax = 0;
  if (isVey) {
    before = VeyMoney;
    UpdateVey(amount);
    return getFromBank(before, VeyMoney, MoneyMove::Kind::reward);
  }
  return getFromBank(before, AddPlayMoney(before, amount), MoneyMove::Kind::reward);
}

engine::Pending Player::GetMoneyFromBank(int64_t before, int64_t amount) {
  return getFromBank(before, AddPlayMoney(before, amount));
}

engine::Pending Player::GetMoneyFromVey(int64_t before, int64_t amount) {
  const int64_t vey = IsFreeOfVey() ? 0 : -amount;
  PlayMoney = before + amount;
  VeyMoney += vey;
  msgUpdateMoney(*this, amount, vey, true);
  return getFromBank(before, PlayMoney);
}

engine::Pending Player::SendMoneyToMoneyBox(int64_t before, int64_t amount) {
  main_.state<MatchPots>().ChargedTax -= amount;
  return payToBank(before, amount, MoneyMove::Kind::tax);
}

engine::Pending Player::SendMoneyToMoneyBox_MAT_4TH(int64_t before, int64_t amount) {
  main_.state<MatchPots>().ChargedTax -= amount / 2;  // the bank keeps the rest
  return payToBank(before, amount, MoneyMove::Kind::halfTax);
}

engine::Pending Player::PayPrisonBreakCharge(int64_t before, int64_t amount) {
  prisonCheckCount_ = prisonRemainedCount_;  // the turn that has begun is not sat out
  return payToBank(before, amount, MoneyMove::Kind::prisonBreak);
}
