#include "ui/guide_popup.h"

#include "widgets/scroll_view.h"

void POPUP_GuideBase::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_GuideBase::OnButton_btn_close);
  if (const auto pages = object().inChildren<widget::ScrollView>()) pages->resetPosition();
}
