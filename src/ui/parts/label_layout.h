// Components that keep things beside and around labels while their texts change.
#pragma once

#include "widgets/label.h"
#include "widgets/measure.h"

struct LabelIconAttacherInfo {
  enum class ALIGN { LEFT, RIGHT, TOP, BOTTOM };
  engine::Ref<widget::Widget> _uiWidget;
  ALIGN _algin = ALIGN::LEFT;
  engine::Vec2 _padding;

  void Apply(const widget::Label& label) const;
  void fields(engine::FieldVisitor& f) {
    f("_uiWidget", _uiWidget);
    f("_algin", _algin);
    f("_padding", _padding);
  }
};
constexpr const char* valueNames(LabelIconAttacherInfo::ALIGN) { return "LEFT RIGHT TOP BOTTOM"; }

// On a label: its sibling icons stay at its edges.
struct GUILabelIconAttacher : engine::Component {
  bool _startOnce = false;  // the icons stay where the template has them
  std::vector<LabelIconAttacherInfo> _labelIconAttacherInfo;

  std::vector<LabelIconAttacherInfo>& GetInfo() { return _labelIconAttacherInfo; }
  void Apply();
  void created() override;
  void fields(engine::FieldVisitor& f) override;
};

// Beside an attacher: the icon `SelfGO` makes room while `TargetGO` is shown.
struct GUILabelIconAttacherActive : engine::Component {
  engine::Ref<engine::Object> SelfGO, TargetGO;
  float firstPaddingX = 11.5f, secondPaddingX = 60;

  void started() override;
  void fields(engine::FieldVisitor& f) override;
};

// Stays beside a sibling widget. Takes the place of all other handlers of that widget's `postFill` and
// `dimensionsChanged`.
struct GUIWidgetAlignmentHelper : engine::Component {
  enum class PIVOT { LEFT, RIGHT };

  void Refresh();
  void created() override;
  void enabled() override { Refresh(); }
  void fields(engine::FieldVisitor& f) override;

 private:
  PIVOT targetIs_ = PIVOT::LEFT;
  engine::Ref<widget::Widget> target_;
  float padding_ = 0;
};
constexpr const char* valueNames(GUIWidgetAlignmentHelper::PIVOT) { return "LEFT RIGHT"; }

// On a background: as large as the widgets below a target.
struct GUIWidgetResizer : engine::Component {
  engine::Ref<engine::Object> _goTarget;
  engine::Vec2 _padding{20, 20}, _minRange;
  bool _enable = true;   // fits itself whenever it is enabled
  bool _update = false;  // fits itself in every frame
  bool IsFitBoxCollider = false;

  void Refresh() { refresh_ = true; }  // at the end of this frame
  engine::Vec2 WidgetSize() const;
  void enabled() override { refresh_ |= _enable; }
  void lateUpdate() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  bool refresh_ = false;
};

// On a label, which grows up to a width and then downwards: a widget grows with it. Takes the place of all other
// handlers of the label's `postFill`.
struct GUIWidgetResizerFromLabel : engine::Component {
  engine::Ref<widget::Widget> _target;
  engine::Vec2 _padding{20, 20}, _minRange;
  int _maxWidth = 1000;

  void Refresh();
  void created() override;
  void enabled() override { Refresh(); }
  void fields(engine::FieldVisitor& f) override;

 private:
  std::optional<std::pair<std::string, widget::TextStyle>> laidOut_;
};

// Icons that a growing label pushes away. They do not come back when it shrinks.
struct UILabelIconPusher : engine::Component {
  enum class Edge { Left, Right, Top, Bottom };
  std::vector<engine::Ref<widget::Widget>> _icons;
  engine::Ref<widget::Label> _label;
  Edge _pivotEdge = Edge::Left;
  float _offset = 0;

  void started() override;
  void fields(engine::FieldVisitor& f) override;

 private:
  void UpdateIconPosition(engine::Object& icon) const;
};
constexpr const char* valueNames(UILabelIconPusher::Edge) { return "Left Right Top Bottom"; }

// A child label stands behind the last letter of its parent.
struct UILabelUpdatePositionByTargetLastStringPosition : engine::Component {
  engine::Ref<widget::Label> _parentLabel, _label;
  engine::Vec2 offset;

  void update() override;
  void fields(engine::FieldVisitor& f) override;
};

struct UILabelLoopCursorBlink : engine::Component {
  std::string _blinkString = "l";
  float _duration = 0.5f;

  void enabled() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override {
    f("_blinkString", _blinkString);
    f("_duration", _duration);
  }

 private:
  float timer_ = 0;
};

// Stands on a table, and keeps the table and its rows at the same x. Takes the place of all other handlers of
// the table's `repositioned`.
struct UIWhenRepositionChildPositionUpdate : engine::Component {
  bool IsUpdateLocalPositionX = false;
  float LocalPositionX = 0;

  void created() override;
  void fields(engine::FieldVisitor& f) override;
};

struct WidgetBoundsHelper : engine::Component {
  int Width = 0, Height = 0;
  widget::Bounds _relativeBounds;
  void UpdateBounds(const engine::Object& t);
};

// Moves once away from the widest of its labels, by half of what that has grown beyond `_baseWidth` and
// `_baseHight`.
struct MoveByLabel : engine::Component {
  enum class MOVE_TYPE { BOTH, WIDTH, HEIGHT };
  MOVE_TYPE _moveType = MOVE_TYPE::BOTH;
  int _baseWidth = 100, _baseHight = 20;
  std::vector<engine::Ref<widget::Label>> _baseLabel;

  void started() override;
  void fields(engine::FieldVisitor& f) override;
};
constexpr const char* valueNames(MoveByLabel::MOVE_TYPE) { return "BOTH WIDTH HEIGHT"; }

struct UIWidgetDepthHelper : engine::Component {
  engine::Ref<widget::Widget> _widget;
  int _depth = 0;

  void Initialize();  // once
  void SetWidget();   // takes the own object's widget, unless one is set
  int Depth();
  void SetDepth(int depth);
  void created() override { Initialize(); }
  void fields(engine::FieldVisitor& f) override {
    f("_widget", _widget);
    f("_depth", _depth);
  }

 private:
  bool initialized_ = false;
};

struct AddDepthHelper : engine::Component {
  int _addDepthValue = 0;
  void Apply();  // raises every widget below its object
  void fields(engine::FieldVisitor& f) override { f("_addDepthValue", _addDepthValue); }
};

struct UIUpdatePanelDepth : engine::Component {
  int _depth = 0;
  engine::Ref<widget::Panel> Panel;

  void Initialize();
  void Refresh();
  void fields(engine::FieldVisitor& f) override { f("_depth", _depth); }
};

// Lays a warning over a picture that could not be read.
struct UITexturePreventSpriteImport : engine::Component {
  void Set(const engine::Object& goParent, const widget::Widget& texParent);
  void disabled() override { object().destroy(); }
};
