// The button on the player's own panel by which their pet speaks one of its three languages.
#pragma once

#include "engine/component.h"
#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"

class MatchStage;
class Player;
class ingame_main;

class UIMessagePet : public engine::Component {
 public:
  void Init(MatchStage& stage, const Player& player);
  void UpdateStamina();
  bool IsUseLang() const;           // one was, and the server has not allowed the next yet
  void Refresh() { EmptyClick(); }  // closes the panel, and tells the others
  void Cancel();                    // closes it without telling anybody
  bool closeByKey();

 private:
  const ingame_main& main() const;
  void OnButton_btn_lang();
  void EmptyClick();
  void ShowAlert(std::string_view alertStringKey);
  void Show();
  void SelectSlot(int32_t slot);
  void UsePetSkill();
  void leave();  // with the pet, whose owner is bankrupt

  engine::Ref<MatchStage> stage_;
  engine::Ref<const Player> myPlayer_;
  engine::Ref<engine::Object> emptyObject_;
  int32_t selectSlotIdx_ = -1;
  engine::RoutineHandle hiding_;  // of the notice

  Bound<engine::Object> button_{this, "btn_lang"};
  Bound<widget::ProgressBar> stamina_{this, "gauge_stamina/gauge_bar"};
  Bound<widget::Label> lblStamina_{this, "gauge_stamina/gauge_bar/value"};
  Bound<engine::Object> alert_{this, "alert"};
  Bound<widget::Label> alertText_{this, "alert/desc"};

  Bound<engine::Object> use_{this, "use"};
  struct Slot {
    Slot(engine::Component* owner, const std::string& path)
        : place(owner, path),
          lang(owner, path + "/lang"),
          empty(owner, path + "/icon_plus"),
          select(owner, path + "/select") {}
    Bound<engine::Object> place, lang, empty, select;
  };
  Slot slots_[3]{{this, "use/slots/support"}, {this, "use/slots/defence"}, {this, "use/slots/attack"}};
  Bound<engine::Object> goNone_{this, "use/inducing_desc"};
  Bound<engine::Object> goLangInfo_{this, "use/lang_info"};
  Bound<widget::Label> lblTitle_{this, "use/lang_info/title"};
  Bound<widget::Label> lblDesc_{this, "use/lang_info/desc"};
  Bound<engine::Object> useButton_{this, "use/btn_use"};
  Bound<engine::Object> goUseBtnDim_{this, "use/btn_use/Dim"};
};
