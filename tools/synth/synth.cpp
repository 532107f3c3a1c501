/*
 * Mixes the notes of a score into a stereo recording. Each note is added to three buffers a side:
 * what is heard directly, what feeds the echo and what feeds the room. The effects then run once
 * over these sums, and their output joins the direct sound, which becomes the recording. The level
 * is set before the quiet end is cut off, so the threshold for silence applies to the final
 * loudness. A loop keeps its exact length: what rings past its end is added at its beginning.
 */
#include "synth/synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "synth/score.h"

namespace synth {

namespace {

struct Side {
  std::vector<float> dry, echo, room;  // what is heard directly, and what goes into the two effects
};

// A ring of samples, silent at first. `last` reads the very slot that `put` overwrites next, so
// read before putting. A value comes back after as many puts as the ring has samples.
class Delay {
 public:
  explicit Delay(size_t samples) : values_(samples) {}
  float last() const { return values_[at_]; }
  void put(float value) {
    values_[at_] = value;
    at_ = (at_ + 1) % values_.size();
  }

 private:
  std::vector<float> values_;
  size_t at_ = 0;
};

// Many small echoes of different lengths, which together are heard as a room.
class Room {
 public:
  explicit Room(size_t apart) {
    for (const size_t samples : {1117, 1187, 1277, 1361, 1427, 1493})
      walls_.push_back({Delay(samples + apart)});
    for (const size_t samples : {557, 433, 223}) corners_.emplace_back(samples + apart);
  }
  float next(float in) {
    float sum = 0;
    for (Wall& wall : walls_) {
      const float heard = wall.delay.last();
      sum += heard;
      // Going only 65% of the way to each new value dulls the high tones a little more on every
      // pass. The 0.78 must stay below 1, or the sound would never die away.
      wall.soft += (heard - wall.soft) * 0.65f;
      wall.delay.put(in + wall.soft * 0.78f);
    }
    sum /= 3;
    // These spread a click over time but leave all pitches equally loud, because half is added on
    // the way in and half subtracted on the way out.
    for (Delay& corner : corners_) {
      const float before = corner.last(), now = sum + before * 0.5f;
      corner.put(now);
      sum = before - now * 0.5f;
    }
    return sum;
  }

 private:
  struct Wall {
    Delay delay;
    float soft = 0;
  };
  std::vector<Wall> walls_;
  std::vector<Delay> corners_;
};

// Adds the echoes and the room to what is heard directly. A loop is played to them twice, so that its end
// reaches into its beginning.
void addEffects(std::array<Side, 2>& sides, bool loops) {
  constexpr size_t back = samplesPerSecond * 18 / 100;
  std::array<Delay, 2> echoes{Delay(back), Delay(back)};
  std::array<Room, 2> rooms{Room(0), Room(23)};
  for (int round = loops ? 0 : 1; round < 2; ++round)
    for (size_t i = 0; i < sides[0].dry.size(); ++i) {
      // The echo changes sides: a click is heard left after 0.18 seconds, right after 0.36, and
      // left again after 0.54 at 0.45 of its strength.
      const float left = echoes[0].last(), right = echoes[1].last();
      echoes[0].put((sides[0].echo[i] + sides[1].echo[i]) * 0.5f + right * 0.45f);
      echoes[1].put(left);
      // A sound on the left alone enters the left room at 0.75 and the right one at 0.25.
      const float between = (sides[0].room[i] + sides[1].room[i]) * 0.25f;
      for (size_t side = 0; side < 2; ++side) {
        const float heard = rooms[side].next(sides[side].room[i] * 0.5f + between);
        if (round == 1) sides[side].dry[i] += (side == 0 ? left : right) + heard;
      }
    }
}

void add(const Score& score, const Note& note, uint32_t seed, std::array<Side, 2>& sides) {
  const Instrument& instrument = *note.instrument;
  const auto first = static_cast<size_t>(note.start * samplesPerSecond);
  const size_t length = sides[0].dry.size();
  const bool twice = instrument.detune > 0;  // once to each side, out of tune with each other
  for (const float apart : {-1.f, 1.f}) {
    const float pan = std::clamp(twice ? instrument.pan + apart * 0.6f : instrument.pan, -1.f, 1.f);
    const float cents = twice ? apart * instrument.detune : 0;
    // Note 1 gets the seeds 2 and 3, note 2 gets 4 and 5, so no two copies share one.
    const std::vector<float> sound = soundOf(note, cents, seed * 2 + (apart > 0));
    for (size_t side = 0; side < 2; ++side) {
      const float turned = (side == 0 ? 1 - pan : 1 + pan) * std::numbers::pi_v<float> / 4;
      // Sines keep the power equal wherever a note is placed. In the middle a single copy has
      // 0.707 * 1.414 = 1 on each side. Two copies do without the root of 2, since together they
      // carry that power already.
      const float share = std::sin(turned) * (twice ? 1.f : std::numbers::sqrt2_v<float>);
      for (size_t sample = 0; sample < sound.size(); ++sample) {
        size_t place = first + sample;
        if (score.loops) place %= length;
        if (place >= length) break;
        const float value = sound[sample] * share;
        sides[side].dry[place] += value;
        sides[side].echo[place] += value * instrument.echo;
        sides[side].room[place] += value * instrument.room;
      }
    }
    if (!twice) break;
  }
}

// Cuts off the silence at the end, and fades out what comes before it.
void trim(Recording& recording) {
  constexpr float silence = 0.0006f;
  constexpr size_t fade = samplesPerSecond / 50;
  const auto heard = [&](size_t i) {
    return std::max(std::abs(recording.left[i]), std::abs(recording.right[i])) > silence;
  };
  size_t end = recording.left.size();
  while (end > fade && !heard(end - 1)) --end;
  end = std::min(end + fade, recording.left.size());
  for (auto* side : {&recording.left, &recording.right}) {
    side->resize(end);
    // The last sample is multiplied by 0, the one before it by 1/882, and so on back to full
    // strength.
    for (size_t i = 0; i < std::min(fade, end); ++i)
      (*side)[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
  }
}

}  // namespace

float fit(const Score& score, Recording& recording) {
  recording.loops = score.loops;
  recording.comments["LEVEL"] = score.level.name;
  if (score.loops) recording.comments["BAR"] = std::to_string(score.bar);
  return bringTo(score.level, recording);
}

Recording playScore(std::string_view text, const std::string& name, const Shared& shared) {
  const Score score = readScore(text, name, shared);
  float length = score.length;
  if (!score.loops)
    for (const Note& note : score.notes) {
      const Instrument& instrument = *note.instrument;
      // With a release of 0.3 and some room but no echo, a note of 0.5 seconds that starts at 1
      // needs 1 + 0.5 + 1.5 = 3 seconds.
      const float after =
          instrument.release + (instrument.room > 0 ? 1.2f : 0) + (instrument.echo > 0 ? 0.9f : 0);
      length = std::max(length, note.start + note.length + after);
    }
  // Even an empty score gets one sample, because places in a loop are taken modulo this count.
  const size_t count = std::max<size_t>(static_cast<size_t>(std::lround(length * samplesPerSecond)), 1);
  std::array<Side, 2> sides;
  for (Side& side : sides)
    side = {std::vector<float>(count), std::vector<float>(count), std::vector<float>(count)};
  uint32_t seed = 0;
  for (const Note& note : score.notes) add(score, note, ++seed, sides);
  addEffects(sides, score.loops);
  Recording recording;
  recording.left = std::move(sides[0].dry);
  recording.right = std::move(sides[1].dry);
  fit(score, recording);
  if (!score.loops) trim(recording);
  return recording;
}

}  // namespace synth
