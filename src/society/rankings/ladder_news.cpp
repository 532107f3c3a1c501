#include "society/rankings/ladder_news.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/ladder_users.h"
#include "app/rank_requests.h"
#include "app/schedules.h"
#include "lobby/lobby_feeds.h"
#include "lobby/start_up/popup_chain.h"
#include "net/messages/lobby.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Shown = engine::Task<bool>;

// --- the news of the last match

Shown LadderGroupBatchEndPopupAsync(LobbySceneMessage&) {
  const int32_t grade = std::exchange(ladderUsers()._endBatchPlayGrade, -1);
  if (grade == -1) co_return false;
  PopupManager::ShowToastEndLadderBatch("complete_placement_title", "complete_placement_desc", grade);
  co_await engine::seconds(2.5);  // the popup of the new grade would cover the toast
  co_return true;
}

Shown RankGradePopupAsync(LobbySceneMessage&) {
  co_return std::exchange(ladderUsers()._isChangeLadderGrade, false) &&
      offer({.popupType = PopupType::RANKING_GRADE_UP});
}

const StartUpStep steps[] = {{StartUpOrder::LADDER_GROUP_BATCH_END_POPUP, LadderGroupBatchEndPopupAsync},
                             {StartUpOrder::RANK_GRADE_POPUP, RankGradePopupAsync}};

// --- the gambler season

const net::Store levelUp{[](const P_GC_USER_GAMBLER_LEVEL_UP& told) {
  lobbyFeeds().gamblerLevelUp = told.level;
  holdings().GamblerInfo = told.userGamblerInfo;
}};

const net::Store gambler{[](const P_GC_USER_GAMBLER_INFO& told) {
  if (global().IsOwner(told.accountSeq)) holdings().GamblerInfo = told.userGamblerInfo;
  for (const auto& seat : global().Users)
    if (seat && seat->_userInfo->accountSeq == told.accountSeq) {
      seat->_gamblerInfo = told.userGamblerInfo;
      break;
    }
}};

}  // namespace

void keepOwnPlace(int32_t peopleCount, int32_t rank, int64_t score) {
  LadderUsers& held = ladderUsers();
  held._rankTotalpeople = peopleCount;
  held._myRank = rank;
  held._myPoint = score;
}

engine::Routine SendLadderRankList(std::function<void()> told) {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  const int64_t owner = global().account_Seq;
  if (record.ladderType == Define::LADDER_TYPE_NEWBIE) {
    const auto* round = schedules().GetCurrentGeniusScheduleInfo();
    const std::optional<int32_t> season = round ? std::optional(round->season) : std::nullopt;
    if (const auto reply = co_await web::send(
            PacketSendGetNewbieLadderRankList{.season = record.ladderSeason, .userKey = owner},
            web::locked)) {
      keepOwnPlace(reply->peopleCount, reply->myRank, reply->myScore);
      ladderUsers()._listNewbieLadderUser = reply->lstUserInfo;
      told();
    }
    if (!season) co_return;
    if (const auto reply = co_await web::send(
            PacketSendGetGeniusLadderRankList{.season = *season, .userKey = owner}, web::locked))
      ladderUsers()._listLadderUser = reply->lstUserInfo;
  } else if (record.ladderType == Define::LADDER_TYPE_NORMAL) {
    if (const auto reply = co_await web::send(
            PacketSendGetGeniusLadderRankList{.season = record.ladderSeason, .userKey = owner},
            web::locked)) {
      keepOwnPlace(reply->peopleCount, reply->myRank, reply->myScore);
      ladderUsers()._listLadderUser = reply->lstUserInfo;
      told();
    }
  }
}
