#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/hud/test_hud.h"
#include "net/messages/match_buffs.h"

namespace {

TEST_F(MatchHudTest, TellsWhichBuffThePieceCarries) {
  Player& player = main->ExpectPlayer(1);
  const auto below = [&](std::string_view alert) {
    return world.find("MatchUIRoot/INGAME_UI_ROOT/Anchor/Panel/alert_mount/" + std::string(alert));
  };
  BUFF_INFO slow;
  slow.buffType = BUFF_TYPE::BFT_SLOW;
  slow.buffEffectType = BUFF_EFFECT_TYPE::BET_DEBUFF;
  slow.buffDesc = "{0} steps less";
  slow.value = 3;
  slow.remainTurnCount = 2;
  player.SetBuff(slow, 57);
  pass(0.5);
  EXPECT_EQ(shown(1, "skill_status_infomation/window/scroll_text"), "3 steps less");
  const auto alert = below("INGAME_STATUS_ALERT_SKILL_DEBUFF");
  ASSERT_TRUE(alert && alert->active());
  const auto turns = alert->find("main/skill_turn")->get<widget::Label>();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffturn", {2}));
  player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffturn", {1}));
  player.DecreaseBuffRemainCount(), player.DecreaseBuffRemainCount();
  EXPECT_EQ(turns->text(), strings().Format("p_skillbuffcount", {"1"})) << "it is not endless";

  P_GC_REMOVE_BUFF_FROM_CHAR gone;
  gone.type = P_GC_REMOVE_BUFF_FROM_CHAR::ID;
  gone.targetPlayerID = 1;
  main->Receiver(std::make_unique<P_GC_REMOVE_BUFF_FROM_CHAR>(gone));
  pass(8);
  EXPECT_EQ(player.GetBuffInfo().buffType, 0);
  EXPECT_FALSE(alert->active());
  EXPECT_FALSE(main->object().get<MatchHud>()->Of(1)->object().find("skill_status_infomation")->active());
}

}  // namespace
