#include "data/records/names.h"

#include <gtest/gtest.h>

#include <boost/json.hpp>

namespace data {
namespace {

struct Hero {
  Text<61> nickName;
  Text<60> codes;
  void fields(auto&& f) { FIELDS(nickName, codes); }
};

TEST(Names, ArriveWithoutCodes) {
  const std::pair<const char*, const char*> cases[] = {
      {"Ann", "Ann"},
      {"[FF0000]Ann[-]", "Ann"},
      {"[FF[FF0000]0000]Ann", "Ann"},
      {"[0[-]0FF[00112233]00]A\nn[n]", "A n[n]"},
      {"\xFFnn[-", "\uFFFDnn[-"},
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
      R"({"list":[{"kickerNickName":"\u005bFF0000]A\nb","desc":"[FF0000]c"}],"guildname":7})");
  makeNamesPlain(reply);
  EXPECT_EQ(reply,
            boost::json::parse(R"({"list":[{"kickerNickName":"A b","desc":"[FF0000]c"}],"guildname":7})"));
}

}  // namespace
}  // namespace data
