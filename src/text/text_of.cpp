#include "text/text_of.h"

#include "text/string_manager.h"

std::string text::filled(std::string_view key, Values values) {
  return values.empty() ? strings().GetString(key) : strings().GetSpecialString2(key, values);
}
