#include "ui/parts/drag_items.h"

#include "engine/world.h"
#include "widgets/collider.h"
#include "widgets/grid.h"
#include "widgets/spring.h"
#include "widgets/tweens.h"

using namespace engine;
using namespace widget;

namespace {
const ComponentClass<GUIRuvDragDropItem> item{"GUIRuvDragDropItem"};
const ComponentClass<DragEventReceiver> swipe{"DragEventReceiver"};
const ComponentClass<UIDragScrollViewEx> nested{"UIDragScrollViewEx"};
const ComponentClass<UIInScrollViewOnClick> intoView{"UIInScrollViewOnClick"};
}  // namespace

void GUIRuvDragDropItem::fields(FieldVisitor& f) {
  DragDropItem::fields(f);
  f("_type", type_);
  f("_slotIndex", slotIndex_);
  f("_UsePressToDrag", UsePressToDrag);
  f("_DeltaWeightX", DeltaWeightX);
}

void GUIRuvDragDropItem::Initialize(Type type, int slotIndex) {
  type_ = type;
  slotIndex_ = slotIndex;
  originItem_ = this;
  object().getOrAdd<Widget>();
  cloneOnDrag = true;
  restriction = Restriction::pressAndHold;
  holdDelay = 0.3f;
}

void GUIRuvDragDropItem::onPress(bool down) {
  if (!interactable || Events::get().touch()->isOtherButton()) return;
  dragStarted_ = Events::get().forceDrag = false;
  const bool was = pressed_;
  DragDropItem::onPress(down);
  if (!UsePressToDrag || (was && pressed_)) return;
  stop("forceDrag");
  if (pressed_) start(forceDrag(), "forceDrag");
}

Routine GUIRuvDragDropItem::forceDrag() {
  co_await realSeconds(holdDelay);
  co_await endOfFrame();
  if (pressed_ && !dragStarted_) dragStarted_ = Events::get().forceDrag = true;
}

void GUIRuvDragDropItem::onDragStart() {
  if (!originItem_ && !cloneOnDrag) return;  // rows that were not set up for dragging only show their item
  if (!interactable || !isEnabled() || touch_ != Events::get().touch()) return;
  dragStarted_ = true;
  const bool passes = restriction == Restriction::horizontal
                          ? std::abs(touch_->total.x * DeltaWeightX) >= std::abs(touch_->total.y)
                          : allowed();
  if (passes) startDragging();
}

void GUIRuvDragDropItem::onClone(Object& original) {
  InitComponent();
  originItem_ = original.get<GUIRuvDragDropItem>();
  DragDropItem::onClone(original);
  if (const Ref<Object> root = DragDropRoot::find()) object().setLayer(root->layer(), true);
  if (const auto tween = object().get<TweenPosition>()) tween->setEnabled(false);
  if (const auto spring = object().get<PositionSpring>()) spring->setEnabled(false);
  isMoving_ = true;
}

void GUIRuvDragDropItem::onRelease(Ref<Object> surface) {
  if (!isMoving_) return DragDropItem::onRelease(surface);  // no copy: the item itself was dragged
  if (!originItem_) return vanish();                        // its list was rebuilt meanwhile
  const Ref<GUIRuvDragDropItem> target = surface ? surface->get<GUIRuvDragDropItem>() : nullptr;
  if (target == originItem_) return ProcessOnDragDropRelease(target.get());
  if (!target || std::ranges::count(originItem_->lstDropPossibleType_, target->type_) == 0)
    return ProcessOnDragDropRelease(nullptr);
  const Ref<GUIRuvDragDropItem> self(this);
  guarded("a drop", [&] { ProcessOnDragDropRelease(target.get()); });
  if (self) vanish();
}

void GUIRuvDragDropItem::ProcessOnDragDropRelease(GUIRuvDragDropItem* target) {
  if (originItem_ && (!target || target == OriginItem()))
    MoveSpring(object().worldPosition(), originItem_->object().worldPosition());
}

void GUIRuvDragDropItem::MoveSpring(Vec3 from, Vec3 to) {
  if (const Ref<Object> root = DragDropRoot::find()) object().setParent(root.get());
  object().setWorldPosition(from);
  object().getOrAdd<PositionSpring>().inWorld = true;
  PositionSpring::begin(object(), to, 20);
  if (!object().activeInHierarchy()) return vanish();
  restart(watchSpring(), "watchSpring");
}

Routine GUIRuvDragDropItem::watchSpring() {
  const Ref<PositionSpring> spring = object().get<PositionSpring>();
  while (spring->isEnabled() && (object().worldPosition() - spring->target).length() >= 0.002f)
    co_await nextFrame();
  const Ref<GUIRuvDragDropItem> origin = originItem_;
  vanish();
  if (origin) origin->OnFinishMoveSpring();
}

void GUIRuvDragDropItem::vanish() {
  isMoving_ = false;
  object().destroy();
}

void GUIRuvDragDropItem::disabled() {
  DragDropItem::disabled();
  if (isMoving_) vanish();
}

void DragEventReceiver::update() {
  const auto touches = Input::get().touches();
  if (touches.size() != 1) isDragging_ = false;  // a second finger ends the swipe
  if (touches.size() != 1 || touches[0].phase == TouchPhase::began) return;
  const Touch touch = touches[0];
  if (touch.phase == TouchPhase::moved || touch.phase == TouchPhase::stationary) {
    if (!std::exchange(isDragging_, true)) dragStartPos_ = touch.position;
    return;
  }
  const auto tell = _cbDrag;  // it may close the popup
  if (!std::exchange(isDragging_, false) || !tell) return;
  const Vec2 way = touch.position - dragStartPos_;
  const bool across = std::abs(way.x) / Screen::width() >= _triggerCondition;
  const bool upright = std::abs(way.y) / Screen::height() >= _triggerCondition;
  if (across) tell(way.x < 0 ? DIRECTION::TOLEFT : DIRECTION::TORIGHT);
  if (upright) tell(way.y < 0 ? DIRECTION::TODOWN : DIRECTION::TOUP);
}

void UIDragScrollViewEx::fields(FieldVisitor& f) {
  f("_canChangeDirDuringPressed", _canChangeDirDuringPressed);
  f("_draggablePanel", draggablePanel_);
  f("_scrollViewHorizantal", _scrollViewHorizantal);
  f("_scrollViewVertical", _scrollViewVertical);
}

Ref<ScrollView> UIDragScrollViewEx::scrollView() const {
  if (dir_ == DIR::NONE) return {};
  return dir_ == DIR::HORIZONTAL ? _scrollViewHorizantal : _scrollViewVertical;
}

void UIDragScrollViewEx::enabled() {
  if (!_scrollViewHorizantal) _scrollViewHorizantal = std::exchange(draggablePanel_, {});
  if (started_ && (autoFind_ || !knownHorizontal_)) findViews();
}

void UIDragScrollViewEx::started() {
  started_ = true;
  findViews();
}

void UIDragScrollViewEx::disabled() {
  // A view that is still held would wait for a release that never comes.
  if (!std::exchange(holding_, false)) return;
  for (const auto& view : {_scrollViewHorizantal, _scrollViewVertical})
    if (view) view->press(false);
}

void UIDragScrollViewEx::takeNearestViews() {
  knownHorizontal_ = _scrollViewHorizantal = object().inParents<ScrollView>();
  const Ref<Object> above = knownHorizontal_ ? knownHorizontal_->object().parent() : nullptr;
  _scrollViewVertical = above ? above->inParents<ScrollView>() : nullptr;
}

void UIDragScrollViewEx::findViews() {
  const Ref<ScrollView> found = object().inParents<ScrollView>();
  if (!_scrollViewHorizantal || (autoFind_ && found != _scrollViewHorizantal)) takeNearestViews();
  if (found == _scrollViewHorizantal) autoFind_ = true;
  knownHorizontal_ = _scrollViewHorizantal;
}

void UIDragScrollViewEx::onPress(bool down) {
  if (autoFind_ && knownHorizontal_ != _scrollViewHorizantal) {
    knownHorizontal_ = _scrollViewHorizantal;
    autoFind_ = false;
  }
  if (_scrollViewHorizantal && _scrollViewVertical && activeAndEnabled()) {
    holding_ = down;
    _scrollViewHorizantal->press(down);
    _scrollViewVertical->press(down);
    if (!down && dir_ == DIR::HORIZONTAL && autoFind_) takeNearestViews();
  }
  dir_ = DIR::NONE;
}

void UIDragScrollViewEx::decide(Vec2 movement) {
  dir_ = std::abs(movement.x) > std::abs(movement.y) ? DIR::HORIZONTAL : DIR::VERTICAL;
}

void UIDragScrollViewEx::onDrag(Vec2 pixels) {
  if (dir_ == DIR::NONE || _canChangeDirDuringPressed) decide(pixels);
  if (const auto view = scrollView()) view->drag(pixels);
}

void UIDragScrollViewEx::onPan(Vec2 steps) {
  if (dir_ == DIR::NONE) decide(steps);
  if (const auto view = scrollView()) view->pan(steps);
}

void UIDragScrollViewEx::onScroll(float steps) {
  if (_scrollViewHorizantal) _scrollViewHorizantal->wheel(steps);
}

void UIInScrollViewOnClick::onClick() {
  const Ref<Panel> panel = object().inParents<Panel>();
  if (!panel || panel->clipping() == Clipping::none) return;
  Object& list = panel->object();
  const Ref<ScrollView> view = list.get<ScrollView>();
  if (!view || view->moves(false)) return;
  const float z = -list.toWorld().inverse().point(object().worldPosition()).z;
  const float y = object().position().y, offset = panel->clipOffset().y, height = panel->clipSize().y;
  const float atTop = list.position().y + offset + std::abs(y);
  if (y > offset) PanelSpring::begin(list, {list.position().x, atTop, z}, strength);
  if (y - sizeY < offset - height)
    PanelSpring::begin(list, {list.position().x, atTop - (height - sizeY), z}, strength);
}
