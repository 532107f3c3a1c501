// The player's expedition, its opponents, and what was bought in its shop.
//
// A loadout is sent against one opponent after the other. The server decides how each match ends; here is
// what it told last, and what follows from that by the clock.
#pragma once

#include "core/game_state.h"
#include "data/records/expedition_records.h"
#include "data/records/rows_mode.h"
#include "net/game/wire.h"

enum class EExpeditionState : int32_t {
  None,
  Wait,          // nobody is away, and too few items are free
  CanGoButWait,  // a whole loadout could set out
  Ing,
  Complete
};

class ExpeditionManager {
 public:
  const std::optional<USER_EXPEDITION_INFO>& UsrExpeditionInfo() const { return userExpeditionInfo_; }
  void setUsrExpeditionInfo(const USER_EXPEDITION_INFO& info);  // and its reminders are planned anew
  void equip(const USER_EXPEDITION_EQUIP_INFO& loadout);  // locks its items and frees those of the last one

  // --- what the record says; until one has come, nobody is away
  int32_t state() const;  // an EXPEDITION_STATE_TYPE; IDLE also for who has never set out
  int32_t round() const { return userExpeditionInfo_ ? userExpeditionInfo_->currentRound : 0; }
  int32_t wins() const { return userExpeditionInfo_ ? userExpeditionInfo_->continousWincount : 0; }
  int64_t endTime() const { return userExpeditionInfo_ ? userExpeditionInfo_->endTime : 0; }
  const EXPEDITION_INFO_DATA* step() const;  // of the present opponent; none: the tables lack it
  const EXPEDITION_SHOP_RESET_INFO* shopWindow() const;

  EExpeditionState GetState() const;
  bool IsEquip() const;  // enough free items for a whole loadout
  int32_t bought(int32_t productID) const;
  static std::vector<int64_t> coins();  // that the player holds, by step

  std::array<USER_EXPEDITION_VS_INFO, 5> _vsInfo;
  std::vector<USER_EXPEDITION_SHOP_INFO> _userExpeditionShopList;  // of the shop's present period

 private:
  std::optional<USER_EXPEDITION_INFO> userExpeditionInfo_;
};
inline ExpeditionManager& expedition() { return gameState<ExpeditionManager>(); }

namespace NetworkProcess {

net::Sent Send_CG_EXPEDITION_INFO();
net::Sent Send_CG_EXPEDITION_VS_INFO();
net::Sent Send_CG_EXPEDITION_EQUIP(const USER_EXPEDITION_EQUIP_INFO& loadout);
net::Sent Send_CG_EXPEDITION_DISPATCH();
net::Sent Send_CG_EXPEDITION_REDUCE();
net::Sent Send_CG_EXPEDITION_COMPLETE();
net::Sent Send_CG_EXPEDITION_REWARD();
net::Sent Send_CG_BUY_EXPEDITION_SHOP(int32_t productID);
net::Sent Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(int32_t pageNum);  // the pages after it follow

}  // namespace NetworkProcess
