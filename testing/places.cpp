/*
 * Lists the places that a player can open from the lobby, visits them and tells what is seen there
 * as a set of lines that can be compared. A visit opens the place, lets time pass, collects the
 * visible widgets and their texts, and then returns to a lobby without popups, so that the next
 * visit starts alike. Two such sets are compared by missing(), once in each direction, and
 * shortened to what a reader needs.
 */
#include "testing/places.h"

#include <regex>

#include "app/game_global.h"
#include "lobby/lobby_feeds.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/label.h"

namespace {

using SCENE = GameGlobal::SCENE;
constexpr std::string_view lobby = "the lobby";

// Without numbers, of which most are times, and without what is left to chance: eyes that blink, tips, and which guilds
// are recommended.
Sight see(const std::string& place) {
  static const std::regex number("[0-9]+"), chance("char_eyes|type_search/label_name|tip/Label|MovieManager");
  Sight seen;
  const auto add = [&](std::string line) {
    std::ranges::replace(line, '\n', ' ');
    return seen.insert(place + ": " + std::regex_replace(line, number, "#")).second;
  };
  for (const auto& root : engine::World::current().roots())
    for (const auto& widget : root->allInChildren<widget::Widget>()) {
      const engine::Object& object = widget->object();
      std::string path = object.path();
      // Keeps only what follows the root: Scene/UIRoot/Shop/Title becomes Shop/Title.
      if (const size_t root = path.find("/UIRoot/"); root != path.npos) path.erase(0, root + 8);
      if (!widget->visible() || !object.activeInHierarchy() || std::regex_search(path, chance)) continue;
      if (place != lobby && path.find("LOBBY_UI_ROOT/") != path.npos) continue;  // it lies below
      if (const auto label = object.get<widget::Label>()) add(path + " \"" + sight::textOf(*label) + '"');
      // Adds the widget and then what is above it, up to the first that is known already, since
      // whatever is above that was added with it. After A/B/C has brought A/B and A, A/B/D adds
      // only itself.
      for (std::string above = path; add(above) && above.find('/') != above.npos;)
        above.resize(above.rfind('/'));
    }
  return seen;
}

// Of a whole window or row only its top is told, with its first texts.
std::string missing(const std::string& sign, const Sight& here, const Sight& there) {
  // Holds things without their place, so what is missing in several places is told for the first
  // one only.
  std::set<std::string> told;
  std::string all;
  bool isTold = false;
  size_t texts = 0;
  for (const std::string& seen : here) {
    if (there.contains(seen)) continue;
    // A place's name may have slashes of its own, so one that comes before `thing` doesn't count
    // as part of the path.
    const size_t thing = seen.find(": ") + 2, quote = seen.find(" \""), above = seen.rfind('/');
    const bool isText = quote != seen.npos, isTop = !isText && (above == seen.npos || above < thing);
    // Told are a text whose widget the other side has too, and an object whose parent it has. If
    // Row, Row/Name and the text "Axe" of Row/Name are all missing, only Row gets a line, and
    // "Axe" is added to it. This needs the set's order, in which Row comes before what is below
    // it.
    if (isTop || there.contains(seen.substr(0, isText ? quote : above))) {
      isTold = told.insert(seen.substr(thing)).second, texts = 0;
      if (isTold) all += '\n' + seen.substr(0, thing) + sign + seen.substr(thing);
    } else if (isText && isTold && texts++ < 4) {
      all += seen.substr(quote);
    }
  }
  return all;
}

}  // namespace

std::vector<Place> placesOfTheLobby() {
  std::vector<Place> all = {{std::string(lobby), [] {}}};
  for (const auto where :
       {LobbyPlace::bottom, LobbyPlace::side, LobbyPlace::menuTop, LobbyPlace::menu, LobbyPlace::inventory})
    for (const LobbyButton::Entry& button : LobbyButton::at(where))
      if (button.open) all.push_back({std::string(button.path), button.open});
  const std::set<int32_t> needMore = {SCENE::SCENE_ROOM, SCENE::SCENE_TOURNAMENT_REWARD, SCENE::SCENE_GAME,
                                      SCENE::SCENE_RUN};
  for (int32_t scene = SCENE::SCENE_LOBBY + 1; scene < SCENE::SCENE_NUM; ++scene) {
    const std::string_view name = SceneFlow::GetSceneMessageName(scene);
    // Only scenes whose component type is registered can be opened.
    if (engine::ComponentType::find(name) && !needMore.contains(scene))
      all.push_back({std::string(name), [scene] { global().ChangeScene(scene); }, 2.5});
  }
  return all;
}

std::vector<Place> allPopups() {
  std::vector<Place> all;
  for (int32_t type = 0; type < PopupType::MAX; ++type)
    if (const char* const path = popupTemplate(type).path)
      all.push_back({path, [type] { PopupManager::ShowPopupEx({.popupType = type}); }});
  return all;
}

std::string asTestName(std::string name) {
  // Test names may have only letters, digits and underscores. Different names can become equal, as
  // a/b and a-b do, so who needs unique ones must add an index. The cast is needed because
  // isalnum() takes no negative values.
  std::ranges::replace_if(name, [](char c) { return !std::isalnum(uint8_t(c)); }, '_');
  return name;
}

Sight Visitor::visit(const Place& place, double seconds) {
  engine::guarded("a visit", place.open);
  pass(seconds);
  // In the lobby with no popup open, a place other than the lobby has closed by itself, and what
  // is on the screen isn't part of it.
  const bool isThere = place.name == lobby || scene() != SCENE_LOBBY || popups() > 0;
  const Sight seen = isThere ? see(place.name) : Sight();
  closeAll();
  if (place.name == lobby) change(SCENE_SHOP);  // so that the next visit finds a new one
  if (scene() != SCENE_LOBBY) change(SCENE_LOBBY), closeAll();
  return seen;
}

// Unlike Playing::go() this doesn't end the test if the scene fails to come within 20 seconds.
void Visitor::change(int32_t wanted) {
  global().ChangeScene(wanted);
  passUntil([&] { return scene() == wanted; }, 20), pass(1);
}

void Visitor::closeAll() {
  // Closing one popup may bring up the next, so it is tried again, but only five times, or one
  // that never closes would hang the test.
  for (int tries = 0; tries < 5 && popups() > 0; ++tries) PopupManager::CloseAllPopup(), pass(0.5);
}

std::string difference(const Sight& one, const Sight& other) {
  return missing("- ", one, other) + missing("+ ", other, one);
}
