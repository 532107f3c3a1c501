// What the servers tell of the matching cards, and when they are asked.
#include "app/timed_records.h"
#include "data/records/define.h"
#include "data/records/user_advertising.h"
#include "engine/log.h"
#include "items/owned/mailbox.h"
#include "missions/matching_cards/matching_cards.h"
#include "net/messages/adverts.h"
#include "net/messages/lobby_events.h"
#include "ui/ui_events.h"

namespace {

using Slot = Define::MATCHING_CARD_SLOT_STATE;

USER_MATCHING_CARD_INFO& board() { return matchingCards().UserMatchingCardInfo; }
void forgetBoard() { board().Clear(); }

const TimedRecord season{{.ask = NetworkProcess::Send_CG_MATCHING_CARD_SCHEDULE,
                          .end = [] { return matchingCards().season().end; },
                          .login = net::LoginStep::matchingCardSchedule,
                          .forget = forgetBoard}},
    day{{.ask = NetworkProcess::Send_CG_REFRESH_MATCHING_CARD_INFO,
         .end = [] { return endOrMissing(board().resetTime); },
         .isWanted = util::CanMatchingCard,
         .forget = forgetBoard}};

void turn(const P_GC_MATCHING_CARD_RUN& reply) {
  if (reply.slot < 0 || reply.slot >= std::ssize(board().cardIds))
    return engine::logError("GC_MATCHING_CARD_RUN: there is no slot " + std::to_string(reply.slot));
  board().cardIds[reply.slot] = reply.id;
  board().firstReward = reply.firstReward;
  const int32_t turned = board().openCount + 1;
  board().openCount = turned % 2;
  board().state[reply.slot] = Slot::MATCHING_CARD_SLOT_OPEN;
  if (turned == 2) {
    --board().remainCount;
    std::ranges::replace(board().state, int32_t{Slot::MATCHING_CARD_SLOT_OPEN},
                         reply.reward ? Slot::MATCHING_CARD_SLOT_REWARDED : Slot::MATCHING_CARD_SLOT_CLOSE);
  }
  publish(EVENT_MATCHING_CARD_INFO{reply.slot, turned, reply.firstReward, reply.reward});
}

const net::OnMessage handlers[] = {
    net::OnMessage([](const P_GC_MATCHING_CARD_SCHEDULE& told) {
      matchingCards().MatchingCardSchedule = told.scheduleInfo;
    }),
    net::OnMessage([](const P_GC_REFRESH_MATCHING_CARD_INFO& told) { board() = told.info; }),
    net::OnMessage([](const P_GC_MATCHING_CARD_RUN& reply) {
      turn(reply);
      NetworkProcess::Send_CG_USER_MAIL_LIST();  // a pair's prize
    }),
    net::OnMessage([](const P_GC_USE_ADVERTISING& reply) {
      if (reply.advertisingType == ADVERTISING_TYPE::AD_MATCHING_CARD)
        NetworkProcess::Send_CG_REFRESH_MATCHING_CARD_INFO();  // it has given a try
    })};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_MATCHING_CARD_SCHEDULE() { return net::send(P_CG_MATCHING_CARD_SCHEDULE()); }
net::Sent Send_CG_REFRESH_MATCHING_CARD_INFO() { return net::send(P_CG_REFRESH_MATCHING_CARD_INFO()); }
net::Sent Send_CG_USER_MATCHING_CARD_RUN(int32_t slotId) {
  return net::send(P_CG_MATCHING_CARD_RUN{.slotId = slotId});
}

}  // namespace NetworkProcess
