#include "match/core/player_abilities.h"

#include <boost/json/serialize.hpp>

#include "core/mlog.h"
#include "data/records/match_player.h"
#include "match/core/ingame_main.h"
#include "net/messages/map_items.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_landmarks.h"

using engine::Routine;

int32_t PlayerAbilities::valueIn(const std::map<int32_t, int32_t>& values, int32_t key) {
  const auto found = values.find(key);
  return found == values.end() ? 0 : found->second;
}

void PlayerAbilities::MAP_ABILITY::AddMapAbility(int32_t abilityType, int32_t addAbilityValue) {
  int32_t& sum = abilities_[abilityType];
  sum = static_cast<int32_t>(std::clamp<int64_t>(int64_t{sum} + addAbilityValue, INT32_MIN, INT32_MAX));
}

// --- the messages

namespace {

Routine Deferred_GC_MAP_ABILITY(ingame_main& main, P_GC_MAP_ABILITY p) {
  const boost::json::value told{{"playerID", p.playerID},
                                {"targetPlayerId", p.targetPlayerId},
                                {"abilityType", p.abilityType},
                                {"addAbilityValue", p.addAbilityValue},
                                {"causeType", p.causeType}};
  MLog::Log("Deferred_GC_MAP_ABILITY: " + boost::json::serialize(told));
  main.ExpectPlayer(p.targetPlayerId)._mapAbility.AddMapAbility(p.abilityType, p.addAbilityValue);
  co_return;
}
const MatchHandler mapAbility{Deferred_GC_MAP_ABILITY};

Routine Deferred_GC_SET_MAP_ABILITY_GRADE(ingame_main& main, P_GC_SET_MAP_ABILITY_GRADE p) {
  Player* player = main.GetPlayer(p.targetPlayerID);
  if (!player) co_return;
  player->MapAbilityGrade = p.grade;
  player->mapAbilityGradeChanged(*player);
}
const MatchHandler mapAbilityGrade{Deferred_GC_SET_MAP_ABILITY_GRADE};

Routine Deferred_GC_RUN_IMPRINT(ingame_main& main, P_GC_RUN_IMPRINT p) {
  using Ability = Define::ABILITY_TYPE;
  Player& target = main.ExpectPlayer(p.targetPlayerId);
  const auto note = [&p](auto& plus, auto& minus) {
    if (p.abilityValue != 0) (p.abilityValue > 0 ? plus : minus).push_back({p.playerID, p.abilityValue});
  };
  switch (p.abilityType) {
    case Ability::ABILITY_DICE_CONTROL:
      note(target.imprintPlusDiceControlValues, target.imprintMinusDiceControlValues);
      break;
    case Ability::ABILITY_GOODS_CONTROL:
      note(target.imprintPlusGoodsRateValues, target.imprintMinusGoodsRateValues);
      break;
    case Ability::ABILITY_IMPRINT_STILL_BLOCK_RANDOM_ENEMY_CITY:
      target.IsImprintDeferredChangeBlock = true;
      break;
    case Ability::ABILITY_IMPRINT_SLOT_GOODS_BLOCK:
      if (auto& sealed = target.PlayInfo()._curGoodsRemainTurnByImprint;
          p.imprintId >= 0 && p.imprintId < std::ssize(sealed))
        sealed[p.imprintId] = p.abilityValue;
      break;
    default:
      break;
  }
  co_return;
}
const MatchHandler runImprint{Deferred_GC_RUN_IMPRINT};

Routine Deferred_GC_IMPRINT_LEVEL_CONTROL(ingame_main& main, P_GC_IMPRINT_LEVEL_CONTROL p) {
  for (size_t i = 0; i < p._targetPlayerId.size(); ++i) {
    Player* player = main.GetPlayer(p._targetPlayerId[i]);
    if (!player) continue;  // an empty seat
    USER_PLAY_INFO& info = player->PlayInfo();
    info._imprintControlLevelSkill = player->IsExistSkillImprint() ? p._controlLevelSkill[i] : 0;
    info._imprintControlLevelGoods = player->IsExistGoodsImprint() ? p._controlLevelGoods[i] : 0;
    main.moment(ImprintsControlled{player->PlayerID()});
  }
  co_return;
}
const MatchHandler imprintControl{Deferred_GC_IMPRINT_LEVEL_CONTROL};

Routine Deferred_GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT(
    ingame_main& main, P_GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT p) {
  main.ExpectPlayer(p.playerID).UpdateEnhancedLandmarkCondition(p.currentBlockID, p.buildConditionCnt);
  co_return;
}
const MatchHandler landmarkCondition{Deferred_GC_UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT};

Routine Deferred_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS(
    ingame_main& main, P_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS p) {
  main.ExpectPlayer(p.playerID).UpdateEnhancedLandmarkActiveRate(p.currentBlockID, p.activeRateBonus);
  co_return;
}
const MatchHandler landmarkRate{Deferred_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS};

}  // namespace
