// Explains a screen step by step, over the screen itself; each tap shows the next step. It stands in the
// screen's template:
//
//   <include path="guide" file="frames/guide"/>
//   <include path="guide/step_{1..2}" file="frames/guide_tip"/>
//   <component class="GuideCtrl">
//     <content is="DiceEquip" target="guide" steps="guide/step_1|guide/step_2,guide/frame"/>
//   </component>
//
//   guide->Init([this] { return EContent::DiceEquip; }, object(), btn_guide.get());
//   guide->Show();  // whenever the screen's state changes; each content comes by itself only once
#pragma once

#include "data/records/rows_guide.h"
#include "ui/back_button.h"

class GuideCtrl : public engine::Component {
 public:
  enum class EGuide { None, GachaCharacter, GachaSkill, GachaGoods, GuildCreate, GuildAgit };

  struct Content {
    engine::Ref<engine::Object> targetGo;  // the overlay, with a child "bg"; none: the guide's own object
    std::string name;                      // of its EContent
    std::vector<std::string> stepList;     // the paths shown together, below the guide, with commas between
    size_t index = 0;                      // the next step in `stepList`

    bool CanShow() const;  // by itself: not seen by this account yet, and not switched off by the table
    void fields(engine::FieldVisitor& f) {
      f("target", targetGo);
      f("is", name);
      f("steps", stepList);
    }
  };

  EGuide eGuide = EGuide::None;  // the shortcut for which this guide opens
  std::vector<Content> _contentList;

  // `fitting` tells which EContent fits the screen's state.
  void Init(std::function<int32_t()> fitting, engine::Object& screen, engine::Object* guideButton);
  void Show(bool force = false);
  void Next();
  static void ShowGuide(int32_t directMove);  // a UIDefine::DIRECT_MOVE_TYPE has led to its screen

  void update() override;
  void fields(engine::FieldVisitor& f) override {
    f("eGuide", eGuide);
    f("content", _contentList);
  }

 private:
  void showStep(std::string_view paths, bool shown) const;
  void hideSteps();
  void end();

  std::function<int32_t()> func_;
  Content* curContent_ = nullptr;
  BackButtonController::Item backKey_;
};
constexpr const char* valueNames(GuideCtrl::EGuide) {
  return "None GachaCharacter GachaSkill GachaGoods GuildCreate GuildAgit";
}
