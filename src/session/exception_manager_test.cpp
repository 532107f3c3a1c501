#include "session/exception_manager.h"

#include "core/file_util_ex.h"
#include "testing/playing.h"

namespace {

struct CrashReports : Playing {};

TEST_F(CrashReports, StayUntilTheyAreDelivered) {
  auto& crashes = ExceptionManager::Instance();
  const auto files = [] { return FileUtilEx::List("Exceptions").size(); };
  for (int i = 0; i < 32; ++i)
    crashes.HandleLog({"../../bad: " + std::to_string(i), "Some::where (int)", engine::LogKind::exception});
  ASSERT_EQ(files(), 32u);
  servers().replace("/report/ExceptionReport",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  crashes.SendLog();
  pass(1);
  EXPECT_EQ(files(), 32u);
  servers().restore();
  restart();  // the next login sends them
  EXPECT_TRUE(passUntil([&] { return files() == 2; }, 15));
  EXPECT_THAT(servers().heard("/report/ExceptionReport").back().text("ExceptionValue"),
              testing::HasSubstr("]___OccurUTCTime: "));
}

TEST_F(CrashReports, OfOnePlaceLeaveThoseOfOthersAlone) {
  auto& crashes = ExceptionManager::Instance();
  crashes.HandleLog({"rare", "Rare::place (int)", engine::LogKind::exception});
  for (size_t i = 0; i < ExceptionManager::mostFiles + 50; ++i)
    crashes.HandleLog({std::to_string(i), "Some::where (int)", engine::LogKind::exception});
  const auto files = FileUtilEx::List("Exceptions");
  EXPECT_EQ(files.size(), ExceptionManager::mostFiles);
  EXPECT_THAT(files, testing::Contains(testing::HasSubstr("rare")));
}

}  // namespace
