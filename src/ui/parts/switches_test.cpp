/*
 * Checks the region switch on a live and on a review version server.
 */
#include "ui/parts/switches.h"

#include "ui/test_ui.h"

using engine::Object;

namespace {

struct Switches : UiTest {};

TEST_F(Switches, ARegionSwitchAlsoShowsWhatWasHiddenButNotInAReview) {
  for (const bool isReview : {false, true}) {
    game()._versionServerType = isReview ? VERSION_SERVER_TYPE::REVIEW : VERSION_SERVER_TYPE::LIVE;
    Object &global = Object::create("global"), &china = Object::create("china");
    global.setActive(false);
    auto& region = global.add<ChinaOnOff>();
    region._type = ChinaOnOff::TYPE::GLOBAL_ON;
    region.fieldsChanged();
    china.add<ChinaOnOff>();
    pass(0.2);
    EXPECT_EQ(global.active(), !isReview);
    // Left at its default, CHINA_ON, this one is hidden in both rounds, as the test's build is not
    // Chinese.
    EXPECT_FALSE(china.active());
  }
}

}  // namespace
