// Spot offers. The server names a few things that the player may do, and how often. Whoever shows that one of
// them was done tells it here; once it was done often enough, a popup offers a reward for an advert or
// diamonds.
//
//   spotAds().CheckSpotAds(SpotAdsCtrl::GACHA_SHOP, 1);
#pragma once

#include "app/spot_ads_action.h"
#include "core/game_state.h"
#include "data/records/user_account.h"
#include "net/game/wire.h"
#include "net/messages/adverts.h"

struct SPOT_ADS_MISSION;

class SpotAdsCtrl : public SpotAdsAction {
 public:
  using EState = Type;

  // `checkValue`: how often, or how much was spent. True when that was enough for an offer. The offer then
  // opens, but not with `isOnlyCount`, without a loaded advert, or beside another one.
  bool CheckSpotAds(int32_t eState, int64_t checkValue, bool isOnlyCount = false);

  // --- money spent. When an action costs something, the action is counted first, and then its price.
  void CheckSpotAds(const WALLET_INFO& oldWalletInfo, const WALLET_INFO& getWallet);
  void CheckWalletAds();
  void IncreaseWalletAdsCount() { ++checkWalletCount_; }

  // --- what the server tells
  void Init(const P_GC_AD_MISSION_LIST& firstPage);
  void UpdateList(std::span<const USER_AD_MISSION_INFO> page);
  void UpdateList(const USER_AD_MISSION_INFO& updateInfo);
  void UpdateCoolTime(int64_t updateTime);
  // When the list has to be asked for again; a time in the past while there is no list.
  int64_t ResetTime() const;

 private:
  const USER_AD_MISSION_INFO* progressOf(int32_t id) const;
  const SPOT_ADS_MISSION* report(int32_t eState, int64_t checkValue) const;
  // Takes one of the changes of the wallet that wait to be counted. False when none waits, or when this
  // action costs nothing.
  bool takeWalletChange(int32_t eState);

  std::optional<USER_AD_INFO> userAdInfo_;
  std::vector<USER_AD_MISSION_INFO> listUserAdMission_;
  std::vector<int32_t> missions_;  // the preset's missions, in its order
  int32_t checkWalletCount_ = 0;
};
inline SpotAdsCtrl& spotAds() { return gameState<SpotAdsCtrl>(); }

namespace NetworkProcess {
net::Sent Send_CG_AD_MISSION_LIST(int32_t reqPageNum = 0);
net::Sent Send_CG_AD_MISSION_BUY(int32_t id, int32_t watching);
}  // namespace NetworkProcess
