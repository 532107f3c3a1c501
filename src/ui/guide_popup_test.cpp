#include "ui/guide_popup.h"

#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct GuidePopups : Playing {};

TEST_F(GuidePopups, OpenAndClose) {
  for (const int32_t guide : {PopupType::GOODS_DECOMPOSITION_GUIDE, PopupType::GOODS_POPUP_IMPRINT_GUIDE,
                              PopupType::DICE_POPUP_TRANSCEND_GUIDE}) {
    open(guide);
    picture("guide_" + std::to_string(guide));
    tap("btn_close");
    EXPECT_EQ(popups(), 0);
  }
  open(PopupType::COMEBACK_USER_CHANGE_EQUIP_GUIDE), back();
  picture("guide_comeback");
  tap("guide_01/pivot/blackcover");
  EXPECT_EQ(popups(), 1);
  tap("guide_02/pivot/blackcover");
  EXPECT_EQ(popups(), 0);
}

}  // namespace
