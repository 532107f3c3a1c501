/*
 * Claims heart rewards through the popup and reads the outcome from the pet's record and the
 * screen. Each test sets how far the hedgehog is, starts the game, then opens the ladder from the
 * pet house. A refusal by the server must leave the record as it was and the button ready for
 * another try.
 */
#include "net/messages/pets.h"
#include "pets/test_pets.h"
#include "text/text_of.h"

namespace {

struct PetHearts : PetScreen {
  // The tests set the hearts with claimHearts first and then call start themselves.
  PetHearts() { startsByItself = false; }
};

TEST_F(PetHearts, TheNextRewardIsClaimedAndASpecialOneLookedAt) {
  claimHearts(hedgehog, 2, 160);
  start();
  enter();
  tap("love_reward/reward_before");
  pass(0.4);
  picture("hearts");
  tap({"btn_reward", "x10"});
  pass(0.4);
  // heartReward counts from 0, so the third step is at index 2 and holds 3 once claimed.
  EXPECT_EQ(owned(hedgehog).heartReward[2], 3);
  EXPECT_TRUE(shows(text::of("AD_reward_alert_desc")));
  picture("heart_claimed");
  EXPECT_EQ(textOf({"btn_reward/label", "x10"}), text::of("img122")) << "it can't be claimed again";
  tap("special_reward");
  pass(0.3);
  picture("heart_special");
  EXPECT_EQ(textOf("common_pivot/lb_name"), "Emoticon");
  tap("main/btn_close");
  pass(0.2);
  back();
  pass(0.3);
  EXPECT_TRUE(sees("love_reward/reward_before"));
}

TEST_F(PetHearts, LargeRewardsAreWrittenInThousands) {
  claimHearts(hedgehog, 0, 160);
  start();
  enter();
  tap("love_reward/reward_before");
  pass(0.4);
  picture("hearts_first");
  EXPECT_TRUE(shows("x500,000"));
  scrollTo("Scroll View", "x30");
  picture("hearts_last");
  EXPECT_TRUE(shows("x3,000,000"));
}

TEST_F(PetHearts, ARefusedRewardCanBeClaimedAgain) {
  claimHearts(hedgehog, 2, 160);
  start();
  enter();
  tap("love_reward/reward_before");
  pass(0.4);
  servers().refuse<P_CG_PET_HEART_REWARD>(PACKET_ERROR_CODE::ERROR_PET_HEART_REWARD);
  tap({"btn_reward", "x10"});
  pass(0.5);
  EXPECT_EQ(owned(hedgehog).heartReward[2], 0);
  servers().restore();
  tap({"btn_reward", "x10"});
  pass(0.5);
  EXPECT_EQ(owned(hedgehog).heartReward[2], 3);
}

}  // namespace
