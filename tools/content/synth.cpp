#include "content/synth.h"

#include <charconv>
#include <numbers>
#include <sstream>

#include "content/output.h"

namespace content {

namespace {

enum class Wave { sine, triangle, square, saw, noise };

struct Instrument {
  Wave wave = Wave::sine;
  float volume = 0.3f, attack = 0.005f, decay = 0.2f, sustain = 0.5f, release = 0.1f, vibrato = 0;
  int step = 0;  // where its next note begins
};

struct Note {
  Instrument instrument;
  float from, to;  // Hz
  float start, length;
};

float frequency(std::string_view name) {
  constexpr std::string_view letters = "c d ef g a b";
  const size_t letter = name.empty() ? letters.npos : letters.find(name[0]);
  if (letter == letters.npos || name[0] == ' ') throw std::invalid_argument("no note");
  int key = static_cast<int>(letter);
  size_t at = 1;
  if (at < name.size() && name[at] == '#') ++key, ++at;
  int octave = 4;
  const char* end = name.data() + name.size();
  if (std::from_chars(name.data() + at, end, octave).ptr != end) throw std::invalid_argument("no note");
  return 440 * std::exp2((key - 9 + 12 * (octave - 4)) / 12.f);
}

float at(Wave wave, float phase, uint32_t& random) {
  const float part = phase - std::floor(phase);
  switch (wave) {
    case Wave::sine:
      return std::sin(2 * std::numbers::pi_v<float> * part);
    case Wave::triangle:
      return 1 - 4 * std::abs(part - 0.5f);
    case Wave::square:
      return std::tanh(6 * std::sin(2 * std::numbers::pi_v<float> * part)) * 0.8f;
    case Wave::saw:
      return (1 - 2 * part) * std::min(1.f, 12 * std::min(part, 1 - part) + 0.1f);
    case Wave::noise:
      random = random * 1664525 + 1013904223;
      return static_cast<float>(static_cast<int32_t>(random)) / 2147483648.f;
  }
  return 0;
}

float loudness(const Instrument& i, float time, float length) {
  const auto held = [&](float t) {
    if (t < i.attack) return t / i.attack;
    return i.sustain + (1 - i.sustain) * std::exp(-(t - i.attack) * 4 / i.decay);
  };
  if (time < length) return held(time);
  return held(length) * std::max(0.f, 1 - (time - length) / i.release);
}

class Player {
 public:
  explicit Player(const std::string& name) : name_(name) {}

  void line(const std::string& text) {
    ++line_;
    std::istringstream words(text);
    std::string word;
    if (!(words >> word) || word.starts_with('#')) return;
    if (word == "tempo") {
      float beats = 0;
      if (!(words >> beats) || beats <= 0) fail("a tempo is a number of beats a minute");
      step_ = 15 / beats;
    } else if (word == "loop") {
      loop_ = true;
    } else if (word == "instrument") {
      instrument(words);
    } else {
      notes(word, words);
    }
  }

  std::vector<float> play() const {
    float end = 0, last = 0;
    for (const Note& note : notes_) {
      end = std::max(end, note.start + note.length);
      last = std::max(last, note.start + note.length + note.instrument.release);
    }
    for (const auto& [_, instrument] : instruments_) end = std::max(end, instrument.step * step_);
    const auto count = static_cast<size_t>((loop_ ? end : last) * samplesPerSecond);
    std::vector<float> all(std::max<size_t>(count, 1));
    for (const Note& note : notes_) add(note, all);
    float loudest = 0;
    for (const float sample : all) loudest = std::max(loudest, std::abs(sample));
    if (loudest > 0.95f)
      for (float& sample : all) sample *= 0.95f / loudest;
    return all;
  }

 private:
  [[noreturn]] void fail(const std::string& reason) const {
    throw Problem(name_ + ':' + std::to_string(line_) + ": " + reason);
  }

  void instrument(std::istringstream& words) {
    static const std::map<std::string, Wave> waves{{"sine", Wave::sine},
                                                   {"triangle", Wave::triangle},
                                                   {"square", Wave::square},
                                                   {"saw", Wave::saw},
                                                   {"noise", Wave::noise}};
    std::string name, wave, setting;
    words >> name >> wave;
    if (!waves.contains(wave)) fail("there is no wave \"" + wave + '"');
    Instrument made{.wave = waves.at(wave)};
    const std::map<std::string, float*> settings{{"volume", &made.volume},   {"attack", &made.attack},
                                                 {"decay", &made.decay},     {"sustain", &made.sustain},
                                                 {"release", &made.release}, {"vibrato", &made.vibrato}};
    while (words >> setting) {
      const size_t equals = setting.find('=');
      const auto found = settings.find(setting.substr(0, equals));
      if (equals == setting.npos || found == settings.end()) fail("no setting \"" + setting + '"');
      *found->second = std::strtof(setting.c_str() + equals + 1, nullptr);
    }
    made.attack = std::max(made.attack, 0.001f), made.decay = std::max(made.decay, 0.001f);
    made.release = std::max(made.release, 0.001f);
    instruments_[name] = made;
  }

  void notes(std::string name, std::istringstream& words) {
    int times = 1;
    if (!name.ends_with(':')) {
      std::string repeat;
      words >> repeat;
      times = repeat.starts_with('x') ? std::atoi(repeat.c_str() + 1) : 0;
      if (times < 1 || !repeat.ends_with(':')) fail("a line of notes begins like \"bell:\" or \"bell x4:\"");
      name += ':';
    }
    name.pop_back();
    const auto found = instruments_.find(name);
    if (found == instruments_.end()) fail("there is no instrument \"" + name + '"');
    std::vector<std::string> all;
    for (std::string word; words >> word;)
      if (word != "|") all.push_back(word);
    for (int i = 0; i < times; ++i)
      for (const std::string& word : all) note(found->second, word);
  }

  void note(Instrument& instrument, const std::string& word) {
    const size_t colon = word.find(':');
    const int steps = colon == word.npos ? 1 : std::atoi(word.c_str() + colon + 1);
    if (steps < 1) fail("\"" + word + "\" has no length");
    std::istringstream together(word.substr(0, colon));
    for (std::string one; std::getline(together, one, '+');) {
      if (one == ".") continue;
      try {
        const size_t glide = one.find('>');
        const float from = frequency(std::string_view(one).substr(0, glide));
        const float to = glide == one.npos ? from : frequency(std::string_view(one).substr(glide + 1));
        notes_.push_back({instrument, from, to, instrument.step * step_, steps * step_});
      } catch (const std::invalid_argument&) {
        fail("\"" + one + "\" is no note like c4 or f#5");
      }
    }
    instrument.step += steps;
  }

  void add(const Note& note, std::vector<float>& all) const {
    const Instrument& i = note.instrument;
    const auto first = static_cast<size_t>(note.start * samplesPerSecond);
    const auto count = static_cast<size_t>((note.length + i.release) * samplesPerSecond);
    uint32_t random = 12345;
    float phase = 0, smooth = 0;
    for (size_t sample = 0; sample < count; ++sample) {
      const float time = static_cast<float>(sample) / samplesPerSecond;
      const float way = std::min(1.f, time / note.length);
      float pitch = note.from * std::pow(note.to / note.from, way);
      if (i.vibrato > 0) pitch *= 1 + i.vibrato * 0.01f * std::sin(time * 36);
      phase += pitch / samplesPerSecond;
      float value = at(i.wave, phase, random);
      if (i.wave == Wave::noise) {  // its pitch is how bright it is
        smooth += (value - smooth) * std::min(1.f, pitch / 4000);
        value = smooth * 1.5f;
      }
      size_t place = first + sample;
      if (loop_) place %= all.size();
      if (place < all.size()) all[place] += value * i.volume * loudness(i, time, note.length);
    }
  }

  const std::string& name_;
  std::map<std::string, Instrument> instruments_;
  std::vector<Note> notes_;
  float step_ = 0.125f;
  int line_ = 0;
  bool loop_ = false;
};

}  // namespace

std::vector<float> playScore(std::string_view text, const std::string& name) {
  Player player(name);
  std::istringstream lines{std::string(text)};
  for (std::string line; std::getline(lines, line);) player.line(line);
  return player.play();
}

std::string wavFile(const std::vector<float>& samples) {
  std::string file;
  const auto number = [&](uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file += static_cast<char>(value >> 8 * i);
  };
  const auto size = static_cast<uint32_t>(samples.size() * 2);
  file += "RIFF", number(36 + size, 4), file += "WAVEfmt ";
  number(16, 4), number(1, 2), number(1, 2), number(samplesPerSecond, 4), number(samplesPerSecond * 2, 4);
  number(2, 2), number(16, 2), file += "data", number(size, 4);
  for (const float sample : samples)
    number(static_cast<uint16_t>(static_cast<int16_t>(std::lround(std::clamp(sample, -1.f, 1.f) * 32767))),
           2);
  return file;
}

}  // namespace content
