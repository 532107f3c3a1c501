/*
 * Checks targetsOf on one small board through tables of cases, each with a script, the ids it
 * should offer and the rules in force. The fixture lays the board out anew for each test, with
 * player 1 as the viewer. Within a test, buffs and moves add up, so a later check sees what was
 * done before it and the order of the steps matters.
 */
#include "match/aiming/target_rules.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/skill_restriction_type.h"
#include "match/core/causes.h"
#include "match/script/test_script.h"

namespace {

using namespace aiming;
using enum SKILL_TYPE::Type;
using enum SKILL_USE_RESTRICTIONS_TYPE::Type;
using testing::ElementsAreArray;
using Words = TargetRules::Words;

// A ring of 24. Its colours are 1 2 4 5, 7 8 10 11, 13 14 16 17 and 19 to 23; resorts 3, 9 and 15; tax 18.
struct TargetTable : ScriptedMatch {
  // Ids of players or of blocks, whichever the script asks for, in the order the match keeps them.
  struct Case {
    const char* script;
    std::vector<int64_t> offered;
    TargetRules rules = {};
  };

  // Seats 1 and 2 are one team. They stand on 0 and 2, the others on 4 and on the tax.
  TargetTable() {
    // Player 3 owns two cities, 2 and 13, while player 4 owns only the resort 9. That separates
    // rules on blocks from rules on cities, and a player's own count from that of their side.
    // Resort 15 stays without an owner for the "empty" rows.
    begin(
        "room seats=4 teams=1 views=0\nseat 1 _veyMoney=50\nseat 2 _currentBlockId=2 _skillCount=2\n"
        "seat 3 _currentBlockId=4 _veyMoney=50 _skillCount=1\nseat 4 _currentBlockId=18 _veyMoney=0 "
        "_skillCount=3\n"
        "block 1 owner=1 grade=1\nblock 7 owner=1 grade=3\nblock 3 owner=1 grade=1\nblock 23 owner=2 "
        "grade=1\n"
        "block 2 owner=3 grade=1\nblock 13 owner=3 grade=2\nblock 9 owner=4 grade=1");
  }
  // The buff stays for the rest of the test. `target` matters for buffs aimed at a player, who
  // needn't own the block.
  void lay(int32_t blockId, int32_t buffType, double value = 0, int64_t target = 0) {
    BUFF_INFO buff;
    buff.buffType = buffType;
    buff.value = value;
    buff.targetPlayerId = target;
    block(blockId).GetBuffControl().AddBuff(buff);
  }
  // Reads the first row of each script. Only one of the two lists is ever filled, so joining them
  // can't mix players with blocks.
  void check(const std::vector<Case>& cases, Aim chosen = {}) {
    for (const Case& one : cases) {
      const Targets targets = targetsOf(main(), parseScripts(one.script).at(0), one.rules, chosen);
      std::vector<int64_t> ids = targets.players;
      ids.insert(ids.end(), targets.blocks.begin(), targets.blocks.end());
      // The comparison is strict about order. The message gives the position in the table, since
      // several cases share one script.
      EXPECT_THAT(ids, ElementsAreArray(one.offered)) << "row " << &one - cases.data() << ' ' << one.script;
    }
  }
  static TargetRules type(int32_t skillType) { return {.skillType = skillType}; }
  static TargetRules rule(int32_t type, int32_t value = 0, int32_t value2 = 0) {
    return {.restrictions = {{type, value, value2}}};
  }
};

// Players 2 and 3 are two and four blocks ahead of the viewer, player 4 is six behind (24 - 18).
// "outside" with 3 covers 4 to 20 and finds both opponents; with 4 it covers 5 to 19 and loses
// player 3; with 6 it covers 7 to 17, where nobody stands. ST_PUSH adds the viewer, who stands on
// the block it starts from.
TEST_F(TargetTable, PlayersByDistance) {
  check({{"select(forward,3,pick)", {2}},
         {"select(forward,4,pick,enemy)", {3}},
         {"select(back,6,pick)", {4}},
         {"select(side,6,pick,team)", {2}},
         {"select(side,6,pick)", {2, 3, 4}},
         {"select(side,6,pick)", {2, 3}, rule(SUT_NOT_EXIST_ENEMY_SIDE_ON_CITY)},
         {"select(outside,3,pick)", {3, 4}},
         {"select(outside,4,pick)", {4}},
         {"select(outside,4,pick,team)", {}},
         {"select(outside,6,pick,enemy)", {}},
         {"select(forward,2,pick)", {1, 2}, type(ST_PUSH)}});
  // Comes after the first table, which still needs player 2. Both ways of choosing, by distance
  // and by owner, must now leave them out.
  player(2).Bankruptcy = true;
  check({{"select(side,6,pick)", {3, 4}}, {"select(any,char,pick)", {1, 3, 4}}});
}

TEST_F(TargetTable, PlayersByOwner) {
  const char* const enemy = "select(enemy,char,pick)";
  BUFF_INFO buff;
  buff.buffEffectType = BUFF_EFFECT_TYPE::BET_BUFF;
  player(4).SetBuff(buff, -1);
  // Nobody owns block 5: the statue counts against player 3 because it is aimed at them, so only
  // player 4 is left for ST_STATUES.
  lay(5, BUFF_TYPE::BFT_STATUES, 0, 3);
  check(
      {{"select(any,char,pick)", {1, 2, 3, 4}},
       {"select(other,char,pick)", {2, 3, 4}},
       {"select(my,char,pick)", {}},
       {"select(team,char,pick)", {}},
       {"select(other,char,pick,skill_count,2)", {2, 3}},
       {enemy, {3, 4}},
       {enemy, {3, 4}, type(ST_STEAL_WEALTH)},
       {enemy, {3}, type(ST_TAX_SUBMISSION)},
       {enemy, {3}, type(ST_DANGEROUS_DEAL)},
       {enemy, {4}, type(ST_VIP_INVITATION)},
       {enemy, {4}, type(ST_STATUES)},
       {enemy, {}, type(ST_NAUGHTY_CAT)},
       {enemy, {3}, {.skillType = ST_NAUGHTY_CAT, .restrictions = {{SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY, 2}}}},
       {enemy, {3}, rule(SUT_ALL_ENEMY_EMPTY_OUTSIDE_VEY)},
       {enemy, {}, rule(SUT_NOT_EXIST_ENEMY_UP_MY_OUTSIDE_VEY)},
       {enemy, {3, 4}, rule(SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY_TARGET, 2)},
       {enemy, {}, rule(SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY_TARGET, 3)},
       {enemy, {3}, rule(SUT_NOT_EXIST_IN_FRONT_OF_ME_BETWEEN_CITY_COUNT, 3, 1)},
       {enemy, {}, rule(SUT_NOT_EXIST_IN_FRONT_OF_ME_BETWEEN_CITY_COUNT, 2, 1)},
       {enemy, {}, rule(SUT_NOT_EXIST_IN_FRONT_OF_ME_BETWEEN_CITY_COUNT, 3, 2)},
       {enemy, {3}, rule(SUT_CHECK_EXCLUDE_DEFENCE_STEAL_CITY_ENEMY, 1)}});
  // Counts the side's cities: with 2 both opponents pass, although player 4 has none, and with 3
  // neither does.
  const auto cat = [](int32_t cities) {
    return TargetRules{.skillType = ST_NAUGHTY_CAT,
                       .restrictions = {{SUT_NOT_EXIST_CITY_COUNT_UP_ENEMY_TARGET, cities}}};
  };
  check({{enemy, {3, 4}, cat(2)}, {enemy, {}, cat(3)}});

  // These four changes turn earlier answers round. Player 3 now shares the viewer's block, so
  // neither the chase nor the walk ahead may offer them, even with 24 steps. Player 4 has more
  // than the viewer's 50.
  player(3).OverwriteCurrentBlock(0);
  player(4).VeyMoney = 60;
  // Leaves player 3 one city that can be stolen, too few for a value of 2.
  lay(13, BUFF_TYPE::BFT_DEFENSE_STEAL_ON_CITY);
  // Takes player 4's only block away, so ST_STEAL_WEALTH no longer finds them.
  play("CHANGE_BLOCK_OWNER blockID=9 newOwnerID=-1 grade=0 causeType=39");
  check({{"select(other,char,pick)", {2, 4}, type(ST_CHASE)},
         {enemy, {3}, type(ST_STEAL_WEALTH)},
         {enemy, {4}, rule(SUT_NOT_EXIST_ENEMY_UP_MY_OUTSIDE_VEY)},
         {enemy, {4}, rule(SUT_NOT_EXIST_IN_FRONT_OF_ME_BETWEEN_CITY_COUNT, 24, 0)},
         {enemy, {}, rule(SUT_CHECK_EXCLUDE_DEFENCE_STEAL_CITY_ENEMY, 2)}});
}

// The buffs on 1 and 2 show which filter was used: rows that avoid concerts lose 1, the trainer's
// loses 2. In the row with a player range of 2 the viewer's city 7 is missing, as the nearest
// player stands on 4, three blocks away.
TEST_F(TargetTable, BlocksByDistance) {
  lay(1, BUFF_TYPE::BFT_CONCERT);
  lay(2, BUFF_TYPE::BFT_SPARTA_TRAINOR_FORCE);
  check({{"select(forward,3,pick,block)", {1, 2, 3}},
         {"select(back,2,pick,city)", {22, 23}},
         {"select(side,3,pick,resort)", {3}},
         {"select(side,3,pick,city,my)", {1}},
         {"select(side,3,pick,city,enemy)", {2}},
         {"select(side,3,pick,block,owned)", {1, 2, 3, 23}},
         {"select(side,2,pick,city,my)", {2, 22, 23}, rule(SUT_EXIST_BLOCK_BUFF_CONCERT)},
         {"select(forward,3,pick,city,my)", {2, 3}, rule(SUT_EXIST_BLOCK_BUFF_CONCERT)},
         {"select(side,2,pick,city,owned)", {2, 23}, rule(SUT_DISABLE_BLOCK_BY_BUFF, BUFF_TYPE::BFT_CONCERT)},
         {"select(side,8,pick,block)", {1}, rule(SUT_NOT_EXIST_CITY_SIDE_N_PLAYER, 0, 2)},
         {"select(side,2,pick,city,my)", {1, 22, 23}, type(90050)},  // a trainer's skill
         {"select(side,1,pick,block,select_char)", {1, 23}}});
  // The same script as in the last case above, but measured from player 4's block 18 instead of
  // the viewer's.
  check({{"select(side,1,pick,block,select_char)", {17, 19}}}, {.playerId = 4});
  // City 2 was the only one this script offered above; with the defence on it nothing is left.
  lay(2, BUFF_TYPE::BFT_DEFENSE_STEAL_ON_CITY);
  check({{"select(side,3,pick,city,enemy)", {}, rule(SUT_CHECK_EXCLUDE_DEFENCE_STEAL_CITY_ENEMY)}});
}

TEST_F(TargetTable, BlocksByOwner) {
  const char* const mine = "select(my,city,pick)";
  const TargetRules ability{.words = Words::mapAbility}, item{.words = Words::mapItem};
  // Serves two rules: it raises the multiple of 7 to the 2 that the toll rule asks for, and it is
  // the bet that SUT_EXIST_MY_BETTING_COUNT looks for. City 1 has neither and drops out of both.
  lay(7, BUFF_TYPE::BFT_BETTING_TYPE_1, 2);
  lay(7, BUFF_TYPE::BFT_CONCERT);
  // The "owned" rows show that a restriction on the viewer's cities leaves those of the others
  // alone. With gradeSteps of 1 city 7 is already at its top, so it drops out and takes its whole
  // colour along in the "group" row.
  check({{mine, {1, 7}},
         {"select(my,block,pick)", {1, 3, 7}},
         {"select(enemy,block,pick)", {2, 9, 13}},
         {"select(other,city,pick)", {2, 13, 23}},
         {"select(empty,resort,pick)", {15}},
         {"select(my,moon,pick)", {}},
         {"select(enemy,group,pick)", {1, 2, 4, 5, 13, 14, 16, 17}},
         {"select(team,group,pick)", {1, 2, 4, 5, 7, 8, 10, 11, 19, 20, 21, 22, 23}},
         {mine, {7}, type(ST_POOR_CONSTRUCTION)},
         {mine, {7}, rule(SUT_NOT_EXIST_BLOCKCOUNT_TEAM_CITY_TOLL_MULTIPLE, 2)},
         {mine, {1}, rule(SUT_NOT_EXIST_ENEMY_MONOPOLY_CITY_SAME_MY_CITY)},
         {mine, {1}, rule(SUT_EXIST_BLOCK_BUFF_CONCERT)},
         {mine, {7}, rule(SUT_EXIST_MY_BETTING_COUNT)},
         {mine, {7}, rule(SUT_NOT_EXIST_OWN_GRADE_CITY, 2)},
         {"select(owned,city,pick)", {1, 2, 13, 23}, rule(SUT_NOT_EXIST_ENEMY_MONOPOLY_CITY_SAME_MY_CITY)},
         {"select(owned,city,pick)", {2, 7, 13, 23}, rule(SUT_EXIST_MY_BETTING_COUNT)},
         {"select(owned,city,pick)", {2, 7, 13, 23}, rule(SUT_NOT_EXIST_OWN_GRADE_CITY, 2)},
         {mine, {7}, {.barredCities = {1}}},
         {"select(my,block,pick)", {1, 3, 7}, {.barredCities = {1}}},
         {"select(my,block,pick)", {1, 7}, {.barredBlocks = {3}}},
         {mine, {1}, {.gradeSteps = 1}},
         {mine, {7}, {.gradeSteps = -1}},
         {"select(my,group,pick)", {1, 2, 4, 5}, {.gradeSteps = 1}},
         {"select(side,8,pick,city,my)", {1}, {.gradeSteps = 2}},
         // The same word means something else in each table.
         {"select(our,resort,pick)", {3, 9, 15}},
         {"select(our,resort,pick)", {3}, ability},
         {"select(our,resort,pick)", {3, 15}, item},
         {"select(none_enemy,resort,pick)", {3, 15}, ability},
         {"select(none_enemy,resort,pick)", {9, 15}, item},
         {"select(none_our,resort,pick)", {9, 15}, ability},
         {"select(any,mat_city,pick)", {}, ability},
         {"select(outside,3,pick)", {}, ability}});
}

}  // namespace
