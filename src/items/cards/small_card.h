// The small square cell of a skill card: a slot of a deck, of a mix or of a book.
#pragma once

#include "items/cards/card_features.h"
#include "items/icons/rank_mark.h"
#include "ui/parts/drag_items.h"

class ITEM_skillcard_small_list : public GUIRuvDragDropItem {
 public:
  enum class State { NONE, NORMAL, HIGHLIGHT, BLIND };
  static constexpr const char* templatePath = "Prefab/SKILLCARD_SMALL_LIST";
  static ITEM_skillcard_small_list& at(engine::Object& place) {
    return items::placed<ITEM_skillcard_small_list>(place, templatePath);
  }

  bool ShowEffect = true;
  // This and the next are not used here, but kept for the caller.
  std::vector<const ITEM_SKILLCARD*> _lstItemSkillCard;
  int32_t _equipSlotIndex = 0;

  using GUIRuvDragDropItem::Initialize;
  // Without a card the cell is empty. With a type it can be dragged.
  void Initialize(Type type, std::shared_ptr<SkillCard> skillCard, int32_t slotIndex);
  void Initialize(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex = 0,
                  std::vector<const ITEM_SKILLCARD*> lstItemSkillCard = {}, std::string spriteName = {});
  // Shows what a mix asks for: any card of that grade, or for a grade below 2 that very card.
  void Initialize(Type type, std::shared_ptr<SkillCard> skillCard, int32_t slotIndex, int32_t grade,
                  int32_t skillCardID);
  const std::shared_ptr<SkillCard>& skillCard() const { return skillCard_; }

  void SetEmpty(bool flag);
  void SetImg();
  void SetSeason();
  void SetStar(int32_t level);
  void SetStarInfo(int32_t minGrade, int32_t maxGrade);
  void SetWaterMark(int32_t pivot, std::string_view display);
  void SetState(State state);
  void SetHighlight(bool flag);
  void SetBlind(bool flag, bool isOnImg);
  void SetBlindEmptyLabel(bool flag) { goEmpty_->setActive(flag); }
  void SetDraggable(bool flag) { setEnabled(flag); }
  void SetRankMark(int32_t rank, bool isUse);
  void SetRankLabel(std::string_view text) { rank_.write(text); }
  void SetClickCb(std::function<void(ITEM_skillcard_small_list&)> callback) {
    clickCb_ = std::move(callback);
  }
  void PlayEquipEffect();

  // --- as a slot of the hard-core mode
  void InitializeHardcoreSlotEnhance(int32_t slotIdx, int32_t slotEnhanceLv);
  void InitializeHardcoreSlotEquip(int32_t slotIdx, int32_t slotEnhanceLv, int32_t skillId);
  void SetDimHardcoreSlotEquip(bool flag) { items::show(goHardcoreDim_, flag); }
  void SetSelectHardcoreSlotEnhance(bool flag) { hardcoreSlotEnhanceEquipInfo_.SetSelect(flag); }
  void SetSelectHardcoreSlotEquip(bool flag) { SetHighlight(flag); }
  void DirectionHardcoreSlotLvUp() { hardcoreSlotEnhanceEquipInfo_.playLevelUp(); }

  void InitComponent() override;
  void OnFinishMoveSpring() override { SetEmpty(false); }
  void ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) override;

 protected:
  void onClone(engine::Object& original) override;

 private:
  void fill(std::shared_ptr<SkillCard> skillCard, std::string spriteName);
  engine::Routine CoPlayAni();

  using Part = items::Part;
  Part goHighlight_{this, "select"}, goSelectEffect_{this, "select/eff_line"}, goBlind_{this, "black_cover"};
  Part goEmpty_{this, "Empty"}, goEffectEnchant_{this, "eff_hologram"},
      goEdition_{this, "eff_ranker_edition"};
  Part goCustomStar_{this, "custom_star"}, goInfinity_{this, "infinity"}, goStarInfo_{this, "star_info"};
  Part go_water_mark_root_{this, "water_mark"}, goSeason_{this, "season"}, goImprint_{this, "imprint"};
  Part goCraft_{this, "craft"}, goTranscend_{this, "transcend"};
  Part goTransform_{this, "transform", mayBeMissing}, goHardcoreDim_{this, "Dim", mayBeMissing};
  BoundList<engine::Object> dicGoStar_{this, "{2..6}star"};
  Bound<widget::Sprite> frame_{this, "frame"};
  Bound<widget::Texture> texImg_{this, "texture"}, txImgCraft_{this, "craft/IMG_SKILL_CRAFT"},
      ui_texture_water_mark_img_{this, "water_mark/pivot_04/img"}, imprintIcon_{this, "imprint/icon"};
  Bound<widget::Label> transcendLabel_{this, "transcend/lb_step"}, starText_{this, "star_info/label_star"},
      seasonText_{this, "season/label_season"};
  RankMark rank_{this};
  HARDCORE_SLOT_ENHANCE_EQUIP_INFO hardcoreSlotEnhanceEquipInfo_{this, "slot_grade"};

  std::shared_ptr<SkillCard> skillCard_;
  std::string displayImg_;
  int32_t skillId_ = 0;
  std::function<void(ITEM_skillcard_small_list&)> clickCb_;
};
