// The team tag match's button in the lobby: where it stands, and the way into its scenes.
#include "app/claimed_in_time.h"
#include "app/game_global.h"
#include "core/time_manager.h"
#include "items/icons/item_parts.h"
#include "lobby/lobby_feeds.h"
#include "net/messages/team_tag.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/countdown.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/told_once.h"

namespace {

using Request = Define::TEAM_TAG_REQUEST_TYPE;
using enum Define::TEAM_TAG_LOBBY_STATE::Type;

bool isRewardDue() { return teamTagState()._state == TT_REWARD_TIME && global()._teamTagUserInfo._rewarded; }
const TimedRecord reward =
    claimedInTime<isRewardDue, [] { NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_REWARD(); }>();

const net::OnMessage rewarded{[](const P_GC_TEAM_TAG_TOURNAMENT_REWARD&) {
  global()._teamTagUserInfo._rewarded = false;
  marksChanged()();
}};
const ToldOnce result{[](const P_GC_TEAM_TAG_TOURNAMENT_REWARD& told) {
  return std::optional(PopupInfo{.popupType = PopupType::TEAM_TAG_REWARD, .arg = told});
}};

// A component of the lobby's root, not of the button, so that the way into a group goes on while that is hidden.
class GUITeamTagLobbyButton : public engine::Component {
 public:
  // At each visit of the lobby.
  void Initialize() {
    items::onTap(*button_, *this, [this] { OnButton_btn_click(); });
    button_->setActive(false);
    isLoaded_ = false;
  }

  void Refresh() {
    const TEAM_TAG_STATE_INFO& match = teamTagState();
    isLoaded_ = true;
    button_->setActive(match._state != TT_NONE && match._state != TT_BEFORE_REGIST &&
                       (match._state != TT_REWARD_TIME || isRewardDue()));
    new_->setActive(match._state == TT_REWARD_TIME || match._state == TT_MATCH);
    const auto* day = schedules().GetTeamTagMatchTime();
    switch (match._state) {
      case TT_REGIST:
        if (day) SetUpdateRemainTime(day->_registEndTime, "tag_match_apply_alert_desc");
        break;
      case TT_WAIT_MATCH:
        if (day) SetUpdateRemainTime(day->_matchStartTime, "tag_match_team_matching");
        break;
      case TT_MATCH:
        desc_->setText(text::of("tt_match_start"));
        break;
      case TT_RESULT_GUIDE:
        desc_->setText(text::of("tt_result_guide"));
        break;
      case TT_CLOSE:
        desc_->setText(text::of("tt_match_end", match.GetDay()));
        break;
      case TT_REWARD_TIME:
        SetUpdateRemainTime(schedules()._teamTagInfo._teamTagTournament._rewardEndTime, "tt_reward_time");
        break;
      default:
        break;
    }
  }

 private:
  void SetUpdateRemainTime(int64_t time, std::string_view key) {
    desc_->setText(text::of(key, Countdown::clock(time + teamTag::delay - now())));
  }

  void enter(int32_t flag) { restart(teamTag::enterGroup(flag), "enterGroup"); }

  void OnButton_btn_click() {
    if (!isLoaded_) return;
    switch (teamTagState()._state) {
      case TT_BEFORE_REGIST:
      case TT_REGIST:
      case TT_CLOSE:
        NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_USER_INFO(Request::NONE);
        return global().ChangeScene(SCENE::SCENE_TEAM_TAG_READY);
      case TT_MATCH:
        return enter(teamTag::isObserver() ? Request::OBSEVER : Request::MATCH);
      case TT_RESULT_GUIDE:
        return enter(Request::RESULT);
      case TT_REWARD_TIME:
        if (isRewardDue()) NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_REWARD();
        return;
      default:
        return;
    }
  }

  Bound<widget::Label> desc_{this, "AnchorTopLeft_Wide/teamtag/info/lb_desc"};
  items::Part button_{this, "AnchorTopLeft_Wide/teamtag"}, new_{this, "AnchorTopLeft_Wide/teamtag/new"};
  bool isLoaded_ = false;  // the schedule of the team tag match is known
};
const engine::ComponentClass<GUITeamTagLobbyButton> buttonClass{"GUITeamTagLobbyButton"};

const LobbyPanel panel{
    LobbyPanel::teamTag,
    {.begin = [](engine::Object& lobby) { lobby.getOrAdd<GUITeamTagLobbyButton>().Initialize(); },
     .refresh = [](engine::Object& lobby) { lobby.getOrAdd<GUITeamTagLobbyButton>().Refresh(); }}};

}  // namespace
