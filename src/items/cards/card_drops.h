// Cards only report that they were dragged. A screen or popup derives from one of these classes and decides
// what a drop does.
#pragma once

class GUIRuvDragDropItem;

struct SkillCardDropHost {
  virtual void OnSkillCardDragStart(GUIRuvDragDropItem& item) = 0;
  virtual void OnSkillCardRelease(GUIRuvDragDropItem& item) = 0;
  virtual void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) = 0;
  virtual bool CanStateBanLock() const { return true; }

 protected:
  ~SkillCardDropHost() = default;
};

struct HardcoreSkillDropHost {
  virtual void OnDragDropSkillEquip(GUIRuvDragDropItem* targetItem, GUIRuvDragDropItem& srcItem) = 0;

 protected:
  ~HardcoreSkillDropHost() = default;
};
