#include "app/remembered.h"
#include "net/game/error_names.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/mail.h"
#include "net/messages/packet_ids.h"
#include "session/disconnect.h"
#include "session/test_session.h"
#include "ui/gui_manager.h"
#include "ui/wait_lock.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using CODE = PACKET_ERROR_CODE;

constexpr auto lost = "The connection was lost.";

struct ServerErrors : SessionTest {};

TEST_F(ServerErrors, EachRefusalIsToldItsWay) {
  const struct {
    int32_t code, value;
    const char* text;  // none: nothing is shown
    bool isFatal, unlocks;
  } cases[] = {
      {CODE::ERROR_PACKET_VERSION, 3, "Please update it.(3)", true, false},
      {CODE::ERROR_USE_FREE_CHARGE, -2, "is ready yet.(-2)", false, false},
      {-77, 0, "Error -77\n", false, false},
      {CODE::ERROR_RECEIVE_MAIL, noRoomForPets, "no room for another pet", false, false},
      {CODE::ERROR_RECEIVE_MAIL, -1, "could not be taken.(-1)", true, false},
      {CODE::ERROR_BUY_GACHA_MALL, 0, "did not go through", true, false},
      {CODE::ERROR_MIX_SKILLCARD, 0, "could not be combined.\n", false, false},
      {CODE::ERROR_RESELL_GOODS, 0, "could not be sold.\n", false, false},
      {CODE::ERROR_SEND_FRIEND_SPOINT, 0, "could not be sent.\n", false, false},
      {CODE::ERROR_RECEIVE_MISSION_REWARD, -10, "badge tickets", false, true},
      {CODE::ERROR_RECEIVE_MISSION_REWARD, -1, "could not be given.(-1)", false, true},
      {CODE::ERROR_MASTERY_REWARD, 0, nullptr, false, true},
      {CODE::ERROR_TOURNAMENT_GET_OPPONENT, 0, nullptr, false, false},
      {CODE::ERROR_PLAYBOX_OPEN, 3, "enough keys", false, false},
      {CODE::ERROR_PLAYBOX_OPEN, 4, "could not be opened.(4)", false, false},
      {CODE::ERROR_GUILD_DISPATCH_SEND, DISPATCH_REFUSAL::OUTDATED, "rewards have changed", false, false},
      {CODE::ERROR_LEAVE_GUILD, 0, "try again later", false, false},
      {CODE::ERROR_ANOTHER_CLIENT_LOGIN, 0, "another device", false, true},
      {CODE::ERROR_USER_SHUTDOWN, 99, "at this time.(99)", false, true}};
  for (const auto& [code, value, text, isFatal, unlocks] : cases) {
    SCOPED_TRACE(std::to_string(code) + " " + std::to_string(value));
    global().currentScene = SCENE::SCENE_SHOP;
    net::send(P_CG_CHECK_NICKNAME());
    requests();
    refuse(code, value);
    if (text)
      EXPECT_THAT(shown(), HasSubstr(text));
    else
      EXPECT_THAT(shown(), IsEmpty());
    EXPECT_EQ(shown().find(lost) != std::string::npos, isFatal);
    EXPECT_EQ(wire.isLocked(), !unlocks);
    const bool stillWaits = !isFatal && !unlocks;
    EXPECT_EQ(showsOverlay(), stillWaits);
    EXPECT_EQ(global().IsLockPacket(), stillWaits);
    NetworkProcess::DoDisconnect();
    GUIManager::Destroy();
    greeted();
  }
}

TEST_F(ServerErrors, WhatWaitsForAnotherAnswerStaysLockedUntilTheConnectionIsOver) {
  const InputHold payment;
  const WaitLock webPayment;
  refuse(CODE::ERROR_USE_FREE_CHARGE);
  EXPECT_TRUE(payment.holds() && showsOverlay());
  refuse(CODE::ERROR_ALREADY_LOGIN);
  EXPECT_FALSE(global().IsLockPacket() || showsOverlay());
}

TEST_F(ServerErrors, EachRefusalHasItsWordsInBothLanguages) {
  // The ends of a range, and what only the chat servers send.
  constexpr int32_t elsewhere[] = {CODE::BEGIN_DISCONNECT_CODE, CODE::END_DISCONNECT_CODE,
                                   CODE::ERROR_CHAT_JOIN_ROOM, CODE::ERROR_CHAT_LEAVE_ROOM};
  StringManager& texts = StringManager::Instance();
  std::map<int32_t, std::string> english;
  for (const char* language : {"en", "kr"}) {
    texts.LoadData(language, true);
    for (int32_t code = 0; net::errorName(code) != std::to_string(code); ++code) {
      if (std::ranges::count(elsewhere, code) > 0) continue;
      refuse(code, -1);
      EXPECT_THAT(shown(), Not(HasSubstr(texts.GetString("error_numbered", code))))
          << net::errorName(code) << " has no text";
      // What a language lacks is shown in English.
      if (const std::string own = texts.GetString(net::errorName(code)); own != net::errorName(code))
        EXPECT_TRUE(english.emplace(code, own).second || english[code] != own)
            << net::errorName(code) << " has no text in " << language;
      if (wire.IsServerConnected() && !connection()._showDisconnectPopup) continue;
      NetworkProcess::DoDisconnect();
      GUIManager::Destroy();
      greeted();
    }
  }
}

TEST_F(ServerErrors, ADrawThatHasEndedLeadsOutOfTheDiceScene) {
  engine::Object::create("MainMessage");
  global().currentScene = SCENE::SCENE_DICE;
  refuse(CODE::ERROR_BUY_GACHA_MALL);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  EXPECT_THAT(shown(), testing::AllOf(HasSubstr("This offer has ended."), Not(HasSubstr(lost))));
}

TEST_F(ServerErrors, ARoomThatGetsNoMatchIsLeft) {
  engine::Object::create("MainMessage");
  global().currentScene = SCENE::SCENE_ROOM;
  refuse(CODE::ERROR_AUTO_MATCH);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
}

TEST_F(ServerErrors, ARefusedSearchLeavesAMatchItsRoom) {
  global().currentScene = SCENE::SCENE_GAME;
  global().RoomSetting(Define::PLAY_TYPE::PLAY_TYPE_FREE_TEAM_4, 1, 4, 0);
  refuse(CODE::ERROR_AUTO_MATCH);
  EXPECT_EQ(global().RoomInfo.playType, Define::PLAY_TYPE::PLAY_TYPE_FREE_TEAM_4);
  EXPECT_EQ(global().Users.size(), 4u);
}

TEST_F(ServerErrors, AMatchThatAnotherDeviceHasTakenOverAwaitsNoResultHere) {
  for (const int32_t code : {CODE::ERROR_ANOTHER_CLIENT_LOGIN, CODE::ERROR_ALREADY_LOGIN}) {
    greeted();
    global().currentScene = SCENE::SCENE_GAME;
    remembered::awaitsResult.set(true);
    refuse(code);
    EXPECT_FALSE(remembered::awaitsResult);
  }
}

TEST_F(ServerErrors, ALoginElsewhereSilencesOnlyTheEndOfItsOwnConnection) {
  refuse(CODE::ERROR_ALREADY_LOGIN);
  server.hangUp();
  untilDisconnected();
  EXPECT_THAT(shown(), testing::AllOf(HasSubstr("played elsewhere"), Not(HasSubstr(lost))));

  greeted();
  refuse(CODE::ERROR_ALREADY_LOGIN);
  greeted();
  server.hangUp();
  untilDisconnected();
  EXPECT_THAT(shown(), HasSubstr(lost));
}

}  // namespace
