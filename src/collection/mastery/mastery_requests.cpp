#include "collection/mastery/mastery_requests.h"

#include "app/game_global.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/game/after_login.h"
#include "net/game/numbered_pages.h"
#include "net/messages/mastery.h"
#include "text/format.h"
#include "ui/scene_watch.h"

namespace {

const net::AfterLogin ask{net::LoginStep::mastery, [](const P_GC_LOGIN_USER_INFO&) {
                            NetworkProcess::Send_CG_REFRESH_MASTERY_INFO(0);
                          }};

// The login's request may have been refused.
const SceneWatch askAgain{[](SceneMessageEx&) {
  const auto isKnown = [](const MASTERY_INFO& row) {
    return MasteryManager::IsValidMastery(masteries().GetMastery(row._masteryId));
  };
  if (global().currentScene == GameGlobal::SCENE::SCENE_MASTERY &&
      std::ranges::none_of(tables()._dicMasteryInfo, isKnown))
    NetworkProcess::Send_CG_REFRESH_MASTERY_INFO(0);
}};

const net::OnMessage listed{[](const P_GC_REFRESH_MASTERY_INFO& page) {
  for (const USER_MASTERY_INFO& board : page.info) masteries().AddOrUpdate(board);
  if (net::turnPage(page)) NetworkProcess::Send_CG_REFRESH_MASTERY_INFO(page.reqPageNum + 1);
}};

const net::OnMessage ran{[](const P_GC_MASTERY_RUN& run) {
  const USER_MASTERY_INFO& before = masteries().GetMastery(run.info.id);
  const bool isOnBoard = run.slotIndex >= 0 && run.slotIndex < USER_MASTERY_INFO::nodeCount;
  if (!isOnBoard) engine::logError(text::format("a mastery run has hit the unknown node {0}", run.slotIndex));
  publish(EVENT_MASTERY_INFO{.IsClear = run.info.missionID >= before.missionID && run.info.missionCount < 1,
                             .IsMasteryComplete = isOnBoard && before.slot[run.slotIndex] == 0,
                             .MasteryType = run.info.type});
  masteries().AddOrUpdate(run.info);
  inventory().AddOrUpdateOtherItem(run.itemInfo);
}};

const net::OnMessage rewarded{
    [](const P_GC_MASTERY_REWARD& reward) { masteries().AddOrUpdate(reward.info); }};

const net::OnMessage drawn{
    [](const P_GC_MASTERY_ABILITY_GACHA& draw) { masteries().AddOrUpdate(draw.info); }};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_MASTERY_INFO(int32_t reqNum) {
  return net::send(P_CG_REFRESH_MASTERY_INFO{.reqPageNum = reqNum});
}

net::Sent Send_CG_MASTERY_RUN(int32_t masteryId, int32_t masteryType,
                              mastery::MASTERY_CURRENCY_TYPE currencyType) {
  return net::send(
      P_CG_MASTERY_RUN{.masteryID = masteryId,
                       .masteryType = masteryType,
                       .useFragment = currencyType == mastery::MASTERY_CURRENCY_TYPE::FRAGMENT,
                       .useMasterFragment = currencyType == mastery::MASTERY_CURRENCY_TYPE::MASTER_FRAGMENT});
}

net::Sent Send_CG_MASTERY_REWARD(int32_t masteryId, int32_t masteryType) {
  return net::send(P_CG_MASTERY_REWARD{.masteryID = masteryId, .masteryType = masteryType});
}

net::Sent Send_CG_MASTERY_ABILITY_GACHA(int32_t masteryId, int32_t masteryType) {
  return net::send(P_CG_MASTERY_ABILITY_GACHA{.masteryID = masteryId, .masteryType = masteryType});
}

}  // namespace NetworkProcess
