/*
 * Plays an evening in the game, from login through shops, popups and a match, while chosen kinds
 * of messages stall, and measures how long the player is kept waiting. Each step runs through
 * until(), which acts and ticks until its goal or its time limit is reached; stay() then presses
 * buttons and home() returns to the lobby. tick() is where time passes, and it notes lost
 * connections, locks, new popups, toasts and payments. The stall settings are globals of the
 * servers, so the test sets them before start() and lifts them before it compares what the player
 * has. The outcome is a text on stderr, to be read by a person.
 */
#include <cstdio>
#include <set>
#include <sstream>

#include "app/game_global.h"
#include "core/saved.h"
#include "net/game/network_manager.h"
#include "net/messages/message_registry.h"
#include "servers/line_faults.h"
#include "servers/match/hosted_match.h"
#include "servers/stamps.h"
#include "servers/strict.h"
#include "session/disconnect.h"
#include "testing/hold_ups.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "testing/shown_popups.h"
#include "testing/whole_start.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace servers {
// Declared by hand, so the types here must stay the same as in the definitions; the compiler can't
// compare them.
extern double stallUntil, webStallUntil;
extern bool stallDrops;
extern double stallRefuses, stallSlow;
extern std::vector<std::string> stalled, heardNames;
}  // namespace servers

namespace {

// A variable that is set but empty counts as given and replaces the usual value.
std::string env(const char* name, const char* usual) {
  const char* const given = std::getenv(name);
  return given ? given : usual;
}
int number(const char* name, int usual) {
  return std::atoi(env(name, std::to_string(usual).c_str()).c_str());
}

// Commas separate test cases: KINDS=A,B+C makes one case for A and one in which B and C stall
// together.
std::vector<std::string> kinds() {
  std::vector<std::string> all;
  std::stringstream list(env("KINDS", "none"));
  for (std::string kind; std::getline(list, kind, ',');) all.push_back(kind);
  return all;
}

struct HangEvening : Playing, testing::WithParamInterface<std::string> {
  HangEvening() {
    // The test calls start() itself, after it has set up the stall; an automatic start would come
    // too early for that.
    startsAsAWhole = true, startsByItself = false;
    if (number("NEW", 0)) account = servers::AccountKind::newPlayer;
  }
  // `locked` is the current unbroken wait in seconds, `longestLock` the longest since until() or
  // stay() last cleared it, and `allLocks` the sum over the whole evening.
  double total = 0, locked = 0, longestLock = 0, allLocks = 0;
  int lost = 0;
  std::string report, toast, events;
  bool showsLoss = false;
  std::set<std::string> opened;
  WALLET_INFO last;
  const std::string only = env("ONLY", "");
  bool wants(const char* name) {
    // The added commas make whole names match: ONLY=cards,goods runs "goods" but would not run a
    // step named "good".
    return only.empty() || ("," + only + ",").find("," + std::string(name) + ",") != std::string::npos;
  }

  // True means that something was tapped, not that the tap had an effect. Matches out of reach are
  // passed over in favour of a later one.
  bool touch(const Thing& thing) {
    for (const auto& one : sight::find(thing)) {
      if (!sight::whyOutOfReach(*one).empty()) continue;
      tapAt(sight::middleOf(*one));
      return true;
    }
    return false;
  }
  void note(const std::string& what) {
    char line[60];
    std::snprintf(line, sizeof line, "@%.0f ", total);
    events += "\n      " + (line + what);
  }
  void tick() {
    pass(0.5), total += 0.5;
    // Counts only the change from hidden to shown, so a popup that stays open for many ticks is
    // one loss.
    if (connection()._showDisconnectPopup && !showsLoss)
      ++lost, note("LOST " + sight::allTexts().substr(0, 150));
    showsLoss = connection()._showDisconnectPopup;
    // A lock is a moment when the player can do nothing. Matches, the login and the time without a
    // scene are left out.
    const bool isLocked = scene() != SCENE_GAME && scene() != SCENE_NONE && scene() != SCENE_LOGIN &&
                          (!sight::takesTouches() || !whatHoldsUp().empty());
    if (isLocked)
      locked += 0.5, allLocks += 0.5, longestLock = std::max(longestLock, locked);
    else
      locked = 0;
    std::string now;
    if (isPopupShown(PopupType::TOAST))
      for (const auto& popup : shownPopups())
        if (popup->name().find("TOAST") != std::string::npos ||
            popup->name().find("oast") != std::string::npos)
          for (const auto& label : sight::labels())
            if (label->object().path().find(popup->path()) == 0) now += sight::textOf(*label) + " ";
    // Names are compared with those of the last tick, so a popup is noted when it appears. Toasts
    // are handled above, by their text.
    std::set<std::string> open;
    for (const auto& popup : shownPopups()) open.insert(popup->name());
    for (const auto& one : open)
      if (!opened.contains(one) && one.find("WAIT") == one.npos && one.find("TOAST") == one.npos) {
        std::string says;
        for (const auto& popup : shownPopups())
          if (popup->name() == one && one.find("COMMON_POPUP") == 0)
            for (const auto& label : sight::labels())
              if (label->object().path().find(popup->path()) == 0) says += sight::textOf(*label) + " ";
        // Keeps the note on one line of the report.
        std::erase(says, '\n');
        note("OPENS " + one + " in " + std::to_string(scene()) + " " + says.substr(0, 100));
      }
    opened = open;
    // A toast that stays is noted once; the same words count again after a tick without them.
    if (now != toast && !now.empty()) note("TOAST " + now);
    toast = now;
    // Before the login there may be no account, and so no player whose wallet could be read.
    if (servers().accounts().empty()) return;
    const WALLET_INFO& w = player().wallet;
    // Notes the difference: 500 and then 450 gives "PAID cash -50". A balance that was 0 is
    // skipped, so the first filling of the wallet isn't taken for a payment.
    const auto diff = [&](const char* name, int64_t a, int64_t b) {
      if (a != b && a != 0) note(std::string("PAID ") + name + " " + std::to_string(b - a));
    };
    diff("cash", last.cash_value, w.cash_value),
        diff("powder", last.mystic_powder_value, w.mystic_powder_value);
    diff("gold", last.gold_value, w.gold_value);
    last = w;
  }
  bool isBefore() {
    return showsLoss || scene() == SCENE_LOGIN || scene() == SCENE_NONE || scene() == SCENE_CHARCREATE;
  }
  bool isFree() { return sight::takesTouches() && whatHoldsUp().empty() && !isBefore(); }
  // Asks `reached` before each half second, so a goal that is already met costs no time. While the
  // player is logged out, the login buttons are pressed instead of `act`, and this time counts
  // towards the limit too. The report gets " mail=12/3" for 12 seconds with a longest lock of 3;
  // "!!" before the name marks a step that ran out of time.
  bool until(
      const std::string& name, const std::function<bool()>& reached, double limit,
      const std::function<void()>& act = [] {}) {
    const double from = total;
    longestLock = locked = 0;
    while (!reached() && total - from < limit) {
      if (isBefore())
        touch({"OK"}) || touch({"btn_ok"}) || touch({"Download"}) || touch({"Play"});
      else
        act();
      tick();
    }
    char line[200];
    std::snprintf(line, sizeof line, " %s%s=%.0f/%.0f", reached() ? "" : "!!", name.c_str(), total - from,
                  longestLock);
    report += line;
    if (!reached()) {
      std::string open;
      for (const auto& popup : shownPopups()) open += popup->name() + " ";
      // Keeps what was on the screen at the time, as later steps go on regardless.
      note("STUCK " + name + " scene " + std::to_string(scene()) + " popups " + open +
           (sight::takesTouches() ? "" : " no touches ") + whatHoldsUp() + " " +
           sight::allTexts().substr(0, 300));
    }
    return reached();
  }
  bool isHome() { return scene() == SCENE_LOBBY && popups() == 0 && isFree(); }
  void home(const std::string& name) {
    until(
        "<" + name, [&] { return isHome(); }, 90,
        [&] {
          // Closes popups before it leaves a scene, and waits while the screen takes no touches.
          if (!sight::takesTouches()) return;
          if (popups() > 0) {
            if (!touch({"Tap to close"})) back();
          } else if (scene() != SCENE_LOBBY)
            back();
        });
    // If the community button can still be found, the menu is taken to be open. Another tap folds
    // it, so that the next step starts from the plain lobby.
    if (sight::find({"btn_community"}).size() && touch({"btn_menu"})) tick(), tick();
  }
  using Acts = std::vector<std::vector<const char*>>;  // each: the first that can be touched
  // Each act gets six tries, half a second apart, and is then given up. After the acts the clock
  // for locks starts anew: two seconds pass in any case, then up to 100 more until the player is
  // free. A lock of more than 3 seconds is added to the report.
  void stay(const Acts& acts) {
    for (const auto& act : acts) {
      for (int tries = 0; tries < 6; ++tries) {
        bool done = false;
        for (const char* one : act)
          if ((done = touch({one}))) break;
        tick();
        if (done) break;
      }
    }
    longestLock = locked = 0;
    for (int i = 0; i < 4; ++i) tick();
    for (int i = 0; i < 200 && !isFree(); ++i) tick();
    if (longestLock > 3) report += "(then " + std::to_string(int(longestLock)) + ")";
  }
  // `way` is tried from its end: with btn_menu, btn_community the first try finds no community
  // button and opens the menu, and a later one presses the button inside. Only the first of every
  // three calls taps, which leaves 1.5 seconds for the popup to open. A toast doesn't count as the
  // popup.
  void popup(const char* name, std::vector<const char*> way, const Acts& acts = {}) {
    if (!wants(name)) return;
    int waits = 0;
    until(
        name, [&] { return popups() > 0 && isFree() && !isPopupShown(PopupType::TOAST); }, 60,
        [&] {
          if (scene() == SCENE_LOBBY && popups() == 0 && ++waits % 3 == 1)
            for (size_t i = way.size(); i-- > 0;)
              if (touch({way[i]})) break;
        });
    stay(acts), home(name);
  }
  // Changes the scene directly, without looking for a button, and asks again whenever the player
  // is back in the lobby.
  void place(const char* name, int32_t to, const Acts& acts = {}) {
    if (!wants(name)) return;
    until(
        name, [&] { return scene() == to && isFree(); }, 60,
        [&] {
          if (isHome()) global().ChangeScene(to);
        });
    stay(acts), home(name);
  }
  void match(const char* name, const char* kind) {
    if (!wants(name)) return;
    until(
        name, [&] { return scene() == SCENE_GAME && servers::HostedMatch::of(player()); }, 120,
        [&] {
          if (touch({"btn_start"})) return;
          if (scene() == SCENE_CHANNEL && popups() == 0)
            touch({kind});
          else if (popups() > 0 && isFree() && !isPopupShown(PopupType::COMMON_MATCH))
            back();
          else if (scene() == SCENE_LOBBY)
            touch({"btn_game_start"});
        });
    // The search may have run out of time, so the match is looked up again before it is used.
    if (const auto match = servers::HostedMatch::of(player())) {
      match->setAutoPlay(player(), true);
      // Lets 50 seconds of turns play by themselves. `from` is copied when the lambda is made, so
      // it stays at the start of this step.
      until("turns", [&, from = total] { return total > from + 50; }, 70);
      note("turns shown: scene " + std::to_string(scene()));
      until(
          "won", [&] { return match->IsOver(); }, 40,
          [&] {
            // The others give up so that the player wins. The match may end with one of them,
            // hence the question before each.
            for (const auto& seat : match->seats())
              if (seat.id != player().id && !match->IsOver()) match->GiveUp(seat.id);
          });
    }
    until(
        "after", [&] { return scene() == SCENE_LOBBY || scene() == SCENE_CHANNEL; }, 90,
        [&] { touch({"btn_lobby"}) || touch({"Tap to close"}) || touch({"btn_ok"}) || touch({"touch"}); });
    home(name);
  }
};

TEST_P(HangEvening, Goes) {
  allowFlaw("");
  const double begins = number("AFTER", 0);
  servers::stallDrops = true, servers::stalled = {GetParam()}, servers::stallSlow = number("SLOW", 0);
  std::string list = GetParam();
  if (list.find('+') != list.npos) {
    servers::stalled.clear();
    std::stringstream s(list);
    for (std::string one; std::getline(s, one, '+');) servers::stalled.push_back(one);
  }
  // With AFTER above 0 the login runs undisturbed and the stall begins in the lobby; otherwise it
  // is there from the start.
  servers::stallUntil = begins > 0 ? 0 : 1e9;
  servers::heardNames.clear();
  if (number("DAILY", 0)) servers().state<servers::DailyLife>().isOn = true;
  for (const char* guide : {"DiceEquip", "DiceEnchant", "DiceHole", "DiceSell", "Shop"})
    Saved<std::string>(guide).set(guide);
  start();
  until("login", [&] { return scene() == SCENE_LOBBY; }, 150, [] {});
  home("lobby");
  if (begins > 0) servers::stallUntil = 1e9;
  for (int round = 0; round < number("ROUNDS", 1); ++round) {
    // Each round buys another slot: slot_0, then slot_1.
    const std::string slot = "slot_" + std::to_string(round) + "/btn_buy";
    place("shop", SCENE_SHOP, {{"btn_purchase"}, {"btn_ok"}});
    if (number("RETRY", 0))
      for (int i = 0; i < 3; ++i) place("shop", SCENE_SHOP, {{"btn_purchase"}, {"btn_ok"}});
    popup("mail", {"btn_message"}, {{"btn_reward"}, {"btn_ok"}});
    popup("missions", {"btn_mission"}, {{"btn_nomal_mission"}, {"Claim"}, {"btn_ok"}});
    match("ranked", "btn_03");
    place("dice", SCENE_DICE, {{"btn_equip", "Equip", "Use"}});
    place("characters", SCENE_CHARACTER, {{"btn_equip", "Equip"}});
    place("cards", SCENE_SKILL);
    place("goods", SCENE_GOODS);
    // Opened by code from the lobby, as popup() can only follow buttons.
    if (wants("powder")) {
      until(
          "powder", [&] { return isPopupShown(PopupType::POWDER_MALL) && isFree(); }, 60,
          [&] {
            if (isHome()) PopupManager::ShowPopupEx({.popupType = PopupType::POWDER_MALL});
          });
      stay({{slot.c_str()}, {"btn_ok"}}), home("powder");
      if (number("RETRY", 0)) {
        until(
            "powder", [&] { return isPopupShown(PopupType::POWDER_MALL) && isFree(); }, 60,
            [&] {
              if (isHome()) PopupManager::ShowPopupEx({.popupType = PopupType::POWDER_MALL});
            });
        stay({{slot.c_str()}, {"btn_ok"}}), home("powder");
      }
    }
    place("guild", SCENE_GUILD_AGIT, {{"btn_guild_attendance_attend"}, {"OK"}});
    popup("friends", {"btn_menu", "btn_community"}, {{"btn_allsend"}, {"tab2"}, {"tab3"}, {"tab1"}});
    popup("ranking", {"btn_ranking"});
    popup("events", {"btn_today_guide"});
    popup("attendance", {"btn_menu", "menu/btn_attendance"}, {{"btn_Normal_Stamp"}});
    // Chat is recognised by its close button, so popup(), which waits for a popup, doesn't fit.
    if (wants("chat")) {
      until(
          "chat",
          [&] { return !sight::find({"btn_close"}).empty() || !sight::find({"btn_chat_close"}).empty(); }, 30,
          [&] { touch({"btn_chat"}); });
      stay({{"btn_close", "btn_chat_close"}}), home("chat");
    }
    place("games", SCENE_MINIGAME);
    place("expedition", SCENE_EXPEDITION);
    place("story", SCENE_STORYMODE);
    place("trial", SCENE_CHALLENGE);
    popup("worldrun", {"btn_menu", "btn_worldrun"});
    popup("playbox", {"btn_menu", "btn_play_box"});
    popup("jackpot", {"btn_menu", "btn_luckypot"});
  }
  note("HANG ENDS");
  // The stall ends and the game gets time to catch up, REST seconds of two ticks each. What still
  // differs afterwards was lost and not merely late.
  servers::stallUntil = 0;
  for (int i = 0; i < 2 * number("REST", 50); ++i) tick();
  home("rested");
  for (int i = 0; i < 10; ++i) tick();
  const auto all = differencesFrom(player());
  for (size_t i = 0; i < std::min<size_t>(all.size(), 6); ++i) note("DIFFERS " + all[i]);
  std::fprintf(stderr, "EVENING %s lost %d total %.0f locked %.0f:%s%s\n", GetParam().c_str(), lost, total,
               allLocks, report.c_str(), events.c_str());
  // Lists the names that the servers heard, which helps in choosing KINDS.
  if (number("ALL", 0))
    for (const auto& name : servers::heardNames) std::fprintf(stderr, "HEARD %s\n", name.c_str());
}
INSTANTIATE_TEST_SUITE_P(All, HangEvening, testing::ValuesIn(kinds()));

}  // namespace
