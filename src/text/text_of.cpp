#include "text/text_of.h"

#include "text/string_manager.h"

std::string text::filled(std::string_view key, Values values) {
  const StringManager& texts = StringManager::Instance();
  return values.empty() ? texts.GetString(key) : texts.GetSpecialString2(key, values);
}
