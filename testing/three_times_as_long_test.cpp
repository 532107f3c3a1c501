// A list from the servers that is three times as long may cost three times as much of the processor, but not nine times:
// then each of its entries is looked for among all the others. And no message may cost more than coming into the game
// twice. New messages, popups and screens are in it by themselves.
#include <gtest/gtest.h>

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "app/scene_flow.h"
#include "engine/processor_time.h"
#include "match/entry/test_wild.h"
#include "servers/line_faults.h"
#include "testing/fresh_start.h"
#include "testing/log_watch.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct DISABLED_ThreeTimesAsLong : testing::Test {
  static constexpr double little = 0.1;    // seconds of the processor, which nobody minds
  static constexpr size_t longest = 9000;  // entries; the game leaves out what follows 10,000

  DISABLED_ThreeTimesAsLong() { endLogWatch(); }  // it looks for each error among all before it

  // Each begins anew, since it would find what the one before has kept.
  static double anew(const std::function<double(size_t)>& secondsFor, size_t length) {
    emptyHome();
    forgetProgram();
    return secondsFor(length);
  }
  // `most` may be measured by the runs themselves.
  static void compare(const std::string& name, const std::function<double(size_t)>& secondsFor,
                      const double& most = INFINITY) {
    double third = 0, whole = 0;
    // A machine that is slow for a while is so for both. Other programs can only make it worse.
    for (int run = 0; run < 3; ++run) {
      third = anew(secondsFor, longest / 3);
      whole = anew(secondsFor, longest);
      if (whole <= std::min(little + 5 * third, most)) return;
    }
    ADD_FAILURE() << name << ": " << whole << " s for " << longest << " entries, " << third
                  << " for a third of them, and " << most << " at most";
  }
};

// --- messages of the servers

using Bytes = std::vector<uint8_t>;

void put(Bytes& bytes, size_t at, uint32_t number) { std::memcpy(&bytes[at], &number, sizeof number); }

Bytes withoutEntries(const MessageKind& kind) {
  const MessagePtr message = kind.make();
  return message->Encoding();
}
// How many of the bytes its reader takes; 0 when it refuses them.
size_t taken(const MessageKind& kind, const Bytes& bytes) {
  try {
    return kind.make()->Decoding(bytes);
  } catch (const data::CodecError&) {
    return 0;
  }
}

struct List {
  const MessageKind* kind;
  size_t count, entry;  // where the message tells the list's length, and the bytes of each entry
};

// No message tells its lists, but its reader does: it asks for more bytes where a count is 1 in place of 0.
std::vector<List> allLists() {
  std::vector<List> lists;
  for (const MessageKind* kind : allMessageKinds()) {
    if (!kind->direction().ends_with('C')) continue;  // to the client
    const Bytes plain = withoutEntries(*kind);
    constexpr size_t header = 8, number = 4;
    for (size_t at = header; at + number <= plain.size(); ++at) {
      Bytes bytes = plain;
      put(bytes, at, 1);
      if (taken(*kind, bytes) != 0) continue;
      bytes.resize(plain.size() + 10'000);
      const size_t entry = std::max(taken(*kind, bytes), plain.size()) - plain.size();
      if (entry >= number) lists.push_back({kind, at, entry});  // otherwise it is a text
      at += number - 1;
    }
  }
  return lists;
}

// The numbers in an entry differ from those in the others, or are the same in all. The lengths of lists within it stay
// 0.
Bytes withEntries(const List& list, size_t length, bool differ) {
  Bytes bytes = withoutEntries(*list.kind);
  const size_t first = bytes.size();
  bytes.resize(first + list.entry);
  put(bytes, list.count, 1);
  std::vector<size_t> numbers;
  for (size_t at = first; at + 4 <= bytes.size(); at += 4) {
    Bytes tried = bytes;
    put(tried, at, 1000);
    if (taken(*list.kind, tried) == tried.size()) numbers.push_back(at);
  }
  bytes.resize(first + length * list.entry);
  put(bytes, list.count, length);
  constexpr uint32_t known = 2;  // there is such a block, character, badge and so on
  for (size_t i = 0; i < length; ++i)
    for (const size_t at : numbers) put(bytes, at + i * list.entry, differ ? 1000 + i : known);
  return bytes;
}

TEST_F(DISABLED_ThreeTimesAsLong, ListsInMessages) {
  const std::vector<List> lists = allLists();
  EXPECT_GT(lists.size(), 10u);
  for (const List& list : lists)
    for (const bool differ : {true, false}) {
      double most = 0;
      const auto secondsFor = [&](size_t length) {
        const Bytes bytes = withEntries(list, length, differ);
        const double before = engine::processorTime();
        WildClient client(isMatchMessage(list.kind->id));
        const double begun = engine::processorTime();
        most = 2 * (begun - before);
        const auto waits = [&] {  // a match plays what came before it first
          return client.main() && std::ranges::any_of(client.main()->_packetQueue, [&](const auto& message) {
                   return message->type == list.kind->id;
                 });
        };
        const char from = list.kind->direction()[0];
        const auto line = from == 'G' ? net::Line::game : from == 'H' ? net::Line::chat : net::Line::observer;
        net::receive(line, list.kind->id, bytes);
        for (int i = 0; i < 5 || (i < 100 && waits()); ++i) client.world.frame(0.5);
        return engine::processorTime() - begun;
      };
      if (anew(secondsFor, longest) > little)
        compare(text::format("{0} at {1}, {2}", list.kind->name, list.count, differ ? "different" : "alike"),
                secondsFor, most);
    }
}

// --- replies of the web services, as popups and screens ask for them

size_t entries = 0;         // in each list of a reply; 0 leaves them as they are
double secondsGrowing = 0;  // the processor's, for which the game can't help

// What tells an entry from the others.
void number(boost::json::value& entry, int64_t by) {
  if (entry.is_int64()) entry = entry.get_int64() + by;
  if (!entry.is_object()) return;
  for (auto& [name, value] : entry.get_object()) {
    const std::string lower = data::lowerCase(name);
    const bool tells = std::ranges::any_of(std::array{"key", "seq", "id", "index", "rank"},
                                           [&](const char* end) { return lower.ends_with(end); });
    if (value.is_object() || (tells && value.is_int64())) number(value, by);
    if (lower.ends_with("nickname")) value = "N" + std::to_string(by);
  }
}
void grow(boost::json::value& value) {
  if (value.is_object())
    for (auto& member : value.get_object()) grow(member.value());
  if (!value.is_array() || value.get_array().empty()) return;
  auto& list = value.get_array();
  const boost::json::value last = list.back();
  constexpr size_t most = 8 << 20;  // bytes
  const size_t length = std::min(entries, most / serialize(last).size());
  for (size_t i = list.size(); i < length; ++i) number(list.emplace_back(last), static_cast<int64_t>(i));
}
const servers::OnWebReply growing{[](const servers::WebRequest&, servers::WebReply& reply) {
  if (entries == 0) return;
  const double before = engine::processorTime();
  boost::system::error_code error;
  boost::json::value body = boost::json::parse(reply.body, error);
  if (!error) {
    grow(body);
    reply.body = serialize(body);
  }
  secondsGrowing += engine::processorTime() - before;
}};

struct Place {
  std::string name;
  std::function<void(WildClient&)> open;
};

double secondsToOpen(WildClient& client, const Place& place, size_t length) {
  PopupManager::CloseAllPopup();
  client.pass(1);
  entries = length;
  secondsGrowing = 0;
  const double before = engine::processorTime();
  engine::guarded("opening", [&] { place.open(client); });
  client.pass(4);
  entries = 0;
  return engine::processorTime() - before - secondsGrowing;
}

void openAll(const std::vector<Place>& places) {
  using Test = DISABLED_ThreeTimesAsLong;
  std::optional<WildClient> client;  // most places ask for no list, and are opened one after the other
  for (const Place& place : places) {
    if (!client || !net::isConnected()) {
      client.reset();
      emptyHome();
      forgetProgram();
      client.emplace(false);
    }
    if (secondsToOpen(*client, place, Test::longest) <= Test::little) continue;
    client.reset();
    Test::compare(place.name, [&](size_t length) {
      WildClient own(false);
      return secondsToOpen(own, place, length);
    });
  }
}

TEST_F(DISABLED_ThreeTimesAsLong, ListsForPopups) {
  std::vector<Place> popups;
  for (int32_t type = 1; type < PopupType::MAX; ++type)
    if (popupTemplate(type).path != nullptr)
      popups.push_back({popupTypeName(type),
                        [type](auto&) { PopupManager::ShowPopupEx({.popupType = PopupType::Type(type)}); }});
  openAll(popups);
}

TEST_F(DISABLED_ThreeTimesAsLong, ListsForScreens) {
  std::vector<Place> screens;
  for (int32_t scene = SceneFlow::SCENE::SCENE_LOBBY; scene < SceneFlow::SCENE::SCENE_NUM; ++scene)
    if (const std::string name(SceneFlow::GetSceneMessageName(scene));
        scene != SceneFlow::SCENE::SCENE_GAME && engine::ComponentType::find(name))
      screens.push_back(
          {name, [scene](WildClient& client) { client.global.ChangeScene(scene, false, true, true); }});
  openAll(screens);
}

}  // namespace
