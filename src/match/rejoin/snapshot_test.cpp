// What a snapshot may say that the stand-in's never do.
#include "match/rejoin/snapshot.h"

#include "core/player_options.h"
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/gold_cow.h"
#include "match/core/held_cards.h"
#include "match/core/match_pots.h"
#include "match/core/mini_battle.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "net/messages/match_snapshot.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/label.h"
#include "widgets/panel.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Runs scripted matches, lets a snapshot filled by hand arrive in them and checks the model, the
// views and the logged errors afterwards. open() begins the match and gives `told` neutral values,
// the test changes what it is about, and restore() or arrive() sends it. Changes to `told` belong
// after open(), which overwrites the players' records and the cards. Seats count from 0 in
// `told.playInfo`, while player IDs count from 1, so playInfo[2] is player 3.
struct Snapshots : ScriptedMatch {
  void open(std::string_view text) {
    begin(text);
    // The records are copied from the running match, so a player whom the test leaves alone comes
    // back unchanged. Seats beyond the players keep an empty record, which restorePlayers() skips.
    for (size_t seat = 0; seat < main()._players.size(); ++seat)
      told.playInfo[seat] = main()._players[seat]->PlayInfo();
    told.remainedCycle = 12;
    told.goldCowPlayerId = -1;
    told.cowkingBlockOwner.fill(-1);
    // IDs below 1 are empty places for restoreHand(), so the hand is empty unless a test fills it.
    for (auto* ofCards : {&told.mySkill, &told.mySkillEnchant, &told.mySkillStartTurnEnchance})
      ofCards->fill(-1);
    told.mySkillReinforceLevel.fill(1);
  }
  // Both kinds of snapshot travel in the same struct, and the type decides which handler gets it.
  // A copy is sent, so `told` can be changed and sent again.
  void arrive(int32_t type = P_GC_CONTINUE_DATA_INFO::ID) {
    told.type = type;
    main().Receiver(std::make_unique<P_GC_DIRECT_OBSERVE_DATA_INFO>(told));
  }
  // For who comes back into the match. Tests of a watcher use arrive() and pass() instead, because
  // that handler stays busy until a turn comes or 30 seconds are over.
  void restore() {
    arrive();
    EXPECT_TRUE(passUntil([this] { return main().isIdle(); }));
    pass(1.5);
  }
  std::string text(std::string_view name) const { return shown(name)->get<widget::Label>()->text(); }

  P_GC_DIRECT_OBSERVE_DATA_INFO told;
};

// The script gives block 1 an owner and a buff, and the snapshot mentions neither, so both have to
// be gone afterwards.
TEST_F(Snapshots, TakeThePlaceOfAllThatWasKnown) {
  open(R"(room seats=4
          GIVE_TURN toId=2 remainedCycle=18 diceNum=2 diceId=1
          GET_BLOCK playerID=1 blockID=1 grade=1
          ADD_BUFF_TO_BLOCK playerID=1 blockID=1 buffType=9 buffValue=2 triggerPlayerID=1 turnCount=-1 causeType=-1
          wait 3)");
  // The told 700 must replace these 500, not be added to them.
  main().state<MatchPots>().AddBettingMoney(500);
  told.playInfo[1]._currentBlockId = 6;
  told.playInfo[1]._prisonRemainedCount = 2;
  told.playInfo[2]._currentBlockId = 11;
  told.playInfo[2]._playMoney = 1'230'000;
  told.playInfo[3]._isBankrup = true;
  told.playInfo[3]._playMoney = 0;
  // Block, owner, grade, ghost and dropped item, where -1 stands for no owner or no item.
  told.regions = {{4, 2, 3, false, -1}, {14, -1, 2, true, -1}, {9, 1, 1, false, -1}};
  told.regionBuffs = {{4, 9, 3, 2, -1, true, 0, -1}, {8, 23, 0, 3, 2, false, 0, -1}};
  // The gap in the middle is skipped, so two cards are held and place 2 becomes cards[1]. Its
  // redraw flag is therefore set at index 2 here and looked for at index 1 below.
  told.mySkill = {5, -1, 1};
  told.mySkillIsRedraw[2] = true;
  told.mySkillStartTurnEnchance[0] = 0;
  told.totalBettingMoney = 700;
  told.chargedTax = 250'000;
  told.miniBattleMultiplyValue = 3;
  told.goldCowPlayerId = 3;
  told.goldCowStep = 2;
  restore();
  picture("restored");

  EXPECT_EQ(block(1).Owner(), -1);
  EXPECT_THAT(block(1).GetBuffControl()._attachedBuffInfoList, testing::IsEmpty());
  EXPECT_EQ(block(4).Grade(), 3);
  EXPECT_EQ(block(4).GetMultiplyValue(), 3);
  EXPECT_TRUE(block(14).IsGhost && block(14).Grade() == 2);
  EXPECT_TRUE(shown("eff_skill_WailingWall"));
  EXPECT_EQ(stage().GetIngameCharacter(3)->CurrentBlock, 11);
  EXPECT_FALSE(stage().GetIngameCharacter(4)->IsShown());
  EXPECT_EQ(player(2).PrisonRemainedCount(), 2);
  EXPECT_EQ(text("remain_cycle_count_label"), "12");
  EXPECT_TRUE(shown("INGAME_STATUS_ALERT_REWARD"));
  EXPECT_EQ(main().state<MatchPots>().TotalBettingMoney.get(), 700);
  EXPECT_EQ(main().state<MiniBattleStep>().CurMultiplyValue, 3);
  EXPECT_EQ(main().state<GoldCow>().GoldCowPlayerID, 3);
  ASSERT_EQ(SkillCardHud::of(main())->GetSkillCount(), 2);
  EXPECT_EQ(handOf(main(), 1).cards[0]->startTurnEnhance, -1) << "it does not grow";
  EXPECT_TRUE(handOf(main(), 1).cards[1]->parameter.isRedraw);
  EXPECT_TRUE(shown("btn_auto_progress"));

  // The rest of a turn whose beginning was missed.
  play(
      "THROW_DICE playerID=3 dice1=1 dice2=2 throwDiceId=1\nMOVE_FORWARD playerID=3 step=3 fakeStep=3 "
      "causeType=-1\n"
      "GET_BLOCK playerID=3 blockID=14 grade=1\nTURN_END playerID=3\nwait 2");
  // Block 14 came back as a ghost of grade 2, and taking it gives it an owner again. No GIVE_TURN
  // precedes the throw, since after a snapshot it is nobody's turn.
  EXPECT_EQ(block(14).Owner(), 3);
  EXPECT_THAT(requests(), testing::Contains(HasSubstr("FINISH_TURN")));
}

// The snapshot carries no block types, so clearBoard() has to leave them alone; a reset to the
// map's own type would lose the tornado.
TEST_F(Snapshots, LeaveABlockTheTypeThatItHasGotInTheMatch) {
  open("room seats=2");
  block(4).ChangeBlockType(BoardBlock::BT_TORNADO);
  restore();
  EXPECT_EQ(block(4).BlockType(), BoardBlock::BT_TORNADO);
}

// Block 7 names player 77, who is not in the match. restoreBlock() drops a ghost's owner before it
// looks for the player, so the block still becomes a ghost and is not left out.
TEST_F(Snapshots, AGhostIsNobodysThoughItsLastOwnerIsNamed) {
  open("room seats=3");
  told.regions = {{4, 2, 3, true, -1}, {7, 77, 1, true, -1}};
  restore();
  for (const int32_t id : {4, 7}) EXPECT_TRUE(block(id).IsGhost && block(id).Owner() == -1) << id;
  EXPECT_EQ(block(4).Grade(), 3);
}

// Players 1 and 2 are on one side here. The first resort is told at grade 1, then player 2's at
// grade 2, which lifts the first to 2 as well; player 3's stays at 1. The order of the regions
// therefore matters.
TEST_F(Snapshots, AllResortsOfASideStandAtTheGradeThatWasToldLast) {
  open(text::format("room seats=4 playType={0}", int{Define::PLAY_TYPE::PLAY_TYPE_GRADE_TEAM_4_PRO}));
  std::vector<int32_t> resorts;
  for (const auto& one : main()._blocks)
    if (one->BlockType() == BoardBlock::BT_RESORT) resorts.push_back(one->Id());
  // Three resorts are indexed below, so the test has to stop here if the map has fewer.
  ASSERT_GE(resorts.size(), 3u);
  told.regions = {
      {resorts[0], 1, 1, false, -1}, {resorts[1], 3, 1, false, -1}, {resorts[2], 2, 2, false, -1}};
  restore();
  for (const auto& [place, grade] : {std::pair(0, 2), {1, 1}, {2, 2}})
    EXPECT_EQ(block(resorts[place]).Grade(), grade) << place;
}

// The script puts the piece on block 12 and the snapshot on block 0, so its place shows which of
// them was used.
TEST_F(Snapshots, PiecesStandOnTheToldStartAndLookAwayFromTheirOwn) {
  open("room seats=2 mapID=127\nseat 1 _startBlockType=58 _currentBlockId=12");
  told.playInfo[0]._currentBlockId = 0;
  restore();
  const auto piece = stage().GetIngameCharacter(1);
  const float place = stage().GetMount(0)->worldPosition().x, own = stage().GetMount(12)->worldPosition().x;
  EXPECT_FLOAT_EQ(piece->object().worldPosition().x, place);
  const bool isMirrored = piece->RenderObject()->scale().x < 0;
  // A 3D piece turns by the side of the middle it stands on, any other by whether it stands right
  // of block 12.
  const bool isRightOfItsOwn = place > (piece->Use3D ? 0 : own);
  EXPECT_EQ(isMirrored, isRightOfItsOwn);
}

TEST_F(Snapshots, WhatFitsNothingIsLeftOutButNoCard) {
  open("room seats=3");
  // An empty record between players is a free seat: the third record goes to player 2 and the
  // fourth to player 3, who must end up with the 7.
  told.playInfo = {told.playInfo[0], {}, told.playInfo[1], told.playInfo[2]};
  told.playInfo[2]._currentBlockId = 500;
  told.playInfo[3]._playMoney = 7;
  told.regions = {{-3, 1, 1, false, -1}, {4, 77, 1, false, -1}, {5, 1, 99, false, -1}};
  told.regionBuffs = {{400, 9}, {5, 31'000, 1, 77}};
  told.mySkill = {987'654, 1, 0};
  restore();
  // The order is that of rebuild(): players, hand, then the board, where buffs are read before
  // regions. A change in that order shows up here.
  EXPECT_THAT(errors(), ElementsAre(HasSubstr("block 500"), HasSubstr("equipSkill none : 987654"),
                                    HasSubstr("block 400"), HasSubstr("block -3"), HasSubstr("player 77")));
  EXPECT_EQ(player(3).PlayMoney, 7);
  // The told grade 99 is clamped to the highest that the block allows.
  EXPECT_EQ(block(5).Grade(), block(5).MaxGrade());
  // The unknown card keeps its place, because the server names cards by place; the 0 is no card.
  // So card 1 stands at index 1.
  ASSERT_EQ(handOf(main(), 1).cards.size(), 2u);
  EXPECT_EQ(handOf(main(), 1).cards[1]->skillId, 1);
}

// A bankrupt player gets no cards, although one is told, and no automatic play. The told -30 comes
// out as a loss of 30, and effects stay muted because the player's own option says so.
TEST_F(Snapshots, WhoIsOutGetsTheWayOutAndKeepsTheSoundAsItWasSet) {
  options::effectsMuted.set(true);
  open("room seats=4 resumed=1");
  EXPECT_TRUE(shown("COMMON_RECONNECTED"));
  main().PreRankpointLadder = 100;
  told.playInfo[0]._isBankrup = true;
  told.mySkill[0] = 1;
  told.exp = 8;
  told.ladderpoint = -30;
  restore();
  picture("restored_bankrupt");
  EXPECT_TRUE(shown("btn_exit") && SoundManager::MuteEffectSound());
  EXPECT_FALSE(main().IsAutoPlay || shown("COMMON_RECONNECTED"));
  EXPECT_THAT(handOf(main(), 1).cards, testing::IsEmpty());
  EXPECT_EQ(main().GainExp, 8);
  EXPECT_EQ(main().LoseRankpointLadder, 30);
}

TEST_F(Snapshots, NoKindOfBuffStopsThem) {
  open("room seats=4");
  // Types 1 to 649 are spread over blocks 1 to 23 and players 0 to 5, so some name a player who is
  // not there. Type 1 falls on block 1 + 1 % 23 = 2 and is the first buff there.
  for (int32_t type = 1; type < 650; ++type)
    told.regionBuffs.push_back({1 + type % 23, type, 1, type % 6, 2});
  restore();
  EXPECT_EQ(block(2).GetBuffControl()._attachedBuffInfoList.front().buffType, 1);
  EXPECT_TRUE(shown("eff_skill_statues"));
}

TEST_F(Snapshots, AFinalBlowMarksItsCitiesAgain) {
  open("room seats=3");
  // showBuffs() draws this effect for the player named here, so it has to be the bearer of the
  // buff. The marked city belongs to player 2.
  told.playerID = 1;
  told.playInfo[0]._buffInfo[0] = {257, 1, 1, 3, -1, -1};
  told.regions = {{1, 2, 1, false, -1}};
  restore();
  EXPECT_TRUE(shown("eff_skill_Finalblow_1"));
}

// Playing is broken off and begun again before the snapshot arrives. The change of owner at the
// end shows that later messages still get through.
TEST_F(Snapshots, WhatWasBeingShownKeepsNothingWaiting) {
  open("room seats=3");
  const int32_t resort = main().GetBlock(BoardBlock::BT_RESORT)->Id();
  play(text::format("GET_BLOCK playerID=1 blockID={0} grade=1", resort));
  main().StopPlaying();
  main().StartPlaying();
  told.regions = {{resort, 1, 1, false, -1}, {1, 1, 1, false, -1}};
  restore();
  play("CHANGE_BLOCK_OWNER playerID=2 blockID=1 newOwnerID=2 grade=1 causeType=-1\nwait");
  EXPECT_EQ(block(1).Owner(), 2);
}

TEST_F(Snapshots, TheStakeIsRaisedByAPartnersBreakthrough) {
  using Type = Define::PLAY_TYPE;
  open(text::format("room playType={0} roomGameMoney=1000000", int{Type::PLAY_TYPE_GRADE_TEAM_4_PRO}));
  // The partner's 50 adds half to the stake: 1,000,000 becomes 1,500,000.
  told.playInfo[1]._breakThroughVeyValue = 50;
  restore();
  EXPECT_EQ(shown("game_money_new", "Table/txt_num")->get<widget::Label>()->text(),
            StringManager::GetStringFromMoney(1'500'000, false));
}

TEST_F(Snapshots, AMatchThatIsNotRankedShowsNoStake) {
  open(text::format("room playType={0}", int{Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_3_UNIVERSE}));
  restore();
  EXPECT_FALSE(shown("game_money_new", "Table/txt_num"));
}

TEST_F(Snapshots, ARaidShowsItsPointsAgain) {
  open(text::format("room playType={0}", int{Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL}));
  // The points are only in the model and not in `told`, so they must outlive the restoring. They
  // are shown in whole millions, and 2.5 million gives 3.
  main().AddGuildRaidCurrency(2'500'000);
  restore();
  picture("restored_raid");
  EXPECT_EQ(shown("game_money_new", "Table/txt_time")->get<widget::Label>()->text(),
            strings().GetString("ingame_point"));
  EXPECT_EQ(shown("game_money_new", "Table/txt_num")->get<widget::Label>()->text(), "3");
}

TEST_F(Snapshots, APhantomGivesAFreeBlockItsGrade) {
  open("map mapAbilityID=42");
  // No region is told for block 4, so it is free, and its grade can come only from the 3.0 in the
  // buff. This needs a map whose free blocks keep their grade.
  told.regionBuffs = {{4, 605, 1, 1, -1, true, 3.0, -1}};
  restore();
  EXPECT_EQ(block(4).Grade(), 3);
}

TEST_F(Snapshots, ASubstituteIsOnTheBoardAgain) {
  open("seat 2 characterSub[0].seq=1 characterSub[0].iteminfo_char_ID=3");
  told.playInfo[1]._selectTeamCharIndex = 0;
  engine::Ref<engine::Object> first;
  // Catches the piece as the new views first load it, before the substitute takes over. The piece
  // from before the snapshot would prove nothing, as all views are built anew anyway.
  const auto watching = main().loaded.listen([&] { first = stage().GetIngameCharacter(2)->RenderObject(); });
  restore();
  EXPECT_TRUE(stage().GetIngameCharacter(2)->IsShown());
  EXPECT_NE(stage().GetIngameCharacter(2)->RenderObject(), first);
  EXPECT_EQ(player(2).EquipInfo().character.iteminfo_char_ID, 3);
}

TEST_F(Snapshots, ADialogStillLiesOverAllElse) {
  open("room me=teamWatcher");
  arrive(P_GC_DIRECT_OBSERVE_DATA_INFO::ID);
  pass(5);
  // No turn has been given, so the notice is still up and the dialog has to lie over it too.
  ASSERT_TRUE(shown("COMMON_RECONNECTED"));
  const auto dialog = PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL, .message = "Leave?"});
  ASSERT_TRUE(dialog);
  for (const auto& panel : stage()._uiRoot->allInChildren<widget::Panel>())
    if (&panel->object() != dialog.get() && !panel->object().isChildOf(*dialog))
      EXPECT_LT(panel->depth(), dialog->get<widget::Panel>()->depth()) << panel->object().name();
}

TEST_F(Snapshots, ATeamsWatcherWaitsForTheFirstTurnButNotForEver) {
  open("room me=teamWatcher");
  told.regions = {{4, 2, 2, false, -1}};
  arrive(P_GC_DIRECT_OBSERVE_DATA_INFO::ID);
  pass(5);
  EXPECT_TRUE(block(4).Owner() == 2 && shown("COMMON_RECONNECTED"));
  // The sound is back before the wait for the first turn, while the notice is still shown.
  EXPECT_FALSE(SoundManager::MuteEffectSound());
  play("GIVE_TURN toId=1 remainedCycle=12 diceNum=2 diceId=1");
  EXPECT_FALSE(shown("COMMON_RECONNECTED") || main().IsAutoPlay);

  // With a cycle left from the turn above, the wait would end at once and the notice would not
  // stay.
  main()._serverRemainedCycle = -1;
  arrive(P_GC_DIRECT_OBSERVE_DATA_INFO::ID);
  pass(5);
  EXPECT_TRUE(shown("COMMON_RECONNECTED"));
  // The 5 seconds that have passed and these 30 go beyond the longest wait.
  main().ElapsedTimeSinceGameStart += 30;
  pass(3);
  EXPECT_FALSE(shown("COMMON_RECONNECTED"));

  arrive(P_GC_DIRECT_OBSERVE_DATA_INFO::ID);
  pass(1);
  // The exit message ends the wait for a turn by itself, and its own handler then clears the room
  // and goes to the lobby.
  send("EXIT_TEAM_TAG_OBSERVE");
  EXPECT_TRUE(passUntil([] { return global().Users.empty(); }, 3));
  EXPECT_EQ(global()._nextScene, GameGlobal::SCENE::SCENE_LOBBY);
}

// The snapshot does not say whom a buff is meant for, so restoredBuffs() takes that from the buff
// of the same type known on the block, before clearBoard() removes it. Block 5 had none, so the
// same record must not get target 1 there.
TEST_F(Snapshots, AGivenBuffKeepsWhomItIsMeantFor) {
  open(
      "room seats=3\nGIVE_TURN toId=1 remainedCycle=12\n"
      "ADD_BUFF_TO_BLOCK playerID=2 blockID=4 buffType=23 buffValue=5 triggerPlayerID=2 turnCount=3 "
      "causeType=-1 targetPlayerID=1");
  ASSERT_EQ(block(4).GetBuffControl().GetBuffByType(23)->targetPlayerId, 1);
  told.regionBuffs = {{4, 23, 5, 2, 3, false, 0, -1}, {5, 23, 5, 2, 3, false, 0, -1}};
  restore();
  EXPECT_EQ(block(4).GetBuffControl().GetBuffByType(23)->targetPlayerId, 1);
  EXPECT_NE(block(5).GetBuffControl().GetBuffByType(23)->targetPlayerId, 1);
}

}  // namespace
