/*
 * Keeps icons, frames and neighbouring widgets in step with labels, tables and other content whose
 * size changes. Some components hang handlers on a label's postFill or dimensionsChanged or on a
 * table's repositioned, some measure again in update() or lateUpdate(), and MoveByLabel places its
 * object once in started(). A component that resizes the label it listens to has to recognise its
 * own change, or it would answer itself. The depth helpers at the end act when their methods are
 * called.
 */
#include "ui/parts/label_layout.h"

#include "core/object_trees.h"
#include "engine/random.h"
#include "engine/world.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/texture.h"

using namespace engine;
using namespace widget;

namespace {

// Turns an object's appearing and disappearing into an event, so that a component on another
// object can react. GUILabelIconAttacherActive puts one on its target.
struct ActivityWatch : Component {
  Handlers<bool> changed;
  void enabled() override { changed(true); }
  void disabled() override { changed(false); }
};

const ComponentClass<GUILabelIconAttacher> attacher{"GUILabelIconAttacher"};
const ComponentClass<GUILabelIconAttacherActive> attacherActive{"GUILabelIconAttacherActive"};
const ComponentClass<GUIWidgetAlignmentHelper> alignment{"GUIWidgetAlignmentHelper"};
const ComponentClass<GUIWidgetResizer> resizer{"GUIWidgetResizer"};
const ComponentClass<GUIWidgetResizerFromLabel> labelResizer{"GUIWidgetResizerFromLabel"};
const ComponentClass<UILabelIconPusher> pusher{"UILabelIconPusher"};
const ComponentClass<UILabelUpdatePositionByTargetLastStringPosition> follower{
    "UILabelUpdatePositionByTargetLastStringPosition"};
const ComponentClass<UILabelLoopCursorBlink> cursor{"UILabelLoopCursorBlink"};
const ComponentClass<UIWhenRepositionChildPositionUpdate> lineUp{"UIWhenRepositionChildPositionUpdate"};
const ComponentClass<WidgetBoundsHelper> boundsHelper{"WidgetBoundsHelper"};
const ComponentClass<MoveByLabel> moveByLabel{"MoveByLabel"};
const ComponentClass<UIWidgetDepthHelper> depthHelper{"UIWidgetDepthHelper"};
const ComponentClass<AddDepthHelper> addDepthHelper{"AddDepthHelper"};
const ComponentClass<UIUpdatePanelDepth> panelDepth{"UIUpdatePanelDepth"};
const ComponentClass<UITexturePreventSpriteImport> importError{"UITexturePreventSpriteImport"};

void padAround(Widget& frame, Vec2 content, Vec2 padding, Vec2 least) {
  // The padding loses its fraction before it is added, and the least size wins over a smaller sum:
  // content 80 with padding 20.7 makes 100, but 120 if that is the least.
  frame.setSize(int(std::max(least.x, content.x + std::trunc(padding.x))),
                int(std::max(least.y, content.y + std::trunc(padding.y))));
}

void setX(Object& object, float x) { object.setPosition({x, object.position().y, object.position().z}); }

}  // namespace

void LabelIconAttacherInfo::Apply(const Label& label) const {
  if (!_uiWidget) return;
  const Rect box = label.rect();
  Vec2 place = box.center();
  switch (_algin) {
    case ALIGN::LEFT:
      place.x = box.x;
      break;
    case ALIGN::RIGHT:
      place.x = box.right();
      break;
    case ALIGN::TOP:
      place.y = box.top();
      break;
    case ALIGN::BOTTOM:
      place.y = box.y;
      break;
  }
  Object& icon = _uiWidget->object();
  // The sum is in the space of the label's parent, so the icon has to share that parent. A label
  // at x 100 whose box ends at 50 puts a RIGHT icon with padding 8 at 158. The icon keeps its own
  // z.
  icon.setPosition({Vec2(label.object().position()) + place + _padding, icon.position().z});
}

void GUILabelIconAttacher::fields(FieldVisitor& f) {
  f("_startOnce", _startOnce);
  f("_labelIconAttacherInfo", _labelIconAttacherInfo);
}

void GUILabelIconAttacher::created() {
  const Ref<Label> label = object().get<Label>();
  if (!label) return;
  label->postFill.add([this](Widget&) { Apply(); }, this);
  label->dimensionsChanged.add([this](Widget&) { Apply(); }, this);
  Apply();
}

void GUILabelIconAttacher::Apply() {
  const Ref<Label> label = object().get<Label>();
  if (_startOnce || !label) return;
  for (const LabelIconAttacherInfo& info : _labelIconAttacherInfo) info.Apply(*label);
}

void GUILabelIconAttacherActive::fields(FieldVisitor& f) {
  f("SelfGO", SelfGO);
  f("TargetGO", TargetGO);
  f("firstPaddingX", firstPaddingX);
  f("secondPaddingX", secondPaddingX);
}

void GUILabelIconAttacherActive::started() {
  if (!TargetGO) return;
  const auto follow = [this](bool shown) {
    const Ref<GUILabelIconAttacher> attacher = object().get<GUILabelIconAttacher>();
    if (!attacher) return;
    for (LabelIconAttacherInfo& info : attacher->GetInfo()) {
      // The entry to change is found by its widget's object, and the search ends at the first
      // match. Its padding is overwritten, not added to, so switching back and forth does not add
      // up.
      if (!info._uiWidget || &info._uiWidget->object() != SelfGO.get()) continue;
      info._padding.x = shown ? secondPaddingX : firstPaddingX;
      return attacher->Apply();
    }
  };
  TargetGO->getOrAdd<ActivityWatch>().changed.add(follow, this);
}

void GUIWidgetAlignmentHelper::fields(FieldVisitor& f) {
  f("_TargetIs", targetIs_);
  f("_Target", target_);
  f("_Padding", padding_);
}

void GUIWidgetAlignmentHelper::created() {
  if (!target_) return;
  target_->postFill.set([this](Widget&) { Refresh(); }, this);
  target_->dimensionsChanged.set([this](Widget&) { Refresh(); }, this);
}

void GUIWidgetAlignmentHelper::Refresh() {
  if (!target_) return;
  const bool leftOfIt = targetIs_ == PIVOT::RIGHT, rightPivot = target_->pivot() == Pivot::right;
  // A pivot on the near edge needs no extra distance, one on the far edge the whole width. For a
  // target at 100, 60 wide, with padding 5 and this object to its right, a left pivot gives 165, a
  // center one 135 and a right one 105. Pivots other than center and right count as left.
  int toEdge = 0;  // from the target's place to the edge on this side
  if (target_->pivot() == Pivot::center)
    toEdge = target_->width() / 2;
  else if (leftOfIt == rightPivot)
    toEdge = target_->width();
  const float distance = padding_ + toEdge;
  const Vec3 target = target_->object().position();
  object().setPosition({target.x + (leftOfIt ? -distance : distance), object().position().y, target.z});
}

void GUIWidgetResizer::fields(FieldVisitor& f) {
  f("_goTarget", _goTarget);
  f("_padding", _padding);
  f("_minRange", _minRange);
  f("_enable", _enable);
  f("_update", _update);
  f("IsFitBoxCollider", IsFitBoxCollider);
}

Vec2 GUIWidgetResizer::WidgetSize() const {
  const Ref<Widget> own = object().get<Widget>();
  return own ? Vec2{float(own->width()), float(own->height())} : Vec2{};
}

void GUIWidgetResizer::lateUpdate() {
  // The exchange stands first so that a pending request is used up even when _update is on. It is
  // also used up when the target or the widget is absent.
  if (!std::exchange(refresh_, false) && !_update) return;
  const Ref<Widget> own = object().get<Widget>();
  if (!_goTarget || !own) return;
  const Vec3 size = bounds(*_goTarget).size();
  constexpr float rounding = 0.01f;  // 99.9999 is 100
  padAround(*own, {size.x + rounding, size.y + rounding}, _padding, _minRange);
  // This follows padAround() because WidgetSize() reads the size that was just set.
  if (const Ref<Collider> collider = object().get<Collider>(); collider && IsFitBoxCollider)
    collider->size = WidgetSize();
}

void GUIWidgetResizerFromLabel::fields(FieldVisitor& f) {
  f("_target", _target);
  f("_padding", _padding);
  f("_minRange", _minRange);
  f("_maxWidth", _maxWidth);
}

void GUIWidgetResizerFromLabel::created() {
  const Ref<Label> label = object().get<Label>();
  if (!_target || !label) return;
  label->postFill.set(
      [this, label](Widget&) {
        // The change came from this component itself.
        if (laidOut_ == std::pair(label->text(), label->style())) return;
        // The label may still be held at _maxWidth from the text before. Letting it size itself
        // again first allows a short text to shrink both the label and the frame.
        label->setOverflow(Overflow::resizeFreely);
        Refresh();
        // Noted after Refresh(), so that the pair describes the label as this component left it. A
        // fill with the same text and style is then passed over.
        laidOut_ = {label->text(), label->style()};
      },
      this);
}

void GUIWidgetResizerFromLabel::Refresh() {
  const Ref<Label> label = object().get<Label>();
  if (!_target || !label) return;
  if (label->width() > _maxWidth) {
    // The mode changes before the width is set, since a label that resizes freely picks its own
    // width. At the fixed width the text wraps and the height grows, and the frame below takes its
    // size from the result.
    label->setOverflow(Overflow::resizeHeight);
    label->setWidth(_maxWidth);
  }
  padAround(*_target, {float(label->width()), float(label->height())}, _padding, _minRange);
}

void UILabelIconPusher::fields(FieldVisitor& f) {
  f("_icons", _icons);
  f("_label", _label);
  f("_pivotEdge", _pivotEdge);
  f("_offset", _offset);
}

void UILabelIconPusher::started() {
  if (_icons.empty() || !_label) return;
  // The handler keeps its own copy of the icon list, so later changes to _icons do not reach it,
  // while _label is read anew at each call.
  const auto push = [this, icons = _icons](Widget&) {
    for (const Ref<Widget>& icon : icons)
      if (icon && _label) UpdateIconPosition(icon->object());
  };
  _label->postFill.add(push, this);
  push(*_label);
}

void UILabelIconPusher::UpdateIconPosition(Object& icon) const {
  const Bounds text = worldBounds(_label->object()), own = worldBounds(icon);
  // Overlap is how far the icon reaches across the text's edge, in world units, and way points out
  // of the text. With Edge::Right, text ending at 0.5 and an icon beginning at 0.4 give 0.1 to the
  // right.
  float overlap = 0;
  Vec3 way;
  switch (_pivotEdge) {
    case Edge::Left:
      overlap = own.max.x - text.min.x;
      way = {-1, 0};
      break;
    case Edge::Right:
      overlap = text.max.x - own.min.x;
      way = {1, 0};
      break;
    case Edge::Top:
      overlap = text.max.y - own.min.y;
      way = {0, 1};
      break;
    case Edge::Bottom:
      overlap = own.max.y - text.min.y;
      way = {0, -1};
      break;
  }
  // Rounding to thousandths turns a remainder such as 0.0004 into 0, so tiny errors do not nudge
  // the icon at each fill. A result of 0 or less leaves it in place: icons are pushed outwards but
  // not pulled back when the text gets shorter.
  overlap = std::nearbyint((overlap + icon.toWorld().direction({_offset, 0}).x) * 1000) / 1000;
  if (overlap > 0) icon.setPosition(icon.position() + icon.toWorld().inverse().direction(way * overlap));
}

void UILabelUpdatePositionByTargetLastStringPosition::fields(FieldVisitor& f) {
  f("_parentLabel", _parentLabel);
  f("_label", _label);
  f("offset", offset);
}

void UILabelUpdatePositionByTargetLastStringPosition::update() {
  if (!_parentLabel || !_label) return;
  _label->object().setPosition(_parentLabel->endOfText() + offset);
  // The final size is the one the parent label ended up with, so the two texts still match when
  // the parent had to shrink its own.
  _label->setFontSize(_parentLabel->finalFontSize());
}

// A random start lets cursors that appear together blink out of step.
void UILabelLoopCursorBlink::enabled() { timer_ = random::range(0.f, 1.f); }

void UILabelLoopCursorBlink::update() {
  const Ref<Label> label = object().get<Label>();
  if (!label) return;
  timer_ += World::current().time.frame;
  if (timer_ < _duration) return;
  timer_ = 0;
  const std::string text = label->text();
  const size_t last = text.rfind(_blinkString);
  // The text itself holds the state: without the cursor it is appended, otherwise everything from
  // its last occurrence on is cut. With "_" as cursor, "abc" becomes "abc_" and then "abc" again,
  // so the cursor string must not be part of the text proper.
  label->setText(last == text.npos ? text + _blinkString : text.substr(0, last));
}

void UIWhenRepositionChildPositionUpdate::fields(FieldVisitor& f) {
  f("IsUpdateLocalPositionX", IsUpdateLocalPositionX);
  f("LocalPositionX", LocalPositionX);
}

// Before the table starts, which is when it places its rows for the first time.
void UIWhenRepositionChildPositionUpdate::created() {
  const Ref<Table> table = object().get<Table>();
  if (!table) return;
  table->repositioned.set(
      [this, table] {
        const auto rows = table->children();
        if (rows.empty() || !IsUpdateLocalPositionX) return;
        // The table has just set the rows' places; setX() replaces x and keeps the y and z it
        // chose.
        for (const Ref<Object>& row : rows) setX(*row, LocalPositionX);
        setX(object(), LocalPositionX);
      },
      this);
}

void WidgetBoundsHelper::UpdateBounds(const Object& t) {
  _relativeBounds = bounds(t);
  Width = int(std::nearbyint(_relativeBounds.size().x));
  Height = int(std::nearbyint(_relativeBounds.size().y));
}

void MoveByLabel::fields(FieldVisitor& f) {
  f("_moveType", _moveType);
  f("_baseWidth", _baseWidth);
  f("_baseHight", _baseHight);
  f("_baseLabel", _baseLabel);
}

void MoveByLabel::started() {
  // Labels of equal width leave the first one chosen. The widest label also supplies the height,
  // even if another one is taller.
  Ref<Label> widest;
  for (const Ref<Label>& label : _baseLabel)
    if (label && (!widest || label->width() > widest->width())) widest = label;
  if (!widest) return;
  const auto giveWay = [](float& own, float label, int growth) {
    // A label that grows around its middle gains half on either side, so the object moves away by
    // half. With _baseWidth 100, a label 140 wide at x 0 moves an object from 80 to 100, or from
    // -80 to -100. A label that is no larger than the base, or at the same coordinate, moves
    // nothing.
    if (growth > 0 && own != label) own += (own < label ? -0.5f : 0.5f) * growth;
  };
  Vec3 place = object().position();
  const Vec3 label = widest->object().position();
  if (_moveType != MOVE_TYPE::HEIGHT) giveWay(place.x, label.x, widest->width() - _baseWidth);
  if (_moveType != MOVE_TYPE::WIDTH) giveWay(place.y, label.y, widest->height() - _baseHight);
  object().setPosition(place);
}

void UIWidgetDepthHelper::Initialize() {
  if (!std::exchange(initialized_, true)) SetDepth(_depth);
}

void UIWidgetDepthHelper::SetWidget() {
  if (!_widget) _widget = object().get<Widget>();
}

int UIWidgetDepthHelper::Depth() {
  SetWidget();
  return _widget ? _widget->depth() : 0;
}

void UIWidgetDepthHelper::SetDepth(int depth) {
  // Without a widget the depth is not even stored, so SetWidget() or Depth() has to find one
  // before Initialize(), whose single attempt would otherwise pass without effect.
  if (!_widget) return;
  _depth = depth;
  _widget->setDepth(depth);
}

void AddDepthHelper::Apply() {
  if (_addDepthValue < 1) return;
  // The value is added to what the children have, so a second call with 5 raises them by 10 in
  // all.
  for (size_t i = 0; i < object().childCount(); ++i) addDepth(object().child(i), _addDepthValue);
}

// Refresh() does nothing until this has found a panel. The member has the same name as the type,
// hence the widget:: in front of the type.
void UIUpdatePanelDepth::Initialize() { Panel = object().get<widget::Panel>(); }

void UIUpdatePanelDepth::Refresh() {
  if (Panel) Panel->setDepth(_depth);
}

void UITexturePreventSpriteImport::Set(const Object& goParent, const Widget& texParent) {
  logError("Sprite Import Error:" + util::GetRootedPath(&goParent));
  // An existing texture on this object is reused, so repeated calls do not stack up warnings. One
  // depth above the parent texture, the warning is drawn over it.
  auto& warning = object().getOrAdd<widget::Texture>();
  warning.setPath("Sprite/sprite_import_error");
  warning.setSize(texParent.width(), texParent.height());
  warning.setDepth(texParent.depth() + 1);
}
