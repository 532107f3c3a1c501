/*
 * Refuses a nickname at the first failing check: length, then banned signs, then banned words; an
 * empty `Refusal` means that it passed.
 */
#include "rules/nickname_rules.h"

#include "core/unicode.h"
#include "data/records/define.h"
#include "text/string_manager.h"

namespace {

// As other programs count them.
int64_t length(std::u32string_view name) {
  // A letter beyond U+FFFF counts as two, as in UTF-16, so a single such letter already reaches
  // the least length of 2.
  return std::ssize(name) + std::ranges::count_if(name, [](char32_t letter) { return letter > 0xFFFF; });
}

}  // namespace

Refusal whyNotNickname(const std::string& name) {
  constexpr int64_t least = 2, most = 12;
  const std::u32string typed = letters(name);
  if (const int64_t count = length(typed); count < least || count > most) return Refusal::toast("s1947");
  for (const char32_t banned : Define::NICKNAME_FILTER)
    if (typed.find(banned) != typed.npos)
      return Refusal::toast("ERROR_FILTER_STRING", utf8(std::u32string_view(&banned, 1)));
  if (const std::string word = StringManager::Instance().FilterNickName(name); !word.empty())
    return Refusal::toast("ERROR_FILTER_STRING", word);
  return {};
}
