#include "net/game/request_kinds.h"

#include "net/messages/packet_ids.h"

// A request whose answer isn't known holds the lobby up until the connection is given up, and a second tap pays again.
TEST(RequestKinds, EachOnesAnswerIsKnown) {
  const auto isOfAMatch = [](int id) {
    return id > Packet_CG::CG_GAME_PACKET_TYPE_BEGIN && id < Packet_CG::CG_GAME_PACKET_TYPE_END;
  };
  std::vector<std::string_view> unanswered;
  for (const MessageKind* kind : allMessageKinds()) {
    if (kind->direction() != "CG" || isOfAMatch(kind->id) || net::requests::hasOwnReply(*kind)) continue;
    if (kind->id <= Packet_CG::CG_LOG_OTHER_LOGIN)
      unanswered.push_back(kind->name);
    else if (kind->isLocked)
      ADD_FAILURE()
          << kind->name << " holds the lock, and no message is known to answer it. Name its reply alike ("
          << "P_GC_...), enter it in src/net/game/request_kinds.cpp, or say in its class that nobody waits: "
          << "static constexpr bool LOCKED = false;";
  }
  EXPECT_THAT(
      unanswered,
      testing::UnorderedElementsAre(
          // the servers keep or use these in silence
          "P_CG_AUTOPLAY_OPTION", "P_CG_CHECK_FRIENDS_COUNT", "P_CG_CLEAR_LAST_GAME_RECORD",
          "P_CG_DELAYED_PINGPONG", "P_CG_DELETE_USER_GUILD_EVENT", "P_CG_LOG_OTHER_LOGIN",
          "P_CG_NOTICE_USER_MISSION", "P_CG_PONG", "P_CG_SCORING_SKILL_CARD", "P_CG_SKIP_TUTORIAL",
          "P_CG_UPDATE_USER_INFO", "P_CG_USER_DISABLE_POPUPSTORE", "P_CG_USER_DISABLE_SMART_POPUPSTORE",
          // nobody sends these
          "P_CG_BUY_GACHA_MALL_BY_TICKET", "P_CG_CLEAR_USER_GUIDE_MISSION", "P_CG_USER_CHAT_BLOCK_DELETE",
          "P_CG_USER_CHAT_BLOCK_INSERT"));
}
