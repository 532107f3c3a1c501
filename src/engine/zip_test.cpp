#include "engine/zip.h"

#include <gmock/gmock.h>

#include <cstring>

namespace engine {

TEST(Zips, ThatLieAboutAFileGiveNothing) {
  const std::vector<Zip::File> files{{"a.txt", std::string(5000, 'a')}};
  const std::string honest = Zip::pack(files);
  ASSERT_TRUE(Zip::open(honest)->isWhole());
  for (const uint32_t size : {10u, 9000u, 0xF0000000u}) {
    std::string lying = honest;
    std::memcpy(&lying[22], &size, sizeof size);
    std::memcpy(&lying[lying.rfind("PK\1\2") + 24], &size, sizeof size);
    const auto zip = Zip::open(lying);
    EXPECT_FALSE(zip && zip->isWhole()) << size;
  }
  std::string damaged = honest;
  ++damaged[14], ++damaged[damaged.rfind("PK\1\2") + 16];  // the check sums
  const auto zip = Zip::open(damaged);
  EXPECT_FALSE(zip && zip->isWhole());
}

TEST(Zips, LeaveOutWhatNobodyHereUnpacks) {
  constexpr uint16_t lzma = 14, unknown = 97;
  const std::vector<Zip::File> files{{"odd", std::string(5000, 'a')}, {"b\\", ""}, {"useful", "c"}};
  for (const uint16_t method : {lzma, unknown}) {
    std::string bytes = Zip::pack(files);
    std::memcpy(&bytes[8], &method, sizeof method);
    std::memcpy(&bytes[bytes.find("PK\1\2") + 10], &method, sizeof method);
    const auto zip = Zip::open(bytes);
    ASSERT_TRUE(zip && zip->isWhole()) << method;
    ASSERT_EQ(zip->entries().size(), 1u);
    EXPECT_EQ(zip->read(zip->entries()[0]), "c");
  }
}

}  // namespace engine
