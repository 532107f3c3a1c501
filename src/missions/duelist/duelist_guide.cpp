#include "missions/duelist/duelist_guide.h"

#include "data/tables/data_manager.h"
#include "items/corner_widgets.h"
#include "lobby/lobby_feeds.h"
#include "missions/duelist/guide_missions.h"
#include "rules/fixed_groups.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Guide = Define::DUELIST_GUIDE_TYPES;

int32_t guideType() { return util::GetDuelistGuideType(missionManager().MissionDuelistGroup); }

const MarkSource mark{
    Mark::guideMission,
    [] { return util::CanReceiveRewardGuideMission() || util::CanReceiveExtraRewardGuideMission(); }};

// The newcomer's first mission whose reward was not taken yet.
const DUELIST_GUIDE_MISSION_INFO* newbieMissionInProgress() {
  const MissionManager& missions = missionManager();
  if (guideType() != Guide::NEWBIE) return nullptr;
  util::GuideMissions rows =
      tables().GetDuelistGuideMissions(missions.MissionDuelistType, missions.MissionDuelistGroup);
  std::ranges::sort(rows, {}, [](const auto* row) { return row->missionId; });
  for (const auto* row : rows)
    if (!util::isClaimed(*row)) return row;
  return nullptr;
}

}  // namespace

void DuelistGuidePopupHelper::UpdateNewbieMissionId() {
  const USER_MISSION_INFO* record = util::guideRecord(newbieMission_);
  if (newbieMission_ != -1 && (!record || !record->rval)) return;
  const auto* next = newbieMissionInProgress();
  newbieMission_ = next ? next->missionId : -1;
}

int64_t DuelistGuidePopupHelper::GetProgressMissionId() {
  if (!isInProgress_) return -1;
  UpdateNewbieMissionId();
  return newbieMission_;
}

int32_t DuelistGuidePopupHelper::GetEnableCategory(int32_t kind) {
  if (kind == Guide::NEWBIE) {
    UpdateNewbieMissionId();
    const auto* row = tables().GetDuelistGuideMission(newbieMission_);
    return row ? row->key.category : -1;
  }
  const util::GuideMissions claimable = util::GetReceiveRewardGuideMissionList();
  return claimable.empty() ? -1 : claimable.front()->key.category;
}

void DuelistGuidePopupHelper::ShowGuideMissionPopup(std::function<void()> closeAction) {
  const int32_t kind = guideType();
  if (!isInProgress_ || kind == Guide::NONE) return;
  PopupManager::ShowPopupEx(
      {.popupType = kind == Guide::NEWBIE ? PopupType::DUELIST_GUIDE_NEW : PopupType::DUELIST_GUIDE,
       .arg = DuelistGuideArg{missionManager().MissionDuelistGroup, missionManager().MissionDuelistType,
                              GetEnableCategory(kind), std::move(closeAction)}});
}

void DuelistGuidePopupHelper::refresh() {
  followProgress();
  progress_ = missionManager().changed.listen([this] {
    if (!isKnown_) followProgress();
    feed();
  });
  feed();
}

// The lobby may open before the last page of the progress has come. Until then missions look as if not begun.
void DuelistGuidePopupHelper::followProgress() {
  isKnown_ = missionManager().HasAllUserMissionList;
  isInProgress_ = isKnown_ && util::IsProgressingGuideMission();
  if (isInProgress_) util::CheckGuideMission();
}

void DuelistGuidePopupHelper::feed() {
  const bool isForNewbies = guideType() == Guide::NEWBIE;
  const int64_t current = GetProgressMissionId();
  gameState<GuideMissionProgress>() = {isInProgress_, missionManager().MissionDuelistGroup,
                                       [] { return duelistGuide().GetProgressMissionId(); },
                                       util::guideRecord, [] { duelistGuide().ShowGuideMissionPopup(); }};

  auto& told = lobbyFeeds().guideMission;
  if (!isInProgress_ || guideType() == Guide::NONE) {
    told.reset();
  } else {
    const USER_MISSION_INFO* record = util::guideRecord(current);
    told = {isForNewbies ? tables().GetDuelistGuideMission(current) : nullptr, isForNewbies,
            record ? std::optional(*record) : std::nullopt,
            [](std::function<void()> closed) { duelistGuide().ShowGuideMissionPopup(std::move(closed)); }};
  }
  marksChanged()();
}
