// The terms that some countries want agreed to, and the guide to recording the screen.
#include "core/mlog.h"
#include "platform/front/tessly_controller.h"
#include "ui/kit.h"
#include "ui/texture_manager.h"

namespace {

// The platform asks; this only stands behind its screen and keeps the answer.
class POPUP_common_popup_wrap : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    SeasonalTitle::SetSeasonalTexture(*uiTexture_);
    start(askNextFrame());
  }

 private:
  engine::Routine askNextFrame() {
    co_await engine::nextFrame();
    TesslyController::ShowClickWrap([self = engine::Ref<POPUP_Base>(this)](const Tessly::Result& result) {
      wrapCallback(result);
      if (self) self->Close();
    });
  }
  static void wrapCallback(const Tessly::Result& result) {
    MLog::Log(result.Success ? "Warp(Eula) : True" : "ShowClickWrap Error = " + result.ErrorMessage);
    StoredSettingKeys::SET_EULA.set(result.Success);
    TesslyController::instance().isAllowedEULA = result.Success;
  }

  Bound<widget::Texture> uiTexture_{this, "Anchor/Background"};
};
const Popup<POPUP_common_popup_wrap> wrap{"POPUP_common_popup_wrap"};

// No popup type opens this one and the next, but their templates name them.
class POPUP_common_popup_record_guide : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    if (ios_) ios_->setActive(false);
    if (android_) android_->setActive(true);
    InitBack([this] { Close(); });
  }

 private:
  Bound<engine::Object> ios_{this, "ios", mayBeMissing}, android_{this, "aos", mayBeMissing};
};
const Popup<POPUP_common_popup_record_guide> recordGuide{"POPUP_common_popup_record_guide"};

// The template calls these when a toggle is tapped. The toggle ticks itself, so nothing is left to do.
struct POPUP_common_popup_term : POPUP_Base {
  void OnButton_Toggle_1() {}
  void OnButton_Toggle_2() {}
};
const Popup<POPUP_common_popup_term> term{
    "POPUP_common_popup_term",
    {{"OnButton_Toggle_1", &POPUP_common_popup_term::OnButton_Toggle_1},
     {"OnButton_Toggle_2", &POPUP_common_popup_term::OnButton_Toggle_2}}};

}  // namespace
