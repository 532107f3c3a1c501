#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"

namespace {

using AdvertCharacter = ScriptedMatch;

TEST_F(AdvertCharacter, KeepingThePlainOneIsAskedTwice) {
  constexpr const char* popup = "INGAME_TUTORIAL_AD";
  begin("room seats=2");
  ASSERT_TRUE(ingame_popup_manager::of(main()).Show(INGAME_POPUP_TYPE::TUTORIAL_ADPOPUP));
  pass(0.5);
  picture("advert_character");
  tap(popup, "btn_ok");
  tap(popup, "CONFIRM_POPUP/btn_cancel");
  pass(0.5);
  EXPECT_TRUE(shown(popup));
  EXPECT_FALSE(shown(popup, "CONFIRM_POPUP"));
  tap(popup, "btn_ok");
  picture("advert_character_asked_again");
  tap(popup, "CONFIRM_POPUP/btn_ok");
  pass(0.5);
  EXPECT_FALSE(shown(popup));
  EXPECT_FALSE(ingame_popup_manager::of(main()).IsPopupOpen());
}

}  // namespace
