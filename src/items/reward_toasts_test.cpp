/*
 * Plays the toasts in a running game and checks what can be seen at chosen moments. The waits are
 * fitted to the fading toast's 1.8 seconds, so a change to its fade or stay needs new waits here.
 * Covered are look and reuse, the order among other toasts, and that each piece of guild news is
 * told once.
 */
#include "items/reward_toasts.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"

namespace {

using enum Define::ITEM_TYPE::Type;

REWARD_ITEM_INFO reward(int32_t type, int32_t id, int64_t value = 1) { return {type, id, value, {}, {}}; }

struct RewardToasts : Playing {};

TEST_F(RewardToasts, OneCanShowAPlainPictureElsewhereAndWider) {
  util::ShowIconToastAlpha("item_info_bonus", "Sprite/effect_star");
  pass(0.6);
  const float usual = the("label_desc").worldPosition().y;
  // The toast of the first call is still open and is reused. The offset moves it down by 0.3 of
  // the screen, and the background becomes 1.2 times as wide.
  util::ShowIconToastAlpha("item_info_bonus", "Sprite/effect_star", {true, {0, -0.3f}, {1.2f, 1}});
  pass(0.6);
  picture("toast_icon");
  EXPECT_LT(the("label_desc").worldPosition().y, usual);
  EXPECT_FLOAT_EQ(the("label_desc").parent()->find("bg")->scale().x, 1.2f);
  EXPECT_TRUE(sees("pivot/PI_ICON"));
  // Effects are on, but a plain picture gets none around its icon.
  EXPECT_FALSE(sees("eff_A"));
}

TEST_F(RewardToasts, OneIsReusedAndLastsFromItsLastPlay) {
  util::ShowRewardToastAlphaUsedText("Nothing", {});
  EXPECT_FALSE(sees("label_desc"));
  util::ShowRewardToastAlpha("new_misson_popup_alert", reward(ITEM_TYPE_GOLD, 0, 500), {.playEffect = true});
  pass(0.5);
  picture("toast_fading");
  pass(0.5);
  // Kept to prove later that the second play uses the same object, and that closing destroys it.
  const engine::Ref<engine::Object> first = the("label_desc");
  EXPECT_TRUE(shows("500") && sees("eff_A"));
  util::ShowRewardToastAlpha("item_info_bonus", {}, {.playEffect = true});
  // The first play began 1 second earlier and would have ended after 0.8 more. Being open at 1.2
  // shows that the second play started the time anew; 0.8 later, at 2.0, it is over.
  pass(1.2);
  EXPECT_EQ(&the("label_desc"), first.get());
  EXPECT_FALSE(sees("pivot/PI_ICON") || sees("eff_A"));
  EXPECT_EQ(the("label_desc").position().x, 0) << "in the middle";
  pass(0.8);
  EXPECT_FALSE(first);

  util::ShowMissionRewardToast(reward(ITEM_TYPE_GOODS, 1));
  pass(1);
  picture("toast_mission_reused");
  EXPECT_TRUE(shows("@new_misson_popup_alert"));
  pass(2);
  EXPECT_FALSE(sees("label_desc"));
}

TEST_F(RewardToasts, OneStandsBelowTheOneThatCameBefore) {
  const auto heights = [&] {
    return std::pair{the("label_desc").worldPosition().y, the("common/lblMessage").worldPosition().y};
  };
  constexpr float apart = 0.18f;  // half of either frame together, on the highest screen
  util::ShowMissionRewardToast(reward(ITEM_TYPE_GOLD, 0, 500));
  pass(0.3);
  PopupManager::ShowToast("All rewards are in the mailbox.");
  pass(0.5);
  picture("toasts_reward_first");
  const auto [reward1, common1] = heights();
  // A greater y is higher on the screen, so the later toast stands below.
  EXPECT_GT(reward1, common1 + apart);
  // Both toasts have to be gone, or the second half would not start from an empty screen.
  pass(3);

  PopupManager::ShowToast("All rewards are in the mailbox.");
  pass(0.3);
  util::ShowMissionRewardToast(reward(ITEM_TYPE_GOLD, 0, 500));
  pass(0.5);
  picture("toasts_common_first");
  const auto [reward2, common2] = heights();
  EXPECT_GT(common2, reward2 + apart);
  EXPECT_GT(common2, common1 + apart);
}

TEST_F(RewardToasts, GuildSkinsAreAnnouncedOnce) {
  GuildInfo& guild = GuildManager::instance()._ownerGuildInfo.emplace();
  guild.skin_id_list = {1, 2};
  guild.equip_skin_id = 1;
  const auto arrive = [&] {
    // Only the number of the scene is swapped, and only during the call, so the alert takes this
    // for the guild's scene without a real change.
    const int32_t before = std::exchange(global().currentScene, SCENE_GUILD_AGIT);
    util::ShowGuildSkinAlert();
    global().currentScene = before;
    pass(1);
  };
  // Three visits bring three messages: the introduction, then skins 1 and 2 in one alert, then the
  // equipped skin. The fourth visit has nothing left to tell.
  for (const char* news : {"Welcome home!", "A new look for your guild", "Your guild has moved"}) {
    arrive();
    EXPECT_TRUE(shows(news));
    const int32_t next = scene() == SCENE_SHOP ? SCENE_GOODS : SCENE_SHOP;
    global().ChangeScene(next);
    pass(0.5);
    EXPECT_EQ(scene(), next) << "no way out waits for it";
    waitUntil([&] { return !sees("GUILD_TOAST_SKIN_ALERT"); });
  }
  arrive();
  EXPECT_FALSE(sees("GUILD_TOAST_SKIN_ALERT"));
}

}  // namespace
