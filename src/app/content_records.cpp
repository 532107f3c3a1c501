#include "app/content_records.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "app/timed_records.h"
#include "core/time_window.h"
#include "core/tomorrow.h"
#include "data/settings/global_so.h"
#include "net/game/after_login.h"
#include "net/game/wire.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/mini_games.h"
#include "net/messages/season_pass.h"
#include "net/messages/skill_cards.h"

using net::LoginStep;

namespace {

template <class Key, class Value>
const Value* entryOf(const std::map<Key, Value>& map, Key key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

const net::AfterLogin mileage{LoginStep::skillMixInfo, [](const P_GC_LOGIN_USER_INFO& info) {
                                for (const USER_SKILLCARD_MIX_INFO& mix : info.userSkillcardMixInfo)
                                  skillMixMileage().SetUserSkillMixInfo(mix);
                              }};

const net::AfterLogin pass{LoginStep::duelistInfo, [](const P_GC_LOGIN_USER_INFO& info) {
                             duelistPass().SetUserDuelistInfo(info.userDuelistInfo);
                           }};

const net::AfterLogin charge{LoginStep::miniGames, [](const P_GC_LOGIN_USER_INFO& info) {
                               miniGames().userMiniGameInfo = info.userMiniGameInfo;
                             }};

const net::OnMessage passEnd{[](const P_GC_REFRESH_DUELIST_SCHEDULE& told) {
  duelistPass().UserDuelistScheduleInfo.endTime = told.endTime;
}};

const net::OnMessage fever{
    [](const P_GC_SKILLMIX_FEVER_INFO& told) { skillMixFever().dicSkillMixFeverConfig = told.dicFeverData; }};

const net::OnMessage mapPresets{[](const P_GC_MAP_PRESET_EQUIP& told) {
  global().ownRecords().EquipInfo.mapPresetInfo = told.mapPresetInfo;
}};

const net::OnMessage scores{[](const P_GC_MINIGAME_SCORE& told) {
  miniGames()._miniGameScore = told.score;
  miniGames().areScoresKnown = true;
}};

// The first visit to the lobby asks for it. A ranking may end each night.
struct RankingReward {
  int64_t knownUntil = TimeWindow::endless, toldAt = 0;
};
const TimedRecord rankingReward{{.ask = NetworkProcess::Send_CG_MINIGAME_RANKING_EXISTS_REWARD,
                                 .end = [] { return gameState<RankingReward>().knownUntil; }}};
const net::OnMessage rewardWaits{[](const P_GC_MINIGAME_RANKING_EXISTS_REWARD& told) {
  auto& [knownUntil, toldAt] = gameState<RankingReward>();
  knownUntil = countsUntil(toldAt);
  miniGames().userMiniGameRankingExistsReward = {told.rank, told.score, told.reward_received};
  miniGames().OnChange_UserMiniGameRankingExistsReward();
}};

const net::OnMessage ranking{[](const P_GC_MINIGAME_RANKING& told) {
  miniGames().userMiniGameRanking = {told.my_rank, told.rankers_account_seq, told.rankers_account_score};
  miniGames().OnChange_UserMiniGameRanking();
}};

const net::OnMessage rewarded{[](const P_GC_MINIGAME_RANKING_GET_REWARD& told) {
  miniGames().userMiniGameRankingGetReward = {told.my_rank, told.mail};
  miniGames().userMiniGameRankingExistsReward.reward_received = true;
}};

}  // namespace

void GG_STORYMODE_INFO::SetCompleteStoryModePhase() {
  for (const USER_STORYMODE_INFO& story : _lstUserStoryMode) {
    int32_t& highest = dicCompletedStoryModePhase.try_emplace(story.mainPhase, story.subPhase).first->second;
    highest = std::max(highest, story.subPhase);
  }
}

int32_t GG_STORYMODE_INFO::GetCompletedStoryModePhase(int32_t mainPhase) const {
  const int32_t* highest = entryOf(dicCompletedStoryModePhase, mainPhase);
  return highest ? *highest : 0;
}

void GG_STORYMODE_INFO::Clear() {
  GG_STORYMODE_INFO empty;
  empty.selectedMainPhase = selectedMainPhase;
  empty.selectedSubPhase = selectedSubPhase;
  *this = std::move(empty);
}

const SKILL_CARD_MIX_FEVER_CONFIG_ITEM* SkillMixFeverData::GetFeverConfigItem(int64_t promoSeq) const {
  return entryOf(dicSkillMixFeverConfig, promoSeq);
}

int32_t SkillMixFeverData::GetFeverProbVal(int64_t promoSeq) const {
  const auto* promotion = GetFeverConfigItem(promoSeq);
  return promotion ? promotion->prob_value : 0;
}

int64_t SkillMixFeverData::GetEndDateTime(int64_t promoSeq) const {
  const auto* promotion = GetFeverConfigItem(promoSeq);
  return promotion ? promotion->end_datetime : -1;
}

std::span<const int32_t> SkillMixFeverData::GetSkillID_List(int64_t promoSeq) const {
  if (const auto* promotion = GetFeverConfigItem(promoSeq)) return promotion->skillid_list;
  return {};
}

int64_t SkillMixFeverData::OpenedPromoSeq() const {
  for (const auto& [key, promotion] : dicSkillMixFeverConfig)
    if (TimeWindow{promotion.start_datetime, promotion.end_datetime}.isOpen(TimeWindow::withoutStartAndEnd))
      return promotion.seq;
  return -1;
}

const USER_SKILLCARD_MIX_INFO* SkillMixMileage::UserSkillMixInfo(int32_t id) const {
  return entryOf(userSKillMixInfo_, id);
}

const USER_SKILLCARD_MIX_INFO* SkillMixMileage::PreUserSkillMixInfo(int32_t id) const {
  return entryOf(preUserSKillMixInfo_, id);
}

void SkillMixMileage::SetUserSkillMixInfo(const USER_SKILLCARD_MIX_INFO& info) {
  if (const auto* before = UserSkillMixInfo(info.id)) preUserSKillMixInfo_[info.id] = *before;
  userSKillMixInfo_[info.id] = info;
}

bool USER_MINIGAME_RANKING_EXISTS_REWARD::HaveReward() const {
  const GlobalSo& settings = util::LoadSo<GlobalSo>();
  return settings.MINI_GAME_RANKING_RANK_MIN <= rank && rank <= settings.MINI_GAME_RANKING_RANK_MAX &&
         !reward_received;
}

void DuelistPass::SetUserDuelistInfo(const USER_DUELIST_INFO& info) {
  UserDuelistInfo = info;
  OnUpdateUserDuelistInfo();
}
