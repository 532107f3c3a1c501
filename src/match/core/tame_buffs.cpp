#include "match/core/tame_buffs.h"

#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "match/core/told_buff.h"
#include "net/messages/match_buffs.h"

TameBuffs::TameBuffs() = default;
TameBuffs::~TameBuffs() = default;

const BUFF_INFO* TameBuffs::TameBuffInfo(int32_t type) const {
  const auto held = std::ranges::find(tameBuffInfos_, type, &BUFF_INFO::buffType);
  return held == tameBuffInfos_.end() ? nullptr : &*held;
}

const BUFF_INFO* TameBuffs::AddTameBuff(const P_GC_ADD_TAME_TO_CHAR& p) {
  constexpr size_t most = 3;
  if (tameBuffInfos_.size() >= most) return nullptr;
  BUFF_INFO& tame = tameBuffInfos_.emplace_back(buffOfType(p.buffType));
  tame.value = p.buffValue;
  tame.triggerPlayerId = p.triggerPlayerID;
  tame.remainTurnCount = p.turnCount;
  tame.additionalData = p.additionalData;
  return &tame;
}

bool TameBuffs::RemoveTameBuff(int32_t buffType) {
  const auto held = std::ranges::find(tameBuffInfos_, buffType, &BUFF_INFO::buffType);
  if (held == tameBuffInfos_.end()) return false;
  tameBuffInfos_.erase(held);
  return true;
}

void TameBuffs::SetRemainCount(int32_t buffType, int32_t turns) {
  const auto held = std::ranges::find(tameBuffInfos_, buffType, &BUFF_INFO::buffType);
  if (held != tameBuffInfos_.end()) held->remainTurnCount = turns;
}

void TameBuffs::DecreaseBuffRemainCount() {
  for (BUFF_INFO& tame : tameBuffInfos_)
    if (tame.remainTurnCount > 0) --tame.remainTurnCount;  // below 0 a tame is endless
}

void TameBuffs::takeOver(const USER_PLAY_INFO& playInfo) {
  tameBuffInfos_.clear();
  for (const USER_BUFF_INFO& told : playInfo._tameInfo) {
    if (told._buffType <= 0) continue;
    P_GC_ADD_TAME_TO_CHAR tame;
    tame.buffType = told._buffType;
    tame.buffValue = told._buffValue;
    tame.triggerPlayerID = told._buffTriggerPlayerId;
    tame.turnCount = told._remainTurnCount;
    tame.additionalData = told._additionalData;
    AddTameBuff(tame);
  }
}
