#include "engine/zip.h"

#include <gmock/gmock.h>

#include <cstring>
#include <thread>

#include "engine/files.h"
#include "engine/processor_time.h"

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
  ++damaged[14];
  ++damaged[damaged.rfind("PK\1\2") + 16];  // the check sums
  const auto zip = Zip::open(damaged);
  EXPECT_FALSE(zip && zip->isWhole());
}

TEST(Zips, WithTheSameLongDirectoryThousandsOfTimesAreGivenUp) {
  const std::vector<Zip::File> files{{"a", ""}};
  std::string bytes = Zip::pack(files);
  const size_t start = bytes.find("PK\1\2"), behind = bytes.find("PK\5\6");
  const std::string entry = bytes.substr(start, behind - start);
  std::string end = bytes.substr(behind);
  bytes.resize(start);
  constexpr uint16_t entries = 60'000, ends = 2'000;
  for (int i = 0; i < entries; ++i) bytes += entry;
  const auto size = static_cast<uint32_t>(entries * entry.size());
  std::memcpy(&end[8], &entries, 2);
  std::memcpy(&end[10], &entries, 2);
  std::memcpy(&end[12], &size, 4);
  for (uint16_t left = ends; left-- > 0; bytes += end) {
    const auto remark = static_cast<uint16_t>(left * end.size());
    std::memcpy(&end[20], &remark, 2);
  }
  const double before = processorTime();
  Zip::open(bytes);
  EXPECT_LT(processorTime() - before, 20) << "it would be an hour";
}

TEST(Zips, CanBeReadOnSeveralThreads) {
  const std::vector<Zip::File> files{{"a", std::string(1 << 20, 'a')}, {"b", std::string(1 << 20, 'b')}};
  const auto zip = Zip::open(Zip::pack(files));
  const auto readAll = [&](size_t which) {
    for (int i = 0; i < 20; ++i) EXPECT_EQ(zip->read(zip->entries()[which]), files[which].bytes);
  };
  const std::jthread other(readAll, 0);
  readAll(1);
}

TEST(Zips, AreNoEmptyFiles) {
  const std::string file = files::persistentData() + "/empty.zip";
  ASSERT_TRUE(files::write(file, {}));
  EXPECT_FALSE(Zip::openFile(file));
}

TEST(Zips, LeaveOutWhatNobodyHereUnpacks) {
  const std::vector<Zip::File> files{{"odd", std::string(5000, 'a')}, {"b\\", ""}, {"useful", "c"}};
  std::string bytes = Zip::pack(files);
  constexpr char wavPack = 97;
  bytes[8] = bytes[bytes.find("PK\1\2") + 10] = wavPack;
  const auto zip = Zip::open(bytes);
  ASSERT_TRUE(zip && zip->isWhole());
  ASSERT_EQ(zip->entries().size(), 1u);
  EXPECT_EQ(zip->read(zip->entries()[0]), "c");
}

}  // namespace engine
