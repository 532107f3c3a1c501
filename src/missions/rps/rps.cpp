// Rock, paper, scissors against the house: a challenge, a pick, and a bonus for wins in a row.
#include "missions/rps/rps.h"

#include <deque>

#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/mailbox.h"
#include "missions/shared/guide_page.h"
#include "missions/shared/prize_alert.h"
#include "net/messages/mini_games.h"
#include "text/icon_texts.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"
#include "widgets/texture.h"

namespace {

using Hand = Define::RPS_TYPE;
using Result = Define::RPS_WIN_TYPE;

constexpr int hands = Hand::MAX, streakBonuses = 3, results = 3;
constexpr const char* rock_texture_path = "Sprite/icon_group/icon_craft/Craft_Rock_E";
constexpr const char* paper_texture_path = "Sprite/icon_group/icon_craft/Craft_Paper_E";
constexpr const char* scissors_texture_path = "Sprite/icon_group/icon_craft/Craft_Scissor_E";
constexpr const char* question_texture_path = "Sprite/icon_group/icon_craft/Craft_Question";

// Each hand loses to the next, and the last to the first.
int32_t resultOf(int32_t own, int32_t house) {
  if (own == house) return Result::Draw;
  return house - own == 1 || house - own == -2 ? Result::Lose : Result::Win;
}

std::string_view titleOf(int32_t result) {
  constexpr std::string_view titles[] = {"str_rps_result_win", "str_rps_result_draw", "str_rps_result_lose"};
  return titles[result - Result::Win];
}

class BANNER_GUIDE_RPS : public GuidePage {
 public:
  void created() override;
  void Show(const USER_GUIDE_POPUP&) override;

 private:
  // Shown one after the other, so that a streak's bonus waits for the play that has brought it.
  using News = std::variant<P_GC_PLAY_RPS, P_GC_REWARD_RPS_STREAK>;

  void showRewards();
  void ResetRPS();
  void OnButton_btn_Challenge();
  void SelectRPS();
  void pick(int32_t hand);
  void Refresh();
  engine::Routine CoRpsRunStreakReward();
  engine::Routine CoPlayRPS(P_GC_PLAY_RPS packet);
  engine::Routine CoRewardRPSStreak(P_GC_REWARD_RPS_STREAK packet);
  void play(const Bound<engine::Object>& button, std::string_view clip) {
    if (const auto player = button->get<engine::ClipPlayer>()) player->replay(clip);
  }

  std::array<Bound<engine::Object>, hands> goBtnRPS_{
      {{this, "btn_rock"}, {this, "btn_paper"}, {this, "btn_scissors"}}};
  std::array<Bound<widget::Texture>, hands> textureRPS_{
      {{this, "btn_rock/Texture"}, {this, "btn_paper/Texture"}, {this, "btn_scissors/Texture"}}};
  std::array<Bound<engine::Object>, hands> goTouchPointRPS_{
      {{this, "btn_rock/Touch Point"}, {this, "btn_paper/Touch Point"}, {this, "btn_scissors/Touch Point"}}};
  Bound<engine::Object> goBtnChallenge_{this, "btn_Chanllenge"},
      goFXBtnActivation_{this, "btn_Chanllenge/FX_Btn_Activation"},
      goFXBtnPush_{this, "btn_Chanllenge/FX_Btn_Push"}, goCheck_{this, "check"},
      question_{this, "btn_Question mark"};
  Bound<widget::Texture> textureResult_{this, "btn_Question mark/Texture"};
  Bound<widget::Label> lblChallengeNumber_{this, "btn_Chanllenge/Background/Label (1)"};
  Bound<widget::ProgressBar> uiProgressBar_{this, "Bonus/gauge_bar"};
  BoundList<widget::Label> streakCounts_{this, "Bonus/Label_Winning streak{1..3}"};
  BoundList<engine::Object> goClearMarkStreak_{this, "Bonus/bonus{1..3}/Clear"},
      goFXStreak_{this, "Bonus/bonus{1..3}/FX_VictoryBonus"}, streakIcons_{this, "Bonus/bonus{1..3}/PI"};
  BoundList<widget::Texture> textureChallengeReward_{this, "Challenge Reward/Image_Challenge{1..3}"};
  BoundList<widget::Label> lblChallengeRewardCount_{this, "Challenge Reward/The Number_{1..3}"};

  std::deque<News> queRunStreakReward_;
  bool isWaiting_ = false;  // for the house's hand
};
const GuidePageClass<BANNER_GUIDE_RPS, P_GC_REFRESH_RPS_INFO, P_GC_PLAY_RPS, P_GC_REWARD_RPS_STREAK> page{
    Define::USER_GUIDE_POPUP::ROCK_PAPER_SCISSORS, "BANNER_GUIDE_RPS", {.canTake = util::hasRPSChallenge}};
using Page = BANNER_GUIDE_RPS;

void Page::created() {
  showRewards();
  on<P_GC_REFRESH_RPS_INFO>(*this, [this](const P_GC_REFRESH_RPS_INFO&) { Refresh(); });
  on<P_GC_PLAY_RPS>(*this, [this](const P_GC_PLAY_RPS& one) { queRunStreakReward_.push_back(one); });
  on<P_GC_REWARD_RPS_STREAK>(
      *this, [this](const P_GC_REWARD_RPS_STREAK& one) { queRunStreakReward_.push_back(one); });
}

void Page::showRewards() {
  const auto& bonuses = tables()._listRPSBonusInfo;
  if (std::ssize(bonuses) < streakBonuses)
    engine::logError("DataManager.instance._listRPSBonusInfo.Count is wrong");
  for (int slot = 0; slot < std::min<int>(streakBonuses, std::ssize(bonuses)); ++slot) {
    const RPS_BONUS_INFO& bonus = bonuses[slot];
    streakCounts_[slot]->setText(text::of("rps_wins_in_a_row", bonus._winCount));
    auto& icon = ITEM_alltype_icon::at(*streakIcons_[slot]);
    icon.Initialize(bonus._rewardInfo);
    icon.SetCountText(text::format("{0:N0}", text::countOf(bonus._rewardInfo)));
  }
  for (int32_t result = Result::Win; result <= results; ++result) {
    const REWARD_ITEM_INFO* reward = tables().GetRPSRewardInfo(result);
    if (reward == nullptr) return engine::logError("DataManager.instance._listRPSRewardInfo.Count is wrong");
    textureChallengeReward_[result - 1]->setPath(
        StringManager::GetTextureNameFromItemType(reward->reward_ItemType, reward->reward_iteminfoID));
    lblChallengeRewardCount_[result - 1]->setText(text::timesText(*reward));
  }
}

void Page::Show(const USER_GUIDE_POPUP&) {
  queRunStreakReward_.clear();
  isWaiting_ = false;
  start(CoRpsRunStreakReward());
  ResetRPS();
  Refresh();
  NetworkProcess::Send_CG_REFRESH_RPS_INFO();
}

void Page::ResetRPS() {
  constexpr float restingHeight = -102;
  goCheck_->setActive(false);
  for (int hand = 0; hand < hands; ++hand) {
    engine::Object& button = *goBtnRPS_[hand];
    button.setPosition({button.position().x, restingHeight, 0});
    textureRPS_[hand]->setShader("Unlit/Transparent Colored GrayScale");
    goTouchPointRPS_[hand]->setActive(false);
    widget::Listener::of(button).click.clear();
    play(goBtnRPS_[hand], "Rock_Paper_Scissors_01");
  }
  items::onTap(*goBtnChallenge_, *this, [this] { OnButton_btn_Challenge(); });
  goFXBtnPush_->setActive(false);
  textureResult_->setPath(question_texture_path);
}

void Page::OnButton_btn_Challenge() {
  if (util::GetCurrentRPSChallenge() < 1) return PopupManager::ShowToastID("str_rps_no_challenge_count");
  SelectRPS();
}

void Page::SelectRPS() {
  SoundManager::PlayEffect("FX_READY");
  goFXBtnPush_->setActive(true);
  goFXBtnActivation_->setActive(false);
  for (int32_t hand = 0; hand < hands; ++hand) {
    textureRPS_[hand]->setShader("Unlit/Transparent Colored");
    goTouchPointRPS_[hand]->setActive(true);
    play(goBtnRPS_[hand], "Rock_Paper_Scissors_02");
    items::onTap(*goBtnRPS_[hand], *this, [this, hand] { pick(hand); });
  }
  play(question_, "Btn_question_Loop_ani");
  widget::Listener::of(*goBtnChallenge_).click.clear();
}

void Page::pick(int32_t hand) {
  if (std::exchange(isWaiting_, true)) return;
  SoundManager::PlayEffect("FX_Dice_Swing");
  start([](Page& page, int32_t hand) -> engine::Routine {
    if (co_await reply<P_GC_PLAY_RPS>(NetworkProcess::Send_CG_PLAY_RPS(hand))) co_return;
    page.isWaiting_ = false;  // the refusal was shown to the player
    page.ResetRPS();
    page.Refresh();
  }(*this, hand));
}

void Page::Refresh() {
  const USER_RPS_INFO& own = userRPSInfo();
  const int32_t challenges = util::GetCurrentRPSChallenge();
  lblChallengeNumber_->setText(std::to_string(challenges));
  goFXBtnActivation_->setActive(challenges > 0);
  const auto& bonuses = tables()._listRPSBonusInfo;
  for (int slot = 0; slot < std::min<int>(streakBonuses, std::ssize(bonuses)); ++slot) {
    const bool isReceived = slot < own.winStreakRewardId;
    goClearMarkStreak_[slot]->setActive(isReceived);
    goFXStreak_[slot]->setActive(!isReceived && own.winStreak >= bonuses[slot]._winCount);
  }
  uiProgressBar_->setValue(tables().GetRPSStreakValue(own.winStreak));
}

engine::Routine Page::CoRpsRunStreakReward() {
  while (true) {
    co_await engine::until([this] { return !queRunStreakReward_.empty(); });
    const News news = queRunStreakReward_.front();
    queRunStreakReward_.pop_front();
    if (const auto* played = std::get_if<P_GC_PLAY_RPS>(&news))
      co_await CoPlayRPS(*played);
    else
      co_await CoRewardRPSStreak(std::get<P_GC_REWARD_RPS_STREAK>(news));
  }
}

engine::Routine Page::CoPlayRPS(P_GC_PLAY_RPS packet) {
  constexpr const char* pictures[] = {rock_texture_path, paper_texture_path, scissors_texture_path};
  goCheck_->setActive(true);
  for (int32_t hand = 0; hand < hands; ++hand) {
    goTouchPointRPS_[hand]->setActive(false);
    play(goBtnRPS_[hand], hand == packet._selectValue ? "Rock_Paper_Scissors_03" : "Rock_Paper_Scissors_04");
  }
  if (packet._rpsValue >= 0 && packet._rpsValue < hands)
    textureResult_->setPath(pictures[packet._rpsValue]);
  else
    engine::logError("GC_PLAY_RPS: there is no hand " + std::to_string(packet._rpsValue));
  const int32_t result = resultOf(packet._selectValue, packet._rpsValue);
  if (const auto player = question_->get<engine::ClipPlayer>()) player->stop();
  co_await util::WaitAnimation(question_, "Btn_question_mark_ani");

  constexpr const char* sounds[] = {"FX_Musical_Fanfare", "FX_dice_normal", "FX_Upgrade_Fail"};
  SoundManager::PlayEffect(sounds[result - Result::Win]);
  engine::Pending seen;
  if (const REWARD_ITEM_INFO* reward = tables().GetRPSRewardInfo(result))
    seen = announcePrize(text::of(titleOf(result)), *reward, result == Result::Win);
  isWaiting_ = false;
  ResetRPS();
  Refresh();
  co_await seen;
}

engine::Routine Page::CoRewardRPSStreak(P_GC_REWARD_RPS_STREAK packet) {
  co_await engine::realSeconds(1);
  const auto& bonuses = tables()._listRPSBonusInfo;
  const auto bonus = std::ranges::find(bonuses, packet._winStreakRewardId, &RPS_BONUS_INFO::_id);
  if (bonus == bonuses.end()) {
    engine::logError("GC_REWARD_RPS_STREAK: there is no bonus " + std::to_string(packet._winStreakRewardId));
  } else {
    SoundManager::PlayEffect("FX_Musical_Fanfare");
    announcePrize(text::of("str_rps_reward_streak", bonus->_winCount), bonus->_rewardInfo, true);
  }
  textureResult_->setPath(question_texture_path);
  Refresh();
  NetworkProcess::Send_CG_USER_MAIL_LIST();
}

}  // namespace
