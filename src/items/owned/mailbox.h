// The mailbox as the game server has told it: gifts with an item each, badges from friends, and letters.
// The popup is opened by its type. It hears `changed` when a list or the offers have come, and when a mail was
// taken or has run out. A mail that another reply brings is only added.
//
//   mailbox().AddMail(reply.userMailInfo);         // an empty record is left out
//   NetworkProcess::Send_CG_USER_MAIL_LIST();      // the server has put something in
#pragma once

#include <span>

#include "core/game_state.h"
#include "data/records/mail_records.h"
#include "engine/event.h"
#include "net/game/wire.h"

enum class ALL_RECEIVE_STATE { NONE, WALLET, ALL };

struct Mailbox {
  void AddMail(const USER_MAIL_INFO& mailInfo);
  void AddMail(std::span<const USER_MAIL_INFO> mails);
  // A letter that has run out is not taken, nor is one without an end.
  void AddMail(const USER_MAIL_ETC_INFO& mailInfo);
  void DelMail(int64_t seqMail);  // removes a gift or a badge, but no letter
  void SetMailSort();             // gifts that run out soon come first
  void RefreshMail();             // removes mails that have run out

  const USER_MAIL_INFO* GetMailDefault(int64_t seqMail) const;
  const USER_MAIL_INFO* GetMailAll(int64_t seqMail) const;  // a gift or a badge
  const USER_MAIL_ETC_INFO* GetMailETC(int64_t seqMail) const;
  const USER_MAIL_INFO* GetMailDefaultAtIndex(int32_t index) const;
  const USER_MAIL_ETC_INFO* GetMailETCAtIndex(int32_t index) const;
  int32_t GetMailDefaultCount() const { return int32_t(_lstMail.size()); }
  int32_t GetMailETCCount(bool isCheckReceived) const;  // true: those that were not taken yet
  int32_t GetMailAllCount() const;
  int64_t GetMaliAllLastSeq() const;

  std::vector<USER_MAIL_INFO> _lstMail;
  std::vector<USER_MAIL_BADGE_INFO> _lstMailBadge;
  std::vector<USER_MAIL_ETC_INFO> _lstMailETC;
  // The highest number that the list has reached; gifts from other replies may have higher ones.
  int64_t _lastListedSeq = 0;
  bool knowsGifts = false;  // the list has come, and no newer one is on its way
  bool knowsLetters = false;

  // While all mails are being taken, the list is not loaded again and no single result is shown. What has come
  // meanwhile is asked for at the end.
  ALL_RECEIVE_STATE _allReceiveState = ALL_RECEIVE_STATE::NONE;
  bool isTakingAll() const { return _allReceiveState != ALL_RECEIVE_STATE::NONE; }

  engine::Event<> changed;
  engine::Event<> taken;  // one mail was taken, and its contents have been shown
};
inline Mailbox& mailbox() { return gameState<Mailbox>(); }

namespace NetworkProcess {

net::Sent Send_CG_USER_MAIL_LIST();  // asks for the mails after those already held
net::Sent Send_CG_USER_MAIL_ETC_LIST(int32_t reqPage);

}  // namespace NetworkProcess
