// What players write to each other and call themselves.
#pragma once

#include "text/string_filter.h"
#include "text/string_tables.h"

class FilterTexts : public virtual StringTables {
 public:
  std::string FilterChatting(std::string_view source) const;  // with banned words masked
  // The banned word in it; "" for none, and always with `replace`.
  std::string FilterChatting(std::string_view source, bool replace) const;
  std::string FilterNickName(std::string_view source) const;

  // Whether a label needs the font with the letters of all languages. It is no check of names: signs such as
  // "_" count, too, and in most languages all but Latin letters.
  bool IsExistMismatchedLanguage(std::string_view inputStr) const;

 protected:
  void LoadFilter() override;

 private:
  StringFilter stringFilter_;
};
