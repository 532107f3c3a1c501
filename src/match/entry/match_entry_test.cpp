#include "app/match_entry.h"

#include <gmock/gmock.h>

#include "app/guild_manager.h"
#include "match/core/emotion.h"
#include "match/entry/match_making.h"
#include "match/entry/test_online.h"
#include "match/local/local_match.h"
#include "match/popups/result_popup.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/match/hosted_match.h"
#include "servers/test_client.h"
#include "testing/log_watch.h"
#include "ui/popup_manager.h"
#include "widgets/label.h"

namespace {

using namespace NetworkProcess;
using testing::Each;
using testing::ElementsAre;
using Cause = Define::MatchingNoticeCause;
using Type = Define::PLAY_TYPE;

struct MatchEntry : testing::Test, OnlineClient {
  bool shows(std::string_view key) {
    const std::string text = strings().GetString(key);
    bool found = false;
    for (const auto& root : world.roots())
      root->forEach([&](engine::Object& one) {
        const auto label = one.get<widget::Label>();
        found |= label && label->activeAndEnabled() && label->text() == text;
      });
    return found;
  }
  void notice(int32_t cause) {
    P_GC_MATCHING_NOTICE message;
    message.cause = cause;
    me.send(message);
    pass(1);
  }
  void formRoom(int32_t seats, int32_t playType = Type::PLAY_TYPE_AI_2) {
    P_GC_AUTO_MATCH formed;
    formed.roomInfo.mapID = 1;
    formed.roomInfo.playType = playType;
    formed.roomInfo.maxUserCount = seats;
    me.send(formed);
  }
  template <class Start = P_GC_GAME_START>
  Start startFor(int32_t seats) {
    Start start;
    for (int32_t slot = 0; slot < seats; ++slot) {
      start.userInfo[slot].accountSeq = me.id + slot;
      start.equipInfo[slot] = me.equip;
      start.playInfo[slot]._slotIndex = slot;
    }
    return start;
  }
  void enterPractice() {
    askForPracticeMatch();
    passUntil([this] { return main() && main()->_remainedCycle > 0; });
  }
};

TEST_F(MatchEntry, APracticeMatchBeginsAndLeavingItLeadsBackToTheLobby) {
  enterPractice();
  EXPECT_EQ(global.currentScene, SCENE::SCENE_GAME);
  EXPECT_EQ(main()->_players.at(1)->NickName(), "Robo Pip");
  EXPECT_FALSE(global.IsLockPacket());

  main()->GiveUp(false);
  passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY; });
  EXPECT_FALSE(servers::HostedMatch::of(me));
  EXPECT_EQ(global.OwnerInfo.exp, me.userInfo.exp);
  passUntil([this] { return !global.IsLockPacket(); });  // the lobby's first requests lock touches, too
}

TEST_F(MatchEntry, AMatchThatBreaksUpWhileItsBoardIsBuiltLeadsToTheLobby) {
  askForPracticeMatch();
  passUntil([this] { return global.currentScene == SCENE::SCENE_GAME; });
  me.send(P_GC_GAME_END());
  passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY; });
}

TEST_F(MatchEntry, AutoPlayPlaysAMatchToItsResultWithAllThatIsSeen) {
  enterPractice();
  main()->OnAutoPlay(true);
  const auto hosted = servers::HostedMatch::of(me);
  for (int i = 0; i < 5000 && !(main()->_isGameEnd && main()->isIdle()); ++i) frame(0.5);
  EXPECT_TRUE(hosted->IsOver());
  EXPECT_TRUE(main()->_isGameEnd);
  passUntil([this] { return world.findComponent<popup_result>().alive(); });
  EXPECT_THAT(servers.heard<P_CG_THROW_DICE>(), testing::IsEmpty());
  EXPECT_THAT(servers.complaints, testing::IsEmpty());
}

TEST_F(MatchEntry, InTheBackgroundTheServerPlaysOn) {
  enterPractice();
  world.pause(true);
  serve(0);
  world.pause(false);
  passUntil([this] { return main()->IsAutoPlay.get(); });
  main()->OnAutoPlay(false);
  passUntil([this] { return !main()->IsAutoPlay.get(); });
}

// As on a phone, no frame runs between leaving the game and coming back.
TEST_F(MatchEntry, WhoWasAwayForLongSeesWhatTheyMissedFaster) {
  enterPractice();
  for (const auto& [seconds, speed] : {std::pair(2.0, 1.0F), std::pair(4.0, 5.0F)}) {
    world.pause(true);
    world.pause(false);
    world.frame(seconds);
    EXPECT_EQ(world.time.scale, speed) << seconds;
  }
}

TEST_F(MatchEntry, AMatchOnThisDeviceLeavesTheAccountAndTheNextMatchAlone) {
  const int32_t port = global.port;
  beginLocalMatch();
  passUntil([this] { return main() && main()->_isLoadEnd; });
  EXPECT_FALSE(main()->server().isOnline());
  main()->OnExit(false);
  passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY; });
  EXPECT_EQ(global.OwnerInfo.accountSeq, me.id);
  EXPECT_EQ(global.port, port);
  pass(2);
  enterPractice();
  EXPECT_TRUE(main()->server().isOnline());
}

TEST_F(MatchEntry, AGuestJoinsAndPlaysTheHost) {
  servers::TestClient host(servers);
  const int64_t hostId = host.logIn("host").id;
  P_CG_INVITE_GUEST invitation;
  invitation.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2;
  invitation.mapID = invitation.slot = 1;
  invitation.accountSeq = me.id;
  host.send(invitation);
  passUntil([this] { return global.joinRoomInfo.has_value(); });

  global.currentScene = SCENE::SCENE_ROOM;
  global.RoomSetting(invitation.pt, 1, 0, 0);
  ASSERT_TRUE(Send_CG_JOIN_HOST());
  passUntil([this] { return !global.Users[0]->_userInfo->nickName.empty(); });
  EXPECT_EQ(global.Users[0]->_userInfo->accountSeq, hostId);
  EXPECT_EQ(global.Users[1]->_userInfo->accountSeq, me.id);
  EXPECT_EQ(global.RoomInfo.nowUserCount, 2);

  P_CG_AUTO_MATCH start;
  start.playType = invitation.pt;
  host.send(start);
  passUntil([this] { return global.isBoundForMatch(); });
  host.send(P_CG_LOADING_SUCCESS());
  passUntil([this] { return !servers.heard<P_CG_READY_OK>().empty(); });
  host.send(P_CG_READY_OK());
  passUntil([this] { return main()->_remainedCycle > 0; });

  P_CG_EMOTICON taunt;
  taunt._emotionType = EMOTION_TYPE::ET_TAUNT;
  host.send(taunt);
  passUntil([this] { return shows("Is that all you have?"); }, 1);

  host.send(P_CG_EXIT_PLAY());
  passUntil([this] { return main()->_isGameEnd && main()->isIdle(); });
  EXPECT_TRUE(main()->ExpectPlayer(hostId).Bankruptcy);
}

TEST_F(MatchEntry, CancellingTheSearchLeavesNothingBehind) {
  Send_CG_AUTO_MATCH(Type::PLAY_TYPE_FREE_INDIVIDUAL_4, 1);
  pass(1);
  Send_CG_LEAVE_MATCH();
  EXPECT_TRUE(global.IsLockPacket());
  pass(10);
  EXPECT_FALSE(global.IsLockPacket());
  EXPECT_FALSE(matchEntry().isInGameReady());
  EXPECT_FALSE(shows("r_MNC_LEAVE_MATCH_SCENE"));
}

TEST_F(MatchEntry, ASearchWhoseEndIsToldLateLeavesTheNextMatchItsRoom) {
  enterPractice();
  notice(Cause::MNC_LEAVE_MATCH_SCENE);
  EXPECT_EQ(global.RoomInfo.playType, Type::PLAY_TYPE_AI_2);
  EXPECT_EQ(global.Users.size(), 2);
}

TEST_F(MatchEntry, NoticesKeepOrEndTheRoom) {
  global.RoomSetting(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2, 1, 1, 0);
  notice(Cause::MNC_GUEST_GONE);
  EXPECT_TRUE(shows("r_MNC_GUEST_GONE"));
  global.chooseMatch(Type::PLAY_TYPE_AI_2);
  notice(Cause::MNC_MATCHING_BREAKED);
  EXPECT_EQ(global.Users.size(), 2);
  for (const auto& [cause, text] : {std::pair(Cause::MNC_HOST_GONE, "r_MNC_HOST_GONE"),
                                    {Cause::MNC_UNIVERSE_CHANNEL_CLOSE, "r_MNC_UNIVERSE_CHANNEL_CLOSE"},
                                    {Cause::MNC_GUILD_SHOP_UNSUITABLE, "r_MNC_GUILD_SHOP_UNSUITABLE"},
                                    {Cause::MNC_LEVEL_LIMIT, "r_MNC_LEVEL_LIMIT"}}) {
    global.RoomSetting(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2, 1, 1, 0);
    notice(cause);
    EXPECT_TRUE(global.Users.empty());
    EXPECT_TRUE(shows(text));
  }
}

TEST_F(MatchEntry, TheBeginnersGuideAsksWhereOthersWaitAndLeavesNoOverlay) {
  matchMaking()._BeginnerMatchGuideState = MatchMaking::BEGINNER_MATCH_GUIDE_STATE::SEND_PACKET;
  servers.delay<P_CG_MATCH_CHANNEL_STATS>(2);
  notice(Cause::MNC_JOIN_FAILED);
  EXPECT_TRUE(global.IsLockPacket());
  pass(2);
  EXPECT_EQ(servers.heard<P_CG_MATCH_CHANNEL_STATS>().size(), 1u);
  EXPECT_FALSE(global.IsLockPacket() || shows("r_MNC_JOIN_FAILED"));
}

struct BadStart {
  const char* error;
  void (*happen)(MatchEntry&);
};
void PrintTo(const BadStart& start, std::ostream* out) { *out << start.error; }
struct BadStarts : MatchEntry, testing::WithParamInterface<BadStart> {};

TEST_P(BadStarts, LeaveTheRoomAndSaySo) {
  expectError(GetParam().error);
  global.chooseMatch(Type::PLAY_TYPE_AI_2);
  formRoom(2);
  pass(0.5);
  EXPECT_TRUE(global.IsLockPacket());
  GetParam().happen(*this);
  pass(1);
  EXPECT_TRUE(shows("r_MNC_START_FAILED"));
  EXPECT_TRUE(global.Users.empty());
  EXPECT_FALSE(global.IsLockPacket());
  EXPECT_EQ(global.currentScene, SCENE::SCENE_LOBBY);
}
const BadStart badStarts[] = {
    {"RC_ERROR",
     [](MatchEntry& t) {
       auto start = t.startFor(2);
       start.result = P_GC_GAME_START::Result::RC_ERROR;
       t.me.send(start);
     }},
    {"userLength : 2, packetUserCount : 3", [](MatchEntry& t) { t.me.send(t.startFor(3)); }},
    {"named twice",
     [](MatchEntry& t) {
       auto start = t.startFor(2);
       start.userInfo[1] = start.userInfo[0];
       t.me.send(start);
     }},
    {"a room of 2000000000", [](MatchEntry& t) { t.formRoom(2'000'000'000); }},
    {"does not start", [](MatchEntry& t) { t.pass(NetworkManager::longestSilence + 5); }}};
INSTANTIATE_TEST_SUITE_P(Kinds, BadStarts, testing::ValuesIn(badStarts));

TEST_F(MatchEntry, AStartThatAStalledLineBringsLateIsEntered) {
  formRoom(2);
  pass(NetworkManager::longestSilence);
  me.send(startFor(2));
  passUntil([this] { return global.isBoundForMatch(); });
}

// What was asked for last says nothing of the match that begins.
TEST_F(MatchEntry, EveryKindIsEnteredWhereNoSearchWaitsForIt) {
  const std::function<void()> kinds[] = {[this] { me.send(startFor(2)); },
                                         [this] { me.send(startFor<P_GC_STORYMODE_GAME_START>(2)); },
                                         [this] { me.send(startFor<P_GC_GUILD_RAID_GAME_START>(2)); }};
  for (const auto& begin : kinds) {
    global.chooseMatch(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2);
    formRoom(2);
    begin();
    passUntil([this] { return global.isBoundForMatch(); });
    passUntil([this] { return main() && main()->_isLoadEnd; });
    main()->OnExit(false);
    passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY && !global.IsLockPacket(); });
  }
}

TEST_F(MatchEntry, NobodyIsLedIntoAStakeOrAContestThatTheyHaveNotAgreedTo) {
  servers.replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
  const auto isEntered = [this](int32_t agreed, int32_t formed) {
    Send_CG_AUTO_MATCH(agreed, 1);
    pass(0.3);
    formRoom(2, formed);
    me.send(startFor(2));
    passUntil([this] { return global.isBoundForMatch() || shows("match_not_as_agreed"); });
    if (!global.isBoundForMatch()) {
      PopupManager::CloseAllPopup();
      pass(1);
      return false;
    }
    passUntil([this] { return main() && main()->_isLoadEnd; });
    main()->OnExit(false);
    passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY && !global.IsLockPacket(); });
    return true;
  };
  EXPECT_FALSE(isEntered(Type::PLAY_TYPE_FREE_INDIVIDUAL_2, Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GRAND));
  EXPECT_FALSE(isEntered(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2, Type::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL));
  EXPECT_TRUE(isEntered(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2, Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO_AI));
  EXPECT_TRUE(isEntered(Type::PLAY_TYPE_FREE_INDIVIDUAL_2, Type::PLAY_TYPE_AI_2));
}

TEST_F(MatchEntry, WhoCanNotLeaveAnotherMatchThanTheyAgreedToPlaysIt) {
  servers.replace([](servers::Player& who, const P_CG_AUTO_MATCH&) {
    servers::HostedMatch::open(who.servers, Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_GRAND, 1,
                               {&who, &who.servers.person(0)});
  });
  Send_CG_AUTO_MATCH(Type::PLAY_TYPE_FREE_INDIVIDUAL_2, 1);
  passUntil([this] { return main() && main()->_remainedCycle > 0; });
  pass(0.5);
  EXPECT_TRUE(shows("match_not_as_agreed_played"));
}

TEST_F(MatchEntry, ARoomThatWasRefusedDoesNotEndTheNextOne) {
  formRoom(2);
  pass(1);
  me.refuse(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  pass(1);
  EXPECT_FALSE(global.IsLockPacket());
  global.RoomSetting(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2, 1, 1, 0);
  pass(40);
  EXPECT_EQ(global.Users.size(), 2);
  EXPECT_FALSE(shows("r_MNC_START_FAILED"));
}

TEST_F(MatchEntry, AResumedStartWaitsForTheMatchScene) {
  servers.replace([](servers::Player&, const P_CG_CONTINUE_INGAME&) {});
  P_GC_LOGIN resume;
  resume.result = P_GC_LOGIN::Result::RC_CONTINUE_INGAME;
  me.send(resume);
  formRoom(2);
  me.send(startFor(2));
  passUntil([this] { return !servers.heard<P_CG_CONTINUE_INGAME>().empty(); });
  EXPECT_EQ(main()->_players.size(), 2);
  EXPECT_FALSE(matchEntry().isContinueGame);
  EXPECT_THAT(servers.heard<P_CG_LOADING_SUCCESS>(), testing::IsEmpty());
}

TEST_F(MatchEntry, AResumedMatchThatNeverStartsLeadsToTheLobby) {
  expectError("does not start");
  P_GC_LOGIN resume;
  resume.result = P_GC_LOGIN::Result::RC_CONTINUE_INGAME;
  me.send(resume);
  passUntil([this] { return global.isInMatch(); });
  passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY; });
  pass(1);
  EXPECT_TRUE(shows("r_MNC_START_FAILED"));
  EXPECT_FALSE(matchEntry().isContinueGame);
  passUntil([this] { return !global.IsLockPacket(); });  // the lobby's first requests lock touches, too
}

TEST_F(MatchEntry, AResumedMatchWhoseRoomEndsLeadsToTheLobby) {
  expectError("does not start");
  P_GC_LOGIN resume;
  resume.result = P_GC_LOGIN::Result::RC_CONTINUE_INGAME;
  me.send(resume);
  passUntil([this] { return global.isInMatch(); });
  notice(Cause::MNC_START_FAILED);
  passUntil([this] { return global.currentScene == SCENE::SCENE_LOBBY; });
  passUntil([this] { return !global.IsLockPacket(); });
}

TEST_F(MatchEntry, RequestsCarryWhatWasChosenButNotIntoATournament) {
  servers.replace([](servers::Player&, const P_CG_AUTO_MATCH&) {});
  matchMaking()._curInstanceDic = {{0, {false, 11}}, {1, {true, 12}}, {3, {true, 13}}};
  matchMaking()._curGuildShopItemDic = {{0, {1, 21}}, {2, {2, 22}}, {4, {3, 23}}};
  const std::array presets{1, 2, 3, 4, 5, 6, 7, 8, 9};
  const auto ask = [&](int32_t playType) {
    Send_CG_AUTO_MATCH(playType, 1, -1, -1, presets);
    pass(0.3);
    return servers.heard<P_CG_AUTO_MATCH>().back();
  };
  global.ownRecords().OwnerInfo.guildSeq = 0;
  auto request = ask(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2);
  EXPECT_THAT(request.itemInfoID, ElementsAre(11, -1, -1, -1));
  EXPECT_THAT(request.userItemSeq_instance, ElementsAre(-1, 12, -1, 13));
  EXPECT_THAT(request.guildItemBuyID, Each(0));
  EXPECT_EQ(request.mapPresetID.back(), 8);

  global.ownRecords().OwnerInfo.guildSeq = 5;
  guild()._ownerGuildInfo.emplace();
  guild()._ownerInfo.emplace();
  request = ask(Type::PLAY_TYPE_GRADE_INDIVIDUAL_2);
  EXPECT_THAT(request.guildItemBuyID, ElementsAre(21, -1, -1, -1, -1));
  EXPECT_THAT(request.guildItemUseSeq, ElementsAre(-1, -1, 22, -1, -1));

  request = ask(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  guild()._ownerGuildInfo.reset();
  EXPECT_THAT(request.itemInfoID, Each(-1));
  EXPECT_THAT(request.userItemSeq_instance, Each(-1));
  EXPECT_THAT(request.guildItemBuyID, Each(-1));
}

}  // namespace
