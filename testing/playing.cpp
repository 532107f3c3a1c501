/*
 * Plays the game as a test would have a player do it: starts the program, touches, types, waits
 * and looks at the screen. Time passes only through frame(), which steps the servers and the world
 * by a fixed length and then lets both sides talk until they are quiet, so waiting is counted in
 * frames and not by the machine's clock. Actions first find their target with reach() or the(),
 * send touches, and end with follow(), which waits for answers and looks for flaws. A flaw is
 * reported and the test goes on; giveUp() ends it by an exception.
 */
#include "testing/playing.h"

#include "app/game_global.h"
#include "core/deployment.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "data/tables/local_tutorials.h"
#include "engine/assets.h"
#include "engine/main_thread.h"
#include "engine/settings.h"
#include "net/game/network_manager.h"
#include "net/web/web_define_url.h"
#include "servers/shared_content.h"
#include "servers/stamps.h"
#include "servers/strict.h"
#include "start/launch.h"
#include "start/login/login.h"
#include "testing/frame_time.h"
#include "testing/fresh_start.h"
#include "testing/hold_ups.h"
#include "testing/interruption.h"
#include "testing/listening.h"
#include "testing/own_and_said.h"
#include "testing/pictures.h"
#include "testing/watching.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "widgets/label.h"
#include "widgets/scroll_view.h"
#include "widgets/text_input.h"

using engine::Object;
using engine::Ref;
using engine::TouchPhase;
using engine::Vec2;

namespace {

// Seconds of the game, not of the machine: they are turned into a number of frames.
constexpr double secondsToFollow = 0.5, secondsForLocks = 2, secondsToLogIn = 300;

// The coroutine owns its request and a share of the result. So both stay valid even if the test
// gives up and logIn() is left while the login still runs.
engine::Routine keepResult(LoginRequest request, std::shared_ptr<std::optional<LoginResult>> result) {
  *result = co_await logIn(std::move(request));
}

// Once firstInReach() has filled it, it has either an object or a reason, not both.
struct Reach {
  Ref<Object> object;
  std::string whyNot;
};
Reach firstInReach(const sight::Thing& thing) {
  std::string reasons;
  for (const Ref<Object>& one : sight::find(thing)) {
    const std::string why = sight::whyOutOfReach(*one);
    if (why.empty()) return {one, {}};
    reasons += "\n  " + one->path() + ": " + why;
  }
  return {{}, reasons.empty() ? " there is no such thing" : reasons};
}

// An object without a widget gets the lowest rank, so the() prefers one that has a widget.
uint64_t drawRankOf(const Ref<Object>& object) {
  const Ref<widget::Widget> first = object->inChildren<widget::Widget>();
  return first ? first->drawRank() : 0;
}

}  // namespace

// --- the program

Playing::Playing() { interruption::begin(); }
Playing::~Playing() { interruption::end(); }

void Playing::SetUp() {
  if (startsByItself) start();
}

namespace {

// The packages that the lobby announces count as seen, or each first visit would begin with them. Their
// numbers are in IAP_Package_List.
void markPackagesAsSeen() {
  // Both ends are included, which makes 20 settings, from 9021_BANNER_MALL_POPUP to
  // 9040_BANNER_MALL_POPUP.
  constexpr int32_t first = 9021, last = 9040;
  for (int32_t seq = first; seq <= last; ++seq)
    engine::settings::setInt(std::to_string(seq) + "_BANNER_MALL_POPUP", 1);
}

// Marks the tutorials as done that only the device keeps track of.
void skipLocalLessons() {
  for (const char* lesson : localTutorials) engine::settings::setInt(lesson, 1);
}

}  // namespace

// A stored language is the sign that the device has been used, so after restart() the first block
// is skipped and the settings stay as the test left them. When the game starts as a whole it goes
// its own way from startClient(), and neither logIn() nor go() is called.
void Playing::start(Where where) {
  if (!storedLanguage.exists()) {
    if (isTaught) skipLocalLessons();
    storedLanguage.set(language);
    markPackagesAsSeen();
  }
  engine::assets::recordMissing(true);
  if (!startsAsAWhole) loadLanguage();
  world_ = std::make_unique<engine::World>();
  if (startsAsAWhole) {
    deployment().game_cdn = servers().address();
    return startClient();
  }
  launchGame();
  if (logsIn)
    logIn(where);
  else
    go(SCENE_LOBBY, where);
}

void Playing::logIn(Where where) {
  // Comes before the login begins, so that its requests go to the test's servers.
  WebDefineURL::UseServicesAt(servers().address());
  const auto result = std::make_shared<std::optional<LoginResult>>();
  engine::startFree(keepResult({.userKey = 1, .accessToken = interruption::accessToken}, result));
  if (!passUntil([&] { return result->has_value(); }, secondsToLogIn))
    giveUp("The login does not end", where);
  // Three layers: the shared pointer, the optional that is filled when the login has ended, and
  // the result, which is false when it failed.
  if (!**result) giveUp("The login fails with outcome " + std::to_string((*result)->outcome), where);
  follow(where);
}

// Made at the first call and kept through restart(), so the account outlives the program.
// `account` and `isTaught` are read only then; changing them later has no effect here.
servers::Servers& Playing::servers() {
  if (!servers_) {
    servers_ = std::make_unique<servers::Servers>(servers::Options{.account = account, .taught = isTaught});
    servers_->state<servers::SharedContent>().isThere = [] { return tables().isLoad; };
    servers_->state<servers::DailyLife>().isOn = false;  // a test begins in the lobby, with no popup over it
  }
  return *servers_;
}

// Before the login this signs in with the same token that logIn() uses, so a test can prepare the
// account before start().
servers::Player& Playing::player() {
  return servers().accounts().empty() ? servers().signIn(interruption::accessToken)
                                      : *servers().accounts().front();
}

// The look at the screen needs the old world, so it comes first. The settings are saved once the
// world is gone, which includes whatever its objects store while they go, and before the program's
// state is forgotten.
void Playing::restart(Where where) {
  lookOver(where);
  world_.reset();
  engine::settings::save();
  forgetProgram();
  start(where);
}

void Playing::TearDown() {
  // After a fatal failure or a skip the screen is in no state worth judging, and more reports
  // would hide the first.
  if (!world_ || HasFatalFailure() || IsSkipped()) return;
  if (!passUntil([] { return whatHoldsUp().empty(); }, patience))
    report("At the end there still is " + whatHoldsUp(), Where::current());
  lookOver(Where::current());
  // The comparison is done only on request, and not in a match or without a connection. It prints
  // what it finds and doesn't fail the test.
  if (!std::getenv("PAVLEK_COMPARE") || !net::isConnected() || global().isInMatch()) return;
  pass(4);  // what has changed may be asked for only now
  const auto& test = *testing::UnitTest::GetInstance()->current_test_info();
  for (const std::string& difference : differencesFrom(player()))
    std::cerr << test.test_suite_name() << '.' << test.name() << ": " << difference << '\n';
}

// --- doing

void Playing::go(SceneKind wanted, Where where) {
  global().ChangeScene(wanted);
  if (!passUntil([&] { return scene() == wanted; }, patience))
    giveUp("Scene " + std::to_string(wanted) + " does not come; " + std::to_string(popups()) +
               " popups are open",
           where);
  follow(where);
}

void Playing::open(PopupInfo popup, Where where) {
  if (!PopupManager::ShowPopupEx(std::move(popup))) giveUp("The popup does not open", where);
  follow(where);
}

void Playing::open(PopupType::Type popupType, Where where) { open(PopupInfo{.popupType = popupType}, where); }

// The point at which to touch the thing. Waits until it has stopped moving, but not for ever.
Vec2 Playing::reach(const Thing& thing, Where where) {
  // The thing is looked at, a frame passes, and it is looked at again. If it has moved by less
  // than 2 pixels, its new middle is taken; otherwise the search begins anew, since the frame may
  // also have hidden or replaced it. Something that never rests is touched where it was last seen,
  // after 20 such frames.
  constexpr int framesToRest = 20;
  constexpr float resting = 2;  // pixels a frame
  Reach found;
  for (int tries = 0;; ++tries) {
    if (!passUntil([&] { return (found = firstInReach(thing)).object.alive(); }, patience))
      giveUp("Can't reach \"" + thing.name + "\":" + found.whyNot, where);
    const Vec2 place = sight::middleOf(*found.object);
    if (tries == framesToRest) return place;
    frame();
    if (found.object && found.object->activeInHierarchy() && sight::whyOutOfReach(*found.object).empty() &&
        (sight::middleOf(*found.object) - place).length() < resting)
      return sight::middleOf(*found.object);
  }
}

// Each phase gets a frame of its own, so the game sees the touch begin, move and end one after the
// other.
void Playing::touch(Vec2 pixels, TouchPhase phase) {
  engine::Input::get().touch(0, pixels, phase);
  frame();
}

// Tap, hold and drag are one gesture: a tap is a hold of no seconds, and a hold is a drag by no
// distance, for which swipe() sends no moves.
void Playing::tap(const Thing& thing, Where where) { hold(thing, 0, where); }

void Playing::tapAt(Vec2 pixels, Where where) {
  swipe(pixels, pixels, 0);
  follow(where);
}

void Playing::hold(const Thing& thing, double seconds, Where where) { dragBy(thing, {}, seconds, where); }

void Playing::type(const Thing& field, std::string_view text, Where where) {
  const Vec2 place = reach(field, where);
  swipe(place, place, 0);
  const Ref<Object> selected = widget::Events::get().selection();
  const Ref<widget::TextInput> input = selected ? selected->get<widget::TextInput>() : nullptr;
  if (!input || !input->selected()) giveUp('"' + field.name + "\" takes no text", where);
  // Backspace deletes what is before the caret, so it must stand at the end. The first length
  // limits the presses, in case the field refuses to be emptied, and the field is checked each
  // time because a frame may destroy it.
  input->setCaret(input->value().size());
  for (size_t left = input->value().size(); left > 0 && input && !input->value().empty(); --left) {
    engine::Input::get().press(engine::Key::backspace);
    frame();
  }
  engine::Input::get().type(text);
  follow(where);
}

void Playing::swipe(Vec2 from, Vec2 to, double holdSeconds) {
  constexpr int steps = 6, framesOfRest = 4;
  touch(from, TouchPhase::began);
  pass(holdSeconds);
  if (from != to) {
    // From 100 to 160 the finger is seen at 110, 120 and so on up to 160, one frame each. It then
    // rests for four frames, so that it is lifted while standing still.
    for (int step = 1; step <= steps; ++step)
      touch(from + (to - from) * (float(step) / steps), TouchPhase::moved);
    pass(framesOfRest * frameSeconds);
  }
  touch(to, TouchPhase::ended);
}

void Playing::drag(const Thing& thing, const Thing& onto, double holdSeconds, Where where) {
  const Vec2 from = reach(thing, where);
  // The target is only looked up, not reached for: it may be covered or out of reach for a tap. It
  // is found before the finger goes down.
  swipe(from, sight::middleOf(the(onto, where)), holdSeconds);
  follow(where);
}

void Playing::dragBy(const Thing& thing, Vec2 pixels, double holdSeconds, Where where) {
  const Vec2 from = reach(thing, where);
  swipe(from, from + pixels, holdSeconds);
  follow(where);
}

void Playing::scrollTo(const Thing& list, const Thing& thing, Where where) {
  const Ref<widget::ScrollView> view = the(list, where).inChildren<widget::ScrollView>();
  if (!view) giveUp('"' + list.name + "\" is no list", where);
  const widget::Panel& panel = *view->object().get<widget::Panel>();
  // One of several things that match is enough, but it must be both visible and within the list's
  // panel.
  const auto inView = [&] {
    return std::ranges::any_of(sight::find(thing), [&](const Ref<Object>& one) {
      return sight::isSeen(*one) && panel.sees(one->worldPosition());
    });
  };
  constexpr float share = 0.4f;  // of the view, with each swipe
  const Vec2 way =
      view->moves(true) ? Vec2(0, panel.viewSize().y * share) : Vec2(-panel.viewSize().x * share, 0);
  while (!inView()) {
    const engine::Vec3 before = view->object().position();
    const Vec2 middle = sight::middleOf(view->object());
    swipe(middle, middle + way, 0);
    pass(secondsToFollow);
    // A list that has hardly moved is at its end. Whether the thing is in view is asked again
    // first, because the last swipe may have brought it.
    if (!inView() && (view->object().position() - before).length() < 1)
      giveUp("The list ends without \"" + thing.name + '"', where);
  }
  lookOver(where);
}

void Playing::press(engine::Key key, Where where) {
  engine::Input::get().press(key);
  follow(where);
}

// --- waiting

void Playing::frame() {
  // Late replies come between the frames. So it is no chance which frame hears them, and a touch finds the screen
  // as it was when the player looked.
  const bool hasLateReplies = servers_ && servers::isStrict(*servers_);
  if (servers_ && !hasLateReplies) servers_->step(frameSeconds);
  timeFrame(*world_, frameSeconds);
  listening::afterFrame(frameSeconds);
  watching::afterFrame();
  // Comes after the world's frame, which must first see what was touched or typed.
  engine::Input::get().endFrame();
  if (!servers_) return;
  if (hasLateReplies) servers_->step(frameSeconds);
  exchange();
  interruption::afterFrame(*this);
}

// Both sides talk until they have nothing more to say. The game's time stands still meanwhile, so that a busy
// machine changes nothing. With strict servers no frame passes while a web reply is on its way either: how many
// do is chance, and the replies come at many different times.
void Playing::exchange() {
  using Clock = std::chrono::steady_clock;
  // While other threads are at work the servers wait for half a millisecond, which keeps this loop
  // from spinning; otherwise they are only asked.
  constexpr double secondsForThreads = 0.0005;
  const bool isStrict = servers::isStrict(*servers_);
  // Real time, because the game's time stands still here and could never run out.
  const auto tooLate = Clock::now() + std::chrono::minutes(3);
  while (Clock::now() < tooLate) {
    const bool transfers = engine::isBusyElsewhere(servers_->heldBack());
    const bool answered = servers_->wait(transfers ? secondsForThreads : 0);
    if (NetworkManager::exists()) NetworkManager::Instance().exchange();
    // Replies that are on their way together are heard together, or chance would decide what comes between them.
    if (transfers && engine::isWorkingElsewhere(servers_->heldBack())) continue;
    // Strict servers let the finished work be handled without a frame. Otherwise a frame of no
    // length lets the game react while its clock stands. It is timeFrame() and not frame(), which
    // would step the servers and call this method again. The loop ends only after a round with no
    // transfers, no answer and a quiet network.
    if (transfers && isStrict)
      engine::runHandedOver();
    else if (transfers || (NetworkManager::exists() && !NetworkManager::Instance().isQuiet()))
      timeFrame(*world_, 0);
    else if (!answered)
      return;
  }
  giveUp("Client and servers do not come to rest", Where::current());
}

// Rounds to whole frames: less than half a frame passes none, so a tap's hold of 0 adds nothing to
// the frame of its touch.
void Playing::pass(double seconds) {
  for (auto frames = std::lround(seconds / frameSeconds); frames > 0; --frames) frame();
}

// The condition is asked before the first frame and once more after the last. If the time is worth
// 3 frames it is asked up to 4 times, and one that is true already costs no frame.
bool Playing::passUntil(const std::function<bool()>& condition, double seconds) {
  for (auto frames = std::lround(seconds / frameSeconds); !condition(); --frames) {
    if (frames <= 0) return false;
    frame();
  }
  return true;
}

void Playing::waitFor(std::string_view text, double seconds, Where where) {
  // shows() also accepts what a passing notice has said since the last action, so the text need
  // not be on the screen at this moment.
  if (!passUntil([&] { return static_cast<bool>(shows(text)); }, seconds))
    giveUp("Waited in vain for \"" + std::string(text) + '"', where);
  lookOver(where);
}

namespace {

// What notices that go by themselves have said since the last action. They may be gone when the answers are there.
struct PassingNotices {
  // A notice that stays for several looks is noted each time; shows() only asks whether a text is
  // among them.
  std::vector<std::string> texts;
  void note() {
    for (const Ref<widget::Label>& label : sight::labels())
      for (const char* notice : {"_TOAST", "COMMON_RECONNECTED"})
        if (label->object().path().find(notice) != std::string::npos) texts.push_back(sight::textOf(*label));
  }
};

// Strict servers take their time, and one answer may lead to the next question or open something.
void awaitAnswers(Playing& game) {
  servers::Servers& servers = game.servers();
  PassingNotices& notices = servers.state<PassingNotices>() = {};
  const servers::Clock& clock = servers.state<servers::Line>().clock;
  const double tooLate = clock.running() + Playing::patience;
  // A reference, so each new answer moves the end of the wait. An answer at 10.0 makes it last
  // until 10.5, and another at 10.4 until 10.9, but `tooLate` ends it in any case.
  const double& answeredAt = servers.state<servers::Strict>().answeredAt;
  for (; clock.running() < std::min(answeredAt + secondsToFollow, tooLate); game.pass(secondsToFollow))
    notices.note();
  notices.note();  // a lock may outlast the notice
}

}  // namespace

void Playing::follow(Where where) {
  // The order matters: the action needs time to send its questions before their answers can be
  // awaited, and what locks the screen may go only after the answers. A lock that outlasts its 2
  // seconds is no failure here; TearDown() waits longer and reports it.
  pass(secondsToFollow);
  if (servers_) awaitAnswers(*this);
  if (!whatHoldsUp().empty() && passUntil([] { return whatHoldsUp().empty(); }, secondsForLocks))
    pass(secondsToFollow);
  lookOver(where);
}

// --- looking

testing::AssertionResult Playing::shows(std::string_view text) const {
  const sight::Wanted wanted(text);
  for (const Ref<widget::Label>& label : sight::labels())
    if (wanted.isIn(sight::textOf(*label)))
      return testing::AssertionSuccess() << label->object().path() << " shows it";
  if (servers_)
    for (const std::string& notice : servers_->state<PassingNotices>().texts)
      if (wanted.isIn(notice)) return testing::AssertionSuccess() << "a notice has said it";
  return testing::AssertionFailure() << "the screen shows " << sight::allTexts();
}

testing::AssertionResult Playing::sees(const Thing& thing) const {
  for (const Ref<Object>& one : sight::find(thing))
    if (sight::isSeen(*one)) return testing::AssertionSuccess() << one->path();
  return testing::AssertionFailure() << "the screen shows " << sight::allTexts();
}

// Looks once and doesn't wait, unlike reach(). It asks for more than sees(): the thing must also
// be within reach of a touch.
testing::AssertionResult Playing::canTap(const Thing& thing) const {
  const Reach found = firstInReach(thing);
  return found.object ? testing::AssertionSuccess() << found.object->path()
                      : testing::AssertionFailure() << found.whyNot;
}

// Of several things that match, the one with the highest draw rank is taken, whether or not it can
// be seen or touched. The reference is good only as long as the object lives, so don't keep it
// over a frame.
Object& Playing::the(const Thing& thing, Where where) {
  const sight::Objects found = sight::find(thing);
  if (found.empty()) giveUp("There is no \"" + thing.name + '"', where);
  return **std::ranges::max_element(found, {}, drawRankOf);
}

std::string Playing::textOf(const Thing& thing, Where where) {
  const Ref<widget::Label> label = the(thing, where).inChildren<widget::Label>();
  if (!label) giveUp('"' + thing.name + "\" has no label", where);
  return sight::textOf(*label);
}

SceneKind Playing::scene() const { return global().currentScene; }

int Playing::popups() const { return GUIManager::openPopups(); }

void Playing::picture(std::string_view name, Where where) {
  pictures::take(name);
  lookOver(where);
}

void Playing::lookOver(Where where) {
  for (const std::string& missing : sight::missingContent()) report("Nobody has made " + missing, where);
  // What moves may be out of place for a moment. So a flaw counts when the next frame has it at the same
  // place.
  const std::vector<sight::Flaw> before = sight::flaws();
  // Without flaws no time passes. With some, this look moves the game on by one frame.
  if (before.empty()) return;
  frame();
  for (const sight::Flaw& flaw : sight::flaws())
    if (std::ranges::count(before, flaw) != 0) report(flaw.what, where);
}

void Playing::report(const std::string& flaw, Where where) {
  if (std::ranges::any_of(allowedFlaws_,
                          [&](const std::string& part) { return flaw.find(part) != flaw.npos; }))
    return;
  // From now on this flaw is allowed, so it is reported once and not again after each further
  // action.
  allowedFlaws_.push_back(flaw);
  ADD_FAILURE_AT(where.file_name(), int(where.line())) << flaw;
}

void Playing::giveUp(const std::string& why, Where where) {
  const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
  // Taken before anything is thrown, while the screen still shows what went wrong.
  pictures::take(std::string("failed_") + test.name());
  const std::string message = why + "\nThe screen shows " + sight::allTexts();
  // The macro returns from the function that it stands in. Inside the lambda it leaves only that,
  // so the exception below is still thrown and callers can rely on giveUp() not coming back.
  [&] { GTEST_FAIL_AT(where.file_name(), int(where.line())) << message; }();
  // Ends the test. The test program takes this exception for a failure that was reported already.
  throw testing::AssertionException(
      {testing::TestPartResult::kFatalFailure, where.file_name(), int(where.line()), message.c_str()});
}
