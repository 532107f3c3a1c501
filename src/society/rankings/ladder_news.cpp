#include "society/rankings/ladder_news.h"

#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/schedules.h"
#include "lobby/start_up/popup_chain.h"
#include "rules/ladder_grades.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Shown = engine::Task<bool>;

const USER_GAME_RECORD& record() { return global().gameRecordInfo; }

void keepOwnPlace(const auto& list) {
  LadderUsers& held = ladderUsers();
  held._rankTotalpeople = list.peopleCount;
  held._myRank = list.myRank;
  held._myPoint = list.myScore;
}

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

}  // namespace

web::Sent<PacketReceiveGetNewbieLadderRankList> askBeginnersLadder(bool isLock) {
  return web::send(
      PacketSendGetNewbieLadderRankList{.season = record().ladderSeason, .userKey = global().account_Seq},
      isLock, [](const auto& reply) {
        if (!reply) return;
        keepOwnPlace(*reply);
        ladderUsers()._listNewbieLadderUser = reply->lstUserInfo;
      });
}

web::Sent<PacketReceiveGetGeniusLadderRankList> askOwnLadder(bool isLock) {
  return web::send(
      PacketSendGetGeniusLadderRankList{.season = record().ladderSeason, .userKey = global().account_Seq},
      isLock, [](const auto& reply) {
        if (!reply) return;
        keepOwnPlace(*reply);
        ladderUsers()._listLadderUser = reply->lstUserInfo;
      });
}

web::Sent<PacketReceiveGetGeniusLadderRankList> askLadder(int32_t season, bool isLock) {
  return web::send(PacketSendGetGeniusLadderRankList{.season = season, .userKey = global().account_Seq},
                   isLock, [](const auto& reply) {
                     if (reply) ladderUsers()._listLadderUser = reply->lstUserInfo;
                   });
}

engine::Routine SendLadderRankList(std::function<void()> told) {
  if (ladder::IsLadderNewbie()) {
    const auto* round = schedules().GetCurrentGeniusScheduleInfo();
    const std::optional<int32_t> season = round ? std::optional(round->season) : std::nullopt;
    if (co_await askBeginnersLadder(web::unlocked)) told();
    if (season) co_await askLadder(*season, web::unlocked);
  } else if (record().ladderType == Define::LADDER_TYPE_NORMAL) {
    if (co_await askOwnLadder(web::unlocked)) told();
  }
}
