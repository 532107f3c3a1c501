#include "match/core/block_buffs.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"

blockBuff_control::blockBuff_control() = default;
blockBuff_control::~blockBuff_control() = default;

namespace {

auto ofType(int32_t buffType) {
  return [buffType](const BUFF_INFO& buff) { return buff.buffType == buffType; };
}

}  // namespace

template <class Test>
bool blockBuff_control::removeWhere(Test test) {
  const bool removed = std::erase_if(_attachedBuffInfoList, test) != 0;
  changed();
  return removed;
}

void blockBuff_control::AddBuff(const BUFF_INFO& info) {
  _attachedBuffInfoList.push_back(info);
  changed();
}

void blockBuff_control::ModifyBuff(const BUFF_INFO& info) {
  const auto old = std::ranges::find_if(_attachedBuffInfoList, ofType(info.buffType));
  if (old == _attachedBuffInfoList.end()) return;
  const int64_t trigger = old->triggerPlayerId;
  *old = info;
  if (info.buffType == BUFF_TYPE::BFT_GROWTH_PANDA || info.buffType == BUFF_TYPE::BFT_GROWTH_PANDA_UPDATE)
    old->triggerPlayerId = trigger;
  changed();
}

void blockBuff_control::RemoveBuff(int32_t buffType) {
  const auto first = std::ranges::find_if(_attachedBuffInfoList, ofType(buffType));
  if (first != _attachedBuffInfoList.end()) _attachedBuffInfoList.erase(first);
  changed();
}

const BUFF_INFO* blockBuff_control::GetBuffByType(int32_t buffType) const {
  const auto first = std::ranges::find_if(_attachedBuffInfoList, ofType(buffType));
  return first == _attachedBuffInfoList.end() ? nullptr : &*first;
}

bool blockBuff_control::UpdateBuff(int64_t triggerPlayerId) {
  return removeWhere([&](BUFF_INFO& buff) {
    if (buff.remainTurnCount < 0) return false;  // lasts until somebody takes it away
    if (buff.triggerPlayerId == triggerPlayerId) --buff.remainTurnCount;
    return buff.remainTurnCount <= 0;
  });
}

void blockBuff_control::ClearBuffByOwnerChange() {
  removeWhere([](const BUFF_INFO& buff) {
    const bool staysWhileCounting =
        buff.buffType == BUFF_TYPE::BFT_RESERVED_GET || buff.buffType == BUFF_TYPE::BFT_RESERVED_GET_2 ||
        buff.buffType == BUFF_TYPE::BFT_PASS_BLOCK_CURSE_CHARM || buff.buffType == BUFF_TYPE::BFT_MAGIC_CAP ||
        buff.buffType == BUFF_TYPE::BFT_MAGIC_CAP_MAX_TOLL;
    return !buff.isImmortal && !(staysWhileCounting && buff.remainTurnCount != 0);
  });
}

void blockBuff_control::ClearBuffByTriggerBankrupt(int64_t bankruptID) {
  removeWhere([&](const BUFF_INFO& buff) { return !buff.isImmortal && buff.triggerPlayerId == bankruptID; });
}
