// The buffs on one block, in the order they came. The server decides them; here they are counted down and
// tidied up.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/event.h"

struct BUFF_INFO;

// Whether the buff is a bet, for which a player has paid.
bool isBet(int32_t buffType, int32_t causeType);

class blockBuff_control {
 public:
  blockBuff_control();
  ~blockBuff_control();

  std::vector<BUFF_INFO> _attachedBuffInfoList;
  engine::Event<> changed;  // for the marks over the block
  // Why a buff has ended by itself, without a message of the server. Told before `changed`.
  enum class End { expired, ownerChanged, triggerBankrupt };
  engine::Event<const BUFF_INFO&, End> ended;
  engine::Event<> ownerChanged;

  void AddBuff(const BUFF_INFO& info, bool showAlert = true);
  // Takes the place of the first buff of its type. Without such a buff nothing changes.
  void ModifyBuff(const BUFF_INFO& info, bool showAlert = true);
  void RemoveBuff(int32_t buffType);                       // the first of the type
  const BUFF_INFO* GetBuffByType(int32_t buffType) const;  // the first of the type, or none

  // A turn of this player begins: counts down the buffs that they caused. Returns whether some ended.
  bool UpdateBuff(int64_t triggerPlayerId);
  void ClearBuffByOwnerChange();
  void ClearBuffByTriggerBankrupt(int64_t bankruptID);

 private:
  template <class Test>
  bool removeWhere(End why, Test test);
};
