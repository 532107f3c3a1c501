#include "missions/mail/mail_requests.h"

#include "net/messages/mail.h"

namespace NetworkProcess {

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_INFO& mailInfo, const SelectIndexes& selectIndex) {
  return net::send(P_CG_RECEIVE_MAIL{.userMailInfo = mailInfo, .selectIndex = selectIndex});
}

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_ETC_INFO& mailEtc, const SelectIndexes& selectIndex) {
  return net::send(P_CG_RECEIVE_MAIL_ETC{.mailSeq = mailEtc.seq,
                                         .selectItemType = mailEtc.itemType,
                                         .selectItemID = mailEtc.iteminfo_ID,
                                         .selectItemValue = mailEtc.itemValue,
                                         .sendTime = mailEtc.sendTime,
                                         .selectIndex = selectIndex});
}

net::Sent Send_CG_RECIVE_MAIL_ETC(int64_t mailSeq) {
  return net::send(P_CG_RECEIVE_MAIL_ETC{.mailSeq = mailSeq});
}

}  // namespace NetworkProcess
