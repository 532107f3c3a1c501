#include "missions/mail/mail_requests.h"

#include <set>

#include "core/program_state.h"
#include "net/messages/errors.h"
#include "net/messages/mail.h"
#include "net/messages/packet_ids.h"

namespace {

int64_t asked = 0;  // the mail that was asked for last; none after a letter
std::set<int64_t> unreceivable;
const ProgramState forgotten{[] {
  asked = 0;
  unreceivable.clear();
}};

const net::OnMessage refused{[](const P_GC_ERROR& error) {
  if (error.errorCode == PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL && error.errorValue != noRoomForPets)
    unreceivable.insert(asked);
}};

}  // namespace

bool hasEndedConnection(int64_t mailSeq) { return unreceivable.contains(mailSeq); }

namespace NetworkProcess {

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_INFO& mailInfo, const SelectIndexes& selectIndex) {
  asked = mailInfo.seq;
  return net::send(P_CG_RECEIVE_MAIL{.userMailInfo = mailInfo, .selectIndex = selectIndex});
}

net::Sent Send_CG_RECIVE_MAIL_SELECTION(const USER_MAIL_ETC_INFO& mailEtc, const SelectIndexes& selectIndex) {
  asked = 0;
  return net::send(P_CG_RECEIVE_MAIL_ETC{.mailSeq = mailEtc.seq,
                                         .selectItemType = mailEtc.itemType,
                                         .selectItemID = mailEtc.iteminfo_ID,
                                         .selectItemValue = mailEtc.itemValue,
                                         .sendTime = mailEtc.sendTime,
                                         .selectIndex = selectIndex});
}

net::Sent Send_CG_RECIVE_MAIL_ETC(int64_t mailSeq) {
  asked = 0;
  return net::send(P_CG_RECEIVE_MAIL_ETC{.mailSeq = mailSeq});
}

}  // namespace NetworkProcess
