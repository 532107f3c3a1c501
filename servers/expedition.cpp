// Nobody has set out on an expedition, or bought anything in its shop.
#include "net/messages/expedition.h"

#include "data/records/define.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer info{[](Player& player, const P_CG_EXPEDITION_INFO&) {
  P_GC_EXPEDITION_INFO reply;
  reply.info.currentState = Define::EXPEDITION_STATE_TYPE::IDLE;
  player.send(reply);
}};

const Answer purchases{[](Player& player, const P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST&) {
  player.send(P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST());
}};

}  // namespace
}  // namespace servers
