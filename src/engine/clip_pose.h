// What a clip moves, looked up once below an object.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"

namespace engine {

class ClipPose {
 public:
  ClipPose(ClipPtr clip, Object& root);
  void apply(float time) const;

 private:
  struct Moved {
    Ref<Object> object;
    std::vector<const Clip::Track*> place;
    std::vector<std::pair<Ref<Component>, std::vector<const Clip::Track*>>> components;
  };
  ClipPtr clip_;
  std::vector<Moved> moved_;
};

}  // namespace engine
