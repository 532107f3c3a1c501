// "content/sound/<path>.txt" become "<path>.ogg": "Sound/FX_Btn_Roll", "Sound_en/Voice_...". What scores
// share stands in "shared/", and "manners/" tells how each character says the phrases "Voice_Emotion_...".
#include <sstream>

#include "content/output.h"
#include "synth/synth.h"

namespace content {

namespace {

class Scores {
 public:
  explicit Scores(Output& output) : output_(output), code_(std::to_string(output.sumOfCode("tools/synth"))) {
    for (const fs::path& file : output.sources("sound/shared", ".txt")) shared_[file.stem()] = readText(file);
    for (const fs::path& file : output.sources("sound/manners", ".txt"))
      manners_[file.stem()] = readText(file);
  }

  void make(const fs::path& file) const {
    const fs::path path = file.lexically_relative(output_.source / "sound").replace_extension();
    if (path.begin()->string() == "shared" || path.begin()->string() == "manners") return;
    const std::string score = readText(file);
    make(file, path, score, "");
    if (!path.filename().string().starts_with("Voice_Emotion_")) return;
    for (const auto& [name, manner] : manners_) make(file, path.string() + '_' + name, score, manner);
  }

 private:
  void make(const fs::path& file, const fs::path& path, const std::string& score,
            const std::string& manner) const {
    // The voices speak no language, so they serve for Korean as well, unless that has a score of its own.
    std::vector<std::string> made{path.string() + ".ogg"};
    if (path.parent_path() == "Sound_en" &&
        !fs::exists(output_.source / "sound/Sound_local" / file.filename()))
      made.push_back("Sound_local/" + path.filename().string() + ".ogg");
    const auto shared = [&](std::string_view name) {
      const auto found = shared_.find(name);
      const std::string text = found == shared_.end() ? "" : found->second;
      // A manner comes after the instruments, because it changes some of their settings.
      return name == "instruments" ? text + '\n' + manner : text;
    };
    output_.make(made, code_ + shared("instruments") + withShared(score), [&] {
      const std::string sound = synth::vorbisFile(synth::playScore(score, output_.shortName(file), shared));
      for (const std::string& one : made) output_.write(one, sound);
    });
  }

  std::string withShared(const std::string& score) const {
    std::string all = score;
    std::istringstream lines(score);
    for (std::string line, first, name; std::getline(lines, line);) {
      std::istringstream words(line);
      if (!(words >> first >> name) || first != "with") continue;
      if (const auto found = shared_.find(name); found != shared_.end()) all += found->second;
    }
    return all;
  }

  Output& output_;
  const std::string code_;
  std::map<std::string, std::string, std::less<>> shared_, manners_;
};

}  // namespace

void makeSounds(Output& output) {
  const Scores scores(output);
  forEachAtOnce(output.sources("sound", ".txt"), [&](const fs::path& file) { scores.make(file); });
}

}  // namespace content
