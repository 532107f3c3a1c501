#include "testing/tour.h"

#include <regex>

#include "app/game_global.h"
#include "lobby/lobby_feeds.h"
#include "ui/popup_manager.h"
#include "widgets/label.h"

namespace {
constexpr const char* lobby = "the lobby";
}

std::vector<Place> places() {
  std::vector<Place> all = {{lobby, [] {}}};
  for (const auto where :
       {LobbyPlace::bottom, LobbyPlace::side, LobbyPlace::menuTop, LobbyPlace::menu, LobbyPlace::inventory})
    for (const LobbyButton::Entry& button : LobbyButton::at(where))
      if (button.open) all.push_back({std::string(button.path), button.open});
  const std::set<int32_t> needMore = {SCENE::SCENE_ROOM, SCENE::SCENE_TOURNAMENT_ROOM,
                                      SCENE::SCENE_TOURNAMENT_REWARD, SCENE::SCENE_GAME, SCENE::SCENE_RUN};
  for (int32_t scene = SCENE::SCENE_LOBBY + 1; scene < SCENE::SCENE_NUM; ++scene) {
    const std::string_view name = SceneFlow::GetSceneMessageName(scene);
    if (engine::ComponentType::find(name) && !needMore.contains(scene))
      all.push_back({std::string(name), [scene] { global().ChangeScene(scene); }});
  }
  return all;
}

// Without numbers, of which most are times, and without what is left to chance: eyes that blink, which guilds are
// recommended, and which hints are given.
Sight Tour::see(bool isLobby) {
  static const std::regex number("[0-9]+"), chance("char_eyes|type_search/label_name|tip/Label|MovieManager");
  Sight seen;
  const auto add = [&](std::string line) {
    std::ranges::replace(line, '\n', ' ');
    return seen.insert(std::regex_replace(line, number, "#")).second;
  };
  for (const auto& root : world().roots())
    for (const auto& widget : root->allInChildren<widget::Widget>()) {
      const engine::Object& object = widget->object();
      std::string path = object.path();
      if (const size_t ui = path.find("/UIRoot/"); ui != path.npos) path.erase(0, ui + 8);
      if (!widget->visible() || !object.activeInHierarchy() || std::regex_search(path, chance)) continue;
      if (!isLobby && path.find("LOBBY_UI_ROOT/") != path.npos) continue;  // it lies below
      if (const auto label = object.get<widget::Label>()) add(path + " \"" + sight::textOf(*label) + '"');
      for (std::string above = path; add(above) && above.find('/') != above.npos;)
        above.resize(above.rfind('/'));
    }
  return seen;
}

void Tour::closeAll() {
  for (int tries = 0; tries < 5 && popups() > 0; ++tries) {
    PopupManager::CloseAllPopup();
    pass(0.5);
  }
}

void Tour::change(SceneKind wanted) {
  global().ChangeScene(wanted);
  passUntil([&] { return scene() == wanted; }, 20);
  pass(1);
}

Sight Tour::visit(const Place& place, double seconds) {
  const bool isLobby = place.name == lobby;
  engine::guarded("a visit", place.open);
  pass(seconds);
  const bool isOpen = isLobby || popups() > 0 || scene() != SCENE_LOBBY;
  const Sight seen = isOpen ? see(isLobby) : Sight();
  closeAll();
  if (isLobby) change(SCENE_SHOP);
  if (scene() != SCENE_LOBBY) {
    change(SCENE_LOBBY);
    closeAll();
  }
  return seen;
}

Sights Tour::visitAll() {
  Sights seen;
  for (const Place& place : places()) seen[place.name] = visit(place, 2.5);
  return seen;
}

std::string missing(const std::string& sign, const Sights& here, const Sights& there) {
  std::set<std::string> told;
  std::string all;
  for (const auto& [place, seenHere] : here) {
    const Sight& seenThere = there.at(place);
    bool isTold = false;
    size_t texts = 0;
    for (const std::string& seen : seenHere) {
      if (seenThere.contains(seen)) continue;
      const size_t quote = seen.find(" \""), above = seen.rfind('/');
      const bool isText = quote != seen.npos, isTop = !isText && above == seen.npos;
      if (isTop || seenThere.contains(seen.substr(0, isText ? quote : above))) {
        isTold = told.insert(seen).second;
        texts = 0;
        if (isTold) all += '\n' + place + ": " + sign + seen;
      } else if (isText && isTold && texts++ < 4) {
        all += seen.substr(quote);
      }
    }
  }
  return all;
}

std::string asTestName(std::string words) {
  std::ranges::replace_if(words, [](char c) { return !std::isalnum(uint8_t(c)); }, '_');
  return words;
}
