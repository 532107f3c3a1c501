#include <gmock/gmock.h>

#include "core/mlog.h"
#include "core/program_state.h"
#include "engine/assets.h"
#include "testing/log_watch.h"

namespace {

class BeginsAnew : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    ProgramState::forgetAll();
    MLog::SetLogEnable(true);
    beginLogWatch();
  }
  void OnTestEnd(const testing::TestInfo&) override { endLogWatch(); }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  engine::assets::folder();  // complains that there is no content, and these tests need none
  testing::UnitTest::GetInstance()->listeners().Append(new BeginsAnew);
  return RUN_ALL_TESTS();
}
