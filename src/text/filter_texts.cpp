#include "text/filter_texts.h"

#include "core/language.h"
#include "core/pattern.h"

void FilterTexts::LoadFilter() {
  const std::string folder = "Data/FilterData/", ending(Language::current().badWords);
  stringFilter_.LoadBanList(folder + "chat_" + ending, true);
  stringFilter_.LoadBanList(folder + "nick_" + ending, false);
  stringFilter_.LoadSpecialCharacter(folder + "special_character");
}

std::string FilterTexts::FilterChatting(std::string_view source) const {
  std::string text(source);
  stringFilter_.FilteringEntireChat(text, true, true);
  return text;
}

std::string FilterTexts::FilterChatting(std::string_view source, bool replace) const {
  std::string text(source);
  return stringFilter_.FilteringEntireChat(text, true, replace);
}

std::string FilterTexts::FilterNickName(std::string_view source) const {
  std::string text(source);
  return stringFilter_.FilteringEntireChat(text, false, false);
}

// Chooses a font, and is no check of names: signs count, too, and in most languages all but Latin letters.
bool FilterTexts::IsExistMismatchedLanguage(std::string_view inputStr) const {
  static std::map<std::string_view, Pattern> others;
  const std::string_view own = Language::current().letters;
  // Letters, digits, dots and blanks are in every language.
  const std::string pattern = R"([^a-zA-Z0-9.\x{85}\t-\r\p{Z})" + std::string(own) + "]";
  return others.try_emplace(own, pattern).first->second.isFoundIn(inputStr);
}
