// A key without a text is shown as it is. The sources tell which ones the game asks for.
#include <gmock/gmock.h>

#include <set>

#include "testing/game_sources.h"
#include "text/string_manager.h"

namespace {

// All keys that the first argument of a call can be. Those that are put together at run time are left out.
std::set<std::string> keysAskedFor(std::string_view code) {
  std::set<std::string> keys;
  int depth = 0;
  for (size_t at = 0; at < code.size() && (depth > 0 || (code[at] != ',' && code[at] != ')')); ++at) {
    depth += (code[at] == '(' || code[at] == '{') - (code[at] == ')' || code[at] == '}');
    if (code[at] == '+') return {};
    if (code[at] != '"') continue;
    const size_t begin = at + 1;
    at = code.find('"', begin);
    const std::string_view key = code.substr(begin, at - begin);
    if (depth == 0 && key.find('{') == key.npos) keys.emplace(key);
  }
  return keys;
}

TEST(StringKeys, ThatTheGameAsksForHaveTexts) {
  StringManager::Instance().LoadData("en");
  std::set<std::string> asked;
  for (const auto& [file, code] : gameSources())
    for (const std::string_view call :
         {"text::of(", "GetString(", "GetSpecialString(", "GetSpecialString2(", "strings().Format(",
          "ShowToastID(", "Refusal::toast(", "Refusal::dialog("})
      for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
        const size_t line = code.rfind('\n', at) + 1;
        if (code.substr(line, at - line).find("//") != code.npos) continue;
        for (const std::string& key : keysAskedFor(std::string_view(code).substr(at + call.size())))
          if (asked.insert(key).second) EXPECT_TRUE(strings().IsStringKeyValid(key)) << key << " in " << file;
      }
  EXPECT_GT(asked.size(), 1000u);
}

}  // namespace
