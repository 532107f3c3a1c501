#include "app/device_checks.h"

#include <gtest/gtest.h>

TEST(DeviceChecks, ReadLanguagesAndSizes) {
  const std::pair<const char*, int32_t> languages[] = {{"kr", 0}, {"fr", 1},    {"ja", 2},
                                                       {"zh", 3}, {"zh-TW", 4}, {"zh-Hans-CN", 3}};
  for (const auto& [code, language] : languages) EXPECT_EQ(util::GetTesslyLanguage(code), language) << code;
  EXPECT_EQ(util::GetMB(1572864), "1.5");
  EXPECT_EQ(util::GetMB(131072), "0.12");
}
