// On a player's panel: who it is. The name and colours, the portrait with its grade, team, country and
// honours.
#pragma once

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

class Player;
struct ITEM_CHARACTER;
struct USER_GAME_RECORD;

// Keeps no reference to the player: each method reads what it needs from its arguments, so a
// change of the player shows only after another call.
class HudIdentity : public engine::Component {
 public:
  // Has to come before the other calls, which rely on the index it stores.
  void Init(const Player& player, int32_t hudIndex, int32_t colorIndex, bool isMine);
  // Changes portrait and grade only; name, colours and the plus mark stay.
  void ChangeHUDPortrait(int32_t changeCharId, int32_t grade);
  // The country is passed apart from the player, who is still asked about having left and about
  // the pin.
  void ShowCountry(const Player& player, int32_t mcc, bool isMine);
  // Checks first whether the record earns honours, then hands over to ShowRankerHonours.
  void InitializeRankerFrame(const USER_GAME_RECORD& record);
  void ShowRankerHonours(int32_t rank, int32_t grade);  // of somebody who is known to have earned them

  // Static, so the colour of a name can be had without a panel. Indices beyond 0 to 3 are clamped.
  static engine::Color nickNameColor(int32_t colorIndex);

 private:
  void paint(int32_t colorIndex);
  void showCharacter(const Player& player);
  void showPortrait(const ITEM_CHARACTER& row);
  void showGrade(int32_t grade, bool isTranscended);
  void showPlus(int32_t grade, bool isPlus);
  void showTeam(const Player& player);

  // Counted from 0. It tells on which side of the screen the panel lies, and so decides on
  // mirroring and turning.
  int32_t hudIndex_ = 0;

  Bound<widget::Label> nickName_{this, "main/txt_name"};
  Bound<widget::Sprite> nameBg_{this, "main/bg_name"}, moneyBg_{this, "main/bg_moneyinfo"};
  Bound<widget::Sprite> characterBg_{this, "main/bg_character"}, gradeBox_{this, "main/box_grade"};
  Bound<widget::Sprite> limitTimeSprite_{this, "main/Progress Bar/Foreground"},
      ownerMark_{this, "main/owner"};
  Bound<widget::Texture> portrait_{this, "main/img_portrait"};
  Bound<engine::Object> skinIcon_{this, "main/icon_char_skin"}, hiddenCardIcon_{this, "main/icon_hiddencard"};
  // Thirteen entries, with icon_grade_1 at index 0. A grade is found at grade + 1, and the last
  // entry is kept for the plus character.
  BoundList<engine::Object> gradeIcons_{this, "main/iocn_grade/icon_grade_{1..13}"};
  Bound<widget::Texture> plus_{this, "main/iocn_grade/plus"};
  Bound<engine::Object> redTeam_{this, "team_tag/img_red_team"};
  Bound<engine::Object> blueTeam_{this, "team_tag/img_blue_team"};
  // The places are passed along with the pictures, so that a missing flag or pin can be hidden as
  // a whole.
  Bound<engine::Object> flagPlace_{this, "main/national_flag"}, pinPlace_{this, "main/pin_button"};
  Bound<widget::Texture> flag_{this, "main/national_flag/flag"},
      pin_{this, "main/pin_button/icon_pin_button"};
  // Compared by their object names, so these must match what util::RankerFrameName returns.
  BoundList<engine::Object> rankerFrames_{this, "main/Ranker_frame/ranker_{1..4}"};
  // Parent of the ranker's effect, which is made when honours are shown.
  Bound<engine::Object> rankerEffectPlace_{this, "hud_active"};
};
