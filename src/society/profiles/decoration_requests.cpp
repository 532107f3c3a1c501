#include "society/profiles/decoration_requests.h"

#include "app/game_global.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/owned/account_updates.h"
#include "net/messages/decoration.h"
#include "net/messages/national_war.h"

namespace {

const net::Store equipped{
    [](const P_GC_DECO_EQUIP& reply) { global().EquipInfo.decoEquipInfo = reply.info; }};
const net::Store renewed{
    [](const P_GC_DECO_MONTHLY_FREE& reply) { NetworkProcess::ReceiveWallet(reply.walletInfo, true); }};

}  // namespace

net::Sent NetworkProcess::Send_CG_DECO_EQUIP(int32_t decoType, int64_t itemSeq) {
  P_CG_DECO_EQUIP request;
  request.decoType = decoType;
  request.decoItemSeq = itemSeq;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_DECO_MONTHLY_FREE(int32_t decoType) {
  P_CG_DECO_MONTHLY_FREE request;
  request.decoType = decoType;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_USER_NATION_CHANGE(int32_t mcc) {
  P_CG_USER_NATION_CHANGE request;
  request.mcc = mcc;
  request.accountSeq = global().account_Seq;
  return net::send(request);
}

int64_t flagPrice() { return setting(GLOBAL_DATA::INTERLEAGUE_CHANGE_TOPAZ); }
