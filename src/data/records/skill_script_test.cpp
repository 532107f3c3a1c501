#include "data/records/skill_script.h"

#include <gtest/gtest.h>

namespace {

std::string shown(const std::vector<SKILL_SCRIPT>& scripts) {
  std::string text;
  for (const auto& script : scripts) {
    text += script.name;
    for (const auto& arg : script.args) text += "|" + arg;
    text += ";";
  }
  return text;
}

TEST(SkillScript, ReadsCommands) {
  const std::pair<const char*, const char*> cases[] = {
      {"select(bank),receive(0,30)", "select|bank;receive|0|30;"},
      {"f()", "f;"},
      {" a ( b , c d )x", "a|b|c|d;"},
      {"a(b", ""},
      {"", ""},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(shown(parseScripts(text)), expected) << text;
  EXPECT_THROW(parseScripts("a()()"), std::invalid_argument);
}

TEST(SkillScript, ReadsRestrictionsAndOptions) {
  const std::pair<const char*, const char*> restrictions[] = {{"(5,1)(12)", "5,1,0;12,0,0;"},
                                                              {"1,2 3", "1,2,0;3,0,0;"},
                                                              {"(1,2,3,4) , (7,8,9)", "1,0,0;7,8,9;"},
                                                              {"", ""}};
  for (const auto& [text, expected] : restrictions) {
    std::string read;
    for (const auto& [type, value, value2] : parseRestrictions(text))
      read += std::to_string(type) + "," + std::to_string(value) + "," + std::to_string(value2) + ";";
    EXPECT_EQ(read, expected) << text;
  }
  EXPECT_THROW(parseRestrictions("(5,x)"), std::invalid_argument);
  EXPECT_THROW(parseRestrictions("(3000000000)"), std::invalid_argument);

  const auto options = parseOptions("12;7(3)");
  ASSERT_EQ(options.size(), 2u);
  EXPECT_EQ(options[0].id, 12);
  EXPECT_EQ(options[0].buffType, 0);
  EXPECT_EQ(options[1].id, 7);
  EXPECT_EQ(options[1].buffType, 3);
}

}  // namespace
