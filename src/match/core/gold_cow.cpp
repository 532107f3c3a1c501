/*
 * Hands the cow on and announces it, and reads from the map's rewards how far it can grow.
 */
#include "match/core/gold_cow.h"

#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"

void giveGoldCow(ingame_main& main, int64_t playerID) {
  const int64_t from = std::exchange(main.state<GoldCow>().GoldCowPlayerID, playerID);
  if (from != -1 || playerID != -1) main.moment(GoldCowPasses{from, playerID});
}

int32_t MaxCowStep(const ingame_main& main) {
  const auto& rewards = main.MapLogicInfo().goldCowReward;
  // The first negative reward ends the list: 5, 9, -1 gives 2; without one, its full length
  // counts.
  return static_cast<int32_t>(std::ranges::find_if(rewards, [](double reward) { return reward < 0; }) -
                              rewards.begin());
}
