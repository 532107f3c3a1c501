// The jackpot: a ticket that matches fill and that is scratched once it is full, and who has won.
#include "app/game_global.h"
#include "app/schedules.h"
#include "commerce/jackpot/jackpot_requests.h"
#include "commerce/jackpot/scratch_coat.h"
#include "core/list_ex.h"
#include "core/sound_manager.h"
#include "data/records/codec.h"
#include "data/records/jackpot_data.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "net/messages/jackpot.h"
#include "rules/event_times.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"

namespace {

using engine::Broker;
using engine::Vec2;
using items::Part;
using Label = Bound<widget::Label>;

constexpr int32_t lastPrize = 4;  // the ranks behind it win nothing
constexpr float enough = 0.62f;  // the part of the coat that has to be scratched off; the rest then falls off
constexpr float patience = 1.4f;  // seconds without a touch until the coin goes on by itself

// It ends with the ladder's. 0: not told yet.
int64_t seasonEnd() {
  const Schedules::Round* lastRound = schedules().GetLastRoundGeniusScheduleInfo();
  return lastRound ? lastRound->endTime : 0;
}

struct Winner {
  UserInfo userInfo;
  int64_t prize = 0;
  int32_t rank = 0;         // the rank in the running season
  int32_t season = 0;       // the season in which the player won; 0: the running one
  bool isRewarded = false;  // the reward of that season was taken
};

// Another one may have taken the place of each.
std::vector<std::pair<int64_t, int64_t>> winnersOf(const auto& list) {
  std::vector<std::pair<int64_t, int64_t>> all;
  for (const auto& winner : list) all.emplace_back(winner.userInfo.userkey(), winner.jackpotValue);
  return all;
}

struct ITEM_jackpot_rank_list : ListRow<Winner> {
  void Show(const Winner& winner) override {
    const bool isHistory = winner.season > 0;
    ITEM_UserPic::at(*_itemUserPic).Refresh(winner.userInfo);
    const std::string guild = util::guildNameOf(winner.userInfo);
    _lblName->setText(winner.userInfo.nickname);
    _lblGuild->setText(guild);
    constexpr float middle = 2, aboveGuild = 20;
    engine::Object& name = _lblName->object();
    name.setPosition({name.position().x, guild.empty() ? middle : aboveGuild, 0});
    _goSeasonGrade->setActive(!isHistory);
    _goHistoryGrade->setActive(isHistory);
    util::SetJackpotRank(isHistory ? *_goHistoryGrade : *_goSeasonGrade,
                         isHistory ? winner.season : winner.rank, isHistory);
    _lblPrize->setText(StringManager::GetStringFromJackpotMoney(winner.prize));
    reward_->setActive(isHistory && !winner.isRewarded);
    rewarded_->setActive(isHistory && winner.isRewarded);
    const REWARD_ITEM_INFO& gift = *tables().JackpotOtherRewardInfo;
    collect_->setText(text::of("jackpot_collect", strings().GetCountStringFromItemType(
                                                      gift.reward_ItemType, gift.reward_iteminfo_value)));
    items::onTap(*reward_, *this,
                 [this] { NetworkProcess::Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(item().season); });
    items::onTap(*rewarded_, *this, [] { PopupManager::ShowToastID("already_get_reward"); });
  }

  Part _itemUserPic{this, "PI_ICON"}, _goSeasonGrade{this, "grade"}, _goHistoryGrade{this, "season"},
      reward_{this, "btn_reward_on"}, rewarded_{this, "btn_reward_off"};
  Label _lblName{this, "name"}, _lblGuild{this, "desc"}, _lblPrize{this, "prize"},
      collect_{this, "btn_reward_on/label"};
};

class POPUP_common_popup_jackpot : public POPUP_Base {
 public:
  void OnInitialized() override;
  void destroyed() override {
    resetTicket();
    POPUP_Base::destroyed();
  }

 private:
  enum class BtnType { Jackpot, Season, History };
  enum class ScratchState { None, Asked, Scratching, Result };

  const JACKPOT_DATA& jackpot() const { return UserJackpotData(); }
  bool isFull() const { return jackpot().IsCanPlayJackot(*tables().JackpotAmountInfo); }

  void showSeasonEnd();
  void loadWinners();
  void markTabs();
  void Refresh();
  void SetTab(BtnType tab);
  void SetJackpot();
  void SetJackpotNum(int32_t lucky, std::array<int32_t, 4> drawn);

  void OnButton_btn_scratch();
  engine::Routine ask();
  engine::Routine PlayScratch(JACKPOT_INFO info);
  engine::Routine reveal(bool isWin);
  void scratchAt(Vec2 touch);
  void endStroke();
  void OnButton_btn_skip();
  void OnButton_btn_close();
  void finish(const JACKPOT_INFO& info);
  void resetTicket();
  void setState(ScratchState state) {
    scratchState_ = state;
    if (skipCollider_) skipCollider_->setActive(state == ScratchState::Scratching);
  }

  Tabs<BtnType> btnTabs_{this,
                         {{BtnType::Jackpot, "tab/jackpot_tab", "jackpot"},
                          {BtnType::Season, "tab/season_winner", "jackpot_list"},
                          {BtnType::History, "tab/history_winner", "jackpot_list"}}};
  Rows<ITEM_jackpot_rank_list> grReuse_{this, "jackpot_list/ScrollView",
                                        "Prefab/GUI/Jackpot/ITEM_JACKPOT_RANK_LIST"};
  Label lblSeason_{this, "jackpot/season/label_season"}, pot_{this, "jackpot/save_money/label_vey"},
      gaugeText_{this, "jackpot/gauge/label_gauge"}, lucky_{this, "jackpot/ticket/scratch/numbers/lucky"};
  Countdown lblSeasonTime_{this, "jackpot/season/label_time"};
  Bound<widget::ProgressBar> gauge_{this, "jackpot/gauge/img_gauge"};
  BoundList<widget::Label> drawn_{this, "jackpot/ticket/scratch/numbers/pair_{1..4}"};
  BoundList<engine::Object> rings_{this, "jackpot/ticket/scratch/numbers_on/img_pair_{1..4}"};
  Part ticket_{this, "jackpot/ticket/img_ticket"}, goGameStart_{this, "jackpot/ticket/game_start"},
      play_{this, "jackpot/ticket/game_start/play"}, wait_{this, "jackpot/ticket/game_start/wait"},
      goScratch_{this, "jackpot/ticket/scratch"}, numbers_{this, "jackpot/ticket/scratch/numbers"},
      numbersOn_{this, "jackpot/ticket/scratch/numbers_on"}, coin_{this, "jackpot/ticket/scratch/coin"},
      full_{this, "jackpot/gauge/label_gauge_max"}, hint_{this, "jackpot/ticket/scratch/hint"};
  Bound<ScratchCoat> coat_{this, "jackpot/ticket/scratch/coat"};
  Part skipCollider_{this, "skip"}, skipArea_{this, "skip/area"}, help_{this, "jackpot/btn_tooltip"},
      goTooltip_{this, "jackpot/tooltip_option"};

  ScratchState scratchState_ = ScratchState::None;
  std::vector<Winner> lstSeasonWinners_, lstHistoryWinners_;
  double touchedAt_ = 0, soundedAt_ = 0;
  bool isTouching_ = false;
  engine::RoutineHandle scratching_, revealing_;
};

const TemplateClass<ITEM_jackpot_rank_list> row{"ITEM_jackpot_rank_list", "ITEM_JACKPOT_RANK_LIST"};
const Popup<POPUP_common_popup_jackpot> registered{"POPUP_common_popup_jackpot"};

void POPUP_common_popup_jackpot::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { OnButton_btn_close(); });
  loadWinners();
  markTabs();

  listen(Broker::common().received<P_GC_JACKPOT_BUY>(), [this](const P_GC_JACKPOT_BUY& reply) {
    scratching_.end();
    revealing_.end();
    scratching_ = start(PlayScratch(reply._jackpot));
  });
  listen(Broker::common().received<P_GC_JACKPOT_RECEIVE_HISTORY_REWARD>(),
         [this](const P_GC_JACKPOT_RECEIVE_HISTORY_REWARD&) {
           PopupManager::ShowToastID("AD_reward_alert_desc");
           Refresh();
         });
  // A ticket that is being scratched shows them afterwards.
  listen(engine::changesOf([this] {
           return std::tuple(data::contentOf(jackpot().UserJackpotInfo()), jackpot().AccumedVey(),
                             winnersOf(jackpot().SeasonWinners()), winnersOf(jackpot().HistoryWinners()));
         }),
         [this] {
           if (scratchState_ == ScratchState::None) Refresh();
         });

  // The first touch asks for the draw, and the same stroke already scratches.
  for (const Part* area : {&ticket_, &skipArea_}) {
    widget::Listener& touches = widget::Listener::of(**area);
    touches.press.set(
        [this, isTicket = area == &ticket_](engine::Object&, bool down) {
          if (!down) return endStroke();
          widget::Events::get().touch()->click = widget::ClickRule::belowThreshold;
          if (isTicket && isFull()) OnButton_btn_scratch();
          scratchAt(widget::Events::get().touch()->position);
        },
        this);
    touches.drag.set([this](engine::Object&, Vec2) { scratchAt(widget::Events::get().touch()->position); },
                     this);
  }
  items::onTap(*skipArea_, *this, [this] { OnButton_btn_skip(); });
  items::onTap(*ticket_, *this, [this] {
    if (!isFull()) OnButton_btn_scratch();
  });
  items::onTap(*help_, *this, [this] { goTooltip_->setActive(!goTooltip_->active()); });
  goTooltip_->setActive(false);

  btnTabs_.whyNot = [this](BtnType tab) {
    // Another tab would end the draw that is being scratched.
    if (scratchState_ != ScratchState::None) return Refusal::silent();
    const bool isEmpty = (tab == BtnType::Season && lstSeasonWinners_.empty()) ||
                         (tab == BtnType::History && lstHistoryWinners_.empty());
    return isEmpty ? Refusal::toast("Jackpot_rank_empty_toast") : Refusal();
  };
  btnTabs_.opened = [this](BtnType tab) { SetTab(tab); };
  btnTabs_.open(BtnType::Jackpot);
  showSeasonEnd();
  listen(engine::changesOf(seasonEnd), &POPUP_common_popup_jackpot::showSeasonEnd);
}

void POPUP_common_popup_jackpot::showSeasonEnd() {
  lblSeasonTime_.until(seasonEnd(),
                       [](int64_t left) { return util::GetRemainTime(left, "SKILL_EVENT_TIME"); });
}

// The winners of earlier seasons stay listed while they are being loaded anew.
void POPUP_common_popup_jackpot::loadWinners() {
  lstSeasonWinners_.clear();
  for (const JACKPOT_HISTORY_SEASON& won : jackpot().SeasonWinners())
    lstSeasonWinners_.push_back({won.userInfo, won.jackpotValue, won.rank});
  if (!jackpot().HistoryWinners().empty()) lstHistoryWinners_.clear();
  for (const JACKPOT_HISTORY_WINNERS& won : jackpot().HistoryWinners())
    lstHistoryWinners_.push_back({won.userInfo, won.jackpotValue, 0, won.season, won.isReward});
  std::ranges::stable_sort(lstHistoryWinners_, [](const Winner& a, const Winner& b) {
    return std::pair(-a.prize, a.season) < std::pair(-b.prize, b.season);
  });
}

void POPUP_common_popup_jackpot::markTabs() {
  btnTabs_.lock(BtnType::Season, lstSeasonWinners_.empty());
  btnTabs_.lock(BtnType::History, lstHistoryWinners_.empty());
  btnTabs_.mark(BtnType::History, std::ranges::count(lstHistoryWinners_, false, &Winner::isRewarded) > 0);
}

void POPUP_common_popup_jackpot::Refresh() {
  setState(ScratchState::None);
  loadWinners();
  markTabs();
  SetTab(btnTabs_.current());
}

void POPUP_common_popup_jackpot::SetTab(BtnType tab) {
  if (tab == BtnType::Jackpot) return SetJackpot();
  grReuse_.update(tab == BtnType::Season ? lstSeasonWinners_ : lstHistoryWinners_);
}

void POPUP_common_popup_jackpot::SetJackpot() {
  setState(ScratchState::None);
  lblSeason_->setText(text::of("s3033", jackpot().UserJackpotInfo()._season));
  pot_->setText(
      strings().GetCountStringFromItemType(Define::ITEM_TYPE::ITEM_TYPE_GOLD, jackpot().AccumedVey()));
  const int32_t target = std::max(tables().JackpotAmountInfo->_maxGauge, 1);
  const int32_t points = jackpot().UserJackpotInfo()._jackpotPoint;
  gauge_->setValue(std::min(1.f, float(points) / float(target)));
  gaugeText_->setText(text::format("{0} / {1}", std::min(points, target), target));
  gaugeText_->object().setActive(!isFull());
  full_->setActive(isFull());
  goGameStart_->setActive(!isFull());
  goScratch_->setActive(isFull());
  play_->setActive(!global().isInMatch());
  wait_->setActive(global().isInMatch());
  SetJackpotNum(-1, {-1, -1, -1, -1});
  resetTicket();
}

void POPUP_common_popup_jackpot::SetJackpotNum(int32_t lucky, std::array<int32_t, 4> drawn) {
  const auto shown = [](int32_t number) { return number == -1 ? "" : std::to_string(number); };
  numbers_->setActive(lucky != -1);
  numbersOn_->setActive(lucky != -1);
  lucky_->setText(shown(lucky));
  for (size_t i = 0; i < drawn.size(); ++i) {
    drawn_[i]->setText(shown(drawn[i]));
    rings_[i]->setActive(drawn[i] != -1 && drawn[i] == lucky);
  }
}

// --- scratching

void POPUP_common_popup_jackpot::OnButton_btn_scratch() {
  if (scratchState_ != ScratchState::None) return;
  if (isFull()) return void(start(ask()));
  if (!global().isInMatch())
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                            UIDefine::DIRECT_MOVE_TYPE::MODE_OPTION_POPUP, "");
}

// The ticket is locked until the reply comes. A refusal unlocks it.
engine::Routine POPUP_common_popup_jackpot::ask() {
  setState(ScratchState::Asked);
  hint_->setActive(false);
  if (!co_await reply<P_GC_JACKPOT_BUY>(NetworkProcess::Send_CG_JACKPOT_BUY())) Refresh();
}

engine::Routine POPUP_common_popup_jackpot::PlayScratch(JACKPOT_INFO info) {
  setState(ScratchState::Scratching);
  ListEx::Shuffle(info._drawNumber);
  SetJackpotNum(info._luckyNumber, info._drawNumber);
  numbersOn_->setActive(false);
  touchedAt_ = engine::realTime();
  revealing_ = start(reveal(info._rank <= lastPrize));
  co_await engine::until([this] { return scratchState_ != ScratchState::Scratching; });
  numbersOn_->setActive(true);
  co_await engine::seconds(1.5);
  finish(info);
}

engine::Routine POPUP_common_popup_jackpot::reveal(bool isWin) {
  co_await engine::until([this] {
    return coat_->PartScratched() >= enough || scratchState_ != ScratchState::Scratching ||
           (!isTouching_ && engine::realTime() - touchedAt_ > patience);
  });
  const bool byHand = coat_->PartScratched() >= enough;
  coin_->setActive(!byHand);
  co_await util::WaitAnimation(goScratch_, byHand ? "jackpot_scratch_rest" : "jackpot_scratch_open_ani");
  coin_->setActive(false);
  numbersOn_->setActive(true);
  if (isWin) util::WaitAnimation(numbersOn_, "jackpot_scratch_number");
  setState(ScratchState::Result);
}

void POPUP_common_popup_jackpot::scratchAt(Vec2 touch) {
  if (scratchState_ != ScratchState::Asked && scratchState_ != ScratchState::Scratching) return;
  const auto camera = engine::Camera::ofLayer(object().layer());
  if (!camera) return;
  const engine::Vec3 world = camera->screenToWorld(touch);
  const engine::Vec3 point = coat_->object().toWorld().inverse().point(world);
  isTouching_ = true;
  touchedAt_ = engine::realTime();
  coin_->setActive(true);
  coin_->setPosition(coin_->parent()->toWorld().inverse().point(world));
  constexpr double betweenSounds = 0.09;
  if (!coat_->Scratch({point.x, point.y}) || engine::realTime() - soundedAt_ < betweenSounds) return;
  SoundManager::PlayEffect("FX_Jackpot_Scratch");
  soundedAt_ = engine::realTime();
}

void POPUP_common_popup_jackpot::endStroke() {
  isTouching_ = false;
  touchedAt_ = engine::realTime();
  coat_->LiftFinger();
  coin_->setActive(false);
}

void POPUP_common_popup_jackpot::OnButton_btn_skip() {
  if (scratchState_ != ScratchState::Scratching) return;
  setState(ScratchState::Result);
  revealing_.end();
  coin_->setActive(false);
  auto& card = goScratch_->getOrAdd<engine::ClipPlayer>();
  if (const auto clip = card.state("jackpot_scratch_open_ani")) card.sample(clip->name, clip->length());
}

void POPUP_common_popup_jackpot::OnButton_btn_close() {
  if (scratchState_ == ScratchState::Scratching) return setState(ScratchState::Result);
  if (scratchState_ == ScratchState::None) Close();
}

void POPUP_common_popup_jackpot::finish(const JACKPOT_INFO& info) {
  if (info._rank <= lastPrize)
    PopupManager::ShowPopupEx({.popupType = PopupType::JACKPOT_WIN,
                               .arg = std::pair<int32_t, int64_t>(info._rank, info._rewardVey),
                               .alwaysOnTop = global().isInMatch()});
  else
    PopupManager::ShowPopupEx(
        {.popupType = PopupType::JACKPOT_DROP, .isLock = false, .alwaysOnTop = global().isInMatch()});
  scratching_ = {};  // forgets the handle of this very routine, which Refresh would end
  Refresh();
}

void POPUP_common_popup_jackpot::resetTicket() {
  scratching_.end();
  revealing_.end();
  isTouching_ = false;
  if (!coat_) return;
  coat_->Reset();
  coin_->setActive(false);
  hint_->setActive(true);
  numbersOn_->getOrAdd<engine::ClipPlayer>().stop();
  auto& card = goScratch_->getOrAdd<engine::ClipPlayer>();
  card.replay("jackpot_scratch_first_ani");
}

const LastingNews reminder{
    "JACKPOT", [] {
      const JACKPOT_DATA& jackpot = UserJackpotData();
      const bool isFull = jackpot.IsEnable() && jackpot.IsCanPlayJackot(*tables().JackpotAmountInfo);
      return rewardsAtStake(isFull ? jackpot.UserJackpotInfo()._resetTime : 0, 1, "jackpot_at_stake",
                            [] { PopupManager::ShowPopupEx({.popupType = PopupType::JACKPOT}); });
    }};

// --- results

class POPUP_popup_jackpot_reward_alert : public PopupWith<std::pair<int32_t, int64_t>> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_ok");
    const auto [rank, reward] = arg();
    mlTitle_->setText(text::of("jackpot_win_title", rank));
    lblRewardPrize_->setText(StringManager::GetStringFromMoney(reward));
    SoundManager::PlayEffect("FX_Upgrade_Great");
  }

 private:
  Label mlTitle_{this, "Anchor/title/label"}, lblRewardPrize_{this, "prize/label"};
};

class POPUP_common_popup_resize_yes_no_jackpot : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    start(closeSoon());
  }

 private:
  engine::Routine closeSoon() {
    co_await engine::seconds(0.7);
    Close();
  }
};

const Popup<POPUP_popup_jackpot_reward_alert> won{"POPUP_popup_jackpot_reward_alert"};
const Popup<POPUP_common_popup_resize_yes_no_jackpot> lost{"POPUP_common_popup_resize_yes_no_jackpot"};

}  // namespace
