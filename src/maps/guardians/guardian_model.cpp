#include "maps/guardians/guardian_model.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/theme_trait.h"
#include "match/team_colors.h"
#include "net/messages/map_guardians.h"

using engine::Routine;

namespace {

int32_t sideOf(const Player& player) { return IsTeamMatch() ? player.TeamType : player.SlotIndex; }

Routine Deferred_GC_SET_GUARDIAN_POINT(ingame_main& main, P_GC_SET_GUARDIAN_POINT p) {
  constexpr int32_t MACT_4GUARDIANS_MAX_POWER = 146;
  GuardianModel& model = main.state<GuardianModel>();
  model._guardianBlockPoints.clear();
  for (const auto& [blockId, points] : p.guardianBlockPoints)
    model._guardianBlockPoints.emplace(blockId, points);
  if (const auto* row = tables().GetMapAbilityInfo(mapAbilityOf(main), MACT_4GUARDIANS_MAX_POWER))
    model._maxGuardianPoint = row->conditionValue1;
  co_await engine::nextFrame();
}
const MatchHandler setPoints{Deferred_GC_SET_GUARDIAN_POINT};

Routine Deferred_GC_UPDATE_USER_GUARDIAN_POINT(ingame_main& main, P_GC_UPDATE_USER_GUARDIAN_POINT p) {
  main.state<GuardianModel>()._userGuardianPoints[sideOf(main.ExpectPlayer(p.playerID))] = p.guardianPoints;
  co_await engine::nextFrame();
}
const MatchHandler userPoints{Deferred_GC_UPDATE_USER_GUARDIAN_POINT};

Routine Deferred_GC_UPDATE_GUARDIAN_ABILITY(ingame_main& main, P_GC_UPDATE_GUARDIAN_ABILITY p) {
  GuardianModel& model = main.state<GuardianModel>();
  model.currentAbilityId = p.currentAbilityId;
  model.nextAbilityId = p.nextAbilityId;
  co_return;
}
const MatchHandler ability{Deferred_GC_UPDATE_GUARDIAN_ABILITY};

}  // namespace

int32_t GuardianModel::GetUserGuardianPoint(const ingame_main& main, int64_t playerID,
                                            int32_t guardianType) const {
  const Player* player = main.GetPlayer(playerID);
  if (!player || !isGuardian(guardianType)) return 0;
  const auto points = _userGuardianPoints.find(sideOf(*player));
  return points == _userGuardianPoints.end() ? 0 : points->second[guardianType - 1];
}

// The last step takes what the division leaves.
int32_t GuardianModel::CalcGuardianPointLevel(int32_t points) const {
  for (int32_t step = 1; points >= 1 && step <= maxStep; ++step)
    if (points <= (step == maxStep ? _maxGuardianPoint : step * (_maxGuardianPoint / maxStep))) return step;
  return 0;
}
