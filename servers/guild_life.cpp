// What a guild does together.
#include "net/messages/guild_dispatch.h"
#include "servers/servers.h"

namespace servers {
namespace {

// Nobody has been sent out.
const Answer dispatch{
    [](Player& player, const P_CG_GUILD_DISPATCH_INFO&) { player.send(P_GC_GUILD_DISPATCH_INFO()); }};
const Answer dispatchParts{[](Player& player, const P_CG_GUILD_DISPATCH_USER_INFO&) {
  player.send(P_GC_GUILD_DISPATCH_USER_INFO());
}};
const Answer dispatchRewards{[](Player& player, const P_CG_GUILD_DISPATCH_REWARD_INFO&) {
  player.send(P_GC_GUILD_DISPATCH_REWARD_INFO());
}};

}  // namespace
}  // namespace servers
