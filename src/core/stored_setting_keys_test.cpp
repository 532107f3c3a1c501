/*
 * Checks that a list comes back from its stored text, and that reading skips what is no number.
 */
#include "core/stored_setting_keys.h"

#include <gmock/gmock.h>

namespace StoredSettingKeys {
namespace {

using testing::ElementsAre;

TEST(StoredSettings, HoldListsOfNumbers) {
  const Saved<std::string> list{"list"};
  EXPECT_THAT(GetListInt(list, ","), ElementsAre());
  // Of these five parts two are empty and one is a letter.
  list.set("3,,x,-7,");
  EXPECT_THAT(GetListInt(list, ","), ElementsAre(3, -7));
  SetListInt(list, std::array{3, 7}, "; ");
  EXPECT_EQ(list.get(), "3; 7");
  EXPECT_THAT(GetListInt(list, "; "), ElementsAre(3, 7));
}

}  // namespace
}  // namespace StoredSettingKeys
