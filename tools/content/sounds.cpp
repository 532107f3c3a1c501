// "content/sound/<path>.txt" become "<path>.wav": "Sound/FX_Btn_Roll", "Sound_en/Voice_...".
#include "content/output.h"
#include "content/synth.h"

namespace content {

void makeSounds(Output& output) {
  for (const fs::path& file : output.sources("sound", ".txt")) {
    const std::string score = readText(file);
    const std::string made =
        file.lexically_relative(output.source / "sound").replace_extension(".wav").generic_string();
    output.make({made}, "1" + score,
                [&] { output.write(made, wavFile(playScore(score, output.shortName(file)))); });
  }
}

}  // namespace content
