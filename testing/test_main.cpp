#include <gmock/gmock.h>

#include <cstdlib>

#include "testing/fresh_start.h"
#include "testing/listening.h"
#include "testing/log_watch.h"
#include "testing/pictures.h"

namespace {

// Outside of the fixture's life, so that what its constructor and destructor do counts as well.
class AroundEachTest : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    emptyHome();
    forgetProgram();
    beginLogWatch();
  }
  void OnTestEnd(const testing::TestInfo&) override {
    endLogWatch();
    listening::afterTest();
  }
  void OnTestProgramEnd(const testing::UnitTest&) override {
    forgetProgram();
    emptyHome();
    pictures::writeSheets();
  }
};

}  // namespace

int main(int argc, char** argv) {
  if (argc == 3 && std::string_view(argv[1]) == "--compare") {
    pictures::writeComparison(argv[2]);
    return 0;
  }
  setenv("LANG", "C", 1);  // the game begins in the device's language
  testing::InitGoogleMock(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new AroundEachTest);
  return RUN_ALL_TESTS();
}
