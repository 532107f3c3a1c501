#include "core/saved.h"
#include "platform/front/tessly_controller.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

using Terms = Playing;

// A desktop has no screen for the terms, so its platform answers with a failure.
TEST_F(Terms, ThatWereNotAgreedToAreRememberedSoAndThePopupGoes) {
  const Saved<bool> agreed{StoredSettingKeys::SET_EULA};
  agreed.set(true);
  open(PopupType::WRAP);
  waitUntil([&] { return popups() == 0; });
  EXPECT_FALSE(agreed);
  EXPECT_FALSE(TesslyController::instance().isAllowedEULA);
}

}  // namespace
