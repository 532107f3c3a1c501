/*
 * Reads a score written as text into notes with times in seconds and pitches in Hz. Reader takes
 * it line by line: read splits a line into words, understand decides what it is, and readLine lays
 * out chords or notes. Each line name has its own position in steps, so lines with different names
 * run side by side and a repeated name goes on where it stopped. Everything works with what has
 * been read so far, so instruments, phrases, settings and chords have to stand before the notes
 * that use them. finish hands over the result.
 */
#include "synth/score.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>
#include <utility>

#include "engine/numbers.h"

namespace synth {

namespace {

using Words = std::vector<std::string>;

constexpr int octave = 12, endless = 1'000'000;
const std::string harmony = "chords";  // the line that has the chords

struct Chord {
  int root = 0, bass = 0;  // keys of one octave
  std::vector<int> tones;  // above the root
};

// Key 69 is 440 Hz and each octave doubles it, so 81 is 880. Keys may lie between two semitones.
float hertz(float key) { return 440 * std::exp2((key - 69) / octave); }

// Reads "c", "f#" or "bb" from the beginning of the name, and takes it off. Answers the key within an octave.
int takeLetter(std::string_view& name) {
  // The place in this text is the key: c is 0, e is 4, b is 11, and the blanks are the black keys.
  constexpr std::string_view letters = "c d ef g a b";
  const size_t letter = name.empty() || name[0] == ' ' ? letters.npos : letters.find(name[0]);
  if (letter == letters.npos) throw std::invalid_argument("no note");
  name.remove_prefix(1);
  int key = static_cast<int>(letter);
  // The first b is the letter and the later ones are flats, so "bb" is 10. Signs can lead out of
  // the octave: "cb" is -1 and "b#" is 12.
  for (; !name.empty() && (name[0] == '#' || name[0] == 'b'); name.remove_prefix(1))
    key += name[0] == '#' ? 1 : -1;
  return key;
}

int keyOf(std::string_view name) {
  const int key = takeLetter(name);
  const auto height = name.empty() ? 4 : engine::toNumber<int>(name);
  if (!height) throw std::invalid_argument("no note");
  // c4 is 0 + 12 * 5 = 60. A key of -1 is welcome here, as cb4 becomes 59, the b below.
  return key + octave * (*height + 1);
}

Chord chordOf(std::string_view name) {
  static const std::map<std::string_view, std::vector<int>> kinds{
      {"", {0, 4, 7}},          {"m", {0, 3, 7}},         {"7", {0, 4, 7, 10}},
      {"m7", {0, 3, 7, 10}},    {"maj7", {0, 4, 7, 11}},  {"6", {0, 4, 7, 9}},
      {"m6", {0, 3, 7, 9}},     {"sus4", {0, 5, 7}},      {"sus2", {0, 2, 7}},
      {"7sus4", {0, 5, 7, 10}}, {"dim", {0, 3, 6}},       {"dim7", {0, 3, 6, 9}},
      {"m7b5", {0, 3, 6, 10}},  {"aug", {0, 4, 8}},       {"add9", {0, 2, 4, 7}},
      {"madd9", {0, 2, 3, 7}},  {"mmaj7", {0, 3, 7, 11}}, {"5", {0, 7}},
  };
  // Takes the root off the front of the text, so that only the kind is left. At most one sign is
  // taken, so adding one octave is enough to bring "Cb" from -1 to 11.
  const auto takeRoot = [](std::string_view& text) {
    if (text.empty() || text[0] < 'A' || text[0] > 'G') throw std::invalid_argument("no chord");
    std::string small{static_cast<char>(text[0] - 'A' + 'a')};
    const bool hasSign = text.size() > 1 && (text[1] == '#' || text[1] == 'b');
    if (hasSign) small += text[1];
    text.remove_prefix(small.size());
    std::string_view letter = small;
    return (takeLetter(letter) + octave) % octave;
  };
  Chord chord;
  chord.root = chord.bass = takeRoot(name);
  const size_t slash = name.find('/');
  // The kind must match as a whole; "F#m7/C" gives root 6, kind "m7" and bass 0. The bass is kept
  // apart and does not join the tones.
  const auto kind = kinds.find(name.substr(0, slash));
  if (kind == kinds.end()) throw std::invalid_argument("no chord");
  chord.tones = kind->second;
  if (slash != name.npos) {
    std::string_view bass = name.substr(slash + 1);
    chord.bass = takeRoot(bass);
    if (!bass.empty()) throw std::invalid_argument("no chord");
  }
  return chord;
}

// The lowest key that is not below `low` and has that place in its octave.
int keyFrom(int low, int place) { return low + ((place - low) % octave + octave) % octave; }

class Reader {
 public:
  explicit Reader(const Shared& shared) : shared_(shared) {}

  void read(std::string_view text, const std::string& name) {
    // A shared text is read in the middle of another, so the outer name and line are put back at
    // the end and later errors name the right place.
    const std::string before = std::exchange(name_, name);
    const int line = std::exchange(line_, 0);
    std::istringstream lines{std::string(text)};
    for (std::string one; std::getline(lines, one);) {
      ++line_;
      Words words;
      std::istringstream in(one);
      // Bar lines are only for the eye; nothing checks that they stand where a bar ends.
      for (std::string word; in >> word;)
        if (word != "|") words.push_back(word);
      if (words.empty() || words[0].starts_with('#')) continue;
      try {
        understand(words);
      } catch (const std::invalid_argument& error) {
        // A runtime_error is no invalid_argument, so an error from a shared text passes through
        // the outer read untouched and names only the place where it arose.
        throw std::runtime_error(name_ + ':' + std::to_string(line_) + ": " + error.what());
      }
    }
    name_ = before;
    line_ = line;
  }

  Score finish() {
    // The piece lasts as long as its longest line, chords and rests included; the release of the
    // last notes is not counted. The score is moved out, so this is to be called once.
    for (const auto& [_, step] : steps_) score_.length = std::max(score_.length, seconds(step));
    score_.bar = seconds(stepsOfBar());
    return std::move(score_);
  }

 private:
  // The order of the cases matters: what none of them knows is taken for a line of notes, and
  // readLine complains if it is not. "bar" is a setting, while "bar:" would be notes.
  void understand(Words& words) {
    const std::string first = words[0];
    words.erase(words.begin());
    if (first == "loop")
      score_.loops = true;
    else if (first == "instrument")
      readInstrument(words);
    else if (first == "level" && words.size() == 1)
      score_.level = levelOf(words[0]);
    else if (first == "with" && words.size() == 1)
      readShared(words[0]);
    else if (float* setting = settingOf(first))
      *setting = number(words.empty() ? "" : words[0]);
    else if (first.starts_with('(') && first.ends_with("):"))
      phrases_[first.substr(0, first.size() - 1)] = spelled(words);
    else
      readLine(first, words);
    // seconds divides by both, so they are checked before another line can use them.
    if (tempo_ <= 0 || hurry_ <= 0) throw std::invalid_argument("a tempo is a number of beats a minute");
  }

  int stepsOfBar() const { return static_cast<int>(bar_); }

  float* settingOf(const std::string& word) {
    if (word == "bar") return &bar_;
    if (word == "tempo") return &tempo_;
    if (word == "swing") return &swing_;
    if (word == "raise") return &raise_;
    return word == "hurry" ? &hurry_ : nullptr;
  }

  void readShared(const std::string& name) {
    const std::string text = shared_ ? shared_(name) : "";
    // A shared text cannot share another, so texts that name each other cannot go round forever.
    if (text.empty() || isShared_) throw std::invalid_argument("there is no \"" + name + "\" to share here");
    isShared_ = true;
    read(text, "shared/" + name + ".txt");
    isShared_ = false;
  }

  static float number(const std::string& text) {
    const auto value = engine::toNumber<float>(text);
    if (!value) throw std::invalid_argument('"' + text + "\" is no number");
    return *value;
  }

  void readInstrument(const Words& words) {
    static const std::map<std::string, Wave> waves{{"sine", Wave::sine},     {"triangle", Wave::triangle},
                                                   {"square", Wave::square}, {"saw", Wave::saw},
                                                   {"noise", Wave::noise},   {"fm", Wave::fm},
                                                   {"pluck", Wave::pluck},   {"voice", Wave::voice}};
    static const std::map<std::string, float Instrument::*> settings{
        {"volume", &Instrument::volume},   {"attack", &Instrument::attack},
        {"decay", &Instrument::decay},     {"sustain", &Instrument::sustain},
        {"release", &Instrument::release}, {"vibrato", &Instrument::vibrato},
        {"detune", &Instrument::detune},   {"pan", &Instrument::pan},
        {"echo", &Instrument::echo},       {"room", &Instrument::room},
        {"cutoff", &Instrument::cutoff},   {"lowcut", &Instrument::lowcut},
        {"ratio", &Instrument::ratio},     {"depth", &Instrument::depth},
        {"formant", &Instrument::formant}};
    if (words.empty()) throw std::invalid_argument("an instrument has a name");
    // A name that is known already is changed, not made anew: "instrument bell cutoff=900" leaves
    // the bell's other settings. Notes point to their instrument, so those read before sound
    // changed as well.
    Instrument& made = score_.instruments[words[0]];
    for (size_t i = 1; i < words.size(); ++i) {
      const size_t equals = words[i].find('=');
      const std::string name = words[i].substr(0, equals);
      // A word without an equals sign is the wave.
      if (equals == std::string::npos) {
        if (!waves.contains(name)) throw std::invalid_argument("there is no wave \"" + name + '"');
        made.wave = waves.at(name);
        continue;
      }
      const std::string value = words[i].substr(equals + 1);
      // Only low takes a key such as c4. Empty vowels fall through to the error, as the voice has
      // to pick one of them.
      if (name == "low")
        made.low = keyOf(value);
      else if (name == "vowels" && !value.empty())
        made.vowels = value;
      else if (const auto found = settings.find(name); found != settings.end())
        made.*found->second = number(value);
      else
        throw std::invalid_argument("no setting \"" + words[i] + '"');
    }
    // The envelope divides by these times, so 0 becomes a millisecond.
    for (float* time : {&made.attack, &made.decay, &made.release}) *time = std::max(*time, 0.001f);
  }

  // Phrases are replaced by what they stand for.
  Words spelled(const Words& words) const {
    // Phrases are stored already spelled out, so one pass is enough. A phrase can use only those
    // before it, never itself, and changing one later does not alter lines already read.
    Words all;
    for (const std::string& word : words) {
      if (!word.starts_with('(')) {
        all.push_back(word);
        continue;
      }
      const auto found = phrases_.find(word);
      if (found == phrases_.end()) throw std::invalid_argument("there is no phrase \"" + word + '"');
      all.insert(all.end(), found->second.begin(), found->second.end());
    }
    return all;
  }

  // The number of a word like "x4:"; "on:" repeats until the end.
  static int repetitions(std::string_view word) {
    if (word == "on:") return endless;
    if (!word.starts_with('x') || !word.ends_with(':')) return 0;
    return engine::toNumber<int>(word.substr(1, word.size() - 2)).value_or(0);
  }

  // The length in a note like "c4:2" or "c4:~". Without one it is a step, and for chords a bar. 0 when it is
  // no length.
  int lengthOf(std::string_view word, const std::string& line) {
    const size_t colon = word.find(':');
    if (colon == word.npos) return line == harmony ? stepsOfBar() : 1;
    const std::string_view length = word.substr(colon + 1);
    // With chords at steps 0 and 16, "c4:~" at step 12 lasts 4. What is no number becomes 0, which
    // readLine refuses, as it does "~" after the last chord has ended.
    return length == "~" ? restOfChord(steps_[line]) : engine::toNumber<int>(length).value_or(0);
  }

  void readLine(std::string name, Words words) {
    int times = 1;
    if (name.ends_with(':')) {
      name.pop_back();
    } else {
      // "bell x4:" has its count as the next word, while "bell:" plays once.
      times = words.empty() ? 0 : repetitions(words[0]);
      if (times < 1) throw std::invalid_argument(R"(a line of notes begins like "bell:" or "bell x4:")");
      words.erase(words.begin());
    }
    if (name != harmony && !score_.instruments.contains(name))
      throw std::invalid_argument("there is no instrument \"" + name + '"');
    words = spelled(words);
    for (int i = 0; i < times && !words.empty(); ++i)
      for (const std::string& word : words) {
        // "on:" goes on until the chords end, so these must be there already; for the chords
        // themselves it adds nothing. It is asked before each word, so the last note may reach
        // beyond the end.
        if (times == endless && steps_[name] >= steps_[harmony]) return;
        const int steps = lengthOf(word, name);
        if (steps < 1) throw std::invalid_argument('"' + word + "\" has no length");
        const std::string what = word.substr(0, word.find(':'));
        if (name == harmony)
          addChord(what);
        else if (what != ".")
          addNotes(name, what, steps);
        // A rest moves the position too, but makes no note and does not count as a syllable.
        steps_[name] += steps;
      }
  }

  void addChord(const std::string& name) {
    try {
      // Stored under the step where it begins; it holds until the next one.
      chords_[steps_[harmony]] = chordOf(name);
    } catch (const std::invalid_argument&) {
      throw std::invalid_argument('"' + name + "\" is no chord like C, F#m7 or G/B");
    }
  }

  int restOfChord(int step) {
    // The last chord has no follower, so it ends where the line of chords does.
    const auto next = chords_.upper_bound(step);
    return (next != chords_.end() ? next->first : steps_[harmony]) - step;
  }

  // Notes that begin together, such as "c4+e4!".
  void addNotes(const std::string& name, std::string what, int steps) {
    const Instrument& instrument = score_.instruments.at(name);
    const int start = steps_[name];
    // The number goes up once for each word, so notes that begin together share it and a voice
    // sings them on the same vowel. The instrument is kept by address and must stay where it is as
    // long as the notes.
    Note note{.instrument = &instrument, .start = seconds(start), .number = counts_[name]++};
    // Taken between two steps rather than from the count, as swing makes steps unequal.
    note.length = seconds(start + steps) - note.start;
    if (what.ends_with('!')) {
      note.stress = 1.4f;
      what.pop_back();
    }
    std::istringstream parts(what);
    for (std::string one; std::getline(parts, one, '+');) {
      const size_t glide = one.find('>');
      try {
        const int key = keyAt(one.substr(0, glide), start, instrument);
        const int last = glide == one.npos ? key : keyAt(one.substr(glide + 1), start, instrument);
        // raise is in semitones and comes last, so it moves chord notes and named ones alike.
        note.from = hertz(static_cast<float>(key) + raise_);
        note.to = hertz(static_cast<float>(last) + raise_);
      } catch (const std::invalid_argument&) {
        throw std::invalid_argument('"' + one + "\" is no note like c4 or f#5, nor one of a chord's");
      }
      score_.notes.push_back(note);
    }
  }

  const Chord& chordAt(int step) const {
    // The chord before the first one that begins later is the present one. Before the first chord
    // there is none; after the last it stays in force.
    const auto next = chords_.upper_bound(step);
    if (next == chords_.begin()) throw std::invalid_argument("no chord");
    return std::prev(next)->second;
  }

  // "c4", or a note of the present chord: "1" to "9" in the order of the hand, "I" to "VIII" above its bass.
  int keyAt(const std::string& name, int step, const Instrument& instrument) const {
    static const std::map<std::string_view, size_t> places{{"III", 1}, {"V", 2}, {"VII", 3}};
    const int low = static_cast<int>(instrument.low);
    if (const auto finger = engine::toNumber<size_t>(name); finger && *finger > 0) {
      const Chord& chord = chordAt(step);
      std::vector<int> hand;
      // Each tone goes to its lowest key from low upwards, so the hand changes little between
      // chords. From 60, G gives 67, 71 and 62, sorted 62, 67, 71; "4" is then 62 an octave up,
      // 74.
      for (const int tone : chord.tones) hand.push_back(keyFrom(low, chord.root + tone));
      std::sort(hand.begin(), hand.end());
      const size_t place = *finger - 1;
      return hand[place % hand.size()] + octave * static_cast<int>(place / hand.size());
    }
    if (name != "I" && name != "VIII" && !places.contains(name)) return keyOf(name);
    const Chord& chord = chordAt(step);
    const int bass = keyFrom(low, chord.bass);
    if (name == "I") return bass;
    const bool hasPlace = name != "VIII" && places.at(name) < chord.tones.size();
    // The search starts one above the bass, so a tone equal to it moves up: from 60, G/B has its
    // bass at 71 and "III" at 83. A "VII" in a chord of three tones becomes the octave, like
    // "VIII".
    return hasPlace ? keyFrom(bass + 1, chord.root + chord.tones[places.at(name)]) : bass + octave;
  }

  // The time at which a step begins. With swing, the middle of each beat comes late, and its four steps are
  // spread around that.
  float seconds(int step) const {
    constexpr float beat = 4;
    const float within = static_cast<float>(step % 4), whole = static_cast<float>(step) - within;
    // A swing of 0.2 puts the middle at 2.4, so the steps of a beat begin at 0, 1.2, 2.4 and 3.2;
    // beats stay in place. At 1 the middle would fall on the next beat.
    const float middle = 2 * (1 + swing_);
    const float late = within < 2 ? within * middle / 2 : middle + (within - 2) * (beat - middle) / 2;
    // A step is a quarter of a beat, 15 / tempo seconds, or 0.125 at 120. The time is counted from
    // step 0 at the present tempo, so a new tempo does not move notes already read.
    return (whole + late) * 15 / (tempo_ * hurry_);
  }

  const Shared& shared_;
  Score score_;
  std::map<std::string, int> steps_, counts_;
  std::map<int, Chord> chords_;
  std::map<std::string, Words> phrases_;
  std::string name_;
  int line_ = 0;
  bool isShared_ = false;
  float bar_ = 16, tempo_ = 120, swing_ = 0, raise_ = 0, hurry_ = 1;
};

}  // namespace

Score readScore(std::string_view text, const std::string& name, const Shared& shared) {
  Reader reader(shared);
  // Read first and by the same reader, so the score can use these instruments and change them, and
  // settings made there still hold.
  if (shared) reader.read(shared("instruments"), "shared/instruments.txt");
  reader.read(text, name);
  return reader.finish();
}

}  // namespace synth
