#include "ui/search_box.h"

#include <gtest/gtest.h>

#include "core/resource_manager.h"

namespace {

TEST(SearchBox, FindsANameWhateverTheCaseOfItsLetters) {
  const auto matches = UISearchController::matcher("ÉCL");
  EXPECT_TRUE(matches("Grand éclair") && !matches("Clair"));
}

TEST(SearchBox, KoreansFindANameByItsConsonantsAndWhateverItsSpaces) {
  ResourceManager::SetLangType(ResourceManager::LANGUAGE_TYPE::LT_KOREAN);
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"ㅍㅇ", "파이어 볼", true}, {"ㅍㅇ", "파볼이", false},   {"ㅇㅂ", "파이어 볼", true},
      {"어 볼", "파이어볼", true}, {"어볼", "파이어 볼", true}, {"ㅍ이", "포도", true},
      {"파이", "파도", false}};
  for (const auto& [word, name, isFound] : cases)
    EXPECT_EQ(UISearchController::matcher(word)(name), isFound) << word << name;
}

}  // namespace
