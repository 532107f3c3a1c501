#include "app/profile_notice.h"

#include "app/guild_manager.h"
#include "core/game_state.h"
#include "net/game/wire.h"
#include "net/messages/chat.h"

namespace {

struct ComingNotice {
  ~ComingNotice() { wait.end(); }
  engine::RoutineHandle wait;
};

engine::Routine CoWaitAnd_Send_CH_USER_INFO_CHANGED() {
  co_await engine::seconds(1);
  NetworkProcess::Send_CH_USER_INFO_CHANGED();
}

bool tell(net::Line chat) {
  if (!net::isConnected(chat)) return false;
  net::send(chat, P_CH_USER_INFO_CHANGED());
  return true;
}

}  // namespace

bool NetworkProcess::Send_CH_USER_INFO_CHANGED() {
  return tell(net::Line::chat) && (!GuildManager::IsGuildJoin() || tell(net::Line::guildChat));
}

void tellChatOfProfileSoon() {
  engine::RoutineHandle& wait = gameState<ComingNotice>().wait;
  wait.end();
  wait = engine::startFree(CoWaitAnd_Send_CH_USER_INFO_CHANGED(), "CoWaitAnd_Send_CH_USER_INFO_CHANGED");
}
