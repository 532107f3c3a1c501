#include "text/string_filter.h"

#include "core/resource_manager.h"
#include "core/unicode.h"
#include "engine/assets.h"

namespace {

std::vector<std::u32string> linesOf(std::string_view path) {
  std::vector<std::u32string> lines;
  const auto bytes = ResourceManager::Has(path) ? engine::assets::bytes(path, "txt") : std::nullopt;
  if (!bytes) return lines;
  std::u32string text = letters({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
  if (text.starts_with(U'\uFEFF')) text.erase(0, 1);
  std::erase(text, U'\r');
  for (size_t from = 0; from < text.size();) {
    const size_t end = std::min(text.find(U'\n', from), text.size());
    lines.push_back(text.substr(from, end - from));
    from = end + 1;
  }
  return lines;
}

char32_t halfWidth(char32_t letter) {
  if (letter == 0x3000) return ' ';
  return letter >= 0xFF01 && letter <= 0xFF5E ? letter - 0xFEE0 : letter;
}

bool isDigit(char32_t letter) { return letter >= '0' && letter <= '9'; }

}  // namespace

void StringFilter::LoadBanList(std::string_view filterPath, bool isChat) {
  BanList& list = isChat ? chatWords_ : nicknameWords_;
  list = {};
  for (std::u32string& word : linesOf(filterPath)) {
    std::erase(word, U' ');
    std::ranges::transform(word, word.begin(), toLower);
    const bool isPairOfLetters = isChat && utf8(word).size() == 2;  // found inside too many harmless words
    if (word.empty() || isPairOfLetters) continue;
    list.longest = std::max(list.longest, word.size());
    list.words.insert(std::move(word));
  }
}

void StringFilter::LoadSpecialCharacter(std::string_view filterPath) {
  for (const std::u32string& line : linesOf(filterPath))
    if (line.size() == 1) specialCharList_.insert(line.front());
}

std::string StringFilter::FilteringEntireChat(std::string& chat, bool isChat, bool replace) const {
  const BanList& list = isChat ? chatWords_ : nicknameWords_;
  std::u32string text = letters(chat);
  std::ranges::transform(text, text.begin(), halfWidth);

  // The letters without blanks and signs, in lower case, and where in the text each of them stands.
  std::u32string searched;
  std::vector<size_t> place;
  for (size_t i = 0; i < text.size(); ++i)
    if (!isBlank(text[i]) && !specialCharList_.contains(text[i])) {
      searched += toLower(text[i]);
      place.push_back(i);
    }
  for (const bool withDigits : {true, false}) {
    if (!withDigits) {
      std::erase_if(place, [&](size_t i) { return isDigit(text[i]); });
      std::erase_if(searched, isDigit);
    }
    for (size_t length = std::min(list.longest, searched.size()); length > 0; --length)
      for (size_t from = 0; from + length <= searched.size(); ++from) {
        const auto window = std::u32string_view(searched).substr(from, length);
        if (!list.words.contains(window)) continue;
        if (!replace) {
          chat = utf8(text);
          return utf8(window);
        }
        for (size_t i = from; i < from + length; ++i) {
          text[place[i]] = '#';
          searched[i] = '#';
        }
      }
  }
  chat = utf8(text);
  return {};
}
