#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct ItemGuides : Playing {};

TEST_F(ItemGuides, WhoComesBackSeesBothPages) {
  open(PopupType::COMEBACK_USER_CHANGE_EQUIP_GUIDE), back();
  picture("guide_comeback");
  EXPECT_EQ(popups(), 1);
  tap("guide_01/pivot/blackcover");
  EXPECT_EQ(popups(), 1);
  tap("guide_02/pivot/blackcover");
  EXPECT_EQ(popups(), 0);
}

}  // namespace
