// The player's expedition, its opponents, and what was bought in its shop.
#pragma once

#include "core/game_state.h"
#include "data/records/expedition_records.h"
#include "net/game/wire.h"

class ExpeditionManager {
 public:
  const std::optional<USER_EXPEDITION_INFO>& UsrExpeditionInfo() const { return _userExpeditionInfo; }
  void setUsrExpeditionInfo(const USER_EXPEDITION_INFO& info);  // and its reminders are planned anew

  std::array<USER_EXPEDITION_VS_INFO, 5> _vsInfo;
  std::vector<USER_EXPEDITION_SHOP_INFO> _userExpeditionShopList;

 private:
  std::optional<USER_EXPEDITION_INFO> _userExpeditionInfo;
};
inline ExpeditionManager& expedition() { return gameState<ExpeditionManager>(); }

namespace NetworkProcess {

net::Sent Send_CG_EXPEDITION_INFO();
net::Sent Send_CG_EXPEDITION_VS_INFO();
net::Sent Send_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST(int32_t pageNum);  // the pages after it follow

}  // namespace NetworkProcess
