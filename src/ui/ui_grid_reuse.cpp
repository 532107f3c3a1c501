#include "ui/ui_grid_reuse.h"

#include <climits>

#include "engine/log.h"
#include "ui/spring_val.h"
#include "widgets/collider.h"
#include "widgets/events.h"
#include "widgets/last_click.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/measure.h"
#include "widgets/spring.h"

using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

static constexpr int behindRows = -1000;

static const engine::ComponentClass<UIGridReuse> grid{"UIGridReuse"};
static const engine::ComponentClass<UIGridReuseItem> item{"UIGridReuseItem"};
static const engine::ComponentClass<UIGridReuseDummyWidgetSize> size{"UIGridReuseDummyWidgetSize"};

void UIGridReuseItem::Initialize(UIGridReuse& owner) {
  owner_ = owner;
  widget::Listener::of(object()).press.add(
      [this](Object&, bool pressed) {
        Pressed = pressed;
        if (owner_) owner_->OnItemPress(Index, pressed);
      },
      this);
}

void UIGridReuseDummyWidgetSize::fields(engine::FieldVisitor& f) {
  f("position", position);
  f("width", width);
  f("height", height);
  f("target", target);
}

void UIGridReuse::fields(engine::FieldVisitor& f) {
  f("isIgnoreSpringVal", isIgnoreSpringVal);
  f("_IgnoreClipRegion", IgnoreClipRegion);
  f("_RowTemplate", RowTemplate);
}

// --- measures

bool UIGridReuse::IsVertical() const {
  return scrollView_ && scrollView_->movement == widget::ScrollView::Movement::vertical;
}
int UIGridReuse::MaxPerLine() const {
  return grid_ && grid_->itemsPerLine > 0 ? grid_->itemsPerLine : INT_MAX;
}
float UIGridReuse::CellLength() const { return IsVertical() ? grid_->cellHeight : grid_->cellWidth; }
float UIGridReuse::ClippingLength() const {
  return (IsVertical() ? panel_->clipSize().y : panel_->clipSize().x) / Scale();
}
int UIGridReuse::MaxLineIndex() const { return std::max(0, TotalListCount - 1) / MaxPerLine(); }
int UIGridReuse::MaxLinesInClippingRange() const { return int(ClippingLength() / CellLength()) + 2; }

float UIGridReuse::CurScrollViewPos() const {
  const Vec3 position = scrollView_->object().position();
  return IsVertical() ? position.y : -position.x;
}
float UIGridReuse::OriginScrollViewPos() const {
  return IsVertical() ? originScrollViewPosXY_.y : -originScrollViewPosXY_.x;
}
float UIGridReuse::DiffPos() const { return (CurScrollViewPos() - OriginScrollViewPos()) / Scale(); }
int UIGridReuse::DiffLine() const { return int(DiffPos() / CellLength()); }

int UIGridReuse::StartIndex() const { return TotalListCount == 0 ? -1 : startLineIndex_ * MaxPerLine(); }
int UIGridReuse::EndIndex() const {
  if (TotalListCount == 0) return -1;
  return std::min<int64_t>(int64_t(MaxPerLine()) * (EndLineIndex() + 1), TotalListCount) - 1;
}
int UIGridReuse::EndLineIndex() const {
  return std::min(MaxLineIndex(), startLineIndex_ + MaxLinesInClippingRange() - 1);
}
void UIGridReuse::CalcStartLineIndex() {
  startLineIndex_ = std::max(0, std::min(DiffLine(), MaxLineIndex()));
}

Vec3 UIGridReuse::GetItemPos(int index) const {
  const int column = index % MaxPerLine(), line = index / MaxPerLine();
  return IsVertical() ? Vec3(grid_->cellWidth * column, -grid_->cellHeight * line)
                      : Vec3(grid_->cellWidth * line, -grid_->cellHeight * column);
}

// --- set-up

void UIGridReuse::Initialize(ItemActive cbItemActive, bool isDelayInstantiate) {
  cbItemActive_ = std::move(cbItemActive);
  isDelayInstantiate_ = isDelayInstantiate;
  if (!grid_) {
    grid_ = object().getOrAdd<widget::Grid>();
    grid_->repositionsAtStart = false;  // rows keep their slots
    if (grid_->itemsPerLine == 0) engine::logError("GridReuse Error. grid maxPerLine can not be 0");
  }
  if (const Ref<Object> parent = object().parent(); parent && (!scrollView_ || !panel_)) {
    scrollView_ = parent->get<widget::ScrollView>();
    panel_ = parent->get<widget::Panel>();
  }
  if (!scrollView_ || !panel_) {
    engine::logError("no scroll view with a panel above " + object().path());
    return;
  }
  dummyStart_ = PlaceDummy(dummyStart_, "dummyStart", 0, DummyStartPivot);

  // A row gives the content its size while the view's place at rest is taken.
  const Ref<Object> sample = CopyTemplate();
  if (sample) sample->setActive(true);
  scrollView_->resetPosition();
  if (sample) sample->destroyNow();
  // The origin lies one unit before the place at rest.
  originScrollViewPosXY_ = scrollView_->object().position() + (IsVertical() ? Vec3(0, -1) : Vec3(1, 0));
  originScrollViewClipOffset_ = panel_->clipOffset();
  view_ = View();
  diffLinePrev_ = -1;
  initialized_ = true;
}

void UIGridReuse::Place(Object& object, Vec3 position) const {
  const Vec3 way = object.position() - position;
  if (dot(way, way) >= 1e-10f) object.setPosition(position);
}

// An unseen widget in the first and one in the last slot give the content the whole list's extent.
Ref<Object> UIGridReuse::PlaceDummy(Ref<Object> dummy, const char* name, int index, widget::Pivot pivot) {
  const Ref<UIGridReuseDummyWidgetSize> given = object().get<UIGridReuseDummyWidgetSize>();
  if (!dummy) {
    dummy = widget::addChild(object(), name);
    widget::Widget& mark = dummy->add<widget::Widget>();
    mark.setPivot(pivot);
    if (given)
      mark.setSize(int(given->width), int(given->height));
    else
      mark.setSize(int(grid_->cellWidth), int(grid_->cellHeight));
  }
  const Vec3 place = GetItemPos(index) + (given ? Vec3(given->position) : Vec3());
  if (given && index == 0 && dummy->position() != place)
    grid_->repositioned.set(
        [dummy, place] {
          if (dummy) dummy->setPosition(place);
        },
        this);
  Place(*dummy, place);
  return dummy;
}

void UIGridReuse::PlaceDummyEnd() {
  if (TotalListCount > 1)
    dummyEnd_ = PlaceDummy(dummyEnd_, "dummyEnd", TotalListCount - 1, DummyEndPivot);
  else if (dummyEnd_)
    dummyEnd_->destroyNow();
  PlaceGround();
}

// A drag that begins between two rows scrolls as well. It lies beside the grid, whose children are all slots.
void UIGridReuse::PlaceGround() {
  Object& view = scrollView_->object();
  if (!ground_) {
    Object& ground = widget::addChild(view, "ground");
    ground_ = ground.add<widget::Widget>();
    ground_->setDepth(behindRows);
    ground_->setColliderFollows(true);
    ground.add<widget::Collider>();
  }
  widget::Bounds extent = widget::bounds(*dummyStart_, &view);
  if (dummyEnd_) {
    const widget::Bounds last = widget::bounds(*dummyEnd_, &view);
    extent.add(last.min);
    extent.add(last.max);
  }
  const int lastOfLine = std::clamp(TotalListCount, 1, MaxPerLine()) - 1;
  const Vec3 across = object().scale() * (GetItemPos(lastOfLine) - GetItemPos(0));
  extent.add(extent.min + across);
  extent.add(extent.max + across);
  ground_->setRect({extent.min.x, extent.min.y, extent.size().x, extent.size().y});
}

void UIGridReuse::SetDummySizeByGridCellWithHeight() {
  for (const Ref<Object>& dummy : {dummyStart_, dummyEnd_})
    if (dummy) dummy->get<widget::Widget>()->setRect({0, 0, grid_->cellWidth, grid_->cellHeight});
}

// --- rows

void UIGridReuse::update() {
  if (!initialized_ || !scrollView_) return;
  if (View() != view_) FollowView();
  if (isMovingToLine_) MoveScrollView(scrollView_->object().getOrAdd<SpringVal>().CurVal);
  const int line = DiffLine();
  if (line != diffLinePrev_) RefreshInner();
  diffLinePrev_ = line;
}

void UIGridReuse::RefreshInner() {
  CalcStartLineIndex();
  PlaceDummyEnd();
  ReleaseItems(false);
  ActiveItems(false);
}

Rect UIGridReuse::View() const {
  const Vec2 centre = panel_->clipCenter(), size = panel_->clipSize();
  return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

// The view changes with the window. The rows keep their place at its start, and fill what it has more.
void UIGridReuse::FollowView() {
  const Rect before = std::exchange(view_, View());
  const Vec2 way = IsVertical() ? Vec2(0, view_.top() - before.top()) : Vec2(view_.x - before.x, 0);
  originScrollViewPosXY_ += Vec3(way);
  originScrollViewClipOffset_ -= way;
  scrollView_->moveBy(way);
  if (!IgnoreClipRegion) scrollView_->restrictWithinBounds(true);
  Refresh();
}

void UIGridReuse::ResetPosition(int listCount) {
  if (!initialized_) return;
  scrollView_->resetPosition();
  Refresh(listCount);
}

void UIGridReuse::Refresh(int listCount) {
  if (!initialized_ || !scrollView_) return;
  const Ref<Object> tapped = widget::Events::get().selection();
  if (listCount != -1 && listCount < TotalListCount && tapped && tapped->isChildOf(object()))
    widget::endHurriedTaps();  // the next row moves under the finger
  if (listCount != -1) TotalListCount = std::max(0, listCount);
  CalcStartLineIndex();
  PlaceDummyEnd();
  const int lines = TotalListCount == 0 ? 0 : MaxLineIndex() + 1;
  if (IgnoreClipRegion)
    scrollView_->updateScrollBars();
  else if (lines <= int(ClippingLength() / CellLength()))
    MoveToLine(0, TOP);
  else if (DiffPos() + CellLength() > CellLength() * lines)
    MoveToLine(MaxLineIndex(), BOTTOM);
  else
    scrollView_->updateScrollBars();
  ReleaseItems(true);
  ActiveItems(true);
}

void UIGridReuse::ReleaseItems(bool pressedToo) {
  // Parked rows lie far outside: those that are switched on again elsewhere never flash up in the view.
  const Vec3 parked = GetItemPos(0) + (IsVertical() ? Vec3(5000, 0) : Vec3(0, 5000));
  const int start = StartIndex(), end = EndIndex();
  for (const auto& row : std::vector(lstItem_)) {
    if (!row || !row->IsActive() || (row->Pressed && !pressedToo)) continue;
    if (TotalListCount > 0 && row->Index >= start && row->Index <= end) continue;
    Place(row->object(), parked);
    row->Index = -1;
    row->Pressed = false;
    row->object().setActive(false);
  }
}

void UIGridReuse::ActiveItems(bool forceCb) {
  stop("CoActiveItems");
  if (TotalListCount == 0) return;
  if (object().activeInHierarchy()) {
    start(CoActiveItems(forceCb), "CoActiveItems");
    return;
  }
  for (int i = StartIndex(); i <= EndIndex(); ++i) ActiveItem(i, forceCb);
}

engine::Routine UIGridReuse::CoActiveItems(bool forceCb) {
  const int count = TotalListCount <= 1 ? TotalListCount : EndIndex() - StartIndex() + 1;
  const bool delayed = isDelayInstantiate_ && count != int(lstItem_.size());
  for (int i = StartIndex(); i <= EndIndex(); ++i) {
    const size_t rows = lstItem_.size();
    ActiveItem(i, forceCb);
    if (delayed && lstItem_.size() > rows) co_await engine::nextFrame();
  }
}

UIGridReuseItem* UIGridReuse::ActiveItem(int index, bool forceCb) {
  UIGridReuseItem* showing = nullptr;
  UIGridReuseItem* free = nullptr;
  for (const auto& row : lstItem_) {
    if (!row) continue;
    if (row->Index == index && showing == nullptr) showing = row.get();
    if (!row->IsActive() && free == nullptr) free = row.get();
  }
  const bool fresh = showing == nullptr;
  if (fresh) showing = free != nullptr ? free : NewItem();
  if (showing == nullptr) return nullptr;
  const Ref<UIGridReuseItem> row(showing);
  row->Index = index;
  Place(row->object(), GetItemPos(index));
  if (fresh) row->object().setActive(true);
  if ((fresh || forceCb) && cbItemActive_)
    engine::guarded("row of a list", [&, fill = cbItemActive_] { fill(index, row->object()); });
  if (row) Place(row->object(), GetItemPos(index));  // whatever it was filled with, it stands in its slot
  return row.get();
}

Ref<Object> UIGridReuse::CopyTemplate() {
  if (!RowTemplate) return {};
  Object& copy = RowTemplate->instantiate(&object());
  copy.setName(RowTemplate->name());
  copy.setPosition({});
  copy.setScale({1, 1, 1});
  if (_isApplyGridLayer) copy.setLayer(object().layer(), true);
  return copy;
}

UIGridReuseItem* UIGridReuse::NewItem() {
  if (!RowTemplate) {
    engine::logErrorOnce("no row template for the list " + object().path());
    return nullptr;
  }
  UIGridReuseItem& row = CopyTemplate()->getOrAdd<UIGridReuseItem>();
  row.Initialize(*this);
  row.Index = -1;
  lstItem_.emplace_back(row);
  return &row;
}

Ref<Object> UIGridReuse::GetRowObjectByIndex(int index) const {
  for (const auto& row : lstItem_)
    if (row && row->Index == index) return row->object();
  return {};
}

void UIGridReuse::OnItemPress(int index, bool pressed) {
  isMovingToLine_ = false;
  if (scrollView_)
    if (const Ref<SpringVal> spring = scrollView_->object().get<SpringVal>()) spring->setEnabled(false);
  if (const auto tell = CbItemPress) tell(index, pressed);
}

void UIGridReuse::DestroyRows() {
  stop("CoActiveItems");
  for (const auto& row : std::exchange(lstItem_, {}))
    if (row) row->object().destroyNow();
}

void UIGridReuse::Clear() {
  if (!scrollView_) return;
  DestroyRows();
  RowTemplate = nullptr;
  cbItemActive_ = nullptr;
  CbItemPress = nullptr;
  ResetPosition(0);
}

void UIGridReuse::ReleaseItem() {
  DestroyRows();
  ResetPosition(0);
}

void UIGridReuse::destroyed() {
  for (const Ref<Object>& dummy : {dummyStart_, dummyEnd_})
    if (dummy) dummy->destroyNow();
  if (ground_) ground_->object().destroyNow();
}

// --- scrolling

float UIGridReuse::GetMoveAmount(int lineIndex, LINE_PIVOT pivot) const {
  if (!IgnoreClipRegion) lineIndex = std::min(lineIndex, MaxLineIndex());
  const float cell = CellLength() * Scale(), clip = ClippingLength() * Scale();
  float amount = cell * lineIndex;
  if (pivot == BOTTOM) amount -= clip - cell;
  if (pivot == CENTER) amount -= (clip - cell) / 2;
  if (IgnoreClipRegion) return amount;
  return std::max(0.f, std::min(amount, cell * (MaxLineIndex() + 1) - clip));
}

void UIGridReuse::MoveToLine(int lineIndex, LINE_PIVOT pivot) {
  if (!scrollView_) return;
  isMovingToLine_ = true;
  scrollView_->stopSpring();
  if (isIgnoreSpringVal) return;
  SpringVal& spring = scrollView_->object().getOrAdd<SpringVal>();
  const float target = GetMoveAmount(lineIndex, pivot);
  spring.MinDiff = 0.05f;
  spring.ImmediatelyMoveIfTargetValLessThanCurVal = false;
  spring.CurVal = CurScrollViewPos() - OriginScrollViewPos();
  spring.SetTargetVal(target);
  spring.OnFinished = [self = Ref<UIGridReuse>(this), target] {
    if (!self) return;
    self->MoveScrollView(target);
    self->isMovingToLine_ = false;
  };
}

void UIGridReuse::MoveToLineImmediately(int lineIndex, LINE_PIVOT pivot) {
  if (!scrollView_) return;
  isMovingToLine_ = false;
  scrollView_->object().getOrAdd<SpringVal>().setEnabled(false);
  MoveScrollView(GetMoveAmount(lineIndex, pivot));
}

void UIGridReuse::MoveScrollView(float distance) {
  if (isIgnoreSpringVal) return;
  const Vec2 way = IsVertical() ? Vec2(0, distance) : Vec2(-distance, 0);
  scrollView_->object().setPosition(originScrollViewPosXY_ + Vec3(way));
  panel_->setClipOffset(originScrollViewClipOffset_ - way);
  scrollView_->updateScrollBars();
}
