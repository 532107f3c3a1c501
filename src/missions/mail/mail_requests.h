// Taking things out of the mailbox.
#pragma once

#include "data/records/mail_records.h"
#include "net/game/wire.h"

using SelectIndexes = std::array<int32_t, 5>;  // the prizes chosen from a selection box

namespace NetworkProcess {

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_INFO& mailInfo, const SelectIndexes& selectIndex);
net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_ETC_INFO& mailEtc, const SelectIndexes& selectIndex);
inline net::Sent Send_CG_RECIVE_MAIL(const USER_MAIL_INFO& mailInfo) {
  return Send_CG_RECIVE_MAIL_SELECTION(mailInfo, {});
}
net::Sent Send_CG_RECIVE_MAIL_ETC(int64_t mailSeq);

}  // namespace NetworkProcess

// Some refusals end the connection. Asked for first again after each login, such a mail would keep all that come after
// it, so who takes several leaves it out.
bool hasEndedConnection(int64_t mailSeq);
