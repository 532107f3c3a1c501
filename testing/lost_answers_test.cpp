// Does a lost answer leave a trace? In a login each question is refused once, or its answer is lost once. A minute
// later the lobby, what its buttons open and all screens must show what they show after a quiet login.
//
// Here all questions fail together; tools/lose-answers fails them one by one.
#include <regex>

#include "app/game_global.h"
#include "lobby/lobby_feeds.h"
#include "net/messages/errors.h"
#include "net/messages/message_registry.h"
#include "servers/line_faults.h"
#include "testing/fresh_start.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"
#include "widgets/label.h"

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
  if (kind.request->isQuestion && login->fails(std::string(kind.name)))
    connection.refuse(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION, request.type);
}};
const servers::OnWebReply refuseOrLose{[](const servers::WebRequest& request, servers::WebReply& reply) {
  if (!login || request.path == theLogin || !login->fails(request.path)) return;
  reply = login->fault->isLost ? servers::WebReply{.status = 500, .body = "{}"}
                               : servers::WebReply{.status = 200, .body = R"({"result":-9000})"};
}};

using Sight = std::set<std::string>;  // "place: object" and "place: object "its text""

struct Visit : Playing {
  Visit() { startsByItself = false, allowFlaw(""); }
  void TestBody() override {}

  // Without numbers, of which most are times, and without what is left to chance: eyes that blink, and which guilds are
  // recommended.
  void note(const std::string& place) {
    static const std::regex number("[0-9]+"), chance("char_eyes|type_search/label_name");
    const auto add = [&](std::string line) {
      std::ranges::replace(line, '\n', ' ');
      return seen.insert(place + ": " + std::regex_replace(line, number, "#")).second;
    };
    for (const auto& root : world().roots())
      for (const auto& widget : root->allInChildren<widget::Widget>()) {
        const engine::Object& object = widget->object();
        std::string path = object.path();
        if (const size_t root = path.find("/UIRoot/"); root != path.npos) path.erase(0, root + 8);
        if (!widget->visible() || !object.activeInHierarchy() || std::regex_search(path, chance)) continue;
        if (place != "the lobby" && path.find("LOBBY_UI_ROOT/") != path.npos) continue;  // it lies below
        if (const auto label = object.get<widget::Label>()) add(path + " \"" + sight::textOf(*label) + '"');
        for (std::string above = path; add(above) && above.find('/') != above.npos;)
          above.resize(above.rfind('/'));
      }
  }
  void closeAll() {
    for (int tries = 0; tries < 5 && popups() > 0; ++tries) PopupManager::CloseAllPopup(), pass(0.5);
  }
  void visit(const std::string& place, double seconds, const std::function<void()>& open) {
    engine::guarded("a visit", open);
    pass(seconds), note(place), closeAll();
    if (scene() == SCENE_LOBBY) return;
    global().ChangeScene(SCENE_LOBBY);
    passUntil([&] { return scene() == SCENE_LOBBY; }, 20), pass(1), closeAll();
  }
  void visitAll() {
    note("the lobby");
    for (const auto place :
         {LobbyPlace::bottom, LobbyPlace::side, LobbyPlace::menuTop, LobbyPlace::menu, LobbyPlace::inventory})
      for (const LobbyButton::Entry& button : LobbyButton::at(place))
        if (button.open) visit(std::string(button.path), 1.2, button.open);
    const std::set<int32_t> needMore = {SCENE_ROOM, SCENE_TOURNAMENT_REWARD, SCENE_GAME, SCENE_RUN};
    for (int32_t wanted = SCENE_LOBBY + 1; wanted < SCENE_NUM; ++wanted) {
      const std::string_view name = SceneFlow::GetSceneMessageName(wanted);
      if (engine::ComponentType::find(name) && !needMore.contains(wanted))
        visit(std::string(name), 2.5, [wanted] { global().ChangeScene(wanted); });
    }
  }
  Sight seen;
};

// All places, a minute after the lobby has come.
Sight look(Login& with) {
  emptyHome(), forgetProgram();
  Visit visit;
  login = &with;
  visit.start(), visit.pass(60), visit.closeAll();
  login = nullptr;
  visit.visitAll();
  takeErrors();
  return visit.seen;
}

// What is here and not there, each thing once. Of a whole window or row only its top is told, with its first texts.
std::string missing(const std::string& sign, const Sight& here, const Sight& there) {
  std::set<std::string> told;
  std::string all;
  bool isTold = false;
  size_t texts = 0;
  for (const std::string& seen : here) {
    if (there.contains(seen)) continue;
    const size_t thing = seen.find(": ") + 2, quote = seen.find(" \""), above = seen.rfind('/');
    const bool isText = quote != seen.npos, isTop = !isText && (above == seen.npos || above < thing);
    if (isTop || there.contains(seen.substr(0, isText ? quote : above))) {
      isTold = told.insert(seen.substr(thing)).second, texts = 0;
      if (isTold) all += '\n' + seen.substr(0, thing) + sign + seen.substr(thing);
    } else if (isText && isTold && texts++ < 4) {
      all += seen.substr(quote);
    }
  }
  return all;
}

std::vector<Fault> faults() {
  if (std::getenv("PAVLEK_LOSE") == nullptr) return {{"", false}, {"", true}};
  std::vector<Fault> all;
  for (const MessageKind* kind : allMessageKinds())
    if (kind->request->isQuestion) all.push_back({std::string(kind->name)});
  for (const auto& [path, answer] : servers::WebAnswer::all())
    all.push_back({path, false}), all.push_back({path, true});
  return all;
}

struct LostAnswers : testing::TestWithParam<Fault> {};
TEST_P(LostAnswers, LeaveNoTrace) {
  static Login undisturbed;
  static const Sight quiet = look(undisturbed);
  const Fault& fault = GetParam();
  if (!fault.question.empty() && !undisturbed.asked.contains(fault.question)) return;
  Login disturbed{fault};
  const Sight now = look(disturbed);
  EXPECT_TRUE(disturbed.hasFailed);
  EXPECT_EQ(missing("- ", quiet, now) + missing("+ ", now, quiet), "");
}
INSTANTIATE_TEST_SUITE_P(Login, LostAnswers, testing::ValuesIn(faults()), [](const auto& one) {
  std::string name =
      (one.param.question.empty() ? "Each" : one.param.question) + (one.param.isLost ? "_lost" : "_refused");
  std::ranges::replace_if(name, [](char c) { return !std::isalnum(uint8_t(c)); }, '_');
  return name;
});

}  // namespace
