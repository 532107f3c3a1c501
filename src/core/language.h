// What differs between the languages beside their texts. A new one is its row in language.cpp, its number in
// `ResourceManager::LANGUAGE_TYPE`, which servers and tables know, and its texts. What a row doesn't say is as in
// English.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

enum class StoreCurrency { dollar, dollarOfHongKong, won, yen };  // that of Hong Kong is taken only there

struct Language {
  std::string_view inFiles, inAddresses = "en";

  // --- its pictures, voices and fonts
  bool hasArt = false;  // else the English ones
  std::string_view pictures = "Sprite_en", voices = "en";
  std::string_view title = "LOGIN_TITLE_EN", titleSound = "FX_Title_En", introMusic = "_jp";
  std::string_view matchMusic = "Sound/SFX_Matching", matchWords = "flip/ENG_0{1..2}";
  std::string_view font = "Font_TTF/font_tessly", fontOfUpdate = "ExcludeAssetBundle/Font/arial";

  // --- how it writes numbers
  std::span<const std::string_view> tenThousands = {};  // its words for 10^4, 10^8, ...; none: K, M, B
  bool joinsTrillions = false;                          // 10^12 is written as 10^4 times 10^8
  std::string_view times = " x";
  StoreCurrency currency = StoreCurrency::dollar;

  // --- its words and letters
  bool isEnglish = false;         // months have English names, and a place is the "1st"
  bool isSpaced = false;          // blanks stand between the parts of a description
  bool hasConsonantKeys = false;  // names are found by the initial consonants of their syllables
  std::string_view inNotices = "EN", badWords = "kr";
  std::string_view letters = {};  // those beside the Latin ones, as in a pattern's brackets

  static std::span<const Language> all();   // by LANGUAGE_TYPE
  static const Language& of(int32_t type);  // a LANGUAGE_TYPE
  static const Language& current();
  static const Language& ofArt();  // whose pictures and voices there are
};
