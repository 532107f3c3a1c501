/*
 * Turns three player actions into request packets and folds the server's answers into the shared
 * research holdings. The two halves meet only there: a send function fills a packet and hands back
 * what net::send gives, while the handlers, set up with the program's static objects, store the
 * capsule or note that a reply carries.
 */
#include "tuning/shared/research_requests.h"

#include "items/owned/research_holdings.h"
#include "net/messages/research.h"

namespace {

// This reply carries both a capsule and a note, so both are stored; the two below bring one of
// them each.
const net::OnMessage used{[](const P_GC_USE_CAPSULE& reply) {
  researchHoldings().AddResearchCapsule(reply.capsule);
  researchHoldings().AddResearchNote(reply.user_note_info);
}};
const net::OnMessage rewarded{
    [](const P_GC_GET_REWARD_RESEARCH& reply) { researchHoldings().AddResearchNote(reply.user_note); }};
const net::OnMessage sold{
    [](const P_GC_SELL_CAPSULE& reply) { researchHoldings().AddResearchCapsule(reply.capsule); }};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_USE_CAPSULE(int32_t chapter_id, int32_t useItemType, int32_t capsuleId, int32_t useCount) {
  P_CG_USE_CAPSULE request;
  request.chapter_id = chapter_id;
  request.use_currency_type = useItemType;
  request.capsule_id = capsuleId;
  request.use_quantity = useCount;
  return net::send(request);
}

net::Sent Send_CG_GET_REWARD_RESEARCH(int32_t chapter_id, int32_t chapterIdx) {
  P_CG_GET_REWARD_RESEARCH request;
  request.chapter_id = chapter_id;
  request.idx = chapterIdx;
  return net::send(request);
}

net::Sent Send_CG_SELL_CAPSULE(int32_t chapter_id, int32_t quantity) {
  P_CG_SELL_CAPSULE request;
  request.chapter_id = chapter_id;
  request.quantity = quantity;
  return net::send(request);
}

}  // namespace NetworkProcess
