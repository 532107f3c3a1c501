// "content/sound/<path>.txt" become "<path>.ogg": "Sound/FX_Btn_Roll", "Sound_en/Voice_...". What scores
// share stands in "shared/", and "manners/" tells how each character says the phrases "Voice_Emotion_...".
//
// "<path>.wav" and "<path>.ogg" are recordings as a composer hands them in. Where a score makes "<path>" too, they
// take its place, and it only tells level, loop and bar. An .ogg reaches players as it is.
#include <sstream>

#include "content/output.h"
#include "engine/decode_sound.h"
#include "engine/sound.h"
#include "synth/score.h"

namespace content {

namespace {

struct Piece {
  std::string name;  // of its file
  std::string score, manner;
  std::optional<std::string> file = {};  // the recording that takes the score's place
};

// The levels of recordings that have no score.
std::string usualScore(const std::string& name) {
  return name.starts_with("BGM_") ? "level music" : name.starts_with("Voice_") ? "level voice" : "";
}

synth::Recording decoded(const Piece& piece) {
  std::string problem;
  const std::span file(reinterpret_cast<const uint8_t*>(piece.file->data()), piece.file->size());
  const std::vector<int16_t> samples = engine::decodeSound(file, engine::gameSounds, &problem);
  if (samples.empty() && problem.empty()) problem = "there is no sound in it";
  if (!problem.empty()) throw Problem(piece.name + ": " + problem);
  synth::Recording recording;
  for (size_t i = 0; i < samples.size(); i += 2) {
    recording.left.push_back(static_cast<float>(samples[i]) / 32768);
    recording.right.push_back(static_cast<float>(samples[i + 1]) / 32768);
  }
  return recording;
}

// What players would miss in a recording that is left as it is.
void check(const Piece& piece, const synth::Recording& fitted, float louder) {
  constexpr float unheard = 3;
  const float decibels = 20 * std::log10(louder);
  if (std::abs(decibels) > unheard)
    throw Problem(piece.name + ": " + std::to_string(std::lround(std::abs(decibels))) + " dB too " +
                  (decibels < 0 ? "loud" : "quiet") + "; a .wav is brought to its level");
  const engine::Sound sound{{}, engine::FileBytes({piece.file->begin(), piece.file->end()}), {}};
  for (const auto& [tag, value] : fitted.comments)
    if ((tag == "BAR" || value == "reward") && sound.comment(tag).empty())
      throw Problem(piece.name + ": it lacks the tag " + tag + '=' + value + "; a .wav is given it");
}

class Scores {
 public:
  explicit Scores(Output& output) : output_(output), code_(std::to_string(output.sumOfCode("tools/synth"))) {
    for (const fs::path& file : output.sources("sound/shared", ".txt")) shared_[file.stem()] = readText(file);
    for (const fs::path& file : output.sources("sound/manners", ".txt"))
      manners_[file.stem()] = readText(file);
    for (const fs::path& file : output.sources("sound", ".txt")) addScore(file);
    for (const char* extension : {".wav", ".ogg"})
      for (const fs::path& file : output.sources("sound", extension)) addRecording(file);
  }

  void makeAll() const {
    forEachAtOnce(std::vector(pieces_.begin(), pieces_.end()),
                  [&](const auto& entry) { make(entry.first, entry.second); });
  }

 private:
  std::string pathOf(const fs::path& file) const {
    return file.lexically_relative(output_.source / "sound").replace_extension().generic_string();
  }

  void addScore(const fs::path& file) {
    const std::string path = pathOf(file);
    if (path.starts_with("shared/") || path.starts_with("manners/")) return;
    const Piece plain{output_.shortName(file), readText(file), {}};
    pieces_[path] = plain;
    if (!file.stem().string().starts_with("Voice_Emotion_")) return;
    for (const auto& [name, manner] : manners_)
      pieces_[path + '_' + name] = {plain.name, plain.score, manner};
  }

  void addRecording(const fs::path& file) {
    const std::string name = output_.shortName(file);
    Piece& piece = pieces_.try_emplace(pathOf(file), name, usualScore(file.stem())).first->second;
    if (piece.file) output_.problem(name + ": another recording has this name");
    piece.name = name;
    piece.file = readText(file);
  }

  void make(const std::string& path, const Piece& piece) const {
    // The voices speak no language, so they serve for Korean as well, unless that has its own.
    std::vector<std::string> made{path + ".ogg"};
    constexpr std::string_view english = "Sound_en/", korean = "Sound_local/";
    if (path.starts_with(english)) {
      const std::string twin = std::string(korean) + path.substr(english.size());
      if (!pieces_.contains(twin)) made.push_back(twin + ".ogg");
    }
    const auto shared = [&](std::string_view name) {
      const auto found = shared_.find(name);
      const std::string text = found == shared_.end() ? "" : found->second;
      // A manner comes after the instruments, because it changes some of their settings.
      return name == "instruments" ? text + '\n' + piece.manner : text;
    };
    const std::string madeFrom = code_ + shared("instruments") + withShared(piece.score);
    output_.make(made, madeFrom + piece.file.value_or(""), [&] {
      const std::string sound = piece.file
                                    ? finished(piece, synth::readScore(piece.score, piece.name, shared))
                                    : synth::vorbisFile(synth::playScore(piece.score, piece.name, shared));
      for (const std::string& one : made) output_.write(one, sound);
    });
  }

  static std::string finished(const Piece& piece, const synth::Score& score) {
    constexpr float quality = 0.5f;
    synth::Recording recording = decoded(piece);
    const float louder = synth::fit(score, recording);
    if (!piece.name.ends_with(".ogg")) return synth::vorbisFile(recording, quality);
    check(piece, recording, louder);
    return *piece.file;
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
  std::map<std::string, Piece> pieces_;  // by the path of what becomes of them
};

}  // namespace

void makeSounds(Output& output) {
  output.takesOnly("sound", {".txt", ".wav", ".ogg"});
  Scores(output).makeAll();
}

}  // namespace content
