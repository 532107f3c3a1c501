/*
 * Renders one note as a run of samples for one channel. soundOf builds a Tone, which swings in the
 * instrument's wave, and passes each sample through up to two filters and then the note's volume.
 * Slow changes such as glide, vibrato and filter frequency are worked out at the start of each
 * stride by the move methods; next relies on them, so move has to come first. The string, the
 * breath of the voice and the wave of noise draw on one Noise, so the same note, cents and seed
 * give the same samples.
 */
#include "synth/instrument.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "synth/synth.h"

namespace synth {

namespace {

constexpr float pi = std::numbers::pi_v<float>, rate = samplesPerSecond;
constexpr size_t stride = 16;  // pitch, loudness and filters are worked out once for so many samples

class Noise {
 public:
  // The multiplication drives neighbouring seeds far apart. Here and in next the unsigned numbers
  // are meant to wrap round.
  explicit Noise(uint32_t seed) : state_(seed * 2654435761u + 12345) {}
  float next() {
    state_ = state_ * 1664525 + 1013904223;
    // Read as a signed number, the state covers both halves of the range, so the answer lies
    // between -1 and 1.
    return static_cast<float>(static_cast<int32_t>(state_)) / 2147483648.f;
  }

 private:
  uint32_t state_;
};

// A filter whose frequency may move while it works.
class Filter {
 public:
  void set(float hertz, float width) {
    // The tangent grows without bound towards half the sample rate, so the frequency is held below
    // that. band_ and low_ are left alone, which lets the sound run on while the frequency moves.
    const float g = std::tan(pi * std::clamp(hertz, 20.f, rate * 0.45f) / rate);
    g_ = g;
    k_ = width;
    a_ = 1 / (1 + g * (g + width));
  }
  void take(float in) {
    const float high = (in - (g_ + k_) * band_ - low_) * a_;
    const float band = g_ * high + band_;
    band_ = g_ * high + band;
    const float low = g_ * band + low_;
    low_ = g_ * band + low;
    this->high = high;
    // At its middle the band is 1 / k_ times as strong as the input; multiplied by k_ it is 1
    // there for each width.
    this->band = band * k_;
    this->low = low;
  }
  float high = 0, band = 0, low = 0;

 private:
  float g_ = 0, k_ = 1, a_ = 1, band_ = 0, low_ = 0;
};

// Rises in a straight line to 1, then falls towards sustain; decay seconds later exp(-4), about 2%
// of that way, is left. decay and release are divided by, so they must be above 0.
float loudness(const Instrument& instrument, float time, float length) {
  const auto held = [&](float t) {
    if (t < instrument.attack) return t / instrument.attack;
    const float faded = std::exp(-(t - instrument.attack) * 4 / instrument.decay);
    return instrument.sustain + (1 - instrument.sustain) * faded;
  };
  if (time < length) return held(time);
  const float left = std::max(0.f, 1 - (time - length) / instrument.release);
  // The release starts from the height reached at length, so a note let go during its attack does
  // not jump. Halfway through, left is 0.5 and a quarter of the height remains.
  return held(length) * left * left;
}

// What a saw has to be corrected by around its jump. A sharp one would be heard as a whistle.
float correction(float phase, float pitch) {
  // step is how far the phase goes in one sample, and only samples that near to the jump change.
  // At phase 0 the saw's 1 gets -1 added, just before phase 1 its -1 gets almost 1, so both sides
  // meet at 0.
  const float step = pitch / rate;
  if (phase < step) {
    const float t = phase / step;
    return t + t - t * t - 1;
  }
  if (phase > 1 - step) {
    const float t = (phase - 1) / step;
    return t * t + t + t + 1;
  }
  return 0;
}

float saw(float phase, float pitch) { return 1 - 2 * phase + correction(phase, pitch); }

// A plucked string. It holds the samples of one swing, and each time they are played they lose some
// brightness.
class String {
 public:
  // The averaging in next delays each swing by half a sample, so the turn is that much shorter: a
  // swing of 100.3 samples needs 99.8.
  String(float pitch, float brightness, Noise& noise) : turn_(rate / pitch - 0.5f) {
    values_.resize(static_cast<size_t>(turn_) + 2);
    float soft = 0;
    for (size_t i = 0; i < values_.size(); ++i) {
      const float pushed = i < values_.size() / 5 ? 1 : -0.25f;
      const float scratch = 0.3f * noise.next();
      soft += (pushed + scratch - soft) * brightness;
      values_[i] = soft;
    }
    // An offset has to go now, as averaging neighbours in next would not wear it down.
    float middle = 0;
    for (const float value : values_) middle += value / static_cast<float>(values_.size());
    for (float& value : values_) value -= middle;
  }
  float next(float keep) {
    const size_t size = values_.size(), whole = static_cast<size_t>(turn_);
    const float part = turn_ - static_cast<float>(whole);
    const auto ago = [&](size_t samples) { return values_[(at_ + size - samples) % size]; };
    // Reads between two neighbours, as a turn is seldom a whole number: 99.8 takes 0.2 of the
    // value 99 samples ago and 0.8 of the one 100 ago.
    const float now = ago(whole) * (1 - part) + ago(whole + 1) * part;
    values_[at_] = (now + last_) * 0.5f * keep;
    last_ = now;
    at_ = (at_ + 1) % size;
    drift_ += (now - drift_) * 0.003f;
    return now - drift_;
  }

 private:
  float turn_, last_ = 0, drift_ = 0;
  std::vector<float> values_;
  size_t at_ = 0;
};

// The mouth opens at the beginning of each syllable and moves towards the next one's vowel.
class Mouth {
 public:
  explicit Mouth(const Note& note) : note_(note) {
    const std::string& vowels = note.instrument->vowels;
    const auto vowel = [&](int number) {
      // The number goes round, so vowels must not be empty. With "ao", note 0 moves from a towards
      // o and note 1 from o towards a.
      return shapeOf(vowels[static_cast<size_t>(number) % vowels.size()]);
    };
    now_ = vowel(note.number);
    next_ = vowel(note.number + 1);
  }
  void move(float time) {
    constexpr Shape closed{260, 800, 2200};
    const float left = note_.length - time, open = std::clamp(time / 0.05f, 0.f, 1.f);
    // At most 0.4 of the way to the next vowel is covered: a note of 0.45 s has gone 0.2 of it
    // after 0.25 s.
    const float on = std::min(1.f, time / (note_.length + 0.05f)) * 0.4f;
    for (size_t i = 0; i < 3; ++i) {
      const float vowel = now_[i] + (next_[i] - now_[i]) * on;
      filters_[i].set((closed[i] + (vowel - closed[i]) * open) * note_.instrument->formant, 0.16f);
    }
    loudness_ = open * std::clamp(left / 0.04f, 0.15f, 1.f);
  }
  float form(float breath) {
    constexpr Shape shares{1, 0.9f, 0.5f};
    float sum = 0;
    for (size_t i = 0; i < 3; ++i) {
      filters_[i].take(breath);
      sum += filters_[i].band * shares[i];
    }
    return sum * 2 * loudness_;
  }

 private:
  using Shape = std::array<float, 3>;
  static Shape shapeOf(char vowel) {
    switch (vowel) {
      case 'e':
        return {480, 1900, 2600};
      case 'i':
        return {300, 2300, 3000};
      case 'o':
        return {480, 850, 2500};
      case 'u':
        return {330, 700, 2300};
      default:
        return {800, 1250, 2600};
    }
  }
  const Note& note_;
  Shape now_{}, next_{};
  std::array<Filter, 3> filters_;
  float loudness_ = 0;
};

// What swings in a note, before its filters and its volume.
class Tone {
 public:
  // noise_ is declared before string_ because the string draws from it while it is built. String
  // and mouth are built whatever the wave, so note.from must be above 0 even for a sine.
  Tone(const Note& note, float tuned, uint32_t seed)
      : note_(note),
        instrument_(*note.instrument),
        tuned_(tuned),
        noise_(seed),
        string_(note.from * tuned, brightnessOf(*note.instrument), noise_),
        mouth_(note),
        keep_(std::exp(-4 / (std::max(note.instrument->decay, 0.01f) * note.from))) {}

  void move(float time) {
    // Glides by equal ratios, as pitch is heard: halfway from 220 to 440 Hz it is at 311. A
    // plucked string does not follow, since its turn is fixed when it is built.
    pitch_ = tuned_ * note_.from * std::pow(note_.to / note_.from, std::min(1.f, time / note_.length));
    if (instrument_.vibrato > 0)
      pitch_ *= 1 + instrument_.vibrato * 0.01f * std::min(1.f, time * 4) * std::sin(time * 34);
    depth_ = instrument_.depth * std::exp(-time * 5 / instrument_.decay);
    if (instrument_.wave == Wave::voice) mouth_.move(time);
  }

  float next() {
    phase_ += pitch_ / rate;
    phase_ -= std::floor(phase_);
    colour_ += pitch_ * instrument_.ratio / rate;
    colour_ -= std::floor(colour_);
    switch (instrument_.wave) {
      case Wave::sine:
        return std::sin(2 * pi * phase_);
      case Wave::triangle:
        return 1 - 4 * std::abs(phase_ - 0.5f);
      case Wave::square:
        // Two saws half a swing apart give a square between -0.5 and 0.5 with both jumps
        // corrected: at phase 0.25 it is 0.5 * (0.5 + 0.5).
        return 0.5f * (saw(phase_, pitch_) - saw(phase_ < 0.5f ? phase_ + 0.5f : phase_ - 0.5f, pitch_));
      case Wave::saw:
        return saw(phase_, pitch_);
      case Wave::noise:
        hiss_ += (noise_.next() - hiss_) * std::min(1.f, pitch_ / 4000);
        return hiss_ * 1.5f;
      case Wave::fm:
        return std::sin(2 * pi * phase_ + depth_ * std::sin(2 * pi * colour_));
      case Wave::pluck:
        return string_.next(keep_);
      case Wave::voice:
        return mouth_.form(saw(phase_, pitch_) + 0.05f * noise_.next());
    }
    return 0;
  }

 private:
  static float brightnessOf(const Instrument& instrument) {
    return instrument.cutoff > 0 ? std::min(1.f, instrument.cutoff / 8000) : 0.6f;
  }

  const Note& note_;
  const Instrument& instrument_;
  const float tuned_;
  Noise noise_;
  String string_;
  Mouth mouth_;
  // A decay of 0.5 s at 200 Hz holds 100 swings, so each keeps exp(-0.04), about 0.96, and after
  // all of them 2% is left.
  const float keep_;  // how much of a string's swing is left when it swings again
  float pitch_ = 0, depth_ = 0;
  float phase_ = 0, colour_ = 0;  // from 0 to 1 in each swing of the tone, and of the one that colours it
  float hiss_ = 0;
};

}  // namespace

std::vector<float> soundOf(const Note& note, float cents, uint32_t seed) {
  const Instrument& instrument = *note.instrument;
  std::vector<float> sound(static_cast<size_t>((note.length + instrument.release) * rate));
  Tone tone(note, std::exp2(cents / 1200), seed);
  Filter soft, thin;
  float volume = 0, later = 0;  // the volume at the beginning and at the end of the present stride
  for (size_t at = 0; at < sound.size(); ++at) {
    if (at % stride == 0) {
      const float time = static_cast<float>(at) / rate;
      tone.move(time);
      // Each stride starts where the last one ended, so the volume has no steps.
      volume = at == 0 ? loudness(instrument, 0, note.length) : later;
      later = loudness(instrument, time + stride / rate, note.length);
      if (instrument.cutoff > 0) soft.set(instrument.cutoff * (0.3f + 0.7f * volume), 1.2f);
      if (instrument.lowcut > 0) thin.set(instrument.lowcut, 1.2f);
    }
    float value = tone.next();
    if (instrument.cutoff > 0 && instrument.wave != Wave::pluck) {
      soft.take(value);
      value = soft.low;
    }
    if (instrument.lowcut > 0) {
      thin.take(value);
      value = thin.high;
    }
    // Volume is also near 0 as the attack begins, so without the last condition a slow note could
    // end at its first sample.
    if (volume < 1e-4f && later < 1e-4f && at > instrument.attack * rate) {  // the rest isn't heard
      sound.resize(at);
      break;
    }
    const float part = static_cast<float>(at % stride) / stride;
    sound[at] = value * (volume + (later - volume) * part) * instrument.volume * note.stress;
  }
  return sound;
}

}  // namespace synth
