// What the features give the lobby: buttons, counts for their marks, whole panels, and the few facts that the
// lobby's own panels draw. Plain marks are those of rules/alert_marks.h.
//
//   const LobbyButton badges{LobbyPlace::menu, "Btn/btn_badge",
//                            {.open = opensPopup(PopupType::BADGE), .isMarked = marked(Mark::badge)}};
//   const MarkCount unread{Mark::mail, [] { return mailbox().GetMailDefaultCount(); }};
//
// A button looks as the child at that path in its place's template, and stands in that template's order. The
// buttons of features that register none stand in lobby/hub/. After a change, raise `marksChanged()`.
#pragma once

#include <any>
#include <functional>
#include <optional>

#include "app/popup_type.h"
#include "app/scene_kind.h"
#include "core/game_state.h"
#include "data/records/mission_info.h"
#include "data/records/mission_records.h"
#include "engine/object.h"
#include "rules/alert_marks.h"

struct DUELIST_GUIDE_MISSION_INFO;

// --- buttons

enum class LobbyPlace {
  bottom,     // beside the start button
  side,       // the column that folds away
  menuTop,    // the first row of the menu
  menu,       // the other rows of the menu
  inventory,  // the popup behind the bag
};

struct LobbyButton {
  struct Rules {
    std::function<void()> open;
    std::function<bool()> isMarked = {};
    std::function<bool()> canBeTaken = {};            // else the mark is a flag; none: as in the template
    std::function<bool()> isShown = {};               // none: always
    std::function<int32_t()> count = {};              // a mark with a number, in place of `isMarked`
    std::function<void(engine::Object&)> dress = {};  // what else the button tells, at each refresh
  };
  // `path` leads from the place's own object to the button.
  LobbyButton(LobbyPlace place, std::string_view path, Rules rules);

  struct Entry : Rules {
    std::string_view path;
  };
  static const std::vector<Entry>& at(LobbyPlace place);
};

std::function<void()> opensPopup(PopupType::Type popupType, std::any arg = {});
std::function<void()> opensScene(SceneKind scene, std::string_view voice = {});
std::function<bool()> marked(Mark mark);
std::function<bool()> somethingToTake(Mark mark);

struct MarkCount {
  MarkCount(Mark mark, int32_t (*count)());
  static int32_t of(Mark mark);  // the sum over all of the mark's sources
};

// --- panels that a feature draws itself, below the lobby's root

struct LobbyPanel {
  enum Id { tournament, leagueTournament, finalTournament, war, boost, teamTag, tournamentBetting, pet };
  struct Steps {
    void (*begin)(engine::Object& lobby) = nullptr;  // called at each visit, in the order of the ids
    void (*refresh)(engine::Object& lobby) = nullptr;
    void (*highlight)(engine::Object& lobby) = nullptr;  // the start-up popups point to it
  };
  LobbyPanel(Id id, Steps steps);
  static const Steps& of(Id id);
};

// --- facts

struct LobbyFeeds {
  LobbyFeeds();

  std::function<bool(int32_t advertisingType)> canAds;

  struct GuideMission {
    const DUELIST_GUIDE_MISSION_INFO* newbieRow = nullptr;
    bool isForNewbies = false;
    std::optional<USER_MISSION_INFO> progress;
    std::function<void(std::function<void()> closed)> show;
  };
  std::optional<GuideMission> guideMission;  // while one is in progress
  std::optional<MissionInfo> weekMission;
  std::optional<USER_MISSION_INFO> weekProgress;

  int32_t gamblerLevelUp = -1;  // levels gained and not yet celebrated
};
inline LobbyFeeds& lobbyFeeds() { return gameState<LobbyFeeds>(); }
