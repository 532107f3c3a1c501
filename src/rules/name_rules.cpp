#include "rules/name_rules.h"

#include "core/unicode.h"
#include "data/records/define.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_limit.h"
#include "text/string_manager.h"

namespace {

constexpr int32_t guildNameRoom = 60;  // bytes in the messages; letters of some languages take several

// The length in UTF-16 units: a letter beyond U+FFFF counts as two.
int64_t length(std::u32string_view name) {
  return std::ssize(name) + std::ranges::count_if(name, [](char32_t letter) { return letter > 0xFFFF; });
}

// The first sign in it that no name may have, or nothing. A space is told by its name: nobody would see it.
std::string forbiddenSign(std::u32string_view name) {
  constexpr char32_t wideSpace = 0x3000;
  for (const char32_t sign : Define::NICKNAME_FILTER)
    if (name.find(sign) != name.npos)
      return sign == U' ' || sign == wideSpace ? text::of("sign_space") : utf8(std::u32string_view(&sign, 1));
  return {};
}

}  // namespace

Refusal whyNotNickname(const std::string& name) {
  constexpr int64_t least = 2, most = 12;
  const std::u32string typed = letters(name);
  if (const int64_t count = length(typed); count < least || count > most) return Refusal::toast("s1947");
  if (const std::string sign = forbiddenSign(typed); !sign.empty())
    return Refusal::toast("ERROR_FILTER_STRING", sign);
  if (const std::string word = strings().FilterNickName(name); !word.empty())
    return Refusal::toast("ERROR_FILTER_STRING", word);
  return {};
}

int32_t mostGuildLetters() { return std::min(uiLimit(UIDefine::MAX_GUILD_NAME), guildNameRoom); }

Refusal whyNotGuildName(std::string_view name) {
  constexpr int64_t least = UIDefine::GuildNameMin;
  const int64_t most = mostGuildLetters();
  const std::u32string typed = letters(name);
  if (const int64_t count = std::ssize(typed); count < least || count > most)
    return Refusal::dialog("GUILD_CREATE_NAME_LIMIT", least, most);
  if (const std::string sign = forbiddenSign(typed); !sign.empty())
    return Refusal::dialog("ERROR_FILTER_STRING", sign);
  if (const std::string word = strings().FilterChatting(name, false); !word.empty())
    return Refusal::dialog("ERROR_FILTER_STRING", word);
  return name.size() > guildNameRoom ? Refusal::dialog("guild_name_too_long") : Refusal();
}

const SHOP_INFO* nicknameOffer() {
  const auto offers = tables().GetShopList(Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME);
  return offers.empty() || offers[0]->saleType == 0 ? nullptr : offers[0];
}
