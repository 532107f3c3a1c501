// Money that changes hands in a match: notes fly from one player's panel to another's, or from and to the
// bank, piles beside the panels grow and shrink, and the new amounts are counted.
#pragma once

#include <array>

#include "engine/component.h"
#include "match/core/player.h"

class BoardBlock;
class MatchHud;
class MatchStage;

class money_control : public engine::Component {
 public:
  static constexpr int32_t bank = -1;

  void Init(MatchStage& stage, MatchHud& hud);
  void Listen(const Player& player);

  // From whom to whom, by the places of their panels, and what each has before and after.
  struct Transfer {
    int32_t from = bank, to = bank;
    int64_t fromBefore = 0, fromAfter = 0, toBefore = 0, toAfter = 0;
    int64_t amount() const { return fromBefore - fromAfter; }
  };
  engine::Routine PlayMoveMoney(Transfer transfer);
  engine::Routine PlayMoveMoneyToTempleSafe(int64_t moveMoneyValue);  // from the board, past all panels

  // How large a pile an amount makes: 0 to 6, by its share of the start money.
  static int32_t GetMoneyLevel(int64_t money);
  void RefreshIngameRankUI();
  void ShowMoneyBox();  // what lies on the reward block now

  void destroyed() override;

 private:
  using Place = engine::Ref<engine::Object>;
  struct Side {  // of a panel, or the bank, which has no piles
    Place before, after, fly, flyReverse;
    int flights = 0;
    engine::Pending appearing = {};
  };
  Side& side(int32_t hudIndex) { return sides_.at(hudIndex + 1); }

  Transfer between(const MoneyMove& move) const;
  engine::Routine moveMoney(MoneyMove move);
  // What has been paid as tax lies on the reward block until somebody comes for it.
  void fillMoneyBox(bool onlyPlain);  // not a raid's box
  void showBoxAt(const BoardBlock& block, bool isFilled);
  engine::Pending updateMoney(const Player& player, int64_t money, int64_t vey, bool veyFirst);

  class RouteTaken;
  engine::Routine appear(Side& side, int64_t money);
  engine::Routine leave(Transfer transfer);
  engine::Routine arrive(Transfer transfer);
  engine::Routine disappear(Side& side, int64_t money);
  engine::Routine greetNotes(Side& receiver, int64_t money);
  void showTotal(int64_t amount);
  void speak(const Transfer& transfer) const;

  engine::Ref<MatchStage> stage_;
  engine::Ref<MatchHud> hud_;
  std::array<Side, 5> sides_;
  Place moneyText_;  // how much is under way
  int64_t curMoveMoney_ = 0;
  static constexpr int32_t nobody = -2;
  int32_t curFrom_ = nobody, curTo_ = nobody;  // of the flight begun last
};
