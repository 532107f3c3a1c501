// The slots ("frames/collection_slot") that show what a Picker holds.
//
//   MaterialSlots slots{this, "slot_{1..6}"};
//   slots.onTap([this](size_t i) { materials.remove(materials.items()[i]); });
//   materials.changed = [this] {
//     slots.show(materials.size(), [this](size_t i, engine::Object& place) { showIcon(place, i); });
//   };
#pragma once

#include "items/icons/item_parts.h"

class MaterialSlots {
 public:
  MaterialSlots(engine::Component* owner, std::string_view pattern) : owner_(owner), slots_(owner, pattern) {}

  void onTap(std::function<void(size_t index)> takeOut);  // of a slot that is filled
  // The first `count` are filled; one that was empty pops.
  void show(size_t count, const std::function<void(size_t index, engine::Object& place)>& fill);
  void consume();  // the filled ones flash and shrink away within 0.5 seconds
  size_t size() const { return slots_.size(); }

 private:
  engine::Component* owner_;
  BoundList<engine::Object> slots_;
  size_t filled_ = 0;
};
