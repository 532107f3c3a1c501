/*
 * Plays the arena through its screens against the test's own servers: taps go in, and the tests
 * look at texts, popups and scenes on one side and at the servers' state on the other. Arena
 * covers the loadout by itself, and ArenaSeason adds a season whose state a test can move on. Time
 * passes only as a test lets it, with pass or waitUntil, so most steps are followed by a short
 * wait before the next tap. A server's behaviour is bent with refuse, delay or replace, and
 * restore ends a refusal.
 */
#include "net/messages/arena.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "core/time_manager.h"
#include "items/loadouts/loadout_editor.h"
#include "items/owned/inventory.h"
#include "modes/arena/arena_loadout.h"
#include "net/messages/matching.h"
#include "rules/tournament_rules.h"
#include "servers/arena.h"
#include "servers/match/hosted_match.h"
#include "servers/match/rooms.h"
#include "servers/national_war.h"
#include "servers/stamps.h"
#include "servers/tournament.h"
#include "testing/match_end.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using Kind = TournamentItem;

struct Arena : Playing {
  // This is the loadout as the servers hold it, so it changes only once a save has been accepted.
  // The client keeps its own copy in UserMatchUpEquipInfo.
  const arena::Loadout& saved() { return player().state<servers::ArenaLoadout>().info; }
  void openLoadout() {
    open(PopupType::MATCHUP_ARENA_EQUIP);
    pass(0.5);
  }
  // The popup has to be open, as its root is used at once.
  static ShownLoadout draft() {  // in the open popup, and not yet saved
    return PopupManager::GetPopupRoot(PopupType::MATCHUP_ARENA_EQUIP)->object().get<LoadoutEditor>()->shown();
  }
};

TEST_F(Arena, ALoadoutIsFilledFromBothListsAndCompletedBeforeItIsSaved) {
  // Places count from 0 here and from 1 on the screen: index 4 is the PI_GOODS_05 that is tapped
  // below.
  global().ownRecords().EquipInfo.goodsList.goodsList[4].seq = 0;  // opened
  openLoadout();
  picture("arena_empty");
  tap("character/off");
  pass(0.4);
  picture("arena_characters");
  tap("list_right/info_name");
  tap("btn_equip");
  pass(0.4);
  EXPECT_FALSE(sees("character/off"));
  // A lent item is told by its id and an item of the player's by its seq, which is why the card
  // below is checked by seq.
  EXPECT_GT(draft().character.id, 0) << "it is lent";
  tap("PI_GOODS_05/ITEM_GOODS_SMALL");
  pass(0.4);
  tap("list_right/info_name");
  tap("btn_equip");
  EXPECT_TRUE(shows(text::of("goods_slot_noti_02")));
  back();
  pass(0.4);
  tap("SkillSlot_02/SKILLCARD_SMALL_LIST");
  pass(0.4);
  tap("btn_tab_2");
  pass(0.3);
  picture("arena_own_cards");
  tap("list_left/info_name");
  tap("btn_equip");
  pass(0.4);
  EXPECT_GT(draft().cards[1].seq, 0) << "it is the player's own";
  tap("btn_ok");
  picture("arena_question");
  // The loadout still has gaps, so btn_ok asks first; until the question is answered the servers
  // must have nothing.
  EXPECT_FALSE(saved().IsValid());
  tap("OK");
  pass(0.5);
  picture("arena_saved");
  EXPECT_TRUE(saved().IsValid());
  // A save has to reach the client's copy too, since the arena's start button reads that one.
  EXPECT_TRUE(InterleagueManager::instance().UserMatchUpEquipInfo->IsValid());
  EXPECT_TRUE(shows(text::of("save_skill_preset_alert_desc")));

  back();
  openLoadout();
  EXPECT_FALSE(sees("character/off")) << "it is there again";
  // A reset empties the draft, and btn_auto then fills it again, so the card tapped below sits in
  // a full loadout.
  tap("btn_reset");
  pass(0.3);
  EXPECT_TRUE(sees("character/off"));
  tap("btn_auto");
  pass(0.3);
  picture("arena_best");
  tap("SkillSlot_01/SKILLCARD_SMALL_LIST");
  pass(0.4);
  tap("btn_equip");
  EXPECT_TRUE(shows(text::of("ERROR_EQUIP_ITEM"))) << "the card is there already";
}

TEST_F(Arena, ARefusalKeepsTheLoadoutAndTellsWhy) {
  openLoadout();
  tap("btn_auto");
  pass(0.3);
  servers().refuse<P_CG_MATCHUP_ARENA_EQUIP>(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA_EQUIP);
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(shows(text::of("ERROR_MATCHUP_ARENA_EQUIP")));
  EXPECT_FALSE(saved().IsValid());
  // The refused draft is still in the popup, so the second tap on btn_ok can send it without
  // choosing anything again.
  EXPECT_FALSE(sees("character/off"));
  servers().restore();
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(saved().IsValid());
  EXPECT_TRUE(shows(text::of("save_skill_preset_alert_desc")));
}

// A loadout is saved first, so that there is something to come back. After the refusal nothing is
// tapped: the popup has to ask again by itself, and btn_ok stays hidden until the answer is there.
TEST_F(Arena, ALoadoutThatIsRefusedAtFirstIsAskedForAgain) {
  openLoadout();
  tap("btn_auto");
  tap("btn_ok");
  pass(0.5);
  back();
  servers().refuse<P_CG_MATCHUP_ARENA_EQUIP_INFO>(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA_EQUIP);
  openLoadout();
  picture("arena_awaited");
  EXPECT_TRUE(shows("Loading..."));
  EXPECT_FALSE(sees("btn_ok"));
  servers().restore();
  waitUntil([this] { return sees("btn_ok"); });
  EXPECT_FALSE(sees("character/off"));
}

TEST_F(Arena, ALostConnectionWhileItLoadsLocksNothing) {
  // The answer never comes, so the connection is lost while the popup is still waiting for it. The
  // player must end in the lobby with no popup left over.
  servers().delay<P_CG_MATCHUP_ARENA_EQUIP_INFO>(servers::Servers::forever);
  open(PopupType::MATCHUP_ARENA_EQUIP);
  servers().cut();
  servers().restore();
  tap("OK");
  pass(1);
  waitUntil([this] { return scene() == SCENE_LOBBY && popups() == 0; });
}

TEST_F(Arena, TheBestLoadoutIsWholeAndHasNoTwoCardsOfAType) {
  const arena::Loadout best = arena::bestLoadout();
  EXPECT_TRUE(best.IsValid());
  std::set<int32_t> types;
  for (const LoadoutItem& card : arena::shown(best).cards) types.insert(card.card()->skillCardInfo()->type);
  // A set drops what is there twice, so nine entries mean nine different types.
  EXPECT_EQ(types.size(), 9u);
  EXPECT_FALSE(arena::hasLooseGoods(best));
}

TEST_F(Arena, AnOwnCharacterGoesFirstOnceItIsAsGoodAsTheLentOne) {
  const arena::Loadout best = arena::bestLoadout();
  ASSERT_GT(best.characterID, 0) << "the best character is lent";
  const LoadoutItem lent{ITEM_TYPE_CHARACTER, 0, best.characterID};
  // A copy of the lent character with a seq of its own, so the two differ only in what the test
  // changes.
  USER_ITEM_CHARACTER own = lent.character()->userItemCharacter;
  own.seq = 987654;
  const int64_t full = own.exp;  // at first it lacks one level
  // One point below the least experience of the highest level. The lent one must win here; with
  // its full experience the own one is equal, and an equal own one goes first.
  own.exp = Character::LevelToExpMin(own.iteminfo_char_ID, own.grade, Character::MaxLevel(own.grade)) - 1;
  inventory().AddCharacter(own, false);
  EXPECT_NE(arena::bestLoadout().characterSeq, own.seq);
  own.exp = full;
  inventory().UpdateUserItemCharacter(own);
  EXPECT_EQ(arena::bestLoadout().characterSeq, own.seq);
  // The character is as good as before, but one that is locked by an expedition must not be
  // chosen.
  own.expeditionLock = true;
  inventory().UpdateUserItemCharacter(own);
  EXPECT_NE(arena::bestLoadout().characterSeq, own.seq);
}

TEST_F(Arena, EquipmentThatWaitsForItsMainPieceIsPartOfTheLoadout) {
  const int32_t hat = 9;
  arena::Loadout loadout;
  // Place 5 is filled while place 0, its main place, stays empty. shown leaves the piece out, but
  // the loadout still holds it, so put has to refuse the same piece for place 0.
  loadout.goodsID[5] = hat;
  EXPECT_TRUE(arena::hasLooseGoods(loadout));
  EXPECT_FALSE(arena::shown(loadout).goods[5].isThere());
  EXPECT_TRUE(arena::put(loadout, {Kind::Goods, 0}, {ITEM_TYPE_GOODS, 0, hat})) << "it would be there twice";
}

// --- a season

struct ArenaSeason : Arena {
  // The game must not start before begin has set the season's mode and state, so it doesn't start
  // on its own.
  ArenaSeason() { startsByItself = false; }
  servers::NationalWar& season() { return servers().state<servers::NationalWar>(); }
  void begin(int32_t state) {
    season().mode = war_mode::MATCHUP_ARENA;
    season().enter(state);
    start();
    // Popups that open at the start are closed one by one, so that a test begins with a count of
    // 0.
    while (popups() > 0) {
      back();
      pass(1);
    }
  }
};

TEST_F(ArenaSeason, IsPlayedWithItsOwnLoadoutAndItsMatchesCount) {
  begin(war_state::start);
  pass(1);
  picture("arena_from_lobby");
  tap("matchup_arena/Root");
  waitUntil([this] { return scene() == SCENE_MATCHUP_ARENA; });
  pass(1);
  picture("arena_lobby");
  tap("btn_tab_4");
  pass(0.3);
  tap("info_name");
  pass(0.5);
  picture("arena_item");
  back();
  pass(0.5);
  tap("btn_preset");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  pass(0.5);
  back();
  pass(0.5);
  tap("btn_gamestart");
  pass(0.7);
  picture("arena_setting");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  picture("arena_match");
  EXPECT_EQ(global().RoomInfo.playType, Define::PLAY_TYPE::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL);
  // The die in the match is compared with the saved arena loadout, which shows that the match is
  // played with that one.
  const int32_t chosen = arena::shown(saved()).dice.dice().value().iteminfo_dice_ID;
  EXPECT_EQ(servers::HostedMatch::of(player())->seats()[0].diceId, chosen);
  // The wins of the player's group are read before the match ends, so that the check afterwards
  // doesn't depend on how many there were.
  const int32_t before = season().wins[season().fighter(player()).group];
  endMatch(*this, true);
  picture("arena_match_won");
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
  EXPECT_EQ(season().wins[season().fighter(player()).group], before + 1);
  // A win leads to the lobby, so the test goes back by itself; the loss further down returns to
  // the arena without help.
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  picture("arena_after_win");
  EXPECT_EQ(textOf("my_ranking/lb_score"), "Wins: 1");

  tap("btn_gamestart");
  pass(0.7);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(3);
  endMatch(*this, false);
  picture("arena_match_lost");
  back();
  waitUntil([this] { return scene() == SCENE_MATCHUP_ARENA; }, 40);
  pass(1);
  picture("arena_after_loss");
  EXPECT_EQ(season().fighter(player()).lose, 1);
  tap("btn_giveup");
  EXPECT_TRUE(shows(text::of("matchup_giveup_popup"))) << "who has lost may give up";
}

TEST_F(ArenaSeason, AutomaticMatchesGoOnAfterTheFirstLoss) {
  servers::makeMember(player());
  begin(war_state::start);
  openLoadout();
  tap("btn_auto");
  tap("btn_ok");
  pass(0.5);
  back();
  go(SCENE_CHANNEL);
  tap("btn_06");
  pass(0.7);
  global().SetAutoMatch(true);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  pass(5);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  // Waiting for the channel first matters: the scene is still the game when the player gives up,
  // so the second wait alone would be met at once by the old match.
  waitUntil([this] { return scene() == SCENE_CHANNEL; }, 60);
  waitUntil([this] { return scene() == SCENE_GAME; }, 40);
  EXPECT_EQ(global().RoomInfo.playType, Define::PLAY_TYPE::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL);
  EXPECT_EQ(season().fighter(player()).lose, 1);
}

TEST_F(ArenaSeason, ShowsItsRulesAndRewardsAndLetsThePlayerGiveUp) {
  begin(war_state::start);
  season().fighter(player()).win = 2;
  // One loss is what makes giving up possible; without it the tap on btn_giveup would be refused
  // silently.
  season().fighter(player()).lose = 1;
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  picture("arena_with_wins");
  tap("btn_rule");
  picture("arena_rules");
  EXPECT_TRUE(shows("@arena_rules_title"));
  back();
  pass(0.5);
  tap("btn_reward");
  picture("arena_rewards");
  tap("tab_wincount");
  picture("arena_win_rewards");
  // 20 is the highest number of wins in the list, so its row has the text for that many or more.
  EXPECT_TRUE(shows(text::of("war_win_count_over", 20)));
  EXPECT_TRUE(shows("80,000")) << "gold for so many wins";
  back();
  pass(0.5);
  tap("btn_giveup");
  picture("arena_give_up");
  tap("OK");
  pass(1);
  EXPECT_EQ(season().fighter(player()).giveup, 1);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  picture("arena_given_up");
  // Giving up leaves the button undimmed, and the tap is what tells why it doesn't open.
  EXPECT_FALSE(sees("btn_gamestart/bg/dim")) << "the season goes on for the others";
  tap("btn_gamestart");
  EXPECT_TRUE(shows(text::of("matchup_giveup_toast")));
}

TEST_F(ArenaSeason, MatchesThatFollowEachOtherGoOnAfterABrokenSearch) {
  player().state<servers::ArenaLoadout>().info = arena::bestLoadout();
  begin(war_state::start);
  servers().replace([](servers::Player& who, const P_CG_AUTO_MATCH&) {
    P_GC_MATCHING_NOTICE broken;
    broken.cause = Define::MatchingNoticeCause::MNC_MATCHING_BREAKED;
    // The notice is copied into the callback because the handler has returned long before it is
    // sent; the player outlives both and is taken by reference.
    who.servers.clock.after(4, [&who, broken] { who.send(broken); });
  });
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_gamestart");
  pass(0.7);
  global().SetAutoMatch(true);
  tap("btn_start");
  // The first request comes from the tap, so a second one shows that the client has searched again
  // after the broken notice.
  waitUntil([this] { return servers().heard<P_CG_AUTO_MATCH>().size() > 1; }, 20);
  EXPECT_TRUE(global().IsAutoMatch());
}

TEST_F(ArenaSeason, FollowsTheSeason) {
  begin(war_state::ready);
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  picture("arena_ready");
  tap("btn_gamestart");
  pass(0.3);
  // In ready a start is refused without a word, while the preset opens.
  EXPECT_EQ(popups(), 0);
  tap("btn_preset");
  pass(0.5);
  EXPECT_EQ(popups(), 1);
  back();
  pass(0.5);
  EXPECT_TRUE(sees("btn_gamestart/bg/dim"));
  season().enter(war_state::start);
  pass(1);
  // Nothing was tapped: the notice of the new state alone has to remove the dim.
  EXPECT_FALSE(sees("btn_gamestart/bg/dim"));
  tap("btn_gamestart");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
  tap("OK");
  pass(0.5);
  back();
  pass(0.5);
  season().enter(war_state::final);
  pass(1);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

TEST_F(ArenaSeason, EndsWithItsSearches) {
  begin(war_state::start);
  player().state<servers::ArenaLoadout>().info = arena::bestLoadout();
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_gamestart");
  tap("btn_start");
  // Without a search under way the end of the season would have nothing to stop, and the test
  // would prove nothing.
  ASSERT_TRUE(servers::isSearching(player()));
  global().SetAutoMatch(true);
  season().enter(war_state::final);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  // Long enough for a late match to show itself, with automatic matches still switched on.
  pass(10);
  EXPECT_EQ(scene(), SCENE_LOBBY) << "no match begins there";
}

TEST_F(ArenaSeason, IsNamedByItsButtonInTheLobby) {
  begin(war_state::ready);
  pass(1);
  picture("arena_button_ready");
  EXPECT_TRUE(shows("@arena_lobby_prepare"));
  auto& own = season().fighter(player());
  own.win = 3;
  own.lose = 1;
  season().enter(war_state::start);
  pass(2);
  picture("arena_button_lost_once");
  EXPECT_TRUE(shows("3 wins so far")) << "one plays on after a loss";
}

TEST_F(ArenaSeason, TellsOnceWhatItHasPaid) {
  begin(war_state::start);
  season().fighter(player()).win = 12;
  season().fighter(player()).lose = 1;
  season().enter(war_state::open);
  waitUntil([this] { return popups() == 1; });
  pass(0.5);
  picture("arena_result");
  EXPECT_EQ(textOf("reward_myteam/lb_wins"), "Wins: 12");
  // The amount belongs to the 12 wins set above.
  EXPECT_EQ(textOf("reward_myteam/items/reward0/lb_count"), "40,000");
  back();
  pass(0.5);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  // The result was closed in the lobby and must not come up again in the arena.
  EXPECT_EQ(popups(), 0);
}

TEST_F(ArenaSeason, TellsItsResultAlsoToWhoIsThere) {
  begin(war_state::start);
  season().fighter(player()).win = 12;
  // The player is already in the arena when the season ends, so the result has to open there and
  // not only on the way through the lobby.
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  season().enter(war_state::open);
  waitUntil([this] { return popups() == 1; });
  pass(0.5);
  picture("arena_result_there");
  EXPECT_EQ(textOf("reward_myteam/lb_wins"), "Wins: 12");
}

TEST_F(ArenaSeason, AsksForALoadoutBeforeItWarnsOfATournament) {
  begin(war_state::start);
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  cup.moveOn(300);
  pass(1);
  // Makes sure that both messages would be due; only then does it mean something that the one
  // about the loadout comes first.
  ASSERT_TRUE(util::isOwnMatchNear());
  go(SCENE_CHANNEL);
  tap("btn_06");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
}

TEST_F(ArenaSeason, LetsACallToAMatchBeAnsweredWhileItsServiceHangs) {
  begin(war_state::start);
  auto& cup = servers().state<servers::Cup>();
  cup.apply(player());
  // These three requests are never answered, so the room's data stays incomplete while the call to
  // the match arrives.
  for (const char* part : {"get_war_info", "get_war_record", "get_war_play_count"})
    servers().delay(std::string("/middleware/war/") + part, servers::Servers::forever);
  go(SCENE_MATCHUP_ARENA);
  // The difference leads to 5 after the stage begins: with a beginning at 1000 and the clock at
  // 400, it moves on by 605.
  cup.moveOn(cup.info.timestampForStageBegin[3] + 5 - servers().clock.now());
  waitFor("@Tournament_73");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_TOURNAMENT_ROOM; });
  tap("Match_Start_Button");
  waitUntil([this] { return scene() == SCENE_GAME; });
}

TEST_F(ArenaSeason, ARefusalIsToldAndThePlayerGoesOn) {
  begin(war_state::start);
  // A loss lets the request get past the client's own check, so that it is the servers that refuse
  // it.
  season().fighter(player()).lose = 1;
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  servers().refuse<P_CG_MATCHUP_ARENA_GIVEUP>(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA);
  tap("btn_giveup");
  tap("OK");
  EXPECT_TRUE(shows(text::of("ERROR_MATCHUP_ARENA")));
  servers().restore();
  tap("btn_preset");
  pass(0.5);
  tap("btn_auto");
  tap("btn_ok");
  pass(0.5);
  back();
  pass(0.5);
  servers().refuse<P_CG_AUTO_MATCH>(PACKET_ERROR_CODE::ERROR_AUTO_MATCH);
  tap("btn_gamestart");
  pass(0.7);
  tap("btn_start");
  EXPECT_TRUE(shows(text::of("ERROR_AUTO_MATCH")));
  pass(3);
  // Neither refusal may lead out of the arena: the scene is left only on the answer that accepts
  // the giving up.
  EXPECT_EQ(scene(), SCENE_MATCHUP_ARENA);
}

TEST_F(ArenaSeason, ALoadoutCantBeSavedOnceTheMatchesAreOver) {
  begin(war_state::start);
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_preset");
  pass(0.5);
  tap("btn_auto");
  // The matches end while the preset is open with an unsaved draft; the popup has to close by
  // itself and say why.
  season().enter(war_state::wait);
  pass(2);
  picture("arena_over");
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(shows(text::of("arena_over")));
}

TEST_F(ArenaSeason, ASoldCardIsToldOnBothWaysIntoAMatch) {
  begin(war_state::start);
  // A reference into the servers' state: what is written through it changes the loadout that they
  // hold and not the client's copy.
  arena::Loadout& loadout = player().state<servers::ArenaLoadout>().info;
  loadout = arena::bestLoadout();
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  go(SCENE_CHANNEL);
  tap("btn_06");
  EXPECT_TRUE(canTap("btn_start")) << "nothing is missing yet";
  back();
  loadout.skillcardID[3] = 0;
  // With id 0 the card counts as the player's own, and nothing in the inventory has this seq, as
  // after a sale.
  loadout.skillcardSeq[3] = 987654;
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_gamestart");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
  tap("OK");
  pass(0.5);
  back();
  pass(0.5);
  go(SCENE_CHANNEL);
  tap("btn_06");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
  tap("OK");
  waitUntil([this] { return scene() == SCENE_MATCHUP_ARENA; });
}

TEST_F(ArenaSeason, WhoHasSoldAPieceOfTheLoadoutSavesItAnewAndPlays) {
  begin(war_state::start);
  arena::Loadout& loadout = player().state<servers::ArenaLoadout>().info;
  loadout = arena::bestLoadout();
  loadout.goodsID[2] = 0;
  loadout.goodsSeq[2] = 987654;
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_gamestart");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
  tap("OK");
  pass(0.5);
  picture("arena_sold_piece");
  // No OK is tapped after it, unlike in the test below, where a card is missing: this gap in the
  // equipment is saved without a question.
  tap("btn_ok");
  pass(0.5);
  back();
  pass(0.5);
  tap("btn_gamestart");
  pass(0.7);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

// Another season may lend other items.
TEST_F(ArenaSeason, WhatIsLentNoLongerIsChosenAnew) {
  begin(war_state::start);
  arena::Loadout& loadout = player().state<servers::ArenaLoadout>().info;
  loadout = arena::bestLoadout();
  constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD;
  const std::vector<LoadoutItem> lent = arena::lentItems(kind);
  // The search begins at id 1 and stops at the first card that is there but not lent. If 1 to 3
  // are lent and 4 is the next that exists, it ends at 4.
  LoadoutItem card{kind, 0, 1};
  while (!card.isThere() || std::ranges::count(lent, card) > 0) ++card.id;
  // Seq 0 makes the card a lent one, which the arena's table must then confirm.
  loadout.skillcardSeq[3] = 0;
  loadout.skillcardID[3] = card.id;
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_gamestart");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
  tap("OK");
  pass(0.5);
  picture("arena_lent_no_longer");
  tap("btn_ok");
  tap("OK");
  pass(0.5);
  back();
  pass(0.5);
  tap("btn_gamestart");
  pass(0.7);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

TEST_F(ArenaSeason, APieceWhoseTimeHasRunOutIsChosenAnew) {
  begin(war_state::start);
  arena::Loadout& loadout = player().state<servers::ArenaLoadout>().info;
  loadout = arena::bestLoadout();
  // at(0) throws if the player owns no equipment that the arena takes, so the test can't pass
  // without a piece.
  const int64_t piece = arena::ownItems(ITEM_TYPE_GOODS).at(0).seq;
  loadout.goodsID[0] = 0;
  loadout.goodsSeq[0] = piece;
  // The piece works for 20 more seconds: the first tap on the start comes before that and opens
  // the setting, the second comes after pass(20) and asks for a new loadout.
  inventory().GetGoods(piece)->_userItemGoods.limittime = now() + 20;
  go(SCENE_MATCHUP_ARENA);
  pass(1);
  tap("btn_gamestart");
  EXPECT_TRUE(canTap("btn_start")) << "it still works";
  back();
  pass(20);
  tap("btn_gamestart");
  EXPECT_TRUE(shows(text::of("do_not_apply_matchup_preset")));
  tap("OK");
  pass(0.5);
  picture("arena_piece_has_run_out");
  tap("btn_ok");
  pass(0.5);
  back();
  pass(0.5);
  // loadout refers to the servers' state, so this reads what the save has put there.
  EXPECT_NE(loadout.goodsSeq[0], piece);
  tap("btn_gamestart");
  pass(0.7);
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
}

}  // namespace
