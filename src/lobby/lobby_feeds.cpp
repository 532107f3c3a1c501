/*
 * Holds the registries through which features add buttons, counts and panels to the lobby. Their
 * constructors write into them, mostly while static objects are built, and the lobby reads them
 * later through `at()` and `of()`.
 */
#include "lobby/lobby_feeds.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "session/ads_manager.h"
#include "ui/popup_manager.h"

namespace {

std::vector<LobbyButton::Entry>& buttons(LobbyPlace place) {
  // Local to the function, so it exists at the first registration, whatever order the source
  // files' static objects are built in.
  static std::map<LobbyPlace, std::vector<LobbyButton::Entry>> all;
  return all[place];
}

std::multimap<Mark, int32_t (*)()>& counts() {
  static std::multimap<Mark, int32_t (*)()> all;
  return all;
}

LobbyPanel::Steps& panel(LobbyPanel::Id id) {
  static std::map<LobbyPanel::Id, LobbyPanel::Steps> all;
  return all[id];
}

}  // namespace

// Only a view of the path is kept, so its text must outlive the registry, as a literal does.
LobbyButton::LobbyButton(LobbyPlace place, std::string_view path, Rules rules) {
  buttons(place).push_back({std::move(rules), path});
}

const std::vector<LobbyButton::Entry>& LobbyButton::at(LobbyPlace place) { return buttons(place); }

std::function<void()> opensPopup(PopupType::Type popupType, std::any arg) {
  return [=] { PopupManager::ShowPopupEx({.popupType = popupType, .arg = arg}); };
}

std::function<void()> opensScene(SceneKind scene, std::string_view voice) {
  return [=] {
    if (!voice.empty()) SoundManager::PlayEffect(voice);
    global().ChangeScene(scene);
  };
}

std::function<bool()> marked(Mark mark) {
  return [mark] { return isMarked(mark); };
}
std::function<bool()> somethingToTake(Mark mark) {
  return [mark] { return canBeTaken(mark); };
}

MarkCount::MarkCount(Mark mark, int32_t (*count)()) { counts().emplace(mark, count); }

// Each source is called anew every time. Sources of 3 and 2 give 5, and a mark without sources
// gives 0.
int32_t MarkCount::of(Mark mark) {
  int32_t sum = 0;
  for (auto [source, end] = counts().equal_range(mark); source != end; ++source) sum += source->second();
  return sum;
}

// A second registration for the same id replaces the first.
LobbyPanel::LobbyPanel(Id id, Steps steps) { panel(id) = steps; }
const LobbyPanel::Steps& LobbyPanel::of(Id id) { return panel(id); }

LobbyFeeds::LobbyFeeds() : canAds(AdsManager::CanAds) {}
