/*
 * Runs the chat and nickname filters against small word lists in a temporary folder, and checks
 * which letters count as foreign in several languages. The fixture writes the lists, points the
 * assets at them and loads the texts before each filter test, then puts the old folder back. The
 * language test needs no lists and only switches the current language.
 */
#include "text/filter_texts.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/assets.h"
#include "engine/files.h"
#include "text/test_texts.h"

namespace {

struct FilterTest : testing::Test {
  const std::string before = engine::assets::folder();
  // The process id keeps test processes that run side by side out of each other's folder.
  const std::string folder = testing::TempDir() + "filters" + std::to_string(getpid());
  TestTexts texts;

  void list(const std::string& name, std::string_view words) {
    engine::files::write(folder + "/Data/FilterData/" + name + ".txt",
                         {reinterpret_cast<const uint8_t*>(words.data()), words.size()});
  }
  FilterTest() {
    // This list has a byte order mark and CR LF line ends, the next one plain LF, so that both
    // kinds of file are read.
    list("chat_kr", "\xEF\xBB\xBFtoad\r\nMug Wump\r\nno\r\n바보\r\nlongestword\r\n");
    list("nick_kr", "no\nking\nQueen\n");
    list("special_character", "*\n.\n#\n");
    engine::files::write(folder + "/Data_String/String_en.bytes", {});
    engine::assets::setFolder(folder);
    // Loading comes last, because the lists and the folder have to be in place by then.
    StringManager::Instance().LoadData("en");
  }
  ~FilterTest() override {
    engine::assets::setFolder(before);
    std::filesystem::remove_all(folder);
  }
};

// A mask has one sign for each letter, not for each byte, and blanks, signs and digits between the
// letters of a word stay.
TEST_F(FilterTest, MasksBannedWordsOfTheChat) {
  const std::pair<const char*, const char*> cases[] = {
      {"Hello You", "Hello You"},
      {"A Toad!", "A ####!"},
      {"t o.a*d T", "# #.#*# T"},
      {"t1o2a3d 4", "#1#2#3# 4"},
      {"mugwump Toad toad", "####### #### ####"},
      {"ｔｏａｄ　ＯＫ", "#### OK"},
      {"no", "no"},  // too short a word for the chat
      {"너 바 보", "너 # #"},
      {"longestword", "###########"},  // longer than any of the other list
      {"to#toad#ad", "to######ad"},
      {"Привет Ångström", "Привет Ångström"},
      {"", ""},
      {"\xFF toad", "\xEF\xBF\xBD ####"},
  };
  for (const auto& [text, masked] : cases) EXPECT_EQ(strings().FilterChatting(text), masked);
}

TEST_F(FilterTest, NamesTheBannedWord) {
  EXPECT_EQ(strings().FilterNickName("Knight"), "");
  // Of several banned words one is named, in small letters however the list or the name writes it.
  EXPECT_EQ(strings().FilterNickName("king no Q.U.E.E.N"), "queen");
  EXPECT_EQ(strings().FilterNickName("n0o k1ing"), "king");
  EXPECT_EQ(strings().FilterChatting("a toad", false), "toad");
}

TEST(LanguageLetters, OfNamesAreKnown) {
  using Language = ResourceManager::LANGUAGE_TYPE;
  const TestTexts none;
  const struct {
    const char* name;
    bool korean, japanese, english;
  } cases[] = {
      {"", false, false, false},     {"Ann B. 3", false, false, false}, {"a\xC2\xA0z", false, false, false},
      {"홍길동", false, true, true}, {"ひろ", true, false, true},       {"広", true, true, true},
      {"a_b", true, true, true},
  };
  for (const auto& [name, korean, japanese, english] : cases) {
    const auto differs = [&](int32_t language) {
      // The language is set before the question, since the letters are taken from the current one.
      ResourceManager::SetLangType(language);
      return strings().IsExistMismatchedLanguage(name);
    };
    EXPECT_EQ(differs(Language::LT_KOREAN), korean) << name;
    EXPECT_EQ(differs(Language::LT_JAPANESE), japanese) << name;
    EXPECT_EQ(differs(Language::LT_TAIWAN), english) << name;
  }
}

}  // namespace
