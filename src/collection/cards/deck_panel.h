// The deck of nine and its three presets. Each change is sent at once, and shown before the server agrees.
#pragma once

#include "collection/cards/skill_panel.h"
#include "items/cards/small_card.h"
#include "ui/back_button.h"

class GUISkillEquip : public SkillPanel {
 public:
  using Kind = GUIRuvDragDropItem::Type;

  void Initialize() override;
  void Show() override;
  void Hide() override;

  const cards::Deck& shown() const { return deck_; }
  void RefreshEquiplSkill();           // shows the deck that the server has stored
  bool EquipSkillCardChanged() const;  // whether the server has another deck than the one shown
  bool HasSkillCardInAllDeck(int64_t cardSeq) const;
  ITEM_skillcard_small_list& GetSkillCardBySlotIndex(int slotIndex) const;

  // --- a card that the player is putting into the deck; `from` is the kind of row that it comes from
  void choose(cards::Card card, Kind from);  // puts the card into the slot that is tapped next
  void SetBlindOrHighlight(const SkillCard& card, Kind from);
  void ProcessEquipItemDrag();
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override;
  void SetNormal();

 private:
  void fillSlot(int slotIndex, cards::Card card);
  void OnItemClick(int slotIndex);
  void EquipSkill(const cards::Card& card, int slotIndex, bool fillsGapsFirst);
  void swapSlots(int one, int other);
  void ProcessItemClick(int32_t preset);
  using SkillPanel::ProcessItemClick;
  void SetSelectDeckIcon();
  void showTodayButtons();
  void OnButton_btn_todaycard();
  void OnButton_btn_change_todaycard();
  void openTip();
  void showTipPage(bool ofStartDeck);
  void closeTip();

  using Part = items::Part;
  BoundList<engine::Object> startSlots_{this, "Start_deck/grid/SkillSlot_0{1..3}"},
      addedSlots_{this, "Add_deck/grid/SkillSlot_0{4..9}"}, objDeckSelectBtn_{this, "card_deck/deck_{1..3}"},
      cancelAreas_{this, "Frame_equip/Collider/Collider{1..5}"};
  Part goFrameEquip_{this, "Frame_equip"}, gacha_{this, "Btn_gacha"};
  Bound<widget::Label> hint_{this, "Frame_equip/hint/label"};
  Part goBtnTodaySkill_{this, "Add_deck/btn_todaycard"},
      goBtnTodaySkillChange_{this, "Add_deck/btn_change_todaycard"};
  Part tipButton_{this, "Start_deck/btn_start_deck_desc"}, objDescTip_{this, "popup_tip_01"},
      tipClose_{this, "popup_tip_01/btn_close"}, tipBackdrop_{this, "popup_tip_01/backdrop"};
  Part objDescTipStart_{this, "popup_tip_01/guide_start"},
      objDescTipAddCard_{this, "popup_tip_01/guide_addcard"},
      btnTabGuideStart_{this, "popup_tip_01/tab/tab_startcard"},
      btnTabGuideAddCard_{this, "popup_tip_01/tab/tab_addcard"};

  cards::Deck deck_;
  cards::Card chosen_;
  Kind chosenFrom_ = Kind::SKILL_LARGE;
  BackButtonController::Item backButtonEvent_;
};
