// Touches that do more than tap: rows dragged onto slots, swipes, and lists inside lists.
#pragma once

#include <functional>

#include "widgets/drag_drop.h"
#include "widgets/scroll_view.h"

// A row or a slot. A held row lets a copy of itself be dragged; a slot of a kind that the row has registered
// takes it, anywhere else it springs back.
//
//   row.Initialize(Type::SKILL_LARGE, index);
//   row.RegisterDropPossibleType(Type::SKILL_SMALL_EQUIP);
//   void ProcessOnDragDropRelease(GUIRuvDragDropItem* target) override {  // runs on the copy
//     GUIRuvDragDropItem::ProcessOnDragDropRelease(target);
//     if (target && target != OriginItem()) equip(OriginItem()->SlotIndex(), target->SlotIndex());
//   }
class GUIRuvDragDropItem : public widget::DragDropItem {
 public:
  enum class Type {
    SKILL_SMALL_EQUIP,
    SKILL_SMALL_MIX,
    SKILL_LARGE,
    CHARACTER_SMALL_ALL,
    CHARACTER_SMALL_MIX,
    CHARACTER_SMALL_SELL,
    CHARACTER_LARGE_SELL,
    CHARACTER_LARGE,
    GOOD_LARGE,
    SKILL_ENCHANT,
    SKILL_TRANSCEND,
    SKILL_SIMPLE,
    SKILL_TOURNAMENT,
    GOODS_TOURNAMENT,
    HARDCORE_SLOT_ENHANCE,
    HARDCORE_SLOT_EQUIP
  };

  bool UsePressToDrag = false;  // holding is enough, the finger need not move
  float DeltaWeightX = 1;       // of the movement across, under the horizontal restriction

  virtual void InitComponent() {}  // on a copy, before it is dragged
  virtual void Initialize(Type type, int slotIndex);
  virtual void OnFinishMoveSpring() {}  // on the origin, once its copy is back
  virtual void MoveSpring(engine::Vec3 from, engine::Vec3 to);
  virtual void ProcessOnDragDropRelease(GUIRuvDragDropItem* target);

  void RegisterDropPossibleType(Type type) { lstDropPossibleType_.push_back(type); }
  void ClearDropPossibleType() { lstDropPossibleType_.clear(); }
  const std::vector<Type>& LstDropPossibleType() const { return lstDropPossibleType_; }
  Type ItemType() const { return type_; }
  int SlotIndex() const { return slotIndex_; }
  GUIRuvDragDropItem* OriginItem() const { return originItem_.get(); }  // itself, unless it is a copy

  void onPress(bool down) override;
  void onDragStart() override;
  void update() override {}  // holding starts a drag only with UsePressToDrag
  void disabled() override;
  void fields(engine::FieldVisitor& f) override;

 protected:
  void onClone(engine::Object& original) override;
  void onRelease(engine::Ref<engine::Object> surface) override;

 private:
  engine::Routine forceDrag();
  engine::Routine watchSpring();
  void vanish();

  Type type_ = Type::SKILL_SMALL_EQUIP;
  int slotIndex_ = 0;
  engine::Ref<GUIRuvDragDropItem> originItem_;
  std::vector<Type> lstDropPossibleType_;
  bool isMoving_ = false, dragStarted_ = false;
};

// Tells the direction of a swipe anywhere on the screen; of a diagonal one both.
class DragEventReceiver : public engine::Component {
 public:
  enum class DIRECTION { TOLEFT, TORIGHT, TOUP, TODOWN };
  std::function<void(DIRECTION)> _cbDrag;
  float _triggerCondition = 0.1f;  // of the screen's width or height

  void enabled() override { isDragging_ = false; }
  void update() override;
  void fields(engine::FieldVisitor& f) override { f("_triggerCondition", _triggerCondition); }

 private:
  bool isDragging_ = false;
  engine::Vec2 dragStartPos_;  // pixels
};

// Stands on a cell of a strip inside a list, in place of DragScroll. How a gesture begins decides whether it
// moves the strip or the list.
class UIDragScrollViewEx : public widget::DragScroll {
 public:
  enum class DIR { NONE, VERTICAL, HORIZONTAL };
  bool _canChangeDirDuringPressed = false;
  engine::Ref<widget::ScrollView> _scrollViewHorizantal, _scrollViewVertical;  // none: found above the cell

  engine::Ref<widget::ScrollView> scrollView() const;  // of this gesture

  void enabled() override;
  void started() override;
  void disabled() override;
  void onPress(bool down) override;
  void onDrag(engine::Vec2 pixels) override;
  void onPan(engine::Vec2 steps) override;
  void onScroll(float steps) override;
  void fields(engine::FieldVisitor& f) override;

 private:
  void findViews();
  void takeNearestViews();
  void decide(engine::Vec2 movement);

  engine::Ref<widget::ScrollView> draggablePanel_;   // the strip, in older templates
  engine::Ref<widget::ScrollView> knownHorizontal_;  // differs from the strip once code has set another one
  bool autoFind_ = false, started_ = false, holding_ = false;
  DIR dir_ = DIR::NONE;
};

// A row of an upright list that is tapped while partly hidden comes into view.
struct UIInScrollViewOnClick : widget::Receiver {
  float strength = 6, sizeY = 275;
  void onClick() override;
  void fields(engine::FieldVisitor& f) override {
    f("strength", strength);
    f("sizeY", sizeY);
  }
};
