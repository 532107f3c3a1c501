#include <execinfo.h>
#include <fnmatch.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "engine/text_parts.h"
#include "engine/transfer.h"
#include "testing/fresh_start.h"
#include "testing/listening.h"
#include "testing/log_watch.h"
#include "testing/pictures.h"

namespace {

// Who waits for a test that hangs learns its name and where it stands.
void endHanging(int) {
  const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
  for (const char* text : {"This test hangs: ", test.test_suite_name(), ".", test.name(), "\n"})
    if (write(STDERR_FILENO, text, std::strlen(text)) < 0) break;
  void* frames[50];
  backtrace_symbols_fd(frames, backtrace(frames, int(std::size(frames))), STDERR_FILENO);
  _exit(1);
}

void watchForHanging() {
  if (std::getenv("PAVLEK_WILD") || std::getenv("PAVLEK_DAMAGE")) return;  // more rounds within one test
  constexpr unsigned longest = 900;  // seconds, on a busy machine with sanitizers
  const char* const walk = std::getenv("PAVLEK_MINUTES");
  std::signal(SIGALRM, endHanging);
  alarm(longest + (walk ? 60 * std::max(std::atoi(walk), 0) : 0));
}

// Outside of the fixture's life, so that what its constructor and destructor do counts as well.
class AroundEachTest : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    watchForHanging();
    emptyHome();
    forgetProgram();
    beginLogWatch();
  }
  void OnTestEnd(const testing::TestInfo&) override {
    endLogWatch();
    listening::afterTest();
    alarm(0);
  }
  void OnTestProgramEnd(const testing::UnitTest&) override {
    forgetProgram();
    emptyHome();
    pictures::writeSheets();
  }
};

bool isTest(const std::string& pattern) {
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (int i = 0; i < all.total_test_suite_count(); ++i) {
    const testing::TestSuite& suite = *all.GetTestSuite(i);
    for (int j = 0; j < suite.total_test_count(); ++j) {
      const std::string name = suite.name() + std::string(".") + suite.GetTestInfo(j)->name();
      if (fnmatch(pattern.c_str(), name.c_str(), 0) == 0) return true;
    }
  }
  return false;
}

// Without this a check whose test gets another name runs nothing, and passes.
bool isFilterInUse() {
  const std::string filter = GTEST_FLAG_GET(filter), wanted = filter.substr(0, filter.find('-'));
  bool isInUse = true;
  for (const std::string_view pattern : engine::filledParts(wanted, ":")) {
    if (isTest(std::string(pattern))) continue;
    std::fprintf(stderr, "No test is called %s\n", std::string(pattern).c_str());
    isInUse = false;
  }
  return isInUse;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc == 3 && std::string_view(argv[1]) == "--compare") {
    pictures::writeComparison(argv[2]);
    return 0;
  }
  if (argc == 2 && std::string_view(argv[1]) == "--differences") {
    pictures::writeDifferences();
    return 0;
  }
  setenv("LC_ALL", "C", 1);         // the game begins in the device's language
  setenv("TZ", "UTC", 1);           // and tells times by its clock
  engine::Transfer::leniency = 60;  // a busy machine changes nothing
  testing::InitGoogleMock(&argc, argv);
  if (!isFilterInUse()) return 2;
  testing::UnitTest::GetInstance()->listeners().Append(new AroundEachTest);
  const int result = RUN_ALL_TESTS();
#if __has_feature(address_sanitizer)
  if (result != 0)
    std::puts(
        "This build links files in the reverse order. What fails only here, without a sanitizer's report,\n"
        "may rely on that order: docs/testing.md, \"The order of linking\".");
#endif
  return result;
}
