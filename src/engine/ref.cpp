#include "engine/ref.h"

#include <vector>

#include "engine/demangle.h"

namespace engine {

namespace {
// Never shrinks and never dies: handles in static objects may outlive everything else.
struct Slots {
  std::vector<uint32_t> generations{0};
  std::vector<uint32_t> free;
};
Slots& slots() {
  static Slots& all = *new Slots;
  return all;
}
}  // namespace

Referable::Referable() {
  Slots& all = slots();
  if (all.free.empty()) {
    slot_ = all.generations.size();
    all.generations.push_back(1);
    RefBase::generations_ = all.generations.data();
  } else {
    slot_ = all.free.back();
    all.free.pop_back();
  }
}

void Referable::expire() {
  if (slot_ == 0) return;
  Slots& all = slots();
  ++all.generations[slot_];
  all.free.push_back(slot_);
  slot_ = 0;
}

Referable::~Referable() { expire(); }

RefBase::RefBase(const Referable* target) {
  if (target == nullptr || target->slot_ == 0) return;
  slot_ = target->slot_;
  generation_ = generations_[slot_];
}

void RefBase::none(const char* type) { throw NoneError("none reference used: " + demangled(type)); }

}  // namespace engine
