/*
 * Sends card messages to a running match and compares the hand in the data, the hand on the screen
 * and what is left on the table. The long test plays a chain of steps for the owner, another
 * player, a watcher and a match without views. The shorter ones cover taps during an exchange, the
 * chosen card back, a card shown in passing and the announcement of draws.
 */
#include "match/cards/card_director.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "match/cards/test_hand.h"
#include "match/popups/block_info.h"
#include "text/format.h"

namespace {

using CardDirector = HandOfCards;

struct Step {
  const char* message;
  int32_t count;
  std::vector<int32_t> hand;
  const char* shows;  // at some moment, to everybody
};
// Each step starts from the hand that the one before has left, so their order matters. A place of
// -1 is skipped: in the first step places 0 and 2 go and card 9 stays. In the exchange, slots
// 2,-1,0 pair with deckSkill by index: place 2 gets card 15, place 0 gets card 30, and {9, 1, 2}
// becomes {30, 1, 15}.
const std::vector<Step> steps{
    {"RETURN_SKILLCARD playerID=1 skillIdx=0,-1,2", 1, {9}, "carddeck"},
    {"RETURN_SKILLCARD playerID=1", 1, {9}, "Skill_bottom"},
    {"TAKE_SKILLCARD playerID=1 skillID=1 useSkillWhenDraw=true", 2, {9, 1}, "INGAME_POPUP_SKILLCARD_BLACK"},
    {"TAKE_SKILLCARD playerID=1 skillID=2 isInfinitySkill=true", 3, {9, 1, 2}, "INFINITY_DRAW_CARD"},
    {"ONLY_DRAW_SKILLCARD playerID=1 addedSkillId=6", 3, {9, 1, 2}, "INGAME_POPUP_SKILLCARD_BLACK"},
    {"CHANGE_SKILLCARD playerID=1 handSkillSlot=2,-1,0 deckSkill[0].skillID=15 deckSkill[2].skillID=30",
     3,
     {30, 1, 15},
     "card_2"},
    {"ADDED_SKILLCARD_TO_DECK playerID=1 skillID=20", 3, {30, 1, 15}, "COMMON_SKILLCARD"},
    {"ADDED_SKILLCARD_LIST_TO_DECK targetPlayerId=1 addedSkillIds=20,21,22", 3, {30, 1, 15}, "carddeck"},
    {"REMOVE_SKILLCARD playerID=1 skillIdx=1", 2, {30, 15}, "Skill_bottom"}};

struct CardMessages : HandOfCards, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Seen, CardMessages, testing::Values("me=1", "me=3", "me=watcher", "me=1 views=0"));

TEST_P(CardMessages, ChangeTheHandAndLeaveTheTableClear) {
  sitDown(std::string("room seats=4 ") + GetParam());
  const bool isMine = main().IsLocalPlayer(1), isSeen = SkillCardHud::of(main()).alive();
  for (int number = 0; const Step& step : steps) {
    SCOPED_TRACE(step.message);
    send(step.message);
    if (isSeen) {
      // Looked for while the motion runs, because it may be gone once everything has settled.
      EXPECT_TRUE(passUntil([&] { return shown(step.shows).alive(); }, 5));
      pass(1);
      picture(std::string(GetParam()).substr(3) + "_" + std::to_string(number++));
    }
    settle();
    pass(0.3);
    EXPECT_EQ(player(1).SkillCount(), step.count);
    // Only the owner's client knows the cards; the others know just their number.
    EXPECT_EQ(held(), isMine ? step.hand : std::vector<int32_t>());
    if (!isSeen) continue;
    EXPECT_EQ(seen(), held());
    EXPECT_FALSE(shown("carddeck") || shown("skill_shuffle", "skill_shuffle"));
    if (isMine) EXPECT_FALSE(shown("img_skillcard_back"));
  }
  // Place 1 holds card 15 by now: it came with the exchange and moved up when card 1 was removed.
  if (isMine) EXPECT_EQ(handOf(main(), 1).cards[1]->enchantAbilityId, 1);  // it is the player's own copy
}

TEST_F(CardDirector, BlocksAreNotReadDuringAnExchange) {
  sitDown();
  const BlockInfo& block = *main().object().get<BlockInfo>();
  send("CHANGE_SKILLCARD playerID=1 handSkillSlot=2,-1,-1 deckSkill[0].skillID=15");
  pass(0.5);
  // This tap falls into the exchange. The same tap after settle() opens the popup, which proves
  // that the block has something to show and that the input is free again.
  tapBlock(4);
  pass(0.5);
  EXPECT_FALSE(block.IsShowBlockInfoPopup());
  settle();
  tapBlock(4);
  pass(0.5);
  EXPECT_TRUE(block.IsShowBlockInfoPopup());
}

TEST_F(CardDirector, CardsHaveTheBackThatTheirOwnerHasChosen) {
  sitDown("room seats=4", "decoEquipInfo.ids=0,0,0,0,0,0,7");
  EXPECT_EQ(card(0).object().findDeep("img_skillcard_back")->get<widget::Sprite>()->name(),
            "ingame_frame_bg_SkillCardDeck_002");
}

TEST_F(CardDirector, TheTableShowsACardInPassing) {
  sitDown();
  CardTable& table = *main().object().get<CardTable>();
  const auto small = table.start(table.ShowSmallSkillCard(SkillCard::Create(24), "decrease_goods_count"));
  pass(1);
  EXPECT_TRUE(shown("INGAME_POPUP_GOODS_INVALIDATE"));
  picture("small_card");
  // Together with the second before, this is just over the 3 seconds for which the card is shown.
  pass(2.1);
  EXPECT_TRUE(small.done() && !shown("INGAME_POPUP_GOODS_INVALIDATE"));
}

TEST_F(CardDirector, OnlyOwnDrawsOfAnEventOrOfTheMapAreAnnouncedAndTheEventsAreFramed) {
  const_cast<DataManager&>(tables())._mapAbilityInfoMap.afterReading([](auto& rows) {
    rows.emplace_back().conditionType = 22;
    rows.back().scriptList = parseScripts("draw(x,6,7)");
  });
  begin("room seats=4\nmap skillRandomDrawID=1");
  // Card 15 belongs to an event, card 7 to the map's draw above, card 5 to neither. The last case
  // is card 15 again, but drawn by another player.
  for (const auto [playerID, skillID, isAnnounced] :
       {std::tuple(1, 15, true), {1, 7, true}, {1, 5, false}, {2, 15, false}}) {
    send(text::format("TAKE_SKILLCARD playerID={0} skillID={1}", playerID, skillID));
    pass(1.6);
    EXPECT_EQ(shown("INGAME_POPUP_SKILLCARD_DRAW_TOAST").alive(), isAnnounced) << playerID << ' ' << skillID;
    if (playerID == 1 && skillID == 15) picture("event_draw");
    settle();
  }
  EXPECT_TRUE(card(0).object().findDeep("event_frame")->active());
  EXPECT_FALSE(card(1).object().findDeep("event_frame")->active());
  touch(0);
  picture("event_frame");
}

}  // namespace
