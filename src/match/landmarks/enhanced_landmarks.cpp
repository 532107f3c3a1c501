#include "match/landmarks/enhanced_landmarks.h"

#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "match/board/block_control.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/effects/block_highlight.h"
#include "match/pieces/alert_component.h"
#include "match/pieces/alert_control.h"
#include "match/team_colors.h"
#include "net/messages/match_landmarks.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

Routine Deferred_GC_ENHANCED_LANDMARK_BUILD(ingame_main& main, P_GC_ENHANCED_LANDMARK_BUILD p) {
  main.ExpectBlock(p.currentBlockID);
  if (p.isBuild) {
    main._enhancedLandmarkInfo[p.currentBlockID] = {
        p.playerID, main.GetLandMarkItemIdFromBlockEnhanceInfo(p.playerID, p.currentBlockID)};
    main.moment(EnhancedLandmarkDue{p.playerID, p.currentBlockID});  // the upgrade may be a later message
  } else {
    main._enhancedLandmarkInfo.erase(p.currentBlockID);
    main.moment(EnhancedLandmarkStopped{p.playerID, p.currentBlockID});
  }
  co_return;
}
const MatchHandler landmarkBuild{Deferred_GC_ENHANCED_LANDMARK_BUILD};

class EnhancedLandmarks : public engine::Component {
 public:
  void created() override;

 private:
  using Key = std::pair<int64_t, int32_t>;  // player, block

  void showAsItIs();
  engine::Pending CoBuildEnhanceLandmark(EnhancedLandmarkDue due);
  Routine BuildEnhanceLandmark(Key key, int32_t serial);
  Routine raise(Key key, int32_t serial, int32_t landmarkId);
  bool isRegistered(Key key, int32_t serial) const;
  bool isGivenUp(Key key, int32_t serial) const;
  bool isMoving(int32_t blockId) const;
  Routine untilDue(Key key, int32_t serial) const;
  void place(const BoardBlock& block, int64_t playerId, int32_t landmarkId) const;
  void remove(int32_t blockId) const;
  void showAbility(const P_GC_RUN_ENHANCED_LANDMARK& p) const;
  Ref<Object> buildingOn(int32_t blockId) const { return stage_->_blockControl->building(blockId); }
  const ingame_main& main() const { return stage_->main(); }

  Ref<MatchStage> stage_;
  // A build whose number is no longer here gives up at its next step, and leaves the building standing.
  std::map<Key, int32_t> serials_;
  int32_t builds_ = 0;
  std::map<int32_t, int32_t> built_;  // the landmark of each block, also while the city is somebody else's
};
const MatchView<EnhancedLandmarks> view{ViewOrder::landmarks};

void showOrdinaryTop(Object& top, bool isShown) {
  top.forEach([isShown](Object& part) {
    if (part.name().starts_with("INGAME_OBJECT_BUILDING4_CHAR")) part.setActive(isShown);
  });
}

void EnhancedLandmarks::created() {
  stage_ = object().get<MatchStage>();
  main().showState.listen(*this, &EnhancedLandmarks::showAsItIs);
  main().at<EnhancedLandmarkDue>(*this, &EnhancedLandmarks::CoBuildEnhanceLandmark);
  main().at<EnhancedLandmarkStopped>(*this, [this](const EnhancedLandmarkStopped& stopped) {
    serials_.erase({stopped.playerId, stopped.blockId});
  });
  main().after<P_GC_ENHANCED_LANDMARK_BUILD>(*this, [this](const P_GC_ENHANCED_LANDMARK_BUILD& p) {
    built_.erase(p.currentBlockID);
    if (!p.isBuild) remove(p.currentBlockID);
  });
  main().after<P_GC_RUN_ENHANCED_LANDMARK>(*this, &EnhancedLandmarks::showAbility);
}

void EnhancedLandmarks::showAsItIs() {
  for (const auto& [blockId, info] : main()._enhancedLandmarkInfo) {
    const BoardBlock& block = main().ExpectBlock(blockId);
    if (block.Grade() < block.MaxGrade()) {
      CoBuildEnhanceLandmark({info.playerId, blockId});
    } else if (block.Owner() == info.playerId) {
      if (info.landmarkId == -1) continue;
      built_[blockId] = info.landmarkId;
      if (!buildingOn(blockId)) stage_->_blockControl->ShowBuilding(block);
      place(block, info.playerId, info.landmarkId);
    }
  }
}

engine::Pending EnhancedLandmarks::CoBuildEnhanceLandmark(EnhancedLandmarkDue due) {
  const Key key{due.playerId, due.blockId};
  ++builds_;
  const bool isNew = serials_.emplace(key, builds_).second;
  if (!isNew) return {};
  return start(BuildEnhanceLandmark(key, builds_));
}

bool EnhancedLandmarks::isRegistered(Key key, int32_t serial) const {
  const auto found = serials_.find(key);
  return found != serials_.end() && found->second == serial;
}

bool EnhancedLandmarks::isGivenUp(Key key, int32_t serial) const {
  return !isRegistered(key, serial) || !main().IsBuildEnhanceLandmark(key.second);
}

Routine EnhancedLandmarks::BuildEnhanceLandmark(Key key, int32_t serial) {
  const int32_t landmarkId = main().GetLandMarkItemIdFromBlockEnhanceInfo(key.first, key.second);
  if (landmarkId != -1)
    co_await raise(key, serial, landmarkId);
  else
    engine::log(text::format("[BuildEnhanceLandmark] userEnhancedLandmarkId NULL_VALUE {0} {1}", key.first,
                             key.second));
  if (isRegistered(key, serial)) serials_.erase(key);
}

bool EnhancedLandmarks::isMoving(int32_t blockId) const {
  const auto building = buildingOn(blockId);
  const auto clips = building ? building->get<engine::ClipPlayer>() : nullptr;
  return clips && clips->playing();
}

// Over when the landmark can be built, or is given up. The city may still be somebody else's, or be taken
// over before it is as high as that. The ordinary building rises and settles first, or wakes when it was a ghost:
// its clips would cut ours short.
Routine EnhancedLandmarks::untilDue(Key key, int32_t serial) const {
  const BoardBlock& block = main().ExpectBlock(key.second);
  constexpr int32_t settled = 3;  // frames without a move
  int32_t stillFrames = 0;
  while (stillFrames < settled) {
    co_await engine::nextFrame();
    if (isGivenUp(key, serial)) co_return;
    const bool isDue = block.Owner() == key.first && block.Grade() >= block.MaxGrade();
    stillFrames = isDue && !isMoving(block.Id()) ? stillFrames + 1 : 0;
  }
}

Routine EnhancedLandmarks::raise(Key key, int32_t serial, int32_t landmarkId) {
  const auto [playerId, blockId] = key;
  co_await untilDue(key, serial);
  if (isGivenUp(key, serial)) co_return;
  const BoardBlock& block = main().ExpectBlock(blockId);
  if (!buildingOn(blockId)) stage_->_blockControl->ShowBuilding(block);
  const auto building = buildingOn(blockId);
  if (!building)
    co_return engine::logError(
        text::format("[BuildEnhanceLandmark] buildingMountTransform null {0} {1}", playerId, blockId));

  const bool isNew = std::exchange(built_[blockId], landmarkId) != landmarkId;
  if (isNew) {
    const engine::Vec3 scale = building->scale();
    co_await util::WaitAnimation(building, cityClip(block.Grade(), "destroy"));
    if (!building) co_return;
    building->setScale(scale);
    if (isGivenUp(key, serial)) co_return;
  }
  place(block, playerId, landmarkId);
  if (isNew) util::WaitAnimation(building, cityClip(block.Grade(), "generate"));
}

void EnhancedLandmarks::place(const BoardBlock& block, int64_t playerId, int32_t landmarkId) const {
  const auto building = buildingOn(block.Id());
  if (!building) return;
  remove(block.Id());
  if (const auto top = building->findDeep("building4")) {
    showOrdinaryTop(*top, false);
    const ITEM_LANDMARK* row = tables().ItemLandmarks.find(landmarkId);
    std::string path = row ? "Prefab/" + row->prefabName.str() : "";
    if (!row || !engine::assets::hasTemplate(path)) path = plainLandmark;
    if (const auto model = engine::assets::instantiate(path, top.get())) {
      model->setName("ENHANCED_LANDMARK");
      if (const auto pivot = model->find("pivot"))
        childFrom(*pivot, std::string(landmarkGlow),
                  row && row->grade == ITEM_LANDMARK::rare
                      ? "Effect/Prefab/ingame/eff_landmark_ildle_special"
                      : "Effect/Prefab/ingame/eff_landmark_ildle_normal");
      if (block.IsDark) ChangeObjectDark(*model, true);  // the building around it is dark already
    }
  }
  if (!stage_->GetIngameCharacter(playerId)) return;
  const int32_t color = stage_->GetColorIndex(playerId);
  if (const auto ground = partOfBlock(*stage_, block.Id(), "block_ani/ground"))
    ApplyTeamColor(*ground, color, block.IsDark);
  ApplyTeamColor(*building, color, block.IsDark);
  ApplyBuildingColor(*building, color);
}

// Takes the enhanced landmark away. The ordinary one was only hidden, and comes back.
void EnhancedLandmarks::remove(int32_t blockId) const {
  const auto building = buildingOn(blockId);
  const auto top = building ? building->findDeep("building4") : nullptr;
  const auto model = top ? top->find("ENHANCED_LANDMARK") : nullptr;
  if (!model) return;
  model->destroyNow();
  showOrdinaryTop(*top, true);
}

void EnhancedLandmarks::showAbility(const P_GC_RUN_ENHANCED_LANDMARK& p) const {
  if (p.playerID == -1 || !tables().LandmarkAbilitys.find(p.abilityID)) return;
  const auto alerts = stage_->GetBlockAlert(main().ExpectBlock(p.currentBlockID).Id());
  const auto alert = alerts ? alerts->OnShowItemAlert("INGAME_ALERT_ITEM_STATUS_LANDMARK") : nullptr;
  if (!alert) return;
  engine::Vec3& offset = alert->getOrAdd<ingame_block_alert_offset>().offset;
  offset.x = 0.45f;
  offset.y = -0.1f;
  // The alert is kept, so it would still have the last landmark's name.
  const ITEM_LANDMARK* row = tables().ItemLandmarks.find(p.landmarkID);
  writePart(alert, "text_02", text::of(row ? row->nameIndex.str() : "say_landmark"));
}

}  // namespace
