// Still pictures of moving things, for those who draw: numbered images of clips, one folder a clip.
#pragma once

#include "engine/clip.h"
#include "engine/draw.h"

// "screen_shot/screen_700x900_2024-02-29_12-00-00.png"
std::string ScreenShotName(std::string_view output_path, int width, int height);

class ExportAnimationScreenShot : public engine::Component {
 public:
  struct AnimationData {
    std::string animation_clip;
    float start_time = 0, end_time = 0, frame_time = 0.01f;
    void fields(engine::FieldVisitor& f);
  };

  engine::Ref<engine::Camera> screen_shot_camera;
  engine::Ref<engine::ClipPlayer> play_animation_object;
  std::vector<AnimationData> animation_data;
  std::string output_path = "screen_shot";
  int resWidth = 700, resHeight = 900;

  void fields(engine::FieldVisitor& f) override;
  void started() override;

 private:
  engine::Routine exportAll();
};
