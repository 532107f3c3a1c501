/*
 * Keeps the list of buffs on one block and tells listeners when it changes. Adding and changing
 * can be done silently, for callers that show the change themselves. Buffs that end without a
 * message all go through removeWhere, which updates the list, tells of each ended buff and then
 * reports the change.
 */
#include "match/core/block_buffs.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/causes.h"
#include "rules/board/buff_turns.h"

// Defined here because the header only declares BUFF_INFO, and a vector needs the complete type to
// be destroyed.
blockBuff_control::blockBuff_control() = default;
blockBuff_control::~blockBuff_control() = default;

namespace {

auto ofType(int32_t buffType) {
  return [buffType](const BUFF_INFO& buff) { return buff.buffType == buffType; };
}

}  // namespace

bool isBet(int32_t buffType, int32_t causeType) {
  switch (buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
    case BUFF_TYPE::BFT_BETTING_RESORT:
      return causeType != cause::freeBet;
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CANDY:
      // The same sweets also come as plain buffs, so only these two causes make them bets.
      return causeType == cause::chocolateBet || causeType == cause::candyBet;
    default:
      return false;
  }
}

template <class Test>
bool blockBuff_control::removeWhere(End why, Test test) {
  // The list is replaced before anyone is told, so listeners see the block without the ended buffs
  // and may change the list without upsetting the loop. The order of the kept buffs stays the
  // same.
  std::vector<BUFF_INFO> kept, gone;
  for (const BUFF_INFO& buff : _attachedBuffInfoList) (test(buff) ? gone : kept).push_back(buff);
  _attachedBuffInfoList = std::move(kept);
  for (const BUFF_INFO& buff : gone) ended(buff, why);
  changed();
  return !gone.empty();
}

void blockBuff_control::AddBuff(const BUFF_INFO& info, bool showAlert) {
  _attachedBuffInfoList.push_back(info);
  if (showAlert) changed();
}

void blockBuff_control::ModifyBuff(const BUFF_INFO& info, bool showAlert) {
  const auto old = std::ranges::find_if(_attachedBuffInfoList, ofType(info.buffType));
  if (old == _attachedBuffInfoList.end()) return;
  const int64_t trigger = old->triggerPlayerId;
  *old = info;
  // A panda still belongs to whoever caused it first, whoever makes it grow. All other fields are
  // overwritten.
  if (info.buffType == BUFF_TYPE::BFT_GROWTH_PANDA || info.buffType == BUFF_TYPE::BFT_GROWTH_PANDA_UPDATE)
    old->triggerPlayerId = trigger;
  if (showAlert) changed();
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
  passTurnOf(triggerPlayerId, _attachedBuffInfoList);
  // Only a count of exactly 0 ends a buff, so one with -1 stays for good.
  return removeWhere(End::expired, [](const BUFF_INFO& buff) { return buff.remainTurnCount == 0; });
}

void blockBuff_control::ClearBuffByOwnerChange() {
  // Told before the removal, so that listeners still find the buffs that are about to end.
  ownerChanged();
  removeWhere(End::ownerChanged, endsWithOwner);
}

void blockBuff_control::ClearBuffByTriggerBankrupt(int64_t bankruptID) {
  removeWhere(End::triggerBankrupt,
              [&](const BUFF_INFO& buff) { return !buff.isImmortal && buff.triggerPlayerId == bankruptID; });
}
