// The player picks three of 24 badges each day. On the next day one of the 24 is drawn.
#include "missions/lucky_draw/lucky_draw.h"

#include "core/sound_manager.h"
#include "data/records/rows_lobby_event.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "missions/shared/guide_page.h"
#include "net/messages/lobby_events.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/grid.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using engine::Routine;

constexpr int32_t picksADay = Define::MAX_LUCKY_DRAW_OPEN_COUNT;
constexpr int32_t badgeType = Define::ITEM_TYPE::ITEM_TYPE_BADGE;

const USER_LUCKY_DRAW_INFO& state() { return luckyDraw().UserLuckyDrawInfo; }
using enum LUCKY_DRAW_REWARD_INFO::Kind;
auto rewardsOf(LUCKY_DRAW_REWARD_INFO::Kind kind) { return tables().GetLuckyRewardInfo(kind); }

std::string badgeIcon(int32_t luckyDrawId) {
  return StringManager::GetTextureNameFromItemType(badgeType, tables().ConvertIdToBadgeId(luckyDrawId));
}

class BANNER_Lucky_Draw : public GuidePage {
 public:
  void Show(const USER_GUIDE_POPUP&) override {
    items::onTap(*goResultBtn_, *this, [this] { OnButtonRewardClick(); });
    goResultBtn_->setActive(false);
    showRewards(lucky_, rewardsOf(forLuckyBadge), false);
    showRewards(attend_, rewardsOf(forAttending), true);
    on<P_GC_LUCKY_DRAW_RUN>(*this, [this](const P_GC_LUCKY_DRAW_RUN&) { UpdateInfo(); });
    on<P_GC_REFRESH_LUCKY_DRAW_INFO>(*this, [this](const P_GC_REFRESH_LUCKY_DRAW_INFO&) { UpdateInfo(); });
    UpdateInfo();
  }

 private:
  struct Rewards {
    Rewards(engine::Component* owner, const std::string& row)
        : all{owner, "reward/" + row + "/reward_{1..2}"},
          icons{owner, "reward/" + row + "/reward_{1..2}/icon"},
          counts{owner, "reward/" + row + "/reward_{1..2}/label"} {}
    BoundList<engine::Object> all;
    BoundList<widget::Texture> icons;
    BoundList<widget::Label> counts;
  };

  void showRewards(const Rewards& row, const std::vector<const LUCKY_DRAW_REWARD_INFO*>& prizes,
                   bool canBeViewed) {
    for (size_t i = 0; i < row.all.size() && i < prizes.size(); ++i) {
      const REWARD_ITEM_INFO& prize = prizes[i]->_rewardInfo;
      row.icons[i]->setPath(
          StringManager::GetTextureNameFromItemType(prize.reward_ItemType, prize.reward_iteminfoID));
      row.counts[i]->setText(
          strings().GetCountStringFromItemType(prize.reward_ItemType, prize.reward_iteminfo_value));
      if (canBeViewed)
        items::onTap(*row.all[i], *this, [&prize] { util::OnPackageOrItemGetInfo(prize, -1); });
    }
  }

  void UpdateInfo() {
    if (state()._season < 1) return;
    const bool picks = state()._dailyReward;
    goResultBtn_->setActive(!picks);
    resultTime_.until(state()._resetTime, items::timeLeftText);
    if (picks) {
      time_.until(state()._resetTime, items::timeLeftText);
    } else {
      time_.stop();
      lblRemainTime_->setText("--:--:--");
    }
    hint_->setText(text::of(picks ? "lucky_draw_hint" : "lucky_draw_hint_result"));
    lblRemainCount_->setText(text::format("{0}/{1}", std::max(state()._remainCount, 0), picksADay));
    for (size_t slot = 0; slot < arrBadgeTexture_.size(); ++slot) {
      const int32_t id = state()._ids[slot];
      const bool isPicked = id > 0 && IsAlreadySelected(id);
      arrBadgeTexture_[slot]->setPath(badgeIcon(id));
      arrBadgeTexture_[slot]->setGrey(!isPicked);
      activated_[slot]->setActive(isPicked && picks);
      items::onTap(*badges_[slot], *this, [this, slot] { start(OnButtonBadgeClick(slot), "pick"); });
    }
  }

  static bool IsAlreadySelected(int32_t id) { return state().IsSelected(id); }

  Routine OnButtonBadgeClick(size_t slot) {
    const int32_t id = state()._ids[slot];
    if (!state()._dailyReward || state()._season < 1) co_return;
    if (state()._runCount >= picksADay && state()._remainCount <= 0)
      co_return PopupManager::ShowToastID("Bg_select_complete");
    if (IsAlreadySelected(id)) co_return PopupManager::ShowToastID("bg_other_select");
    if (state()._remainCount <= 0) co_return PopupManager::ShowToastID("Bg_ticket_fail");
    if (!co_await ask({.popupType = PopupType::LUCKY_DRAW_SELECT, .arg = id})) co_return;
    start(CoSelectBadge(slot));
    // The badge was lit before the answer. A refusal puts it out.
    if (!co_await reply<P_GC_LUCKY_DRAW_RUN>(NetworkProcess::Send_CG_LUCKY_DRAW_RUN(id))) UpdateInfo();
  }

  Routine CoSelectBadge(size_t slot) {
    SoundManager::PlayEffect("FX_Reveal_Fine");
    activated_[slot]->setActive(true);
    arrBadgeTexture_[slot]->setGrey(false);
    co_await util::DelayDeactiveByEffectAlive(*burst_[slot]);
  }

  void OnButtonRewardClick() {
    if (state()._dailyReward) return PopupManager::ShowToastID("Bg_already_reward");
    start(claim(), "claim");
  }

  Routine claim() {
    const auto answer = co_await reply<P_GC_LUCKY_DRAW_REWARD>(NetworkProcess::Send_CG_LUCKY_DRAW_REWARD());
    if (!answer) co_return;
    PopupManager::ShowPopupEx({.popupType = PopupType::LUCKY_DRAW_REWARD, .arg = *answer});
    UpdateInfo();
  }

  Label lblRemainTime_{this, "time/time_label"}, lblRemainCount_{this, "ticket/lblPrice"},
      hint_{this, "hint"};
  Countdown time_{this, "time/time_label"}, resultTime_{this, "result_btn/time_label_result"};
  BoundList<engine::Object> badges_{this, "badge_img/badge_{1..24}"},
      activated_{this, "badge_img/badge_{1..24}/FX_Activation"},
      burst_{this, "badge_img/badge_{1..24}/FX_select"};
  BoundList<widget::Texture> arrBadgeTexture_{this, "badge_img/badge_{1..24}/img"};
  Part goResultBtn_{this, "result_btn"};
  Rewards lucky_{this, "lucky"}, attend_{this, "attend"};
};

bool hasPicks() { return state()._remainCount > 0; }
bool hasResult() { return !state()._dailyReward; }  // of the badges that were picked last
const GuidePageClass<BANNER_Lucky_Draw, P_GC_REFRESH_LUCKY_DRAW_INFO, P_GC_LUCKY_DRAW_RUN,
                     P_GC_LUCKY_DRAW_REWARD>
    page{Define::USER_GUIDE_POPUP::LUCKY_DRAW,
         "BANNER_Lucky_Draw",
         {.runs = [] { return luckyDraw().season(); },
          .isDone = [] { return luckyDraw().isLastDay() && !hasResult() && now() < state()._resetTime; },
          .canTake = [] { return hasPicks() || hasResult(); },
          .marksLobby = [] { return hasPicks() || (luckyDraw().isLastDay() && hasResult()); },
          .subtitle = [] { return hasResult() ? text::of("bg_result_text") : std::string(); }}};

// --- "This one?"

class POPUP_lobby_popup_lucky_draw_select : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn/btn_no");
    items::onTap(*yes_, *this, [this] { Accept(); });
    name_->setText(strings().GetItemTypeString(badgeType, tables().ConvertIdToBadgeId(arg())));
    icon_->setPath(badgeIcon(arg()));
  }

 private:
  Label name_{this, "title/badge_name_label"};
  Bound<widget::Texture> icon_{this, "badge_img_select"};
  Part yes_{this, "btn/btn_yes"};
};
const Popup<POPUP_lobby_popup_lucky_draw_select> question{"POPUP_lobby_popup_lucky_draw_select"};

// --- the draw

class POPUP_common_popup_lucky_draw_reward : public PopupWith<P_GC_LUCKY_DRAW_REWARD> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    items::hide(goResultRoot_, goRewardRoot_, goSkip_);
    items::onTap(*goSkip_, *this, [this] { OnButton_btn_skip(); });
    backButtonEvent_ = BackButtonController::Keep(*this, [this] { OnButton_btn_skip(); });
    isLucky_ = arg()._luckyId > 0 && std::ranges::count(arg()._selected, arg()._luckyId) > 0;
    showPicks();
    showPrizes();
    show_ = start(CoShow());
  }

 private:
  enum class ESkipState { NONE, PRE, RESULT, REWARD };  // the phase that has begun last

  void showPicks() {
    size_t shown = 0;
    for (const auto& badge : picked_) badge->object().setActive(false);
    for (const int32_t id : arg()._selected) {
      if (id <= 0) continue;
      widget::Texture& badge = *picked_[shown++];
      badge.object().setActive(true);
      badge.setPath(badgeIcon(id));
      badge.setGrey(false);
      dicSelectBadge_[id] = &badge;
    }
    pickedGrid_->reposition();
  }

  void showPrizes() {
    const int64_t picks = std::ranges::count_if(arg()._selected, [](int32_t id) { return id > 0; });
    std::vector<std::pair<const REWARD_ITEM_INFO*, int64_t>> prizes;
    const auto add = [&](LUCKY_DRAW_REWARD_INFO::Kind kind, std::optional<int64_t> count = {}) {
      for (const LUCKY_DRAW_REWARD_INFO* row : rewardsOf(kind))
        prizes.emplace_back(&row->_rewardInfo, count.value_or(row->_rewardInfo.reward_iteminfo_value));
    };
    if (isLucky_) add(forLuckyBadge);
    add(forAttending);
    add(forEachPick, picks);
    if (prizes.size() > rewards_.size())
      engine::logWarning("lucky draw: no place for " + std::to_string(prizes.size() - rewards_.size()) +
                         " of the rewards");
    for (size_t i = 0; i < rewards_.size(); ++i) {
      rewards_[i]->setActive(i < prizes.size());
      if (i >= prizes.size()) continue;
      constexpr int overTheList = 40;
      auto& icon = ITEM_alltype_icon::at(*icons_[i]);
      icon.Initialize(*prizes[i].first, overTheList);
      icon.SetCountText(
          strings().GetCountStringFromItemType(prizes[i].first->reward_ItemType, prizes[i].second),
          overTheList);
    }
    rewardGrid_->reposition();
  }

  Routine CoShow() {
    const ESkipState begun = skipState_;
    if (begun == ESkipState::REWARD) co_return co_await leave();
    if (begun == ESkipState::NONE) co_await CoShowResultPre();
    if (begun != ESkipState::RESULT) co_await CoShowResult();
    co_await CoShowReward();
  }

  void enter(ESkipState phase) {
    skipState_ = phase;
    items::show(goResultRoot_, phase != ESkipState::REWARD);
    items::show(goRewardRoot_, phase == ESkipState::REWARD);
    goSkip_->setActive(true);
  }

  void title(bool isYellow, std::string_view key) {
    yellow_->object().setActive(isYellow);
    white_->object().setActive(!isYellow);
    (isYellow ? yellow_ : white_)->setText(text::of(key));
  }

  Routine CoShowResultPre() {
    enter(ESkipState::PRE);
    title(true, "bg_pre");
    co_await util::WaitAnimation(object(), "ani_reward_draw");
  }

  Routine CoShowResult() {
    enter(ESkipState::RESULT);
    drawn_->setPath(badgeIcon(arg()._luckyId));
    title(isLucky_, isLucky_ ? "bg_success" : "bg_fail");
    for (const auto& [id, badge] : dicSelectBadge_) badge->setGrey(id != arg()._luckyId);
    co_await util::WaitAnimation(object(), isLucky_ ? "ani_reward_winning" : "ani_reward_unwinnable");
  }

  Routine CoShowReward() {
    enter(ESkipState::REWARD);
    SoundManager::PlayEffect("FX_Upgrade_Success");
    for (int left = 10; left > 0; --left) {
      closeTime_->setText(text::of("lucky_draw_closes", left));
      co_await engine::realSeconds(1);
    }
    co_await leave();
  }

  Routine leave() {
    co_await util::WaitAnimation(object(), "ani_reward_out");
    Accept();
  }

  void OnButton_btn_skip() {
    if (isLeaving_) return;
    show_.end();
    object().getOrAdd<engine::ClipPlayer>().stop();
    isLeaving_ = skipState_ == ESkipState::REWARD;
    show_ = start(CoShow());
  }

  Part goResultRoot_{this, "background/result"}, goRewardRoot_{this, "background/reward"},
      goSkip_{this, "skip_btn"};
  Label yellow_{this, "background/result/label_title_yellow"},
      white_{this, "background/result/label_title_white"}, closeTime_{this, "background/reward/lblCloseTime"};
  Bound<widget::Texture> drawn_{this, "background/result/prize/badge_0"};
  BoundList<widget::Texture> picked_{this, "background/result/prize/badge_list/badge_{1..3}"};
  BoundList<engine::Object> rewards_{this, "background/reward/rewardlist/reward_{1..6}"},
      icons_{this, "background/reward/rewardlist/reward_{1..6}/PI_ICON"};
  Bound<widget::Grid> pickedGrid_{this, "background/result/prize/badge_list"},
      rewardGrid_{this, "background/reward/rewardlist"};
  std::map<int32_t, engine::Ref<widget::Texture>> dicSelectBadge_;
  engine::RoutineHandle show_;
  ESkipState skipState_ = ESkipState::NONE;
  bool isLucky_ = false, isLeaving_ = false;
};
const Popup<POPUP_common_popup_lucky_draw_reward> result{"POPUP_common_popup_lucky_draw_reward"};

}  // namespace
