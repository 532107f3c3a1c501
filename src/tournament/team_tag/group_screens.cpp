// The two teams of a group: as they gather for the next game, for those who watch, and when it is decided.
#include "app/game_global.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "engine/clip.h"
#include "items/icons/user_widgets.h"
#include "match/entry/match_making.h"
#include "match/entry/match_start.h"
#include "net/messages/team_tag.h"
#include "rules/tournament_rules.h"
#include "tournament/observer_helper.h"
#include "tournament/shared/tournament_watch.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/countdown.h"
#include "ui/hud_switch.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Request = Define::TEAM_TAG_REQUEST_TYPE;
using Label = Bound<widget::Label>;
using items::Part;

constexpr int32_t teamSize = 3, groupSize = 2 * teamSize;  // the blue team comes first
constexpr int32_t inPlay = 0, defeated = 1;                // a player's _winState

const TEAM_TAG_TOURNAMENT_GROUP_INFO& group() { return global()._teamTagGroupInfo; }

// A player of the group.
class TeamTagPlayerTable : public engine::Component {
 public:
  void SetData(const TEAM_TAG_TOURNAMENT_PLAYER_INFO& info, int32_t index, bool isMatch) {
    ITEM_UserPic& picture = ITEM_UserPic::at(*picture_);
    picture.ShowUserInfoPopupFlag(false);
    if (info._characterID > 0) picture.Refresh(info._characterID);  // a seat can be empty
    const bool isOut = info._winState == defeated;
    const bool plays = isMatch && info._winState == inPlay, isHere = info._playerState >= 1;
    goDefeat_->setActive(isOut);
    goOff_->setActive(isOut);
    goMatch_->setActive(plays && isHere);
    goLoading_->setActive(plays && !isHere);
    goMe_->setActive(isMatch && global().IsOwner(info._accountSeq));
    lblName_->setText(info._nickName.str());
    lblSeqName_->setText(text::of("tag_sequence_" + std::to_string(index % teamSize + 1)));
  }
  void SetActiveLine(bool on) { goLine_->setActive(on); }

 private:
  Part picture_{this, "pivot/front/PI_User"}, goDefeat_{this, "pivot/front/Defeat"},
      goMe_{this, "pivot/front/me"}, goOff_{this, "pivot/front/off"}, goMatch_{this, "pivot/front/match"},
      goLoading_{this, "pivot/front/Loading"}, goLine_{this, "pivot/front/line"};
  Label lblName_{this, "pivot/front/Name_Label"}, lblSeqName_{this, "pivot/front/Sequence_Label"};
};
const TemplateClass<TeamTagPlayerTable> table{"TeamTagPlayerTable", "TEAM_TAG_PLAYER"};

class GroupScreen : public UIRootEx {
 protected:
  // The first of each team who is not defeated plays next.
  static int32_t currentPlayer(int32_t team) {
    for (int32_t i = team * teamSize; i < (team + 1) * teamSize; ++i)
      if (group()._players[i]._winState == inPlay) return i;
    return -1;
  }
  void SetInfo(bool isMatch, bool marksCurrent = true) {
    for (int32_t i = 0; i < groupSize; ++i) {
      auto& shown = items::placed<TeamTagPlayerTable>(*places_[i], "Prefab/GUI/TeamTag/TEAM_TAG_PLAYER");
      shown.SetData(group()._players[i], i, isMatch);
      shown.SetActiveLine(marksCurrent && i == currentPlayer(i / teamSize));
    }
  }

 private:
  BoundList<engine::Object> places_{this,
                                    "Anchor/team/{PI_PLAYER_Left_0,PI_PLAYER_Left_1,PI_PLAYER_Left_2,"
                                    "PI_PLAYER_Right_0,PI_PLAYER_Right_1,PI_PLAYER_Right_2}"};
};

// With the teams' points, and the tabs about the whole match.
class ScoreScreen : public GroupScreen {
 public:
  void Initialize() override {
    GroupScreen::Initialize();
    constexpr PopupType::Type popups[] = {PopupType::TEAM_TAG_RULE, PopupType::TEAM_TAG_SCHEDULE,
                                          PopupType::TEAM_TAG_RANKING};
    for (size_t i = 0; i < std::size(popups); ++i)
      items::onTap(*tabs_[i], *this, [this, popup = popups[i]] {
        if (!isBusy()) open({.popupType = popup});
      });
  }

 protected:
  struct Points {
    int32_t blue = 0, red = 0;
  };
  virtual bool isBusy() const { return false; }
  Points showPoints() const {
    Points points;
    group().GetMatchResult(points.blue, points.red);
    lblBluePoint_->setText(std::to_string(points.blue));
    lblRedPoint_->setText(std::to_string(points.red));
    return points;
  }

 private:
  BoundList<engine::Object> tabs_{this, "Anchor/tab/{btn_rule,btn_schedule,btn_ranking}"};
  Label lblBluePoint_{this, "Anchor/result/table/label_blue"},
      lblRedPoint_{this, "Anchor/result/table/label_red"};
};

// --- before a game. It has no way back, but is left when there is no game to wait for.

class GUITeamTagMatch : public GroupScreen {
 public:
  void Initialize() override {
    GroupScreen::Initialize();
    on<P_GC_JOIN_TEAM_TAG_ROOM>(*this, [this](const P_GC_JOIN_TEAM_TAG_ROOM&) {
      Refresh();
      waitLeft_.until(teamTag::stageStart(), Countdown::clock, [this] { goWaitTime_->setActive(false); });
      goWaitTime_->setActive(teamTag::stageStart() > now());
      restart(watchGame(group()._stage), "watchGame");
    });
    on<P_GC_TEAM_TAG_GAME_START>(
        *this, [this](const P_GC_TEAM_TAG_GAME_START&) { restart(coGameStart(), "coGameStart"); });
    on<P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN>(
        *this,
        [this](const P_GC_TEAM_TAG_TOURNAMENT_NOTICE_DEFAULT_WIN&) { leave("tt_winning_by_default"); });
    finishjoinAnimation_ = false;
    showHud()(false);
    goWaitTime_->setActive(false);
    goCardBack_->setActive(false);
    Refresh();
    restart(coJoinAnimation(), "coJoinAnimation");
  }
  void Release() override {
    showHud()(true);
    GroupScreen::Release();
  }

 private:
  void Refresh() {
    SetInfo(true);
    const int32_t own = util::placeInTeamTag();
    lblRound_->setText(text::of("tag_round", group()._stage));
    goMyTeamBlue_->setActive(own >= 0 && own < teamSize);
    goMyTeamRed_->setActive(own >= teamSize);
    const bool plays = own >= 0 && own == currentPlayer(own / teamSize);
    locStart_->setText(text::of(plays ? "tt_start_play_desc" : "tt_start_view_guide"));
  }

  // Only who would have played next is told that a game was decided without a match.
  engine::Routine watchGame(int32_t stage) {
    constexpr double pause = 5;
    while (teamTagState()._state == Define::TEAM_TAG_LOBBY_STATE::TT_MATCH && group()._stage == stage) {
      co_await engine::seconds(pause);
      if (now() > teamTag::stageStart() + teamTag::delay)
        NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(group()._groupId, Request::NONE);
    }
    const auto* day = schedules().GetTeamTagMatchTime();
    const bool isInTime = day && now() <= day->_matchEndTime + teamTag::delay;
    if (day && now() < day->_matchStartTime) co_return leave("tournament_put_off");
    const bool isDecided = group()._stage != stage || group().IsMatchEnd();
    leave(isInTime && isDecided ? "tt_not_played" : "tt_day_over");
  }

  void leave(std::string_view why) {
    stop("coGameStart");
    stop("watchGame");
    tellOfNoMatch(text::of(why));
    restart(leaveOnceTold(), "leaveOnceTold");
  }

  // Without a place in the room there is no match to wait for.
  engine::Routine join() {
    if (!co_await reply<P_GC_JOIN_TEAM_TAG_ROOM>(
            NetworkProcess::Send_CG_JOIN_TEAM_TAG_ROOM(group()._groupId)))
      global().ChangeScene(SCENE::SCENE_LOBBY);
  }

  engine::Routine coJoinAnimation() {
    co_await engine::nextFrame();
    const bool isRightFirst = group()._firstTurn;
    start(join(), "join");
    co_await engine::seconds(3);
    goCardBack_->setActive(true);
    co_await cards_->run(isRightFirst ? "TEAM_TAG_MATCH_Right_first" : "TEAM_TAG_MATCH_Left_first");
    finishjoinAnimation_ = true;
  }

  engine::Routine coGameStart() {
    stop("watchGame");
    co_await engine::until([this] { return finishjoinAnimation_; });
    co_await engine::seconds(2);
    co_await all_->run("TEAM_TAG_MATCH_02");
    MLog::Log("ANI TEAM_TAG_MATCH_02");
    enterTournamentMatch();
  }

  Bound<engine::ClipPlayer> cards_{this, "Anchor/team/card_back"}, all_{this, "Anchor"};
  Part goCardBack_{this, "Anchor/team/card_back"}, goWaitTime_{this, "Anchor/Time"},
      goMyTeamRed_{this, "Anchor/my_team/red"}, goMyTeamBlue_{this, "Anchor/my_team/blue"};
  Label lblRound_{this, "Anchor/title/RoundLabel"},
      locStart_{this, "Anchor/time_to_watch/gamestart/label_start text"};
  Countdown waitLeft_{this, "Anchor/Time/max/time"};
  bool finishjoinAnimation_ = false;
};
const TemplateClass<GUITeamTagMatch> match{"GUITeamTagMatch", "TEAM_TAG_MATCH"};

// --- for players who are out of the match, or never took part

class GUITeamTagMatchObserve : public ScoreScreen {
 public:
  void Initialize() override {
    ScoreScreen::Initialize();
    InitBack([this] {
      if (!isBusy()) global().PrevScene();
    });
    items::onTap(*goOnObserve_, *this, [this] { OnButton_btn_Observe(); });
    items::onTap(*goOnRefresh_, *this, [this] { OnButton_btn_Refresh(); });
    on<P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO>(*this, [this](const P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO& told) {
      if (told._flag != Request::OUTSIDE_OBSEVER) return;
      if (told._info._groupId == -1)
        return MLog::LogError("GUITeamTagMatchObserve Error P_GC_TEAM_TAG_TOURNAMENT_GROUP_INFO");
      Refresh();
      if (told._info.IsMatchEnd()) global().ChangeScene(SCENE::SCENE_LOBBY);
    });
    setRefreshing(false);
    Refresh();
  }

 private:
  // While the player waits for the match. The relay ends that too when the match can't be watched.
  bool isBusy() const override { return observerHelper().isWaiting(); }

  void Refresh() {
    SetInfo(false);
    showPoints();
    lblRound_->setText(text::of("tag_round", group()._stage));
    const int64_t begin = teamTag::stageStart() + teamTag::delay;
    const bool canWatch = group()._playingGame >= 1 && begin < now();
    goOnObserve_->setActive(canWatch);
    goOffObserve_->setActive(!canWatch);
    goWaitTime_->setActive(!canWatch);
    if (begin < now()) {
      waitLeft_.stop();
      waitText_->setText(Countdown::clock(0));
      return;
    }
    // The match can be watched from the second after `begin`. Asked any earlier, the answer would only start
    // the count-down again.
    const auto untilBegin = [](int64_t left) { return Countdown::clock(std::max<int64_t>(left - 1, 0)); };
    waitLeft_.until(begin + 1, untilBegin, [] { askAgain(); });
  }

  static void askAgain() {
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(group()._groupId, Request::OUTSIDE_OBSEVER);
  }

  void setRefreshing(bool on) {
    goOnRefresh_->setActive(!on);
    goOffRefresh_->setActive(on);
  }

  void OnButton_btn_Refresh() {
    observerHelper().stopWaiting();  // the way out when the relay does not answer
    restart(coUpdateRefreshTime(), "coUpdateRefreshTime");
    askAgain();
  }

  engine::Routine coUpdateRefreshTime() {
    setRefreshing(true);
    for (int32_t left = 10; left >= 0; --left) {
      locRefreshTime_->setText(std::to_string(left));
      co_await engine::realSeconds(1);
    }
    locRefreshTime_->setText(text::of("b1227"));
    setRefreshing(false);
  }

  void OnButton_btn_Observe() {
    if (isBusy()) return;
    const auto& players = group()._players;
    const auto found = std::ranges::find_if(players, [](const TEAM_TAG_TOURNAMENT_PLAYER_INFO& player) {
      return player._gameroomID >= 0 && player._roomStartTime > 0 && player._gameserverID > 0;
    });
    if (found == players.end()) return PopupManager::ShowToastID("tag_disable_observe");
    observerHelper().JoinForObserver(*found);
  }

  Part goWaitTime_{this, "Anchor/Time"}, goOnRefresh_{this, "Anchor/btn_refresh/on"},
      goOffRefresh_{this, "Anchor/btn_refresh/off"}, goOnObserve_{this, "Anchor/btn_observer/on"},
      goOffObserve_{this, "Anchor/btn_observer/off"};
  Label lblRound_{this, "Anchor/title/RoundLabel"}, locRefreshTime_{this, "Anchor/btn_refresh/off/label"},
      waitText_{this, "Anchor/Time/max/time"};
  Countdown waitLeft_{this, "Anchor/Time/max/time"};
};
const TemplateClass<GUITeamTagMatchObserve> observe{"GUITeamTagMatchObserve", "TEAM_TAG_MATCH_OBSERVE"};

// --- after its last game

class GUITeamTagResult : public ScoreScreen {
 public:
  void Initialize() override {
    ScoreScreen::Initialize();
    InitBack();
    teamTag::markResultSeen();
    SetInfo(false, false);
    const auto [blue, red] = showPoints();
    std::string_view clip = "TEAM_TAG_RESULT_Draw";
    if (blue > red) clip = "TEAM_TAG_RESULT_Blue_Win";
    if (red > blue) clip = "TEAM_TAG_RESULT_Red_Win";
    aniComp_->replay(clip);
    showTime();
    listen(engine::changesOf(end), &GUITeamTagResult::showTime);
  }

 private:
  static int64_t end() {
    const auto* day = schedules().GetTeamTagMatchTime();
    return day ? day->_resultGuideEndTime + teamTag::delay : 0;
  }
  void showTime() {
    if (end() > 0) left_.until(end(), Countdown::clock, teamTag::returnToLobby);
  }

  Bound<engine::ClipPlayer> aniComp_{this, "Anchor"};
  Countdown left_{this, "Anchor/Time/max/time"};
};
const TemplateClass<GUITeamTagResult> result{"GUITeamTagResult", "TEAM_TAG_RESULT"};

// --- their scenes

struct TeamTagMatchObserveSceneMessage : SceneMessageEx {};
struct TeamTagMatchSceneMessage : SceneMessageEx {};
struct TeamTagResultSceneMessage : SceneMessageEx {};
const Scene<TeamTagMatchObserveSceneMessage> observeScene{SCENE::SCENE_TEAM_TAG_MATCH_OBSERVE,
                                                          "GUITeamTagMatchObserve",
                                                          "Prefab/GUI/TeamTag/TEAM_TAG_MATCH_OBSERVE",
                                                          {.asksTime = true}};
const Scene<TeamTagMatchSceneMessage> matchScene{
    SCENE::SCENE_TEAM_TAG_MATCH, "GUITeamTagMatch", "Prefab/GUI/TeamTag/TEAM_TAG_MATCH", {.asksTime = true}};
const Scene<TeamTagResultSceneMessage> resultScene{SCENE::SCENE_TEAM_TAG_RESULT,
                                                   "GUITeamTagResult",
                                                   "Prefab/GUI/TeamTag/TEAM_TAG_RESULT",
                                                   {.asksTime = true}};

}  // namespace
