// Stepping stones: of each pair of glass blocks one holds. Who remembers the broken ones gets across.
#include "missions/stones/stones.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_lobby_event.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/tween.h"
#include "items/icons/item_parts.h"
#include "items/item_info.h"
#include "items/owned/mailbox.h"
#include "items/reward_toasts.h"
#include "missions/shared/guide_page.h"
#include "missions/shared/prize_alert.h"
#include "net/messages/lobby_events.h"
#include "rules/alert_marks.h"
#include "text/icon_texts.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/wait_overlays.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

namespace {

using engine::Object;
using engine::Routine;

constexpr int32_t unknown = -1, startStep = 0, goal = steppingGoal, lastStone = goal - 1;

// The left stone of the pair ahead; 0: there is none.
int32_t leftStoneAfter(int32_t step) {
  if (step < startStep || step >= lastStone - 1) return 0;
  return step % 2 == 0 ? step + 1 : step + 2;
}

// The player's own character. Its place holds the poses "idle", "happy", "sad" and "walk".
void showHero(Object& place) {
  const auto* row = tables()._itemCharacterMap.find(global().EquipInfo.character.iteminfo_char_ID);
  const std::string portrait = row ? row->largeportraitName.str() : "portrait_fox";
  const std::string name = portrait.substr(portrait.find('_') + 1);
  const bool sharesAtlas = name == "fox" || name == "penguin";
  const std::string sheet = sharesAtlas ? "character/" : "piece_" + name + "/";
  for (const auto& [pose, picture] :
       {std::pair("idle", "idle"), {"happy", "happy"}, {"sad", "sad"}, {"walk", "walk_1"}})
    if (const auto part = place.find(pose)) part->get<widget::Sprite>()->set(sheet + name + "_" + picture);
}

class BANNER_GUIDE_Stepping_Stone : public GuidePage {
 public:
  void created() override;
  void Show(const USER_GUIDE_POPUP&) override;
  void Leave() override {
    if (isJumping_) WaitOverlays::SetLockPacketLoadingImage(true);
    hold_.reset();
  }
  void fields(engine::FieldVisitor& f) override {
    f("_toastOffset", toastOffset_);
    f("_jumpPower", jumpPower_);
    f("_moveTime", moveTime_);
  }

 private:
  bool stands(int32_t stone) const { return shown_._steps[stone] >= 1; }
  const STEPPING_STONE_REWARD_INFO* reward() const {
    return tables().GetSteppingStoneReward(shown_._rewardId);
  }

  void Refresh();
  void ProcessSteps();
  void SetActiveGlass(int32_t stone, bool active);
  void showEffect(int32_t stone, std::string_view name, bool on);
  void OnClick_Step(int32_t stone);
  void OnClick_Reward();

  Routine attempt(int32_t stone);
  Routine RunSteppingStone();
  Routine MoveStep();
  Routine jumpOnto(Object& place);
  Routine SuccessProcess();
  Routine FailProcess();
  Routine GameClear();
  Routine coSetReward();
  void showReward();
  void play(std::string_view clip) {
    if (const auto player = goPlayer_->get<engine::ClipPlayer>()) player->replay(clip);
  }
  Object& place(int32_t step) {
    if (step == startStep) return *startPlace_;
    return step == goal ? *goalPlace_ : *stones_[step - 1];
  }

  Countdown remainTime_{this, "time/time_label"};
  Bound<widget::Label> lblRemainCount_{this, "ticket/lblPrice"},
      rewardCount_{this, "reward/reward_slot/label"};
  Bound<widget::Texture> rewardTexture_{this, "reward/icon"};
  Bound<Object> reward_{this, "reward"}, goRandomIcon_{this, "reward/reward_icon"},
      rewardEffect_{this, "reward/FX_Reward"}, stamp_{this, "reward/ico_stamp"},
      goPlayer_{this, "game/player"}, goGoalEffect_{this, "game/Env/FX_goal"},
      startPlace_{this, "game/Start/position"}, goalPlace_{this, "game/Env/Goal/position"};
  BoundList<Object> stones_{this, "game/Env/steps/{1..12}"},
      glass_{this, "game/Env/steps/{1..12}/eff_Glass_Block"};

  USER_STEPPING_STONE_INFO shown_;  // a copy, because the board may begin anew during a jump
  engine::Vec2 toastOffset_{0, -0.085F};
  float jumpPower_ = 0.1F, moveTime_ = 0.6F;  // in world units, as the page's places are, and seconds
  int32_t nextStep_ = unknown, lastStep_ = unknown, goLeft_ = 0;  // 0: no pair is offered
  bool isJumping_ = false;
  std::optional<InputHold> hold_;
};
const GuidePageClass<BANNER_GUIDE_Stepping_Stone, P_GC_REFRESH_STEPPING_STONE_INFO, P_GC_STEPPING_STONE_RUN>
    page{Define::USER_GUIDE_POPUP::STEPPING_STONE,
         "BANNER_GUIDE_Stepping_Stone",
         {.runs = [] { return steppingStones().season(); }, .canTake = util::IsNewSteppingStone}};
using Page = BANNER_GUIDE_Stepping_Stone;

void Page::created() {
  for (int32_t stone = 1; stone <= lastStone; ++stone)
    items::onTap(*glass_[stone - 1], *this, [this, stone] { OnClick_Step(stone); });
  items::onTap(*reward_, *this, [this] { OnClick_Reward(); });
  on<P_GC_REFRESH_STEPPING_STONE_INFO>(*this, [this](const P_GC_REFRESH_STEPPING_STONE_INFO&) {
    if (!isJumping_) Refresh();  // else after the jump
  });
}

void Page::Show(const USER_GUIDE_POPUP&) {
  isJumping_ = false;
  nextStep_ = unknown;
  goGoalEffect_->setActive(false);
  showHero(*goPlayer_);
  Refresh();
}

void Page::Refresh() {
  shown_ = steppingStones().UserSteppingStoneInfo;
  lastStep_ = shown_._lastStep;
  if (shown_._resetTime > 0) remainTime_.until(shown_._resetTime, text::timeLeftByClock);
  restart(coSetReward(), "coSetReward");
  const int32_t step = shown_._curStep;
  if (step >= startStep && step <= goal) goPlayer_->setWorldPosition(place(step).worldPosition());
  ProcessSteps();
  play("ingame_character_idle");
  lblRemainCount_->setText(std::to_string(std::max(shown_._remainCount, 0)));
  stamp_->setActive(util::IsClearSteppingStone());
}

void Page::ProcessSteps() {
  for (int32_t stone = 1; stone <= lastStone; ++stone) {
    showEffect(stone, "FX_selection_frame", false);
    stones_[stone - 1]->setActive(stands(stone));
    if (stands(stone)) SetActiveGlass(stone, true);
    showEffect(stone, "FX_success", false);
    showEffect(stone, "FX_failure", false);
  }
  goLeft_ = leftStoneAfter(shown_._curStep);
  if (goLeft_ > 0)
    for (const int32_t stone : {goLeft_, goLeft_ + 1}) showEffect(stone, "FX_selection_frame", true);
}

void Page::SetActiveGlass(int32_t stone, bool active) {
  if (active)
    stones_[stone - 1]->setActive(true);
  else
    showEffect(stone, "FX_selection_frame", false);
  if (const auto picture = glass_[stone - 1]->find("glass")) picture->setActive(active);
}

void Page::showEffect(int32_t stone, std::string_view name, bool on) {
  if (const auto effect = glass_[stone - 1]->find(name)) effect->setActive(on);
}

void Page::OnClick_Step(int32_t stone) {
  const bool isOffered = goLeft_ > 0 && (stone == goLeft_ || stone == goLeft_ + 1);
  if (isJumping_ || !isOffered || stone == shown_._curStep) return;
  start(attempt(stone));
}

void Page::OnClick_Reward() {
  if (const auto* row = reward())
    util::ShowPopupItemGetInfo(row->rewardInfo.reward_ItemType, row->rewardInfo.reward_iteminfoID);
}

// The guide can't be left before the jump was seen.
Routine Page::attempt(int32_t stone) {
  hold_.emplace();
  isJumping_ = true;
  nextStep_ = stone;
  WaitOverlays::SetLockPacketLoadingImage(false);
  const auto answer =
      co_await reply<P_GC_STEPPING_STONE_RUN>(NetworkProcess::Send_CG_STEPPING_STONE_RUN(stone));
  WaitOverlays::SetLockPacketLoadingImage(true);
  if (answer) {
    shown_ = answer->_info;
    co_await RunSteppingStone();
  }
  hold_.reset();
  isJumping_ = false;
  if (!answer) Refresh();
}

Routine Page::RunSteppingStone() {
  // Without a try left the server lets nobody start: the stone holds, and the player is not on it.
  const bool isStillAtStart = shown_._curStep == startStep && nextStep_ <= 2 && stands(nextStep_);
  if (isStillAtStart && shown_._remainCount == 0) {
    PopupManager::ShowToastID("Stone_not");
    co_return;
  }
  lblRemainCount_->setText(std::to_string(shown_._remainCount));
  if (stands(nextStep_))
    co_await SuccessProcess();
  else
    co_await FailProcess();
}

Routine Page::MoveStep() {
  for (const int32_t stone : {goLeft_, goLeft_ + 1}) showEffect(stone, "FX_selection_frame", false);
  co_await jumpOnto(place(nextStep_));
  if (!stands(nextStep_) || shown_._curStep != goal) co_return;
  nextStep_ = goal;
  co_await jumpOnto(place(goal));
}

Routine Page::jumpOnto(Object& place) {
  SoundManager::PlayEffect("FX_Mastery_Hop");
  play("ingame_character_move");
  co_await engine::Tween::jump(*goPlayer_, place.worldPosition(), jumpPower_, 1, moveTime_,
                               engine::Space::world);
}

Routine Page::SuccessProcess() {
  co_await MoveStep();
  const int32_t step = shown_._curStep;
  const bool isAtGoal = step == goal;
  SoundManager::PlayEffect(isAtGoal ? "FX_Musical_Fanfare" : "FX_Mastery_Land");
  constexpr const char* megaphone = "Sprite/icon_group/icon_craft/common_megaphone_icon";
  if (isAtGoal) {
    util::ShowIconToastAlpha("Stone_final", megaphone, {.playEffect = true, .offset = toastOffset_});
    goGoalEffect_->setActive(true);
  } else {
    if (step == shown_._lastStep && lastStep_ < step)
      util::ShowIconToastAlpha("Stone_sucess", megaphone, {.playEffect = true, .offset = toastOffset_});
    if (step > startStep && step <= lastStone) showEffect(step, "FX_success", true);
  }
  play("");
  co_await util::WaitAnimation(goPlayer_,
                               isAtGoal ? "ingame_character_success_fin" : "ingame_character_success");
  if (isAtGoal) co_await GameClear();
  Refresh();
}

Routine Page::FailProcess() {
  co_await MoveStep();
  SoundManager::PlayEffect("FX_Reveal_Crack");
  SetActiveGlass(nextStep_, false);
  showEffect(nextStep_, "FX_failure", true);
  co_await util::WaitAnimation(goPlayer_, "ingame_character_fail");
  co_await engine::seconds(1);
  util::ShowIconToastAlpha("Stone_fail", "Sprite/icon_group/icon_craft/glass_block",
                           {.offset = toastOffset_});
  Refresh();
}

Routine Page::GameClear() {
  if (const auto* row = reward()) {
    const engine::Pending seen = announcePrize(text::of("stones_won"), row->rewardInfo);
    hold_.reset();  // from now on the guide may be left
    co_await seen;
  }
  NetworkProcess::Send_CG_USER_MAIL_LIST();
  co_await engine::seconds(1);
  stamp_->setActive(true);
  SoundManager::PlayEffect("FX_Goods_Equip");
  co_await util::WaitAnimation(stamp_, "ico_stamp_in");
  marksChanged()();
}

// After a reset the new prize is uncovered once.
Routine Page::coSetReward() {
  if (steppingStonesReset) {
    rewardTexture_->object().setActive(false);
    rewardCount_->object().setActive(false);
    goRandomIcon_->setActive(true);
    co_await engine::realSeconds(0.2);
    goRandomIcon_->setActive(false);
    co_await util::WaitAnimation(reward_, "eff_Reward_opne");
    steppingStonesReset.set(false);
  } else {
    rewardEffect_->setActive(false);
    goRandomIcon_->setActive(false);
  }
  showReward();
}

void Page::showReward() {
  const auto* row = reward();
  if (row) {
    rewardTexture_->setPath(StringManager::GetTextureNameFromItemType(row->rewardInfo.reward_ItemType,
                                                                      row->rewardInfo.reward_iteminfoID));
    rewardCount_->setText(text::of(row->rewardText));
  }
  rewardTexture_->object().setActive(row != nullptr);
  rewardCount_->object().setActive(row != nullptr);
}

}  // namespace
