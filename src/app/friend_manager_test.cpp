#include "app/friend_manager.h"

#include <gmock/gmock.h>

#include "app/friend_requests.h"
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "net/messages/friends.h"
#include "servers/friends.h"
#include "testing/playing.h"

namespace {

using testing::ElementsAre;
using testing::SizeIs;

FriendManager& friends() { return FriendManager::instance(); }

std::vector<int64_t> keys(const std::vector<UserInfo>& users) {
  std::vector<int64_t> all;
  for (const UserInfo& user : users) all.push_back(user.userkey());
  return all;
}

UserInfo user(int64_t key, std::string name, int64_t login = 0, int64_t logout = 0) {
  UserInfo one;
  one.userkey(key);
  one.nickname = std::move(name);
  one.login_time = login;
  one.logout_time = logout;
  return one;
}

TEST(FriendList, ShowsFirstWhoIsOnlineThenWhoWasSeenLast) {
  for (const UserInfo& one :
       {user(1, "Amy", 10, 100), user(2, "Cid", 10, 300), user(3, "Bob", 100, 50), user(4, "Dan", 10, 200)})
    friends().AddFriend(one);
  EXPECT_THAT(keys(friends()._lstFriend), ElementsAre(3, 2, 4, 1));
}

TEST(FriendList, HoldsEachFriendOnceWithNameAndPictureUntilDeleted) {
  friends().AddFriend(user(1, "Amy"));
  friends().AddFriend(user(2, "Cid"));
  EXPECT_EQ(friends().GetFriendByNickname("AMY")->userkey(), 1);
  EXPECT_NE(friends().GetUserPic(1), nullptr);
  expectError("already friend. userkey: 1");
  friends().AddFriend(user(1, "Again"));
  friends().DeleteFriend(2);
  friends().DeleteFriend(99);
  EXPECT_THAT(keys(friends()._lstFriend), ElementsAre(1));
}

TEST(FriendList, BeginnersShareARankAtTheSamePoints) {
  global().ownRecords().gameRecordInfo.ladder_grade =
      Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BATCH;
  const auto& rows = tables()._groupRankNewbieInfoList;
  ASSERT_GT(rows.size(), 1u);
  friends()._RankInfoLadder.curWeekLadderPoint = rows[0].lp;
  bool told = false;
  friends().SendGetMyRankLaddertList([&](bool success) { told = success; });
  EXPECT_TRUE(told);
  const std::vector<UserInfo>& list = friends()._RankInfoLadder.lstUserInfoMy;
  ASSERT_THAT(list, SizeIs(rows.size() + 1));
  EXPECT_TRUE(std::ranges::is_sorted(list, std::greater(), &UserInfo::rankpoint));
  for (size_t place = 1; place < list.size(); ++place)
    EXPECT_EQ(list[place].rank,
              list[place].rankpoint == list[place - 1].rankpoint ? list[place - 1].rank : int32_t(place + 1));
}

struct FriendCache : Playing {
  size_t loads() { return servers().heard("/friend/GetAllFriendList").size(); }
};

TEST_F(FriendCache, IsAskedForAgainSoonOnlyWhenForcedAndOutlivesAFailure) {
  const size_t before = loads();
  int finished = 0;
  friends().LoadFriend([&](bool) { ++finished; });
  pass(1);
  EXPECT_EQ(finished, 0);
  servers().replace("/friend/GetAllFriendList",
                    [](const servers::WebRequest&) { return servers::failure(-1); });
  const size_t checks = servers().heard<P_CG_CHECK_FRIENDS_COUNT>().size(),
               known = friends()._lstFriend.size();
  ASSERT_GT(known, 0u);
  friends().LoadFriend([&](bool) { ++finished; }, true);
  waitUntil([&] { return finished == 1; });
  pass(0.5);
  EXPECT_EQ(loads(), before + 1);
  EXPECT_EQ(servers().heard<P_CG_CHECK_FRIENDS_COUNT>().size(), checks + 1);
  EXPECT_THAT(friends()._lstFriend, SizeIs(known));

  TimeManager::SetUTCStandard(now() + 30 * TimeManager::MIN_SEC);
  friends().LoadFriend();
  pass(0.5);
  EXPECT_EQ(loads(), before + 2);
}

TEST_F(FriendCache, RecommendsAtMostTenStrangers) {
  const int64_t known = servers().person(6).id;  // the service recommends this one too
  friends().AddFriend(user(known, "Known"));
  bool told = false;
  friends().SendGetFriendRecommendList([&](bool) { told = true; }, false);
  waitUntil([&] { return told; });
  EXPECT_THAT(friends()._lstRecommendedFriend, SizeIs(10));
  EXPECT_EQ(friends().GetRecommendedFriend(player().id), nullptr);
  EXPECT_EQ(friends().GetRecommendedFriend(known), nullptr);
}

}  // namespace
