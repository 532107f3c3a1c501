#include "data/records/define.h"
#include "data/records/effect_types.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/test_rows.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_board.h"
#include "net/messages/match_money.h"
#include "servers/guild_raid.h"
#include "servers/match/test_hosting.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace servers {
namespace {

constexpr int32_t start = 0, city = 4, resort = 3, tax = 18;
constexpr size_t mainSlots = Define::MAX_EQUIP_GOODS_HALF;

// Both wear all pieces whose text makes one promise. Each works whenever it is switched on, by half.
struct Promises : Hosting {
  Promises() { StringManager::Instance().LoadData("en", true); }

  std::vector<size_t> wearAllThatSay(std::string_view promise) {
    std::vector<size_t> slots;
    std::set<int32_t> types;  // of the editions of a piece one is enough
    for (Player* player : {&ann.account, &bob.account}) player->equip.goodsList = {};
    const auto isSaidIn = [&](const data::Text<32>& desc) {
      return text::of(desc.view()).find(promise) != std::string::npos;
    };
    for (const ITEM_GOODS& row : tables()._itemGoodsMap) {
      const ITEM_GOODS_SUB* second = tables()._itemGoodsSubMap.find(row.itemInfoID);
      if (row.equipFlag != 1 || !(isSaidIn(row.desc) || (second && isSaidIn(second->desc))) ||
          !types.insert(row.type).second)
        continue;
      auto& bent = edit(row);
      bent.rate.fill("100,50");
      bent.activeCount = -1;
      if (second) edit(*second).rate.fill("100,50");
      for (Player* player : {&ann.account, &bob.account})
        player->equip.goodsList.goodsList.at(slots.size()) = {.seq = -1, .iteminfo_ID = row.itemInfoID};
      slots.push_back(slots.size());
    }
    return slots;
  }
  ITEM_GOODS& bentRow(size_t slot) {
    const int32_t id = ann.account.equip.goodsList.goodsList.at(slot).iteminfo_ID;
    return edit(*tables()._itemGoodsMap.find(id));
  }

  void switchOn(std::optional<size_t> slot) {
    for (const auto* one : {&ann, &bob}) {
      USER_PLAY_INFO& info = infoOf(*one);
      info._curGoodsActiveCount._curGoodsActiveCount.fill(0);
      info._curGoodsSlots = USER_PLAY_INFO()._curGoodsSlots;
      if (!slot) continue;
      info._curGoodsActiveCount._curGoodsActiveCount[*slot] = -1;
      std::swap(info._curGoodsSlots[*slot % mainSlots], info._curGoodsSlots[*slot]);  // as a reserve steps in
    }
  }
  USER_PLAY_INFO& infoOf(const Person& one) { return match->infoOf(one.account.id); }
  void own(const Person& owner, int32_t block) {
    const_cast<Block&>(match->Board()[block]).SetOwner(owner.account.id);
    const_cast<Block&>(match->Board()[block]).SetGrade(1);
  }
  void endTurn() {
    if (match->waiting() == Waiting::loan) match->LoanResultProcess(true);
    match->skipTurn();
    both(P_CG_FINISH_TURN());
  }
  // What the mover has afterwards, less what they had before.
  int64_t walkTo(int32_t block) {
    Person& one = mover();
    const int32_t count = static_cast<int32_t>(match->Board().size());
    infoOf(one)._currentBlockId = (block + count - 3) % count;
    match->diceNum1 = 1;
    match->diceNum2 = 2;
    const int64_t before = infoOf(one)._playMoney;
    one.say(P_CG_THROW_DICE());
    return infoOf(one)._playMoney - before;
  }
  int64_t tollAt(int32_t block, bool isMonopoly = false) {
    own(other(), block);
    BUFF_INFO buff;
    buff.buffType = BUFF_TYPE::BFT_COLOR_MONOPOLY;
    buff.value = 2;
    buff.isImmortal = true;
    if (isMonopoly) const_cast<Block&>(match->Board()[block]).AddBuff(buff);
    return walkTo(block);
  }
};

struct Promise {
  const char* text;
  double factor;  // of what happens without the piece
  int64_t (*sum)(Promises&);
};

struct EachPiece : Promises, testing::WithParamInterface<Promise> {};

TEST_P(EachPiece, DoesWhatItsTextPromises) {
  const std::vector<size_t> slots = wearAllThatSay(GetParam().text);
  ASSERT_FALSE(slots.empty());
  begin();
  const auto sumWith = [&](std::optional<size_t> slot) {
    for (const auto* one : {&ann, &bob}) infoOf(*one)._playMoney = 100'000'000;
    switchOn(slot);
    const int64_t sum = GetParam().sum(*this);
    endTurn();
    return static_cast<double>(sum);
  };
  const double plain = sumWith({});
  ASSERT_NE(plain, 0);
  for (const size_t slot : slots) EXPECT_NEAR(sumWith(slot), plain * GetParam().factor, 1) << slot;
}

INSTANTIATE_TEST_SUITE_P(
    Equipment, EachPiece,
    testing::Values(Promise{"a toll is", 0.5, [](Promises& at) { return at.tollAt(city); }},
                    Promise{"toll in your city", 1.5, [](Promises& at) { return at.tollAt(city); }},
                    Promise{"toll in your resort", 1.5, [](Promises& at) { return at.tollAt(resort); }},
                    Promise{"a colour that is all yours", 1.5,
                            [](Promises& at) { return at.tollAt(city, true); }},
                    Promise{"less tax", 0.5,
                            [](Promises& at) {
                              at.own(at.mover(), city);
                              return at.walkTo(tax);
                            }},
                    Promise{"leaving prison", 0.5,
                            [](Promises& at) {
                              at.infoOf(at.other())._prisonRemainedCount = 2;
                              at.other().got<P_GC_SELECT_PRISON_BREAK_WAY>();
                              at.endTurn();
                              const int64_t bail = at.match->PrisonBreakCharge();
                              at.match->PrisonBreakResultProcess(true);
                              return bail;
                            }},
                    Promise{"bank lends", 1.5, [](Promises& at) {
                              at.infoOf(at.mover())._playMoney = 1;
                              at.infoOf(at.mover())._loanCount = 0;
                              at.tollAt(city);
                              const auto offers = at.mover().got<P_GC_LOAN>();
                              return offers.empty() ? int64_t{0} : offers.back().amount;
                            }}));

TEST_F(Promises, AReserveStepsInOnceItsPieceIsUsedUp) {
  wearAllThatSay("a toll is");
  bentRow(0).activeCount = 1;
  for (Player* player : {&ann.account, &bob.account}) {
    auto& worn = player->equip.goodsList.goodsList;
    worn[mainSlots] = worn[1];
    worn[1] = worn[2] = {};
  }
  begin();
  Person& payer = mover();
  for (const int32_t slot : {0, int32_t{mainSlots}}) {
    tollAt(city);
    const auto run = payer.got<P_GC_RUN_GOODS>();
    ASSERT_EQ(run.size(), 1u);
    EXPECT_EQ(run[0].slotIdx, slot);
    endTurn();
    endTurn();
  }
  EXPECT_EQ(infoOf(payer)._curGoodsSlots[0], int32_t{mainSlots});
}

TEST_F(Promises, APieceLentForARaidHelpsThere) {
  wearAllThatSay("start with");
  ann.account.state<RaidRecord>().supportGoods = std::exchange(ann.account.equip.goodsList, {}).goodsList[0];
  const int32_t boss = tables().GetGuildRaidInfoList().at(0)->mapId;
  ASSERT_TRUE(HostedMatch::open(servers, Type::PLAY_TYPE_GUILD_RAID_INDIVIDUAL, boss, {&ann.account}));
  match = HostedMatch::of(ann.account);
  ann.say(P_CG_LOADING_SUCCESS());
  ann.say(P_CG_READY_OK());
  const auto start = ann.got<P_GC_GUILD_RAID_GAME_START>().at(0);
  EXPECT_EQ(start.supportGoods.curGoodsActiveCount, -1);
  EXPECT_EQ(infoOf(ann)._playMoney, start.startMoney * 3 / 2);
}

TEST_F(Promises, MoreMoneyAtTheStartBlock) {
  const std::vector<size_t> slots = wearAllThatSay("at the start block");
  begin();
  ASSERT_GT(slots.size(), 1u);
  const int64_t part = ann.got<P_GC_GAME_START>().at(0).startMoney / 2;
  for (const size_t slot : slots) {
    switchOn(slot);
    EXPECT_EQ(walkTo(start), part) << slot;
    endTurn();
  }
  switchOn({});
  EXPECT_EQ(walkTo(start), 0);
}

TEST_F(Promises, MoreMoneyToBeginWith) {
  const size_t pieces = wearAllThatSay("start with").size();
  begin();
  ASSERT_GT(pieces, 0u);
  const int64_t usual = ann.got<P_GC_GAME_START>().at(0).startMoney;
  EXPECT_EQ(infoOf(ann)._playMoney, usual + usual / 2 * static_cast<int64_t>(pieces));
}

TEST_F(Promises, SomeOfTheCashOfWhomYouMeet) {
  const std::vector<size_t> slots = wearAllThatSay("whom you meet");
  begin();
  ASSERT_GT(slots.size(), 1u);
  for (const size_t slot : slots) {
    switchOn(slot);
    infoOf(other())._currentBlockId = start;
    const int64_t loot = infoOf(other())._playMoney / 2;
    EXPECT_EQ(walkTo(start), loot) << slot;
    endTurn();
  }
}

TEST_F(Promises, DiceThatFollowTheGauge) {
  const std::vector<size_t> slots = wearAllThatSay("easier to steer");
  for (const size_t slot : slots) bentRow(slot).rate.fill("100,100");
  begin();
  ASSERT_GT(slots.size(), 1u);
  P_CG_THROW_DICE almostFull;
  almostFull.gaugeValue = 90;
  for (const size_t slot : slots) {
    switchOn(slot);
    mover().say(almostFull);
    const auto dice = ann.got<P_GC_THROW_DICE>().at(0);
    EXPECT_EQ(dice.dice1 + dice.dice2, 11) << slot;
    EXPECT_TRUE(dice.successControl) << slot;
    endTurn();
  }
}

}  // namespace
}  // namespace servers
