// What the lobby keeps between two visits, and the requests that belong to no feature of their own.
#pragma once

#include "core/game_state.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "data/records/web_survey.h"
#include "net/game/wire.h"

struct USER_TEST_EQUIP_INFO;

struct QuickMatch {
  int32_t PlayType = 0, MapId = 0;
  bool isHardcore = false;
};

struct LobbyState {
  int64_t todayBuffEventLimitTime = 0;
  int32_t todaySkillSetting = -1;  // none is known
  USER_AUTOPLAY_OPTION userAutoplayOption;
  std::vector<SurveyInfo::Survey> _surveyInfo;  // those that ran when they were last looked at
  bool IsLobbyRecommendNew = false;             // somebody whom the player brought has reached a goal
  std::vector<USER_ITEM_OTHER> _newImprints;    // what the last ticket has brought

  // --- done once, not at each visit
  bool IS_SEND_MINIGAME_RANKING_EXISTS_REWARD = false;  // asked once for each login
  bool IS_RECEIVE_ADS = false, IS_WAIT_SPOT_ADS = false;
  // Purchases were restored. They are again after a pause, in which the player may have bought something.
  bool _RestoreItemExecuted = false;
  bool _IsImageNoticeShowed = false;
  bool _isLeagueTournamentAnimation = false;

  // --- news from elsewhere, which the start-up popups tell
  int32_t _comebackUserEquipSetting = -1;
  int32_t continuousLoseCountForReward = 0;
  bool needDropRewardPopup = false;
  int32_t gainDropRewardCount = 0;

  // --- left behind by a match
  std::optional<QuickMatch> _QuickMatch;  // another one of its kind, which the channels then set up
  int64_t battleLoseMoney = 0;
  bool isSupportDeclined = false;                     // the emergency support, since that match
  bool _isReceiveWaitReward = false;                  // the server has sent a reward for waiting
  std::map<int32_t, int64_t> _dicCheckIngameSpotAds;  // for the spot adverts, by SpotAdsCtrl::EState
};
inline LobbyState& lobbyState() { return gameState<LobbyState>(); }

void forgetLastMatch();  // the player has been told how it ended

namespace NetworkProcess {

net::Sent Send_CG_LOCALLOGIN();  // with the device's time zone
net::Sent Send_CG_DAY_BUFF_EVENT();
net::Sent Send_CG_USER_RECOMMEND_INFO();
net::Sent Send_CG_UPDATE_USER_GUILD_INFO();
net::Sent Send_CG_UPDATE_GAME_RECORD_INFO();
net::Sent Send_CG_CHEAT_COMMAND(std::string_view parameters);  // not sent when it is too long

// --- these have no reply of their own
net::Sent Send_CG_CLEAR_LAST_GAME_RECORD();
net::Sent Send_CG_AUTOPLAY_OPTION();  // as it stands in `userAutoplayOption`
net::Sent Send_CG_SKIP_TUTORIAL(int32_t tutorialIndex);
net::Sent Send_CG_TESTMODE_MATCH(int32_t mapID, const USER_TEST_EQUIP_INFO& testEquipInfo,
                                 int32_t rankerModeValue);
net::Sent Send_CG_STORYMODE_MATCH(int32_t storyID);
net::Sent Send_CG_CHECK_FRIENDS_COUNT();
net::Sent Send_CG_SCORING_SKILL_CARD();

}  // namespace NetworkProcess
