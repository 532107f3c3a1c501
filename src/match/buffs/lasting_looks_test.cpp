#include "match/buffs/lasting_looks.h"

#include "engine/clip.h"
#include "engine/sprite_renderer.h"
#include "match/board/stage_parts.h"
#include "match/buffs/test_buffs.h"
#include "match/team_colors.h"

namespace {

using enum BUFF_TYPE::Type;
using engine::Object;
using text::format;

TEST_F(Buffs, EveryLastingLookComesStaysIsShownAnewAndGoes) {
  begin("room seats=2");
  std::vector<int32_t> cities;
  for (const auto& one : main()._blocks)
    if (one->BlockType() == BoardBlock::BT_DEAL) cities.push_back(one->Id());
  std::vector<int32_t> types;  // all but those that need a part which only some maps' blocks have
  for (const LastingLook& look : lastingLooks())
    if (!look.effect.empty() && look.mount != "adventure_mount") types.push_back(look.types.back());

  for (size_t from = 0; from < types.size(); from += cities.size()) {
    const auto each = [&](const auto& action) {
      for (size_t i = 0; i < cities.size() && from + i < types.size(); ++i)
        action(cities[i], types[from + i]);
    };
    const auto expectSeen = [&](bool isSeen, const char* when) {
      each([&](int32_t id, int32_t type) {
        const auto thing =
            type == BFT_CIRCUS_TICKET ? shown("eff_Circus_ticket_B") : standingOn(stage(), id, type);
        EXPECT_EQ(thing.alive(), isSeen) << type << ' ' << when;
        if (!thing) return;
        const LastingLook& look = *lookOfBuff(type);
        const auto clips =
            (look.animated.empty() ? thing : thing->find(look.animated))->template get<engine::ClipPlayer>();
        for (const std::string& clip : {look.in, look.idle, look.out})
          EXPECT_TRUE(clip.empty() || (clips && clips->has(clip))) << clip;
        EXPECT_TRUE(look.idle.empty() || clips->playing(look.idle)) << type << ' ' << when;
        const auto pictures = thing->template allInChildren<engine::SpriteRenderer>();
        EXPECT_TRUE(std::ranges::any_of(pictures,
                                        [](const auto& one) {
                                          return one->sprite() && one->color.a > 0.5f &&
                                                 one->object().worldScale().y > 0.1f;
                                        }))
            << type << " has faded " << when;
        if (const auto ring = thing->find("body/ring"))
          EXPECT_EQ(ring->template get<engine::SpriteRenderer>()->color,
                    ModifyColor().color(stage().GetColorIndex(2)))
              << type << ' ' << when;
      });
    };
    player(2).OrderNum = 2;
    for (const bool isShownAnew : {false, true}) {
      each([&](int32_t id, int32_t type) {
        BUFF_INFO buff;
        buff.buffType = type;
        buff.triggerPlayerId = 2;
        buff.targetPlayerId = 1;
        buff.remainTurnCount = 3;
        block(id).GetBuffControl().AddBuff(buff);
        putOn(stage(), id, type, buff);
      });
      pass(2);
      expectSeen(true, isShownAnew ? "when it came again" : "after its coming");
      if (isShownAnew) {
        play("anew\nwait 1");
        expectSeen(true, "shown anew");
        picture(format("lasting_{0}", from));
      }
      each([&](int32_t id, int32_t type) { send(remove(id, type)); });
      play("wait 0.6");
      expectSeen(false, "after its removal");
    }
  }
}

TEST_F(Buffs, ALookStaysWhileAnyOfItsBuffsLiesThere) {
  begin(add(2, BFT_STATUES, -1, 1) + add(2, BFT_STATUES_FORCE, -1, 2) + "wait 1");
  play("GIVE_TURN playerID=1 toId=2\nwait 1");
  EXPECT_TRUE(standingOn(stage(), 2, BFT_STATUES));
  EXPECT_FALSE(shown("eff_skill_statues", "pivot/Panda_03")) << "it is not aimed at the viewer";
  play("GIVE_TURN playerID=2 toId=1\nGIVE_TURN playerID=1 toId=2\nwait 1");
  EXPECT_FALSE(standingOn(stage(), 2, BFT_STATUES));
}

TEST_F(Buffs, ALookFollowsBuffsThatComeAndGoAtOnce) {
  begin();
  play(add(4, BFT_NAUGHTY_CAT) + "wait 1\n" + remove(4, BFT_NAUGHTY_CAT) + add(4, BFT_NAUGHTY_CAT) +
       "wait 1");
  EXPECT_TRUE(standingOn(stage(), 4, BFT_NAUGHTY_CAT)) << "it came again while it was leaving";
  play(add(5, BFT_MYSTERIOUS_SPROUT) + remove(5, BFT_MYSTERIOUS_SPROUT) + "wait 2");
  EXPECT_FALSE(standingOn(stage(), 5, BFT_MYSTERIOUS_SPROUT)) << "it was gone before it had come";
}

TEST_F(Buffs, ALookThatHasReplacedAnotherOutlastsIt) {
  begin(add(2, BFT_WATCH_YOUR_STEP, -1, 1) + add(2, BFT_MINI_BLACK_HOLE, -1, 2) + "wait 1");
  EXPECT_FALSE(standingOn(stage(), 2, BFT_WATCH_YOUR_STEP));
  play("GIVE_TURN playerID=1 toId=2");
  ASSERT_FALSE(block(2).GetBuffControl().GetBuffByType(BFT_WATCH_YOUR_STEP));
  EXPECT_TRUE(standingOn(stage(), 2, BFT_MINI_BLACK_HOLE));
}

TEST_F(Buffs, ACharmGlowsAlsoWhereTheWallCameAfterIt) {
  begin("room seats=2");
  play(add(4, BFT_CHARM_WALL) + add(4, BFT_WALL) + "anew\nwait 1");
  EXPECT_TRUE(shown("Effect/Prefab/map/eff_skill_Charm_invoke_loop"));
}

TEST_F(Buffs, PaintAndTheGlowOfAWholeColourGoWithTheBlocksOwner) {
  begin("room seats=2 mapID=117");
  const auto seen = [this] {
    return std::pair(partOfBlock(stage(), 2, "block_ani/PI_Paint")->active(),
                     partOfBlock(stage(), 2, "block_ani/eff_color_monopoly")->active());
  };
  for (const char* meanwhile : {"", "", "anew"}) {
    play("GET_BLOCK playerID=2 blockID=2 grade=1\nwait 1\n" + add(2, BFT_MONOPOLY_COLORFUL, -1, -1) +
         add(2, BFT_COLOR_MONOPOLY, -1, -1));
    pass(4);
    play(meanwhile);
    EXPECT_EQ(seen(), std::pair(true, true));
    play("CHANGE_BLOCK_OWNER playerID=1 blockID=2 newOwnerID=-1 grade=0 causeType=39\nwait 3");
    EXPECT_EQ(seen(), std::pair(false, false));
  }
}

TEST_F(Buffs, TheBlockOfTheDayShowsItsFactorWheneverItIsFree) {
  begin("room seats=2");
  const auto seen = [this] {
    return std::pair(shown("today_effect").alive(), shown("block_loop_ani_withoutnumber").alive());
  };
  const std::string buy = "GET_BLOCK playerID=2 blockID=2 grade=1\nwait 1",
                    leave =
                        "CHANGE_BLOCK_OWNER playerID=1 blockID=2 newOwnerID=-1 grade=0 causeType=39\nwait 3";
  for (const bool isImmortal : {false, false, true, true}) {
    if (!block(2).GetBuffControl().GetBuffByType(BFT_INCREASE_TOLL_BY_TODAY_EFFECT))
      play(add(2, BFT_INCREASE_TOLL_BY_TODAY_EFFECT, -1, -1) + "wait 1");
    block(2).GetBuffControl()._attachedBuffInfoList.front().isImmortal = isImmortal;
    EXPECT_EQ(seen(), std::pair(true, false));
    picture("today_free");
    play(buy);
    EXPECT_EQ(seen(), std::pair(false, true));
    picture("today_taken");
    play("anew");
    EXPECT_EQ(seen(), std::pair(false, true));
    play(leave);
    EXPECT_EQ(seen(), std::pair(isImmortal, false));
  }
  play(remove(2, BFT_INCREASE_TOLL_BY_TODAY_EFFECT));
  EXPECT_EQ(seen(), std::pair(false, false));
}

TEST_F(Buffs, TheMoonShinesUntilItsLastBuffIsGone) {
  begin("room seats=2 mapID=103");
  const Object& moon = *partOfBlock(stage(), 2, "block_ani/block_mystery");
  play(add(2, BFT_INCREASE_TOLL_BY_MOON, 4006) + add(2, BFT_INCREASE_TOLL_BY_MOON, 4007) + "wait 3\n" +
       remove(2, BFT_INCREASE_TOLL_BY_MOON));
  EXPECT_TRUE(moon.active());
  picture("moonlight");
  play(remove(2, BFT_INCREASE_TOLL_BY_MOON));
  EXPECT_FALSE(moon.active());
}

TEST_F(Buffs, AConquestThatIsStillToComeKeepsItsMarkWhenSomebodyArrives) {
  begin("room seats=2\nblock 2 owner=1 grade=1\nGIVE_TURN toId=1 remainedCycle=9\n" +
        add(2, BFT_RESERVED_GET_2, 149, 5) + "wait 1");
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  EXPECT_TRUE(passUntil([&] { return bool(shown("eff_skill_RemotelyConquest_2")); }, 9));
  settle();
  pass(4);
  EXPECT_TRUE(standingOn(stage(), 2, BFT_RESERVED_GET_2));
}

TEST_F(Buffs, WhatLurksStirsWhenAnOpponentComesBy) {
  begin("room seats=2\nblock 5 owner=2 grade=1\nGIVE_TURN toId=1 remainedCycle=9\n" +
        add(1, BFT_PASS_BLOCK_CURSE_CHARM, 196) + add(2, BFT_DEVIL_DOLL) +
        add(4, BFT_PASS_BLOCK_STEAL_BLOCK) + add(7, BFT_MECHANIC_PANDA, 281) + "wait 2");
  const auto comes = [&](const char* effect) { return passUntil([&] { return shown(effect).alive(); }, 3); };
  send("MOVE_FORWARD playerID=1 step=4 fakeStep=4 causeType=-1");
  const auto charm = standingOn(stage(), 1, BFT_PASS_BLOCK_CURSE_CHARM)->get<engine::ClipPlayer>();
  EXPECT_TRUE(passUntil([&] { return charm->playing("anim_charm_curse_act"); }, 3));
  EXPECT_TRUE(comes("eff_devil_act"));
  EXPECT_TRUE(comes("eff_skill_Crow_2"));
  pass(0.2);
  picture("lurking");
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  send("ADD_BUFF_TO_BLOCK blockID=5 buffType=4 causeType=281 causeID=7 buffValue=50 triggerPlayerID=2");
  EXPECT_TRUE(comes("eff_skill_mecha_panda_trail"));
  EXPECT_TRUE(comes("eff_skill_mecha_panda_block"));
}

}  // namespace
