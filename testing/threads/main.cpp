#include <gmock/gmock.h>

#include "core/mlog.h"
#include "testing/log_watch.h"

namespace {

class WatchesTheLog : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { beginLogWatch(); }
  void OnTestEnd(const testing::TestInfo&) override { endLogWatch(); }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new WatchesTheLog);
  MLog::SetLogEnable(true);
  return RUN_ALL_TESTS();
}
