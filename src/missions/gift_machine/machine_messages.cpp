// What the servers tell of the gift machine, and when they are asked.
#include "app/timed_records.h"
#include "data/records/define.h"
#include "items/owned/mailbox.h"
#include "missions/gift_machine/gift_machine.h"
#include "missions/guide/entries.h"
#include "net/messages/lobby_events.h"

namespace {

USER_GPGACHA_INFO& own() { return giftMachine().UserGPGachaInfo; }

// The page and this record share one state: its _resetTime says when the record ends, and
// forgetting clears it. It is wanted while the guide has an open entry for the machine.
const TimedRecord day{{.ask = NetworkProcess::Send_CG_REFRESH_GP_GACHA_INFO,
                       .end = [] { return endOrMissing(own()._resetTime); },
                       .login = net::LoginStep::giftPointGacha,
                       .isWanted = util::CanGpGacha,
                       .forget = [] { own().Clear(); }}};

// Each of the three messages brings a whole record that replaces the old one. Nothing is added up
// here, so the same record told twice leaves the same counts.
const net::OnMessage handlers[] = {
    net::OnMessage([](const P_GC_REFRESH_GP_GACHA_INFO& told) { own() = told._info; }),
    net::OnMessage([](const P_GC_GP_GACHA_RUN& reply) { own() = reply._info; }),
    net::OnMessage([](const P_GC_GP_GACHA_TOKEN_REWARD& reply) {
      own() = reply._info;
      NetworkProcess::Send_CG_USER_MAIL_LIST();  // the prizes
    })};

}  // namespace

// Asks just for an open entry in the guide; points, draws and tokens play no part.
bool util::CanGpGacha() { return guide::openEntry(Define::USER_GUIDE_POPUP::GP_GACHA) != nullptr; }

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_GP_GACHA_INFO() { return net::send(P_CG_REFRESH_GP_GACHA_INFO()); }
net::Sent Send_CG_GP_GACHA_RUN() { return net::send(P_CG_GP_GACHA_RUN()); }
net::Sent Send_CG_GP_GACHA_TOKEN_REWARD(const std::vector<int32_t>& tokenIds) {
  return net::send(P_CG_GP_GACHA_TOKEN_REWARD{._tokenIds = tokenIds});
}

}  // namespace NetworkProcess
