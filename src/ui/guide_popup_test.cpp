#include "ui/guide_popup.h"

#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct GuidePopups : Playing {};

TEST_F(GuidePopups, CloseByTheirButton) {
  for (const PopupType::Type guide :
       {PopupType::GOODS_DECOMPOSITION_GUIDE, PopupType::GOODS_POPUP_IMPRINT_GUIDE,
        PopupType::DICE_POPUP_TRANSCEND_GUIDE}) {
    open(guide);
    picture("guide_" + std::to_string(guide));
    tap("btn_close");
    EXPECT_EQ(popups(), 0);
  }
}

}  // namespace
