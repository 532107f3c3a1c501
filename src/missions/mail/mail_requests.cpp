#include "missions/mail/mail_requests.h"

#include "net/messages/mail.h"

namespace NetworkProcess {

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_INFO& mailInfo, const SelectIndexes& selectIndex) {
  P_CG_RECEIVE_MAIL request;
  request.userMailInfo = mailInfo;
  request.selectIndex = selectIndex;
  return net::send(request);
}

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_ETC_INFO& mailEtc, const SelectIndexes& selectIndex) {
  P_CG_RECEIVE_MAIL_ETC request;
  request.mailSeq = mailEtc.seq;
  request.selectItemType = mailEtc.itemType;
  request.selectItemID = mailEtc.iteminfo_ID;
  request.selectItemValue = mailEtc.itemValue;
  request.sendTime = mailEtc.sendTime;
  request.selectIndex = selectIndex;
  return net::send(request);
}

net::Sent Send_CG_RECIVE_MAIL_ETC(int64_t mailSeq) {
  P_CG_RECEIVE_MAIL_ETC request;
  request.mailSeq = mailSeq;
  return net::send(request);
}

}  // namespace NetworkProcess
