// Asks whether the player really wants to leave the running match.
#pragma once

#include "match/popups/popup_base.h"
#include "widgets/label.h"

class popup_exit : public popup_base {
 private:
  void OnShow() override;
  void OnClosed(bool bOk) override;

  Bound<widget::Label> _question{this, "text_question"};
  Bound<engine::Object> _shield{this, "btn_lp", mayBeMissing};
};
