// On a player's panel: the cash of the match and the Vey brought along, and the amounts that rise from it
// when they change.
#pragma once

#include "ui/bound.h"
#include "widgets/label.h"

class Player;

class HudPurses : public engine::Component {
 public:
  void Init(const Player& player, bool isHeard);  // only one panel's counting is heard

  void OnReadyForPlay();                                    // both, as they are
  void ShowNoMoney() { MoneyText->setText(moneyText(0)); }  // until it is counted in
  // What has just been added to each, once the changes before it have been seen.
  engine::Pending ShowChange(int64_t money, int64_t vey, bool veyFirst);
  engine::Routine CountMoney(int64_t before, int64_t after, float time);  // on the panel itself

  // --- the plate beside the panel
  void ShowMovingVey(int64_t vey) { MoveVeyText->setText(moneyText(vey)); }
  void CountMovingVey(int64_t before, int64_t after, float time);
  void HideMovingVey() { MoveVeyText->object().setActive(false); }

  bool showsChange() const {
    return OutChangeLoan->active() || InChange->active();
  }  // Vey falls, or cash rises
  bool hasEndlessVey() const;  // the boss of a raid may
  static std::string moneyText(int64_t money);

  void destroyed() override;

 private:
  struct Change {
    int64_t before, after;
  };
  engine::Routine DirectionOnUpdateMoney(engine::Pending earlier, Change money, Change vey, bool veyFirst);
  engine::Routine DirectionOnUpdatePlayMoney(Change money);
  engine::Routine DirectionOnUpdateVey(Change vey);
  engine::Routine DirectionMoneyInOut(Change change, bool isVey, bool isEndless);
  bool hasEndlessMoney() const;
  void showMoney();
  void showVey();
  void soundCounting(bool on);

  const Player* player_ = nullptr;
  bool isHeard_ = false, isCounting_ = false;
  engine::Pending lastChange_;

  Bound<widget::Label> MoneyText{this, "main/txt_money"}, VeyText{this, "main/txt_vey"};
  Bound<engine::Object> MoneyInfinite{this, "main/money_infinite"}, VeyInfinite{this, "main/vey_infinite"};
  Bound<engine::Object> VeyFree{this, "main/img_text_FREE"};
  Bound<widget::Label> MoveVeyText{this, "move_vey/move_txt_vey"};
  Bound<engine::Object> InChange{this, "Money_change/INGAME_MONEY_IN"};
  Bound<engine::Object> OutChange{this, "Money_change/INGAME_MONEY_OUT"};
  Bound<engine::Object> InChangeLoan{this, "Money_change/INGAME_LOAN_IN"};
  Bound<engine::Object> OutChangeLoan{this, "Money_change/INGAME_LOAN_OUT"};
  Bound<engine::Object> InChangeInfinite{this, "Money_change/INGAME_MONEY_IN_INFINITY"};
  Bound<engine::Object> OutChangeInfinite{this, "Money_change/INGAME_MONEY_OUT_INFINITY"};
};
