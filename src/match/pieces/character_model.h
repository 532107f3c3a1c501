// Parts of solid character models: which idle clip comes next, and the faces that their clips ask for.
#pragma once

#include <map>

#include "engine/component.h"
#include "engine/event.h"
#include "engine/object.h"

// Beside the clips of a model, on "main_3d".
class CharacterIdleAnimationSelector : public engine::Component {
 public:
  // Each call answers the next one: "idle" and the other idle clips by turns, from a random start.
  std::string GetRandomIdleAnimation();

 private:
  std::vector<std::string> listIdleAnimationName_;
  size_t next_ = 0;
};

struct CharacterFaceUVTrigger : engine::Component {
  engine::Event<std::string> eventFaceSelector;
  void FaceSelector(std::string face_name) { eventFaceSelector(face_name); }  // for clips
};

// On the part of the model that shows the face: moves its texture.
class CharacterFaceUVSelector : public engine::Component {
 public:
  struct FaceUVData {
    std::string _face_name;
    float _uv_offset_x = 0, _uv_offset_y = 0;
    void fields(engine::FieldVisitor& f);
  };
  std::vector<FaceUVData> Face_List;

  void FaceSelector(std::string face_name);

  void started() override;
  void fields(engine::FieldVisitor& f) override { f("Face_List", Face_List); }
};
