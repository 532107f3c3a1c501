#include "items/owned/book_requests.h"

#include "items/owned/inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/lobby_events.h"

namespace {
const net::OnMessage valued{[](const P_GC_VALUATION_TRANSFORM_SKILL& reply) {
  inventory().AddOrUpdateOtherItem(reply.consumedItem);
}};
}  // namespace

net::Sent NetworkProcess::Send_CG_TRANSFORM_SKILL_INFO_LIST(int32_t reqPage) {
  P_CG_TRANSFORM_SKILL_INFO_LIST request;
  request.reqPageNum = reqPage;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_VALUATION_TRANSFORM_SKILL(int32_t id, int64_t itemSeq) {
  P_CG_VALUATION_TRANSFORM_SKILL request;
  request.id = id;
  request.itemSeq = itemSeq;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_USE_COLLECT_ITEM(int32_t index, int64_t itemSeq) {
  P_CG_USE_COLLECT_ITEM request;
  request.id = index;
  request.itemSeq = itemSeq;
  return net::send(request);
}
