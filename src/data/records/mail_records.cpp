#include "data/records/mail_records.h"

#include <boost/json/parse.hpp>

#include "data/records/json_node.h"
#include "data/records/names.h"

USER_MAIL_BADGE_INFO::USER_MAIL_BADGE_INFO(const USER_MAIL_INFO& mail) : USER_MAIL_INFO(mail) {
  boost::json::error_code error;
  boost::json::value text = boost::json::parse(message.str(), error);
  if (error || !text.is_object()) return;
  data::makeNamesPlain(text);
  const data::JsonNode node(text);
  node.read("from_nickname", from_nickname);
  node.read("key", key);
  node.read("from_account_seq", from_account_seq);
}
