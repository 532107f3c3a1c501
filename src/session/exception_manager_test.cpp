#include "session/exception_manager.h"

#include "core/file_util_ex.h"
#include "testing/playing.h"

namespace {

TEST_F(Playing, CrashReportsStayUntilTheyAreDelivered) {
  auto& crashes = ExceptionManager::Instance();
  const auto files = [] { return FileUtilEx::List("Exceptions").size(); };
  for (int i = 0; i < 32; ++i)
    crashes.HandleLog({"../../bad: " + std::to_string(i), "Some::where (int)", engine::LogKind::exception});
  ASSERT_EQ(files(), 32u);
  servers().replace("/report/ExceptionReport",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  crashes.SendLog(), pass(1);
  EXPECT_EQ(files(), 32u);
  servers().restore();
  crashes.SendLog(), pass(1);
  EXPECT_EQ(files(), 2u);
  EXPECT_THAT(servers().heard("/report/ExceptionReport").back().text("ExceptionValue"),
              testing::HasSubstr("]___OccurUTCTime: "));
}

}  // namespace
