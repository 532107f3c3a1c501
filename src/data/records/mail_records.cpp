/*
 * Fills a badge from its mail: the mail's own fields are copied, the rest is read out of the JSON
 * in its message.
 */
#include "data/records/mail_records.h"

#include "data/records/names.h"
#include "data/records/received_json.h"

USER_MAIL_BADGE_INFO::USER_MAIL_BADGE_INFO(const USER_MAIL_INFO& mail) : USER_MAIL_INFO(mail) {
  boost::json::value text = data::readJson(message.str(), data::smallJson);
  // Such a message is no error; the badge keeps empty texts and account 0.
  if (!text.is_object()) return;
  data::makeNamesPlain(text);
  const data::JsonNode node(text);
  READ(node, from_nickname, key, from_account_seq);
}
