// The penalty kick: three characters, three balls each. The servers have decided each kick before it is
// taken; the player chooses the corner.
#include "app/application.h"
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/mini_game_requests.h"
#include "core/sound_manager.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "items/icons/reward_slots.h"
#include "items/owned/character.h"
#include "modes/minigames/shared/reward_popup.h"
#include "net/messages/errors.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "net/messages/packet_ids.h"
#include "ui/awaited_motions.h"
#include "ui/hud_switch.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/wait_lock.h"

namespace {

constexpr int32_t game = Define::MINIGAME_TYPE::penalty_kick;
constexpr std::string_view lesson = "tutorial_minigame_penalty";

class GUIminigamePenalty : public UIRootEx {
 public:
  void Initialize() override;
  void Release() override;

 private:
  enum Side { left, right };
  static constexpr int32_t MAX_BONUS_BOX_COUNT = 10;  // further ones earn nothing
  static constexpr int32_t MAX_SHOT_COUNT = 3;        // for each kicker
  static constexpr int32_t kickers = 3;

  void clear();
  void tellEnd();
  engine::Routine play();
  void ChangePlayer(int32_t index);
  engine::Routine getReady(bool isFirst);
  engine::Routine kick(Side side);
  engine::Routine showBoxes(bool fromLeft, bool fromRight);
  engine::Routine finish();
  void stopOrGoOn();
  void giveUp();
  void EndGame();

  void SetScore();
  void SetBonusBox(bool isShown);
  void SetBonusBoxCount();

  using Part = items::Part;
  Part goGameRoot_{this, "art_1_panel"}, keeper_{this, "art_1_panel/Goal_keeper/main_3d"},
      goSelectArrow_{this, "art_1_panel/select_arrow_alert"}, goStop_{this, "stop_popup"},
      rewardPlace_{this, "reward_popup"}, goMaxBoxCount_{this, "art_1_panel/score_box/box/max"},
      goNumBox_{this, "art_1_panel/score_box/box/num"};
  Part boxes_[2]{{this, "art_1_panel/img_box_left"}, {this, "art_1_panel/img_box_right"}};
  Part boxEffects_[2]{{this, "art_1_panel/eff_minigame_penalty_item_tail_L"},
                      {this, "art_1_panel/eff_minigame_penalty_item_tail_R"}};
  Part arrows_[2]{{this, "art_1_panel/select_arrow_alert/btn_arrow_left"},
                  {this, "art_1_panel/select_arrow_alert/btn_arrow_right"}};
  Part goOn_{this, "stop_popup/btn_ok"}, giveUp_{this, "stop_popup/btn_cancel"};
  BoundList<engine::Object> slots_{this, "art_1_panel/player/player_portrait_{01..03}"};
  BoundList<widget::Texture> portraits_{this, "art_1_panel/player/player_portrait_{01..03}/img_portrait"};
  BoundList<engine::Object> ballsLeft_{this, "art_1_panel/player/ball_check/on/ball_on_{01..03}"};
  BoundList<engine::Object> ballsKicked_{this, "art_1_panel/player/ball_check/off/ball_off_{01..03}"};
  Bound<widget::Label> uiLabelScore_{this, "art_1_panel/score_box/score_num"},
      uiLabelBoxCount_{this, "art_1_panel/score_box/box/num/box_num"},
      uiLabelCombo_{this, "art_1_panel/Goal_keeper/main_3d/result_goal/combo/num_combo"};

  MINIGAME_PENALTY outcomes_;
  std::vector<REWARD_ITEM_INFO> rewardList_;
  int32_t totalShotCount_ = 0, totalBoxCount_ = 0, totalScore_ = 0, currentComboCount_ = 0;
  int32_t baseScore_ = 0, comboScore_ = 0;  // of the kicker
  bool isCounted_ = false;                  // by the servers, until they hear of the end
  std::optional<Side> chosen_;
  std::optional<InputHold> hold_;  // from a kick until the next one can be taken
  engine::RoutineHandle playing_;
};
const TemplateClass<GUIminigamePenalty> registered{"GUIminigamePenalty", "MINIGAME_PENALTY_UI_ROOT"};

void GUIminigamePenalty::Initialize() {
  UIRootEx::Initialize();
  InitBack([this] { stopOrGoOn(); }, "art_1_panel/btn_stop");
  for (const Side side : {left, right}) items::onTap(*arrows_[side], *this, [this, side] { chosen_ = side; });
  items::onTap(*goOn_, *this, [this] { stopOrGoOn(); });
  items::onTap(*giveUp_, *this, [this] { giveUp(); });
  on<P_GC_MINIGAME_REWARD>(*this, [this](const P_GC_MINIGAME_REWARD& told) {
    rewardList_.push_back(items::rewardOf(told.userMailInfo));
  });
  // A result that didn't count brings no prize; the player has been told why.
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
    if (error.errorCode == PACKET_ERROR_CODE::ERROR_MINIGAME_END) EndGame();
  });
  showHud()(false);
  clear();
  playing_ = start(play());
}

// The screen may be left in the middle of a kick, by an invitation or a lost connection.
void GUIminigamePenalty::Release() {
  tellEnd();
  hold_.reset();
  showHud()(true);
  UIRootEx::Release();
}

void GUIminigamePenalty::clear() {
  rewardList_.clear();
  totalShotCount_ = totalBoxCount_ = totalScore_ = currentComboCount_ = baseScore_ = comboScore_ = 0;
  hold_.reset();
  goGameRoot_->setActive(true);
  items::hide(goStop_, rewardPlace_, goSelectArrow_, boxEffects_[left], boxEffects_[right]);
  SetBonusBox(false);
  SetBonusBoxCount();
  SetScore();
}

engine::Routine GUIminigamePenalty::play() {
  isCounted_ = true;
  std::optional<WaitLock> sign(std::in_place);
  const auto begun = co_await reply<P_GC_MINIGAME_START>(NetworkProcess::Send_CG_MINIGAME_START(game));
  sign.reset();
  if (!begun) {
    isCounted_ = false;
    co_return EndGame();
  }
  outcomes_ = begun->miniGamePenalty;
  miniGames().miniGameInfo.miniGamePenaltyData = outcomes_;
  while (totalShotCount_ < kickers * MAX_SHOT_COUNT) {
    if (totalShotCount_ % MAX_SHOT_COUNT == 0) ChangePlayer(totalShotCount_ / MAX_SHOT_COUNT);
    co_await getReady(totalShotCount_ == 0);
    hold_.reset();
    chosen_.reset();
    goSelectArrow_->setActive(true);
    SetBonusBox(outcomes_.m_box_or_not[totalShotCount_]);
    co_await engine::until([this] { return chosen_ && !goStop_->active(); });
    co_await kick(*chosen_);
  }
  start(finish());
}

// The kicker stands in the first slot, and those who follow move up.
void GUIminigamePenalty::ChangePlayer(int32_t index) {
  for (int32_t i = 0; i < kickers; ++i) {
    const auto next = minigames::chosenCharacter(index + i);
    slots_[i]->setActive(next != nullptr);
    ballsLeft_[i]->setActive(true);
    ballsKicked_[i]->setActive(false);
    portraits_[i]->setPath(minigames::portraitOf(next.get()));
  }
  const auto kicker = minigames::chosenCharacter(index);
  if (const auto* row = tables().GetMinigamePenaltyScore(kicker ? kicker->grade() : -1)) {
    baseScore_ = row->score;
    comboScore_ = row->combo_score;
  }
}

engine::Routine GUIminigamePenalty::getReady(bool isFirst) {
  if (const auto keeper = keeper_->get<engine::ClipPlayer>()) keeper->play("idle");
  auto* scene = SceneMessageEx::current();
  if (isFirst && scene && scene->ProcessTutorialLocal(lesson))
    co_await engine::until([] { return !IsGuideTutorialInProcess(); });
  co_await util::WaitAnimation(engine::Ref<engine::Object>(object()),
                               isFirst ? "minigame_penalty_in" : "minigame_penalty_again");
}

engine::Routine GUIminigamePenalty::kick(Side side) {
  hold_.emplace();
  goSelectArrow_->setActive(false);
  const int32_t shot = totalShotCount_;
  const bool isGoal = outcomes_.m_goal_or_not[shot];
  if (outcomes_.m_box_or_not[shot]) {
    SetBonusBox(false);
    // A goal earns both boxes, a saved ball the one on the other side.
    start(showBoxes(isGoal || side == right, isGoal || side == left));
    if (totalBoxCount_ < MAX_BONUS_BOX_COUNT) NetworkProcess::Send_CG_MINIGAME_REWARD(game, shot);
    totalBoxCount_ += isGoal ? 2 : 1;
    SetBonusBoxCount();
  }
  currentComboCount_ = isGoal ? currentComboCount_ + 1 : 0;
  uiLabelCombo_->setText(std::to_string(currentComboCount_));
  static constexpr std::string_view goals[]{"minigame_goal_l", "minigame_goal_r"},
      saves[]{"save_l", "save_r"};
  co_await util::WaitAnimation(keeper_.get(), isGoal ? goals[side] : saves[side]);
  if (isGoal) totalScore_ += baseScore_ + comboScore_ * currentComboCount_ + outcomes_.m_rand_score[shot];
  SetScore();
  ballsLeft_[shot % MAX_SHOT_COUNT]->setActive(false);
  ballsKicked_[shot % MAX_SHOT_COUNT]->setActive(true);
  ++totalShotCount_;
}

engine::Routine GUIminigamePenalty::showBoxes(bool fromLeft, bool fromRight) {
  co_await engine::seconds(0.25);
  boxEffects_[left]->setActive(fromLeft);
  boxEffects_[right]->setActive(fromRight);
  co_await engine::seconds(0.9);
  items::hide(boxEffects_[left], boxEffects_[right]);
}

void GUIminigamePenalty::tellEnd() {
  if (std::exchange(isCounted_, false)) NetworkProcess::Send_CG_MINIGAME_END(totalShotCount_, game);
}

// The last boxes' rewards arrive meanwhile.
engine::Routine GUIminigamePenalty::finish() {
  hold_.emplace();
  items::hide(goStop_, goSelectArrow_);
  tellEnd();
  co_await engine::seconds(2);
  goGameRoot_->setActive(false);
  hold_.reset();
  rewardPlace_->setActive(true);
  GUIminigameReward::at(*rewardPlace_).Show({game, totalScore_, rewardList_}, [this] { EndGame(); });
}

void GUIminigamePenalty::stopOrGoOn() {
  if (playing_.running()) goStop_->setActive(!goStop_->active());
}

void GUIminigamePenalty::giveUp() {
  if (!playing_.running()) return;
  playing_.end();
  start(finish());
}

void GUIminigamePenalty::EndGame() {
  hold_.reset();
  SoundManager::StopBGM();
  SoundManager::PlayLobbyBGM();
  global().ChangeScene(SCENE::SCENE_MINIGAME);
}

void GUIminigamePenalty::SetScore() { uiLabelScore_->setText(text::format("{0:0000}", totalScore_)); }

void GUIminigamePenalty::SetBonusBox(bool isShown) {
  for (const Part& box : boxes_) box->setActive(isShown);
}

void GUIminigamePenalty::SetBonusBoxCount() {
  const bool isFull = totalBoxCount_ >= MAX_BONUS_BOX_COUNT;
  goMaxBoxCount_->setActive(isFull);
  goNumBox_->setActive(!isFull);
  uiLabelBoxCount_->setText(std::to_string(totalBoxCount_));
}

struct MinigamePenaltySceneMessage : SceneMessageEx {
  void Initialize() override {
    const bool hasPlayedElsewhere = miniGames().MinigameScore(game) > 0;
    if (hasPlayedElsewhere) noteLessonHeard(std::string(lesson));
    SceneMessageEx::Initialize();
  }
};
const Scene<MinigamePenaltySceneMessage> scene{
    SCENE::SCENE_MINIGAME_PENALTY,
    "GUIminigamePenalty",
    "Prefab/MINIGAME_PENALTY_UI_ROOT",
    {.tutorials = true, .localTutorials = true, .backTo = [] { return SCENE::SCENE_MINIGAME; }}};

}  // namespace
