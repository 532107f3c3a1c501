// A list of any length made of a few rows: those that are seen and one spare line. Rows that leave the view
// are filled anew for the lines that come in. It stands on the object of a grid, whose parent scrolls.
//
//   UIGridReuse& list = ScrollView.find("Grid")->getOrAdd<UIGridReuse>();
//   list.RowTemplate = rowTemplate;
//   list.Initialize([this](int index, engine::Object& row) { Fill(row, friends[index]); }, true);
//   list.ResetPosition(friends.size());
#pragma once

#include <functional>
#include <vector>

#include "engine/object.h"
#include "widgets/grid.h"
#include "widgets/panel.h"
#include "widgets/scroll_view.h"

class UIGridReuse;

// Stands on every row.
class UIGridReuseItem : public engine::Component {
 public:
  int Index = -1;  // what the row shows; -1: it is free
  bool Pressed = false;

  bool IsActive() const { return Index >= 0; }
  int CompareTo(const UIGridReuseItem& other) const { return (Index > other.Index) - (Index < other.Index); }
  void Initialize(UIGridReuse& owner);

 private:
  engine::Ref<UIGridReuse> owner_;
};

// Optional, beside the grid: another size and place for the marks of the first and the last slot.
class UIGridReuseDummyWidgetSize : public engine::Component {
 public:
  engine::Vec2 position;
  float width = 0, height = 0;
  engine::Ref<engine::Object> target;

  void fields(engine::FieldVisitor& f) override;
};

class UIGridReuse : public engine::Component {
 public:
  enum LINE_PIVOT { CENTER = 0, TOP = 1, BOTTOM = 2 };
  using ItemActive = std::function<void(int index, engine::Object& row)>;

  engine::Ref<engine::Object> RowTemplate;  // set before Initialize
  std::function<void(int index, bool pressed)> CbItemPress;
  widget::Pivot DummyStartPivot = widget::Pivot::center, DummyEndPivot = widget::Pivot::center;
  bool isIgnoreSpringVal = false;  // no scrolling by code
  bool IgnoreClipRegion = false;   // moves may leave the list's extent
  bool _isApplyGridLayer = true;   // rows take the grid's layer
  int TotalListCount = 0;

  virtual void Initialize(ItemActive cbItemActive, bool isDelayInstantiate = false);
  void ResetPosition(int listCount);  // to the start
  void Refresh(int listCount = -1);   // fills all that is seen again; -1 keeps the count
  void MoveToLine(int lineIndex, LINE_PIVOT pivot);
  void MoveToLineImmediately(int lineIndex, LINE_PIVOT pivot);
  void SetItemActive(ItemActive cbItemActive) { cbItemActive_ = std::move(cbItemActive); }
  void Clear();        // forgets rows, template and callbacks
  void ReleaseItem();  // forgets only the rows
  void SetDummySizeByGridCellWithHeight();

  engine::Ref<engine::Object> GetRowObjectByIndex(int index) const;  // none when no row shows it
  template <class T>
  engine::Ref<T> GetItemByIndex(int index) const {
    const engine::Ref<engine::Object> row = GetRowObjectByIndex(index);
    return row ? row->get<T>() : engine::Ref<T>();
  }
  const std::vector<engine::Ref<UIGridReuseItem>>& LstItem() const { return lstItem_; }
  int StartIndex() const;  // of what is shown; -1 when the list is empty
  int EndIndex() const;
  engine::Ref<widget::ScrollView> ScrollView() const { return scrollView_; }
  engine::Ref<widget::Panel> Panel() const { return panel_; }
  engine::Ref<engine::Object> DummyStart() const { return dummyStart_; }
  engine::Ref<engine::Object> DummyEnd() const { return dummyEnd_; }

  void OnItemPress(int index, bool pressed);

  void update() override;
  void destroyed() override;
  void fields(engine::FieldVisitor& f) override;

 protected:
  virtual int EndLineIndex() const;
  virtual void CalcStartLineIndex();
  virtual engine::Vec3 GetItemPos(int index) const;
  virtual float GetMoveAmount(int lineIndex, LINE_PIVOT pivot) const;

  bool IsVertical() const;
  int MaxPerLine() const;
  float Scale() const { return object().scale().x; }
  float CellLength() const;
  float ClippingLength() const;
  int MaxLineIndex() const;
  int MaxLinesInClippingRange() const;
  float DiffPos() const;  // how far it is scrolled, in the grid's units
  int DiffLine() const;

  int startLineIndex_ = 0;
  engine::Ref<widget::Grid> grid_;

 private:
  float CurScrollViewPos() const;
  float OriginScrollViewPos() const;
  void MoveScrollView(float distance);
  engine::Rect View() const;  // that the rows are seen in, without the scrolling
  void FollowView();
  void Place(engine::Object& object, engine::Vec3 position) const;
  engine::Ref<engine::Object> PlaceDummy(engine::Ref<engine::Object> dummy, const char* name, int index,
                                         widget::Pivot pivot);
  void PlaceDummyEnd();
  void PlaceGround();
  void RefreshInner();
  void ReleaseItems(bool pressedToo);
  void ActiveItems(bool forceCb);
  engine::Routine CoActiveItems(bool forceCb);
  UIGridReuseItem* ActiveItem(int index, bool forceCb);
  engine::Ref<engine::Object> CopyTemplate();
  UIGridReuseItem* NewItem();
  void DestroyRows();

  engine::Ref<widget::ScrollView> scrollView_;
  engine::Ref<widget::Panel> panel_;
  engine::Ref<engine::Object> dummyStart_, dummyEnd_;
  engine::Ref<widget::Widget> ground_;  // takes the touches between the rows
  std::vector<engine::Ref<UIGridReuseItem>> lstItem_;
  ItemActive cbItemActive_;
  engine::Vec3 originScrollViewPosXY_;
  engine::Vec2 originScrollViewClipOffset_;
  int diffLinePrev_ = -1;
  bool isMovingToLine_ = false;
  bool isDelayInstantiate_ = false, initialized_ = false;
  engine::Rect view_;
};
