#include "ui/told_once.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/saved.h"
#include "engine/log.h"
#include "ui/news.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"

namespace {

const Saved<std::string> unread{"UNREAD_"};  // by the message's number

auto& popups() {
  static std::map<int32_t, std::function<std::optional<PopupInfo>(const PACKET_BASE&)>> all;
  return all;
}

struct Telling {
  std::set<int32_t> messages;
};

void tell(int32_t message, const std::string& bytes, PopupInfo popup) {
  gameState<Telling>().messages.insert(message);
  tellNews(std::move(popup), [message, bytes] {
    if (unread.of(message).get() == bytes) unread.of(message).forget();
  });
}

void tellAgain(int32_t message) {
  const std::string bytes = unread.of(message);
  if (bytes.empty() || gameState<Telling>().messages.contains(message)) return;
  try {
    const MessagePtr told = decodeMessage({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    if (auto popup = popups().at(told->type)(*told)) tell(message, bytes, *std::move(popup));
  } catch (const data::CodecError& problem) {
    engine::logWarning("an unread result can't be told: " + std::string(problem.what()));
    unread.of(message).forget();
  }
}

engine::Routine tellAllAgain() {
  for (;; co_await engine::seconds(1))
    for (const auto& [message, popupOf] : popups()) tellAgain(message);
}
const SceneWatch inTheLobby{[](SceneMessageEx& scene) {
  if (global().isIn(GameGlobal::SCENE::SCENE_LOBBY)) scene.start(tellAllAgain(), "tellAllAgain");
}};

}  // namespace

void ToldOnce::add(int32_t message, PopupOf popupOf) { popups().emplace(message, std::move(popupOf)); }

void ToldOnce::hear(const PACKET_BASE& told) {
  auto popup = popups().at(told.type)(told);
  if (!popup) return;
  const std::vector<uint8_t> encoded = told.Encoding();
  const std::string bytes(encoded.begin(), encoded.end());
  unread.of(told.type).set(bytes);
  tell(told.type, bytes, *std::move(popup));
}
