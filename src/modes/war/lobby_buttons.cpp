// The lobby's ways to the national war and to the match-up arena, of which one is open at a time.
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "items/icons/item_parts.h"
#include "lobby/lobby_feeds.h"
#include "modes/war/war_texts.h"
#include "rules/event_times.h"
#include "rules/level_locks.h"
#include "ui/kit.h"

namespace {

class GUIWarLobbyButton : public engine::Component {
 public:
  void Initialize(bool isForArena) {
    isForArena_ = isForArena;
    items::onTap(*goButton_, *this, OnButton_btn_war_mode);
  }

  void Refresh() {
    const InterleagueManager& war = InterleagueManager::instance();
    const int32_t state = war.GetWarCurrentState();
    if (state == war_state::ready || state == war_state::start) warResultShown.forget();
    const Look* shown = lookOf(state);
    const bool isItsSeason = isForArena_ ? war.isArena() : war.isNationalWar();
    if (!util::mayJoinWar() || !isItsSeason) shown = nullptr;
    goButton_->setActive(shown);
    for (Look& look : looks_) {
      look.face->setActive(&look == shown);
      look.time.stop();
      if (&look != shown) continue;
      look.label->setText(titleOf(state));
      look.time.until(war.GetWarScheduleTime(look.next),
                      [](int64_t left) { return util::GetRemainTime(left, "SKILL_EVENT_TIME"); });
    }
  }

 private:
  struct Look {
    Look(engine::Component* owner, const std::string& path, int32_t next)
        : face(owner, path), label(owner, path + "/Label"), time(owner, path + "/time_label"), next(next) {}
    items::Part face;
    Bound<widget::Label> label;
    Countdown time;
    int32_t next;  // the state that it counts down to
  };

  Look* lookOf(int32_t state) {
    switch (state) {
      case war_state::ready:
        return &looks_[0];
      case war_state::start:
        return &looks_[1];
      case war_state::wait:
      case war_state::calc:
        return &looks_[2];
      case war_state::open:
        return &looks_[3];
      default:
        return nullptr;
    }
  }

  std::string titleOf(int32_t state) const {
    const InterleagueManager& war = InterleagueManager::instance();
    if (state == war_state::start) {
      const std::string key =
          war::isBattle() ? "war_fb_lobby_button_win_count" : "war_lobby_button_win_count";
      const bool isOut = isForArena_ ? war._isGiveUp == 1 : war._warMyRanking.lose >= 1;
      return text::of(isOut ? key : key + "_ing", war._warMyRanking.win);
    }
    if (isForArena_ && state == war_state::ready) return text::of("arena_lobby_prepare");
    std::string key = war::isBattle() ? "war_fb_lobby_" : "war_lobby_";
    if (state == war_state::ready)
      key += "prepare";
    else
      key += state == war_state::open ? "over" : "calc";
    return text::of(key);
  }

  static SCENE::Type sceneOf(const InterleagueManager& war) {
    if (war.isArena()) return SCENE::SCENE_MATCHUP_ARENA;
    const bool isReady = war.GetWarCurrentState() == war_state::ready;
    return isReady ? SCENE::SCENE_NATIONAL_WAR_READY : SCENE::SCENE_NATIONAL_WAR;
  }

  static void OnButton_btn_war_mode() {
    const InterleagueManager& war = InterleagueManager::instance();
    const int32_t state = war.GetWarCurrentState();
    if (state >= war_state::ready && state <= war_state::open) global().ChangeScene(sceneOf(war));
  }

  items::Part goButton_{this, "Root"};
  std::array<Look, 4> looks_{{{this, "Root/Button_Ready", war_state::start},
                              {this, "Root/Button_Matching", war_state::wait},
                              {this, "Root/Button_Calc", war_state::open},
                              {this, "Root/Button_Result", war_state::final}}};
  bool isForArena_ = false;
};
const TemplateClass<GUIWarLobbyButton> registered{"GUIWarLobbyButton", "NATIONAL_WAR_LOBBY_BUTTON"};
const TemplateUseOf<GUIWarLobbyButton> arena{"MATCH_UP_ARENA_LOBBY_BUTTON"};

void forBoth(engine::Object& lobby,
             const std::function<void(GUIWarLobbyButton& button, bool isForArena)>& act) {
  if (const auto place = lobby.find("Anchor/National_war"))
    act(items::placed<GUIWarLobbyButton>(*place, "Prefab/GUI/NationalWar/NATIONAL_WAR_LOBBY_BUTTON"), false);
  if (const auto place = lobby.find("Anchor/matchup_arena"))
    act(items::placed<GUIWarLobbyButton>(*place, "Prefab/GUI/MatchUpArena/MATCH_UP_ARENA_LOBBY_BUTTON"),
        true);
}

void refreshBoth(engine::Object& lobby) {
  forBoth(lobby, [](GUIWarLobbyButton& button, bool) { button.Refresh(); });
}

const LobbyPanel panel{
    LobbyPanel::war,
    {.begin =
         [](engine::Object& lobby) {
           forBoth(lobby, [](GUIWarLobbyButton& button, bool isForArena) { button.Initialize(isForArena); });
           if (const auto screen = lobby.get<UIRootEx>())
             screen->listen(InterleagueManager::instance().changed, [&lobby] { refreshBoth(lobby); });
         },
     .refresh = refreshBoth}};

}  // namespace
