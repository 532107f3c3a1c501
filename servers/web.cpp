#include "servers/web.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <charconv>

#include "core/dates.h"
#include "engine/numbers.h"
#include "servers/servers.h"

namespace servers {

namespace {

std::string unescaped(std::string_view text, bool plusIsSpace) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    const char* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() &&
        std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      plain += static_cast<char>(byte);
      i += 2;
    } else {
      plain += plusIsSpace && text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

void readFields(std::string_view text, auto& fields) {
  while (!text.empty()) {
    const std::string_view pair = text.substr(0, text.find('&'));
    text.remove_prefix(std::min(pair.size() + 1, text.size()));
    if (const size_t equals = pair.find('='); equals != pair.npos)
      fields[unescaped(pair.substr(0, equals), true)] = unescaped(pair.substr(equals + 1), true);
  }
}

}  // namespace

WebRequest::WebRequest(Servers& servers, HttpRequest request)
    : servers(servers),
      method(std::move(request.method)),
      body(std::move(request.body)),
      headers(std::move(request.headers)) {
  const std::string_view target = request.target;
  const size_t query = target.find('?');
  path = unescaped(target.substr(0, query), false);
  if (query != target.npos) readFields(target.substr(query + 1), fields);

  const auto type = headers.find("content-type");
  if (type == headers.end() || !type->second.starts_with("application/json")) {
    readFields(body, fields);
    return;
  }
  boost::system::error_code error;
  json = boost::json::parse(body, error);
  if (const auto* object = json.if_object())
    for (const auto& [key, value] : *object)
      fields[key] = value.is_string() ? std::string(value.get_string()) : boost::json::serialize(value);
}

std::string WebRequest::text(std::string_view field) const {
  const auto found = fields.find(field);
  return found == fields.end() ? std::string() : found->second;
}

int64_t WebRequest::number(std::string_view field) const {
  return engine::toNumber<int64_t>(text(field)).value_or(0);
}

Player& WebRequest::player(std::string_view field) const {
  Player* found = servers.find(number(field));
  if (!found) throw std::runtime_error(std::string(field) + " names no account");
  return *found;
}

WebReply json(const boost::json::value& body) { return {.body = boost::json::serialize(body)}; }

WebReply success(boost::json::object body) {
  body["result"] = 0;
  return json(body);
}

WebReply failure(int32_t result) { return json(boost::json::object{{"result", result}}); }

WebReply quietFailure(int32_t result) {
  return json(boost::json::object{{"result", result}, {"isNoShowErrorLog", true}});
}

std::string isoText(int64_t seconds) {
  std::string text = data::dateText(seconds);
  text[text.find(' ')] = 'T';
  return text + 'Z';
}

}  // namespace servers
