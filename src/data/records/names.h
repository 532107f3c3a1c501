// Labels obey the colour codes in a text. So what players, guilds and pets are called, and whatever else
// players write, is made plain as it arrives, and nobody who shows it has to think of that.
#pragma once

#include <boost/json/value.hpp>

#include "data/records/codec.h"

namespace data {

// Nothing but text: without codes and control characters, and cut after so many bytes, which is as much as
// anybody may write.
std::string plainText(std::string_view written, size_t longest = 1024);

// Of a service's reply: what stands under "nickname", "guildname" and the like.
void makeNamesPlain(boost::json::value& reply);

// Of a message: the fields of that size are names.
class NamesMadePlain : public FieldWalk<NamesMadePlain> {
 public:
  template <Plain T>
  void one(T&) {}
  void raw(char* field, size_t size) {
    if (size == sizeof(Text<61>)) makePlain(field);
  }
  void text(std::string&, int32_t) {}
  template <class T>
  void resize(std::vector<T>&, int64_t) {}

 private:
  static void makePlain(char* name);
};

}  // namespace data
