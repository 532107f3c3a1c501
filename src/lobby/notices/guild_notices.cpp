#include "lobby/notices/guild_notices.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "items/owned/inventory.h"
#include "net/messages/guild.h"
#include "net/messages/guild_shop.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"

namespace {

enum EventType { nothing, banished };

void leaveHeadquarters() {
  GameGlobal& global = GameGlobal::Instance();
  if (global.currentScene == GameGlobal::SCENE::SCENE_GUILD_AGIT)
    global.ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}

void tellBanishment(const USER_GUILD_EVENT_INFO& event) {
  PopupManager::ShowPopupEx(
      {.message = text::of("GUILD_EVENT_BANISH", event.guildName.str()), .okAction = leaveHeadquarters});
  USER_INFO& owner = GameGlobal::Instance().OwnerInfo;
  owner.guildSeq = 0;
  owner.guildName = {};
  NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(event.seq);
}

const net::Store page{[](const P_GC_USER_GUILD_EVENT_LIST& list) {
  auto& held = guildEvents()._lstGuildEventInfo;
  const size_t before = held.size();
  for (const USER_GUILD_EVENT_INFO& event : list.itemlList)
    if (event.seq > 0 && event.guildSeq > 0) held[event.seq] = event;
  // A page with nothing new would be asked for again and again.
  if (std::ssize(held) < list.maxCount && held.size() > before) {
    NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(guildEvents().GetLastEventSeq());
    return;
  }
  for (const auto& [seq, event] : std::map(held)) {
    if (event.type == banished)
      tellBanishment(event), held.erase(seq);
    else if (event.type != nothing)
      MLog::LogError("Invalid guild_user_event : " + std::to_string(event.type));
  }
  guildEvents().OnFinish_GC_USER_GUILD_EVENT_LIST();
}};

const net::Store shop{[](const P_GC_USER_GUILD_SHOP_INFO& told) {
  GameGlobal::Instance().EquipInfo.userGuildShop = told.userGuildShop;
  inventory().UpdateOtherItem(told.guildCoinInfo);
}};

}  // namespace

net::Sent NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(int64_t lastSeq) {
  P_CG_USER_GUILD_EVENT_LIST request;
  request.lastSeq = lastSeq;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(int64_t seq) {
  P_CG_DELETE_USER_GUILD_EVENT request;
  request.seq = seq;
  return net::send(request);
}
