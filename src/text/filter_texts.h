// What players write to each other and call themselves.
#pragma once

#include "text/string_filter.h"
#include "text/string_tables.h"

class FilterTexts : public virtual StringTables {
 public:
  std::string FilterChatting(std::string_view source) const;                // with banned words masked
  std::string FilterChatting(std::string_view source, bool replace) const;  // the banned word, or ""
  std::string FilterNickName(std::string_view source) const;                // the banned word, or ""

  // Whether there are letters that the language does not use, so that the label needs the font with every
  // one.
  bool IsExistMismatchedLanguage(std::string_view inputStr) const;

 protected:
  void LoadFilter() override;

 private:
  StringFilter stringFilter_;
};
