// Watching somebody else's match through the stand-in's relay.
#include "tournament/observer_helper.h"

#include "app/game_global.h"
#include "app/test_room.h"
#include "app/tournament_state.h"
#include "match/entry/match_making.h"
#include "match/local/test_audit.h"
#include "match/popups/result_popup.h"
#include "net/messages/errors.h"
#include "net/messages/match_talk.h"
#include "net/messages/matching.h"
#include "net/messages/observer.h"
#include "net/messages/rankings.h"
#include "net/messages/tournament.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/test_client.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "widgets/text_input.h"

namespace {

// A second client plays against the computer in `match`, and the test's own player is the one who
// watches. `roomId` and `startTime` name that match for the relay, so a test can change them
// before `ask` to name another one.
struct Watching : Playing {
  // The one who plays lets the computer do so, and takes its time over each turn.
  void SetUp() override {
    Playing::SetUp();
    other = std::make_unique<servers::TestClient>(servers());
    account = &other->logIn("other");
    P_CG_SINGLE_MATCH request;
    request.playType = Define::PLAY_TYPE::PLAY_TYPE_AI_4;
    other->send(request);
    other->send(P_CG_LOADING_SUCCESS());
    other->send(P_CG_READY_OK());
    // The requests above are only sent, so the match exists a while later and is polled for.
    // Holding it in a shared pointer lets the tests look at it even after the server has dropped
    // it.
    waitUntil([this] { return (match = servers::HostedMatch::of(*account)) != nullptr; });
    match->setAutoPlay(*account, true);
    // Takes the first recording there is, which is the match above as long as no other was
    // recorded before it.
    const auto& [id, recording] = *servers().state<servers::Recordings>().byRoom.begin();
    roomId = id;
    startTime = recording->roomStartTime;
  }
  // Hands each finished turn straight to the match in the other player's name, past any
  // connection. `playTurns(6, 6)` covers 36 seconds, `playTurns(14, 0.1)` only 1.4.
  void playTurns(int count, double seconds) {
    for (; count > 0; --count) {
      pass(seconds);
      match->arrive(*account, P_CG_FINISH_TURN::ID);
    }
  }
  // Asks as TOURNAMENT, which clears `_playFromBeginning`. A test that wants the match from its
  // start sets the flag after this call; that is early enough, because it is read when the relay
  // greets.
  void ask() { observerHelper().JoinForObserver(ObserverHelper::TYPE::TOURNAMENT, 1, startTime, roomId); }
  void awaitBoard() {
    waitFor("You are watching this match");
    pass(1.5);
  }
  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }
  // The spectator's screen plays the messages one after another and lags behind the server. So it
  // gets 3 seconds and then up to 90 to become calm; compared earlier, mere lag would count as a
  // mistake.
  void expectSameBoard() {
    pass(3);
    waitUntil([this] { return isCalm(*main()); }, 90);
    Audit audit(*match, *main());
    audit.compare();
    EXPECT_EQ(audit.mistake, "");
    EXPECT_EQ(main()->_remainedCycle, match->GameCycle());
  }
  void awaitResult() {
    waitUntil([this] { return world().findComponent<popup_result>().alive(); }, 90);
  }
  // The scene alone doesn't tell that the watching is over. With the role or the wait left
  // standing, the next `ask` would do nothing.
  void awaitLobby() {
    waitUntil([this] { return scene() == SCENE_LOBBY && !global().IsLockPacket(); });
    pass(1);
    EXPECT_FALSE(global().isObserverMode || observerHelper().isWaiting() ||
                 net::isConnected(net::Line::observer));
  }
  // The switch is tapped only while the input isn't in sight, so several lines can be said in a
  // row.
  void say(std::string_view line) {
    if (!sees("txt_input/Input")) tap("btn_switch");
    type("txt_input/Input", line);
    press(engine::Key::enter);
  }

  std::unique_ptr<servers::TestClient> other;
  servers::Player* account = nullptr;
  std::shared_ptr<servers::HostedMatch> match;
  int64_t roomId = 0, startTime = 0;
};

// The 14 turns before the request have to be made up for, and the 6 after it arrive while
// watching. As `playTurns` sends nothing over a connection, a finished turn that the servers have
// heard could only be the spectator's.
TEST_F(Watching, JoinsInTheMiddleSeesTheSameBoardAndLeaves) {
  playTurns(14, 0.1);
  ask();
  awaitBoard();
  expectSameBoard();
  picture("joined");
  playTurns(6, 6);
  expectSameBoard();
  EXPECT_THAT(servers().heard<P_CG_FINISH_TURN>(), testing::IsEmpty());
  main()->OnExit(false);
  awaitLobby();
}

TEST_F(Watching, GoesOnAfterARefusalOfTheRelay) {
  ask();
  awaitBoard();
  // `takeRefusal` doesn't name this code, so it ends in the default branch. That one asks again
  // only before the pull has begun; afterwards it is the pull that has to go on by itself.
  servers().refuse<P_CO_INGAME_DATA>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  pass(5);
  servers().restore();
  playTurns(6, 6);
  expectSameBoard();
}

// Unlike a refusal, a swallowed question brings no message that could set off the next one. The 45
// seconds after the relay is whole again leave time to notice the silence and to ask anew.
TEST_F(Watching, GoesOnWhenTheRelayHasSwallowedAQuestion) {
  ask();
  awaitBoard();
  servers().replace([](servers::Connection&, const P_CO_INGAME_DATA&) {});
  pass(5);
  servers().restore();
  pass(45);
  playTurns(6, 6);
  expectSameBoard();
}

// Here the first question about the board's state is refused, before the pull has begun. Each
// refusal makes `takeRefusal` ask again, until one question gets through after `restore`.
TEST_F(Watching, JoinsAlsoAfterARefusalOfTheRelay) {
  servers().refuse<P_CO_INGAME_CONTINUE_DATA>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  ask();
  pass(8);
  picture("joining_refused");
  servers().restore();
  awaitBoard();
  playTurns(6, 6);
  expectSameBoard();
}

// The delayed answer leaves a question open while the cheer is refused. Were that refusal taken
// for one of the open question, it would be asked twice and its moves played twice, which the
// comparison would show.
TEST_F(Watching, ARefusedCheerBringsNoMoveTwice) {
  ask();
  awaitBoard();
  servers().delay<P_CO_INGAME_DATA>(2);
  servers().refuse<P_CO_EMOTICON>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  waitUntil([this] { return !main()->RequestIngameData; });
  tap("grid/btn_01");
  playTurns(6, 6);
  expectSameBoard();
}

// After the messages that were asked for, this relay sends the very first one again. If the client
// took the last message to arrive for its position, it would fall back to the start, so the
// numbers it asks from must not go down.
TEST_F(Watching, AMessageThatComesTwiceDoesNotBringTheOthersAgain) {
  const auto& recording = servers().state<servers::Recordings>().byRoom.begin()->second;
  servers().replace([=](servers::Connection& spectator, const P_CO_INGAME_DATA& request) {
    const auto& messages = recording->messages;
    // `upper_bound` leaves out the message with the number asked from: a request with 5 gets what
    // comes after 5.
    for (auto next = messages.upper_bound(request.seq); next != messages.end(); ++next)
      spectator.sendBytes(next->second);
    spectator.sendBytes(messages.begin()->second);
    spectator.send(P_OC_INGAME_DATA_END());
  });
  ask();
  awaitBoard();
  playTurns(6, 6);
  EXPECT_TRUE(std::ranges::is_sorted(servers().heard<P_CO_INGAME_DATA>(), {}, &P_CO_INGAME_DATA::seq));
}

// Without a cup or league the refused login ends the wait but leaves the line open, so the relay
// can still talk. The messages that begin a match must have no effect on this line, and
// P_OC_JOIN_ROOM is turned down because nobody waits any more.
TEST_F(Watching, ARelayDrawsNobodyIntoAMatch) {
  servers().refuse<P_CO_LOGIN>(PACKET_ERROR_CODE::ERROR_OVER_MAX_USERS);
  ask();
  pass(1);
  const auto relays = servers().connections(servers::Service::relay);
  ASSERT_EQ(relays.size(), 1u);
  expectError("GC_AUTO_MATCH");
  expectError("GC_GAME_START");
  for (const auto& message : servers().state<servers::Recordings>().byRoom.begin()->second->announcement)
    relays[0]->sendBytes(message);
  pass(3);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  relays[0]->send(P_OC_JOIN_ROOM());
  pass(3);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

// Leaving must not depend on the relay's answer. A login without an answer is given up after 30
// seconds of silence, counted from the relay's greeting, so the toast is due soon after the 29
// seconds.
TEST_F(Watching, ARelayThatStaysSilentKeepsNobody) {
  servers().replace([](servers::Connection&, const P_CO_LEAVE_ROOM&) {});
  ask();
  awaitBoard();
  main()->OnExit(false);
  awaitLobby();
  servers().replace([](servers::Connection&, const P_CO_LOGIN&) {});
  ask();
  pass(29);
  waitFor(text::of("ERROR_OBSERVER_ROOM_IS_BREAK"));
  awaitLobby();
}

TEST_F(Watching, AMatchPlaysNothingMoreOnceItWasLeft) {
  // Holds back the table that is asked for on the way out, so that the match's scene still stands
  // during the 10 seconds of listening.
  servers().delay<P_CG_TOURNAMENT_MATCHTABLE_IN_GROUP>(20);
  ask();
  awaitBoard();
  playTurns(4, 0.1);
  pass(2);
  cup().info.emplace();
  cup().matchTableInGroup.emplace();
  testRoom().playType = Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL;
  main()->OnExit(false);
  waitUntil([] { return global().Users.empty(); });
  int played = 0;
  const auto watching = main()->played.listen([&](const PACKET_GAME_BASE&) { ++played; });
  pass(10);
  EXPECT_TRUE(main());
  EXPECT_EQ(played, 0) << "nobody has a seat any more";
}

// `awaitMatch` remembers the scene in which the request was made. Once the player is in another
// one it leaves without a toast, since the player ended the wait and not the relay.
TEST_F(Watching, WhoGoesElsewhereMeanwhileIsNotLedAway) {
  servers().replace([](servers::Connection&, const P_CO_LOGIN&) {});
  ask();
  pass(1);
  go(SCENE_SHOP);
  pass(1);
  EXPECT_FALSE(observerHelper().isWaiting() || net::isConnected(net::Line::observer));
  servers().restore();
  // Runs past the 30 seconds of silence, so a wait that had survived the change of scene would
  // show its toast by now.
  pass(30);
  EXPECT_EQ(scene(), SCENE_SHOP);
  EXPECT_FALSE(shows(text::of("ERROR_OBSERVER_ROOM_IS_BREAK")));
  go(SCENE_LOBBY);
  ask();
  awaitBoard();
}

// The delayed login keeps the wait open while the player's own match is found. A late
// P_OC_JOIN_ROOM must then not turn the player into a spectator.
TEST_F(Watching, WhoSearchesForAMatchMeanwhileGetsIt) {
  servers().delay<P_CO_LOGIN>(2);
  ask();
  pass(1);
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2, 1);
  waitUntil([this] { return main() && main()->_isLoadEnd; }, 30);
  EXPECT_FALSE(global().isObserverMode);
  EXPECT_TRUE(servers::HostedMatch::of(player()));
}

// Each "not yet" counts as an answer, so the limit of 30 seconds of silence isn't reached. What
// ends the wait is the limit of 300 seconds since its start: at 295 the line still stands, and
// about 5 seconds later the toast comes.
TEST_F(Watching, AMatchThatTheRelayCannotTellLeadsBack) {
  servers().refuse<P_CO_INGAME_ROOM_INFO>(PACKET_ERROR_CODE::ERROR_OBSERVER_INGAME_ROOM_INFO);
  ask();
  pass(295);
  EXPECT_TRUE(net::isConnected(net::Line::observer)) << "it has said \"not yet\" all the time";
  waitFor(text::of("ERROR_OBSERVER_ROOM_IS_BREAK"));
  awaitLobby();
}

TEST_F(Watching, AReplayKeepsThePaceAtWhichItWasPlayed) {
  constexpr double turnLength = 20;
  playTurns(2, turnLength);
  ask();
  tournaments()._playFromBeginning = true;
  waitUntil([this] { return main() && main()->_isLoadEnd; });
  std::vector<double> given;
  const auto watching = main()->played.listen([&](const PACKET_GAME_BASE& message) {
    if (message.type == P_GC_GIVE_TURN::ID) given.push_back(main()->ElapsedTimeSinceGameStart);
  });
  waitUntil([&] { return given.size() == 3; }, 60);
  // Between the second and the third turn given lies one turn that took 20 seconds, so 19 to 21
  // pass. A replay that plays its messages as fast as they come would be far below.
  EXPECT_NEAR(given[2] - given[1], turnLength, 1);
  expectSameBoard();
}

TEST_F(Watching, ToTheResultAndBackToTheLobby) {
  ask();
  awaitBoard();
  for (const auto& seat : match->seats()) match->GiveUp(seat.id);
  awaitResult();
  pass(3);
  picture("watched_result");
  back();
  awaitLobby();
}

// The reward arrives as a mail. With no mail before, there is one after the first replay and still
// one after the second, whose popup no longer promises the +300.
TEST_F(Watching, AChampionsReplayIsRewardedOnce) {
  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  for (const auto& seat : match->seats()) match->GiveUp(seat.id);
  for (const bool isFirst : {true, false}) {
    open(PopupType::HALL_OF_FAME);
    pass(1);
    EXPECT_EQ(shows("+300"), isFirst);
    tap({"btn_replay", "Summer Night Cup"});
    awaitResult();
    pass(3);
    picture("champions_replay");
    back();
    awaitLobby();
    EXPECT_EQ(mails(), before + 1);
  }
}

// The cheers are sent while the match still runs, so that its replay has to reach the result in
// spite of them.
TEST_F(Watching, APlayerWhoCheersWithoutEndStopsNoReplay) {
  for (int i = 0; i < 12000; ++i) other->send(P_CG_EMOTICON());
  pass(5);
  for (const auto& seat : match->seats()) match->GiveUp(seat.id);
  open(PopupType::HALL_OF_FAME);
  pass(1);
  tap({"btn_replay", "Summer Night Cup"});
  awaitResult();
}

// `giveUp` keeps `_playFromBeginning` while a match is still being watched, so the mark of a
// replay that was left must be gone by the next request. Otherwise the end of the second match
// would ask for the champion's reward.
TEST_F(Watching, AReplayThatWasLeftIsNotPaidAtTheNextMatchsEnd) {
  playTurns(4, 0.1);
  open(PopupType::HALL_OF_FAME);
  pass(1);
  tap({"btn_replay", "Summer Night Cup"});
  awaitBoard();
  main()->OnExit(false);
  awaitLobby();
  ask();
  awaitBoard();
  for (const auto& seat : match->seats()) match->GiveUp(seat.id);
  awaitResult();
  pass(3);
  back();
  awaitLobby();
  EXPECT_THAT(servers().heard<P_CG_HALL_OF_FAME_REWARD>(), testing::IsEmpty());
}

TEST_F(Watching, ASilentRelayIsToldAlsoToWhoAsksForAReplay) {
  servers().replace([](servers::Connection&, const P_CO_LOGIN&) {});
  open(PopupType::HALL_OF_FAME);
  pass(1);
  tap({"btn_replay", "Summer Night Cup"});
  pass(28);
  waitFor(text::of("ERROR_OBSERVER_ROOM_IS_BREAK"));
  EXPECT_FALSE(net::isConnected(net::Line::observer));
}

// Three lines in a row go through and the fourth is held back with a notice; 10 seconds later it
// is sent. The colour code is taken out of a line before it leaves. Cheers have a limit too: the
// second one, right after the first, isn't sent.
TEST_F(Watching, SpectatorsTalkAndCheerButNotTooOften) {
  playTurns(6, 0.1);
  ask();
  awaitBoard();
  for (const char* line : {"Hello", "[ff0000]What a throw", "Three"}) say(line);
  say("Four");
  const auto lines = servers().heard<P_CO_CHAT>();
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_EQ(lines[1].chatData, "What a throw");
  EXPECT_TRUE(shows("Three") && shows("Please wait"));
  picture("watched_typing");
  pass(10);
  say("Four");
  EXPECT_EQ(servers().heard<P_CO_CHAT>().size(), 4u);

  tap("grid/btn_04");
  EXPECT_TRUE(shows("Go, blue!"));
  picture("cheer");
  tap("grid/btn_01");
  pass(3);
  EXPECT_EQ(servers().heard<P_CO_EMOTICON>().size(), 1u);
  EXPECT_FALSE(shows("Go, blue!"));
}

TEST_F(Watching, WhoOnlyReadsSeesWhatWasSaidLastAndCanLookBack) {
  playTurns(6, 0.1);
  ask();
  awaitBoard();
  P_OC_CHAT said;
  said.nickName = "Ann";
  for (const char* line : {"First!", "Second!", "Third!", "Fourth!", "Fifth!", "Sixth!"}) {
    said.chatData = line;
    for (servers::Connection* to : servers().connections(servers::Service::relay)) to->send(said);
  }
  pass(0.5);
  picture("watched_talk");
  EXPECT_TRUE(shows("Sixth!"));
  EXPECT_FALSE(shows("First!"));
  dragBy("AnchorBottom/on", {0, 200});
  picture("watched_talk_before");
  EXPECT_TRUE(shows("First!"));
}

// Hiding works on what is shown and not on what is sent: the cheer still reaches the relay.
TEST_F(Watching, TheTalkAndTheCheersCanBeHidden) {
  playTurns(6, 0.1);
  ask();
  awaitBoard();
  say("Hello");
  EXPECT_TRUE(shows("Hello"));
  tap("btn_speaker");
  tap("grid/btn_01");
  EXPECT_EQ(servers().heard<P_CO_EMOTICON>().size(), 1u);
  EXPECT_FALSE(shows("Go, red!") || shows("Hello"));
}

// With `cup().info` set, a full relay makes `takeRefusal` load the lobby again instead of just
// returning. The flag is set by hand to see that `giveUp` clears it when no match is being
// watched.
TEST_F(Watching, ATournamentGreetsItsSpectatorsOrTurnsThemAway) {
  auto& tournament = cup().info.emplace();
  tournament.maxStageCount = 3;
  tournament.timestampForDoingMatchBegin = INT32_MAX;
  servers().refuse<P_CO_LOGIN>(PACKET_ERROR_CODE::ERROR_OVER_MAX_USERS);
  ask();
  tournaments()._playFromBeginning = true;
  pass(2);
  servers().restore();
  EXPECT_FALSE(observerHelper().isWaiting() || tournaments()._playFromBeginning);
  waitUntil([this] { return scene() == SCENE_LOBBY && !global().IsLockPacket(); });
  ask();
  awaitBoard();
  EXPECT_TRUE(shows("You are watching round") && shows("1, group 0"));
}

TEST_F(Watching, WhatIsNotThereYetIsAskedForAgain) {
  servers().refuse<P_CO_INGAME_ROOM_INFO>(PACKET_ERROR_CODE::ERROR_OBSERVER_INGAME_ROOM_INFO);
  ask();
  // Longer than the 30 seconds of silence that end a wait, so this works only because each refusal
  // counts as an answer.
  pass(45);
  servers().restore();
  servers().refuse<P_CO_INGAME_CONTINUE_DATA>(PACKET_ERROR_CODE::ERROR_OBSERVER_INGAME_CONTINUE_DATA);
  pass(4);
  servers().restore();
  awaitBoard();
}

// Three ways to lose the match: a room that doesn't exist, a line cut before the board is shown,
// and one cut after it. In the last case the player stays at the board, can still tap a cheer
// without a line, and leaves by hand.
TEST_F(Watching, NobodyIsLeftWaiting) {
  ++roomId;
  ask();
  waitFor("can no longer be watched");
  awaitLobby();
  pass(5);

  --roomId;
  ask();
  waitUntil([this] { return scene() == SCENE_GAME; });
  servers().cut(servers::Service::relay);
  waitFor("can no longer be watched");
  awaitLobby();

  ask();
  awaitBoard();
  servers().cut(servers::Service::relay);
  waitFor("can no longer be watched");
  tap("grid/btn_01");
  pass(3);
  main()->OnExit(false);
  awaitLobby();
}

}  // namespace
