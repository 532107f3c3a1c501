/*
 * Keeps messages from the servers on the device until their popups have been read. hear stores a
 * new message and tells it at once where its kind allows. In the lobby a routine goes through the
 * store every second and tells what isn't being told yet. Both use tell, whose callback removes
 * the message from the store.
 */
#include "ui/told_once.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "core/saved.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "ui/news.h"
#include "ui/scene_message_ex.h"
#include "ui/scene_watch.h"

namespace {

const Saved<std::string> unread{"UNREAD_RESULTS"};  // the messages' bytes, one behind the other

auto& kinds() {
  static std::map<int32_t, ToldOnce::Kind> all;
  return all;
}

// Messages handed to tellNews and not yet read. Without them tellUnread would tell the same one
// again each second.
struct Telling {
  std::set<std::string> messages;
};

std::string bytesOf(const PACKET_BASE& message) {
  const std::vector<uint8_t> bytes = message.Encoding();
  return {bytes.begin(), bytes.end()};
}

// Takes out the first place where these bytes stand, and does nothing if they are gone already.
void forget(const std::string& message) {
  std::string all = unread;
  if (const size_t at = all.find(message); at != all.npos) all.erase(at, message.size());
  unread.set(all);
}

void tell(const std::string& message, PopupInfo popup) {
  gameState<Telling>().messages.insert(message);
  tellNews(std::move(popup), [message] {
    gameState<Telling>().messages.erase(message);
    forget(message);
  });
}

void tellUnread() {
  // A copy, so that a message forgotten meanwhile doesn't move the bytes under the loop.
  const std::string all = unread;
  for (std::span<const uint8_t> rest(reinterpret_cast<const uint8_t*>(all.data()), all.size());
       !rest.empty();) {
    const MessagePtr told = decodeMessage(rest);
    const std::string message = bytesOf(*told);
    const auto kind = kinds().find(told->type);
    // The length encoded anew is also the step to the next message, so it must match the size
    // told. Otherwise the exception ends the pass, and tellAgain throws the whole store away.
    if (kind == kinds().end() || told->size != std::ssize(message))
      throw data::CodecError("an update has changed them", 0);
    rest = rest.subspan(std::min(rest.size(), message.size()));
    if (gameState<Telling>().messages.contains(message)) continue;
    if (auto popup = kind->second.popupOf(*told)) tell(message, *std::move(popup));
  }
}

engine::Routine tellAgain() {
  co_await engine::seconds(3);  // the popups also show the guild and the seasons, which have to come first
  for (;; co_await engine::seconds(1)) {
    try {
      tellUnread();
    } catch (const data::CodecError& problem) {
      engine::logWarning("unread results can't be told: " + std::string(problem.what()));
      unread.forget();
    }
  }
}
const SceneWatch inTheLobby{[](SceneMessageEx& scene) {
  if (global().isIn(GameGlobal::SCENE::SCENE_LOBBY)) scene.start(tellAgain(), "tellAgain");
}};

}  // namespace

// The first kind added for a message stays, and a second one is ignored.
void ToldOnce::add(int32_t message, Kind kind) { kinds().emplace(message, std::move(kind)); }

void ToldOnce::hear(const PACKET_BASE& told) {
  const auto& [popupOf, where] = kinds().at(told.type);
  auto popup = popupOf(told);
  if (!popup) return;
  const std::string message = bytesOf(told), all = unread;
  if (all.find(message) != all.npos) return;  // whoever asks twice is answered twice
  // Stored before it is told, so it survives if the program ends while the popup is open.
  unread.set(all + message);
  engine::settings::save();  // the program may be killed before the next time
  // A message of the kind inLobby that comes elsewhere stays in the store until tellAgain runs in
  // the lobby.
  if (where == anywhere || global().isIn(GameGlobal::SCENE::SCENE_LOBBY)) tell(message, *std::move(popup));
}
