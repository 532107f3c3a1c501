#include "data/records/define.h"
#include "match/talk/test_talk.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST_F(TableTalk, AFaceIsSentAndTheTrayRestsAndGivesWayToTheOwnTurn) {
  begin();
  open("btn_emoticon");
  EXPECT_FALSE(shown("emo_btn_119"));
  picture("talk_1_tray");
  tap("new_emoticon", "emo_popup/emo_btn_8");
  EXPECT_THAT(sent(), ElementsAre(HasSubstr("emotionType=8")));
  play("EMOTICON playerID=1 emotionType=8");  // everybody hears of it, also who has sent it
  pass(1.1);
  open("btn_emoticon");
  EXPECT_EQ(said(1), "Again in 2s") << "in place of the face";
  EXPECT_FALSE(shown("new_emoticon", "emo_popup"));
  pass(2);
  open("btn_emoticon");
  EXPECT_TRUE(shown("new_emoticon", "emo_popup"));
  play("GIVE_TURN toId=1 remainedCycle=9\nwait 0.3");
  EXPECT_FALSE(shown("new_emoticon", "emo_popup"));
}

TEST_F(TableTalk, OneTrayIsOpenAtATime) {
  begin("seat 1 petInfo.seq=7 petInfo.id=1 petEquipInfo.emojiList=99,1");
  open("btn_pet");
  open("btn_emoticon");
  EXPECT_TRUE(shown("new_emoticon", "emo_popup"));
  EXPECT_FALSE(shown("emo_img"));
  open("btn_pet");
  EXPECT_FALSE(shown("new_emoticon", "emo_popup"));
  tap("emo_img", "emo_btn_1");
  EXPECT_THAT(sent(), ElementsAre(HasSubstr("emotionType=1001")));
}

TEST_F(TableTalk, AFaceThatThePetHasNotLearntIsNotSent) {
  begin("seat 1 petInfo.seq=7 petInfo.id=1 petEquipInfo.emojiList[0]=1");
  open("btn_pet");
  tap("emo_img", "emo_btn_2");
  pass(0.4);
  EXPECT_THAT(sent(), IsEmpty());
  EXPECT_EQ(said(1), "My pet hasn't learnt that yet.");
  EXPECT_TRUE(shown("emo_img"));
  picture("talk_6_locked");
}

TEST_F(TableTalk, MembersHaveAThirdRow) {
  begin();
  USER_MEMBERSHIP_INFO& membership = global().ownRecords().UserMembershipInfo;
  membership.groupID = 1;
  membership.classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_A;
  play("anew");
  membership = {};
  open("btn_emoticon");
  picture("talk_7_members");
  tap("emo_btn_125");
  EXPECT_THAT(sent(), ElementsAre(HasSubstr("emotionType=125")));
}

TEST_F(TableTalk, WhoWatchesHasNoTray) {
  begin("room me=watcher");
  EXPECT_FALSE(shown("btn_emoticon"));
}

}  // namespace
