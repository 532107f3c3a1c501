#include "devtools/packet_log.h"

#include <gmock/gmock.h>

#include "engine/files.h"
#include "net/messages/match_money.h"

namespace {

using testing::HasSubstr;

struct PacketLog : testing::Test {
  void write(size_t bytesLess = 0) {
    P_GC_MOVE_MONEY money;
    money.type = P_GC_MOVE_MONEY::ID;
    money.amount = 500;
    std::vector<uint8_t> bytes = money.Encoding();
    const std::vector<uint8_t> unknown{16, 0, 0, 0, 1, 0, 0, 0, 9, 9, 9, 9, 9, 9, 9, 9};
    bytes.insert(bytes.begin(), unknown.begin(), unknown.end());
    bytes.resize(bytes.size() - bytesLess);
    ASSERT_TRUE(engine::files::write(file, bytes));
  }
  const std::string file = engine::files::persistentData() + "/a.log";
  KCRePlay log;
};

TEST_F(PacketLog, IsCutIntoItsMessages) {
  write();
  log.LoadByte(file);
  log.LoadByte(file);
  ASSERT_EQ(log.packetDataList.list.size(), 4u);
  EXPECT_EQ(log.packetDataList.list[0].packet.size(), 16u);
  EXPECT_THAT(devtools::lineOf(log.packetDataList.list[0]), HasSubstr("no message has the id 1"));
  EXPECT_EQ(devtools::lineOf(log.packetDataList.list[3]), "GC_MOVE_MONEY amount=500");
}

TEST_F(PacketLog, KeepsWhatStandsBeforeABrokenMessage) {
  for (const size_t missing : {1, 80}) {
    write(missing);
    EXPECT_THROW(log.LoadByte(file), std::runtime_error);
  }
  EXPECT_EQ(log.packetDataList.list.size(), 2u);
  EXPECT_THROW(log.LoadByte(file + ".none"), std::runtime_error);
}

TEST_F(PacketLog, MayBeEmpty) {
  ASSERT_TRUE(engine::files::write(file, {}));
  log.LoadByte(file);
  EXPECT_TRUE(log.packetDataList.list.empty());
}

}  // namespace
