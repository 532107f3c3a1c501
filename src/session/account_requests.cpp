#include "session/account_requests.h"

#include "core/mlog.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"

net::Sent NetworkProcess::Send_CG_USER_INFO(int64_t accountSeq) {
  MLog::Log("Send_CG_USER_INFO " + std::to_string(accountSeq));
  return net::send(P_CG_USER_INFO{.guestAccID = accountSeq});
}

net::Sent NetworkProcess::Send_CG_USER_DETAIL_INFO(int64_t seq) {
  return net::send(P_CG_USER_DETAIL_INFO{.guestAccID = seq});
}

net::Sent NetworkProcess::Send_CG_ACCOUNT_WITHDRAWAL() { return net::send(P_CG_ACCOUNT_WITHDRAWAL()); }
