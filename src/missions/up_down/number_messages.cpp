// What the servers tell of the hidden number, and when they are asked.
#include "app/timed_records.h"
#include "data/records/define.h"
#include "items/owned/mailbox.h"
#include "missions/guide/entries.h"
#include "missions/up_down/up_down.h"
#include "net/messages/mini_games.h"
#include "ui/ui_events.h"

namespace {

const USER_GUIDE_POPUP* openEntry() { return guide::openEntry(Define::USER_GUIDE_POPUP::UPDOWN); }

const TimedRecord day{{.ask = NetworkProcess::Send_CG_REFRESH_UP_DOWN_INFO,
                       .end = [] { return endOrMissing(upDown().UserUpDownInfo._resetTime); },
                       .login = net::LoginStep::upDown,
                       .isWanted = [] { return openEntry() != nullptr; },
                       .forget = [] { upDown() = {}; }}};

void take(const USER_UP_DOWN_INFO& told, const EVENT_REFRESH_UPDOWN& news) {
  upDown().UserUpDownInfo = told;
  publish(news);
}
const net::OnMessage handlers[] = {
    net::OnMessage([](const P_GC_REFRESH_UP_DOWN_INFO& told) { take(told._info, {}); }),
    net::OnMessage([](const P_GC_UP_DOWN_THROW& reply) { take(reply._info, {.isImmediate = true}); }),
    net::OnMessage([](const P_GC_UP_DOWN_SELECT& reply) {
      take(reply._info, {._reward = reply._reward});
      NetworkProcess::Send_CG_USER_MAIL_LIST();  // the prizes
    })};

}  // namespace

bool util::CanUpDown() {
  const USER_GUIDE_POPUP* entry = openEntry();
  return entry && entry->endDate >= 1;
}

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_UP_DOWN_INFO() { return net::send(P_CG_REFRESH_UP_DOWN_INFO()); }
net::Sent Send_CG_UP_DOWN_THROW() { return net::send(P_CG_UP_DOWN_THROW()); }
net::Sent Send_CG_UP_DOWN_SELECT(int32_t slotIndex) {
  return net::send(P_CG_UP_DOWN_SELECT{._slot = slotIndex});
}

}  // namespace NetworkProcess
