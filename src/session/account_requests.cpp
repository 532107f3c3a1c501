#include "session/account_requests.h"

#include "core/mlog.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"

net::Sent NetworkProcess::Send_CG_USER_INFO(int64_t accountSeq) {
  MLog::Log("Send_CG_USER_INFO " + std::to_string(accountSeq));
  P_CG_USER_INFO request;
  request.guestAccID = accountSeq;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_USER_DETAIL_INFO(int64_t seq) {
  P_CG_USER_DETAIL_INFO request;
  request.guestAccID = seq;
  return net::send(request);
}

net::Sent NetworkProcess::Send_CG_ACCOUNT_WITHDRAWAL() { return net::send(P_CG_ACCOUNT_WITHDRAWAL()); }
