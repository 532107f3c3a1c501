#include "guild/shared/guild_events.h"

#include "app/game_global.h"
#include "app/guild_loss.h"
#include "app/guild_manager.h"
#include "app/lead_to.h"
#include "app/remembered.h"
#include "app/timed_records.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "guild/shared/guild_requests.h"
#include "net/game/handler_order.h"
#include "net/messages/chat.h"
#include "net/messages/guild.h"
#include "text/text_of.h"
#include "ui/news.h"

namespace {

using Type = Define::GUILD_USER_EVENT;

void leaveHeadquarters() {
  if (global().isIn(GameGlobal::SCENE::SCENE_GUILD_AGIT)) leadTo(GameGlobal::SCENE::SCENE_LOBBY);
}

// The guild is gone at once, and the player is told outside of matches.
void leaveUntold() {
  const std::string guild = remembered::ownGuild;
  forgetGuild();
  remembered::ownGuild.set(guild);  // until the player has been told, be it after a new start
  guildEvents().thrownOutAt = now();
}

const net::OnMessage thrownOut{
    [](const P_HC_GUILD_NOTIFICATION_BANISH& news) {
      if (net::heardOn() != net::Line::guildChat || !global().IsOwner(news.accountSeq)) return;
      leaveUntold();
    },
    net::afterOthers};

bool wasLostMeanwhile() { return !GuildManager::IsGuildJoin() && !remembered::ownGuild.get().empty(); }

const net::AfterLogin missed{net::LoginStep::guildInfo, [](const P_GC_LOGIN_USER_INFO&) {
                               if (GuildManager::IsGuildJoin())
                                 remembered::ownGuild.set(global().OwnerInfo.guildName.str());
                               else if (wasLostMeanwhile())
                                 guildEvents().thrownOutAt = now();
                             }};

const TimedRecord farewell{
    {.ask = [] { NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(guildEvents().GetLastEventSeq()); },
     .end = [] { return guildEvents().thrownOutAt; },
     .isWanted = [] { return guildEvents().thrownOutAt > 0 && !global().isInMatch(); }}};

// An event may come after the loss was told without it, or twice.
void tellLoss(const data::Name& guild) {
  const bool isKnown = std::exchange(guildEvents().lastLoss, guild) == guild;
  if (isKnown && guild.str() != remembered::ownGuild.get()) return;
  tellNews({.message = text::of("GUILD_EVENT_BANISH", guild), .okAction = leaveHeadquarters});
}

const engine::Fill lost{loseGuild, leaveUntold};  // nobody announces that a guild is closed

void acceptBanishment(const USER_GUILD_EVENT_INFO& event) {
  guildEvents().thrownOutAt = 0;
  tellLoss(event.guildName);
  // The player may have joined another guild since then, and keeps that.
  const int64_t own = global().OwnerInfo.guildSeq;
  if (own <= 0 || own == event.guildSeq) forgetGuild();
  NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(event.seq);
}

// A guild may invite as often as it likes. Only the last time counts, and the next visit needn't load the others.
void dropRepeatedInvitations() {
  auto& held = guildEvents()._lstGuildEventInfo;
  std::map<int64_t, int64_t> last;  // by the guild
  for (const auto& [seq, event] : held)
    if (event.type == Type::GUILD_USER_INVATE) last[event.guildSeq] = seq;
  std::erase_if(held, [&](const auto& entry) {
    const auto& [seq, event] = entry;
    const bool isRepeated = event.type == Type::GUILD_USER_INVATE && seq < last[event.guildSeq];
    if (isRepeated) NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(seq);
    return isRepeated;
  });
}

const net::OnMessage page{[](const P_GC_USER_GUILD_EVENT_LIST& list) {
  auto& held = guildEvents()._lstGuildEventInfo;
  const int64_t before = guildEvents().GetLastEventSeq();
  for (const USER_GUILD_EVENT_INFO& event : list.itemlList)
    if (event.seq > 0 && event.guildSeq > 0) held[event.seq] = event;
  // A page with nothing new would be asked for again and again.
  const bool isFollowed = std::ssize(held) < list.maxCount && guildEvents().GetLastEventSeq() > before;
  dropRepeatedInvitations();
  if (isFollowed) {
    guildEvents().OnFinish_GC_USER_GUILD_EVENT_LIST();  // there may be thousands to come
    NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(guildEvents().GetLastEventSeq());
    return;
  }
  for (const auto& [seq, event] : std::map(held)) {
    if (event.type == Type::GUILD_USER_BANISH) {
      acceptBanishment(event);
      held.erase(seq);
    } else if (event.type != Type::GUILD_USER_INVATE)
      MLog::LogCritical("Invalid guild_user_event : " + std::to_string(event.type));
  }
  if (wasLostMeanwhile()) {  // without an event: the guild was closed
    guildEvents().thrownOutAt = 0;
    tellLoss(data::Name::cut(remembered::ownGuild.get()));
    forgetGuild();
  }
  guildEvents().OnFinish_GC_USER_GUILD_EVENT_LIST();
}};

}  // namespace

int32_t GuildEvents::GetEventCount(int32_t type) const {
  return static_cast<int32_t>(
      std::ranges::count_if(_lstGuildEventInfo, [&](const auto& held) { return held.second.type == type; }));
}

std::vector<USER_GUILD_EVENT_INFO> GuildEvents::GetEventList(int32_t type) const {
  std::vector<USER_GUILD_EVENT_INFO> found;
  for (const auto& [seq, event] : _lstGuildEventInfo)
    if (event.type == type) found.push_back(event);
  std::ranges::stable_sort(found, std::greater(), &USER_GUILD_EVENT_INFO::createtime);
  return found;
}

void GuildEvents::drop(int64_t guildSeq, std::optional<int32_t> type) {
  for (const auto& [seq, event] : std::map(_lstGuildEventInfo)) {
    if (event.guildSeq != guildSeq || (type && event.type != *type)) continue;
    NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(seq);
    _lstGuildEventInfo.erase(seq);
  }
}

net::Sent NetworkProcess::Send_CG_USER_GUILD_EVENT_LIST(int64_t lastSeq) {
  return net::send(P_CG_USER_GUILD_EVENT_LIST{.lastSeq = lastSeq});
}

net::Sent NetworkProcess::Send_CG_DELETE_USER_GUILD_EVENT(int64_t seq) {
  return net::send(P_CG_DELETE_USER_GUILD_EVENT{.seq = seq});
}
