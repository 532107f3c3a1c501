#include "match/effects/toll_plates.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/camera_control.h"
#include "match/core/match_views.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/alert_component.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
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

// What tells a block's toll at present, in units of the screen's templates.
struct TollPlates::Sign {
  const engine::Object* region;
  engine::Object* object;  // a plate, or a label; none where only the factor is shown
  engine::Vec3 usual, half, place = usual;
  bool isLabel = false;
};

engine::Vec3 TollPlates::onScreen(engine::Vec3 spot, const engine::Object& from) const {
  return mount_->toWorld().inverse().point(widget::seenFrom(spot, from, *mount_));
}

// A sign makes way for the face of a piece, and the sign beside it for that one.
void TollPlates::makeWay(std::vector<Sign>& signs, float scale) const {
  constexpr engine::Vec3 overFeet{0, 0.62f, 0};
  constexpr float gap = 2, slope = 0.3f;
  const engine::Vec3 face = engine::Vec3{32, 32, 0} * scale;
  std::vector<engine::Vec3> faces;
  for (const auto& player : main_->_players)
    if (const auto piece = stage_->GetIngameCharacter(player->PlayerID()); piece && piece->IsShown())
      faces.push_back(onScreen(piece->object().worldPosition() + overFeet, piece->object()));

  std::ranges::sort(signs, std::greater(), [](const Sign& sign) { return std::abs(sign.usual.x); });
  std::vector<const Sign*> moved;
  for (Sign& sign : signs) {
    if (!sign.object) continue;
    const float inwards = sign.usual.x > 0 ? -1 : 1;
    const auto isOver = [&sign](engine::Vec3 place, engine::Vec3 half) {
      return std::abs(sign.place.x - place.x) < sign.half.x + half.x &&
             std::abs(sign.place.y - place.y) < sign.half.y + half.y;
    };
    for (const Sign* other : moved) {
      if (other->usual.x * sign.usual.x < 0 || !isOver(other->place, other->half)) continue;
      const float up = other->place.y + other->half.y + sign.half.y - sign.place.y;
      sign.place = sign.place + engine::Vec3{inwards * 2 * up, up, 0};  // along the board's edge
      break;
    }
    for (const engine::Vec3& at : faces) {
      if (!isOver(at, face)) continue;
      // Past the face it would be read as another block's.
      const float from = sign.place.x - at.x, aside = sign.half.x + face.x + gap - std::abs(from);
      const bool isOutwards = from * inwards < 0;
      sign.place = sign.place + (isOutwards ? engine::Vec3{-inwards * aside, 0, 0}
                                            : engine::Vec3{inwards * aside, slope * aside, 0});
      moved.push_back(&sign);
      break;
    }
  }
}

// The plates grow as the camera comes closer.
void TollPlates::lateUpdate() {
  const auto& camera = stage_->_cameraControl ? stage_->_cameraControl->MainCamera() : nullptr;
  if (!camera || !mount_) return;
  const float scale = stage_->_cameraControl->wholeSize() / camera->size;
  const bool isAlone = !object().get<TollLabels>()->areSignsSeen();  // these need the room
  constexpr engine::Vec3 belowPins{0, 9, 0};                         // whose tips stand on the blocks
  std::vector<Sign> signs;
  for (size_t i = 0; i < plates_.size(); ++i) {
    const Plate& plate = plates_[i];
    const BoardBlock& block = *main_->_blocks[i];
    const auto region = stage_->GetRegion(block.Id());
    const bool isSeen = region && region->activeInHierarchy(), isLabelled = isCovered(block);
    if (plate.object) plate.object->setActive(isSeen && plate.toll != 0 && !isLabelled);
    if (!isSeen) continue;
    const engine::Vec3 middle = region->worldPosition();
    const engine::Vec3 place = onScreen(middle + (isAlone ? besideOthers(middle) : frontCorner), *region);
    if (isLabelled) {
      engine::Object& label = *stage_->GetBlockAlert(block.Id())->CurAlert(TollLabels::slot);
      const engine::Vec3 moved = label.getOrAdd<ingame_block_alert_offset>().offset;
      signs.push_back({.region = region.get(),
                       .object = &label,
                       .usual = mount_->toWorld().inverse().point(label.find("bg")->worldPosition() - moved),
                       .half = {61, 18, 0},
                       .isLabel = true});
    } else {
      signs.push_back({.region = region.get(),
                       .object = plate.toll != 0 ? plate.object.get() : nullptr,
                       .usual = isAlone ? place : place - belowPins,
                       .half = engine::Vec3{41, 14, 0} * scale});
    }
  }
  makeWay(signs, scale);
  for (const Sign& sign : signs) show(sign, scale);
}

void TollPlates::show(const Sign& sign, float scale) const {
  if (sign.isLabel) {
    sign.object->getOrAdd<ingame_block_alert_offset>().offset =
        (sign.place - sign.usual) * mount_->worldScale().x;
  } else if (sign.object) {
    sign.object->setPosition(sign.place);
    sign.object->setScale({scale, scale, 1});
  }
  // By how much the toll is multiplied stands below it, on the board. At the back another toll is there, and so
  // it stands on the side of the board's middle.
  const auto factor = sign.region->findDeep("INGAME_EFFECT_MULTIPLE_PRICE");
  if (!factor || !factor->active()) return;
  const engine::Vec3 block = sign.region->worldPosition();
  const float aside = sign.half.x + 30 * scale;
  const engine::Vec3 place =
      sign.place + (block.y > 0 ? engine::Vec3{block.x > 0 ? -aside : aside, 0, 0}
                                : engine::Vec3{-12, -11, 0} * scale - engine::Vec3{0, sign.half.y, 0});
  const engine::Vec3 spot = widget::seenFrom(mount_->toWorld().point(place), *mount_, *factor);
  const engine::Vec3 local = factor->parent()->toWorld().inverse().point(spot);
  factor->setPosition({local.x, local.y, factor->position().z});
}
