// The large card at the left of the character screen, and beside it what the equip tab tells of the
// character.
#pragma once

#include "collection/characters/character_rules.h"
#include "items/icons/item_parts.h"
#include "ui/countdown.h"
#include "widgets/grid.h"

class GUIcharacter;

// Fills as many lines as the character has stats and hides the others. With `showsRises` a value that has
// grown since the last time says by how much.
void showStats(const BoundList<engine::Object>& lines, const Character& character, bool showsRises = false);

class GUICharacterEquip : public engine::Component {
 public:
  void Initialize(GUIcharacter& guiCharacter);
  void Show();                                                              // for the screen's state
  void SetCharacter(CharacterPtr character, bool isEnchantResult = false);  // none: the empty card
  const CharacterPtr& character() const { return _Character; }
  void ShowStat();

  void choose(const CharacterPtr& character);  // a tap in the list while the equip tab is open
  engine::Routine CoHiddenCardChange();
  void rejoice();  // the card jumps and sparkles

 private:
  void SetStar();
  void SetHiddenCard();
  void showDetails();
  void setStatShown(bool shown);
  int32_t carriedCard() const;  // below 1: none

  GUIcharacter* _guiCharacter = nullptr;
  CharacterPtr _Character;

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Part _goCard{this, "Card_back"}, filled_{this, "Card_back/panel"}, silhouette_{this, "Card_back/nobody"};
  Part _goPivotCharacterLarge{this, "Card_back/panel/stand/pivot"},
      _goBgSkill{this, "Card_back/bg_character_skill"};
  Part _itemStar{this, "Card_back/panel/PI_STAR"}, _highGrade{this, "Card_back/panel/frame_high_grade"};
  Label _lblName{this, "Card_back/panel/name_level/name"},
      _lblLevel{this, "Card_back/panel/name_level/level"};
  Part _goTranscended{this, "Card_back/panel/name_level/transcend"},
      _goBtnCancel{this, "Card_back/panel/btn_character_enchant_cancel"};

  Part _goBtnSkill{this, "Card_back/panel/btn_change_skill"},
      _goNoHiddenCard{this, "Card_back/panel/btn_change_skill/no_hidden_card"},
      _goHiddenCard{this, "Card_back/panel/btn_change_skill/hidden_card"},
      _goHiddenCardEffect{this, "Card_back/panel/btn_change_skill/hidden_card/eff_hiddencard"},
      _goChangeHidden{this, "Card_back/panel/ico_change_hidden"},
      _goMembershipPivot{this, "Card_back/panel/MEMBERSHIP_BALLOON_PIVOT"};
  Bound<widget::Texture> _texHiddenCard{this, "Card_back/panel/btn_change_skill/hidden_card/skillcard_BG"};

  Part _goCharSpecialAbilityRoot{this, "Card_back/panel/new_char_event_skill"};
  Label specialTitle_{this, "Card_back/panel/new_char_event_skill/skill/title"},
      specialText_{this, "Card_back/panel/new_char_event_skill/skill/sub"};
  Countdown specialTime_{this, "Card_back/panel/new_char_event_skill/skill/num"};

  Part equipPage_{this, "equip"}, _goBtnInfo{this, "equip/btn_info"}, _goBtnGacha{this, "equip/btn_gacha"};
  Part about_{this, "equip/about"}, title_{this, "equip/about/PI_TITLE"},
      _goStat{this, "equip/Character_stat"};
  Label story_{this, "equip/about/story"};
  BoundList<engine::Object> _statInfos{this, "equip/Character_stat/stat{01..07}"};

  Part _goDetailInfo{this, "equip/details"},
      _goDetailInfoTranscend{this, "equip/details/list/detail_info/transcend"},
      _goDetailInfoResearch{this, "equip/details/list/detail_info/research"},
      _masteryDetailInfo{this, "equip/details/list/detail_info/mastery"};
  Bound<widget::Table> detailTable_{this, "equip/details/list/detail_info"};
  Label transcendTitle_{this, "equip/details/list/detail_info/transcend/head/label"},
      transcendText_{this, "equip/details/list/detail_info/transcend/transcend_info"},
      researchText_{this, "equip/details/list/detail_info/research/research_info"};
};
