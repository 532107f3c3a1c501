// The large card at the left of the character screen, and beside it what the equip tab tells of the
// character.
#pragma once

#include "collection/characters/character_rules.h"
#include "items/icons/item_parts.h"
#include "ui/countdown.h"
#include "widgets/grid.h"

class GUIcharacter;
struct ITEM_SKILLCARD;

class GUICharacterEquip : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void Show();                                                              // as the screen's state wants it
  void SetCharacter(CharacterPtr character, bool isEnchantResult = false);  // none: the empty card
  const CharacterPtr& character() const { return character_; }
  void ShowStat();

  void choose(const CharacterPtr& character);  // called for a tap in the list while the equip tab is open
  engine::Routine CoHiddenCardChange();
  void rejoice();  // the card jumps and sparkles

 private:
  void SetStar();
  void SetHiddenCard();
  void showDetails();
  void setStatShown(bool shown);
  const ITEM_SKILLCARD* carriedCard() const;  // null without one

  GUIcharacter* guiCharacter_ = nullptr;
  CharacterPtr character_;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part goCard_{this, "Card_back"}, filled_{this, "Card_back/panel"}, silhouette_{this, "Card_back/nobody"};
  Part goPivotCharacterLarge_{this, "Card_back/panel/stand/pivot"},
      goBgSkill_{this, "Card_back/bg_character_skill"};
  Part itemStar_{this, "Card_back/panel/PI_STAR"}, highGrade_{this, "Card_back/panel/frame_high_grade"};
  Label lblName_{this, "Card_back/panel/name_level/name"},
      lblLevel_{this, "Card_back/panel/name_level/level"};
  Part goTranscended_{this, "Card_back/panel/name_level/transcend"},
      goBtnCancel_{this, "Card_back/panel/btn_character_enchant_cancel"};

  Part goBtnSkill_{this, "Card_back/panel/btn_change_skill"},
      goNoHiddenCard_{this, "Card_back/panel/btn_change_skill/no_hidden_card"},
      goHiddenCard_{this, "Card_back/panel/btn_change_skill/hidden_card"},
      goHiddenCardEffect_{this, "Card_back/panel/btn_change_skill/hidden_card/eff_hiddencard"},
      goChangeHidden_{this, "Card_back/panel/ico_change_hidden"},
      goMembershipPivot_{this, "Card_back/panel/MEMBERSHIP_BALLOON_PIVOT"};
  Bound<widget::Texture> texHiddenCard_{this, "Card_back/panel/btn_change_skill/hidden_card/skillcard_BG"};

  Part goCharSpecialAbilityRoot_{this, "Card_back/panel/new_char_event_skill"};
  Label specialTitle_{this, "Card_back/panel/new_char_event_skill/skill/title"},
      specialText_{this, "Card_back/panel/new_char_event_skill/skill/sub"};
  Countdown specialTime_{this, "Card_back/panel/new_char_event_skill/skill/num"};

  Part equipPage_{this, "equip"}, goBtnInfo_{this, "equip/btn_info"}, goBtnGacha_{this, "equip/btn_gacha"};
  Part about_{this, "equip/about"}, title_{this, "equip/about/PI_TITLE"}, hint_{this, "equip/about/hint"},
      goStat_{this, "equip/Character_stat"};
  Label story_{this, "equip/about/story"};
  BoundList<engine::Object> statInfos_{this, "equip/Character_stat/stat{01..07}"};

  Part goDetailInfo_{this, "equip/details"},
      goDetailInfoTranscend_{this, "equip/details/list/detail_info/transcend"},
      goDetailInfoResearch_{this, "equip/details/list/detail_info/research"},
      masteryDetailInfo_{this, "equip/details/list/detail_info/mastery"};
  Bound<widget::Table> detailTable_{this, "equip/details/list/detail_info"};
  Label transcendTitle_{this, "equip/details/list/detail_info/transcend/head/label"},
      transcendText_{this, "equip/details/list/detail_info/transcend/transcend_info"},
      researchText_{this, "equip/details/list/detail_info/research/research_info"};
};
