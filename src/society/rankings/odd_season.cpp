#include "society/rankings/odd_season.h"

#include "app/game_global.h"
#include "app/remembered.h"
#include "net/game/wire.h"
#include "net/messages/mini_games.h"
#include "rules/alert_marks.h"

bool util::IsOpenOddRankingPopupTime() {
  const ODD_RANK_SCHEDULE& season = oddSeason().OddRankingSchedule;
  return now() < season.rewardStartTime ? now() >= season.runStartTime : now() < season.rewardEndTime;
}

bool OddSeason::isRewardDue() const {
  return rewards().isOpen(TimeWindow::withoutEnd) && UserOddRankingInfo.rewarded <= 0 &&
         UserOddRankingInfo.group >= 0;
}

OddSeason::Step OddSeason::afterList(int64_t entries) const {
  using enum Step;
  constexpr TimeWindow::Bounds bounds = TimeWindow::withoutEnd;
  if (rewards().isOpen(bounds)) return UserOddRankingInfo.rewarded < 1 ? askForReward : showList;
  // While the season runs, a short list is not shown.
  if (matches().isOpen(bounds))
    return entries >= OddRankingSchedule.cutLineCount ? showList : showWithoutList;
  return points().isOpen(bounds) ? showList : showWithoutList;
}

web::Sent<PacketReceiveGetOddRankListPacket> askOddRankList() {
  return web::send(PacketSendGetOddRankListPacket{.season = oddSeason().OddRankingSchedule.season,
                                                  .group = oddSeason().UserOddRankingInfo.group},
                   web::locked);
}

bool util::IsOddRankingNew() {
  const TimeWindow matches = oddSeason().matches();
  return matches.isOpen(TimeWindow::withoutEnd)
             ? remembered::openedOddRanking.get() != std::to_string(matches.start)
             : oddSeason().isRewardDue();
}

namespace {

const MarkSource news{Mark::oddRanking, util::IsOddRankingNew};

void noteGroup() {
  const OddSeason& told = oddSeason();
  if (told.OddRankingSchedule.season >= 1 && told.UserOddRankingInfo.group >= 0 &&
      !remembered::oddRankGroupNote.exists())
    remembered::oddRankGroupNote.set(1);
}

const net::OnMessage handlers[] = {
    net::OnMessage([](const P_GC_REFRESH_ODD_RANK_USER_INFO& told) {
      oddSeason().UserOddRankingInfo = told.info;
      noteGroup();
    }),
    net::OnMessage([](const P_GC_REFRESH_ODD_RANK_SCHEDULE& told) {
      oddSeason().OddRankingSchedule = told.info;
      // What the player was told of the last season says nothing about this one.
      if (told.info.season >= 1 && remembered::oddRankSeason != told.info.season) {
        remembered::oddRankSeason.set(told.info.season);
        remembered::oddRankGroupNote.forget();
        remembered::toldOddRank.of(global().OwnerInfo.accountSeq).forget();
      }
      if (!util::IsOpenOddRankingPopupTime()) remembered::openedOddRanking.forget();
      noteGroup();
    }),
    net::OnMessage([](const P_GC_ODD_RANK_REWARD& reply) {
      oddSeason().UserOddRankingInfo = reply.rankInfo;
      oddSeason().OddRankingSchedule = reply.scheduleInfo;
    })};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_ODD_RANK_REWARD() { return net::send(P_CG_ODD_RANK_REWARD()); }

}  // namespace NetworkProcess
