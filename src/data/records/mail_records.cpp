#include "data/records/mail_records.h"

#include "data/records/names.h"
#include "data/records/received_json.h"

USER_MAIL_BADGE_INFO::USER_MAIL_BADGE_INFO(const USER_MAIL_INFO& mail) : USER_MAIL_INFO(mail) {
  boost::json::value text = data::readJson(message.str(), data::smallJson);
  if (!text.is_object()) return;
  data::makeNamesPlain(text);
  const data::JsonNode node(text);
  node.read("from_nickname", from_nickname);
  node.read("key", key);
  node.read("from_account_seq", from_account_seq);
}
