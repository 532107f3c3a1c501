/*
 * Walks through the game's screens by touch, takes a picture whenever enough on the screen is new,
 * and remembers for each place what it has touched. lookAround enters a chapter from the lobby and
 * hands over to explore, which touches one thing after another through touchNext and comes back
 * through returnTo. A popup opened on the way is explored in the same manner by exploreBehind, so
 * the walk is recursive. All of it draws on one budget of touches. What was touched is remembered
 * across the entries of a chapter, so a walk that was led away goes on instead of starting over.
 */
#include "testing/evening.h"

#include "app/game_global.h"
#include "match/core/tournament_exit.h"
#include "servers/match/hosted_match.h"
#include "testing/shown_popups.h"
#include "ui/popup_manager.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/scroll_view.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

using engine::Object;
using engine::Ref;

namespace {

// Buttons and popups that end the visit, or switch the game to another language.
constexpr const char* endsOfTheVisit[] = {
    "btn_logout",          "btn_account_break",      "btn_account_connect", "option_language/Button",
    "COMMON_POPUP_ENDING", "COMMON_POPUP_ENDING_AD", "POPUP_WITHDRAW"};

// Screens that many others can open. Each has a chapter of its own.
constexpr const char* ownChapters[] = {
    "COMMON_POPUP_USER_INFO", "COMMON_POPUP_OPTION",  "COMMON_POPUP_DECORATE",  "SHOP_POPUP_WALLET_MALL",
    "COMMON_POPUP_MAILBOX",   "COMMON_POPUP_MISSION", "COMMON_POPUP_COMMUNITY", "COMMON_POPUP_ITEM_GET_INFO"};

// Each run of digits becomes one #, so "row_12/item3" and "row_7/item10" both give "row_#/item#"
// and count as the same thing.
std::string withoutNumbers(std::string path) {
  std::string plain;
  for (const char c : path)
    if (std::isdigit(uint8_t(c)) == 0)
      plain += c;
    else if (!plain.ends_with('#'))
      plain += '#';
  return plain;
}

std::set<std::string> textsShown() {
  std::set<std::string> all;
  for (const auto& label : sight::labels()) all.insert(label->object().path() + sight::textOf(*label));
  return all;
}

// The last two names of an object's path.
std::string fileName(const std::string& path) {
  // For "a/b/c" the slashes are at 3 and 1, which leaves "b/c" and, after the loop, "b-c". With a
  // single slash further on, as in "b/c", the inner search finds nothing, npos + 1 wraps to 0, and
  // the whole path is kept.
  const size_t parentEnd = path.rfind('/');
  const size_t parentBegin = parentEnd == path.npos ? 0 : path.rfind('/', parentEnd - 1) + 1;
  std::string name = path.substr(parentBegin);
  for (char& c : name)
    if (std::isalnum(uint8_t(c)) == 0 && c != '_') c = '-';
  return name;
}

}  // namespace

Evening::Evening() {
  if (const char* given = std::getenv("PAVLEK_LANGUAGE")) language = given;
}

void Evening::TearDown() {
  for (const std::string& name : classes_.missing()) std::printf("unseen: %s\n", name.c_str());
  Playing::TearDown();
}

// --- where the visitor stands

bool Evening::Place::isOver(const Place& lower) const {
  // Strictly over: equal places are not. The sizes are compared first because std::equal reads as
  // many names from this place as the lower one has.
  return scene == lower.scene && popups.size() > lower.popups.size() &&
         std::equal(lower.popups.begin(), lower.popups.end(), popups.begin());
}

Evening::Place Evening::here() const {
  Place place{scene(), {}};
  for (const Ref<Object>& popup : shownPopups()) place.popups.push_back(popup->name());
  return place;
}

void Evening::leaveMatch() {
  if (const auto match = servers::HostedMatch::of(player())) match->GiveUp(player().id);
  constexpr int longest = 90;  // seconds
  for (int seconds = 0; seconds < longest && scene() == SCENE_GAME; ++seconds) {
    if (canTap("btn_ok")) tap("btn_ok");
    watch(1);
  }
  if (scene() != SCENE_GAME) return;
  NetworkProcess::Send_CO_LEAVE_ROOM();  // it is only watched
  waitUntil([this] { return scene() != SCENE_GAME; });
}

// Goes in whole seconds, so a fraction is rounded up: 2.5 takes three rounds.
void Evening::watch(double seconds) {
  for (; seconds > 0; --seconds) {
    pass(1);
    look("at_play");
  }
}

// Popups are cleared before the change of scene and again after it, since the lobby may open some
// of its own.
void Evening::closeAll() {
  if (scene() == SCENE_GAME) leaveMatch();
  for (int tries = 0; tries < 3 && popups() > 0; ++tries) back();
  PopupManager::CloseAllPopup();
  frame();
  if (scene() != SCENE_LOBBY) go(SCENE_LOBBY);
  for (int tries = 0; tries < 8 && popups() > 0; ++tries) back();
  PopupManager::CloseAllPopup();
  pass(0.5);
}

// Goes back step by step and gives up early where that cannot help: in a match, or when a popup of
// the place itself has been closed. A change of scene restores only a place without popups.
bool Evening::returnTo(const Place& place) {
  constexpr int mostSteps = 12;
  for (int step = 0; step < mostSteps; ++step) {
    const Place now = here();
    if (now == place) return true;
    if (now.scene == SCENE_GAME) return false;
    if (place.isOver(now)) return false;
    if (now.scene != place.scene && now.popups.empty()) {
      if (!place.popups.empty()) return false;
      global().ChangeScene(place.scene);
      pass(1.5);
    } else if (step % 3 == 2) {
      tapAt({640, 30});  // skips what plays until somebody taps
    } else {
      back();
    }
  }
  return here() == place;
}

// --- looking

void Evening::look(const std::string& after) {
  classes_.note(world());
  if (!noteWhatIsNew(after)) return;
  // In the chapter "mail", touching "list/btn_x" gives "mail.list-btn_x", and the next picture of
  // that name is "mail.list-btn_x.2".
  const std::string first = chapter + '.' + fileName(after);
  std::string name = first;
  for (int copy = 2; !names_.insert(name).second; ++copy) name = first + '.' + std::to_string(copy);
  picture(name);
}

// True for a new place, and when enough of its parts are new. On a tab, new texts are enough.
bool Evening::noteWhatIsNew(const std::string& after) {
  constexpr size_t enoughParts = 5, enoughTexts = 3;
  const Place place = here();
  const bool isNew =
      places_.insert(place.popups.empty() ? std::to_string(place.scene) : place.popups.back()).second;
  size_t fresh = 0;
  for (const Ref<Object>& root : world().roots())
    for (const auto& widget : root->allInChildren<widget::Widget>())
      if (widget->visible()) fresh += widgets_.insert(withoutNumbers(widget->object().path())).second;
  std::set<std::string> now = textsShown();
  const auto has = [&after](std::string_view part) { return after.find(part) != after.npos; };
  const bool isTab = has("tab") || has("Tab") || (eachRow && has("_LIST"));
  size_t changed = 0;
  if (isTab) changed = std::ranges::count_if(now, [&](const auto& one) { return !texts_.contains(one); });
  // Replaced and not added to, so texts are compared with the last look only, while widgets_ and
  // places_ keep growing.
  texts_ = std::move(now);
  return isNew || fresh >= enoughParts || changed >= enoughTexts;
}

// --- touching

std::string Evening::keyOf(const Object& object) const {
  // Outside a list a thing is its path. In a list, rows that differ only in their numbers share
  // one key, so touching one settles them all; with eachRow the label's text tells apart even rows
  // of the same path.
  const bool isInList = object.inParents<widget::ScrollView>().alive() && !object.get<widget::ScrollView>();
  if (!isInList) return object.path();
  if (!eachRow) return withoutNumbers(object.path());
  const Ref<widget::Label> label = object.inChildren<widget::Label>();
  return object.path() + (label ? sight::textOf(*label) : "");
}

// A popup that was already there on the first entry is the chapter's own subject, so it is
// explored all the same.
bool Evening::hasOwnChapter(const std::string& popup) const {
  return !std::ranges::count(first_.popups, popup) && std::ranges::count(ownChapters, popup) != 0;
}

bool Evening::isForUs(const std::string& path) const {
  const auto isPartOf = [&](std::string_view part) { return path.find(part) != path.npos; };
  if (isPartOf("COMMON_HUD") && first_.scene != SCENE_LOBBY) return false;
  return std::ranges::none_of(endsOfTheVisit, isPartOf);
}

// visits_ and touches_ are reset for each chapter but kept across its entries, so every entry goes
// on with what is still untouched. first_ stays that of the first entry.
void Evening::lookAround(const std::function<void()>& enter) {
  touches_ = 0;
  visits_.clear();
  constexpr int mostEntries = 12;
  for (int entries = 0; entries < mostEntries && touches_ < mostTouches; ++entries) {
    closeAll();
    enter();
    pass(1);
    if (entries == 0) {
      first_ = here();
      look("first");
    }
    if (explore(here())) break;
  }
  closeAll();
}

// Also true when the budget of touches is used up, which ends the loop in lookAround as well.
bool Evening::explore(const Place& place) {
  // The reference stays valid while deeper calls add places, because a std::map does not move its
  // elements.
  Visit& visit = visits_[place];
  while (touches_ < mostTouches && touchNext(place, visit))
    if (!returnTo(place)) return false;
  return true;
}

void Evening::use(Object& object) {
  ++touches_;
  std::printf("touched: %s\n", object.path().c_str());
  const engine::Vec2 at = sight::middleOf(object);
  swipe(at, at, 0);
  follow(Where::current());
  pass(0.3);
}

Ref<Object> Evening::inReach(const std::string& key) const {
  for (const Ref<Object>& one : sight::reachable())
    if (keyOf(*one) == key) return one;
  return nullptr;
}

// An explanation is one thing to touch, again and again. True when its end has led elsewhere.
bool Evening::turnPages(const Place& place, Visit& visit) {
  // touchNext makes the first touch, and the pages after it are turned here. That applies only
  // while at most three things are in reach and the last of them has been touched without leading
  // away. The way out is recorded so that a later visit does not take it again.
  constexpr size_t partsOfAnExplanation = 3;
  constexpr int mostPages = 12;
  for (int page = 0; page < mostPages; ++page) {
    const sight::Objects all = sight::reachable();
    const std::string key = all.empty() ? "" : keyOf(*all.back());
    if (all.size() > partsOfAnExplanation || !visit.touched.contains(key) || visit.waysOut.contains(key))
      return false;
    use(*all.back());
    look("page");
    if (here() == place) continue;
    visit.waysOut.insert(key);
    return true;
  }
  return false;
}

std::vector<Evening::Aim> Evening::untouchedInReach(const Visit& visit) const {
  std::vector<Aim> untouched;
  for (const Ref<Object>& one : sight::reachable()) {
    if (one->get<widget::TextInput>() ||
        !(one->get<widget::Button>() || one->get<widget::Toggle>() || one->get<widget::Listener>()))
      continue;
    const std::string key = keyOf(*one);
    if (isForUs(key) && !visit.touched.contains(key)) untouched.push_back({key, one});
  }
  return untouched;
}

// Something that was in reach once and is not now: touches what has brought it. None when nothing is left,
// and no object when that touch has led elsewhere.
std::optional<Evening::Aim> Evening::bringBack(const Place& place, Visit& visit) {
  // If tab_a has shown btn_x and tab_b has hidden it, behind maps btn_x to tab_a: tab_a is touched
  // once more, and btn_x is returned for touchNext to use. A key is marked as touched before its
  // opener is looked up, so each hidden thing gets one try, found or not.
  for (const std::string& key : visit.known) {
    if (!visit.touched.insert(key).second) continue;
    const auto opener = visit.behind.find(key);
    const Ref<Object> brings = opener == visit.behind.end() ? nullptr : inReach(opener->second);
    if (!brings) continue;
    use(*brings);
    return Aim{key, here() == place ? inReach(key) : nullptr};
  }
  return {};
}

// Touches something for the first time, and looks at what that opens. False when nothing is left.
bool Evening::touchNext(const Place& place, Visit& visit) {
  if (turnPages(place, visit)) return true;
  const std::vector<Aim> untouched = untouchedInReach(visit);
  // Noted before the touch, which may hide some of them; bringBack goes through this set later.
  for (const Aim& one : untouched) visit.known.insert(one.key);
  Aim next;
  if (!untouched.empty()) {
    // Things that close something come last.
    const auto staysOpen = [](const Aim& one) { return one.key.find("close") == one.key.npos; };
    const auto choice = std::ranges::find_if(untouched, staysOpen);
    next = choice == untouched.end() ? untouched.front() : *choice;
  } else {
    const std::optional<Aim> hidden = bringBack(place, visit);
    if (!hidden) return false;
    if (!hidden->object) return true;
    next = *hidden;
  }
  // Marked before the touch, so that it is not repeated after a new entry if it leads out of the
  // chapter.
  visit.touched.insert(next.key);
  use(*next.object);
  const Place there = here();
  look(next.key);
  if (there == place) {
    // What is in reach now and was not known before counts as brought by this touch. emplace keeps
    // the first opener if there are several.
    for (const Ref<Object>& one : sight::reachable())
      if (const std::string key = keyOf(*one); !visit.touched.contains(key) && !visit.known.contains(key))
        visit.behind.emplace(key, next.key);
    return true;
  }
  visit.waysOut.insert(next.key);
  // From a place with popup A, both A with B above it and C alone are explored from here. A closed
  // popup, a bare screen or another scene is not.
  const bool isPartOfPlace = there.scene == place.scene && !place.isOver(there) && !there.popups.empty();
  if (isPartOfPlace && !hasOwnChapter(there.popups.back())) exploreBehind(next.key, place, there);
  return true;
}

// Explores where a touch has led, and comes back for the rest as long as something leads away from there.
void Evening::exploreBehind(const std::string& key, const Place& place, const Place& there) {
  // When explore was led away, the same thing is touched again to get back in, and visits_ still
  // knows what was done there.
  constexpr int mostVisits = 8;
  for (int visits = 0; visits < mostVisits; ++visits) {
    if (explore(there) || !returnTo(place)) return;
    const Ref<Object> again = inReach(key);
    if (!again) return;
    use(*again);
    if (here() != there) return;
  }
}
