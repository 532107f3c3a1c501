/*
 * Poses an object at successive times of its clips and writes the results as numbered PNG files; a
 * separate function names screenshots by size and local time. Once started, the component runs a
 * routine that points its camera at a texture of the set size, then poses, waits for the frame to
 * end and saves. A clip the player lacks is skipped, and a failed write is logged without ending
 * the export.
 */
#include "devtools/animation_pictures.h"

#include <cstdio>

#include "core/time_manager.h"
#include "engine/files.h"
#include "engine/log.h"

namespace {

const engine::ComponentClass<ExportAnimationScreenShot> registered{"ExportAnimationScreenShot"};

std::string pictureName(std::string_view folder, int width, int height, std::string_view ending) {
  return std::string(folder) + "/screen_" + std::to_string(width) + "x" + std::to_string(height) + "_" +
         std::string(ending) + ".png";
}

}  // namespace

std::string ScreenShotName(std::string_view output_path, int width, int height) {
  const CalendarTime now = TimeManager::ToLocalTime(std::time(nullptr));
  char time[64];
  // Zero-padding from year to second makes names of one size sort by time. Dashes stand between
  // the hours, minutes and seconds because Windows allows no colon in file names.
  std::snprintf(time, sizeof time, "%04d-%02d-%02d_%02d-%02d-%02d", now.year, now.month, now.day, now.hour,
                now.minute, now.second);
  return pictureName(output_path, width, height, time);
}

void ExportAnimationScreenShot::AnimationData::fields(engine::FieldVisitor& f) {
  f("animation_clip", animation_clip);
  f("start_time", start_time);
  f("end_time", end_time);
  f("frame_time", frame_time);
}

void ExportAnimationScreenShot::fields(engine::FieldVisitor& f) {
  f("screen_shot_camera", screen_shot_camera);
  f("play_animation_object", play_animation_object);
  f("animation_data", animation_data);
  f("output_path", output_path);
  f("resWidth", resWidth);
  f("resHeight", resHeight);
}

void ExportAnimationScreenShot::started() { start(exportAll()); }

engine::Routine ExportAnimationScreenShot::exportAll() {
  screen_shot_camera->target = engine::Texture::target(resWidth, resHeight);
  // The loop runs over a copy, as the routine is suspended between pictures and a change to the
  // member meanwhile would invalidate the iteration.
  for (const AnimationData& data : std::vector(animation_data)) {
    const auto clip = play_animation_object->state(data.animation_clip);
    if (!clip) continue;
    // The end is cut to the clip's length. The step is at least 0.001, since with a step of 0 the
    // loop below would not advance.
    const float end = std::min(data.end_time, clip->length()), step = std::max(data.frame_time, 0.001f);
    // Times come from the index instead of a running sum, so rounding errors do not pile up. The
    // end is included: 0 to 1 by 0.25 gives five pictures, numbered 0 to 4.
    for (int i = 0; data.start_time + i * step <= end; ++i) {
      play_animation_object->sample(data.animation_clip, data.start_time + i * step);
      // The new pose has to be drawn before the texture is read, or the picture would show the
      // previous one.
      co_await engine::endOfFrame();
      const std::string file =
          pictureName(output_path + "/" + data.animation_clip, resWidth, resHeight, std::to_string(i));
      std::string problem;
      if (!engine::files::write(file, screen_shot_camera->target->picture().encodePng(), &problem))
        engine::logErrorOnce(file + ": " + problem);
      co_await engine::nextFrame();
    }
  }
  engine::logWarning("Took screenshot Finish");
}
