#include "items/player_display.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/schedules.h"
#include "core/player_options.h"
#include "core/time_manager.h"
#include "items/icons/user_widgets.h"
#include "items/test_sheet.h"

namespace {

using engine::Object;

struct PlayerDisplay : ItemSheet {
  ITEM_UserPic& userPic(float x = 0) {
    Object& spot = place(x);
    spot.setScale({2, 2, 1});
    return items::placed<ITEM_UserPic>(spot, "Prefab/ITEM_USER_PIC");
  }
  static auto pictureOf(ITEM_UserPic& pic, const char* part = "Texture") {
    return pic.object().find(part)->get<widget::Texture>()->texture();
  }
  static UserInfo stranger(int32_t character, int64_t vipExp = 0, int32_t sex = 2) {
    UserInfo user;
    user._userkey64 = 987654;
    user.picture_reject_flag = true;
    user.iteminfo_char_ID = character;
    user.vip_exp = vipExp;
    user.sex = sex;
    return user;
  }
  static void ladderIsAt(int32_t season, int32_t round) {
    const int64_t now = ::now();
    schedules()._geniusSchedule = {LADDER_SCHEDULE_INFO{season, round, now - 10, now + 1000, false, {}}};
  }
};

TEST_F(PlayerDisplay, ARowThatIsUsedAgainKeepsNothingOfTheLastPlayer) {
  ladderIsAt(8, 1);
  UserInfo ranker = stranger(7);
  ranker.RewardLadderType = Define::LADDER_TYPE_NORMAL;
  ranker.RewardLadderRank = 2;
  ranker.RewardLadderSeason = 7;
  ranker.RewardLadderRound = 5;
  ITEM_UserPic &vip = userPic(-360), &best = userPic(120);
  vip.Refresh(stranger(3, 500, 0));
  userPic(-120).Refresh(stranger(5, 2000, 1));
  best.Refresh(ranker);
  userPic(360).Refresh(stranger(0));
  pass(0.1);
  picture("user_pictures_reused");
  EXPECT_TRUE(pictureOf(vip, "frame/frame") && pictureOf(vip, "frame/sex"));
  EXPECT_TRUE(sees("ranker_2"));

  ladderIsAt(8, 2);
  vip.Refresh(stranger(3, 0, 0));
  best.Refresh(ranker);
  pass(0.1);
  EXPECT_FALSE(pictureOf(vip, "frame/frame") || pictureOf(vip, "frame/sex"));
  EXPECT_FALSE(sees("ranker_2")) << "only the round that has just ended earns it";

  const auto face = pictureOf(vip);
  expectError("Invalid item info id: 98765");
  vip.Refresh(stranger(98765));
  best.Refresh(98765);
  pass(0.1);
  EXPECT_NE(pictureOf(vip), face);
  EXPECT_EQ(pictureOf(vip), pictureOf(best)) << "nobody's";
}

TEST_F(PlayerDisplay, HonoursLastForTheRoundAfterTheirOwn) {
  const auto bringing = [] {
    std::vector<std::pair<int, int>> found;
    for (const int season : {7, 8})
      for (int round = 1; round <= 5; ++round)
        if (util::IsLadderRankerPart(round, season)) found.emplace_back(season, round);
    return found;
  };
  ladderIsAt(8, 1);
  EXPECT_THAT(bringing(), testing::ElementsAre(std::pair(7, 5)));
  ladderIsAt(8, 3);
  EXPECT_THAT(bringing(), testing::ElementsAre(std::pair(8, 2)));
}

TEST_F(PlayerDisplay, AnAnswerForOneWhoHasScrolledAwayIsOnlyKept) {
  const std::function<void(ITEM_UserPic&)> others[] = {
      [](ITEM_UserPic& row) { row.Refresh(stranger(5)); }, [](ITEM_UserPic& row) { row.Refresh(5); },
      [](ITEM_UserPic& row) { row.Refresh(ITEM_UserPic::nobody, -1, 0); },
      [](ITEM_UserPic& row) { row.SetEmpty(); }};
  for (int person = 40; const auto& showNext : others) {
    const int64_t gone = servers().person(person++).id;
    ASSERT_FALSE(FriendManager::instance().GetUserPic(gone));
    ITEM_UserPic& row = userPic();
    row.Refresh(gone, -1, 0);
    showNext(row);
    const auto shown = pictureOf(row);
    waitUntil([&] { return FriendManager::instance().GetUserPic(gone); });
    EXPECT_EQ(pictureOf(row), shown) << person;
  }
}

TEST_F(PlayerDisplay, TheOwnPhotoGivesWayToTheCharacterWhenItIsSwitchedOff) {
  ITEM_UserPic &own = userPic(), &character = userPic(200);
  character.Refresh(global().EquipInfo.character.iteminfo_char_ID);
  for (const int showsPhoto : {1, 0}) {
    options::profilePhotos.set(showsPhoto);
    own.Refresh(global().account_Seq, -1, 0);
    EXPECT_TRUE(pictureOf(own));
    EXPECT_EQ(pictureOf(own) == pictureOf(character), !showsPhoto);
  }
}

// Whoever keeps a photo on a server of their own can read there who has loaded it.
TEST_F(PlayerDisplay, WithoutPhotosNobodysIsLoaded) {
  servers().replace("/photo.png", [](const auto&) { return servers::WebReply{.status = 404}; });
  ITEM_UserPic &other = userPic(), &character = userPic(200);
  character.Refresh(5);
  UserInfo user = stranger(5);
  user.picture_reject_flag = false;
  user.picture_url = servers().address() + "/photo.png";
  for (const int showsPhoto : {0, 1}) {
    options::profilePhotos.set(showsPhoto);
    other.Refresh(user);
    pass(1);
    EXPECT_EQ(servers().heard("/photo.png").size(), showsPhoto);
    EXPECT_EQ(pictureOf(other) == pictureOf(character), !showsPhoto);
  }
}

TEST(UserPicInfo, ARankingsPhotoIsRejectedOnlyByTheFlag1) {
  struct {
    int32_t league_id = 1, picture_reject_flag = 2, sex = 1;
    int64_t account_seq = 7, vip_exp = 0, guildseq = 3;
    std::string picture_url, nickname, guildname = "Otters";
  } entry;
  EXPECT_FALSE(util::MakeUserPicInfo(entry).picture_reject_flag);
  entry.picture_reject_flag = 1;
  const UserInfo user = util::MakeUserPicInfo(entry);
  EXPECT_EQ(std::tuple(user.picture_reject_flag, user._userkey64, user.guildname),
            std::tuple(true, 7, "Otters"));
}

}  // namespace
