// The two screens of the war: before its matches, and from then on to its result.
#include "app/lead_to.h"
#include "app/privileges.h"
#include "commerce/packages/packages.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "items/war_restrict_button.h"
#include "modes/war/rank_row.h"
#include "modes/war/war_texts.h"
#include "net/messages/national_war.h"
#include "rules/deck_locks.h"
#include "rules/event_times.h"
#include "rules/war_names.h"
#include "text/map_picture.h"
#include "ui/awaited_motions.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "widgets/grid.h"
#include "widgets/progress_bar.h"
#include "widgets/texture.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using LargeCard = ITEM_skillcard_large_list_new;

bool isDecided(int32_t state) { return state == war_state::open || state == war_state::final; }

// What both screens have.
class WarScreen : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    InitBack();
    items::onTap(*rewards_, *this,
                 [] { PopupManager::ShowPopupEx({.popupType = PopupType::NATIONAL_WAR_REWARD}); });
    items::onTap(*guide_, *this, [] {
      PopupManager::ShowPopupEx({.popupType = war::isBattle() ? PopupType::NATIONAL_WAR_GUIDE_TEAM
                                                              : PopupType::NATIONAL_WAR_GUIDE});
    });
    title_->setText(text::of(warNameKey(util::warPlayType())));
    listen(InterleagueManager::instance().changed, [this] { Refresh(); });
    Refresh();
  }

 protected:
  virtual void Refresh() = 0;

 private:
  Label title_{this, "AnchorTopLeft/title_title/label"};
  Part rewards_{this, "AnchorTopLeft/btn_reward_view"}, guide_{this, "AnchorTopLeft/btn_guide"};
};

// --- before the matches

class GUInationalWarReady : public WarScreen {
 public:
  void Initialize() override {
    WarScreen::Initialize();
    items::onTap(*cardGuide_, *this, [this] { showCard(); });
    items::onTap(*changeCard_, *this, [this] { OnButton_btn_Changecard(); });
    items::onTap(*map_, *this, [] {
      PopupManager::ShowPopupEx(
          {.popupType = PopupType::MAP_POPUP_GUIDE,
           .arg = MapGuideArg{._mapID = war::season()._warMapId, ._nationalWarType = util::warPlayType()}});
    });
    start(ShowSchedule());
  }

 private:
  void Refresh() override {
    showSides();
    uiPeriod_->setText(war::playTimeText());
    UpdateSkillCard();
    if (const MAP_BASE_INFO* row = tables().GetMapBaseInfo(war::season()._warMapId)) {
      mapName_->setText(text::of(row->name));
      mapPicture_->setPath(mapPicture(*row));
    }
    guiRestrict_->getOrAdd<GUIWarRestrictButton>().UpdateState();
    parts_->reposition();
  }

  // The period follows once both sides have come in.
  engine::Routine ShowSchedule() {
    goSchedule_->setActive(false);
    co_await util::WaitAnimation(*sidesInfo_, "national_war_match_in");
    goSchedule_->setActive(true);
  }

  void showSides() {
    for (int32_t group = war_group::A; group <= war_group::B; ++group) {
      lblNickName_[group]->setText("");
      goMeTag_[group]->setActive(false);
      goSingle_[group]->setActive(!war::isBattle());
      goTeam_[group]->setActive(war::isBattle());
    }
    for (const war_match_nation& side : war::season()._warMatchGroups) {
      if (side.group_id != war_group::A && side.group_id != war_group::B) {
        engine::logError("[nationalwar] group eof");
        continue;
      }
      lblNickName_[side.group_id]->setText(side.nickName);
      goMeTag_[side.group_id]->setActive(side.group_id == war::season().GetMyGroup());
    }
  }

  void UpdateSkillCard() {
    const bool isSubscribed = util::IsSubscribeSkillCard();
    goNationalSkill_->setActive(!isSubscribed);
    goChangeSkill_->setActive(isSubscribed);
    int32_t id = war::season().currentCardId();
    if (id < 0) return;
    const auto own = static_cast<int32_t>(privilegeInfo().subscribe_skillEquipID);
    if (isSubscribed && own > 0) id = own;
    if (const auto card = SkillCard::Create(id)) {
      LargeCard& face = LargeCard::at(*myGroupSkillCard_);
      face.Initialize(card);
      face._clickCb = [this](LargeCard&) { showCard(); };
    }
    war::showCardProgress(*uiProgressSkillCardExp_, *uiProgressSkillCardExpPer_);
  }

  void showCard() {
    if (util::IsSubscribeSkillCard())
      open({.popupType = PopupType::TODAY_CHANGE_CARD, .arg = util::warPlayType(), .okAction = [this] {
              UpdateSkillCard();
            }});
    else
      PopupManager::ShowPopupEx({.popupType = PopupType::NATIONAL_WAR_SKILLCARD_INFO, .arg = false});
  }

  void OnButton_btn_Changecard() {
    if (util::IsSubscribeSkillCard()) return showCard();
    refused(whyNoOwnCardOfTheDay());
  }

  Part sidesInfo_{this, "Anchor/match_info"}, goSchedule_{this, "Anchor/match_info/Timer"};
  Label uiPeriod_{this, "Anchor/match_info/Timer/lblTime"};
  Label lblNickName_[2]{{this, "Anchor/match_info/left/lb_nick_2"},
                        {this, "Anchor/match_info/right/lb_nick_2"}};
  Part goMeTag_[2]{{this, "Anchor/match_info/left/me_tag"}, {this, "Anchor/match_info/right/me_tag"}};
  Part goSingle_[2]{{this, "Anchor/match_info/left/char"}, {this, "Anchor/match_info/right/char"}};
  Part goTeam_[2]{{this, "Anchor/match_info/left/char_team"}, {this, "Anchor/match_info/right/char_team"}};
  Part myGroupSkillCard_{this, "Anchor/decription/national_skill/skillcard"},
      cardGuide_{this, "Anchor/decription/national_skill/btn_guide"},
      changeCard_{this, "Anchor/decription/national_skill/btn_Changecard"},
      goNationalSkill_{this, "Anchor/decription/national_skill/national"},
      goChangeSkill_{this, "Anchor/decription/national_skill/subscribe"};
  Bound<widget::ProgressBar> uiProgressSkillCardExp_{this, "Anchor/decription/national_skill/gauge_bar"};
  Label uiProgressSkillCardExpPer_{this, "Anchor/decription/national_skill/gauge_bar/label"};
  Bound<widget::Table> parts_{this, "Anchor/decription"};
  Part map_{this, "Anchor/decription/map"}, guiRestrict_{this, "Anchor/decription/btn_Resrict"};
  Label mapName_{this, "Anchor/decription/map/Label_map"};
  Bound<widget::Texture> mapPicture_{this, "Anchor/decription/map/img_map"};
};
const TemplateClass<GUInationalWarReady> readyScreen{"GUInationalWarReady", "NATIONAL_WAR_MATCH"};

// --- from the first match on

class GUInationalWar : public WarScreen {
 public:
  void Initialize() override {
    result_.end();
    for (const Part* mark : {&goRankListWait_, &goWait_})
      EmptyMark::of(**mark).isKnown = [] { return war::season()._isEnableWar >= 0; };
    WarScreen::Initialize();
    result_ = start(playResult());
  }

 private:
  static bool hasResult() { return isDecided(war::season().GetWarCurrentState()); }

  void Refresh() override {
    showTime();
    listTitle_->setText(text::of(war::isBattle() ? "war_fb_ranking" : "war_ranking"));
    myRankInfo_->getOrAdd<ITEM_national_war_rank>().Initialized();
    gridRanking_.update(war::season().GetWarMyGroupRankerList());
    goRankListWait_->setActive(gridRanking_.empty());
    showScores();
  }

  void showTime() {
    const int32_t state = war::season().GetWarCurrentState();
    const bool areMatchesOver = state > war_state::start;
    goTimerIco_->setActive(!areMatchesOver);
    lblTimer_.stop();
    if (!war::season().isNationalWar()) {
      timerText_->setText("");
      return lblNotice_->setText(text::of("loading"));
    }
    if (areMatchesOver)
      timerText_->setText(text::of("s2174"));
    else
      lblTimer_.until(war::season().GetWarScheduleTime(state + 1),
                      [](int64_t left) { return util::GetRemainTime(left); });
    lblNotice_->setText(text::of((war::isBattle() ? "war_fb_ui_guide_under_" : "war_ui_guide_under_") +
                                 std::to_string(state)));
  }

  void showScores() {
    const InterleagueManager& season = war::season();
    int32_t wins = 0;
    for (int32_t group = war_group::A; group <= war_group::B; ++group) {
      const int32_t own = season.recordOf(group).win_count;
      counts_[group]->setText(war::scoreText(own));
      goMeTag_[group]->setActive(group == season.GetMyGroup());
      wins = std::max(wins, own);
    }
    goWait_->setActive(wins == 0);
  }

  engine::Routine playResult() {
    const int32_t winner = hasResult() ? war::leadingSide() : war_group::eof;
    co_await util::WaitAnimation(*aniComp_, winner == war_group::A   ? "NATIONAL_WAR_UI_ROOT_R_WIN"
                                            : winner == war_group::B ? "NATIONAL_WAR_UI_ROOT_B_WIN"
                                                                     : "NATIONAL_WAR_UI_ROOT_INFO");
    if (hasResult() && war::hasUnseenResult()) open({.popupType = PopupType::WAR_RESULT});
  }

  Label listTitle_{this, "Anchor/Left/title/label"}, timerText_{this, "Anchor/Left/title/Timer/lblTime"},
      lblNotice_{this, "AnchorBottom/lb_notice"};
  Countdown lblTimer_{this, "Anchor/Left/title/Timer/lblTime"};
  Part goTimerIco_{this, "Anchor/Left/title/Timer/ico_time"},
      myRankInfo_{this, "Anchor/Left/ranking/my_rank"}, goRankListWait_{this, "Anchor/Left/ranking/waiting"},
      goWait_{this, "Anchor/right/waiting"}, aniComp_{this, "Anchor/right/war_result"};
  Rows<ITEM_national_war_rank> gridRanking_{this, "Anchor/Left/ranking/rank_list/Scroll View",
                                            "Prefab/GUI/NationalWar/ITEM_NATIONAL_WAR_RANK"};
  Label counts_[2]{{this, "Anchor/right/war_result/top/count/lb_count"},
                   {this, "Anchor/right/war_result/bottom/count/lb_count"}};
  Part goMeTag_[2]{{this, "Anchor/right/war_result/top/balloon_me"},
                   {this, "Anchor/right/war_result/bottom/balloon_me"}};
  engine::RoutineHandle result_;
};
const TemplateClass<GUInationalWar> warScreen{"GUInationalWar", "NATIONAL_WAR_UI_ROOT"};

// --- their scenes: a new state is told in the lobby

struct NationalWarReadySceneMessage : SceneMessageEx {
  void Initialize() override {
    on<P_GC_NTF_WAR_STATE>(*this, [](const P_GC_NTF_WAR_STATE&) { leadTo(SCENE::SCENE_LOBBY); });
    SceneMessageEx::Initialize();
  }
};
const Scene<NationalWarReadySceneMessage> readyController{SCENE::SCENE_NATIONAL_WAR_READY,
                                                          "GUInationalWarReady",
                                                          "Prefab/GUI/NationalWar/NATIONAL_WAR_MATCH",
                                                          {.asksTime = true, .entry = true}};

struct NationalWarSceneMessage : SceneMessageEx {
  void Initialize() override {
    on<P_GC_NTF_WAR_STATE>(*this, [](const P_GC_NTF_WAR_STATE& notice) {
      if (isDecided(notice.state)) leadTo(SCENE::SCENE_LOBBY);
    });
    SceneMessageEx::Initialize();
  }
};
const Scene<NationalWarSceneMessage> warController{SCENE::SCENE_NATIONAL_WAR,
                                                   "GUInationalWar",
                                                   "Prefab/GUI/NationalWar/NATIONAL_WAR_UI_ROOT",
                                                   {.asksTime = true, .entry = true}};

}  // namespace
