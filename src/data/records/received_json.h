// The one way from a text to JSON. Services and players send it, and an entry that cannot be read must not cost
// the player the others.
//
//   data::each(root["missions"], [&](data::JsonNode node) { missions.push_back(missionOf(node)); });
#pragma once

#include "data/records/json_node.h"

namespace data {

// How much a text may come to when it is read.
struct JsonBudget {
  size_t bytes;    // of memory, with some room for the records that are made of it
  size_t levels;   // of lists and objects inside each other
  size_t entries;  // of a list; those that follow are left out
};
constexpr JsonBudget largeJson{128 << 20, 32, 50'000};  // replies and files
constexpr JsonBudget smallJson{1 << 20, 16, 1000};      // single messages

// Null for what is no JSON, and for what goes beyond the budget. A byte-order mark and letters that are no
// UTF-8 do no harm.
boost::json::value readJson(std::string_view text, const JsonBudget& budget);

// null, false, "", [] and {}: services write each of them in place of a missing list or record.
bool isNothing(const boost::json::value& value);

// Reads entries one by one, and says in one line of the log how many were left out.
class Entries {
 public:
  ~Entries();
  template <class Read>
  void operator()(Read&& read) {
    try {
      read();
    } catch (const JsonError& error) {
      leaveOut(error.what());
    }
  }

 private:
  void leaveOut(const char* why);

  int leftOut_ = 0;
  std::string why_;  // of the first
};

// Hands on each entry of a list of objects.
template <class Read>
void each(JsonNode list, Read&& read) {
  Entries entries;
  for (const JsonNode node : list.elements()) entries([&] { read(node); });
}

}  // namespace data
