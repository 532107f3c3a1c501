#include "data/records/names.h"

#include <gtest/gtest.h>

#include <boost/json.hpp>

#include "core/unicode.h"

namespace data {
namespace {

struct Hero {
  Name nickName;
  Text<60> codes;
  void fields(auto&& f) { FIELDS(nickName, codes); }
};

TEST(Names, CanBeInvisible) {
  for (const char* text : {"", " ", "\u2060", "\u3164\u200D", "\u00A0\uFE0F"})
    EXPECT_FALSE(hasVisibleLetter(text));
  for (const char* text : {"a", " \uAC00", "."}) EXPECT_TRUE(hasVisibleLetter(text));
}

TEST(Names, ArriveWithoutCodes) {
  const std::pair<const char*, const char*> cases[] = {
      {"Ann", "Ann"},
      {"[FF0000]Ann[-]", "Ann"},
      {"[FF[FF0000]0000]Ann", "Ann"},
      {"[0[-]0FF[00112233]00]A\nn[n]", "A n[n]"},
      {"\xFFnn[-", "\uFFFDnn[-"},
      {"hello\u3000\u3000 \u2800\u3164\u2028Bob: hi", "hello Bob: hi"},  // would begin a line of its own
      {"Swift\u200BLynx\u200D3", "Swift Lynx 3"},
      {"Ann\uE000", "Ann "},                                     // the game's own sign
      {"\u0645\u06CC\u200C\u0631", "\u0645\u06CC\u200C\u0631"},  // Persian joins its letters or not
      {"\U0001F469\u200D\U0001F4BB\u2764\uFE0F", "\U0001F469\u200D\U0001F4BB\u2764\uFE0F"},
  };
  for (const auto& [sent, read] : cases) {
    EXPECT_EQ(plainText(sent), read);
    Hero hero{sent, sent};
    NamesMadePlain names;
    hero.fields(names);
    EXPECT_EQ(hero.nickName, read);
    EXPECT_EQ(hero.codes, sent);
  }
  boost::json::value reply = boost::json::parse(
      R"({"list":[{"kickerNickName":"\u005bFF0000]A\nb","desc":"[FF0000]c"}],"guildname":null,"text":null})");
  makeNamesPlain(reply);
  EXPECT_EQ(reply,
            boost::json::parse(
                R"({"list":[{"kickerNickName":"A b","desc":"[FF0000]c"}],"guildname":"","text":null})"));
}

}  // namespace
}  // namespace data
