// A page of explanation whose pictures and texts are all in its template (base "frames/guide_window"):
//
//   struct POPUP_trial_guide : POPUP_GuideBase {};
//   const Popup<POPUP_trial_guide> registered{"POPUP_trial_guide"};
#pragma once

#include "ui/popup_base.h"

class POPUP_GuideBase : public POPUP_Base {
 public:
  void OnInitialized() override;  // "btn_close", the back key and a tap beside it close it
  virtual void OnButton_btn_close() { Close(); }

 private:
  Bound<engine::Object> close_{this, "btn_close"};
};
