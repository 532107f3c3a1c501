/*
 * Fills the model's lists from the ranking requests, one awaited after the other. Replies of the
 * ladder are filtered by score and then split by grade or cut to a top list. The hardcore and
 * damage lists are stored as they arrive. The asset list and the hardcore standings are kept in
 * shared objects outside the model. A request without a reply leaves its old values in place.
 */
#include "society/rankings/ranking_model.h"

#include "app/content_records.h"
#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/ladder_users.h"
#include "app/rank_requests.h"
#include "app/schedules.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "rules/ladder_grades.h"
#include "society/rankings/ladder_news.h"

using Users = PopupRankingModel::Users;

namespace {

const USER_GAME_RECORD& record() { return global().gameRecordInfo; }
int64_t owner() { return global().account_Seq; }

Users withScore(const Users& all) {
  Users some;
  std::ranges::copy_if(all, std::back_inserter(some), [](const UserInfo& user) { return user.score >= 0; });
  return some;
}

Users ofGrade(const Users& all, int32_t grade) {
  Users some;
  std::ranges::copy_if(all, std::back_inserter(some),
                       [grade](const UserInfo& user) { return user.LadderGrade == grade; });
  return some;
}

// Takes its list by value, so the cut never shortens the caller's list.
Users best100(Users all) {
  if (all.size() > Define::RANK_TOP_COUNT) all.resize(Define::RANK_TOP_COUNT);
  return all;
}

}  // namespace

// An empty result means not listed; 0 is the first place.
std::optional<size_t> ownPlaceIn(const Users& users) {
  const auto me = std::ranges::find(users, owner(), &UserInfo::_userkey64);
  return me == users.end() ? std::nullopt : std::optional<size_t>(me - users.begin());
}

bool PopupRankingModel::IsNormal() { return record().ladderType == Define::LADDER_TYPE_NORMAL; }
bool PopupRankingModel::IsBatchPlayer() {
  return record().ladderPlayCount < USER_GAME_RECORD::placementMatches;
}
const Users& PopupRankingModel::UserAsset() { return FriendManager::instance()._RankInfoAsset.lstUserInfo; }

// The pointer leads into UserDamage and is valid only until that list is replaced, so fetch it
// anew for each drawing.
const UserInfo* PopupRankingModel::MyDamageUserInfo() const {
  const std::optional<size_t> place = ownPlaceIn(UserDamage);
  return place ? &UserDamage[*place] : nullptr;
}

void PopupRankingModel::Initialize() {
  // Without a current round Season stays -1, and the pages look up their rewards with that.
  if (const auto* round = schedules().GetCurrentScheduleInfo()) Season = round->season;
}

void PopupRankingModel::setOwnPlace(int32_t peopleCount, int32_t rank) {
  PeopleCount = peopleCount;
  MyRank = rank;
}

engine::Routine PopupRankingModel::LoadNewbieWebData() {
  if (const auto reply = co_await askBeginnersLadder()) {
    setOwnPlace(reply->peopleCount, reply->myRank);
    UserNewbie = withScore(reply->lstUserInfo);
  }
  const auto* round = schedules().GetCurrentGeniusScheduleInfo();
  // The second request needs a season. Without a round only the beginners' list is loaded and User
  // keeps its content.
  if (!round) co_return;
  if (const auto reply = co_await askLadder(round->season)) User = best100(withScore(reply->lstUserInfo));
}

engine::Routine PopupRankingModel::LoadNormalWebData() {
  using GRADE = Define::RANK_LADDER_GROUP_GRADE;
  if (const auto reply = co_await askOwnLadder()) {
    hasLadder = true;
    setOwnPlace(reply->peopleCount, reply->myRank);
    // The grades are picked from the full list before it is cut. A master at place 140 is thus
    // missing in User but still in UserMaster. The move empties ranked, so it has to stay last.
    Users ranked = withScore(reply->lstUserInfo);
    UserGenius = ofGrade(ranked, GRADE::RANK_LADDER_GROUP_GENIUS);
    UserChallenger = ofGrade(ranked, GRADE::RANK_LADDER_GROUP_CHALENGER);
    UserMaster = ofGrade(ranked, GRADE::RANK_LADDER_GROUP_MASTER);
    User = best100(std::move(ranked));
  }

  co_await FriendManager::instance().SendGetRankAssetList({});
  DataManager::get().LoadRankRewardAssetInfo(0);

  const int32_t season = hardcore().UserHardcoreInfo.hardcoreSeason;
  const auto standing = [](const auto& reply) {
    return LadderUsers::Standing{reply.myRank, reply.peopleCount, reply.myScore};
  };
  if (const auto reply = co_await web::send(
          PacketSendGetHardcoreMaxLadderRankList{.season = season, .userKey = owner()}, web::locked)) {
    ladderUsers().HardcoreMaxRankInfo = standing(*reply);
    UserHardCoreBest = reply->lstUserInfo;
  }
  if (const auto reply = co_await web::send(
          PacketSendGetHardcoreCurLadderRankList{.season = season, .userKey = owner()}, web::locked)) {
    ladderUsers().HardcoreCurRankInfo = standing(*reply);
    UserHardCoreCurrent = reply->lstUserInfo;
  }
  co_await loadDamage();
}

// Loads the lists of this round and of the one before. The rows compare both to show who has moved.
engine::Routine PopupRankingModel::loadDamage() {
  const auto* running = schedules().GetCurrentBestDamageSchedule();
  if (!running) co_return;
  // Copied before the first co_await, so that the loop does not depend on the schedule's pointer
  // while it waits.
  const int32_t season = running->season, thisRound = running->round;
  // In round 3 this asks for 3 and 2. In round 1 the second number is 0 and is skipped, which
  // leaves PrevUserDamage untouched.
  const int32_t rounds[] = {thisRound, thisRound - 1};
  for (const int32_t round : rounds) {
    if (round < 1) continue;
    const auto reply = co_await web::send(
        PacketSendGetDamageLadderRankList{.season = season, .userKey = owner(), .round = round}, web::locked);
    if (!reply) continue;
    Users& users = round == thisRound ? UserDamage : PrevUserDamage;
    users = reply->lstUserInfo;
    FriendManager::instance().UpdateUserPic(users);
  }
}
