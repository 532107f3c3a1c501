#pragma once

#include <boost/json/value.hpp>

#include "servers/network.h"

namespace servers {

class Player;
class Servers;

struct WebRequest {
  WebRequest(Servers& servers, HttpRequest request);

  // A field of the query or the form, or a key at the top of a JSON body. Empty or 0 when it is missing.
  std::string text(std::string_view field) const;
  int64_t number(std::string_view field) const;
  // The account whose number stands in that field. Throws when there is none, which refuses the request.
  Player& player(std::string_view field) const;

  Servers& servers;
  std::string method, path, body;
  std::map<std::string, std::string, std::less<>> headers;  // names in lower case
  std::map<std::string, std::string, std::less<>> fields;
  boost::json::value json;  // null unless the body is JSON
};

// `return {.status = 500};`, or one of those below.
using WebReply = HttpReply;

WebReply json(const boost::json::value& body);
WebReply success(boost::json::object body = {});  // with "result": 0
WebReply failure(int32_t result);                 // a ResultType, or a code of the middleware
WebReply quietFailure(int32_t result);            // the client opens no popup for it

std::string isoText(int64_t seconds);  // the middleware's dates: "2026-06-17T12:00:00Z"

}  // namespace servers
