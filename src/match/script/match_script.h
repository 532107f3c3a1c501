// A match written down: who sits in which room, and what the server says. See docs/the-match.md.
//
//   room seats=4 teams=1 me=1
//   block 3 owner=2 grade=2
//   GIVE_TURN toId=1 remainedCycle=20
//   await THROW_DICE
//   MOVE_FORWARD playerID=1 step=3 fakeStep=3
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "data/records/named_fields.h"
#include "net/messages/packet_base.h"

// A word and its settings: `seat 2 name="Bo Peep" _playMoney=500`. What is wrong with a line is thrown as
// std::invalid_argument, with the line's number and a text for its author.
class ScriptLine {
 public:
  ScriptLine(std::string_view text, int number);

  std::string word;                       // empty on a line that says nothing
  std::string argument;                   // what stands between the word and the settings
  bool isFor(std::string_view me) const;  // "@1,watcher tap ..." is for those only
  bool isCue() const;                     // for the test that plays the script: a tap, a look, a picture
  std::string where() const;              // "line 12: tap btn_ok"

  double number() const;  // the argument
  // Each setting is taken once; one that nobody takes is a mistake (`finish`).
  int64_t take(std::string_view key, int64_t fallback);
  std::string takeText(std::string_view key, std::string_view fallback);
  template <class Record>
  void fill(Record& record) {
    fillWith([&record](data::NamedFields& walk) { record.fields(walk); });
  }
  void finish() const;

  // The server's message that the word names, with the settings in its fields.
  MessagePtr message() const;
  // Whether the request is the one that an `await` names: of that kind, and with the settings in its fields.
  // A script that is played goes on at any request of that kind.
  bool describes(const PACKET_BASE& request) const;
  [[noreturn]] void refuse(const std::string& why) const;

 private:
  struct Setting {
    std::string key, value;
  };
  void add(std::string key, std::string_view value, bool isQuoted);
  std::string takeQuoted(std::string_view& text, const std::string& key) const;
  void fillWith(const std::function<void(data::NamedFields&)>& walk);
  size_t lengthOf(std::string_view list) const;

  int number_;
  std::string audience_;  // empty: everybody
  std::vector<Setting> settings_;
};

struct MatchScript {
  explicit MatchScript(std::string_view text);

  std::vector<ScriptLine> head;   // room, map, seat and block
  std::vector<ScriptLine> steps;  // all others
};

// A message as a script would write it, with the fields that are not as in a new one: "CG_LOAN _useLoan=1".
std::string scriptLineOf(const PACKET_BASE& message);
// The kind of request that `await` names: "THROW_DICE" or "CG_THROW_DICE".
int32_t requestAwaitedBy(const ScriptLine& line);
