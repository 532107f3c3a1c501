// Does an open screen keep up with what it shows? Each place is opened before its data has come, and stays open. Then it
// is closed and opened anew, and must look the same.
//
// Here all answers are late together; tools/compare-all has them late one by one.
#include <regex>

#include "app/game_global.h"
#include "items/owned/item_lists.h"
#include "net/messages/message_registry.h"
#include "servers/line_faults.h"
#include "testing/fresh_start.h"
#include "testing/tour.h"

namespace {

struct Late {
  std::string question;  // empty: all of them
  int64_t until = std::numeric_limits<int64_t>::max();
};
std::optional<Late> late;
std::set<std::string> asked;

double lateness(const servers::Servers& servers, const std::string& question) {
  asked.insert(question);
  const bool isLate = late && (late->question.empty() || late->question == question);
  return isLate ? std::max(0., double(late->until - servers.clock.now())) : 0;
}
// There is no lobby without what the login waits for.
const servers::OnDelay delayed{
    [](servers::Connection& connection, const PACKET_BASE& request, double& seconds) {
      const bool isAwaited =
          !global()._lobbyPacketReceiveFinished && request.type == gameState<AwaitedList>().request;
      const MessageKind& kind = messageKind(request);
      if (kind.request == RequestKind::question && !isAwaited)
        seconds = std::max(seconds, lateness(connection.servers, std::string(kind.name)));
    }};
const servers::OnWebRequest delayedWeb{[](const servers::WebRequest& request) {
  if (request.path == "/login/LoginProcess") return;
  const double seconds = lateness(request.servers, request.path);
  if (late) request.servers.delay(request.path, seconds);
}};

Sights placesWithout(const std::string& question) {
  emptyHome();
  forgetProgram();
  Tour tour;
  if (!question.empty()) late = {question};
  tour.start();
  tour.pass(3);
  tour.closeAll();
  const Sights seen = tour.visitAll();
  late.reset();
  takeErrors();
  return seen;
}

// The player goes on with the tab and the entry that are open, though who comes later finds others chosen.
const std::regex meant("COMMON_POPUP_MISSION/(Tab|list_box)|LOBBY_POPUP_BANNER_GUIDE/");

std::string outdated(const Place& place, const std::string& question) {
  emptyHome();
  forgetProgram();
  Tour tour;
  tour.start();
  tour.visit(place, 5);  // the first visit has guides
  struct Visits {
    Sights old, anew;
  };
  const auto visits = [&](int64_t lateness) {
    late = {question, tour.servers().clock.now() + lateness};
    tour.restart();
    tour.pass(3);
    tour.closeAll();
    Visits made{.old = {{place.name, tour.visit(place, 30)}}};
    late.reset();
    tour.servers().restore();
    made.anew = {{place.name, tour.visit(place, 10)}};
    for (Sights* sights : {&made.old, &made.anew})
      std::erase_if(sights->at(place.name), [](const auto& line) { return std::regex_search(line, meant); });
    return made;
  };
  const Visits now = visits(24);
  if (now.old == now.anew || now.old.at(place.name).empty())
    return {};  // it may open only once its data is there

  // When nothing is late, only what needs its time differs.
  const Visits usual = visits(0);
  takeErrors();
  const auto with = [](Sights seen, const Sights& some, const Sights& others) {
    for (auto& [name, sight] : seen)
      std::ranges::set_difference(some.at(name), others.at(name), std::inserter(sight, sight.end()));
    return seen;
  };
  return missing("- ", now.anew, with(now.old, usual.anew, usual.old)) +
         missing("+ ", now.old, with(now.anew, usual.old, usual.anew));
}

struct LateAnswers : testing::TestWithParam<Place> {};
TEST_P(LateAnswers, ReachWhatIsOpen) { EXPECT_EQ(outdated(GetParam(), ""), ""); }
INSTANTIATE_TEST_SUITE_P(In, LateAnswers, testing::ValuesIn(places()), [](const auto& one) {
  return asTestName(one.param.name + '_' + std::to_string(one.index));
});

std::vector<std::string> questions() {
  if (std::getenv("PAVLEK_ALL") == nullptr) return {};
  std::vector<std::string> all;
  for (const MessageKind* kind : allMessageKinds())
    if (kind->request == RequestKind::question) all.emplace_back(kind->name);
  for (const auto& [path, answer] : servers::WebAnswer::all()) all.push_back(path);
  return all;
}
struct LateAnswer : testing::TestWithParam<std::string> {};
TEST_P(LateAnswer, ReachesWhatIsOpen) {
  static const Sights usual = placesWithout("");
  static const std::set<std::string> askedAtLogin = asked;
  if (!askedAtLogin.contains(GetParam())) return;
  const Sights without = placesWithout(GetParam());
  for (const Place& place : places())
    if (without.at(place.name) != usual.at(place.name)) EXPECT_EQ(outdated(place, GetParam()), "");
}
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(LateAnswer);
INSTANTIATE_TEST_SUITE_P(To, LateAnswer, testing::ValuesIn(questions()),
                         [](const auto& one) { return asTestName(one.param); });

}  // namespace
