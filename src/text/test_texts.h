// String files for tests, and string tables that hold nothing else.
#pragma once

#include "core/resource_manager.h"
#include "text/string_manager.h"

struct TestText {
  std::string_view key;
  std::optional<std::string_view> text;  // none: the file gives none
  std::string_view fontSize = {};
};

inline std::vector<uint8_t> stringFile(std::initializer_list<TestText> texts) {
  std::vector<uint8_t> file;
  const auto put = [&](std::string_view piece) {
    for (int shift = 0; shift < 32; shift += 8) file.push_back(static_cast<uint8_t>(piece.size() >> shift));
    file.insert(file.end(), piece.begin(), piece.end());
  };
  for (const TestText& text : texts) {
    put(text.key);
    put(text.text.value_or(""));
    put(text.fontSize);
  }
  return file;
}

// Puts texts of the player's language in place of all others, until the test ends.
struct TestTexts {
  explicit TestTexts(std::initializer_list<TestText> texts = {},
                     int32_t language = ResourceManager::LANGUAGE_TYPE::LT_ENGLISH) {
    ResourceManager::SetLangType(language);
    StringManager::DoReset();
    add(texts);
  }
  ~TestTexts() {
    StringManager::DoReset();
    ResourceManager::SetLangType(before);
  }
  void add(std::initializer_list<TestText> texts, bool english = false) {
    StringManager::Instance().BinaryReaderToStringInfo(stringFile(texts), false, english);
  }
  const int32_t before = ResourceManager::LangType();
};
