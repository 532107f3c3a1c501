/*
 * Checks the finished sentences that strings() builds from text keys: prices, errors, mail,
 * missions and VIP benefits. The fixture loads a small set of texts and two item tables, and the
 * tests compare whole strings, so changing one text or row there can alter several expectations at
 * once. Tests that need more rows add them to the same tables, and those that provoke an error
 * announce it with expectError before the call.
 */
#include "text/message_texts.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "data/records/mission_info.h"
#include "data/records/rows_mall.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"
#include "text/mission_texts.h"
#include "text/test_texts.h"

namespace {

using T = Define::ITEM_TYPE;
using Log = Define::MISSION_LOG_TYPE;

struct MessageTextsTest : testing::Test {
  TestTables tables;
  TestTexts texts{{{"p_1005", "Free"},
                   {"p_goldcount", "{0} more gold"},
                   {"buy", "Buy? {0}"},
                   {"lost", "Disconnected "},
                   {"fox", "Fox"},
                   {"storm", "Storm"},
                   {"s1979", "Gold"},
                   {"s2987", "{0} stars"},
                   {"s2176", "Support"},
                   {"gift", "You got {0}"},
                   {"badge_from", " gave you a badge"},
                   {"special_mail_message_2", "Sorry"},
                   {"Mission Complete", "Done"},
                   {"reach", "{0} {1}"},
                   {"times", "{0} times, {1}"},
                   {"dice", "A dice of {0} stars"},
                   {"tell", "{0} has {1} for {2}: {3}"},
                   {"MISSION_NAME_GRADE", "{0} ({1})"},
                   {"shield", "{0} shields"},
                   {"no_shield", "No shields"}}};

  MessageTextsTest() {
    // Character 1 and skill card 50 are the items that the mail and mission cases look up. Their
    // names are text keys, so fox is shown as Fox.
    tables.put("Item_Character", "itemInfoID | nameIndex", {"1 | fox"});
    tables.put("Item_SkillCard_1", "id | level | nameStrID | listOption", {"50 | 9 | storm | 0"});
  }
};

TEST_F(MessageTextsTest, APriceNamesWhatIsStillMissing) {
  // The wallet holds 200, so a price of 500 leaves 300 to fill p_goldcount, and that sentence in
  // turn fills {0} of buy. A price of 0 takes the text p_1005 instead.
  global().ownRecords().WalletInfo.gold_value = 200;
  EXPECT_EQ(strings().GetWalletString(T::ITEM_TYPE_GOLD, 0), "Free");
  EXPECT_EQ(strings().GetPopupMessage("buy", T::ITEM_TYPE_GOLD, 500), "Buy? 300 more gold");
  EXPECT_EQ(strings().GetPopupMessage("buy", "fox"), "Buy? Fox");
  EXPECT_EQ(strings().GetLowWalletMessage(T::ITEM_TYPE_DICE), "");
}

TEST_F(MessageTextsTest, ErrorsTellTheirNumbers) {
  // The number shown is 10000 above the one stored: 28 becomes 10028. The optional second argument
  // follows in brackets of its own.
  util::SetLastError(28, "CF");
  EXPECT_EQ(strings().GetErrorString("lost"), "Disconnected (CF:10028)");
  EXPECT_EQ(strings().GetErrorString("lost", 7), "Disconnected (CF:10028)(7)");
}

// Kind 0 shows its message untouched, even with a placeholder in it, while kind 1 takes it as a
// text key and fills in the item value 30. Kinds 2 and 3 carry JSON; the broken "{" of kind 2
// falls back to the text Mission Complete.
TEST_F(MessageTextsTest, EachKindOfMailHasItsSenderAndItsTitle) {
  const struct {
    int32_t kind;
    const char *message, *from, *title;
  } cases[] = {
      {0, "as it {0} stands", "Support", "as it {0} stands"},
      {1, "gift", "Support", "You got 30"},
      {2, R"({"complete_type":6,"complete_arg1":"1","complete_arg2":3,"desc":"reach"})", "Support",
       "5 stars Fox"},
      {2, "{", "Support", "Done"},
      {3, R"({"from_nickname":"s2176","key":"badge_from","from_account_seq":5})", "s2176",
       "s2176 gave you a badge"},  // a player may be called like a text
      {5, "", "Support", "Sorry"},
  };
  for (const auto& [kind, message, from, title] : cases) {
    USER_MAIL_INFO mail;
    // This nickname is also a text key, which the kinds other than 3 show as Support. Kind 3 must
    // take the name from its JSON and leave it as it is.
    mail.nickName = "s2176";
    mail.message = message;
    mail.stringType = kind;
    mail.itemType = T::ITEM_TYPE_GOLD;
    mail.itemValue = 30;
    const USER_MAIL_DISP_INFO shown = strings().GetMailDispInfo(mail);
    EXPECT_EQ(shown.from, from) << message;
    EXPECT_EQ(shown.title, title) << message;
    EXPECT_EQ(shown.count, "Gold 30");
    EXPECT_EQ(shown.icoPath, "Sprite/icon_group/icon_money/common_icon_coin");
  }
}

TEST_F(MessageTextsTest, MissionsAndWhoCompletedThem) {
  MLog::SetLogEnable(true);
  // Card 51 has no row, so both its description and its announcement come out empty, and the
  // errors logged on the way have to be expected.
  expectError("Invalid mission info");
  expectError("names no item");
  const struct {
    MissionKeyValue goal;
    int32_t ext;
    const char *desc, *text, *told;
  } cases[] = {
      {{Log::MLT_CHARACTER_TYPE_AND_GRADE, 1, 1, "1"},
       4,
       "reach",
       "5 starsG Fox",
       "Ann has Fox (5G) for {0} {1}: Gold 5"},
      {{Log::MLT_SKILL_CARD_TYPE, 50, 50, "50"},
       0,
       "reach",
       "6 stars Storm",
       "Ann has Storm (6) for {0} {1}: Gold 5"},
      {{Log::MLT_SKILL_CARD_TYPE, 51, 51, "51"}, 0, "reach", "", ""},
      {{Log::MLT_USER_LEVEL, 1500, 1500, "1500"}, 7, "times", "1,500 times, 7", "Ann has {1} for {2}: {3}"},
      {{Log::MLT_DICE_STAR_GRADE, 2, 2, "2"}, 0, "dice", "A dice of 3 stars", "Ann has {1} for {2}: {3}"},
  };
  // In these cases a goal that names an item fills the whole megaphone text; for the others just
  // the player's name goes in and {1} to {3} stay. The filled form quotes the text of mission_desc
  // with its own placeholders still open, hence "for {0} {1}".
  for (const auto& [goal, ext, desc, text, told] : cases) {
    MissionInfo mission{
        .complete = goal, .completeExt = ext, .mission_desc = desc, .mission_megaphone = "tell"};
    mission.reward.reward_ItemType = T::ITEM_TYPE_GOLD;
    mission.reward.reward_iteminfo_value = 5;
    EXPECT_EQ(MissionInfoHelper::Description(mission), text);
    EXPECT_EQ(strings().GetMissionMegaphoneStr("Ann", mission), told);
    mission.mission_megaphone.clear();
    EXPECT_EQ(strings().GetMissionMegaphoneStr("Ann", mission), "");
  }
}

TEST_F(MessageTextsTest, BenefitsOfVipGrades) {
  expectError("no VIP grade 3");
  // Grade 3 has no row, which must give an empty text and the announced error. Grade 1 lies below
  // the grade_limit of 2 and gets the disabled text; grade 2 reaches it, and its veyShieldCount of
  // 3 fills the other text.
  tables.put("vip_info", "grade | veyShieldCount", {"1 | 0", "2 | 3"});
  tables.put("Client/VIP_Rewards",
             "vip_reward_type | grade_limit | reward_desc_index | reward_desc_index_disable",
             {"1 | 2 | shield | no_shield"});
  const VipRewardsInfo& shields = *DataManager::get().GetVipReward(VIP_REWARD_TYPE::SHIELD_VEY);
  EXPECT_EQ(strings().GetVipBenefitDesc(shields, 1), "No shields");
  EXPECT_EQ(strings().GetVipBenefitDesc(shields, 2), "3 shields");
  EXPECT_EQ(strings().GetVipBenefitDesc(shields, 3), "");
}

}  // namespace
