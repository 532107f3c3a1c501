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
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/measure.h"
#include "widgets/sprite.h"

using engine::Vec2;
using engine::Vec3;

namespace {

const engine::ComponentClass<TollPlates> registered{"TollPlates"};
const MatchView<TollPlates> matchView{ViewOrder::tollPlates};

constexpr int aboveFrames = 10;  // of blocks that can be chosen

bool hasDecimal(const BoardBlock& block) {
  const double factor = shownTollFactor(block);
  return factor != std::trunc(factor);
}

constexpr float arrow = 10;  // before the factor

// By how much the toll has risen.
Vec3 halfOfFactor(const BoardBlock& block) {
  constexpr float edge = 2, letter = 14, point = 6, height = 16;
  const std::string text = text::format("x{0}", shownTollFactor(block));
  const float letters = letter * static_cast<float>(text.size()) - (hasDecimal(block) ? letter - point : 0);
  return {edge + (arrow + letters) / 2, height / 2, 0};
}

// From the middle of the factor to that of its digits, for which neither the arrow nor a decimal counts.
float besideDigits(const BoardBlock& block) {
  constexpr float decimal = 10;
  return arrow / 2 - (hasDecimal(block) ? decimal : 0);
}

Vec3 halfOf(const engine::Object& frame) {
  const auto widget = frame.get<widget::Widget>();
  return Vec3(static_cast<float>(widget->width()), static_cast<float>(widget->height())) * 0.5f;
}

}  // namespace

void TollPlates::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  main_->loaded.listen(*this, [this] {
    mount_ = stage_->_uiRoot ? stage_->_uiRoot->find("block_marks") : nullptr;
    room_ = mount_ ? mount_->inParents<SignRoom>() : nullptr;
    plates_.resize(main_->_blocks.size());
  });
}

void TollPlates::destroyed() {
  for (const Plate& plate : plates_)
    if (plate.object) plate.object->destroy();
}

// In each frame, since a city changes its owner some time after the message that says so.
void TollPlates::refresh() {
  TollLabels& labels = *object().get<TollLabels>();
  bool isAnyNew = false;
  for (size_t i = 0; i < plates_.size(); ++i) {
    const BoardBlock& block = *main_->_blocks[i];
    Plate& plate = plates_[i];
    const int64_t owner = block.Owner(), toll = main_->GetPlayer(owner) ? labels.tollOf(block) : 0;
    if (toll == plate.toll && owner == plate.owner) continue;
    plate.toll = toll;
    plate.owner = owner;
    if (toll != 0) write(plate);
    labels.refreshToll(block);
    isAnyNew = true;
  }
  if (isAnyNew) labels.redrawReach();
}

void TollPlates::write(Plate& plate) const {
  if (!plate.object) {
    plate.object = widget::addTemplate(*mount_, "Prefab/INGAME_BLOCK_TOLL_PLATE");
    if (!plate.object) return;
    widget::addDepth(*plate.object, aboveFrames);
  }
  util::GetComponent<widget::Sprite>(*plate.object, "plate/owner")
      ->setName("owner_" + colorNameOf(*stage_, plate.owner));
  const auto label = util::GetComponent<widget::Label>(*plate.object, "plate/toll");
  label->setText(text::shortAmount(plate.toll));
  constexpr float mark = 29, end = 7;  // before and behind the text
  const float width = mark + label->printedSize().x + end;
  util::GetComponent<widget::Sprite>(*plate.object, "plate/bg")->setWidth(static_cast<int>(width));
  plate.object->find("plate/owner")->setPosition({(mark - width) / 2, 0, 0});
}

// The larger label that stands in the plate's place.
engine::Ref<engine::Object> TollPlates::labelOf(const BoardBlock& block) const {
  const auto& shown = stage_->GetBlockAlert(block.Id())->CurAlert(TollLabels::slot);
  return shown && shown->active() && TollLabels::isLabel(*shown) ? shown : nullptr;
}

engine::Ref<engine::Object> TollPlates::turnsOf(const BoardBlock& block) const {
  const auto& shown = stage_->GetBlockAlert(block.Id())->CurAlert();
  return shown && shown->active() && TollLabels::isTurnCount(*shown) ? shown : nullptr;
}

engine::Ref<engine::Object> TollPlates::factorOf(const BoardBlock& block) const {
  const auto marker = stage_->GetBlockMultiplyTollAlert(block.Id());
  return marker && marker->object().active() ? engine::Ref<engine::Object>(marker->object()) : nullptr;
}

Vec3 TollPlates::onScreen(Vec3 spot, const engine::Object& from) const {
  return room_->toRoom(widget::seenFrom(spot, from, *mount_));
}

void TollPlates::keepFacesFree(float scale) const {
  constexpr Vec3 overFeet{0, 0.62f, 0}, half{26, 30, 0};
  for (const auto& player : main_->_players)
    if (const auto piece = stage_->GetIngameCharacter(player->PlayerID()); piece && piece->IsShown()) {
      const auto figure = piece->RenderObject()->find("main");  // a little to one side of its place
      const engine::Object& body = figure ? *figure : piece->object();
      room_->take(piece->object(), SignRank::face,
                  {onScreen(body.worldPosition() + overFeet, body), half * scale});
    }
}

void TollPlates::lateUpdate() {
  const auto& camera = stage_->_cameraControl ? stage_->_cameraControl->MainCamera() : nullptr;
  if (!camera || !room_) return;
  refresh();
  keepFacesFree(stage_->_cameraControl->zoom());
  for (size_t i = 0; i < plates_.size(); ++i) place(plates_[i], *main_->_blocks[i]);
}

void TollPlates::place(const Plate& plate, const BoardBlock& block) const {
  const auto region = stage_->GetRegion(block.Id());
  const bool isSeen = region && region->activeInHierarchy();
  if (plate.object) plate.object->setActive(isSeen && plate.toll != 0);
  if (!isSeen) return;
  const auto own = plate.toll != 0 ? plate.object : nullptr, label = labelOf(block), factor = factorOf(block),
             turns = turnsOf(block);
  const auto sign = label ? label : own ? own : factor ? factor : turns;
  if (!sign) return;

  // Halves of their sizes. The label, which says what has to be paid, stands alone.
  const float scale = scaleOnBoard(*region, *mount_);
  const Vec3 toll = label ? halfOf(*label->find("bg"))
                    : own ? halfOf(*own->find("plate/bg")) * scale
                          : Vec3(),
             raise = factor && !label ? halfOfFactor(block) * scale : Vec3(),
             time = turns && !label ? halfOf(*turns->find("bg")) * scale : Vec3(),
             rest{raise.x + time.x, std::max(raise.y, time.y), 0};
  if (own) keepTipFree(*own->find("tail"), tailOf(boxOf(*region, toll), *region, scale), scale);

  const Vec3 spot = region->worldPosition(), side{sideOf(spot), 0, 0};
  const bool isBehind = isBehindAnother(spot), hasTwoLines = isBehind || spot.y < 0 || isAtFarEnd(spot);
  const auto towardsRest = [&](Vec3 half) {
    return hasTwoLines ? Vec3{0, isBehind ? half.y : -half.y, 0} : side * half.x;
  };
  SignBox all = boxOf(*region, hasTwoLines ? Vec3{std::max(toll.x, rest.x), toll.y + rest.y, 0}
                                           : Vec3{toll.x + rest.x, std::max(toll.y, rest.y), 0});
  // It had better stand on its own block than on another.
  constexpr float aside = 96, away = 14, ontoBlock = 48;
  const Vec3 reach{aside, isBehind ? away : ontoBlock, isBehind ? ontoBlock : away};
  all.middle = all.middle + room_->settle(*sign, label ? SignRank::danger : SignRank::toll, all, reach);

  const Vec3 ofToll = all.middle - towardsRest(rest), ofRest = all.middle + towardsRest(toll);
  if (own) placePlate(*own, label, {ofToll, toll}, *region, scale);
  if (label) placeAlert(*label, ofToll);
  if (factor) {
    factor->find("main/number_sub")->setActive(!label);
    placeFactor(*factor, ofRest - side * time.x, besideDigits(block) * scale);
  }
  if (turns) {
    turns->find("main")->setActive(!label);
    turns->setScale({scale, scale, 1});
    placeAlert(*turns, ofRest + side * raise.x);
  }
}

// Where a label takes the plate's place, only the tail is shown.
void TollPlates::placePlate(engine::Object& plate, const engine::Ref<engine::Object>& label,
                            const SignBox& toll, const engine::Object& region, float scale) const {
  plate.setPosition(toll.middle);
  plate.setScale({scale, scale, 1});
  plate.find("plate")->setActive(!label);
  if (label) room_->take(plate, SignRank::toll, {toll.middle, {}});
  engine::Object& tail = *plate.find("tail");
  const auto& frame = label ? *label->find("bg") : *plate.find("plate/bg");
  tail.get<widget::Sprite>()->setName(frame.get<widget::Sprite>()->name() + "_tail");
  const Tail shown = tailOf(toll, region, scale);
  tail.setPosition((shown.tip - toll.middle) * (1 / scale));
  stretchTail(tail, (shown.root - toll.middle) * (1 / scale));
  constexpr Vec3 edge{5, 0, 0};
  const Vec3 way = shown.root - shown.tip, half = Vec3{std::abs(way.x), std::abs(way.y), 0} * 0.5f;
  room_->take(tail, SignRank::tail, {shown.tip + way * 0.5f, half + edge * scale});
}

// Towards which side the tolls of a block's street have room: before the streets in front, inside the ring behind it,
// and outside where another block is in front.
float TollPlates::sideOf(Vec3 place) const {
  return ((place.x > 0) == (place.y > 0)) == isBehindAnother(place) ? 1.0f : -1.0f;
}

// Each toll has a row of its own, which begins right below the front corner of its block, or beside its house's back.
SignBox TollPlates::boxOf(const engine::Object& region, Vec3 half) const {
  constexpr Vec3 belowCorner{-0.2f, -0.52f, 0}, besideBack{0.3f, 0.54f, 0};
  constexpr float gap = 1;
  const Vec3 place = region.worldPosition();
  const bool isBehind = isBehindAnother(place);
  const float side = sideOf(place);
  const Vec3 from = isBehind ? besideBack : belowCorner;
  const Vec3 start = onScreen(place + Vec3{from.x * side, from.y, 0}, region);
  if (isBehind) return {start + Vec3{side * half.x, half.y, 0}, half};
  float aside = half.x;
  // Beyond the middle of the ring are the tolls of the opposite street.
  if (place.y > 0) aside = std::min(aside, std::abs(start.x - onScreen({}, region).x) - half.x - gap);
  return {start + Vec3{side * aside, -half.y, 0}, half};
}

// Where the tolls of two opposite streets come close to each other.
bool TollPlates::isAtFarEnd(Vec3 place) { return place.y > 0 && std::abs(place.x) < 1; }

// Whether its front corner is the back of another block, whose house a toll would hide: so it is behind the side
// corners, and where a branch lies inside the ring.
bool TollPlates::isBehindAnother(Vec3 place) const {
  constexpr Vec3 next{0, -0.9f, 0};
  constexpr float near = 0.3f;
  return std::ranges::any_of(main_->_regionMap, [&](const auto& other) {
    return other && (Vec2(other->worldPosition()) - Vec2(place + next)).length() < near;
  });
}

// It ends on the block's ground, as near as it can to the toll.
TollPlates::Tail TollPlates::tailOf(const SignBox& toll, const engine::Object& region, float scale) const {
  constexpr Vec3 front{0, -0.26f, 0}, back{0.26f, 0.28f, 0}, side{0.42f, -0.03f, 0};
  const Vec3 place = region.worldPosition();
  const bool isBehind = isBehindAnother(place);
  const Vec3 nearest = onScreen(place + (isBehind ? Vec3{back.x * sideOf(place), back.y, 0} : front), region);
  const Vec3 edge = onScreen(place + side, region) - nearest;
  const auto inside = [&](float spot, float middle, float half, float hidden) {
    const float free = std::max(half - hidden * scale, 0.0f);
    return std::clamp(spot, middle - free, middle + free);
  };
  constexpr Vec3 hidden{18, 9, 0};  // of its wide end, below the toll
  const Vec3 root{inside(nearest.x, toll.middle.x, toll.half.x, hidden.x),
                  inside(nearest.y, toll.middle.y, toll.half.y, hidden.y), 0};
  if (isBehind) return {root, nearest};
  const float aside = std::clamp(root.x - nearest.x, -edge.x, edge.x);
  return {root, nearest + Vec3{aside, std::abs(aside) * edge.y / edge.x, 0}};
}

// For the place where the tail usually ends: one that followed the toll would push it on and on.
void TollPlates::keepTipFree(const engine::Object& tail, const Tail& usual, float scale) const {
  constexpr float seen = 5;
  const Vec3 middle = usual.tip + (usual.root - usual.tip).direction() * (seen * scale);
  room_->take(tail, SignRank::danger, {middle, Vec3{seen, seen, 0} * scale});
}

void TollPlates::placeAlert(engine::Object& alert, Vec3 place) const {
  auto& moved = alert.getOrAdd<ingame_block_alert_offset>();
  const Vec3 usual = room_->toRoom(alert.find("bg")->worldPosition() - moved.offset);
  moved.offset = (place - usual) * room_->object().worldScale().x;
}

void TollPlates::placeFactor(engine::Object& factor, Vec3 place, float aside) const {
  constexpr float beforeAllBlocks = -380;
  const Vec3 digits = room_->object().toWorld().point(place + Vec3{aside, 0, 0});
  const Vec3 spot = widget::seenFrom(digits, room_->object(), factor);
  factor.setWorldPosition({spot.x, spot.y, beforeAllBlocks});
}
