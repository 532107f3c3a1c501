// The texts that the game shows, by string key: the player's language, then English, then the key itself, so
// that a missing text never fails.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "text/format.h"

namespace widget {
class Label;
}

struct StringInfo {
  std::string index;
  std::optional<std::string> text;  // none: the table names the key without a text
  int32_t fontSize = 0;             // 0: none of its own
};

class StringTables {
 public:
  static constexpr std::string_view ExcludeAssetBundlePath = "ExcludeAssetBundle";

  // --- look-up. A text that cannot be filled with the values is shown as it is.
  std::string GetString(std::string_view index) const;
  std::string GetString(std::string_view index, const text::Value& arg) const;
  // The key when the text has no place for the last value.
  std::string Format(std::string_view index, text::Values args) const;
  // Up to five values; a placeholder whose value is none stays as it is.
  std::string GetSpecialString(std::string_view index, const text::Value& val0 = {},
                               const text::Value& val1 = {}, const text::Value& val2 = {},
                               const text::Value& val3 = {}, const text::Value& val4 = {}) const;
  // The same; an unknown key is followed by the values, and a text that cannot be filled is empty.
  std::string GetSpecialString2(std::string_view index, text::Values args = {}) const;
  // Above 0 if the text has one of the first four placeholders. It is no count: "{0} {1}" gives 1.
  int GetSpecialStringIndexCount(std::string_view index) const;

  StringInfo GetStringInfo(std::string_view index) const;
  bool IsStringKeyValid(std::string_view index) const;  // whether it has a text other than itself
  void FillLabel(widget::Label& label, std::string_view index) const;

  // --- loading
  void LoadFirstData(std::string_view strLanguageID);  // what is shown before anything is downloaded
  void LoadData(std::string_view strLanguageID, bool force = false);
  void Clear();
  bool isLoad = false;

  // Adds the records of one file. On the first load the last record of a key counts, afterwards the first.
  void BinaryReaderToStringInfo(std::span<const uint8_t> file, bool first, bool isDefaultLang);

 protected:
  StringTables() = default;
  ~StringTables() = default;
  virtual void LoadFilter() {}

 private:
  using Table = std::map<std::string, StringInfo, std::less<>>;

  const StringInfo* find(std::string_view index) const;
  std::optional<std::string> special(std::string_view index, text::Values args) const;
  bool LoadFromFile(std::string_view strLanguageID, bool isDefaultLang);
  void LoadFromResourceManager(std::string_view strLanguageID, bool first, bool isDefaultLang);

  Table dicStr_, dicDefaultStr_;
};
