// What a clip moves, looked up once below an object.
#pragma once

#include "engine/clip.h"
#include "engine/object.h"

namespace engine {

class ClipPose {
 public:
  ClipPose(ClipPtr clip, Object& root);
  void apply(float time) const;
  // What the clip would move but is not there.
  const std::vector<std::string>& missing() const { return missing_; }

 private:
  struct Moved {
    Ref<Object> object;
    std::vector<const Clip::Track*> place;
    std::vector<std::pair<Ref<Component>, std::vector<const Clip::Track*>>> components;
  };
  ClipPtr clip_;
  std::vector<Moved> moved_;
  std::vector<std::string> missing_;
};

}  // namespace engine
