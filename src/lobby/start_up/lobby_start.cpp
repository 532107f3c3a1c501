// The beginning of a visit to the lobby.
#include "app/content_records.h"
#include "app/event_states.h"
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/interleague_manager.h"
#include "app/journey.h"
#include "app/lobby_requests.h"
#include "app/lobby_state.h"
#include "app/player_status.h"
#include "app/schedules.h"
#include "app/story_flow.h"
#include "app/timed_records.h"
#include "app/tournament_state.h"
#include "app/web_data_manager.h"
#include "collection/books/collections.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/auction/vey_auction.h"
#include "commerce/jackpot/jackpot_requests.h"
#include "commerce/shared/draw_state.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/flag_text.h"
#include "engine/until.h"
#include "engine/world.h"
#include "guild/shared/guild_requests.h"
#include "items/owned/badges.h"
#include "items/owned/item_lists.h"
#include "items/owned/mailbox.h"
#include "items/owned/popup_stores.h"
#include "items/owned/transform_requests.h"
#include "lobby/lobby_scene_message.h"
#include "lobby/start_up/popup_chain.h"
#include "missions/board/mission_manager.h"
#include "missions/duelist/duelist_guide.h"
#include "net/game/network_manager.h"
#include "net/messages/hardcore.h"
#include "net/messages/rankings.h"
#include "platform/front/analytics.h"
#include "platform/front/player_helpers.h"
#include "platform/front/promotions.h"
#include "platform/front/tessly_controller.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/settings.h"
#include "platform/sdk/user.h"
#include "rules/alert_marks.h"
#include "rules/event_times.h"
#include "rules/fixed_groups.h"
#include "rules/ladder_grades.h"
#include "rules/match_settings.h"
#include "session/ads_manager.h"
#include "session/disconnect.h"
#include "session/keep_alive.h"
#include "society/chat/chat_connection.h"
#include "society/rankings/ladder_news.h"
#include "society/schedule/lottery_schedule.h"
#include "tournament/shared/item_ban.h"
#include "tuning/craft/complete_items.h"
#include "tuning/craft/crafting_requests.h"
#include "ui/chat_window.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

using engine::Routine;
using namespace NetworkProcess;

namespace {

constexpr double patience = 8;  // seconds after which the lobby goes on without a reply
constexpr auto ladderFlow = "ShowLadderRankAndRewards";

template <class Reply>
Routine replyTo(net::Sent request) {
  co_await reply<Reply>(request);
}

Routine whileOpen(PopupType::Type popupType) {
  co_await engine::until([popupType] { return !PopupManager::GetPopupRoot(popupType); });
}

struct HardcoreClaim {
  int32_t season = 0;  // in which the last one was made
};

// Once in each login: who has earned nothing may keep a record without a reward.
bool isHardcoreRewardDue() {
  const auto* round = schedules().GetCurrentGeniusScheduleInfo();
  return round && hardcore().UserHardcoreInfo.hardcoreRewardSeason < int64_t(round->season) - 1 &&
         gameState<HardcoreClaim>().season != round->season;
}
net::Sent claimHardcoreReward() {
  if (const auto* round = schedules().GetCurrentGeniusScheduleInfo())
    gameState<HardcoreClaim>().season = round->season;
  return Send_CG_HARDCORE_REWARD();
}

void keepSurveys(const web::Outcome<PacketReceiveGetSurvey>& reply) {
  if (!reply) return;
  lobbyState()._surveyInfo = reply->_surveyInfo._listSurvey;
  std::erase_if(lobbyState()._surveyInfo, [time = now()](const auto& survey) {
    return !util::CheckInTime(survey._startTime, survey._endTime, time);
  });
  marksChanged()();
}

// Whether the reward of a mission for watching adverts can be claimed.
bool IsAdsRefresh() {
  const auto isReached = [](const auto& adverts) {
    return std::ranges::any_of(adverts, AdsManager::isMissionReached);
  };
  return std::ranges::any_of(MissionManager::advertSets(), isReached) ||
         isReached(std::array{util::contentsMissionAdvert(MissionInfo::Newbie),
                              util::contentsMissionAdvert(MissionInfo::Comback)});
}

void loadGuild(std::vector<engine::Pending>& all) {
  GuildManager& guild = GuildManager::instance();
  all.push_back(guild.SendGuildSchedule(web::unlocked));
  if (!GuildManager::IsGuildJoin()) return;
  all.push_back(guild.SendGetGuildSkinMissionReward(web::unlocked));
  all.push_back(engine::startFree(loadOwnGuild(), "loadOwnGuild"));
  all.push_back(guild.SendGetGuildRaidSupportItemList(global().account_Seq, global().OwnerInfo.guildSeq,
                                                      schedules().UserGuildRaidSchedule.season,
                                                      web::unlocked));
}

// The chat has one line for the operators' notices, so they take turns.
Routine tellNotices() {
  constexpr double secondsEach = 10;
  std::vector<std::string> texts;
  for (const auto& notice : Brevant::TesslyNotice::Instance().normalNotice)
    if (!notice.content.empty()) texts.push_back(notice.content);  // empty: not in this language
  for (size_t next = 0; !texts.empty(); next = (next + 1) % texts.size()) {
    if (ChatWindow* const chat = ChatWindow::current()) chat->AddAdminNotice(texts[next]);
    if (texts.size() == 1) co_return;
    co_await engine::seconds(secondsEach);
  }
}

// The tutorial lends a character to players who may watch adverts, so their list has to be there first.
Routine teachFirstMatch(LobbySceneMessage& lobby) {
  const auto hasList = std::make_shared<bool>(false);
  AdsManager::Send_CG_ADVERTISING_LIST(lobby, [hasList] { *hasList = true; });
  co_await engine::until([&] { return *hasList; }, patience);
  storyFlow.Start(storyTutorial, 1, false, false);
  // The match ends this visit. Only where there is none does the lobby go on.
  co_await engine::until(util::IsClearIngameTutorial);
}

std::vector<engine::Pending> askWebServices() {
  WebDataManager::instance().LoadPromotionCharacterInfo();  // nothing below needs the answer
  std::vector<engine::Pending> all{WebNetworkMgr::SendRizOduvAuctionProducts()};
  if (Brevant::knowsServices()) {
    TesslyController& platform = TesslyController::instance();
    if (TesslyController::GetImageNoticeCount() < 1) all.push_back(platform.GetImageNotice());
    all.push_back(platform.GetNormalNotice());
    SendPromoReward();
  }
  loadGuild(all);
  all.push_back(FriendManager::instance().SendGetFriendRequestList([](bool) { marksChanged()(); }, false));
  all.push_back(InterleagueManager::SendWarInfo(web::unlocked));
  WebNetworkMgr::SendGetSurvey(keepSurveys, global().OwnerInfo.accountSeq, global().userStampInfo.type,
                               web::unlocked);
  all.push_back(WebNetworkMgr::SendScheduleInfo());
  all.push_back(util::Send_ScheduleAsync());
  return all;
}

}  // namespace

void LobbySceneMessage::Initialize() {
  Send_CG_DELAYED_PINGPONG();
  storyFlow.Clear();
  global().chooseMatch(Define::PLAY_TYPE::PLAY_TYPE_BEGIN);
  if (global().GetPrevScene() == SCENE::SCENE_GUILD_CREATE) global().ClearPrevScene();
  ChatWindow* const chat = ChatWindow::current();
  if (chat && journey().leftScene == SCENE::SCENE_LOGIN) chat->ClearChat();
  prepareDevice();
  SceneMessageEx::Initialize();
  hearReplies();
  _guiLobby = dynamic_cast<GUIlobby*>(_CurrentRoot.get());
  if (!_CurrentRoot || !net::isConnected() || global().OwnerInfo.accountSeq <= 0) return;

  askOnEntry();
  restartForVisit(CoStart(), "CoStart");
}

void LobbySceneMessage::prepareDevice() {
  BackButtonController::instance().Wait = false;
  if (chosen::inVersion.get() != Tessly::Settings::AppVersion() || util::IsExistNewMap())
    util::ClearMapSetting();
  for (const DeviceSaved<int>& onAtFirst : {options::lobbyMusic, DeviceSaved<int>("TESSLY_USE")})
    if (!onAtFirst.exists()) onAtFirst.set(1);
  if (journey().leftScene == SCENE::SCENE_GAME) SoundManager::StopBGM();
  SoundManager::PlayLobbyBGM();
}

void LobbySceneMessage::askOnEntry() {
  Send_CG_LOCALLOGIN();
  if (cup().info) Send_CG_TOURNAMENT_MATCHTABLE_INFO(cup().stage());
  restartForVisit(SendWebDataAsync(), "SendWebDataAsync");
  util::SetAutoMatchOption(global().IsAutoMatch());

  Send_CG_USER_MAIL_LIST();
  Send_CG_USER_POPUPSTORE_LIST();
  Send_CG_USER_SMART_POPUPSTORE_LIST();
  Send_CG_USER_MAIL_ETC_LIST(0);
  completeItems().Init();
  Send_CG_USER_MISSION_COMPLETE_ITEM_LIST(-1);
  Send_CG_COLLECT_ITEM_LIST(0);
  Send_CG_USER_MAKE_ITEM_LIST(-1);
  Send_CG_TRANSFORM_SKILL_INFO_LIST(0);

  const int notices = TesslyController::GetImageNoticeCount();
  if (_guiLobby) _guiLobby->SetImageNoticeCount(notices);
  MLog::Log("SetImageNoticeCount 1 : " + std::to_string(notices));
  connectChats();
  if (GuildManager::IsGuildJoin()) Send_CG_UPDATE_USER_GUILD_INFO();
}

// Players in Korea have to accept the terms.
void LobbySceneMessage::checkTerms() {
  TesslyController& platform = TesslyController::instance();
  RUVPluginHelper::SendEvent(InAppLog::Policy_Accept_Start);
  if (StoredSettingKeys::SET_EULA || util::IsReview()) platform.isAllowedEULA = true;
  std::string country = platform._DeviceMCC;
  if (country.empty()) {
    country = TesslyController::GetCurrentLanguage();
    MLog::LogWarning("[MCC] empty change lang " + country);
  }

  waitsForTerms_ = false;
  if (!Tessly::User::LocalUser()) {  // a developer's login: the platform has nobody to ask
    MLog::LogWarning("[MCC] local user empty");
  } else if (country == "450" || country == "ko") {  // Korea's country code, or else its language
    MLog::Log(std::string("[MCC] Call ") + engine::flagText(platform.isAllowedEULA));
    waitsForTerms_ = !platform.isAllowedEULA && !util::IsAppleReview();
    if (waitsForTerms_) PopupManager::ShowPopupEx({.popupType = PopupType::WRAP});
  } else {
    platform.isAllowedEULA = true;
  }
  if (platform.isAllowedEULA) RUVPluginHelper::SendEvent(InAppLog::Policy_Accept_End);
}

// Ends with the reply, a refusal or a lost connection, and also when the server stays silent.
template <class Reply>
Routine LobbySceneMessage::answer(net::Sent request) {
  const engine::RoutineHandle waiting = start(replyTo<Reply>(request));
  co_await engine::until([&] { return waiting.done(); }, patience);
  if (!waiting.done()) MLog::LogWarning("the lobby goes on without message " + std::to_string(Reply::ID));
  waiting.end();
}

Routine LobbySceneMessage::CoStart() {
  if (!util::IsClearIngameTutorial()) co_await teachFirstMatch(*this);
  checkTerms();
  co_await engine::nextFrame();
  duelistGuide().refresh();
  if (_guiLobby) _guiLobby->Refresh();

  co_await collectSeasonRewards();
  if (!net::isConnected()) co_return;
  restartForVisit(SendLadderRankList([screen = _guiLobby] {
                    if (screen) screen->RefreshNewIcons();
                  }),
                  "SendLadderRankList");
  co_await engine::nextFrame();
  if (waitsForTerms_) {
    co_await whileOpen(PopupType::WRAP);
    if (!TesslyController::instance().isAllowedEULA) co_return;  // the next visit asks again
  }

  const engine::Ref<LobbySceneMessage> self(this);
  CheckPopups();  // may lead to another scene
  if (self) askAfterStart();
}

Routine LobbySceneMessage::collectSeasonRewards() {
  {
    const InputHold hold(4);  // seconds; the service may hang
    // The reply starts ShowLadderRankAndRewards. Only that claims the rewards, so none is claimed twice.
    co_await answer<P_GC_REFRESH_LADDER_RANK_SCHEDULE>(Send_CG_REFRESH_LADDER_RANK_SCHEDULE());
    co_await engine::until([&] { return !isWaitRankLadderReward_; }, patience);
    co_await answer<P_GC_USER_DAMAGE_LADDER_INFO>(Send_CG_USER_DAMAGE_LADDER_INFO());
  }
  hardcore().IsWaitHardcoreInfo = true;
  co_await answer<P_GC_USER_HARDCORE_INFO>(Send_CG_USER_HARDCORE_INFO());
  const bool hasInfo = !std::exchange(hardcore().IsWaitHardcoreInfo, false);
  co_await engine::until([this] { return !running_.contains(ladderFlow) || running_[ladderFlow].done(); });

  hardcore().IsWaitHardcoreReward = hasInfo && isHardcoreRewardDue();
  if (!hardcore().IsWaitHardcoreReward) co_return;
  co_await util::WaitPopupAsync();
  co_await reply<P_GC_HARDCORE_REWARD>(claimHardcoreReward());
  co_await whileOpen(PopupType::HARDCORE_MODE_REWARD_RESULT);
  hardcore().IsWaitHardcoreReward = false;
}

// Runs whenever the schedule comes, so also after a tap on the ranking's button, which asks for it.
Routine LobbySceneMessage::ShowLadderRankAndRewards() {
  // Until the next round is told, a newcomer's reward counts as due, and each answer leads here.
  const bool isRankingDue = util::IsNeedLadderRankRewardRequest();
  const bool claimsRanking = isRankingDue && (schedules().GetCurrentScheduleInfo() ||
                                              !std::exchange(hasClaimedBetweenRounds_, true));
  isWaitRankLadderReward_ = claimsRanking;
  if (claimsRanking) {
    co_await reply<P_GC_USE_RANK_REWARD_LADDER>(Send_CG_USE_RANK_REWARD_LADDER());
    isWaitRankLadderReward_ = false;
    co_await whileOpen(PopupType::LAST_SEASON_RANKING);
    co_await whileOpen(PopupType::RANKING_SEASON_END);
  }
  co_await answer<P_GC_USER_DAMAGE_LADDER_INFO>(Send_CG_USER_DAMAGE_LADDER_INFO());
  const bool claimsDamage = eventStates().UserDamageLadderInfo.isReward;
  if (claimsDamage) {
    co_await reply<P_GC_USER_DAMAGE_LADDER_REWARD>(Send_CG_USER_DAMAGE_LADDER_REWARD());
    co_await whileOpen(PopupType::LAST_SEASON_RANKING);
  }
  if (!_guiLobby || !std::exchange(_guiLobby->_isShowRankingPopup, false) || !net::isConnected()) co_return;
  if (isRankingDue || claimsDamage)
    _guiLobby->ShowRankPopup();
  else
    _guiLobby->OnReceive_GC_REFRESH_LADDER_RANK_SCHEDULE();
}

void LobbySceneMessage::showLadderRankAndRewards() {
  restartForVisit(ShowLadderRankAndRewards(), ladderFlow);
}

void LobbySceneMessage::CheckPopups() {
  DirectMoveManager& moves = DirectMoveManager::Instance();
  if (moves.HasWork())
    moves.DoWork();
  else
    restartForVisit(ShowPopupAsync(*this), "ShowPopupAsync");
  if (!global().isInMatch()) moves.Clear();
}

void checkLobbyPopups() {
  if (auto* lobby = dynamic_cast<LobbySceneMessage*>(SceneMessageEx::current())) lobby->CheckPopups();
}

void LobbySceneMessage::askAfterStart() {
  LobbyState& state = lobbyState();
  GuildManager& guild = GuildManager::instance();
  if (guild._lstLastWeekRanker.size() < util::podium) guild.SendGuildLastWeekRanker();
  FriendManager& others = FriendManager::instance();
  if (others._lstLastWeekRanker.size() < util::podium) others.SendGetLastWeekRanker({});
  Send_CG_USER_RECOMMEND_INFO();
  if (GuildManager::IsGuildJoin()) Send_CG_USER_GUILD_MISSION_LIST(-1);
  Send_CG_REFRESH_DUELIST_SCHEDULE();
  Send_CG_REFRESH_DUELIST_INFO();
  if (!std::exchange(state.IS_SEND_MINIGAME_RANKING_EXISTS_REWARD, true))
    Send_CG_MINIGAME_RANKING_EXISTS_REWARD();
  AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] {
    lobbyState().IS_RECEIVE_ADS = true;
    if (_guiLobby && IsAdsRefresh()) _guiLobby->RefreshSideMenu();
  });
  if (!state.IS_WAIT_SPOT_ADS && spotAds().ResetTime() < now())
    state.IS_WAIT_SPOT_ADS = bool(Send_CG_AD_MISSION_LIST());
  tournamentItemBan().askEntries();

  restartForVisit(keepRecordsFresh(), "keepRecordsFresh");
  watchBets();
  restartForVisit(revealTournaments(), "revealTournaments");
  if (ladder::IsLadderNewbie()) Send_CG_REFRESH_BOX_GACHA_INFO();
  Send_CG_REFRESH_USER_JACKPOT_INFO();
}

// --- the web services

Routine LobbySceneMessage::SendWebDataAsync() {
  co_await engine::whenAll(askWebServices());
  if (!connection()._showDisconnectPopup && global().isIn(SCENE::SCENE_LOBBY)) WebPacketRefresh();
}

void LobbySceneMessage::WebPacketRefresh() {
  const int notices = TesslyController::GetImageNoticeCount();
  if (_guiLobby) _guiLobby->SetImageNoticeCount(notices);
  MLog::Log("SetImageNoticeCount 2 : " + std::to_string(notices));
  restartForVisit(tellNotices(), "tellNotices");
  GuildManager& guild = GuildManager::instance();
  const auto& shown = guild._lstShownDirectionSkin;
  if (GuildManager::IsGuildJoin() && guild._ownerGuildInfo &&
      std::ranges::any_of(guild._ownerGuildInfo->skin_id_list,
                          [&](int32_t skin) { return !std::ranges::count(shown, skin); }))
    guild.SendGetSkinDirectList();
  const auto friendsLoaded = [screen = _guiLobby](bool) {
    Send_CG_BADGE_GIFT_LIST();
    if (screen) screen->RefreshSideMenu();
  };
  FriendManager::instance().LoadFriend(friendsLoaded);
  startUpNotes().isLoadFriend = true;
  if (_guiLobby) _guiLobby->Refresh();
}
