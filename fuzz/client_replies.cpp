// Answers a logged-in client's web requests with replies that no service would send. Each eight bytes of an input are
// the seed of one visit: of the screen or popup that opens, and of what happens to the replies meanwhile.
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "app/scene_flow.h"
#include "fuzz/client_kind.h"
#include "fuzz/history.h"
#include "fuzz/limits.h"
#include "match/entry/test_wild.h"
#include "servers/line_faults.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using boost::json::value;
using servers::Chance;

class Spoiler {
 public:
  explicit Spoiler(Chance& chance) : chance_(chance), percent_(chance.among(std::array{1, 5, 20})) {}

  void spoil(value& one) {
    if (chance_.between(1, 100) <= percent_) one = wild(one);
    if (auto* const list = one.if_array()) {
      for (value& entry : *list) spoil(entry);
      if (!list->empty() && chance_.between(1, 100) <= percent_) repeat(*list);
    } else if (auto* const object = one.if_object()) {
      for (auto& entry : *object) spoil(entry.value());
    }
  }

 private:
  void repeat(boost::json::array& list) {
    const value entry = chance_.among(list);
    list.insert(list.end(), chance_.among(std::array{1, 30, 1000}), entry);
  }

  value wild(const value& was) {
    static const boost::json::array ofAnyKind{
        nullptr, false, "", "x", 0, -1, boost::json::array(), boost::json::object()};
    static const boost::json::array numbers{
        0, -1, 1, 255, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN, UINT64_MAX, 1e300, 0.5, "7", "1e9"};
    static const boost::json::array texts{"",
                                          "{0} {9} {",
                                          "[ff0000][-][",
                                          "\xff\xfe\xc3",
                                          "-1",
                                          "0000-00-00 00:00:00",
                                          "99999-12-31T00:00:00Z",
                                          "../../x",
                                          "http://127.0.0.1:1/",
                                          boost::json::string(20'000, 'W')};
    if (chance_.between(0, 3) == 0) return chance_.among(ofAnyKind);
    if (was.is_number()) return chance_.among(numbers);
    if (was.is_string()) return chance_.among(texts);
    return chance_.among(ofAnyKind);
  }

  Chance& chance_;
  const int percent_;
};

Chance* spoiling = nullptr;

const servers::OnWebReply spoil{[](const servers::WebRequest&, servers::WebReply& reply) {
  if (!spoiling || reply.body.empty()) return;
  boost::system::error_code problem;
  value body = boost::json::parse(reply.body, problem);
  if (problem) return;
  Spoiler(*spoiling).spoil(body);
  reply.body = boost::json::serialize(body);
}};

void visit(WildClient& client, Chance& chance) {
  const TimeLimit limit(20);
  if (chance.between(0, 1) == 0) {
    const auto scene = static_cast<int32_t>(chance.between(SCENE::SCENE_LOBBY, SCENE::SCENE_NUM - 1));
    if (scene != SCENE::SCENE_GAME && engine::ComponentType::find(SceneFlow::GetSceneMessageName(scene)))
      client.global.ChangeScene(scene);
  } else {
    const auto popup = static_cast<PopupType::Type>(chance.between(1, PopupType::MAX - 1));
    engine::guarded("opening", [&] { PopupManager::ShowPopupEx({.popupType = popup}); });
  }
  client.pass(3);
  PopupManager::CloseAllPopup();
}

void hear(std::string_view seeds) {
  static History& history = *new History("replies");
  static WildClient* client = nullptr;

  if (!client || history.isFull()) {
    delete std::exchange(client, nullptr);
    history.begin();
    client = new WildClient(false);
  }
  seeds.remove_suffix(seeds.size() % sizeof(uint64_t));
  history.add(seeds);

  for (; !seeds.empty(); seeds.remove_prefix(sizeof(uint64_t))) {
    uint64_t seed = 0;
    std::memcpy(&seed, seeds.data(), sizeof seed);
    Chance chance(seed);
    spoiling = &chance;
    visit(*client, chance);
    spoiling = nullptr;
  }
  need(!client->staysLocked(), "The input stays locked");
}

const ClientKind replies{"replies", hear};

}  // namespace
