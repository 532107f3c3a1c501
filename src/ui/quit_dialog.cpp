// Asked before the program ends, by the back key when there is nothing else to close.
#include "engine/world.h"
#include "ui/popup_base.h"
#include "ui/template_class.h"
#include "widgets/button.h"

namespace {

class POPUP_common_popup_ending : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_common_popup_ending::stay, "Popup_frame/btn_close");
    _btnEnd->clicked.set([] { engine::World::current().requestQuit(); });
  }

 private:
  void stay() { Close(); }

  Bound<widget::Button> _btnEnd{this, "btn_end"};
};

const Popup<POPUP_common_popup_ending> registered{"POPUP_common_popup_ending"};

}  // namespace
