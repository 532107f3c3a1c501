// The rules and texts of the mastery boards, without a widget. The boards that the player holds are in
// items/owned/mastery_manager.h.
#pragma once

#include "app/popup_type.h"
#include "collection/mastery/mastery_events.h"
#include "data/records/rows_mastery.h"
#include "items/owned/mastery_manager.h"
#include "rules/mastery_rules.h"

namespace mastery {

enum class MASTERY_CURRENCY_TYPE { TOPAZ, FRAGMENT, MASTER_FRAGMENT };
using RewardState = EVENT_UPDATE_MASTERY_MILEAGE_POPUP::RewardState;

// What differs between the boards of equipment, cards, characters and dice.
struct Kind {
  int32_t type;  // a Define::MASTERY_TYPE
  PopupType::Type guidePopup;
  int32_t abilityPrice;  // a GLOBAL_DATA
  const char* unit;      // follows a node's value
  // String keys.
  const char *permanentBuff, *firstMissionReward, *missionReward, *periodBuff, *maxPeriodBuff;
};
std::span<const Kind> kinds();  // by type
const Kind* kindOf(const MASTERY_INFO& row);

// --- fragments
int64_t fragmentsFor(MASTERY_CURRENCY_TYPE currency, int32_t masteryId);  // 0 for topaz
// Tells the player when topaz is missing.
bool CheckCurrency(MASTERY_CURRENCY_TYPE currency, int32_t masteryId);

// --- the open boards of a kind: the newest first, then those that there are fragments for
struct Chapter {
  const MASTERY_INFO* row;
  bool isNew;
};
std::vector<Chapter> chaptersOf(int32_t masteryType);

// --- missions
struct Mission {
  const MASTERY_MISSION* row = nullptr;  // the board's mission, else the type's first; null in an empty table
  bool isCurrent = false;
  int32_t highestBuff = 0;  // the buff of the kind's last mission
};
Mission missionOf(int32_t masteryType, const USER_MASTERY_INFO& board);

// --- the three rewards: two items, then the ability
class Rewards {
 public:
  static constexpr int count = 3, abilityStep = 2;
  Rewards(const MASTERY_INFO& row, const USER_MASTERY_INFO& board);

  int32_t point(int step) const { return points_.at(step); }  // the number of lit nodes that a reward needs
  int next() const;                                           // the next reward; -1 when all are taken
  // Enough nodes are lit, and the reward is not taken. Those before it have to be taken first.
  bool waits(int step) const { return taken_ < point(step) && nodes_ >= point(step); }
  std::vector<RewardState> states() const;

 private:
  RewardState state(int step) const;

  std::array<int32_t, count> points_;
  int32_t taken_, nodes_;
};

// --- abilities
MasteryAbilityText textOf(int32_t abilityId, const MASTERY_INFO& row);
// The abilities that a draw for it can give, by rising id.
std::vector<int32_t> abilitiesOf(int32_t masteryId);
int64_t abilityPriceOf(const MASTERY_INFO& row);  // in topaz

std::string pictureOf(const MASTERY_INFO& row);

}  // namespace mastery
