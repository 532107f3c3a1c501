/*
 * Draws the pieces of the stairs: pools of ready objects, blocks with their looks, clouds, and the
 * running colours of a fever. Blocks and clouds ask GetEnvironment which part of the day belongs
 * to their height and switch their pictures by it. SetBlock gives a block its place together with
 * the item and decoration it carries. SetFever covers the normal looks with the fever block, and
 * SetCover brings one of them back.
 */
#include "modes/minigames/stairs/board_pieces.h"

#include <cmath>

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/world.h"
#include "text/format.h"
#include "ui/find.h"

namespace stairs {

namespace {

void show(const Object& parent, std::string_view path, bool on) {
  if (const auto object = util::Find(parent, path)) object->setActive(on);
}

}  // namespace

void playAnew(const Ref<engine::ClipPlayer>& player, std::string_view clip) {
  if (player) player->replay(clip);
}

float smooth(float part) {
  // Clamped, so callers may pass a time that has run past its end. A part of 0.25 gives about
  // 0.156, and 0.5 gives 0.5.
  part = engine::clamp01(part);
  return part * part * (3 - 2 * part);
}

// The power makes the result independent of the frame rate. Where smooth(part) is 0.5, one frame
// of 1/60 second leaves 0.5; two of 1/120 leave 0.707 each, which is 0.5 again.
float wayLeft(float part, float frameSeconds) { return std::pow(1 - smooth(part), frameSeconds * 60); }

// --- pools

void Pool::fill(int32_t count, std::string_view path, Object& parent) {
  // An object that can't be made is left out, so the pool may hold fewer than count.
  for (int32_t i = 0; i < count; ++i)
    if (const auto made = engine::assets::instantiate(path, &parent)) {
      made->setActive(false);
      all.push_back(made);
    }
}

Ref<Object> Pool::pop(std::string_view lack) const {
  // Being hidden is the only mark of a free object: whoever took one gives it back by hiding it.
  for (const Ref<Object>& one : all)
    if (one && !one->active()) {
      one->setActive(true);
      return one;
    }
  engine::log(lack);
  return nullptr;
}

void Pool::hide() const {
  for (const Ref<Object>& one : all)
    if (one) one->setActive(false);
}

// --- a block

MinigameBlock::BlockDetail::BlockDetail(Object& look) : object_(look) {
  rendShadow_ = util::GetComponent<engine::SpriteRenderer>(look, "night_block");
  goLight_ = util::Find(look, "night_block/night_block_light");
  const auto arrow = [&](std::string_view path) {
    const auto object = look.find(path);
    // A look without this arrow keeps empty references, which SetActive skips.
    return Arrow{object, object ? util::GetComponent<engine::SpriteRenderer>(*object, "night") : nullptr};
  };
  left_ = arrow("picto/day_left");
  right_ = arrow("picto/day_right");
}

void MinigameBlock::BlockDetail::SetActive(DIRECTION direction, bool flag, float distance) const {
  object_->setActive(flag);
  if (!rendShadow_ || !goLight_) return;
  // A look that is being hidden counts as DAY, so its shade and light go off with it, whatever the
  // distance.
  const ENVIROMENT part = flag ? GetEnvironment(distance) : ENVIROMENT::DAY;
  const bool isDark = part != ENVIROMENT::NONE && part != ENVIROMENT::DAY;
  engine::Color shade = rendShadow_->color;
  if (part == ENVIROMENT::NIGHT) {
    shade.b = 1;
    shade.a = 1;
  }
  if (part == ENVIROMENT::EVENING) {
    constexpr float quarter = dayLength / 4;
    const float time = std::fmod(distance, dayLength);
    // The shade deepens with the height: at 1.25 quarters of the day it is 0.75, and it is full
    // from 1.5 quarters on.
    shade.a = engine::clamp01(time / quarter - 0.5f);  // half dark when the evening begins
  }
  // Dawn still counts as dark below, so the shade stays active but is fully transparent.
  if (part == ENVIROMENT::DAWN) shade.a = 0;
  rendShadow_->object().setActive(isDark);
  goLight_->setActive(part == ENVIROMENT::NIGHT);
  if (isDark) rendShadow_->color = shade;
  for (const auto& [arrow, way] : {std::pair(left_, DIRECTION::LEFT), std::pair(right_, DIRECTION::RIGHT)}) {
    if (!arrow.object) continue;
    arrow.object->setActive(direction == way);
    if (!arrow.shadow) continue;
    arrow.shadow->object().setActive(isDark && direction == way);
    if (isDark) arrow.shadow->color = shade;
  }
}

MinigameBlock::MinigameBlock(Object& object) : object_(object) {
  // SetCover picks a look by its index in this list, so the template needs all four, in the order
  // of BLOCK_TYPE.
  for (int look = NORMAL1; look < COUNT; ++look)
    if (const auto found = util::Find(object, text::format("block_ani/block_{0}", look + 1)))
      blockDetailList_.emplace_back(*found);
  feverBlock_ = util::Find(object, "block_ani/block_6");
}

void MinigameBlock::SetBlock(const Place& place) {
  if (place_.decoration) place_.decoration->setActive(false);  // free again
  place_ = place;
  const float height = place.position.y;
  object_->setPosition({place.position.x, height, height});  // the higher ones lie behind
  feverBlock_->setActive(false);
  SetCover();
  // The item becomes a child of the block and moves with it. Its small negative z puts it just in
  // front.
  if (place_.item) {
    place_.item->setParent(&*object_, false);
    place_.item->setPosition({0, 0, -0.1f});
    place_.item->setScale({1, 1, 1});
  }

  const ENVIROMENT part = GetEnvironment(height);
  using enum ENVIROMENT;
  // A fog of 0 hides both.
  for (const int32_t fog : {1, 2}) {
    const auto object = util::Find(*object_, text::format("random_fog_{0}", fog));
    if (!object) continue;
    object->setActive(place.fog == fog);
    show(*object, "fog_day", part == DAY || part == EVENING);
    show(*object, "fog_night", part == NIGHT || part == DAWN);
  }
  if (!place_.decoration) return;
  const auto pivot =
      util::Find(*object_, text::format("random_block/pivot_{0}", engine::random::range(1, 7)));
  if (pivot) place_.decoration->setParent(&*pivot, false);
  place_.decoration->setPosition({});
  place_.decoration->setScale({1, 1, 1});
  show(*place_.decoration, "day", part == DAY);
  show(*place_.decoration, "middle", part == EVENING || part == DAWN);
  show(*place_.decoration, "night", part == NIGHT);
}

// A step that isn't a turn draws its look at random on each call, so it may look different after a
// fever.
void MinigameBlock::SetCover() {
  const float height = place_.position.y;
  const size_t shown = place_.isTurn ? size_t(TURN) : size_t(engine::random::range(NORMAL1, TURN));
  for (size_t look = 0; look < blockDetailList_.size(); ++look)
    blockDetailList_[look].SetActive(place_.direction, look == shown, height);
}

void MinigameBlock::SetFever(bool flag) {
  feverBlock_->setActive(flag);
  if (const auto colors = util::GetComponent<MinigameFeverColor>(*feverBlock_, "block_fever"))
    colors->SetFever(flag);
  // The distance of 0 has no effect here, since hidden looks don't use it.
  if (flag)
    for (const BlockDetail& look : blockDetailList_) look.SetActive(place_.direction, false, 0);
  else
    SetCover();
  PlayAnimation("lobby_minigame_block_change");
}

// --- a cloud

void MinigameCloud::SetCloud(float distance, const MinigameBlock* currentBlock) const {
  // The distance is subtracted: with -100 the cloud gets a height from 107.5 to 130. Sideways it
  // lies within 20 of the current block, or of 0 when there is none.
  const float y = engine::random::range(CloudSize.y / 4, CloudSize.y);
  const float x = engine::random::range(-CloudSize.x, CloudSize.x) +
                  (currentBlock ? currentBlock->object().position().x : 0);
  const float height = y - distance;
  const ENVIROMENT part = GetEnvironment(height);
  const bool isBright = part == ENVIROMENT::DAY || part == ENVIROMENT::DAWN;
  show(*object_, "move/cloud_day", isBright);
  show(*object_, "move/cloud_night", !isBright);
  object_->setPosition({x, height, -1});
  if (const auto move = util::Find(*object_, "move")) move->setPosition({});
  playAnew(object_->get<engine::ClipPlayer>(),
           text::format("lobby_minigame_cloud{0}", engine::random::range(1, 4)));
}

}  // namespace stairs

// --- a fever's colours

namespace {
const engine::ComponentClass<MinigameFeverColor> registered{"MinigameFeverColor"};
}  // namespace

// A random start keeps neighbouring blocks from changing colour in step.
void MinigameFeverColor::enabled() { elapsed_ = engine::random::range(0.0f, second_); }

// The round has six segments; in each, one channel moves while the other two stay at 0 or 1. A
// part of 0.25 is 1.5 sixths, halfway through segment 1, and gives {0.5, 1, 0}.
engine::Color MinigameFeverColor::colorAt(float part) {
  const float sixth = engine::clamp01(part) * 6;
  // A part of 1 would give segment 6, past the end of the table. Held at 5 it gives {1, 0, 0}, the
  // same colour as a part of 0, so the round closes.
  const int segment = std::min(int(sixth), 5);
  const float up = stairs::smooth(sixth - float(segment)), down = 1 - up;
  const engine::Color colors[] = {{1, up, 0},   {down, 1, 0}, {0, 1, up},
                                  {0, down, 1}, {up, 0, 1},   {1, 0, down}};
  return colors[segment];
}

void MinigameFeverColor::update() {
  elapsed_ += engine::World::current().time.frame;
  // The next round also begins at a random point, not at the first colour.
  if (elapsed_ >= second_) elapsed_ = engine::random::range(0.0f, second_);
  if (const auto picture = object().get<engine::SpriteRenderer>())
    picture->color = colorAt(elapsed_ / second_);
}
