// Does the game get along with content that the stand-ins never have? Once each a table is missing, a web reply leaves
// out a member, has null there or writes it as another type, and the texts are only those that every server has:
//
//   tools/contrary content '^no table' 'only the texts'
//
// The stand-in servers read the same tables. So when the game crashes, a debugger has to tell whether it was in
// `servers::`.
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "core/bundles.h"
#include "data/records/row_registry.h"
#include "data/tables/table.h"
#include "match/core/ingame_main.h"
#include "servers/line_faults.h"
#include "testing/contrary/changes.h"

namespace {

using boost::json::value;
using Bytes = std::vector<uint8_t>;

// --- tables

std::optional<Bytes> readTable(std::string_view name) {
  const data::TableRowType* const type = data::tableRowTypeOf(name);
  const std::optional<Bytes> file = util::readDataFile("Data/" + std::string(name));
  if (file && isChanged("no table " + std::string(type ? type->table.name() : name))) return {};
  return file;
}

// --- replies

value asAnotherType(const value& was) {
  if (was.is_number()) return value(boost::json::serialize(was));
  if (const auto* flag = was.if_bool()) return *flag ? 1 : 0;
  boost::system::error_code problem;
  const value number = was.is_string() ? boost::json::parse(was.as_string(), problem) : value();
  return !problem && number.is_number() ? number : was;
}

// The entries of a list are changed together.
void changeMembers(value& one, const std::string& name) {
  if (auto* list = one.if_array())
    for (value& entry : *list) changeMembers(entry, name + "[]");
  auto* const object = one.if_object();
  if (!object) return;
  for (const auto& [key, was] : boost::json::object(*object)) {
    const std::string place = name + '/' + std::string(key);
    value& member = object->at(key);
    changeMembers(member, place);
    if (isChanged(place + " = null")) member = nullptr;
    if (asAnotherType(was) != was && isChanged(place + " as another type")) member = asAnotherType(was);
    if (isChanged(place + " left out")) object->erase(key);
  }
}
const servers::OnWebReply changeReply{[](const servers::WebRequest& request, servers::WebReply& reply) {
  if (!isChangedWithin(request.path)) return;
  boost::system::error_code problem;
  value body = boost::json::parse(reply.body, problem);
  if (problem) return;
  changeMembers(body, request.path);
  if (!changed.empty()) reply.body = boost::json::serialize(body);
}};

// --- texts

// A string table has the key, the text and a note of each entry, each behind its length.
void leaveOwnTextsOut() {
  if (!isChanged("only the texts that every server has")) return;
  Lines keys;
  std::ifstream list("testing/contrary/server_keys.txt");
  for (std::string key; std::getline(list, key);) keys.insert(key);
  const Bytes all = *util::readDataFile("Data_String/String_en");
  Bytes kept;
  for (size_t at = 0; at < all.size();) {
    const size_t begin = at;
    std::string key;
    for (int part = 0; part < 3; ++part) {
      uint32_t size = 0;
      std::memcpy(&size, &all[at], sizeof size);
      at += sizeof size + size;
      if (part == 0) key.assign(all.begin() + begin + sizeof size, all.begin() + at);
    }
    if (keys.contains(key)) kept.insert(kept.end(), all.begin() + begin, all.begin() + at);
  }
  engine::files::write(engine::files::persistentData() + "/StringData/String_en.bytes", kept);
}

// --- players

struct Guest : Visitor {
  // The account has what the whole tables offer.
  void prepare() {
    const Lines later = std::exchange(changed, {"nothing yet"});
    player();
    changed = later;
    data::setTableSource(readTable);
  }

  // The first match begins by itself, and waits for the player.
  void learnToPlay() {
    account = servers::AccountKind::newPlayer;
    isTaught = false;
    prepare();
    start();
    int ways = 0;
    for (int seconds = 0; seconds < 90; ++seconds) {
      const SceneKind before = scene();
      pass(1);
      ways += scene() != before;
    }
    if (ways > 3) ADD_FAILURE() << "is led to and fro between the lobby and the first match";
    const auto match = world().findComponent<ingame_main>();
    if (!match || match->_remainedCycle <= 0)
      ADD_FAILURE() << "is not in the first match: " << sight::allTexts();
  }
};

TEST(Contrary, Content) {
  size_t changes = playEachChange("player", [] {
    Guest guest;
    guest.prepare();
    leaveOwnTextsOut();
    guest.visitTheLobby();
  });
  changes += playEachChange("newcomer", [] { Guest().learnToPlay(); });
  EXPECT_GT(changes, 0u);
}

}  // namespace
