// Labels obey the colour codes in a text. So the names of players, guilds and pets, and whatever else players
// write, lose their codes on arrival, and every screen can show them as they are.
#pragma once

#include <boost/json/value.hpp>

#include "data/records/codec.h"

namespace data {

constexpr size_t longestWritten = 1024;  // bytes of what players write, a line of chat for example

// The text without codes, and with blanks in place of control characters. It is cut after `longest` bytes.
std::string plainText(std::string_view written, size_t longest = longestWritten);

std::string withoutNull(std::string text);  // services send "null" for a text that is missing

bool isName(std::string_view key);  // of a field in a service's reply
// Makes the names in a service's reply plain: all texts under "nickname", "guildname" and similar keys.
void makeNamesPlain(boost::json::value& reply);

// Makes the names in a message plain.
class NamesMadePlain : public FieldWalk<NamesMadePlain> {
 public:
  template <Plain T>
  void one(T&) {}
  void raw(char*, size_t) {}
  void name(Name& name) { name = Name::cut(plainText(name.view())); }
  void text(std::string&, int32_t) {}
  template <class T>
  void resize(std::vector<T>&, int64_t) {}
};

}  // namespace data
