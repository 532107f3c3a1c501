// The lobby's ranking popup.
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/schedules.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "missions/board/mission_manager.h"
#include "net/messages/matching.h"
#include "rules/content_rules.h"
#include "rules/ladder_grades.h"
#include "society/rankings/ranking_args.h"
#include "society/rankings/ranking_pages.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// The values serve as indexes into pages_, so both must keep the same order.
enum class Group { GENIUS, BEST_DAMAGE, BEST_ASSET, HARDCORE };

// Holds one model and two bodies, one for the normal ladder and one for beginners and players
// being placed. Opening draws the chosen body at once, loads the lists in the background and draws
// again. Tabs, arrows and a new game record lead to the same drawing functions, which let a page
// fill its view and then show the head it returns.
class POPUP_lobby_popup_ranking : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void bindButtons();
  engine::Routine LoadDataAndUpdateAsync();
  void UpdateContent();
  void UpdateMedals();
  void show(const RankingHead& head);
  void showPage();  // of the body that is shown
  void showNormal();
  void showNewbie() { show(newbie_.UpdateContent(newbieTabs_.current())); }
  void turnTop(int by);
  void showTopCaption();

  void OnButton_btn_close();
  void OnButton_btn_guide();
  void OnButton_btn_reward();
  void OnButton_btn_MyRank();
  static void OnButton_btn_match();
  void showGuide(bool isAsset);
  void showLadderRewards();

  PopupRankingModel model_;
  NormalRankingViewComponents normalView_{this};
  NewbieRankingViewComponents newbieView_{this};
  RankingNewbie newbie_{model_, newbieView_};
  RankingGenius genius_{model_, normalView_};
  RankingBestDamage damage_{model_, normalView_};
  RankingBestAsset asset_{model_, normalView_};
  RankingHardcore hardcore_{model_, normalView_};
  // In the order of Group. The four pages write into the same normalView_, so only one of them can
  // be shown at a time.
  RankingPage* const pages_[4] = {&genius_, &damage_, &asset_, &hardcore_};

  Tabs<Group> groups_{this,
                      {{Group::GENIUS, "ranking_ui_new/tab/top_ranking"},
                       {Group::BEST_DAMAGE, "ranking_ui_new/tab/best_blow"},
                       {Group::BEST_ASSET, "ranking_ui_new/tab/vey"},
                       {Group::HARDCORE, "ranking_ui_new/tab/hardcore"}}};
  Tabs<RankingNewbie::Tab> newbieTabs_{this,
                                       {{RankingNewbie::Tab::LADDER_NEW_MY, "ranking_ui/tab/new_Top30"},
                                        {RankingNewbie::Tab::LADDER_NEW_BEST, "ranking_ui/tab/new_Top100"}}};
  // The key is the value that showsCurrent takes: false for the best streak, true for the running
  // one.
  Tabs<bool> hardcoreTabs_{this,
                           {{false, "ranking_ui_new/info_hardcore/tab/tab_best"},
                            {true, "ranking_ui_new/info_hardcore/tab/tab_current"}}};
  struct Caption {
    Part On, Off;
  };
  // Indexed by RankingGenius::Tab, whose last value gives the size. A new tab needs its captions
  // here at the same position.
  const Caption captions_[RankingGenius::tabs] = {
      {{this, "ranking_ui_new/tab/top_ranking/on/label_top"},
       {this, "ranking_ui_new/tab/top_ranking/off/label_top"}},
      {{this, "ranking_ui_new/tab/top_ranking/on/label_genius"},
       {this, "ranking_ui_new/tab/top_ranking/off/label_genius"}},
      {{this, "ranking_ui_new/tab/top_ranking/on/label_challenger"},
       {this, "ranking_ui_new/tab/top_ranking/off/label_challenger"}},
      {{this, "ranking_ui_new/tab/top_ranking/on/label_master"},
       {this, "ranking_ui_new/tab/top_ranking/off/label_master"}}};
  Part left_{this, "ranking_ui_new/tab/top_ranking/on/arrow_left"},
      right_{this, "ranking_ui_new/tab/top_ranking/on/arrow_right"};

  Label title_{this, "title/lb_title"}, description_{this, "label_warning"},
      medalCount_{this, "medal/cell/label"}, silverCount_{this, "medal_silver/cell/label"};
  Part time_{this, "title/lb_time"}, medalShop_{this, "medal_shop"}, shop_{this, "medal_shop/img_button"},
      medals_{this, "medal"}, medalIcon_{this, "medal/ico"}, silverMedals_{this, "medal_silver"},
      silverIcon_{this, "medal_silver/ico"};
  Countdown remain_{this, "title/lb_time"};
};
const Popup<POPUP_lobby_popup_ranking> registered{"POPUP_lobby_popup_ranking"};

void POPUP_lobby_popup_ranking::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_lobby_popup_ranking::OnButton_btn_close);
  model_.Initialize();
  bindButtons();
  // Refuses the damage tab with a toast while its schedule is not valid, and lets the others open.
  // An empty Refusal means that nothing stands in the way.
  groups_.whyNot = [](Group group) {
    return group == Group::BEST_DAMAGE &&
                   !util::IsValidLadderScheduleTime(schedules().GetCurrentBestDamageSchedule())
               ? Refusal::toast("s2288")
               : Refusal();
  };
  // Draws before anything is loaded, so the popup is not blank while it waits. isLoaded is still
  // false then, which keeps empty lists from being taken for failed ones.
  UpdateContent();
  start(LoadDataAndUpdateAsync());
  // Listens before the request below is sent, so that its answer finds the handler. The lists are
  // not loaded again for it; only the page is redrawn with the new record.
  on<P_GC_UPDATE_GAME_RECORD_INFO>(*this, [this](const P_GC_UPDATE_GAME_RECORD_INFO&) { showPage(); });
  NetworkProcess::Send_CG_UPDATE_GAME_RECORD_INFO();
}

void POPUP_lobby_popup_ranking::bindButtons() {
  using enum Define::ITEM_TYPE::Type;
  const auto explain = [this](const Part& icon, int32_t type) {
    // The type is captured by value because the tap comes long after this function has returned.
    items::onTap(*icon, *this, [type] { util::ShowPopupItemGetInfo(type, util::medalId, 0, 1, -1); });
  };
  explain(medalIcon_, ITEM_TYPE_MEDAL);
  explain(silverIcon_, ITEM_TYPE_MEDAL_LOWER);
  items::onTap(*shop_, *this, [] {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON, DirectMoveManager::Move::SHOP_MEDAL);
  });

  const auto onTap = [this](const Part& button, auto handler) { items::onTap(*button, *this, handler); };
  onTap(left_, [this] { turnTop(-1); });
  onTap(right_, [this] { turnTop(1); });
  onTap(normalView_.GuideButton, [this] { OnButton_btn_guide(); });
  onTap(normalView_.rewardView, [this] { OnButton_btn_reward(); });
  onTap(normalView_.hardcoreRewards, [this] { OnButton_btn_reward(); });
  onTap(normalView_.GoMyRankButton, [this] { OnButton_btn_MyRank(); });
  onTap(newbieView_.rewardView, [this] { showLadderRewards(); });
  onTap(newbieView_.guide, [this] { showGuide(false); });
  // The scene change does not close the popup, so the handler does it afterwards.
  onTap(newbieView_.match, [this] {
    OnButton_btn_match();
    Close();
  });
}

// Chooses one of the two bodies. Only the normal ladder pays medals.
void POPUP_lobby_popup_ranking::UpdateContent() {
  // The body is chosen once, at opening. Loading and drawing later ask which body is active
  // instead of testing the player again, so a new record cannot switch to a body whose lists were
  // never requested.
  const bool isNormal = PopupRankingModel::IsNewNormal();
  newbieView_.Go->setActive(!isNormal);
  normalView_.Go->setActive(isNormal);
  for (const Part* part : {&medalShop_, &medals_, &silverMedals_}) (*part)->setActive(isNormal);
  time_->setActive(false);
  if (isNormal) {
    UpdateMedals();
    showTopCaption();
    groups_.open(Group::GENIUS);
    hardcoreTabs_.open(false);
  } else {
    newbie_.Reset();
    newbieTabs_.open(RankingNewbie::Tab::LADDER_NEW_MY);
  }
  showPage();
  // From here on each tab that is opened draws its page; above, that would have drawn it several times.
  groups_.opened = [this](Group) {
    // The groups share one list widget, so the rows of the previous ranking are cleared before the
    // next page fills it.
    normalView_.list.set({});
    showNormal();
  };
  hardcoreTabs_.opened = [this](bool isCurrent) {
    // Has to be set before drawing, since the page picks its list by this flag.
    hardcore_.showsCurrent = isCurrent;
    normalView_.list.set({});
    showNormal();
  };
  newbieTabs_.opened = [this](RankingNewbie::Tab) {
    newbieView_.list.set({});
    showNewbie();
  };
}

void POPUP_lobby_popup_ranking::UpdateMedals() {
  using enum Define::ITEM_TYPE::Type;
  const auto count = [](int32_t type) {
    return StringManager::GetStringThousandMarking(inventory().GetOtherItemCount(type, -1));
  };
  medalCount_->setText(count(ITEM_TYPE_MEDAL));
  silverCount_->setText(count(ITEM_TYPE_MEDAL_LOWER));
}

// Loads only the lists of the active body. isLoaded is set even if requests have failed: from then
// on an empty list counts as missing, and the second drawing can show the network error.
engine::Routine POPUP_lobby_popup_ranking::LoadDataAndUpdateAsync() {
  if (normalView_.Go->active())
    co_await model_.LoadNormalWebData();
  else
    co_await model_.LoadNewbieWebData();
  model_.isLoaded = true;
  showPage();
}

void POPUP_lobby_popup_ranking::showPage() {
  if (normalView_.Go->active())
    showNormal();
  else
    showNewbie();
}

// Hides everything that a page may have switched on and then lets the current page show what it
// needs. Without this, the damage icon would stay when the player moves on to the asset ranking. A
// part that a page newly switches on has to be hidden here too.
void POPUP_lobby_popup_ranking::showNormal() {
  const NormalRankingViewComponents& view = normalView_;
  items::hide(view.GoInfo, view.GoInfoHardcore, view.GoNetworkError, view.NoneRanking, view.NoneRankingGenius,
              view.NoneRankingChallenger, view.NoneRankingMaster, view.GoGuideBalloon, view.GradeInfo,
              view.GuideButton, view.GroupMyVey, view.IconLp, view.IconDamage, view.GoMyRankGroup,
              view.GoBestDamageGroup);
  view.NoneRankingDamage->object().setActive(false);
  // The gauges are hidden through their sprites, and a page brings its own back by showing a
  // value.
  view.NextGradeGaugeSprite.sprite->object().setActive(false);
  view.NextBestDamageGaugeSprite.sprite->object().setActive(false);
  show(pages_[int(groups_.current())]->UpdateContent());
}

void POPUP_lobby_popup_ranking::show(const RankingHead& head) {
  title_->setText(head.title);
  description_->setText(head.description);
  time_->setActive(head.endTime > 0);
  // Stopping matters as much as hiding: a countdown left over from another ranking would still run
  // out and close the popup.
  if (head.endTime <= 0) return remain_.stop();
  remain_.until(
      head.endTime,
      [](int64_t left) {
        return text::format("{0} {1}", text::of("s1954"), strings().TimeToStr(left, false));
      },
      [this] {
        // When the time runs out the shown ranking has ended, so the popup says so and closes
        // instead of keeping old standings.
        PopupManager::ShowToastID("s2288");
        Close();
      });
}

// Moves through the four top lists in a circle. From TOP100 a step of -1 gives (0 - 1 + 4) % 4 =
// 3, which is MASTER, and a step of 1 from there leads back to TOP100.
void POPUP_lobby_popup_ranking::turnTop(int by) {
  genius_.turn(by);
  showTopCaption();
  normalView_.list.set({});
  showNormal();
}

void POPUP_lobby_popup_ranking::showTopCaption() {
  // Sets the captions for the selected and the unselected look of the tab together, so that the
  // name stays right when the player changes to another group.
  for (int tab = 0; tab < RankingGenius::tabs; ++tab)
    for (const Part* caption : {&captions_[tab].On, &captions_[tab].Off})
      (*caption)->setActive(tab == genius_.tab);
}

// Also serves as the back action.
void POPUP_lobby_popup_ranking::OnButton_btn_close() {
  NetworkProcess::Send_CG_REFRESH_LADDER_RANK_SCHEDULE();
  Close();
  missionManager().Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_MOVE_RANKING_MENU);
}

void POPUP_lobby_popup_ranking::OnButton_btn_guide() {
  // Only the damage ranking explains itself in a balloon on the page. The others open the guide
  // popup, on its second page for the asset ranking.
  if (groups_.current() != Group::BEST_DAMAGE) return showGuide(groups_.current() == Group::BEST_ASSET);
  // A second tap hides the balloon again. Any redraw through showNormal hides it too.
  normalView_.GoGuideBalloon->setActive(!normalView_.GoGuideBalloon->active());
  // If the season's map is not in the table, the balloon keeps the text it had.
  if (const std::string map = seasonMapName(); !map.empty())
    normalView_.guideText->setText(text::of("ranking_damage_guide", map));
}

void POPUP_lobby_popup_ranking::showGuide(bool isAsset) {
  open({.popupType = ladderGuide(), .arg = LadderGuideArg{isAsset}});
}

void POPUP_lobby_popup_ranking::OnButton_btn_reward() {
  switch (groups_.current()) {
    case Group::HARDCORE:
      // open returns a value that is not needed here, and the cast allows returning it from a void
      // function.
      return void(open({.popupType = PopupType::HARDCORE_MODE_REWARD}));
    case Group::BEST_DAMAGE:
      return void(
          open({.popupType = PopupType::RANK_DAMAGE_REWARD, .arg = eventStates().UserDamageLadderInfo}));
    default:
      showLadderRewards();
  }
}

void POPUP_lobby_popup_ranking::showLadderRewards() {
  // A banned player is passed as -1, which stands for no rank, though the model may still hold a
  // number.
  open({.popupType = PopupType::RANK_REWARD,
        .arg = LadderRewardArg{ladder::isBanned() ? -1 : model_.MyRank, model_.PeopleCount}});
}

void POPUP_lobby_popup_ranking::OnButton_btn_MyRank() {
  // Searches the top list that is shown, not all of them. A master who has turned to the GENIUS
  // list gets the toast, even though they are listed under MASTER.
  if (const auto place = genius_.GetMyIndex())
    return normalView_.list.scrollTo(*place, UIGridReuse::CENTER, true);
  PopupManager::ShowToastID("no_rank_myrank");
}

void POPUP_lobby_popup_ranking::OnButton_btn_match() {
  // The previous scene is forgotten before the change to the channel scene.
  global().ClearPrevScene();
  global().ChangeScene(GameGlobal::SCENE::SCENE_CHANNEL);
}

// --- what the rankings are about

// Two pages, one for the ladder and one for the wealthiest.
class POPUP_lobby_popup_ranking_guide : public PopupWith<LadderGuideArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    // The argument is itself the key of the tab, so the caller decides which page comes first.
    tabs_.open(arg().isAsset);
  }

 private:
  Tabs<bool> tabs_{this, {{false, "tab/tab_genius", "guide_genius"}, {true, "tab/tab_vey", "guide_vey"}}};
};
// Behaves exactly like its base. The separate type lets the second popup be registered under its
// own name.
struct POPUP_lobby_popup_ranking_guide_newbie : POPUP_lobby_popup_ranking_guide {};
const Popup<POPUP_lobby_popup_ranking_guide> guide{"POPUP_lobby_popup_ranking_guide"};
const Popup<POPUP_lobby_popup_ranking_guide_newbie> newbieGuide{"POPUP_lobby_popup_ranking_guide_newbie"};

}  // namespace

// Stands outside the unnamed namespace because ranking_args.h declares it for other popups as
// well.
PopupType::Type ladderGuide() {
  return ladder::IsLadderNewbie() ? PopupType::RANK_GUIDE_NEWBIE : PopupType::RANK_GUIDE;
}
