// The gifts for levels that were reached, each for an advert. They last until the server's list drops them.
//
//   for (const auto& bonus : levelUpBonus().BonusDatas) if (!bonus.IsReceived) offer(bonus.Level);
#pragma once

#include "core/game_state.h"
#include "engine/event.h"

struct P_GC_USE_ADVERTISING;
struct USER_AD_LEVELUP_INFO;

class UserLevelUpBonusModel {
 public:
  struct BonusData {
    int32_t Level = 0;
    bool IsReceived = false;
  };
  std::vector<BonusData> BonusDatas;  // the highest level first

  engine::Event<> refreshed;          // the list was made anew
  engine::Event<BonusData> received;  // one was collected
  engine::Event<bool> redDotChanged;
  // Something is left to collect. Never while a store reviews the game with some things hidden.
  bool isRedDot() const { return isRedDot_; }

  void Set(const USER_AD_LEVELUP_INFO& info);
  void Set(const P_GC_USE_ADVERTISING& reply);
  void Received(int32_t level);

 private:
  void UpdateRedDot();
  bool isRedDot_ = false;
};
inline UserLevelUpBonusModel& levelUpBonus() { return gameState<UserLevelUpBonusModel>(); }
