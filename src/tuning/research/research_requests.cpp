#include "tuning/research/research_requests.h"

#include "items/owned/research_holdings.h"
#include "net/messages/research.h"

namespace {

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
  return net::send(P_CG_USE_CAPSULE{.chapter_id = chapter_id,
                                    .use_currency_type = useItemType,
                                    .capsule_id = capsuleId,
                                    .use_quantity = useCount});
}

net::Sent Send_CG_GET_REWARD_RESEARCH(int32_t chapter_id, int32_t chapterIdx) {
  return net::send(P_CG_GET_REWARD_RESEARCH{.chapter_id = chapter_id, .idx = chapterIdx});
}

net::Sent Send_CG_SELL_CAPSULE(int32_t chapter_id, int32_t quantity) {
  return net::send(P_CG_SELL_CAPSULE{.chapter_id = chapter_id, .quantity = quantity});
}

}  // namespace NetworkProcess
