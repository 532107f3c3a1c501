// Nothing in the game uses this: take Object::instantiate.
//
// Objects that are used again in place of being made anew, by their component T. A derived class says how one
// is made.
#pragma once

#include "engine/object.h"

namespace engine {

template <class T>
class ObjectPool {
 public:
  virtual ~ObjectPool() = default;

  // Shown; none when none can be made.
  Ref<T> rent() {
    while (!free_.empty()) {
      const Ref<T> one = free_.back();
      free_.pop_back();
      if (!one) continue;  // destroyed meanwhile
      one->object().setActive(true);
      return one;
    }
    const Ref<T> made = createInstance();
    if (made) made->object().setActive(true);
    return made;
  }
  // Hidden until the next rent.
  void giveBack(const Ref<T>& one) {
    if (!one || std::find(free_.begin(), free_.end(), one) != free_.end()) return;
    one->object().setActive(false);
    free_.push_back(one);
  }
  size_t count() const { return free_.size(); }
  // Makes them ahead, so many a frame, until `count` lie ready.
  Routine preload(size_t count, size_t perFrame) {
    while (free_.size() < count) {
      for (size_t i = 0; i < perFrame && free_.size() < count; ++i) {
        const Ref<T> made = createInstance();
        if (!made) co_return;
        giveBack(made);
      }
      co_await nextFrame();
    }
  }
  void clear() {
    for (const Ref<T>& one : std::exchange(free_, {}))
      if (one) one->object().destroy();
  }

 protected:
  virtual Ref<T> createInstance() = 0;

 private:
  std::vector<Ref<T>> free_;
};

}  // namespace engine
