/*
 * Checks the gates at the edges of their ranges, the server filter and the choice of a web page.
 * The gates read the player's records when they are enabled, so the tests write a record, switch
 * the object off and on, and then look at what is shown. The web page tests replace the plugin
 * call and count what it was asked to open.
 */
#include "ui/parts/gates.h"

#include "app/game_global.h"
#include "data/tables/data_manager.h"
#include "platform/desktop/back_end.h"
#include "testing/playing.h"

namespace {

struct Gates : Playing {};

TEST_F(Gates, LockTheirRangeAndTellWhereItEnds) {
  engine::Object& control = engine::Object::create("control");
  // The object is off while its fields are filled in, so enabled() does not run with half of them
  // set.
  control.setActive(false);
  auto& gate = control.add<ShowToastComp>();
  gate.ToastKey = "level_lock_common";
  gate._goLock = engine::Object::create("lock");
  gate._info = {CONDITION_INFO::CONDITION_TYPE::LEVEL_LIMIT, 0, 9, {}};
  for (const auto& [level, isLocked] : {std::pair{10, false}, {9, true}}) {
    global().ownRecords().OwnerInfo.exp = tables().UserLevelToExp(level);
    control.setActive(false);
    control.setActive(true);
    pass(0.1);
    EXPECT_EQ(gate._goLock->active(), isLocked);
  }
  gate.ShowToast();
  // The range begins at 0, which takes the branch that names the first open value: 9 + 1 = 10.
  waitFor("This opens at level 10.");
}

TEST_F(Gates, HidePartsByVeyAndServer) {
  engine::Object &control = engine::Object::create("control"), &target = engine::Object::create("target");
  control.setActive(false);
  auto& limit = control.add<ActiveObjectByLimit>();
  limit._target = target;
  limit._conditionInfo = {CONDITION_INFO::CONDITION_TYPE::VEY_LIMIT, 0, 0, {}};
  // One Vey below a hundred million still divides to 0, the one locked value; the next makes 1 and
  // opens.
  for (const auto& [vey, isShown] : {std::pair{99'999'999, false}, {100'000'000, true}}) {
    global().ownRecords().WalletInfo.vey_value = vey;
    control.setActive(false);
    control.setActive(true);
    pass(0.1);
    EXPECT_EQ(target.active(), isShown);
  }

  for (const bool isListed : {false, true}) {
    engine::Object& part = engine::Object::create("part");
    // Adding !isListed puts a number one too high into the list when the server is not to be found
    // there. isActive stays false by default, so a match hides the part.
    part.add<SetActiveByServerType>().serverTypeList = {int(global()._versionServerType) + !isListed};
    pass(0.1);
    EXPECT_EQ(part.active(), !isListed);
  }
}

struct Links : Playing {};

TEST_F(Links, OpenThePageOfTheLanguage) {
  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  auto& link = engine::Object::create("link").add<LinkURLComp>();
  // With just the Korean address set, the player's language has an empty one, and the tap must
  // open nothing.
  link.LinkURL_KR_AOS = "https://example.org/kr";
  link.onClick();
  pass(0.1);
  EXPECT_THAT(desktop::heard("CommonPlugin.ShowWebviewByUI"), testing::IsEmpty());
  link.LinkURL_EN_AOS = "https://example.org/en";
  link.onClick();
  pass(0.1);
  const auto opened = desktop::heard("CommonPlugin.ShowWebviewByUI");
  ASSERT_THAT(opened, testing::SizeIs(1));
  EXPECT_EQ(opened[0].text(1), "https://example.org/en");
}

}  // namespace
