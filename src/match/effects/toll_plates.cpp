#include "match/effects/toll_plates.h"

#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/camera_control.h"
#include "match/core/match_views.h"
#include "match/effects/toll_labels.h"
#include "match/pieces/alert_component.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/ingame_character.h"
#include "text/format.h"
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
// How far a toll may move. The back streets have the room inside of the ring.
constexpr engine::Vec3 besideBlock{44, 26, 26}, intoRing{96, 26, 26};

// At both sides of the ring, the blocks of the back have others before their front corner. There the plates
// stand on the edge that looks into the ring.
engine::Vec3 besideOthers(engine::Vec3 block) {
  constexpr float free = 2.5f, share = 0.31f, slope = 0.6f;
  const float aside = block.y > 0 ? share * std::max(std::abs(block.x) - free, 0.0f) : 0;
  return frontCorner + engine::Vec3{block.x > 0 ? -aside : aside, slope * aside, 0};
}

bool hasDecimal(const BoardBlock& block) {
  const double factor = shownTollFactor(block);
  return factor != std::trunc(factor);
}

// By how much a toll is multiplied stands beside it, on the side away from the next toll. At the upper corner that
// is the first one of the other street.
float sideOfFactor(engine::Vec3 block) {
  constexpr float firstOfStreet = 1.4f;
  const bool isAtTop = block.y > 0 && std::abs(block.x) < firstOfStreet;
  return (block.x > 0) == (block.y > 0 && !isAtTop) ? -1.0f : 1.0f;
}

float halfOfFactor(const BoardBlock& block) {
  constexpr float edge = 3, letter = 14, point = 6;
  const std::string text = text::format("x{0}", shownTollFactor(block));
  return edge + (letter * static_cast<float>(text.size()) - (hasDecimal(block) ? letter - point : 0)) / 2;
}

}  // namespace

void TollPlates::created() {
  main_ = object().get<ingame_main>();
  stage_ = object().get<MatchStage>();
  main_->loaded.listen(*this, [this] {
    mount_ = stage_->_uiRoot ? stage_->_uiRoot->find("block_marks") : nullptr;
    room_ = mount_ ? mount_->inParents<SignRoom>() : nullptr;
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
  return shown && shown->active() && TollLabels::isLabel(*shown);
}

engine::Vec3 TollPlates::onScreen(engine::Vec3 spot, const engine::Object& from) const {
  return room_->toRoom(widget::seenFrom(spot, from, *mount_));
}

void TollPlates::keepFacesFree(float scale) const {
  constexpr engine::Vec3 overFeet{0, 0.62f, 0}, half{32, 32, 0};
  for (const auto& player : main_->_players)
    if (const auto piece = stage_->GetIngameCharacter(player->PlayerID()); piece && piece->IsShown()) {
      const engine::Object& body = piece->object();
      room_->take(body, SignRank::face, {onScreen(body.worldPosition() + overFeet, body), half * scale});
    }
}

// From the upper half of a block down to the toll at its front corner.
std::vector<SignBox> TollPlates::grounds() const {
  constexpr engine::Vec3 middle{0, -0.25f, 0}, corner{0.37f, 0.25f, 0};
  std::vector<SignBox> found;
  for (const auto& block : main_->_blocks) {
    const auto region = stage_->GetRegion(block->Id());
    SignBox& ground = found.emplace_back();
    if (!region) continue;
    ground.middle = onScreen(region->worldPosition() + middle, *region);
    ground.half = onScreen(region->worldPosition() + corner, *region) - ground.middle;
  }
  return found;
}

// The plates grow as the camera comes closer.
void TollPlates::lateUpdate() {
  const auto& camera = stage_->_cameraControl ? stage_->_cameraControl->MainCamera() : nullptr;
  if (!camera || !room_) return;
  const float scale = stage_->_cameraControl->zoom();
  const bool isAlone = !object().get<TollLabels>()->areSignsSeen();  // these need the room
  constexpr engine::Vec3 belowPins{0, 9, 0};                         // whose tips stand on the blocks
  keepFacesFree(scale);
  const std::vector<SignBox> all = grounds();
  for (size_t i = 0; i < plates_.size(); ++i) {
    const Plate& plate = plates_[i];
    const BoardBlock& block = *main_->_blocks[i];
    const auto region = stage_->GetRegion(block.Id());
    const bool isSeen = region && region->activeInHierarchy(), isLabelled = isCovered(block);
    if (plate.object) plate.object->setActive(isSeen && plate.toll != 0 && !isLabelled);
    if (!isSeen) continue;
    const auto factor = factorOf(block);
    if (plate.toll == 0 && !isLabelled && !factor) continue;
    const engine::Vec3 middle = region->worldPosition();
    Site site{all, (middle.y > 0 ? intoRing : besideBlock) * scale, {}};
    site.foreign.erase(site.foreign.begin() + static_cast<std::ptrdiff_t>(i));
    if (factor) site.factor.x = halfOfFactor(block) * sideOfFactor(middle) * scale;
    SignBox toll{onScreen(middle + besideOthers(middle), *region), engine::Vec3{41, 14, 0} * scale};
    if (isLabelled) {
      const engine::Vec3 aside = toll.middle - onScreen(middle + frontCorner, *region);
      toll = placeLabel(*stage_->GetBlockAlert(block.Id())->CurAlert(TollLabels::slot), aside, site);
    } else if (plate.toll != 0 && plate.object) {
      if (!isAlone) toll.middle = toll.middle - belowPins;
      toll.middle = toll.middle + settle(*plate.object, SignRank::toll, toll, site);
      plate.object->setPosition(toll.middle);
      plate.object->setScale({scale, scale, 1});
    }
    if (factor) placeFactor(*factor, toll, site.factor, hasDecimal(block) ? scale : 0);
  }
}

// A toll and its factor look for room together. The toll is multiplied already, so it may cover the factor.
engine::Vec3 TollPlates::settle(const engine::Object& sign, SignRank rank, const SignBox& toll,
                                Site& site) const {
  const auto both = [&] {
    return SignBox{toll.middle + site.factor, toll.half + engine::Vec3{std::abs(site.factor.x), 0, 0}};
  };
  constexpr float worthMoving = 400;
  const auto costOf = [&](const SignBox& box) {
    return room_->costOf(sign, rank, box, site.reach, site.foreign);
  };
  if (site.factor.x != 0) {
    const float most = costOf(toll) + worthMoving;
    if (costOf(both()) > most) site.factor = site.factor * -1;
    if (costOf(both()) > most) site.factor = {};
  }
  return room_->settle(sign, rank, both(), site.reach, site.foreign);
}

SignBox TollPlates::placeLabel(engine::Object& label, engine::Vec3 aside, Site& site) const {
  auto& moved = label.getOrAdd<ingame_block_alert_offset>();
  const engine::Vec3 usual = room_->toRoom(label.find("bg")->worldPosition() - moved.offset), half{61, 18, 0};
  const engine::Vec3 shift = aside + settle(label, SignRank::danger, {usual + aside, half}, site);
  moved.offset = shift * room_->object().worldScale().x;
  return {usual + shift, half};
}

engine::Ref<engine::Object> TollPlates::factorOf(const BoardBlock& block) const {
  const auto marker = stage_->GetBlockMultiplyTollAlert(block.Id());
  return marker && marker->object().active() ? engine::Ref<engine::Object>(marker->object()) : nullptr;
}

void TollPlates::placeFactor(engine::Object& factor, const SignBox& toll, engine::Vec3 half,
                             float decimals) const {
  constexpr float beforeAllBlocks = -380, decimal = 10;  // which does not count for the middle of the digits
  const float side = half.x == 0 ? 0 : half.x + std::copysign(toll.half.x, half.x);
  const engine::Vec3 beside{side - decimal * decimals, 0, 0};
  const engine::Vec3 spot =
      widget::seenFrom(room_->object().toWorld().point(toll.middle + beside), room_->object(), factor);
  factor.setWorldPosition({spot.x, spot.y, beforeAllBlocks});
}
