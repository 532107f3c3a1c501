#include "text/word_forms.h"

#include <algorithm>

#include "core/unicode.h"

namespace text {

namespace {

constexpr std::string_view digits = "0123456789";

constexpr bool isLetter(char byte) { return (byte | 32) >= 'a' && (byte | 32) <= 'z'; }
constexpr bool isCapital(char byte) { return byte >= 'A' && byte <= 'Z'; }
constexpr bool isOneOf(char byte, std::string_view all) { return all.find(byte) != all.npos; }

// The end of what is written. What stands further away changes no word, and looking back over all of it for each one
// would take minutes in a long text.
std::string_view nearEnd(std::string_view written) {
  constexpr size_t enough = 300;
  return written.substr(written.size() - std::min(written.size(), enough));
}

// --- Korean particles

constexpr struct {
  std::string_view both, afterConsonant, afterVowel;
} particles[] = {
    {"을(를)", "을", "를"}, {"를(을)", "을", "를"},   {"이(가)", "이", "가"}, {"가(이)", "이", "가"},
    {"은(는)", "은", "는"}, {"는(은)", "은", "는"},   {"과(와)", "과", "와"}, {"와(과)", "과", "와"},
    {"아(야)", "아", "야"}, {"(으)로", "으로", "로"}, {"(이)", "이", ""},
};

enum class Sound { Unknown, Vowel, Consonant, L };

// The last letter or digit decides. Quotes and signs are silent, and so are colour codes and what stands in
// brackets behind a name: "Gold" (5).
std::string_view spoken(std::string_view text) {
  constexpr std::string_view silentSigns[] = {"”", "’", "」", "』", "》", "〉", "】", "…", "★", "☆", "♥"};
  while (!text.empty()) {
    const char last = text.back();
    if (isLetter(last) || isOneOf(last, digits) || isOneOf(last, "%}")) break;
    size_t length = 1;
    if (last == ')' || last == ']') {
      const size_t open = text.rfind(last == ')' ? '(' : '[');
      if (open != 0 && open != text.npos) length = text.size() - open;
    } else if (static_cast<unsigned char>(last) >= 0x80) {
      const auto* sign = std::ranges::find_if(silentSigns, [&](auto one) { return text.ends_with(one); });
      if (sign == std::end(silentSigns)) break;
      length = sign->size();
    }
    text.remove_suffix(length);
  }
  return text;
}

Sound ofDigit(char digit) {
  if (isOneOf(digit, "2459")) return Sound::Vowel;             // 이, 사, 오, 구
  return isOneOf(digit, "178") ? Sound::L : Sound::Consonant;  // 일, 칠, 팔; 영, 삼, 육, and 십 to 억
}

// How a Latin word ends when Koreans read it: Kim, Jack and Apple end in a consonant, Anna, Max and Mike in a
// vowel. Capitals and single letters are spelt out: 5M ends in "em".
Sound ofLatin(std::string_view text) {
  const auto letter = [&](size_t fromEnd) {
    const char found = fromEnd < text.size() ? text[text.size() - 1 - fromEnd] : '\0';
    return isLetter(found) ? static_cast<char>(found | 32) : '\0';
  };
  const char last = letter(0), second = letter(1), third = letter(2);
  if (second == '\0' || (isCapital(text.back()) && isCapital(text[text.size() - 2]))) {
    if (isOneOf(last, "lr")) return Sound::L;
    return isOneOf(last, "mn") ? Sound::Consonant : Sound::Vowel;
  }
  const bool hasSilentE = last == 'e' && third != '\0' && isOneOf(second, "lmn");
  const char end = hasSilentE ? second : last;
  if (end == 'l') return Sound::L;
  if (isOneOf(end, "mn") || (last == 'g' && second == 'n') || (last == 'k' && second == 'c'))
    return Sound::Consonant;
  const bool isShort = isOneOf(second, "aeiou") && !(third != '\0' && isOneOf(third, "aeiou"));
  return isOneOf(last, "bckpt") && isShort ? Sound::Consonant : Sound::Vowel;
}

Sound lastSound(std::string_view text) {
  text = spoken(text);
  if (text.empty() || text.back() == '}') return Sound::Unknown;  // a value that is filled in later
  const char last = text.back();
  if (last == '%') return Sound::Vowel;
  if (isOneOf(last, digits)) return ofDigit(last);
  if (isLetter(last)) return ofLatin(text);
  // Unicode has the syllables in the order of their parts, that of their ending last.
  constexpr char32_t firstSyllable = U'가', lastSyllable = U'힣', endings = 28, l = 8;
  const char32_t syllable = letters(text).back();
  if (syllable < firstSyllable || syllable > lastSyllable) return Sound::Unknown;
  const char32_t ending = (syllable - firstSyllable) % endings;
  if (ending == 0) return Sound::Vowel;
  return ending == l ? Sound::L : Sound::Consonant;
}

size_t chooseParticle(std::string& written, std::string_view rest) {
  const auto* found =
      std::ranges::find_if(particles, [&](const auto& one) { return rest.starts_with(one.both); });
  if (found == std::end(particles)) return 0;
  const Sound sound = lastSound(nearEnd(written));
  if (sound == Sound::Unknown) return 0;
  const bool isSoft = sound == Sound::Vowel || (sound == Sound::L && found->both == "(으)로");  // 서울로
  written += isSoft ? found->afterVowel : found->afterConsonant;
  return found->both.size();
}

// --- English plurals

size_t choosePlural(std::string& written, std::string_view rest) {
  constexpr std::string_view endings[] = {"(s)", "(es)", "(ies)"};
  const auto* found = std::ranges::find_if(endings, [&](auto one) { return rest.starts_with(one); });
  if (found == std::end(endings) || written.empty() || !isLetter(written.back())) return 0;
  const std::string_view near = nearEnd(written);
  const size_t number = near.find_last_of(digits);
  if (number == near.npos || near[number + 1] == '}') return 0;  // a value that is filled in later
  const bool isWhole = number == 0 || !isOneOf(near[number - 1], "0123456789.,");
  const bool hasUnit = isLetter(near[number + 1]);  // 1K points
  const bool isOne = near[number] == '1' && isWhole && !hasUnit;
  if (!isOne) {
    if (*found == "(ies)") written.pop_back();
    written += found->substr(1, found->size() - 2);
  }
  return found->size();
}

}  // namespace

size_t chooseForm(std::string& written, std::string_view rest) {
  const size_t length = choosePlural(written, rest);
  return length > 0 ? length : chooseParticle(written, rest);
}

std::string_view ordinalEnding(int64_t number) {
  if (number / 10 % 10 == 1) return "th";
  switch (number % 10) {
    case 1:
      return "st";
    case 2:
      return "nd";
    case 3:
      return "rd";
    default:
      return "th";
  }
}

}  // namespace text
