// "content/sound/<path>.txt" become "<path>.wav": "Sound/FX_Btn_Roll", "Sound_en/Voice_...".
#include "content/output.h"
#include "content/synth.h"

namespace content {

void makeSounds(Output& output) {
  forEachAtOnce(output.sources("sound", ".txt"), [&](const fs::path& file) {
    const std::string score = readText(file);
    const fs::path path = file.lexically_relative(output.source / "sound");
    std::vector<fs::path> paths{path};
    // The voices are tunes without words, so they serve for Korean as well, unless that has its own.
    const fs::path korean = "Sound_local" / path.filename();
    if (path.parent_path() == "Sound_en" && !fs::exists(output.source / "sound" / korean))
      paths.push_back(korean);
    for (fs::path& one : paths) {
      const std::string made = one.replace_extension(".wav").generic_string();
      output.make({made}, "1" + score,
                  [&] { output.write(made, wavFile(playScore(score, output.shortName(file)))); });
    }
  });
}

}  // namespace content
