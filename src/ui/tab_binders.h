// Parts of templates that are bound by their children's names. Tabs and the dots of pages are TabButtons (tabs.h).
#pragma once

#include "data/tables/ui_define.h"
#include "ui/tabs.h"
#include "widgets/collider.h"
#include "widgets/sprite.h"

// The picture of the arrow beside a sort or a menu that unfolds.
constexpr const char* sortArrow(bool up) { return up ? "Skill_sort_up" : "Skill_sort_down"; }

// One key of a sort, with its direction.
class UIDefine::SortButton {
 public:
  void Init(engine::Object& go);
  void SetEnable(bool on) const;
  void SetArrowUp(bool up) const;

  engine::Ref<engine::Object> _Go;

 private:
  engine::Ref<engine::Object> goOn_;
  engine::Ref<widget::Sprite> spArrow_;
};

// A menu that unfolds: by age or by grade, up or down.
class UIDefine::SortButton2 {
 public:
  // `chosen` hears a SORT_STATE for as long as `owner` lives.
  void Init(engine::Object& go, std::function<void(int32_t state)> chosen, const engine::Component& owner);
  void SetActiveBtns(bool unfolded) const;
  void Set(int32_t state) const;  // marks it and folds the menu

 private:
  engine::Ref<engine::Object> goBtns_;
  std::map<int32_t, engine::Ref<engine::Object>> dicBtn_;
};

// Shows the picture of one grade of the ladder, a Define::RANK_LADDER_GROUP_GRADE.
class UIDefine::LadderGradeImage {
 public:
  void Initialize(engine::Object& go);  // shows none
  void Set(int32_t grade);
  // These change a part of the picture that is shown, by its path below it.
  void SetLabel(std::string_view path, std::string_view text) const;
  void UpdateActiveGradeSlot(std::string_view path, bool shown) const;

  engine::Ref<engine::Object> _goCurGrade, _goPrevGrade;

 private:
  std::map<int32_t, engine::Ref<engine::Object>> dicGoGrade_;
};

// On the grid of a strip of tabs: makes them as wide as their number allows.
class UITab : public engine::Component {
 public:
  struct Tab {
    int tabCount = 0, gridCellWidth = 0;
    void fields(engine::FieldVisitor& f) {
      f("tabCount", tabCount);
      f("gridCellWidth", gridCellWidth);
    }
  };
  std::vector<Tab> _tabs;
  std::vector<engine::Ref<widget::Widget>> _backgroundWidges;
  std::vector<engine::Ref<widget::Collider>> _boxColliderWidges;
  int _desiredTabCount = 3;

  void UpdateAll();  // nothing for a number that the template does not list
  void UpdateAll(int desiredTabCount) {
    _desiredTabCount = desiredTabCount;
    UpdateAll();
  }
  void fields(engine::FieldVisitor& f) override;
};
