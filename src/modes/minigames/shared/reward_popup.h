// What a finished mini-game has brought: a prize for its score, then a box with what was collected on the
// way. Each tap shows the next thing, and the last one leaves the game.
//
//   items::Part rewardPlace_{this, "reward_popup"};  // in the template: <object path="reward_popup"/>
//   GUIminigameReward::at(*rewardPlace_).Show({Define::MINIGAME_TYPE::tabtab, stepCount_, rewardList_},
//                                             [this] { ExitGame(); });
#pragma once

#include "app/input_hold.h"
#include "data/records/item_base.h"
#include "items/icons/item_parts.h"
#include "modes/minigames/shared/mini_games.h"

class GUIminigameReward : public engine::Component {
 public:
  enum class STATE { NONE, SCORE_REWARD, EMPTY, CLOSE, OPEN, OUT };
  struct Result {
    int32_t type = 0;  // of Define::MINIGAME_TYPE
    int32_t score = 0;
    std::vector<REWARD_ITEM_INFO> rewards = {};
  };

  static GUIminigameReward& at(engine::Object& place) {
    return items::placed<GUIminigameReward>(place, "Prefab/minigame/MINIGAME_REWARD_POPUP");
  }

  void Show(Result result, std::function<void()> leave);
  void OnClick_Back();  // a tap anywhere

 private:
  struct ScoreReward {
    int32_t score;
    const REWARD_ITEM_INFO* item;
  };
  std::optional<ScoreReward> scoreReward() const;

  void SetState(STATE state);
  void showScore();
  engine::Routine CoScoreReward();
  engine::Routine CoBox(bool isEmpty);
  engine::Routine CoOpenDirection();

  using Part = items::Part;
  Part goScoreReward_{this, "PI_MINIGAME_ALERT"}, goCloud_{this, "frame"},
      goNewRecord_{this, "score/new_score"}, grid1_{this, "reward/grid_reward"}, tapArea_{this, "LockInput"},
      emptyBox_{this, "pivot_box/MINIGAME_REWARD_BOX0"}, fullBox_{this, "pivot_box/MINIGAME_REWARD_BOX3"};
  BoundList<engine::Object> cgDescReward_{this, "desc_label/{1..2}"};
  BoundList<engine::Object> slots_{this, "reward/grid_reward/{1..10}"};
  BoundList<engine::Object> items_{this, "reward/grid_reward/{1..10}/main"};
  BoundList<widget::Texture> pictures_{this, "reward/grid_reward/{1..10}/main/size/inmoney_01"};
  BoundList<widget::Label> amounts_{this, "reward/grid_reward/{1..10}/main/count"};
  Bound<widget::Grid> grid_{this, "reward/grid_reward"};
  Bound<widget::Label> lblScore_{this, "score/score_num"}, threshold_{this, "PI_MINIGAME_ALERT/score"},
      prize_{this, "PI_MINIGAME_ALERT/name"};
  Bound<widget::Texture> prizePicture_{this, "PI_MINIGAME_ALERT/PI_ICON/MINIGAME_ITEM/main/size/inmoney_01"};

  STATE state_ = STATE::NONE;
  int32_t dayWeek_ = 0;
  Result result_;
  std::optional<ScoreReward> prizeForScore_;
  std::function<void()> leave_;
};
