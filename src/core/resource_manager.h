// Where the game gets its authored things and data files from, and the language that it plays in.
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "core/saved.h"

inline const DeviceSaved<std::string> storedLanguage{"LOCAL_LANGUAGE", "en"};  // as in file names

class ResourceManager {
 public:
  struct LANGUAGE_TYPE {
    enum Type : int32_t {
      LT_KOREAN,
      LT_ENGLISH,
      LT_JAPANESE,
      LT_CHINESE,
      LT_TAIWAN,
      LT_VIETNAMESE,
      LT_THAI,
      LT_INDONESIAN,
      LT_MALAY,
      LT_RUSSIAN,
      LT_INVALID,
      LT_MAX = LT_INVALID
    };
  };

  // --- language
  static int32_t LangType();
  static void UseStoredLanguage();                           // as the player left it; English without one
  static void SetLangType(int32_t langType);                 // also stored for the next start
  static std::string_view GetLanguage(int32_t langType);     // as in file names: "en", "kr"
  static std::string_view GetURLLangType(int32_t langType);  // as in web addresses: "en", "ko"

  // The path of the font that has the language's letters; `isNull`: of the one with every letter. In the
  // update's scene that makes no difference.
  static std::string_view GetFont(bool isNull);
  static std::string_view GetFontArialUnicodeMS() { return GetFont(true); }

  // --- what there is, by its path without extension
  static bool Has(std::string_view path);
  static bool HasBytes(std::string_view path);
  static std::optional<std::vector<uint8_t>> LoadByte(std::string_view path, std::string_view ext = "bytes");
};

namespace util {
// The language that pictures, voices and links are made in: English where there are none (core/language.h).
int32_t GetResourceLangType();
std::string_view GetResourceLanguage();  // as in file names
}  // namespace util
