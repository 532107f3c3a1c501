// A character's whole card: portrait, grade, skill, stats, and what else strengthens it. Popup type
// COMPLETE_CHARACTER_INFO.
#pragma once

#include "data/records/research_records.h"
#include "items/info/info_parts.h"
#include "ui/countdown.h"
#include "ui/popup_base.h"
#include "widgets/grid.h"
#include "widgets/scroll_view.h"

class Character;
struct ITEM_CHARACTER;

struct CharacterArgData {
  int32_t _char_item_info_id = 0, _grade = 0, _level = 1;
  bool _showChangeSceneBtn = false;
  bool _showCharacterTitle = false;
  int32_t _characterTitleID = 0;
  int32_t _hiddenCardID = 0;          // a hidden skill card that replaces the character's own
  USER_NOTE_INFO _userNoteInfo = {};  // the owner's notes
  int32_t _charTranscendId = -1;
  items::Mastery _userMasteryEquipInfo = {};  // its rate in hundredths, as GetUserMasteryEquipInfo gives it
  int32_t _skinCharacterId = -1;              // the character whose portrait is shown instead
};

namespace items {
// What is told of the player's own character, with the research and the mastery that strengthen it.
CharacterArgData ownCharacterInfo(const Character& character);
}  // namespace items

class POPUP_complete_popup_character_alert_info : public PopupWith<CharacterArgData> {
 public:
  void OnInitialized() override;
  void Refresh();                // enough for a card that is shown inside another popup
  void OnButton_btn_research();  // folds the notes, where the template allows it

 private:
  void showStats();
  void SetStar(const ITEM_CHARACTER& row);
  void SetCharSpecialAbilityInfo();
  void showDetails();
  int32_t skillId();  // below 1 without a skill

  using Part = items::Part;
  using Label = Bound<widget::Label>;
  Label ui_label_level_{this, "Card_back/name_level/Lv/level"},
      ui_label_name_{this, "Card_back/name_level/Lv/name"};
  Part go_character_pivot_{this, "Card_back/img_character/pivot"},
      characterSkin_{this, "Card_back/ico_char_skin"};
  Part go_stats_{this, "Character_stat"}, go_equip_impossible_{this, "equip_impossible"};
  Part goBgSkill_{this, "Card_back/bg_img/bg_character_skill"}, stars_{this, "Card_back/star_info/PI_STAR"},
      highGrade_{this, "Card_back/star_info/frame_high_grade"};
  Part goHiddenCard_{this, "Card_back/star_info/hidden_card"},
      goHiddenCardIcon_{this, "Card_back/ico_change_hidden"};
  Part goPopupPivot_{this, "popup_pivot"}, goBtnMove_{this, "btn_move"}, title_{this, "PI_TITLE"};
  Bound<widget::Texture> skillArt_{this, "Card_back/star_info/hidden_card/skillcard_BG"};
  Bound<widget::Sprite> spBlackStone_{this, "Card_back/icon_stone"}, frame_{this, "Card_back/bg_img/frame"};
  BoundList<engine::Object> character_stat_info_{this, "Character_stat/stat{01..07}"};

  Part goCharSpecialAbilityRoot_{this, "Card_back/img_character/new_char_event_skill"};
  Label specialTitle_{this, "Card_back/img_character/new_char_event_skill/skill/title"},
      specialText_{this, "Card_back/img_character/new_char_event_skill/skill/sub"};
  Countdown specialTime_{this, "Card_back/img_character/new_char_event_skill/skill/num"};

  Part details_{this, "details"}, goTranscend_{this, "details/list/detail_info/transcend"},
      goResearchInfo_{this, "details/list/detail_info/research"},
      masteryDetailInfo_{this, "details/list/detail_info/mastery"};
  Bound<widget::ScrollView> detailList_{this, "details/list"};
  Bound<widget::Table> goDetailInfo_{this, "details/list/detail_info"};
  Label transcendTitle_{this, "details/list/detail_info/transcend/head/label"},
      transcendText_{this, "details/list/detail_info/transcend/transcend_info"},
      researchText_{this, "details/list/detail_info/research/research_info"};
};
