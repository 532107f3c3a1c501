// What waits for an account: gifts with an item each, badges from friends, and letters.
//
//   reply.userMailInfo = mail(player, prize.rewardItemInfo);
#pragma once

#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "servers/answer.h"

namespace servers {

// `player.state<Mailbox>()`, each list by rising serial number.
struct Mailbox {
  explicit Mailbox(Player& player);
  std::vector<USER_MAIL_INFO> mails;
  std::vector<USER_MAIL_ETC_INFO> letters;
};

// Answers the mail, or an empty one for what is given without a mail. What is in a package comes as mails of
// their own, and the last one is answered.
// `sender` is the text for a reward that names none; "<sender>_desc" is the one for why it comes.
USER_MAIL_INFO mail(Player& player, const REWARD_ITEM_INFO& reward, std::string_view sender = "mail_reward");

}  // namespace servers
