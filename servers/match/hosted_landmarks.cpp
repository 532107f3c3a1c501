// What the players have built into the blocks: higher and lower tolls, and landmarks of their own.
#include "data/records/define.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_landmarks.h"
#include "rules/board/rounding.h"
#include "rules/board/toll_multiplier.h"
#include "servers/map_tuning.h"
#include "servers/match/card_script.h"
#include "servers/match/hosted_match.h"

namespace servers {

// What all players have built into the block counts, each on their side.
int64_t HostedMatch::tollOf(const Block& block) const {
  using enum Define::BLOCK_ENHANCE_ABILITY_TYPE::Type;
  double fromTheStart = 0, inTheEnd = 0;  // in percent
  for (const Attendee& one : attendees_) {
    const auto* own = builtInto(one.loadout.equip, block.GetId());
    const double value = own ? tables().GetBlockEnhanceAbilityValue(own->blockAbilityId, own->level) : 0;
    const bool isOwner = one.id == block.GetOwner();
    if (value <= 0) continue;
    if (isOwner && own->blockAbilityId == BLOCK_ENHANCE_ABILITY_MY_BASE_TOLL_INCREASE) fromTheStart += value;
    if (isOwner && own->blockAbilityId == BLOCK_ENHANCE_ABILITY_MY_TOLL_INCREASE) inTheEnd += value;
    if (!onOneSide(one.id, block.GetOwner()) &&
        own->blockAbilityId == BLOCK_ENHANCE_ABILITY_ENEMY_BASE_TOLL_DECREASE)
      fromTheStart -= value;
  }
  const int64_t base =
      util::wholeMoney((1 + fromTheStart * onePercent) * static_cast<double>(block.plainToll()));
  return util::GetMoneyFromDoubleType(tollMultiplier(block.Buffs(), inTheEnd) * static_cast<double>(base));
}

// A player's own landmark takes the place of the usual one, for as long as they keep the city.
void HostedMatch::raiseLandmarks() {
  const auto tell = [this](int32_t blockId, int64_t owner, bool isBuild) {
    P_GC_ENHANCED_LANDMARK_BUILD message;
    message.currentBlockID = blockId;
    message.isBuild = isBuild;
    say(message, owner);
  };
  for (const Block& block : Board()) {
    const auto owner = std::ranges::find(attendees_, block.GetOwner(), &Attendee::id);
    const auto* own = owner == attendees_.end() ? nullptr : builtInto(owner->loadout.equip, block.GetId());
    const bool stands = own && own->landmarkId > 0 && block.GetGrade() == block.highestGrade();
    const auto known = landmarks_.find(block.GetId());
    if (known != landmarks_.end() && (!stands || known->second.owner != owner->id)) {
      tell(block.GetId(), known->second.owner, false);
      if (block.GetBuff(known->second.buff)) removeBuff(blockAt(block.GetId()), known->second.buff);
      landmarks_.erase(known);
    }
    if (stands && landmarks_.emplace(block.GetId(), Landmark{owner->id}).second)
      tell(block.GetId(), owner->id, true);
  }
}

// In its owner's turns a landmark may begin to work, with a chance that grows until it does.
void HostedMatch::runLandmarks() {
  for (auto& [blockId, landmark] : landmarks_) {
    if (landmark.buff != 0 || landmark.owner != CurrentPlayerID()) continue;
    const auto* own = builtInto(attendee(landmark.owner).loadout.equip, blockId);
    const ITEM_LANDMARK* form = own ? tables().ItemLandmarks.find(own->landmarkId) : nullptr;
    if (!form) continue;
    const size_t level = std::clamp<size_t>(own->landmarkLevel, 1, form->abilityIds->size()) - 1;
    const auto* ability = tables().LandmarkAbilitys.find(form->abilityIds[level]);
    const auto script = ability ? CardScript::of(*ability->scriptList) : std::nullopt;
    if (!script || script->effect != CardScript::Effect::buff) continue;
    if (draw(100) >= form->abilityPercents[level] + landmark.charge) {
      landmark.charge += form->activeBonusValue;
      P_GC_UPDATE_ENHANCED_LANDMARK_ACTIVE_RATE_BONUS charged;
      charged.currentBlockID = blockId;
      charged.activeRateBonus = landmark.charge;
      say(charged, landmark.owner);
      continue;
    }
    landmark.buff = script->buffType;
    P_GC_RUN_ENHANCED_LANDMARK run;
    run.currentBlockID = blockId;
    run.landmarkID = own->landmarkId;
    run.abilityID = ability->abilityId;
    say(run, landmark.owner);
    addBuff(blockAt(blockId), script->buffType, script->amount, landmark.owner, script->turns);
  }
}

}  // namespace servers
