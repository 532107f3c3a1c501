// Players may bet on their own block, which raises its toll. Each map has one of these popups,
// or one of its theme's.
#pragma once

#include <set>

#include "data/records/rows_map.h"
#include "match/popups/match_popup.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

class BoardBlock;
struct CAMP_COOK_DATA;

// The choice, and the button that confirms it and tells its fee.
class popup_bet : public popup_base {
 protected:
  enum class Confirm { nothing, withFee, free };

  void Init(ingame_popup_manager& popups) override;
  void OnClosed(bool bOk) override;
  void offer(int32_t blockID);  // fills it, with nothing chosen yet
  // The player's panel: stays behind the darkened board, rises in front of it, or joins the popup at its
  // place.
  enum class Hud { stays, rises, joins };
  void open(Hud hud);
  engine::Pending OnClosing() override;
  virtual void confirmBy(Confirm confirm);
  void showFee(int64_t fee);
  void showFree(bool free);  // a free match has no fees
  // What the second step costs: the first is taken off where it has been paid.
  int64_t secondFee(int32_t firstStep) const;

  const BoardBlock* block_ = nullptr;
  int32_t bettingType_ = 0;
  Bound<widget::Button> off_{this, "betting_button_off"};

 private:
  Hud hud_ = Hud::stays;
  Bound<engine::Object> hudPlace_{this, "HUD_01_position"};
  Bound<widget::Button> on_{this, "betting_button_on"};
  Bound<widget::Label> fee_{this, "betting_button_on/betting_fee"};
  Bound<widget::Label> back_{this, "betting_button_on/betting_fee/back"};
  Bound<engine::Object> free_{this, "betting_button_on/img_text_FREE"};
  Bound<engine::Object> arrow_{this, "betting_button_on/img_vey_arrow"};
};

// Shows the toll before and after.
class popup_toll_bet : public popup_bet {
 protected:
  void Init(ingame_popup_manager& popups) override;
  void offer(int32_t blockID);
  void confirmBy(Confirm confirm) override;
  void choose(int32_t bettingType, Confirm confirm, int64_t toll);
  int64_t currentToll() const;
  static double factorOf(int32_t buffType);
  int64_t tollWith(double betFactor, int32_t replacedBuff = 0) const;

 private:
  Bound<widget::Button> noneOn_{this, "betting_button_none"};
  Bound<widget::Label> blockName_{this, "text_block_name"};
  Bound<widget::Label> nowToll_{this, "text_now_toll"}, applyToll_{this, "text_apply_toll"};
  Bound<engine::Object> goToolTip_{this, "guide_tutorial"};
  BoundList<engine::Object> tips_{this, "guide_tutorial/{01..02}"};
};

// A single bet, to be taken or left.
class popup_betting : public popup_toll_bet {
 public:
  popup_betting() = default;
  void Show(int32_t blockID, int64_t curVeyMoney);

 protected:
  explicit popup_betting(int32_t step) : step_(step) {}
  void Init(ingame_popup_manager& popups) override;
  int64_t tollAfterBet() const;

  const int32_t step_ = 2;  // also the type of its buff
  Bound<widget::Button> none_{this, "betting_button_icon_x1"}, high_{this, "betting_button_icon_x4"};

 private:
  const BUFF_INFO* earlierBet() const;  // in the galaxy in which bets add up
  double factor() const;
  void mark(const Bound<engine::Object>* chosen);  // null: neither
  void SelectNoneBetting();
  void SelectHighBetting();

  Bound<engine::Object> noneMark_{this, "betting_button_icon_x1/img_select"};
  Bound<engine::Object> highMark_{this, "betting_button_icon_x4/img_select"};
  Bound<engine::Object> highTooDear_{this, "betting_button_icon_x4/disabled_type"};
  Bound<widget::Label> bettingLabel_{this, "betting_button_icon_x4/lb_betting"};
  Bound<engine::Object> galaxyTitleGo_{this, "batting_frame_popup/galaxy_title"};
  Bound<engine::Object> galaxyTextGo_{this, "INGAME_POPUP_BETTING/text_batting_galaxy"};
  Bound<engine::Object> defaultTextGo_{this, "INGAME_POPUP_BETTING/text_batting"};
  Bound<engine::Object> titleFrame_{this, "betting_frame_title/Frame"};
};

int32_t cookingTurns(const CAMP_COOK_DATA& dish);  // in this match

// Around the camp fire a dish may be offered in place of the bet.
class popup_betting_camp : public popup_betting {
 public:
  popup_betting_camp() : popup_betting(1) {}
  void Show(int32_t blockID, int64_t curVeyMoney, int32_t cook_id);  // -1: no dish

 private:
  void Init(ingame_popup_manager& popups) override;
  void chooseDish(bool cook);

  Bound<engine::Object> betting_cook_parents_{this, "betting_season_event_map"};
  Bound<widget::Button> none_cook_button_{this, "betting_season_event_map/betting_button_not_cooking"};
  Bound<engine::Object> none_select_cook_{this,
                                          "betting_season_event_map/betting_button_not_cooking/img_select"};
  Bound<widget::Button> betting_cook_button_{this, "betting_season_event_map/betting_button_icon_cooking"};
  Bound<engine::Object> able_select_cook_{this,
                                          "betting_season_event_map/betting_button_icon_cooking/img_select"};
  Bound<widget::Sprite> cook_sprite_{this,
                                     "betting_season_event_map/betting_button_icon_cooking/Sprite_food"};
  Bound<widget::Label> turn_cook_{
      this, "betting_season_event_map/betting_button_icon_cooking/text_cooking_turncount"};
};

// Two steps; the second can follow the first.
class popup_betting_stack : public popup_toll_bet {
 public:
  void Show(int32_t blockID, bool isEnableBetting2);

 private:
  void Init(ingame_popup_manager& popups) override;
  void SelectLowBetting();
  void SelectHighBetting();
  void mark(const Bound<engine::Object>* chosen);  // null: neither

  Bound<widget::Button> low_{this, "betting_button_icon_x2"}, high_{this, "betting_button_icon_x4"};
  Bound<engine::Object> lowMark_{this, "betting_button_icon_x2/img_select"};
  Bound<engine::Object> highMark_{this, "betting_button_icon_x4/img_select"};
  Bound<engine::Object> highLocked_{this, "betting_button_icon_x4/disabled_type"};
};

// Chocolate, then candy. The first that is offered is chosen when the popup opens. What is chosen is bet also
// when the time is over.
class popup_betting_sweety : public popup_bet {
 public:
  // -1: not offered, as candies are before their time. A `candyCount` of 0: the block has its candy already.
  void Show(int64_t playerID, int32_t blockID, int32_t chocoValue, int32_t candyCount);

 private:
  enum Sweet { cookie, choco, candy };  // the server knows them as no bet, the first and the second step
  void Init(ingame_popup_manager& popups) override;
  void OnClosed(bool bOk) override;
  engine::Routine ActiveButtonSelect(int64_t playerID, bool hasChoco, int32_t candyCount);
  void select(Sweet sweet);
  void mark(std::optional<Sweet> sweet);

  std::set<int64_t> showPopupPlayerListAfterCurtainCall_;  // who has seen the candy being opened
  Bound<widget::Button> cookie_{this, "betting_button_cookie"};
  Bound<widget::Button> choco_{this, "betting_button_choco"}, candy_{this, "betting_button_candy"};
  Bound<engine::Object> marks_[3] = {{this, "betting_button_cookie/img_select"},
                                     {this, "betting_button_choco/img_select"},
                                     {this, "betting_button_candy/img_select"}};
  Bound<engine::Object> infos_[3] = {{this, "info_cookie"}, {this, "info_choco"}, {this, "info_candy"}};
  Bound<widget::Label> chocoText_{this, "info_choco/text_batting"};
  Bound<engine::Object> candyLocked_{this, "betting_button_candy/disabled_type"};
  Bound<engine::Object> candyDone_{this, "betting_button_candy/complete_type"};
};
