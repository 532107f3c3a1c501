/*
 * Checks the way from a score's text to the finished Vorbis file. Reading is tested by writing the
 * notes back as text, loudness and placing by measuring the samples, and files by handing them to
 * the engine's own sound code. The scores are a few lines long, with tempos chosen so that steps
 * fall on times that are easy to work out.
 */
#include "synth/synth.h"

#include <gmock/gmock.h>

#include <cmath>

#include "engine/decode_sound.h"
#include "engine/mixer.h"
#include "engine/sound.h"
#include "synth/score.h"

namespace synth {
namespace {

static_assert(samplesPerSecond == engine::Mixer::rate);

// "c4 e4>f4", in the order of the text, with the steps at which they begin.
std::string played(const std::string& text) {
  // Only sharps are named, so a bb4 in a score comes back as a#4.
  static const char* const names[] = {"c", "c#", "d", "d#", "e", "f", "f#", "g", "g#", "a", "a#", "b"};
  const auto name = [](float hertz) {
    // Key 69 is a4 at 440 hertz: 69 % 12 = 9 picks "a", and 69 / 12 - 1 = 4 is the octave.
    const int key = static_cast<int>(std::lround(69 + 12 * std::log2(hertz / 440)));
    return names[key % 12] + std::to_string(key / 12 - 1);
  };
  std::string all;
  // At tempo 15 there are 4 * 15 = 60 steps in a minute, so a start in seconds is also the number
  // of the step.
  for (const Note& note : readScore("tempo 15\ninstrument i sine low=c4\n" + text, "test", {}).notes) {
    all += (all.empty() ? "" : " ") + std::to_string(std::lround(note.start)) + name(note.from);
    if (note.to != note.from) all += '>' + name(note.to);
  }
  return all;
}

TEST(Synth, ReadsNotesAndHarmony) {
  EXPECT_EQ(played("i: c4 . f#4:2 | bb4>c5"), "0c4 2f#4 4a#4>c5");
  EXPECT_EQ(played("i x2: c4+e4:3"), "0c4 0e4 3c4 3e4");
  EXPECT_EQ(played("raise -2\ni: d5"), "0c5");
  EXPECT_EQ(played("(tune): c4:2 d4\ni: (tune) (tune)"), "0c4 2d4 3c4 5d4");
  // The hand stays where it is: all chords begin at the lowest note above `low`.
  EXPECT_EQ(played("chords: C:4 F:4 G7/B:4\ni on: 1+2+3:~"), "0c4 0e4 0g4 4c4 4f4 4a4 8d4 8f4 8g4");
  // In Am/C the bass is c4. The third of Am is a C too, and as it has to lie above the bass, III
  // gives c5. The plain 4 counts c4, e4, a4, c5.
  EXPECT_EQ(played("chords: Am/C:4\ni: 4 I III V VIII"), "0c5 1c4 2c5 3e4 4c5");
  EXPECT_EQ(played("bar 3\nchords: C F\ni on: 1:~"), "0c4 3c4");
  // Full swing stretches the first half of a beat over all its four steps: step 1 moves to 2,
  // while 2 and 3 both arrive at 4.
  EXPECT_EQ(played("swing 1\ni: c4 c4 c4 c4"), "0c4 2c4 4c4 4c4");
}

TEST(Synth, TellsWhatItDoesNotUnderstand) {
  // The line in question is the second, as the instrument is put before it. Only the beginning of
  // a message is compared, so the rest of its wording may change.
  for (const auto& [text, reason] : std::map<std::string, std::string>{
           {"i: c4 h4", "x:2: \"h4\" is no note"},
           {"i: 1", "x:2: \"1\" is no note"},
           {"chords: Cx", "x:2: \"Cx\" is no chord"},
           {"i: (tune)", "x:2: there is no phrase"},
           {"with sea", "x:2: there is no \"sea\" to share"},
           {"harp: c4", "x:2: there is no instrument \"harp\""},
           {"instrument i loud=1", "x:2: no setting \"loud=1\""},
           {"level huge", "x:2: there is no level \"huge\""},
           {"tempo 0", "x:2: a tempo is"},
       })
    try {
      playScore("instrument i sine\n" + text, "x");
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& error) {
      EXPECT_THAT(error.what(), testing::StartsWith(reason));
    }
}

// The mean power in decibels: twice the amplitude gives about 6 more.
float powerOf(const std::vector<float>& sound, size_t from = 0) {
  double sum = 0;
  for (size_t i = from; i < sound.size(); ++i) sum += sound[i] * sound[i];
  return static_cast<float>(10 * std::log10(sum / static_cast<double>(sound.size() - from)));
}

TEST(Synth, BringsAKindToItsLevelWhateverTheScoreSays) {
  const auto at = [](const std::string& level, const char* volume) {
    return powerOf(
        playScore("level " + level + "\ninstrument i sine volume=" + volume + "\ni: a4:12", "x").left);
  };
  // These volumes are about 39 decibels apart, yet the level has to cancel that.
  EXPECT_NEAR(at("reward", "0.9"), at("reward", "0.01"), 0.1f);
  EXPECT_NEAR(at("reward", "0.3") - at("button", "0.3"), 10, 0.5f);
}

TEST(Synth, PlacesSoundsAndNeverRepeatsANoise) {
  const Recording left = playScore("instrument i sine pan=-0.8\ni: a4:8", "x");
  EXPECT_GT(powerOf(left.left), powerOf(left.right) + 6);
  const Recording hiss = playScore("instrument i noise release=0.001\ntempo 150\ni: c8 c8", "x");
  // At tempo 150 a step takes 0.1 seconds, so the second hiss begins here. It would equal the
  // first if both notes had the same seed.
  const auto second = hiss.left.begin() + samplesPerSecond / 10;
  EXPECT_FALSE(std::equal(second, second + 1000, hiss.left.begin()));
}

std::string fileOf(std::string_view score) { return vorbisFile(playScore(score, "x")); }

engine::Sound soundIn(std::string_view file) {
  return {"x", engine::FileBytes(std::vector<uint8_t>(file.begin(), file.end())), {}};
}

TEST(Synth, TheSameScoreIsTheSameFile) {
  constexpr std::string_view score = "instrument i noise room=1\ni: c8 c8";
  EXPECT_EQ(fileOf(score), fileOf(score));
}

TEST(Synth, AFileIsExactlyAsLongAsItsLoop) {
  const Recording loop = playScore("loop\ntempo 90\ninstrument i pluck room=0.5 detune=8\ni: a4:7 e4:6", "x");
  const engine::Sound sound = soundIn(vorbisFile(loop));
  EXPECT_FLOAT_EQ(sound.length(), static_cast<float>(loop.left.size()) / samplesPerSecond);
  // 13 steps of 1/6 second are 95550 samples. Release and room ring on beyond that, but must not
  // make the loop longer.
  EXPECT_NEAR(sound.length(), 13 * 15 / 90.f, 0.0001f);
  EXPECT_EQ(engine::decodeSound(sound.file, engine::gameSounds).size(), 2 * loop.left.size());
}

TEST(Synth, AFileTellsItsLevelAndItsBar) {
  const std::string file = fileOf("loop\ntempo 90\nbar 12\ninstrument i sine\ni: a4:12");
  const engine::Sound sound = soundIn(file);
  EXPECT_EQ(sound.comment("LEVEL"), "effect");
  EXPECT_NEAR(std::stof(std::string(sound.comment("BAR"))), 12 * 15 / 90.f, 0.0001f);
  for (size_t size = 0; size < 200; ++size) {
    const engine::Sound cut = soundIn(std::string_view(file).substr(0, size));
    // The arguments are swapped on purpose: a file that is cut off may give nothing or just the
    // beginning of "effect", but no other text.
    EXPECT_THAT("effect", testing::StartsWith(std::string(cut.comment("LEVEL")))) << "cut off at " << size;
  }
}

}  // namespace
}  // namespace synth
