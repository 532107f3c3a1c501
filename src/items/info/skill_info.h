// A skill card in full size, and the page that explains the skills of characters.
#pragma once

#include "items/cards/large_card.h"

class POPUP_common_popup_skill_large : public POPUP_Base {
 public:
  struct View {
    engine::Ref<engine::Object> goPivot = {};  // where the card is placed; null: in the middle of the screen
    bool showChangeSceneBtn = false;
    std::string nickName = {};     // the name on an edition
    bool isShowTransform = false;  // shows first what the card transforms into
  };
  // How the card was used in a recorded match.
  struct Use {
    SkillCardDesc param;
    bool isShowTransform = false, isHideTransformButton = false, isShowTooltip = false;
    int64_t matchStart = -1;  // terms and holograms are told for that time
  };
  static engine::Ref<POPUP_common_popup_skill_large> Show(std::shared_ptr<SkillCard> skillCard,
                                                          const View& view);

  std::function<void()> _cb;  // called when the popup begins to close

  void OnInitialized() override;
  void Set(std::shared_ptr<SkillCard> skillCard, const View& view);
  void Set(std::shared_ptr<SkillCard> skillCard, const View& view, const Use& use);
  void OnButton_btn_close();

 private:
  ITEM_skillcard_large_list_new& card() const { return ITEM_skillcard_large_list_new::at(*slot_); }
  engine::Routine CoClose();

  items::Part goPivot_{this, "pivot"}, slot_{this, "pivot/scale/slot"}, goBtnMove_{this, "pivot/btn_move"};
  bool closing_ = false;
};

class POPUP_character_skill_info : public POPUP_Base {
 public:
  void OnInitialized() override;
  void InitByIngame();  // for the popup's copy in a match, which PopupManager doesn't know
  void OnButton_btn_close();

 private:
  engine::Routine CoClose();
  bool isInGame_ = false;
};
