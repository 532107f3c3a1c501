/*
 * Plays a match from script text and checks what the stage shows and what the match has stored
 * once buffs have come, changed or gone. A test opens with begin, which takes the room and perhaps
 * some commands. It then uses play where it needs the result of commands, or send followed by pass
 * or passUntil where it must catch something that is seen for a moment. The script word "anew" has
 * the views shown again, which tells whether a look can be rebuilt from the stored state. The
 * first tests run through whole tables of rows and looks, while the later ones take single cases
 * on blocks, on pieces, from the server and in alerts.
 */
#include "data/records/effect_types.h"
#include "data/records/rows_imprint.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/particles.h"
#include "match/board/stage_parts.h"
#include "match/buffs/block_attacher.h"
#include "match/buffs/buff_reactions.h"
#include "match/buffs/character_buff_effects.h"
#include "match/buffs/character_swaps.h"
#include "match/buffs/imprint_alerts.h"
#include "match/buffs/lasting_looks.h"
#include "match/buffs/sign_counters.h"
#include "match/buffs/tames.h"
#include "match/buffs/trails.h"
#include "match/buffs/transcend_alert.h"
#include "match/cards/skill_card_hud.h"
#include "match/cards/skill_card_view.h"
#include "match/core/card_mastery.h"
#include "match/core/effect_script.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/match_holds.h"
#include "match/core/theme_trait.h"
#include "match/core/turn_dice.h"
#include "match/hud/buff_line.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "match/team_colors.h"
#include "net/messages/match_cards.h"
#include "text/format.h"

namespace {

using enum BUFF_TYPE::Type;
using engine::Object;
using engine::Ref;
using testing::ElementsAre;
using text::format;

// The static helpers return script text and send nothing, so a test can join several of them into
// one play or begin. The other members look at the running match and need begin to have been
// called.
struct Buffs : ScriptedMatch {
  // The text ends in a newline, so that commands can be joined with + and followed by "wait 1".
  // The trigger is player 2 and the value is 2 in each of them; a test that needs others writes
  // its command out in full, as the one about bets does.
  static std::string add(int32_t blockId, int32_t type, int32_t cause = -1, int32_t turns = 2) {
    return format(
        "ADD_BUFF_TO_BLOCK blockID={0} buffType={1} causeType={2} turnCount={3} triggerPlayerID=2 "
        "buffValue=2\n",
        blockId, type, cause, turns);
  }
  static std::string remove(int32_t blockId, int32_t type) {
    return format("REMOVE_BUFF_FROM_BLOCK blockID={0} buffType={1} targetBlock=-1\n", blockId, type);
  }
  // The type and values come first here, though the player leads in the text, so that most callers
  // can leave the viewer's id 1 out. For example, command(29, "1,258,7") gives "EFFECT_SCRIPT
  // playerID=1 _effectType=29 addValues=1,258,7".
  static std::string command(int32_t type, std::string_view values, int64_t playerID = 1) {
    return format("EFFECT_SCRIPT playerID={0} _effectType={1} addValues={2}\n", playerID, type, values);
  }
  // A label that is not shown gives "(hidden)" in place of a null reference. A test can thus
  // compare texts without asking first, and a failure prints what was there.
  std::string textOf(std::string_view name, std::string_view path) const {
    const auto label = shown(name, path);
    return label ? label->get<widget::Label>()->text() : "(hidden)";
  }
  // Asks the attacher of every block for the object it keeps under the type, and takes the block
  // if that object also has the wanted name. The name tells the stages of one buff apart, such as
  // a mark that waits and one that has fired. The ids come in the order of the match's blocks,
  // which the ElementsAre checks rely on.
  std::vector<int32_t> marked(int32_t type, std::string_view effect = "eff_skill_Finalblow_1") const {
    std::vector<int32_t> ids;
    for (const auto& one : main()._blocks)
      if (const auto mark = BlockBuffEffectAttacher::on(stage(), one->Id()).GetBuffEffectObject(type);
          mark && mark->name() == effect)
        ids.push_back(one->Id());
    return ids;
  }
  // Takes the rules now in force and changes their ability alone, so that whatever else the room
  // has set stays as it was.
  void useMap(int32_t ability) {
    rules = main().MapLogicInfo();
    rules.mapAbilityID = ability;
    main().useMapRules(rules);
  }

  // As a member, the object that is handed to useMapRules lives as long as the test.
  MAP_LOGIC_INFO rules;
};

// --- the tables

TEST_F(Buffs, EveryRowIsReachedAndShowsItsSteps) {
  // For each row this makes a buff that the row is the first to match, lets it arrive on a block
  // of its own, and checks that the effects of the row's steps were seen there. As many rows play
  // at once as there are blocks, which saves most of the waiting.
  begin("room seats=2\nblock 5 owner=1 grade=1");
  const size_t blocks = main()._blocks.size();
  for (const auto& one : main()._blocks)  // every block gets the parts that the blocks of some maps have
    for (const char* mount : {"adventure_mount", "building_mount"})
      Object::create(mount).setParent(partOfBlock(stage(), one->Id(), "block_ani").get());
  // One reaction under way: the steps it should show, the block it plays on, the handle that tells
  // when it is over, and the names seen there so far.
  struct Playing {
    const std::vector<BuffReaction::Step>* steps;
    int32_t blockId;
    engine::Pending over;
    std::set<std::string> seen = {};
  };
  std::vector<Playing> playing;
  const auto playOut = [&] {
    // The condition also does the recording: on each call it notes the active parts of every block
    // and then asks whether all reactions are over. Effects may be gone by the end, so looking
    // once afterwards would miss them. Recording comes before the question, so the state at the
    // last call counts too.
    const bool ends = passUntil(
        [&] {
          for (Playing& one : playing)
            stage().GetRegion(one.blockId)->forEach([&](Object& part) {
              if (part.activeInHierarchy()) one.seen.insert(part.name());
            });
          return std::ranges::all_of(playing, [](const Playing& one) { return one.over.done(); });
        },
        6);
    EXPECT_TRUE(ends);
    for (const Playing& one : playing) {
      for (const BuffReaction::Step& step : *one.steps) {
        // The name to look for depends on the step. A lasting look with an object of its own
        // stands under objectName(), another lasting look under its effect, and a step without a
        // look under the effect it names itself. Steps that carry an action need not have shown
        // anything.
        const LastingLook* look = lookOfBuff(step.look);
        std::string name = step.effect;
        if (look) name = look->slot == LastingLook::ownObject ? look->objectName() : look->effect;
        EXPECT_TRUE(step.action || one.seen.contains(name)) << name;
      }
      // The blocks are used again by the next batch. Effects left in their slots would be recorded
      // as seen there and could hide that a later row shows nothing.
      block(one.blockId).GetBuffControl()._attachedBuffInfoList.clear();
      for (int slot = 0; slot < buffEffect_control::slots; ++slot)
        stage().GetBlockEffect(one.blockId)->ClearBuffEffect(slot);
    }
    playing.clear();
  };

  // A row without a theme member is tried on map 0. A row with one is tried on each map whose
  // looks fill that member, since its steps differ from map to map.
  const auto mapsWith = [](const BuffReaction& row) {
    std::vector<int32_t> maps;
    if (!row.ofTheme) maps.push_back(0);
    for (const auto& [map, looks] : ThemeTrait<BuffLooks>::all())
      if (row.ofTheme && !(looks.*row.ofTheme).empty()) maps.push_back(map);
    return maps;
  };
  for (const auto table : {cardReactions(), otherReactions()})
    for (const BuffReaction& row : table)
      for (const int32_t map : mapsWith(row)) {
        useMap(map);
        // The number of reactions under way doubles as the block id. A batch thus fills the blocks
        // from 0 upwards, and after playOut has emptied the list the next row begins at block 0
        // again.
        int32_t id = static_cast<int32_t>(playing.size());
        BuffArrival buff{stage(), id, {}, 0};
        // The last value of the last range stands for the whole row. A row that names no cause
        // gets -1, and one that names no type gets an ordinary toll buff.
        buff.info.causeType = row.causes.empty() ? -1 : row.causes.back().last;
        buff.info.buffType = row.types.empty() ? BFT_INCREASE_TOLL_BY_GOODS : row.types.back().last;
        buff.info.triggerPlayerId = buff.info.targetPlayerId = 1;
        // Looks through the card reactions first and turns to the others if none of those matches,
        // so a row of the second table is found only by a buff that no card row takes.
        const auto first = [&] {
          const BuffReaction* card = reactionTo(buff, cardReactions());
          return card ? card : reactionTo(buff, otherReactions());
        };
        // Some rows also ask for a value or for a certain trigger. If the plain buff falls to
        // another row, it is tried with the value and the additional data at 1, and if that is not
        // enough, also with player 2 as trigger, so that trigger and target differ.
        if (first() != &row) buff.info.value = buff.additionalData = 1;
        if (first() != &row) buff.info.triggerPlayerId = 2;
        // Compares addresses, not contents, so two rows that look alike still count as different.
        // A row that stands behind a wider one fails here, with the cause and type that were
        // tried.
        ASSERT_EQ(first(), &row) << "an earlier row takes " << buff.info.causeType << ' '
                                 << buff.info.buffType;
        block(id).GetBuffControl().AddBuff(buff.info, false);
        main().CurTurnPhase = ingame_main::TURN_PHASE::SKILL_PHASE;
        playing.push_back({&row.stepsIn(main()), id, stage().start(react(buff))});
        if (playing.size() == blocks) playOut();
      }
  // The last batch seldom fills the board exactly, so what is left in the list is played and
  // checked here.
  playOut();
}

// Takes every lasting look through its whole life: it comes, stays, is shown anew and is removed.
// Each type lies on a city of its own, and the types are taken in batches of as many as the board
// has cities.
TEST_F(Buffs, EveryLastingLookComesStaysIsShownAnewAndGoes) {
  begin("room seats=2");
  std::vector<int32_t> cities;
  for (const auto& one : main()._blocks)
    if (one->BlockType() == BoardBlock::BT_DEAL) cities.push_back(one->Id());
  std::vector<int32_t> types;  // all but those that need a part which only some maps' blocks have
  for (const LastingLook& look : lastingLooks())
    if (!look.effect.empty() && look.mount != "adventure_mount") types.push_back(look.types.back());

  for (size_t from = 0; from < types.size(); from += cities.size()) {
    // Pairs city i with type from + i. The second bound matters in the last batch, which may have
    // fewer types than there are cities.
    const auto each = [&](const auto& action) {
      for (size_t i = 0; i < cities.size() && from + i < types.size(); ++i)
        action(cities[i], types[from + i]);
    };
    const auto expectSeen = [&](bool isSeen, const char* when) {
      each([&](int32_t id, int32_t type) {
        // The circus ticket is looked up by the name of its effect, because it is not found as
        // something standing on the block. All other types are asked for by block and type.
        const auto thing =
            type == BFT_CIRCUS_TICKET ? shown("eff_Circus_ticket_B") : standingOn(stage(), id, type);
        EXPECT_EQ(thing.alive(), isSeen) << type << ' ' << when;
        if (!thing) return;
        const LastingLook& look = *lookOfBuff(type);
        // The clips sit on the child that the look names as animated, or on the object itself if
        // it names none. Every clip the row mentions must exist there, since a misspelt name would
        // otherwise go unnoticed until it is played.
        const auto clips =
            (look.animated.empty() ? thing : thing->find(look.animated))->template get<engine::ClipPlayer>();
        for (const std::string& clip : {look.in, look.idle, look.out})
          EXPECT_TRUE(clip.empty() || (clips && clips->has(clip))) << clip;
        EXPECT_TRUE(look.idle.empty() || clips->playing(look.idle)) << type << ' ' << when;
        const auto pictures = thing->template allInChildren<engine::SpriteRenderer>();
        // An object can be alive and still show nothing. At least one picture must therefore have
        // a sprite, be more than half opaque and not be shrunk to almost no height, which a coming
        // or leaving clip that stops halfway could cause.
        EXPECT_TRUE(std::ranges::any_of(pictures,
                                        [](const auto& one) {
                                          return one->sprite() && one->color.a > 0.5f &&
                                                 one->object().worldScale().y > 0.1f;
                                        }))
            << type << " has faded " << when;
      });
    };
    player(2).OrderNum = 2;
    each([&](int32_t id, int32_t type) {
      BUFF_INFO buff;
      buff.buffType = type, buff.triggerPlayerId = 2, buff.targetPlayerId = 1, buff.remainTurnCount = 3;
      // The buff goes into the block's own list as well as onto the stage, so that what is stored
      // and what is seen agree when the views are shown anew and when the removal command comes.
      block(id).GetBuffControl().AddBuff(buff);
      putOn(stage(), id, type, buff);
    });
    pass(2);
    expectSeen(true, "after its coming");
    play("anew\nwait 1");
    expectSeen(true, "shown anew");
    picture(format("lasting_{0}", from));
    each([&](int32_t id, int32_t type) { send(remove(id, type)); });
    play("wait 0.6");
    expectSeen(false, "after its removal");
  }
}

// --- on blocks

TEST_F(Buffs, ALookStaysWhileAnyOfItsBuffsLiesThere) {
  // Both types share one look on block 2, for one turn and for two. The first passing of the turn
  // to player 2 ends the shorter buff, and the look must stay for the other. The second passing
  // ends that one too, and the look goes.
  begin(add(2, BFT_STATUES, -1, 1) + add(2, BFT_STATUES_FORCE, -1, 2) + "wait 1");
  play("GIVE_TURN playerID=1 toId=2\nwait 1");
  EXPECT_TRUE(standingOn(stage(), 2, BFT_STATUES));
  EXPECT_FALSE(shown("eff_skill_statues", "pivot/Panda_03")) << "it is not aimed at the viewer";
  play("GIVE_TURN playerID=2 toId=1\nGIVE_TURN playerID=1 toId=2\nwait 1");
  EXPECT_FALSE(standingOn(stage(), 2, BFT_STATUES));

  // There is no wait between the removal and the second arrival, so the end of the first look
  // falls into the life of the second and must not take it along.
  play(add(4, BFT_NAUGHTY_CAT) + "wait 1\n" + remove(4, BFT_NAUGHTY_CAT) + add(4, BFT_NAUGHTY_CAT) +
       "wait 1");
  EXPECT_TRUE(standingOn(stage(), 4, BFT_NAUGHTY_CAT)) << "it came again while it was leaving";
  // Here the removal follows the arrival directly. The wait of two seconds gives a late arrival
  // time to show itself, which would leave a look without a buff.
  play(add(5, BFT_MYSTERIOUS_SPROUT) + remove(5, BFT_MYSTERIOUS_SPROUT) + "wait 2");
  EXPECT_FALSE(standingOn(stage(), 5, BFT_MYSTERIOUS_SPROUT)) << "it was gone before it had come";
}

TEST_F(Buffs, ABuffThatIsTakenAwayAtOnceLeavesNoNumber) {
  begin("room seats=2\nblock 7 owner=2 grade=1");
  // The number is a part that stays in the block and is switched on and off. The checks therefore
  // ask whether it is active, not whether it exists.
  const auto number = [this] { return stage().GetRegion(7)->findDeep("INGAME_EFFECT_MULTIPLE_PRICE"); };
  play(add(7, BFT_INCREASE_BLOCK_TOLL, 300060)), pass(4);
  EXPECT_TRUE(number()->active());
  play(remove(7, BFT_INCREASE_BLOCK_TOLL)), pass(2);
  EXPECT_FALSE(number()->active());
  // With both commands in one script the removal overtakes the number's coming. Four seconds are
  // enough for it to show, as the first step of the test proves, so it must still be off after
  // them.
  play(add(7, BFT_INCREASE_BLOCK_TOLL, 300060) + remove(7, BFT_INCREASE_BLOCK_TOLL)), pass(4);
  EXPECT_FALSE(number()->active());
}

// Both looks are parts of the block that are switched on, and both buffs have -1 turns, so no
// countdown ends them. The loss of the owner alone has to put them out, as no command removes the
// buffs.
TEST_F(Buffs, PaintAndTheGlowOfAWholeColourGoWithTheBlocksOwner) {
  begin("room seats=2 mapID=117\nblock 2 owner=2 grade=1");
  const auto seen = [this] {
    return std::pair(partOfBlock(stage(), 2, "block_ani/PI_Paint")->active(),
                     partOfBlock(stage(), 2, "block_ani/eff_color_monopoly")->active());
  };
  play(add(2, BFT_MONOPOLY_COLORFUL, -1, -1) + add(2, BFT_COLOR_MONOPOLY, -1, -1)), pass(4);
  EXPECT_EQ(seen(), std::pair(true, true));
  play("anew");
  EXPECT_EQ(seen(), std::pair(true, true));
  play("CHANGE_BLOCK_OWNER playerID=1 blockID=2 newOwnerID=-1 grade=0 causeType=39\nwait 3");
  EXPECT_EQ(seen(), std::pair(false, false));
}

TEST_F(Buffs, ALookThatHasReplacedAnotherOutlastsIt) {
  // The second look takes the place of the first, though the first buff still has its turn to run.
  // When that turn is over, the expiry must clear no more than the look of its own type.
  begin(add(2, BFT_WATCH_YOUR_STEP, -1, 1) + add(2, BFT_MINI_BLACK_HOLE, -1, 2) + "wait 1");
  EXPECT_FALSE(standingOn(stage(), 2, BFT_WATCH_YOUR_STEP));
  play("GIVE_TURN playerID=1 toId=2");
  // Makes sure that the older buff has really run out; without this the next check would prove
  // nothing.
  ASSERT_FALSE(block(2).GetBuffControl().GetBuffByType(BFT_WATCH_YOUR_STEP));
  EXPECT_TRUE(standingOn(stage(), 2, BFT_MINI_BLACK_HOLE));
}

TEST_F(Buffs, ACharmGlowsAlsoWhereTheWallCameAfterIt) {
  begin("room seats=2");
  // The glow needs both the charm and the wall. The charm is laid first here and the views are
  // then shown anew, so the glow may not depend on the wall having been there already.
  play(add(4, BFT_CHARM_WALL) + add(4, BFT_WALL) + "anew\nwait 1");
  EXPECT_TRUE(shown("Effect/Prefab/map/eff_skill_Charm_invoke_loop"));
}

TEST_F(Buffs, AConquestThatIsStillToComeKeepsItsMarkWhenSomebodyArrives) {
  // The buff has five turns to go, so an arrival on block 2 plays its effect but does not use the
  // buff up. After that effect has ended and four more seconds have passed, the waiting mark must
  // still stand.
  begin("room seats=2\nblock 2 owner=1 grade=1\nGIVE_TURN toId=1 remainedCycle=9\n" +
        add(2, BFT_RESERVED_GET_2, 149, 5) + "wait 1");
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  EXPECT_TRUE(passUntil([&] { return bool(shown("eff_skill_RemotelyConquest_2")); }, 9));
  settle(), pass(4);
  EXPECT_TRUE(standingOn(stage(), 2, BFT_RESERVED_GET_2));
}

TEST_F(Buffs, WhatLurksStirsWhenAnOpponentComesBy) {
  // Player 2 has laid a buff on blocks 1, 2 and 4, and player 1 walks over them with four steps.
  // The effects are awaited in the order of the path, each for at most three seconds. The panda on
  // block 7 does not lie on the way and is tried separately.
  begin("room seats=2\nblock 5 owner=2 grade=1\nGIVE_TURN toId=1 remainedCycle=9\n" +
        add(1, BFT_PASS_BLOCK_CURSE_CHARM, 196) + add(2, BFT_DEVIL_DOLL) +
        add(4, BFT_PASS_BLOCK_STEAL_BLOCK) + add(7, BFT_MECHANIC_PANDA, 281) + "wait 2");
  const auto comes = [&](const char* effect) { return passUntil([&] { return shown(effect).alive(); }, 3); };
  send("MOVE_FORWARD playerID=1 step=4 fakeStep=4 causeType=-1");
  const auto charm = standingOn(stage(), 1, BFT_PASS_BLOCK_CURSE_CHARM)->get<engine::ClipPlayer>();
  EXPECT_TRUE(passUntil([&] { return charm->playing("anim_charm_curse_act"); }, 3));
  EXPECT_TRUE(comes("eff_devil_act"));
  EXPECT_TRUE(comes("eff_skill_Crow_2"));
  pass(0.2), picture("lurking");
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  // The cause 281 is the one the panda was laid with, and causeID=7 names its block. The trail is
  // awaited before the effect on the block that it flies to.
  send("ADD_BUFF_TO_BLOCK blockID=5 buffType=4 causeType=281 causeID=7 buffValue=50 triggerPlayerID=2");
  EXPECT_TRUE(comes("eff_skill_mecha_panda_trail"));
  EXPECT_TRUE(comes("eff_skill_mecha_panda_block"));
}

TEST_F(Buffs, BubblesIceAndSwordsGoInTheirOwnWays) {
  begin(add(2, BFT_AQUA_BUBBLE) + "wait 1");
  // The bubble runs from block 2 to block 22 backwards over the start: 2, 1, 0, 23, 22. Each block
  // is noted when it first has an effect, so the list holds the order of the splashes and not
  // merely the blocks.
  send("REMOVE_BUFF_FROM_BLOCK blockID=2 buffType=551 targetBlock=22");
  std::vector<int32_t> splashed;
  passUntil([&] {
    for (const auto& one : main()._blocks)
      if (stage().GetBlockEffect(one->Id())->CurBuffEffect() && !std::ranges::count(splashed, one->Id()))
        splashed.push_back(one->Id());
    return script->isDone();
  });
  EXPECT_THAT(splashed, ElementsAre(2, 1, 0, 23, 22));
  EXPECT_FALSE(shown("BUBBLE"));

  play(add(4, BFT_ICE) + add(5, BFT_PIRATE_KNIFE) +
       "anew\nREMOVE_BUFF_FROM_BLOCK blockID=4 buffType=573 causeType=930573");
  EXPECT_TRUE(shown("eff_skill_Frost"));
  play(remove(4, BFT_ICE));
  EXPECT_TRUE(shown("eff_skill_Frost_Post") && !shown("eff_skill_Frost"));
  EXPECT_THAT(marked(BFT_PIRATE_KNIFE, "eff_roulette_sword3"), ElementsAre(5));
  play(remove(5, BFT_PIRATE_KNIFE));
  EXPECT_FALSE(shown("eff_roulette_sword3"));
}

TEST_F(Buffs, TheMoonShinesUntilItsLastBuffIsGone) {
  begin();
  // The test makes the moon part itself and leaves it off, so that nothing but the buffs can have
  // lit it.
  Object& moon = Object::create("block_mystery");
  moon.setParent(partOfBlock(stage(), 2, "block_ani").get());
  moon.setActive(false);
  // Two buffs of one type differ by their cause. A removal by type takes one of them, so the moon
  // shines on after the first and goes out after the second.
  play(add(2, BFT_INCREASE_TOLL_BY_MOON, 4006) + add(2, BFT_INCREASE_TOLL_BY_MOON, 4007) + "wait 3\n" +
       remove(2, BFT_INCREASE_TOLL_BY_MOON));
  EXPECT_TRUE(moon.active());
  play(remove(2, BFT_INCREASE_TOLL_BY_MOON));
  EXPECT_FALSE(moon.active());
}

TEST_F(Buffs, TheBetsOfAHouseCardLandOnceAndAreNeverLost) {
  begin("block 1 owner=2 grade=1\nblock 2 owner=2 grade=1\nblock 4 owner=2 grade=1");
  const auto bet = [](int32_t id, int value) {
    return format(
        "ADD_BUFF_TO_BLOCK blockID={0} buffType=1 causeType=248 buffValue={1} triggerPlayerID=2 "
        "turnCount=-1\n",
        id, value);
  };
  const auto count = [&](int32_t id) { return block(id).GetBuffControl()._attachedBuffInfoList.size(); };
  // Two bets are held back, so a second later neither block has a buff. When the third bet
  // follows, its effect shows, and at the end each of the three blocks has exactly one buff: none
  // is lost and none lands twice.
  send(bet(1, 1) + bet(2, 1));
  pass(1);
  EXPECT_EQ(count(1) + count(2), 0u);
  send(bet(4, 3));
  pass(0.2);
  EXPECT_TRUE(shown("eff_skill_StealNumbers_01"));
  settle();
  EXPECT_THAT((std::vector{count(1), count(2), count(4)}), ElementsAre(1, 1, 1));
  play(bet(1, 1));  // a bet that no others follow lands too
  EXPECT_EQ(count(1), 2u);
}

TEST_F(Buffs, SignsAndHeartsAreCounted) {
  begin(
      "block 1 owner=2 grade=2\nADD_BUFF_TO_BLOCK blockID=1 buffType=555 buffValue=2.7 turnCount=-1 "
      "causeType=1555\n"
      "ADD_BUFF_TO_BLOCK blockID=2 buffType=580 buffValue=4 turnCount=-1 causeType=-1");
  const auto pose = [&](const char* counter, const char* path) {
    return shown(counter, path)->get<engine::SpriteRenderer>()->pose;
  };
  const char *signs = IngameAlertSignBuffCountSpriteCtrl::PREFAB_NAME,
             *hearts = IngameAlertHeartSignBuffCountSpriteCtrl::PREFAB_NAME;
  ASSERT_TRUE(shown(signs, "normal") && shown(hearts) && shown("eff_skill_heart_sign_buff"));
  // The digit is chosen through the sprite's pose. The value 2.7 gives pose 2, so the fraction is
  // dropped and not rounded up.
  EXPECT_EQ(pose(signs, "normal/number"), 2);
  pass(2), picture("counters");
  // The value is set to the 4 that it already has. The number stays, but the burst that marks a
  // change must not play again.
  play("MODIFY_BUFF_FROM_BLOCK blockID=2 buffType=580 buffValue=4 turnCount=-1 causeType=-1");
  EXPECT_EQ(pose(hearts, "sign/number"), 4);
  EXPECT_FALSE(shown("eff_skill_heart_sign_buff")) << "the count is as it was";
  // A counter goes in two ways: the signs when their value falls to 0 though no removal comes, the
  // hearts when their buff is removed.
  play("MODIFY_BUFF_FROM_BLOCK blockID=1 buffType=555 buffValue=0 turnCount=-1 causeType=-1\n" +
       remove(2, BFT_HEART_SIGN));
  EXPECT_FALSE(shown(signs) || shown(hearts));
}

TEST_F(Buffs, AnAttacherKeepsOneEffectForEachType) {
  begin();
  auto& attacher = BlockBuffEffectAttacher::on(stage(), 1);
  // The first effect of type 1 is replaced at once by another of the same type. When the first has
  // run its time, its clearing must not reach the second, and its handle must still come to an
  // end.
  const engine::Pending burst = attacher.StartBuffEffect(1, "eff_skill_Finalblow_2");
  for (const int32_t type : {1, 2, 3})
    attacher.StartBuffEffect(type, "eff_skill_Finalblow_1", {.bAutoClear = false});
  attacher.StartSubBuffEffect(2, "Effect/Prefab/skill/eff_skill_Slow", false);
  pass(2);
  ASSERT_TRUE(burst.done() && attacher.GetBuffEffectObject(1)) << "the end of the first leaves the second";
  // A greater depth puts an effect earlier among its siblings. At depth 5 type 3 moves to index 0;
  // at 0 and at -1 it stands at index 2, so on equal depth it stays behind the others.
  for (const auto& [depth, index] : {std::pair{0, 2u}, {5, 0u}, {-1, 2u}}) {
    attacher.SetBuffDepth(3, depth);
    EXPECT_EQ(attacher.GetBuffEffectObject(3)->siblingIndex(), index) << depth;
  }
  EXPECT_TRUE(shown("Effect/Prefab/skill/eff_skill_Slow"));
  // Showing type 1 by itself switches off type 2 and also the sub effect that belongs to type 2.
  attacher.ShowEffectOnce(1);
  EXPECT_FALSE(attacher.GetBuffEffectObject(2)->active() || shown("Effect/Prefab/skill/eff_skill_Slow"));
  attacher.ClearLastBuffEffect();
  EXPECT_FALSE(attacher.GetBuffEffectObject(3));
}

TEST_F(Buffs, TrailsFlyASecondAndAreUsedAgain) {
  begin();
  Trails& trails = Trails::of(stage());
  const Object& root = *stage()._particleEffectRoot;
  const size_t before = root.childCount();
  // With the cow at no step there is nothing to fly. The call must return a handle that is already
  // done, since a caller that waits for it would otherwise be stuck.
  EXPECT_TRUE(trails.StartGoldCowTrailEffect({}, {2, 0, 0}).done()) << "the cow is at no step";
  main().state<GoldCow>().CurGoldCowStep = 2;
  for (int round = 0; round < 2; ++round) {
    const engine::Pending all = engine::whenAll({trails.StartGoldCowTrailEffect({}, {2, 0, 0}),
                                                 trails.StartGoldCowTrailEffect({}, {2, 1, 0}),
                                                 trails.StartCowkingTrailEffect({}, {0, 2, 0}, 2)});
    // A flight takes one second. After 0.5 s the trail from x = 0 to x = 2 is near x = 1, and
    // after 1.2 s it has gone and the effects at its goal are shown.
    pass(0.5);
    EXPECT_NEAR(shown("eff_gold_cow_trail")->worldPosition().x, 1, 0.15);
    pass(0.7);
    EXPECT_TRUE(shown("eff_gold_cow_upgrade3_2") && shown("eff_cow_king_upgrade") &&
                !shown("eff_gold_cow_trail"));
    EXPECT_TRUE(passUntil([&] { return all.done(); }, 3));
    // Three flights need six objects, a trail and a goal effect for each. The count is compared
    // with the one from before the first round, so in the second round it would be twelve if the
    // objects were not used again.
    EXPECT_EQ(root.childCount(), before + 6);
  }
  trails.StartCanonTrailEffect(*stage().GetRegion(1), *stage().GetRegion(8), 1,
                               "Effect/Prefab/eff_5th_bomb_trail", "Effect/Prefab/ingame/eff_5th_bomb");
  pass(0.5);
  EXPECT_TRUE(shown("eff_5th_bomb_trail_blue") && !shown("eff_5th_bomb_trail_red"));
  pass(0.7);
  EXPECT_TRUE(shown("BOOM", "eff_5th_bomb_blue") && !shown("eff_5th_bomb_red"));
}

// --- on pieces

TEST_F(Buffs, EveryBuffOfAPlayerArrivesWithANameAndAFilledText) {
  begin("room seats=2 views=0");
  int told = 0;
  // Goes through the types in turn and skips those without a row or a description. Each buff takes
  // the place of the one before, which the check of buffType confirms.
  for (int32_t type = BFT_APPLY_TOLL_INCREASE; type < BFT_MOVE_START_BLOCK_AT_ARRIVE; ++type) {
    const BUFF_INFO* row = tables().GetBuffInfo(type);
    if (!row || row->buffDesc.str().empty() || type == BFT_CURSE_OF_BEING_A_2ND) continue;
    play(format("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType={0} buffValue=20 causeType=-1", type));
    const BUFF_INFO& buff = player(1).GetBuffInfo();
    ASSERT_EQ(buff.buffType, type);
    // An underscore shows that a text key was not found and stands there as it is; a brace shows a
    // placeholder that nothing has filled.
    for (const std::string& text : {strings().GetString(buff.buffName.str()), BuffLine::describe(buff, "Bo")})
      EXPECT_EQ(text.find_first_of("_{"), std::string::npos) << text;
    ++told;
  }
  // Guards the loop itself: with empty tables every type would be skipped and the test would pass
  // without having checked a text.
  EXPECT_GT(told, 100);
}

TEST_F(Buffs, ABuffBreaksTheOneBeforeIt) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=4\nseat 2 _currentBlockId=10\nseat 3 _currentBlockId=16\nseat 4 "
      "_currentBlockId=22");
  const auto give = [](int64_t id, int32_t type) {
    return format(
        "ADD_BUFF_TO_CHAR targetPlayerID={0} triggerPlayerID=2 buffType={1} buffValue=20 additionalData=5 "
        "turnCount=3 causeType=1001\n",
        id, type);
  };
  play(
      "ADD_ABILITY_BUFF_TO_CHAR targetPlayerID=4 abilityType=1 causeType=1\nADD_ABILITY_BUFF_TO_CHAR "
      "targetPlayerID=1 abilityType=1 causeType=1");
  play(give(1, BFT_FREEZE) + give(2, BFT_BAN_PASS_BY) + give(3, BFT_PENALTY) + give(4, BFT_DOLL) + "wait 3");
  picture("four_buffs");
  EXPECT_TRUE(shown("eff_skill_Freeze_2") && shown("eff_skill_YourStop_1") && shown("eff_skill_Doll_2"));
  // For a moment the alert of the destroyed buff stands alone. After 0.2 s the freeze is gone and
  // the alert is up; two seconds later the alert has gone and the new buff shows its own effect.
  play(give(1, BFT_POWER_BUILD) + "wait 0.2");
  picture("broken");
  EXPECT_TRUE(shown("INGAME_STATUS_ALERT_SKILL_DEBUFF_DESTROY") && !shown("eff_skill_Freeze_2"));
  pass(2);
  EXPECT_TRUE(shown("eff_skill_PowerBuild1") && !shown("INGAME_STATUS_ALERT_SKILL_DEBUFF_DESTROY"));
}

TEST_F(Buffs, ATheftThatIsOverLeavesNoMark) {
  begin();
  for (const auto& [type, first] : {std::pair{32, "eff_skill_Robbery_1"}, {274, "eff_skill_MapOfNavy_2"}}) {
    // This is sent and not played, so that the removal comes as soon as the first effect is seen.
    // What the theft would still show after that must not appear, even four seconds later.
    send(text::format("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType={0} turnCount=1 causeType=1001", type));
    EXPECT_TRUE(passUntil([&] { return bool(shown(first)); }, 5)) << type;
    play("REMOVE_BUFF_FROM_CHAR targetPlayerID=1\nwait 4");
    EXPECT_FALSE(shown("eff_skill_Robbery_1") || shown("eff_skill_Robbery_2")) << type;
  }
}

TEST_F(Buffs, APowerThatIsUsedUpAtArrivalLeavesNoMark) {
  begin(
      "room seats=2\nGIVE_TURN toId=1 remainedCycle=9\n"
      "ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=48 turnCount=3 causeType=1001\nwait 2");
  EXPECT_TRUE(shown("eff_skill_PowerBuild1"));
  // The effect of the arrival is awaited before the buff is removed. The lasting effect must then
  // not be put back once the arrival has been played out.
  send("MOVE_FORWARD playerID=1 step=2 fakeStep=2 causeType=-1");
  EXPECT_TRUE(passUntil([&] { return bool(shown("eff_skill_PowerBuild2")); }, 9));
  play("REMOVE_BUFF_FROM_CHAR targetPlayerID=1\nwait 4");
  EXPECT_FALSE(shown("eff_skill_PowerBuild1"));
}

TEST_F(Buffs, GatheringLeavesTheDiceAsTheyAre) {
  begin("GIVE_TURN toId=1 remainedCycle=9 diceNum=3\nADD_BUFF_TO_CHAR targetPlayerID=1 buffType=83");
  EXPECT_EQ(main().state<TurnDice>().count, 3);
  EXPECT_FALSE(shown("skill_status_infomation"));
}

TEST_F(Buffs, WhoIsBankruptLeavesNothingOfTheirBuffsBehind) {
  begin(
      "room seats=3\nseat 2 _playMoney=0\nblock 1 owner=3 grade=1\nGIVE_TURN toId=2 remainedCycle=9\n"
      "ADD_BUFF_TO_CHAR targetPlayerID=2 buffType=257 turnCount=5 causeType=1001\n"
      "ADD_TAME_TO_CHAR targetPlayerID=2 triggerPlayerID=2 buffType=258 turnCount=3");
  // Player 2's buff marks block 1, which belongs to player 3. The mark thus lies on somebody
  // else's block and has to be found and cleared there when player 2 drops out.
  ASSERT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1));
  play("BANKRUPT playerID=2 causeType=-1 causeID=-1\nwait 1\nGIVE_TURN playerID=2 toId=3");
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre());
  EXPECT_FALSE(shown("INGAME_STATUS_ALERT_SKILL_BUFF") || shown("eff_skill_Ghost"));
}

TEST_F(Buffs, WhatStaysOnAPieceIsStillSeenAfterAWhileAndAnew) {
  begin("room seats=4\nblock 1 owner=2 grade=1");
  // Each round gives the four players four neighbouring types: 30 to 33 first, 302 to 305 last.
  // After 3.6 seconds an effect that is still there must have living particles, or the piece would
  // seem to have no buff.
  for (int32_t type = 30; type < 304; type += 4) {
    for (const int64_t id : {1, 2, 3, 4}) {
      BUFF_INFO buff;
      buff.buffType = type + id - 1, buff.value = 7, buff.triggerPlayerId = 2, buff.causeType = 1000;
      player(id).SetBuff(buff, 1000);
    }
    for (int i = 0; i < 6; ++i) world.frame(0.6);
    for (const int64_t id : {1, 2, 3, 4})
      if (const auto effect = stage().GetCharEffect(id)->CurBuffEffect()) {
        EXPECT_TRUE(effect->inChildren<engine::ParticleSystem>()->alive())
            << effect->name() << " has died away";
        const std::string name = effect->name();
        // The effect is cleared first, so that the one found afterwards can come only from
        // showState. It must be the same effect as before, in slot 0.
        stage().GetCharEffect(id)->ClearBuffEffect();
        main().object().get<CharacterBuffEffects>()->showState(player(id));
        EXPECT_TRUE(stage().GetCharEffect(id)->IsShown(0, name)) << name;
      }
  }
  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=62 buffValue=11 turnCount=1 causeType=4001\nwait 1.1");
  // The 7 is the value that the loop has given to its buffs; it must not remain beside the new
  // number 11.
  EXPECT_TRUE(shown("number_11") && !shown("number_7") && shown("eff_Target_hud"));
  picture("dice_number");
}

TEST_F(Buffs, MarksOfAFinalBlowAndASleepwalkerFollowTheTurns) {
  begin(
      "room seats=2\nseat 1 _currentBlockId=2\nblock 1 owner=2 grade=1\nblock 2 owner=1 grade=1\nblock 8 "
      "owner=2 grade=1\n"
      "GIVE_TURN toId=1 remainedCycle=9\nADD_BUFF_TO_CHAR targetPlayerID=1 buffType=257 additionalData=1 "
      "turnCount=5 causeType=1001");
  // The marks lie on the opponents' blocks. Blocks 1 and 8 belong to player 2 and are marked,
  // while block 2 is player 1's own; it joins them as soon as player 2 takes it.
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1, 8));
  play("CHANGE_BLOCK_OWNER blockID=2 newOwnerID=2 grade=1 causeType=-1\nwait 4");
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1, 2, 8));
  play("anew");
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre(1, 2, 8));
  main().CurTurnPhase = ingame_main::TURN_PHASE::DICE_PHASE;
  play(command(5, "0,0"));
  // The blow turns the marks on blocks 1 and 2 into the second effect and takes the mark from
  // block 8, so nowhere does the waiting effect remain.
  EXPECT_THAT(marked(BFT_FINAL_BLOW, "eff_skill_Finalblow_2"), ElementsAre(1, 2));
  EXPECT_THAT(marked(BFT_FINAL_BLOW), ElementsAre());

  play("ADD_BUFF_TO_CHAR targetPlayerID=1 triggerPlayerID=1 buffType=286 turnCount=5 causeType=1001\n" +
       command(22, "1,1"));
  // Blocks 1 and 2 have just been struck and get their new marks later than block 8. Two seconds
  // on all three have them, and they go when the turn passes on.
  EXPECT_THAT(marked(BFT_SLEEP_WALKING), ElementsAre(8));
  pass(2);
  EXPECT_THAT(marked(BFT_SLEEP_WALKING), ElementsAre(1, 2, 8));
  play("GIVE_TURN playerID=1 toId=2");
  EXPECT_THAT(marked(BFT_SLEEP_WALKING), ElementsAre());

  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=82 turnCount=5 causeType=1001\nanew");
  EXPECT_TRUE(stage().GetBlockEffect(8)->IsShown(0, "eff_skill_BetWinnigMove"));
  play(command(6, "2,0"));
  EXPECT_TRUE(stage().GetBlockEffect(2)->IsShown(0, "eff_skill_BetWinnigMove2") &&
              !stage().GetBlockEffect(8)->CurBuffEffect());
  EXPECT_TRUE(stage().GetCharEffect(2)->IsShown(1, "eff_skill_BetWinnigMove4"));
}

TEST_F(Buffs, ABlizzardThatHasEndedDoesNotComeBack) {
  begin("block 1 owner=2 grade=1\nADD_BUFF_TO_CHAR playerID=2 targetPlayerID=2 buffType=92");
  ASSERT_TRUE(shown("eff_icecity_blizzardice"));
  play("REMOVE_BUFF_FROM_CHAR playerID=2 targetPlayerID=2 buffType=92 buffSlotNum=1");
  EXPECT_FALSE(shown("eff_icecity_blizzardice"));
  // Shown anew, the stage is built from what is stored. The blizzard would return here if its
  // removal had cleared the picture alone.
  play("anew");
  EXPECT_FALSE(shown("eff_icecity_blizzardice"));
}

TEST_F(Buffs, EveryTameFollowsItsPlayerAndCountsDown) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=2\nseat 2 _currentBlockId=9\nseat 3 _currentBlockId=15\nseat 4 "
      "_currentBlockId=21");
  const auto tame = [](int64_t id, int32_t type) {
    return format("ADD_TAME_TO_CHAR targetPlayerID={0} triggerPlayerID={0} buffType={1} turnCount=3\n", id,
                  type);
  };
  const auto figure = [&](int64_t id, int32_t type) {
    return Tames::of(stage()).GetActiveTameObject(id, type);
  };
  // The kinds are dealt out to the players in turn: 1, 2, 3, 4, 1 and so on. This spreads them,
  // since a player can hold just a few tames at once.
  for (int i = 0; const TameKind& kind : tameKinds()) {
    const int64_t id = 1 + i++ % 4;
    play(tame(id, kind.types.back()));
    ASSERT_TRUE(figure(id, kind.types.back())) << kind.effect;
    for (const std::string& clip : {kind.in, kind.idle, kind.out, kind.act})
      EXPECT_TRUE(clip.empty() || figure(id, kind.types.back())->get<engine::ClipPlayer>()->has(clip))
          << clip;
  }
  // Player 1 has no room for another kind by now, so the drumstick gets no figure. The other one
  // replaces a tame of its own kind and is therefore accepted, as the last in the list.
  play(tame(1, BFT_DRUMSTICK) + tame(1, BFT_CASPER) + "anew\nwait 1");
  EXPECT_FALSE(figure(1, BFT_DRUMSTICK)) << "a fourth one";
  EXPECT_EQ(player(1).TameBuff.GetTameBuffInfos().back().buffType, BFT_CASPER) << "in place of its like";
  EXPECT_FALSE(stage().GetIngameCharacter(2)->IsShown()) << "it sits in the gift box";
  send("ADD_BUFF_TO_BLOCK blockID=9 buffType=581 causeType=246 buffValue=3 triggerPlayerID=2");
  pass(0.6), picture("tames");
  EXPECT_EQ(textOf("INGAME_STATUS_ALERT_SPECIAL_GIFT", "alert/text_alert"), "Immune!");

  const auto turns = [&] {
    return figure(1, BFT_CASPER)
        ->get<alert_control>()
        ->CurAlert()
        ->find("skill_turn")
        ->get<widget::Label>()
        ->text();
  };
  // The tame stands one block behind its player. From block 2 three steps lead to block 5, and the
  // figure is at block 4; after the jump to block 11 it is at block 10. The passing of the turn
  // brings its count from 3 to 2.
  play("GIVE_TURN playerID=1 toId=2\nMOVE_FORWARD playerID=1 step=3 fakeStep=3 causeType=-1\nwait 1");
  EXPECT_EQ(turns(), "2");
  EXPECT_NEAR(figure(1, BFT_CASPER)->worldPosition().y, stage().GetRegion(4)->worldPosition().y, 0.1);
  EXPECT_TRUE(figure(1, BFT_CASPER)->get<engine::ClipPlayer>()->playing("ghost_idle_a"));
  play("MOVE_TO_BLOCK playerID=1 blockID=11 causeType=-1\nwait 1");
  EXPECT_NEAR(figure(1, BFT_CASPER)->worldPosition().y, stage().GetRegion(10)->worldPosition().y, 0.1);
  // The values name the player, the type and the new number of turns. With -1 the tame stays
  // without end: the label shows the sign for infinity, and later turns do not count it down.
  play(command(29, "1,258,7"));
  EXPECT_EQ(turns(), "7");
  play(command(29, "1,258,-1") + "\nGIVE_TURN playerID=2 toId=1\nGIVE_TURN playerID=1 toId=2");
  EXPECT_EQ(turns(), "∞");
  play(
      "REMOVE_TAME_FROM_CHAR targetPlayerId=2 buffType=266\nREMOVE_TAME_FROM_CHAR targetPlayerId=1 "
      "buffType=258");
  EXPECT_TRUE(stage().GetIngameCharacter(2)->IsShown());
  EXPECT_FALSE(shown("eff_skill_Ghost"));
}

TEST_F(Buffs, TheAbilityLineTellsTranscendenceBeforeAnEnchantment) {
  begin("ADD_ABILITY_BUFF_TO_CHAR targetPlayerID=1 abilityType=1 causeType=1");
  const auto line = [&] { return textOf("ability_status_infomation", "window/scroll_text"); };
  const std::string enchantment = line();
  ASSERT_EQ(enchantment, "Your tolls are 5% higher.");
  player(1).AddToSkillTranscendAbility(4, 2);
  // The player does not have ability 9. Taking it away must leave ability 4 alone, whose text
  // covers that of the enchantment until it is removed as well.
  player(1).RemoveSkillTranscendAbility(9);
  play("anew");
  EXPECT_EQ(line(), "Pays less toll");
  player(1).RemoveSkillTranscendAbility(4);
  EXPECT_EQ(line(), enchantment);
  play("REMOVE_ABILITY_BUFF_FROM_CHAR targetPlayerID=1");
  EXPECT_EQ(line(), "(hidden)");
}

// --- the server's commands

TEST_F(Buffs, EveryCommandEndsOnEveryMapThatKnowsIt) {
  begin("room seats=2\nseat 1 _isGuildRaidBoss=true\nblock 1 owner=2 grade=1");
  // Time runs ten times as fast, because several hundred commands have to play to their end here.
  engine::World::current().time.scale = 10;
  using Type = Define::EFFECT_SCRIPT_TYPE;
  for (const int32_t map : {0, 35, 58, 60, 101, 102}) {
    useMap(map);
    for (int32_t type = 0; type <= 53; ++type) {
      // The maps have commands of their own only among the first and the last.
      const bool isOfMaps = type < Type::DICE_BUTTON_VISIBLE || type > Type::EFFECT_ABILITY_STACK_VALUE;
      // Map 0 gets every command but the one that is left out, the other maps just the ranges that
      // hold commands of maps. Each goes out twice: with plain values, and with a negative one,
      // one too big for 32 bits and player 77, who has no seat. The test asks no more than that
      // all of them come to an end.
      if (type != Type::CHANGEED_CHARACTER_CHEAT && (map == 0 || isOfMaps))
        send(command(type, "1,1,1,1") + command(type, "-7,99999999999,-1,0", 77));
    }
    settle();
  }
}

TEST_F(Buffs, CommandsChangeWhatTheyName) {
  // Each command carries numbers of its own, so a value stored in the wrong place is noticed: 3
  // and 4 for the two chances, 20 for the rate, 9 for the turns of the skill.
  begin("room seats=2\nGIVE_TURN toId=1 remainedCycle=9\n" + add(2, BFT_BUNCH_OF_BANANAS) +
        command(28, "2,610,5") + command(36, "3,4") + command(39, "20,0") + command(19, "9,0") +
        command(31, "4,1") + "wait 0.5");
  EXPECT_EQ(textOf("INGAME_ALERT_SKILL_TURNCOUNT_BLOCK_CHANGE", "turns/text_num"), "5");
  const USER_PLAY_INFO& info = player(1).PlayInfo();
  EXPECT_TRUE(info._infinityProbChange == 3 && info._blackProbChange == 4 && info._usedCharSkill);
  EXPECT_TRUE(info._itemAdditionalValue._abilityStackRate == 20 && player(1).ReactiveCharSkillTurn == 9);
  EXPECT_TRUE(shown("eff_tour_course"));

  // The command names block 7 alone. It also clears block 8, whose firecracker has the same cause
  // 300, but not block 10 with cause 301.
  play(add(7, BFT_FIRECRACKER, 300) + add(8, BFT_FIRECRACKER, 300) + add(10, BFT_FIRECRACKER, 301) +
       "wait 2\n" + command(47, "7,624"));
  EXPECT_FALSE(standingOn(stage(), 7, BFT_FIRECRACKER) || standingOn(stage(), 8, BFT_FIRECRACKER));
  EXPECT_TRUE(standingOn(stage(), 10, BFT_FIRECRACKER)) << "another card has laid it";

  // The reference goes empty when its object is destroyed. It survives the first command, for
  // which no substitute exists, and is empty after the second has put another body in place. The
  // effect of the buff must outlast that exchange.
  const Ref<Object> body = stage().GetIngameCharacter(1)->RenderObject();
  play("ADD_BUFF_TO_CHAR targetPlayerID=1 buffType=57 turnCount=2 causeType=1001\n" + command(20, "1,1"));
  EXPECT_TRUE(body) << "there is no such substitute";
  play(command(21, "5,1"));
  EXPECT_FALSE(body);
  EXPECT_TRUE(stage().GetCharEffect(1)->IsShown(0, "eff_skill_Slow"));

  useMap(MAP_ABILITY_TYPE::MAT_DRX);
  const int64_t money = player(2).PlayMoney;
  play(command(49, "77,5,2,40"));
  EXPECT_EQ(player(2).PlayMoney, money + 40);
}

TEST_F(Buffs, CommandsReachTheHand) {
  begin("room seats=2\nseat 1 _skillCount=1 skillList.skillList[0].iteminfo_skill_ID=4");
  const auto card = SkillCardHud::of(main())->cards().at(0);
  // The same commands come first for player 2 and then for player 1. The hand on the screen is
  // player 1's, so the first pair must change neither the card's level nor whether it is seen.
  play(command(17, "4,904,2", 2) + command(23, "0,0", 2));
  EXPECT_TRUE(card->object().activeInHierarchy() && card->card().parameter.reinforceLevel != 2)
      << "not the viewer's";
  play(command(17, "4,904,2") + command(23, "0,0"));
  EXPECT_TRUE(!card->object().activeInHierarchy() && card->card().parameter.reinforceLevel == 2);
  play(command(23, "1,0") + "wait 1");
  EXPECT_TRUE(card->object().activeInHierarchy());
}

TEST_F(Buffs, AHunterFiresAtWhomItMoves) {
  begin("room seats=2\nADD_TAME_TO_CHAR targetPlayerID=2 triggerPlayerID=2 buffType=301 turnCount=3\nwait 1");
  const auto clips = Tames::of(stage()).GetActiveTameObject(2, 301)->get<engine::ClipPlayer>();
  // The cause alone does not tell whose hunter it was, so the move also names player 2, whose
  // figure has to play the firing clip.
  send("MOVE_TO_BLOCK playerID=1 blockID=8 causeType=1301 causePlayerId=2");
  EXPECT_TRUE(passUntil([&] { return clips->playing("eff_skill_bountyhunter_firing"); }, 5));
}

TEST_F(Buffs, APieceSpendsItsBuffOnceAtTheBlockThatWasNamed) {
  begin(
      "REMOVE_CHAR_BUFF_BY_PASS_BLOCK playerID=1 blockID=2\nREMOVE_CHAR_BUFF_BY_PASS_BLOCK playerID=1 "
      "blockID=2\n"
      "REMOVE_CHAR_BUFF_BY_PASS_BLOCK playerID=1 blockID=9\nMOVE_FORWARD playerID=1 step=4 fakeStep=4 "
      "causeType=-1\nwait 1");
  // Block 2 was named twice, but the one walk over it has spent it, so -1 tells that nothing is
  // left. Block 9 lies beyond the four steps and is still waiting.
  EXPECT_EQ(stage().GetIngameCharacter(1)->RemoveCharBuffByPassBlockId(2), -1);
  EXPECT_EQ(stage().GetIngameCharacter(1)->RemoveCharBuffByPassBlockId(9), 9);
}

TEST_F(Buffs, ABossPowersUpAndMarksAColour) {
  begin(format("room seats=2 playType={0}\nseat 2 _isGuildRaidBoss=true\n",
               int32_t{Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL}) +
        command(11, "1,0"));
  EXPECT_TRUE(shown("eff_raid3_idle"));
  play(command(10, "1,2", 2));
  EXPECT_FALSE(shown("eff_raid3_idle"));
  EXPECT_EQ(stage().GetIngameCharacter(2)->ChangeIdleAnimation, "idle");

  const auto smoking = [&] {
    return marked(BFT_GUILD_RAID_SELECT_CITY_COLOR_GROUP, "Effect/Prefab/ingame/eff_Boss_selection_smoke");
  };
  play("SHARED_STATUS playerID=2 currentBlockID=1 status=ON_SELECT_CITY_COLOR_GROUP");
  // The smoke lies on a whole group of blocks, so the check asks that block 1 is among them.
  // Switching off comes with block 2 and must clear all of it, wherever it was switched on.
  EXPECT_THAT(smoking(), testing::Contains(1));
  play("SHARED_STATUS playerID=2 currentBlockID=2 status=OFF_SELECT_CITY_COLOR_GROUP");
  EXPECT_THAT(smoking(), ElementsAre());
}

TEST_F(Buffs, TheViewersPieceBecomesThePreparedOne) {
  begin("room seats=2\nADD_BUFF_TO_CHAR targetPlayerID=1 buffType=57 turnCount=2 causeType=1001");
  const auto piece = stage().GetIngameCharacter(1);
  const Ref<Object> prepared = engine::assets::instantiate("Character/INGAME_CHARACTER_05", &piece->object());
  ASSERT_TRUE(prepared);
  prepared->setName("render_object_ad");
  prepared->setActive(false);
  const engine::Pending over = stage().start(ChangeCharacter(stage(), 5));
  ASSERT_TRUE(passUntil([&] { return over.done(); }, 5));
  // Compares the object itself, so a body newly loaded for the same character would not do. The
  // prepared one was made inactive and must be adopted and shown.
  EXPECT_TRUE(piece->RenderObject() == prepared && piece->IsShown());
  EXPECT_TRUE(stage().GetCharEffect(1)->IsShown(0, "eff_skill_Slow"));
}

TEST_F(Buffs, TheSlotMachineStopsAtItsTarget) {
  begin("room seats=2\nblock 6 type=39");
  send(
      "ON_BUFF_SLOT _buffSlotDataId=1 _playerList=2,-1,-1,-1 "
      "_blockList=4,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,-1");
  pass(2), picture("buff_slot");
  const auto pot = shown("eff_buff_slot", "character/pot_last/pot_line_color");
  ASSERT_TRUE(pot);
  EXPECT_EQ(pot->get<engine::SpriteRenderer>()->color,
            pot->get<ModifyColor>()->color(stage().GetColorIndex(2)));
  EXPECT_TRUE(shown("variable_01")->get<engine::SpriteRenderer>()->sprite());
  settle();
  EXPECT_FALSE(shown("eff_buff_slot"));
}

// --- imprints and transcendence

TEST_F(Buffs, AnImprintTakesItsBlockAfterItsAlert) {
  begin(
      "room seats=2\nseat 1 goodsList.goodsList[0].iteminfo_ID=1\nseat 2 goodsList.goodsList[0].imprintID=1\n"
      "block 1 owner=2 grade=1\n"
      "CHANGE_BLOCK_OWNER blockID=1 newOwnerID=1 grade=1 causeType=30004\n"
      "RUN_IMPRINT playerID=1 targetPlayerId=1 imprintId=1 abilityType=30004\n"
      "RUN_GOODS playerID=1 targetPlayerID=1 goodsID=1 activeDefeceGoodsId=-1 imprintId=1\nwait 1.5\n"
      "IMPRINT_LEVEL_CONTROL _targetPlayerId=1,2,-1,-1 _controlLevelGoods=5,5 _controlLevelSkill=5,5\nwait "
      "0.6");
  picture("imprint");
  EXPECT_TRUE(shown("IMPRINT_ALERT_HUD", "back/grade_1"));
  EXPECT_TRUE(shown("INGAME_UI_TURN_IMPRINT_CONTROL", "goods") &&
              !shown("INGAME_UI_TURN_IMPRINT_CONTROL", "skill"));
  // The command has already given the block to player 1, but the change is held back while the
  // alert is up. Player 2 must still own it here and lose it within six seconds, with the mark of
  // the delay cleared.
  EXPECT_EQ(block(1).Owner(), 2);
  EXPECT_TRUE(passUntil([&] { return block(1).Owner() == 1; }, 6));
  EXPECT_FALSE(player(1).IsImprintDeferredChangeBlock);

  pass(3);
  // Set on every alert of this class, so that the next imprint is sure to go through the centre.
  // That alert holds the match, and the hold has to end together with it.
  for (const auto& alert :
       main().object().get<MatchStage>()->_uiPopupPanel->allInChildren<IMPRINT_ALERT_CENTER>(true))
    alert->_canPlayByRare = 1;
  play(
      "RUN_IMPRINT playerID=2 targetPlayerId=1 imprintId=2 imprintLevel=51 abilityType=6 "
      "abilityValue=-3\n"
      "RUN_GOODS playerID=1 targetPlayerID=1 goodsID=1 activeDefeceGoodsId=-1 imprintId=2 "
      "imprintLevel=51\nwait 0.6");
  picture("rare_imprint");
  EXPECT_TRUE(shown("IMPRINT_ALERT_CENTER", "level_2") && main().state<MatchHolds>().IsPausedByImprintCenter);
  pass(2);
  EXPECT_FALSE(shown("IMPRINT_ALERT_CENTER") || main().state<MatchHolds>().IsPausedByImprintCenter);
  ASSERT_EQ(player(1).imprintMinusDiceControlValues.size(), 1u);
  EXPECT_EQ(player(1).imprintMinusDiceControlValues[0].triggerPlayerId, 2);
}

TEST_F(Buffs, AStatusBubbleClosesTwoSecondsAfterTheFirstTap) {
  begin();
  engine::assets::instantiate("Prefab/INGAME_ALERT_ITEM_STATUS_BUBBLE", stage()._uiPopupPanel.get())
      ->get<ingame_alert_item_status_bubble>()
      ->Init();
  pass(0.1);
  EXPECT_FALSE(shown("alert_desc"));
  // The second tap comes 1.5 s after the first and must not start the time again: 2.1 s after the
  // first tap the text is gone.
  tap("bottom_hud"), pass(1.5), tap("bottom_hud");
  EXPECT_TRUE(shown("alert_desc"));
  pass(0.6);
  EXPECT_FALSE(shown("alert_desc"));
}

TEST_F(Buffs, CardsWithTheSameTranscendenceAreShownTogether) {
  begin(
      "seat 2 skillList.skillList[1].iteminfo_skill_ID=4 masterySkill[1].increaseInfo.masteryActiveRate=300");
  P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY p;
  // Cards 4 and 24 share transcendence 1 and come first, together, with the clip for two cards.
  // Card 9 has transcendence 2 and follows alone, so the second card's place is empty. After both,
  // at four seconds, the alert has closed.
  p.playerID = 2, p._skillId = {4, 9, 24}, p._transcendId = {1, 2, 1}, p.isActiveInfinity = true;
  const engine::Pending over = ingame_alert_skillcard_transcend::Show(stage(), p);
  const auto clips = shown("INGAME_ALERT_SKILLCARD_TRANSCEND")->get<engine::ClipPlayer>();
  pass(1), picture("transcend");
  EXPECT_TRUE(clips->playing("INGAME_ALERT_SKILLCARD_TRANSCEND_enemy02"));
  pass(1.5);
  EXPECT_TRUE(clips->playing("INGAME_ALERT_SKILLCARD_TRANSCEND_enemy01") && !shown("skillcard_02", "pivot"));
  pass(1.5);
  EXPECT_TRUE(over.done() && !shown("INGAME_ALERT_SKILLCARD_TRANSCEND"));

  USER_ITEM_SKILL card;
  // Card 4 lies at place 1 of the player's cards, and the mastery is stored at the same place.
  // Card 9 is not among the cards set here, and -1 is no card, so neither has a mastery.
  for (const auto& [id, isMastered] : {std::pair{4, true}, {9, false}, {-1, false}}) {
    card.iteminfo_skill_ID = id;
    EXPECT_EQ(GetSkillCardMastery(player(2), card).has_value(), isMastered) << id;
  }
}

TEST_F(Buffs, AbilitiesOfMapsAndLandmarksAreKept) {
  begin(
      "room seats=2 views=0\nMAP_ABILITY targetPlayerId=2 abilityType=237 addAbilityValue=5\n"
      "MAP_ABILITY targetPlayerId=2 abilityType=237 addAbilityValue=-2\n"
      "UPDATE_ENHANCED_LANDMARK_BUILD_CONDITION_COUNT playerID=2 currentBlockID=4 buildConditionCnt=6\n"
      "RUN_IMPRINT playerID=1 targetPlayerId=2 abilityType=56 abilityValue=0");
  // The values add up: 5 and then -2 make 3. An imprint value of 0 is neither a gain nor a loss
  // and must enter neither of the two lists.
  EXPECT_EQ(player(2)._mapAbility.GetMapAbilityValue(237), 3);
  EXPECT_EQ(player(2).GetEnhancedLandmarkConditionValue(4), 6);
  EXPECT_EQ(player(2).GetEnhancedLandmarkActiveRate(4), 0);
  EXPECT_TRUE(player(2).imprintPlusGoodsRateValues.empty() && player(2).imprintMinusGoodsRateValues.empty());
}

TEST_F(Buffs, ASnakeTakesTheGrowthAtTheStartForItsMaster) {
  begin(
      "room seats=2 views=0\nblock 1 owner=1 grade=1\nblock 2 owner=2 grade=1\n"
      "ADD_TAME_TO_CHAR targetPlayerID=1 triggerPlayerID=2 buffType=312 turnCount=3\n"
      "PASS_START playerID=1 blockId=0 increaseGrade=1");
  // The growth was due to player 1, who passed the start. The tame on that piece was laid by
  // player 2, so block 2 rises from grade 1 to 2 and block 1 stays at 1.
  block(0).CastBlockAction(1);
  EXPECT_EQ(block(1).Grade(), 1);
  EXPECT_EQ(block(2).Grade(), 2);
}

// --- our own cards

TEST_F(Buffs, TheBuffsOfOurCardsComeCountDownAndGo) {
  begin(
      "room seats=4\nseat 1 _currentBlockId=4\nblock 8 owner=1 grade=2\nGIVE_TURN toId=1 "
      "remainedCycle=20\nPAUSE_TURN playerID=1 bIs=false\nwait 2\n"
      "ADD_BUFF_TO_CHAR playerID=1 targetPlayerID=1 triggerPlayerID=1 buffType=31 buffValue=50 turnCount=2 "
      "causeType=907 enableSecondDice=-1\n"
      "ADD_BUFF_TO_BLOCK playerID=1 blockID=8 triggerPlayerID=1 buffType=4 buffValue=60 turnCount=2 "
      "causeType=921\nwait 0.3");
  EXPECT_TRUE(shown("eff_skill_Draw_Tollup") && shown("eff_skill_Discount_Coupon_1"));
  pass(2), picture("our_cards");
  EXPECT_EQ(textOf("skill_status_infomation", "window/scroll_text"), "Pays 50% less toll");
  EXPECT_EQ(textOf("INGAME_STATUS_ALERT_SKILL_BUFF", "main/skill_name"),
            strings().GetString("card_toll_shield"));
  const auto turns = [&] {
    return textOf("INGAME_STATUS_ALERT_SKILL_BUFF", "main/skill_turn") + ", " +
           textOf("INGAME_ALERT_SKILL_TURNCOUNT_TOLL_INCREASE", "turns/text_num");
  };
  // Both buffs are player 1's and last two turns. One round, there and back, takes one from each,
  // so the texts go from "2 turns, 2" to "1 turn, 1", with the singular in the longer one.
  EXPECT_EQ(turns(), "2 turns, 2");
  play("GIVE_TURN playerID=1 toId=2\nGIVE_TURN playerID=2 toId=1\nwait 0.5");
  EXPECT_EQ(turns(), "1 turn, 1");
  play(
      "GIVE_TURN playerID=1 toId=2\nREMOVE_BUFF_FROM_CHAR targetPlayerID=1 buffType=31 "
      "enableSecondDice=-1\nGIVE_TURN playerID=2 toId=1\n" +
      remove(8, 4) + "wait 0.5");
  EXPECT_EQ(turns(), "(hidden), (hidden)");
  // Without its buff the block is back at a factor of 1, so no toll is raised any more.
  EXPECT_EQ(block(8).GetMultiplyValue(), 1);
}

}  // namespace
