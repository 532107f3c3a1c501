#include "data/records/names.h"

#include <boost/json.hpp>

#include "core/unicode.h"
#include "engine/markup.h"

namespace data {

namespace {

// Scripts from the Arabic one on, and emojis, need joiners within a word. After other letters they would only hide
// that two names differ.
bool belongsTo(char32_t before, char32_t letter) {
  constexpr char32_t firstJoined = 0x600;
  const bool joins = letter == 0x200C || letter == 0x200D, selects = letter >= 0xFE00 && letter <= 0xFE0F;
  return (joins && before >= firstJoined) || (selects && before > ' ');
}

// With a run of blanks a line could look like two people's, and with letters that show nothing a name like somebody
// else's.
std::string withSingleBlanks(std::string_view text) {
  std::u32string plain;
  for (const char32_t letter : letters(text)) {
    const char32_t before = plain.empty() ? 0 : plain.back();
    if (!showsNothing(letter) || belongsTo(before, letter))
      plain += letter;
    else if (before != ' ')
      plain += ' ';
  }
  return utf8(plain);
}

}  // namespace

std::string plainText(std::string_view written, size_t longest) {
  std::string text;
  for (const char byte : repairedUtf8(firstBytes(written, longest))) {
    text += byte;
    if (byte != ']') continue;
    // A code may have ended here. Without it the letters around it may make another code, which is found when
    // that one ends.
    for (const size_t length : {3, 8, 10}) {  // [-], [RRGGBB], [RRGGBBAA]
      engine::Color color;
      bool back = false;
      if (length > text.size()) break;
      const std::string_view end = std::string_view(text).substr(text.size() - length);
      if (end[0] != '[' || engine::colorCode(end, color, back) != length) continue;
      text.resize(text.size() - length);
      break;
    }
  }
  return withSingleBlanks(text);
}

bool isName(std::string_view key) {
  const std::string name = lowerCase(key);
  return name.ends_with("nickname") || name.ends_with("nick_name") || name.ends_with("guildname");
}

std::string withoutNull(std::string text) { return text == "null" ? "" : text; }

void makeNamesPlain(boost::json::value& reply) {
  if (auto* list = reply.if_array())
    for (auto& item : *list) makeNamesPlain(item);
  if (auto* record = reply.if_object())
    for (auto& entry : *record) {
      const bool named = isName(entry.key());
      auto* text = entry.value().if_string();
      if (named && entry.value().is_null())
        entry.value() = "";
      else if (text == nullptr)
        makeNamesPlain(entry.value());
      else if (named)
        *text = plainText(*text);
    }
}

}  // namespace data
