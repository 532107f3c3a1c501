#include "match/effects/toll_plates.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/core/match_views.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/alert_control.h"
#include "text/short_amount.h"
#include "ui/find.h"
#include "widgets/make.h"
#include "widgets/measure.h"
#include "widgets/sprite.h"

namespace {

const engine::ComponentClass<TollPlates> registered{"TollPlates"};
const MatchView<TollPlates> matchView{610};

constexpr int aboveFrames = 10;  // of blocks that can be chosen

constexpr engine::Vec3 frontCorner{0, -0.5f, 0};

// At both sides of the ring, the blocks of the back have others before their front corner. There the plates
// stand on the edge that looks into the ring.
engine::Vec3 besideOthers(engine::Vec3 block) {
  constexpr float free = 2.5f, share = 0.31f, slope = 0.6f;
  const float aside = block.y > 0 ? share * std::max(std::abs(block.x) - free, 0.0f) : 0;
  return frontCorner + engine::Vec3{block.x > 0 ? -aside : aside, slope * aside, 0};
}

}  // namespace

void TollPlates::created() {
  main_ = object().get<ingame_main>();
  stage_ = object().get<MatchStage>();
  main_->loaded.listen(*this, [this] {
    mount_ = stage_->_uiRoot ? stage_->_uiRoot->find("block_marks") : nullptr;
    plates_.resize(main_->_blocks.size());
    refresh();
  });
  main_->played.listen(*this, [this](const PACKET_GAME_BASE&) { refresh(); });
}

void TollPlates::destroyed() {
  for (const Plate& plate : plates_)
    if (plate.object) plate.object->destroy();
}

void TollPlates::refresh() {
  if (!mount_) return;
  for (size_t i = 0; i < plates_.size(); ++i) {
    const BoardBlock& block = *main_->_blocks[i];
    Plate& plate = plates_[i];
    const int64_t toll = object().get<TollLabels>()->tollOf(block);
    if (toll == 0 || !main_->GetPlayer(block.Owner())) {
      if (plate.object) plate.object->setActive(false);
      plate.toll = 0;
    } else if (toll != plate.toll || block.Owner() != plate.owner) {
      write(plate, block, toll);
    }
  }
}

void TollPlates::write(Plate& plate, const BoardBlock& block, int64_t toll) const {
  if (!plate.object) {
    plate.object = widget::addTemplate(*mount_, "Prefab/INGAME_BLOCK_TOLL_PLATE");
    if (!plate.object) return;
    widget::addDepth(*plate.object, aboveFrames);
  }
  plate.toll = toll;
  plate.owner = block.Owner();
  util::GetComponent<widget::Sprite>(*plate.object, "owner")
      ->setName("owner_" + colorNameOf(*stage_, block.Owner()));
  writePart(plate.object, "toll", text::shortAmount(toll));
}

// Whether the block's toll label, which is larger, lies over the plate.
bool TollPlates::isCovered(const BoardBlock& block) const {
  const auto& shown = stage_->GetBlockAlert(block.Id())->CurAlert(TollLabels::slot);
  return shown && shown->active() && shown->name().starts_with("INGAME_ALERT_MOVABLE_TOLLS");
}

// The plates grow as the camera comes closer.
void TollPlates::lateUpdate() {
  const auto& camera = stage_->_cameraControl ? stage_->_cameraControl->MainCamera() : nullptr;
  if (!camera) return;
  const float scale = stage_->_cameraControl->wholeSize() / camera->size;
  const bool isAlone = !object().get<TollLabels>()->areSignsSeen();  // these need the room
  for (size_t i = 0; i < plates_.size(); ++i) {
    const Plate& plate = plates_[i];
    if (!plate.object || plate.toll == 0) continue;
    const BoardBlock& block = *main_->_blocks[i];
    const auto region = stage_->GetRegion(block.Id());
    const bool isSeen = region && region->activeInHierarchy() && !isCovered(block);
    plate.object->setActive(isSeen);
    if (!isSeen) continue;
    const engine::Vec3 middle = region->worldPosition();
    const engine::Vec3 spot = middle + (isAlone ? besideOthers(middle) : frontCorner);
    plate.object->setWorldPosition(widget::seenFrom(spot, *region, *plate.object));
    plate.object->setScale({scale, scale, 1});
  }
}
