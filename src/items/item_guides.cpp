// The guides to equipment and dice.
#include "ui/guide_popup.h"
#include "ui/template_class.h"
#include "widgets/listener.h"

namespace {

using engine::Object;

struct POPUP_goods_popup_decom_guide : POPUP_GuideBase {};
const Popup<POPUP_goods_popup_decom_guide> decomposition{"POPUP_goods_popup_decom_guide"};

struct POPUP_goods_popup_imprint_guide : POPUP_GuideBase {};
const Popup<POPUP_goods_popup_imprint_guide> imprint{"POPUP_goods_popup_imprint_guide"};

struct POPUP_dice_popup_transcend_guide : POPUP_GuideBase {};
const Popup<POPUP_dice_popup_transcend_guide> transcend{"POPUP_dice_popup_transcend_guide"};

// A guide for players who come back after a long time. It is left only by tapping through both pages.
class POPUP_popup_comeback_user_change_equip_guide : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    backButtonEvent_ = BackButtonController::Keep(*this, [] {});  // the back key does nothing
    showPage(0);
    widget::Listener::of(*covers_[0]).click.set([this](Object&) { showPage(1); }, this);
    widget::Listener::of(*covers_[1]).click.set([this](Object&) { Close(); }, this);
  }

 private:
  void showPage(size_t shown) {
    for (size_t page = 0; page < pages_.size(); ++page) pages_[page]->setActive(page == shown);
  }
  BoundList<Object> pages_{this, "guide_{01..02}"}, covers_{this, "guide_{01..02}/pivot/blackcover"};
};
const Popup<POPUP_popup_comeback_user_change_equip_guide> comeback{
    "POPUP_popup_comeback_user_change_equip_guide"};

}  // namespace
