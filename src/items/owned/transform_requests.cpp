/*
 * Sends the two requests about transformations and, when a valuation is answered, puts the
 * consumed item's new record into the inventory, so callers needn't do it themselves.
 */
#include "items/owned/transform_requests.h"

#include "items/owned/inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/lobby_events.h"

namespace {
const net::OnMessage valued{[](const P_GC_VALUATION_TRANSFORM_SKILL& reply) {
  inventory().AddOrUpdateOtherItem(reply.consumedItem);
}};
}  // namespace

net::Sent NetworkProcess::Send_CG_TRANSFORM_SKILL_INFO_LIST(int32_t reqPage) {
  return net::send(P_CG_TRANSFORM_SKILL_INFO_LIST{.reqPageNum = reqPage});
}

net::Sent NetworkProcess::Send_CG_VALUATION_TRANSFORM_SKILL(int32_t id, int64_t itemSeq) {
  return net::send(P_CG_VALUATION_TRANSFORM_SKILL{.id = id, .itemSeq = itemSeq});
}
