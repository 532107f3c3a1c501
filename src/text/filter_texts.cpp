#include "text/filter_texts.h"

#include "core/pattern.h"
#include "core/resource_manager.h"

using Language = ResourceManager::LANGUAGE_TYPE;

void FilterTexts::LoadFilter() {
  const int32_t language = ResourceManager::LangType();
  const bool chinese = language == Language::LT_CHINESE || language == Language::LT_TAIWAN;
  const std::string folder = "Data/FilterData/", ending = chinese ? "cs" : "kr";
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
  // Letters, digits, dots and blanks, which every language uses.
#define LATIN R"([^a-zA-Z0-9.\x{85}\t-\r\p{Z})"
  static const Pattern notEnglish(LATIN "]"), notJapanese(LATIN R"(\x{3040}-\x{30FF}])"),
      notKorean(LATIN R"(\x{AC00}-\x{D7AF}\x{1100}-\x{11FF}\x{3130}-\x{318F}])");
#undef LATIN
  switch (ResourceManager::LangType()) {
    case Language::LT_KOREAN:
      return notKorean.isFoundIn(inputStr);
    case Language::LT_JAPANESE:
      return notJapanese.isFoundIn(inputStr);
    default:
      return notEnglish.isFoundIn(inputStr);
  }
}
