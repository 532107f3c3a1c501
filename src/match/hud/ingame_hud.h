// A player's panel on the screen of a match: who it is, the money, the time left, the small counters beside
// it. It lies in the dark while others have the turn.
#pragma once

#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

class Player;
class ingame_main;

class UIIngameHud : public engine::Component {
 public:
  // The panel's place: 0 for who plays at this device, then around the table.
  static std::string templatePath(int32_t hudIndex);
  static const char* anchorName(int32_t hudIndex) { return hudIndex < 2 ? "AnchorBottom" : "AnchorTop"; }

  void Init(ingame_main& main, Player& player, int32_t hudIndex, int32_t colorIndex);
  Player& player() const { return *_player; }
  int32_t HudIndex() const { return _hudIndex; }

  // --- turns
  void OnGetTurn();
  void OnLostTurn();
  void ChangeDark(bool isDark);

  // --- counters
  void RefreshBuyoutHUD();
  void RefreshOwnedBlockCount();
  void RefreshMapAbilityGrade();
  void RefreshMarks();  // bankrupt, or gone

  // --- money
  void ShowMoney(int64_t money) { MoneyText->setText(moneyText(money)); }
  void ShowVey();
  // An amount that rises from the panel and counts up or down.
  engine::Routine DirectionMoneyInOut(int64_t before, int64_t after, bool isVey);
  engine::Routine CountMoney(int64_t before, int64_t after, float time);  // on the panel itself
  engine::Routine MoveMyHud(bool bUp);                                    // in front of a popup, or back
  // What is paid for the start money, on a plate beside the panel.
  engine::Routine ShowMovingVey(int64_t startMoney);
  engine::Pending PlayAtItsEdge(std::string_view clip);  // "_move_vey_out", of the top or the bottom
  static std::string moneyText(int64_t money);

  void RefreshRank(int32_t rank, bool isLate);  // late in a match, changes are shown with more noise

 private:
  void paint(int32_t colorIndex);
  void showCharacter();
  engine::Ref<engine::Object> counter(std::string_view path) const;  // below the side that opens inwards
  bool isOwn() const { return _hudIndex == 0; }

  engine::Routine ProcessLimitTime();
  engine::Routine BlinkProgressBar();
  bool isPaused() const;
  engine::Routine changeRank(int32_t rank, bool isLate);

  ingame_main* _main = nullptr;
  Player* _player = nullptr;
  int32_t _hudIndex = 0;
  bool _isDark = false;
  int32_t _rank = -1;
  bool _hasBeenFirst = false;

  Bound<widget::Label> NickName{this, "main/txt_name"};
  Bound<widget::Sprite> NameBG{this, "main/bg_name"}, HudBG{this, "main/bg_moneyinfo"};
  Bound<widget::Sprite> ChatacterBG{this, "main/bg_character"}, SpGradeBox{this, "main/box_grade"};
  Bound<widget::Texture> HudPortrait{this, "main/img_portrait"};
  Bound<engine::Object> HudUserInfoLine{this, "main/UserInfo_line"};
  Bound<engine::Object> Bankruptcy{this, "main/bankruptcy"};
  Bound<engine::Object> ExitPlayer{this, "exit_player", mayBeMissing};
  BoundList<engine::Object> IocnGrade{this, "main/iocn_grade/icon_grade_{1..12}"};

  Bound<widget::ProgressBar> LimitTimeProgressBar{this, "main/Progress Bar"};
  Bound<widget::Sprite> _limitTimeSprite{this, "main/Progress Bar/Foreground"};
  Bound<widget::ProgressBar> LimitTimeProgressBarWhite{this, "main/Progress Bar_white"};
  Bound<widget::Sprite> _limitTimeSpriteWhite{this, "main/Progress Bar_white/Foreground"};

  Bound<widget::Label> MoneyText{this, "main/txt_money"}, VeyText{this, "main/txt_vey"};
  Bound<engine::Object> VeyFree{this, "main/img_text_FREE"};
  Bound<widget::Label> MoveVeyText{this, "move_vey/move_txt_vey"};
  Bound<engine::Object> InChange{this, "Money_change/INGAME_MONEY_IN"};
  Bound<engine::Object> OutChange{this, "Money_change/INGAME_MONEY_OUT"};
  Bound<engine::Object> InChangeLoan{this, "Money_change/INGAME_LOAN_IN"};
  Bound<engine::Object> OutChangeLoan{this, "Money_change/INGAME_LOAN_OUT"};

  Bound<engine::Object> _rankBadge{this, "main/ranking/rank_ani"};
  Bound<widget::Label> RankText{this, "main/ranking/rank_ani/txt_rankingNum"};
  Bound<engine::Object> _firstAlert{this, "ranking_1st_alert"};
  Bound<engine::Object> _firstAgain{this, "ranking_1st_alert/img_retake"};
  Bound<engine::Object> _firstEver{this, "ranking_1st_alert/img_achievement"};
};
