// Does a lost answer leave a trace? In a login each question is refused once, or its answer is lost once. A minute
// later the lobby, what its buttons open and all screens must show what they show after a quiet login.
//
// Here all questions fail together; tools/compare-all fails them one by one.
#include "engine/cause.h"
#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "servers/line_faults.h"
#include "testing/fresh_start.h"
#include "testing/tour.h"

namespace {

// What fails, and how: the server refuses it, or its answer is lost. The game server's questions are only refused, for
// with one of its answers the connection is lost, too.
struct Fault {
  std::string question;  // empty: each of them
  bool isLost = false;
};

struct Login {
  std::optional<Fault> fault;
  std::set<std::string> asked;
  bool hasFailed = false;

  bool fails(const std::string& question) {
    const bool isFirst = asked.insert(question).second;
    if (!isFirst || !fault || (!fault->question.empty() && fault->question != question)) return false;
    return hasFailed = true;
  }
};
Login* login = nullptr;

constexpr std::string_view theLogin = "/login/LoginProcess";
const servers::OnRequest refuse{[](servers::Connection& connection, const PACKET_BASE& request) {
  if (!login) return;
  const MessageKind& kind = messageKind(request);
  if (kind.request == RequestKind::question && login->fails(std::string(kind.name)))
    connection.refuse(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION, request.type);
}};
const servers::OnWebReply refuseOrLose{[](const servers::WebRequest& request, servers::WebReply& reply) {
  if (!login || request.path == theLogin || !login->fails(request.path)) return;
  reply = login->fault->isLost ? servers::WebReply{.status = 500, .body = "{}"}
                               : servers::WebReply{.status = 200, .body = R"({"result":-9000})"};
}};

// All places, a minute after the lobby has come.
Sights look(Login& with) {
  emptyHome();
  forgetProgram();
  Tour tour;
  login = &with;
  tour.start();
  tour.pass(60);
  tour.closeAll();
  login = nullptr;
  const Sights seen = tour.visitAll();
  takeErrors();
  return seen;
}

std::vector<Fault> faults() {
  if (std::getenv("PAVLEK_ALL") == nullptr) return {{"", false}, {"", true}};
  std::vector<Fault> all;
  for (const MessageKind* kind : allMessageKinds())
    if (kind->request == RequestKind::question) all.push_back({std::string(kind->name)});
  for (const auto& [path, answer] : servers::WebAnswer::all()) {
    all.push_back({path, false});
    all.push_back({path, true});
  }
  return all;
}

struct LostAnswers : testing::TestWithParam<Fault> {};
TEST_P(LostAnswers, LeaveNoTrace) {
  static Login undisturbed;
  static const Sights quiet = look(undisturbed);
  const Fault& fault = GetParam();
  if (!fault.question.empty() && !undisturbed.asked.contains(fault.question)) return;
  Login disturbed{fault};
  const Sights now = look(disturbed);
  EXPECT_TRUE(disturbed.hasFailed);
  EXPECT_EQ(missing("- ", quiet, now) + missing("+ ", now, quiet), "");
}
INSTANTIATE_TEST_SUITE_P(Login, LostAnswers, testing::ValuesIn(faults()), [](const auto& one) {
  return asTestName((one.param.question.empty() ? "Each" : one.param.question) +
                    (one.param.isLost ? "_lost" : "_refused"));
});

// The same for what a place asks as a tap opens it: the place is filled all the same, or the player reads that the
// server didn't answer.
struct LostAnswersTo : testing::TestWithParam<Place> {};
TEST_P(LostAnswersTo, APlaceLeaveNoTrace) {
  emptyHome();
  forgetProgram();
  Tour tour;
  tour.start();
  tour.pass(5);
  tour.closeAll();
  tour.visit(GetParam(), 5);  // the first visit has guides
  Login opening{Fault{.isLost = true}};
  login = &opening;
  const auto tap = [] {
    const engine::Because why(engine::Cause::player);
    GetParam().open();
  };
  const Sight seen = tour.visit({GetParam().name, tap}, 75);
  login = nullptr;
  const Sight anew = tour.visit(GetParam(), 10);
  takeErrors();
  const std::string silence = text::of("web_not_reached"), begin = silence.substr(0, silence.find('\n'));
  const auto tells = [&](const std::string& line) { return line.find(begin) != line.npos; };
  if (!seen.empty() && std::ranges::none_of(seen, tells))
    EXPECT_EQ(missing("- ", {{GetParam().name, anew}}, {{GetParam().name, seen}}), "");
}
INSTANTIATE_TEST_SUITE_P(In, LostAnswersTo, testing::ValuesIn(places()), [](const auto& one) {
  return asTestName(one.param.name + '_' + std::to_string(one.index));
});

}  // namespace
