/*
 * Pins down how JSON text becomes C++ objects and how objects become text again. read() parses
 * under data::largeJson and lets JsonReader fill a fresh Everything, so a key that is absent keeps
 * the member's default. The tests then separate what is converted, what is left out of a list or
 * map, and what makes the whole read throw. Writing goes from a Wish through JsonWriter::value to
 * compact text.
 */
#include "net/web/middleware.h"

#include <gmock/gmock.h>

#include "data/records/received_json.h"

namespace middleware {
namespace {

struct State {
  NAMED_CONSTANTS(none = -1, ready, running = 5)
};

struct Entry {
  int32_t id = 9;
  std::string name;
  State::Type state = State::ready;
  void fields(auto&& f) { FIELDS(id, name, state); }
};

struct Everything : rep_base {
  int64_t big = 1;
  float rate = 0;
  bool open = false;
  std::optional<Entry> best;
  std::vector<Entry> all;
  std::map<State::Type, DateTime> times;
  Duration period;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(big, rate, open, best, all, times, period);
  }
};

Everything read(std::string_view text) {
  Everything message;
  JsonReader::read(data::readJson(text, data::largeJson), message);
  return message;
}

TEST(Middleware, ReadsEveryKindOfField) {
  const Everything m = read(
      R"({"result":0,"unknown":[],"big":5000000000,"rate":0.5,"open":true,"best":{"name":null,"state":"none"},
      "all":[{"id":1,"state":5},{"name":"b"}],"period":"1.02:00:30.5",
      "times":{"ready":"1970-01-02T09:00:00+09:00","5":"1970-01-01T00:00:07.1234567Z","none":"0001-01-01T00:00:00"}})");
  EXPECT_EQ(m.big, 5000000000);
  EXPECT_TRUE(m.open && m.rate == 0.5f);
  EXPECT_EQ(m.best.value().state, State::none);
  ASSERT_EQ(m.all.size(), 2u);
  EXPECT_EQ(m.all[0].state, State::running);
  EXPECT_EQ(m.all[1].id, 9);
  EXPECT_EQ(m.all[1].name, "b");
  // Nine o'clock at +09:00 is midnight UTC on the second day, hence 86400; the offset is kept
  // beside it.
  EXPECT_EQ(m.times.at(State::ready), (DateTime{86400, 9 * 3600}));
  EXPECT_EQ(m.times.at(State::running).seconds, 7);
  EXPECT_LT(m.times.at(State::none).seconds, 0);
  // One day, two hours and 30.5 seconds: 7230 is 7200 + 30, as the half isn't counted in seconds.
  EXPECT_EQ(m.period.seconds, 86400 + 7230);
  // Midnight at -01:30 is 01:30 UTC, so 5400.
  EXPECT_EQ(read(R"({"times":{"ready":"1970-01-01T00:00:00-01:30"}})").times.at(State::ready).seconds, 5400);
  EXPECT_FALSE(read(R"({"best":null,"all":null,"times":null})").best);
}

TEST(Middleware, TakesWhatHasOneMeaning) {
  const Everything m = read(R"({"big":null,"rate":"0.5","open":1,"best":{"id":true,"name":17},"all":{},
      "period":null})");
  // null leaves the default of 1 in place instead of storing 0.
  EXPECT_EQ(m.big, 1);
  EXPECT_TRUE(m.open && m.rate == 0.5f);
  EXPECT_EQ(m.best->id, 1);
  EXPECT_EQ(m.best->name, "17");
  EXPECT_TRUE(m.all.empty());
}

TEST(Middleware, LeavesOddEntriesOut) {
  // A bad key or a bad value costs just its own entry, and reading goes on: of five list entries,
  // ids 1 and 2 remain.
  const Everything m = read(R"({"all":[{"id":1},{"id":{}},7,{"state":"asleep"},{"id":2}],
      "times":{"ready":"soon","unheard":"1970-01-01T00:00:05Z","5":"1970-01-01T00:00:07Z"}})");
  ASSERT_EQ(m.all.size(), 2u);
  EXPECT_EQ(m.all[1].id, 2);
  ASSERT_EQ(m.times.size(), 1u);
  EXPECT_EQ(m.times.at(State::running).seconds, 7);
}

TEST(Middleware, RefusesValuesOfAnotherKind) {
  // Outside a list or map the same fault ends the read: "asleep" is dropped in `all` but throws in
  // `best`. The id of 3000000000 is beyond int32_t, while `big` can hold 5000000000.
  for (const char* text : {R"({"big":{}})", R"({"big":1.5})", R"({"open":"perhaps"})", R"({"all":7})",
                           R"({"best":{"id":3000000000}})", R"({"best":{"state":"asleep"}})", R"({"best":7})",
                           R"({"period":"long"})", R"({"period":""})"})
    EXPECT_THROW(read(text), data::JsonError) << text;
}

TEST(Middleware, NamesArriveWithoutCodes) {
  EXPECT_EQ(compact(parsed(R"({"nickname":"[FF0000]Ann"})")), R"({"nickname":"Ann"})");
}

struct Wish {
  int64_t user_seq = 1001;
  std::optional<Entry> entry;
  void fields(auto&& f) { FIELDS(user_seq, entry); }
};

TEST(Middleware, WritesKeysInTheirOrder) {
  Wish wish;
  // An unset optional is written as null, not omitted. A state goes out as its number, though
  // reading takes names too.
  EXPECT_EQ(compact(JsonWriter::value(wish)), R"({"user_seq":1001,"entry":null})");
  wish.entry = {1, "a\"b", State::running};
  EXPECT_EQ(compact(JsonWriter::value(wish)),
            R"({"user_seq":1001,"entry":{"id":1,"name":"a\"b","state":5}})");
}

}  // namespace
}  // namespace middleware
