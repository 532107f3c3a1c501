// Does what is open keep up with the clock? Each place is opened shortly before the midnight at which a week and a month
// end, and stays open. Then it is closed and opened anew, and must look the same.
#include <regex>

#include "servers/duelist_pass.h"
#include "testing/tour.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

namespace {

// What the player has chosen stays, though who comes anew finds something else chosen.
const std::regex meant(
    "COMMON_POPUP_MISSION_LIST/"          // the missions of the chosen day
    "|GUILD_POPUP_MISSION/"               // the tabs are those of the day on which it was opened
    "|GUILD_AGIT_UI_ROOT/AnchorRight/");  // open or closed

Sight minus(Sight one, const Sight& other) {
  std::erase_if(one, [&](const std::string& line) { return other.contains(line); });
  return one;
}

struct Midnight : Tour, testing::WithParamInterface<Place> {};

TEST_P(Midnight, ChangesWhatIsOpen) {
  constexpr int64_t firstOfJune = 1780272000;  // 2026, a Monday
  servers().clock.set(firstOfJune - 40);
  player().state<servers::SeasonPass>().info.level = 0;  // each day the lobby would ask about its rewards
  start();
  pass(3);
  closeAll();
  const Place& place = GetParam();
  visit(place, 5);  // the first visit has guides
  Sight old = visit(place, 70), anew = visit(place, 10);
  for (Sight* seen : {&old, &anew})
    std::erase_if(*seen, [](const auto& line) { return std::regex_search(line, meant); });
  if (old.empty()) anew.clear();  // what has ended closes by itself
  if (old != anew) {
    // Now nothing happens, so what differs only needs its time.
    const Sight later = visit(place, 60), again = visit(place, 10);
    const Sight needTime = minus(later, again), needNone = minus(again, later);
    old = minus(old, needTime);
    anew = minus(anew, needNone);
  }
  const Sights before{{place.name, old}}, after{{place.name, anew}};
  EXPECT_EQ(missing("- ", after, before) + missing("+ ", before, after), "")
      << "\"-\" shows only who opens it anew, \"+\" only who had it open";
  takeErrors();  // some popups lack an argument
}

std::vector<Place> placesAndPopups() {
  std::vector<Place> all = places();
  if (std::getenv("PAVLEK_ALL") == nullptr) return all;
  for (int32_t type = 0; type < PopupType::MAX; ++type)
    if (const char* const path = popupTemplate(type).path)
      all.push_back({path, [type] { PopupManager::ShowPopupEx({.popupType = PopupType::Type(type)}); }});
  return all;
}
INSTANTIATE_TEST_SUITE_P(At, Midnight, testing::ValuesIn(placesAndPopups()), [](const auto& one) {
  return asTestName(one.param.name + '_' + std::to_string(one.index));
});

}  // namespace
