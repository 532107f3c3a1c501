#include "collection/shared/material_slots.h"

#include "engine/clip.h"
#include "ui/find.h"

namespace {

void play(engine::Object& slot, std::string_view clip) {
  if (const auto player = slot.get<engine::ClipPlayer>(); player && slot.activeInHierarchy())
    player->play(clip);
}

}  // namespace

void MaterialSlots::onTap(std::function<void(size_t)> takeOut) {
  for (size_t i = 0; i < size(); ++i)
    items::onTap(*slots_[i], *owner_, [=, this] {
      if (i < filled_) takeOut(i);
    });
}

void MaterialSlots::show(size_t count, const std::function<void(size_t, engine::Object&)>& fill) {
  for (size_t i = 0; i < size(); ++i) {
    const auto item = util::Find(*slots_[i], "item"), place = util::Find(*slots_[i], "item/PI_ICON");
    if (!item || !place) continue;
    item->setActive(i < count);
    item->setScale({1, 1, 1});
    if (i >= count) continue;
    fill(i, *place);
    if (i >= filled_) play(*slots_[i], "fill");
  }
  filled_ = std::min(count, size());
}

void MaterialSlots::consume() {
  for (size_t i = 0; i < filled_; ++i) play(*slots_[i], "consume");
  filled_ = 0;
}
