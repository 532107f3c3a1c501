// On a player's panel: the cash of the match and the Vey brought along, and the amounts that rise from it
// when they change.
#pragma once

#include "match/hud/counting_sound.h"
#include "text/bitmap_money.h"
#include "ui/bound.h"
#include "widgets/label.h"

class Player;

class HudPurses : public engine::Component {
 public:
  void Init(const Player& player, bool isHeard);  // only one panel's counting is heard

  void OnReadyForPlay();                     // shows both amounts, without counting
  void ShowNoMoney(int64_t startMoney = 0);  // until that is counted in, it is still among the Vey
  // Shows what has just been added to both, after the changes before it.
  engine::Pending ShowChange(int64_t money, int64_t vey, bool veyFirst);
  engine::Pending lastChange() const { return lastChange_; }  // over when all changes have been shown
  engine::Routine CountMoney(int64_t before, int64_t after, float time);  // on the panel itself

  // --- the plate beside the panel
  void ShowMovingVey(int64_t vey) { moveVeyText_->setText(text::bitmapMoney(vey)); }
  void CountMovingVey(int64_t before, int64_t after, float time);  // on the panel, too
  bool isMovingVeyShown() const { return moveVeyText_->object().parent()->active(); }
  void HideMovingVey() { moveVeyText_->object().setActive(false); }

  bool showsVeyFallOrCashRise() const { return veyOut_->active() || moneyIn_->active(); }
  bool hasEndlessVey() const;  // a raid's boss may have that

  void destroyed() override;

 private:
  struct Change {
    int64_t before, after;
  };
  engine::Routine DirectionOnUpdateMoney(engine::Pending earlier, Change money, Change vey, bool veyFirst);
  engine::Routine DirectionOnUpdatePlayMoney(Change money);
  engine::Routine DirectionOnUpdateVey(Change vey);
  engine::Routine DirectionMoneyInOut(Change change, bool isVey, bool isEndless);
  engine::Ref<engine::Object> changePanel(bool falls, bool isVey, bool isEndless) const;
  bool hasEndlessMoney() const;
  void showMoney();
  void showVey();
  void soundCounting(bool on);

  const Player* player_ = nullptr;
  bool isHeard_ = false;
  CountingSound counting_;
  engine::Pending lastChange_;

  Bound<widget::Label> moneyText_{this, "main/txt_money"}, veyText_{this, "main/txt_vey"};
  Bound<engine::Object> moneyInfinite_{this, "main/money_infinite"}, veyInfinite_{this, "main/vey_infinite"},
      moneyCaption_{this, "main/cash_title"};
  Bound<engine::Object> veyFree_{this, "main/img_text_FREE"};
  Bound<widget::Label> moveVeyText_{this, "move_vey/move_txt_vey"};
  Bound<engine::Object> moneyIn_{this, "Money_change/INGAME_MONEY_IN"};
  Bound<engine::Object> moneyOut_{this, "Money_change/INGAME_MONEY_OUT"};
  Bound<engine::Object> veyIn_{this, "Money_change/INGAME_LOAN_IN"};
  Bound<engine::Object> veyOut_{this, "Money_change/INGAME_LOAN_OUT"};
  Bound<engine::Object> endlessIn_{this, "Money_change/INGAME_MONEY_IN_INFINITY"};
  Bound<engine::Object> endlessOut_{this, "Money_change/INGAME_MONEY_OUT_INFINITY"};
};
