// The camp: what the two sides have in their pots, the dishes of the player's side, and the player's own
// seasonings.
#pragma once

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

class ingame_main;
struct CAMP_ADDITIVE_DATA;
struct CAMP_COOK_DATA;

struct CampModel {
  enum FIRE_POWER : int32_t { None, Weak, Strong };
  enum COOK_STATUS : int32_t { FAIL_COOK, RARE, GOOD, PERFECT, OVERCOOK };
  enum Side { own, other };  // for a spectator: red and blue

  struct COOK_INFO {
    bool is_cooking = false;
    int32_t food_id = 0;
    int32_t temperature = 0;  // 0 to 100
    int32_t remain_cook_turn_count = 0;
    int32_t fire_power = None;
  };

  struct COOK_DATA {
    int32_t food_id = 0;
    bool is_complete_food = false;
    int32_t food_status = FAIL_COOK;
    int32_t seasoning_id = 0;
    int32_t mission_seasoning_count = 0, have_seasoning_count = 0;
  };

  static CampModel& of(ingame_main& main);
  static const CampModel& of(const ingame_main& main);
  static Side sideOf(const ingame_main& main, int64_t playerID);
  static bool isRed(const ingame_main& main, Side side);
  static bool isEdible(int32_t cook_status) { return cook_status >= RARE && cook_status <= PERFECT; }

  int32_t season = 0;
  bool is_used_eat_food = false;  // until the turn passes to somebody else
  std::array<COOK_INFO, 2> pots;  // by side
  std::vector<COOK_DATA> CookDatas;

  const CAMP_COOK_DATA* rowOf(int32_t food_id) const;
  const CAMP_ADDITIVE_DATA* seasoningOf(const COOK_DATA& food) const;
  const COOK_DATA* GetCookData(int32_t food_id) const;
  COOK_DATA* GetCookData(int32_t food_id) {
    return const_cast<COOK_DATA*>(std::as_const(*this).GetCookData(food_id));
  }
  bool CheckHaveFood() const;
  void RemoveEatFood(int32_t food_id);
};

// --- moments
struct PotChanges {
  CampModel::Side side;
  CampModel::COOK_INFO before;
};
struct PotHeats {  // the next message waits until the gauge has moved
  CampModel::Side side;
};
struct CookingEnds {  // the next message waits until the verdict has been seen
  CampModel::Side side;
  int32_t status;
};
struct DishGraded {
  int32_t status;
};
struct SeasoningCounted {
  int32_t food_id;
};
struct DishServed {  // the player at this device eats it
  int32_t food_id;
};
