/*
 * Follows the platform controller from outside: which pages it opens for a notice, and what it
 * does about the push status at sign-in. The platform's plugins are replaced, and the calls that
 * reach them are what counts.
 */
#include "app/tessly_notice.h"
#include "platform/front/tessly_controller.h"
#include "platform/front/test_pages.h"
#include "platform/sdk/json.h"
#include "testing/playing.h"

namespace {

using Front = Playing;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

TEST_F(Front, ANoticeLeadsToThePlayersPageOrToItsOwn) {
  TesslyController& platform = TesslyController::instance();
  auto& notices = Brevant::TesslyNotice::Instance().imageNotice;
  notices.clear();
  for (const char* notice : {R"({"idx":7,"is_top":1})", R"({"url":"https://example.org/own"})", "{}"})
    notices.emplace_back(Tessly::Json::parse(notice));
  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  desktop::recordCalls();
  platform.WebViewURL.clear();
  // Opens nothing while the address is empty, so the list below starts with the next call.
  platform.ShowWebView();
  platform.WebViewURL = "https://example.org/news";
  platform.ShowWebView();
  // Index 0 is the top notice, 1 has its own address, 2 has none and opens nothing, and 9 falls
  // back to the first. Together with the plain page that makes four.
  for (const int index : {0, 1, 2, 9}) platform.ShowWebView(index);
  EXPECT_THAT(pagesOpened(), ElementsAre(testing::AllOf(HasSubstr("news?gcode="), EndsWith("&platform=1")),
                                         EndsWith("&idx=7"), "https://example.org/own", EndsWith("&idx=7")));
}

TEST_F(Front, ThePushStatusIsSettledWithEachSignIn) {
  // Status -1 is registered, 0 leads to the question, and 2 or a failed request to neither.
  const struct {
    desktop::Reply status;
    size_t updates, questions;
  } cases[] = {{desktop::success({{"status", -1}}), 1, 0},
               {desktop::success({{"status", 0}}), 0, 1},
               {desktop::success({{"status", 2}}), 0, 0},
               {desktop::failure(-1), 0, 0}};
  for (const auto& one : cases) {
    SCOPED_TRACE(&one - cases);
    size_t updates = 0, questions = 0;
    desktop::replace("MessagePlugin.RequestPushStatus", one.status);
    desktop::replace("MessagePlugin.UpdateAdPushStatus", [&](const desktop::Call&) {
      ++updates;
      // Even a refused update must let the sign-in finish.
      return desktop::failure(-1);
    });
    desktop::replace("AuthPlugin.ShowKRAgreeAdPushUI", [&](const desktop::Call&) {
      ++questions;
      return desktop::success();
    });
    TesslyController::instance().Login();
    // The question's popup has to be gone as well, or it would reach into the next round.
    waitUntil([&] { return !TesslyController::instance().tesslyLoginConnecting && popups() == 0; });
    EXPECT_EQ(updates, one.updates);
    EXPECT_EQ(questions, one.questions);
  }
}

}  // namespace
