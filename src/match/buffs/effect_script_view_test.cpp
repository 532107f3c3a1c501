/*
 * Sends the server's small commands to a match, first every kind with fitting and unfitting
 * numbers, then chosen ones whose result can be read. The helper command writes the message for a
 * type, its numbers and, if given, a player. The checks reach the player's state, the hand, the
 * board and the body of a piece, because one command can change several of these.
 */
#include "match/buffs/lasting_looks.h"
#include "match/buffs/test_buffs.h"
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"

namespace {

using enum BUFF_TYPE::Type;
using enum Define::EFFECT_SCRIPT_TYPE::Type;
using enum MAP_ABILITY_TYPE::Type;
using engine::Object;
using engine::Ref;
using testing::ElementsAre;
using text::format;

TEST_F(Buffs, EveryCommandEndsWhateverNumbersComeWithIt) {
  begin("room seats=2\nseat 1 _isGuildRaidBoss=true\nblock 1 owner=2 grade=1");
  // Time runs ten times as fast, since hundreds of commands have to play to their end.
  engine::World::current().time.scale = 10;
  for (const int32_t map : {MAT_NONE, MAT_PIRATE_ROULETTE, MAT_DIVE, MAT_DRX, MAT_GUILD_RAID_RUINED_LIFE,
                            MAT_GUILD_RAID_EDEN_OF_THE_END}) {
    useMap(map);
    for (int32_t type = 0; type < EFFECT_SCRIPT_END; ++type) {
      // These maps have commands of their own only among the first and the last.
      const bool isOfMaps = type < DICE_BUTTON_VISIBLE || type > EFFECT_ABILITY_STACK_VALUE;
      if (type != CHANGEED_CHARACTER_CHEAT && (map == MAT_NONE || isOfMaps))
        send(command(type, "1,1,1,1") + command(type, "-7,99999999999,-1,0", 77));
    }
    // There is nothing else to compare: a command that never ended would keep the match from
    // settling.
    settle();
  }
}

TEST_F(Buffs, CommandsChangeWhatTheyName) {
  begin("room seats=2\nGIVE_TURN toId=1 remainedCycle=9\n" + add(2, BFT_BUNCH_OF_BANANAS) +
        command(EFFECT_BLOCK_BUFF_ACTIVE_COUNT, "2,610,5") +
        command(EFFECT_UPDATE_INFINITY_PROB_OR_BLACK_PROB, "3,4") +
        command(EFFECT_ABILITY_STACK_VALUE, "20,0") + command(REFRESH_CHAR_SKILL_TURN, "9,0") +
        command(EFFECT_ST_TOUR_COURSE, "4,1") + "wait 0.5");
  EXPECT_EQ(textOf("INGAME_ALERT_SKILL_TURNCOUNT_BLOCK_CHANGE", "turns/text_num"), "5");
  const USER_PLAY_INFO& info = player(1).PlayInfo();
  EXPECT_TRUE(info._infinityProbChange == 3 && info._blackProbChange == 4 && info._usedCharSkill);
  EXPECT_TRUE(info._itemAdditionalValue._abilityStackRate == 20 && player(1).ReactiveCharSkillTurn == 9);
  EXPECT_TRUE(shown("eff_tour_course"));

  // Blocks 7 and 8 share the cause 300 and block 10 has 301. Only block 7 is named, so block 8
  // must go off with it.
  play(add(7, BFT_FIRECRACKER, 300) + add(8, BFT_FIRECRACKER, 300) + add(10, BFT_FIRECRACKER, 301) +
       "wait 2\n" + command(EFFECT_FIRECRACKER_ACTIVE, "7,624"));
  EXPECT_FALSE(standingOn(stage(), 7, BFT_FIRECRACKER) || standingOn(stage(), 8, BFT_FIRECRACKER));
  EXPECT_TRUE(standingOn(stage(), 10, BFT_FIRECRACKER)) << "another card has laid it";

  // This reference turns empty when the body is destroyed, which tells below whether a swap took
  // place.
  const Ref<Object> body = stage().GetIngameCharacter(1)->RenderObject();
  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=57 turnCount=2 causeType=1001\n" +
       command(CHANGEED_CHARACTER, "1,1"));
  EXPECT_TRUE(body) << "there is no such substitute";
  // Now the old body must be gone, and the effect of the buff given before must stand on the new
  // one.
  play(command(CHANGEED_CHARACTER_CHEAT, "5,1"));
  EXPECT_FALSE(body);
  EXPECT_TRUE(stage().GetCharEffect(1)->IsShown(0, "eff_skill_Slow"));

  useMap(MAT_DRX);
  const int64_t money = player(2).PlayMoney;
  // The third number is the player who is paid and the fourth the sum, so player 2 gains 40.
  play(command(DRX_END_GAME_TEMP_SAFE_PAY_BACK, "77,5,2,40"));
  EXPECT_EQ(player(2).PlayMoney, money + 40);
}

TEST_F(Buffs, CommandsReachTheHand) {
  begin("room seats=2\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4");
  const auto card = SkillCardHud::of(main())->cards().at(0);
  // Sent for player 2 first: the viewer's card must neither hide nor change its level. The same
  // numbers for the viewer then do both.
  play(command(SKILL_REINFORCE_LEVEL, "4,904,2", 2) + command(SKILL_CARD_VISIBLE, "0,0", 2));
  EXPECT_TRUE(card->object().activeInHierarchy() && card->card().parameter.reinforceLevel != 2)
      << "not the viewer's";
  play(command(SKILL_REINFORCE_LEVEL, "4,904,2") + command(SKILL_CARD_VISIBLE, "0,0"));
  EXPECT_TRUE(!card->object().activeInHierarchy() && card->card().parameter.reinforceLevel == 2);
  play(command(SKILL_CARD_VISIBLE, "1,0") + "wait 1");
  EXPECT_TRUE(card->object().activeInHierarchy());
}

TEST_F(Buffs, ABossPowersUpAndMarksAColour) {
  begin(format("room seats=2 playType={0}\nseat 2 _isGuildRaidBoss=true\n",
               int32_t{Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL}) +
        command(GUILD_RAID_MAP_CHANGED_IDLE_ANI, "1,0"));
  EXPECT_TRUE(shown("eff_raid3_idle"));
  // The move ends the changed idle state: its effect goes, and the name of the clip falls back to
  // the usual one.
  play(command(GUILD_RAID_MAP_23_CITY_MOVE, "1,2", 2));
  EXPECT_FALSE(shown("eff_raid3_idle"));
  EXPECT_EQ(stage().GetIngameCharacter(2)->ChangeIdleAnimation, "idle");

  // Lists the blocks that smoke, so one check can show that the mark is there and another that
  // none is left.
  const auto smoking = [&] {
    return marked(BFT_GUILD_RAID_SELECT_CITY_COLOR_GROUP, "Effect/Prefab/ingame/eff_Boss_selection_smoke");
  };
  play("SHARED_STATUS playerID=2 currentBlockID=1 status=ON_SELECT_CITY_COLOR_GROUP");
  EXPECT_THAT(smoking(), testing::Contains(1));
  // The message names block 2 although block 1 was marked. The end of the choice clears the marks
  // wherever they are.
  play("SHARED_STATUS playerID=2 currentBlockID=2 status=OFF_SELECT_CITY_COLOR_GROUP");
  EXPECT_THAT(smoking(), ElementsAre());
}

}  // namespace
