#include "match/core/player_records.h"

#include "app/game_global.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"

PlayerRecords::PlayerRecords(const GameUser& user) {
  const auto& hardcore = global().RoomInfo.userHardcore;
  const int32_t slot = user._playInfo._slotIndex;
  isHardcorePlayer_ = slot >= 0 && slot < std::ssize(hardcore) && hardcore[slot] == 1;

  const auto war = user._warUserRestrictInfo.value_or(war_user_restrict_record());
  for (const int32_t type : {war.restrict_1, war.restrict_2, war.restrict_3}) {
    if (type <= 0 || std::ranges::count(warRestricts_, type, &WAR_RESTRICT_INFO::restrictType)) continue;
    const WAR_RESTRICT_INFO* row = data::firstWhere(
        tables().WarRestrictInfos, [type](const WAR_RESTRICT_INFO& one) { return one.restrictType == type; });
    if (row) warRestricts_.push_back(row);
  }
  for (const int32_t id : user._trialInfo->_rewardBuffList)
    if (const TRIAL_BUFF_DATA* buff = id > 0 ? tables().TrialBuffData.find(id) : nullptr)
      trialBuffs_[buff->category].push_back(buff);
  for (const USER_BLOCK_ENHANCE_INFO& enhance : user._equipInfo->blockEnhanceInfo)
    if (enhance.level >= 1) blockEnhancements_.emplace(enhance.blockId, &enhance);
}

const std::vector<const TRIAL_BUFF_DATA*>& PlayerRecords::TrialBuffs(int32_t category) const {
  static const std::vector<const TRIAL_BUFF_DATA*> none;
  const auto found = trialBuffs_.find(category);
  return found == trialBuffs_.end() ? none : found->second;
}

const USER_BLOCK_ENHANCE_INFO* PlayerRecords::BlockEnhance(int32_t blockId) const {
  const auto found = blockEnhancements_.find(blockId);
  return found == blockEnhancements_.end() ? nullptr : found->second;
}
