// The drawer with the player's hardcore slots: one tab strengthens them, the other one puts items into them.
#pragma once

#include "data/records/kinds.h"
#include "items/cards/card_drops.h"
#include "items/icons/item_parts.h"
#include "modes/hardcore/hardcore_icon.h"
#include "ui/rows.h"
#include "ui/tabs.h"

// The component takes card drops itself through HardcoreSkillDropHost, while goods cells get their
// own swap callback. Call Initialize before anything else: until then there are no slots and the
// taps are not connected.
class HardcoreSlotPanel : public engine::Component, public HardcoreSkillDropHost {
 public:
  // None means that the drawer is closed; the other two name the open tab. isOpen() is derived
  // from this, so there is no second flag to keep in step.
  enum class SlotEquip { None, Slot, Equip };

  // May be left empty. It is also called when an open drawer merely changes its tab.
  std::function<void()> opens;  // called first, so that other drawers make room

  void Initialize();
  void toggle(SlotEquip target);  // the tab that is open closes the drawer
  bool isOpen() const { return slotEquipState_ != SlotEquip::None; }
  // Redraws the open tab from the current records; with the drawer closed only the token count is
  // renewed.
  void Refresh();

  // --- what the servers have answered
  void RefreshEquipInfo();
  void RefreshEquipItemList();
  // Expects the records to hold the new level already, since it redraws from them before it plays
  // the effect.
  void enhanced();

  void OnDragDropSkillEquip(GUIRuvDragDropItem* targetItem, GUIRuvDragDropItem& srcItem) override;

 private:
  // Ties a slot's id to the object that shows it. It is small enough to be copied into the tap
  // callbacks.
  struct Slot {
    HardcoreSlot id;
    engine::Ref<engine::Object> place;
  };
  void findSlots();
  engine::Routine slide(bool open);
  void setTab(SlotEquip tab);
  void showInside(bool on);
  void showTokens();
  void tapSlot(const Slot& slot);
  // Null when no slot has this id.
  engine::Object* placeOf(HardcoreSlot slot) const;

  void showLevels();
  void select(HardcoreSlot slot);
  void UpdateEnhanceInfo();
  engine::Routine OnButton_btn_slot_enhance();

  void showLoadout();
  void showItem(const Slot& slot);
  void showNames();
  void setGoodsDrag(const Slot& slot, bool on);
  void UpdateEquipList(ItemKind itemType, bool isRefresh);
  void markItem(ITEM_hardcoretype_icon& icon) const;
  void OnClickItem(HardcoreItem item);
  engine::Routine openItem(HardcoreItem item, int32_t price);
  void choose(HardcoreItem item);  // none: the choice is given up
  // Puts the waiting item into the slot and sends the whole loadout; a slot of the wrong kind ends
  // the choice instead.
  void putInto(HardcoreSlot slot);
  void swap(HardcoreSlot one, HardcoreSlot other);
  static void tellAbout(const Slot& slot);

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part info_{this, "info"}, backdrop_{this, "bg_black"}, openSlots_{this, "info/btns/btn_slot_lv_up"},
      openLoadout_{this, "info/btns/btn_open"}, guide_{this, "info/btn_guide"};
  BoundList<engine::Object> inside_{this,
                                    "info/{frame,body,items,tab,btn_guide,hardcore}"};  // only while open
  Part slotPage_{this, "info/slot_lv_up"}, equipPage_{this, "info/equip_info"},
      background_{this, "info/items/background"};
  Part lineOn_{this, "info/items/goods/slot_line_on"}, lineOff_{this, "info/items/goods/slot_line_off"};
  Label tokens_{this, "info/hardcore/cell/label"}, characterName_{this, "info/items/character/lb_name"},
      diceName_{this, "info/items/dice/dice_main/lb_name"};
  Part character_{this, "info/items/character/CHARACTER_SMALL_LIST"},
      dice_{this, "info/items/dice/dice_main/ITEM_DICE_SMALL"};
  // The order within these lists is what findSlots numbers the slots by, so changing a pattern
  // shifts slot indexes. With the character and the dice they make 1 + 1 + 8 + 3 + 6 = 19 slots.
  BoundList<engine::Object> goods_{this, "info/items/goods/goods_slot/goods_{1..8}"},
      startDeck_{this, "info/items/skill/start_deck/grid/SkillSlot_0{1..3}/SKILLCARD_SMALL_LIST"},
      addDeck_{this, "info/items/skill/add_deck/grid/SkillSlot_0{4..9}/SKILLCARD_SMALL_LIST"};

  Label slotName_{this, "info/slot_lv_up/slot_info/info/slot_name/lbl_name"},
      slotLevel_{this, "info/slot_lv_up/slot_info/info/slot_lvl/lbl_lvl"},
      effect_{this, "info/slot_lv_up/slot_info/info/slot_effect/lbl_cur_effect"},
      nextEffect_{this, "info/slot_lv_up/slot_info/info/slot_effect/lbl_next_effect"},
      cost_{this, "info/slot_lv_up/slot_info/btn_enhance/group_resource/lblPrice"};
  Part enhance_{this, "info/slot_lv_up/slot_info/btn_enhance"};

  Tabs<SlotEquip> tabs_{this, {{SlotEquip::Slot, "info/tab/slot"}, {SlotEquip::Equip, "info/tab/equip"}}};
  // The keys are the item types themselves, so the key of the opened tab goes straight to
  // UpdateEquipList.
  Tabs<int32_t> kinds_{this,
                       {{Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, "info/equip_info/item_info/tab1"},
                        {Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, "info/equip_info/item_info/tab2"},
                        {Define::ITEM_TYPE::ITEM_TYPE_GOODS, "info/equip_info/item_info/tab3"},
                        {Define::ITEM_TYPE::ITEM_TYPE_DICE, "info/equip_info/item_info/tab4"}}};
  Rows<ITEM_hardcoretype_icon> items_{this, "info/equip_info/item_info/ScrollView",
                                      ITEM_hardcoretype_icon::templatePath};

  // Filled by findSlots and not changed afterwards.
  std::vector<Slot> slots_;
  SlotEquip slotEquipState_ = SlotEquip::None;
  // Both outlast a change of tab or a closed drawer: showLevels selects the same slot again when
  // its tab comes back.
  HardcoreSlot selectSlotInfo_, preEnhanceSlotInfo_;  // the second one is enhanced again without a question
  // An itemType of 0 means that nothing waits. Taps on slots and on icons take different paths
  // depending on it.
  HardcoreItem selectEquipItem_;                      // waits for its slot
};
