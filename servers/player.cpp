#include "servers/player.h"

#include "data/records/define.h"
#include "data/records/lesson_dice.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "servers/owned_items.h"
#include "servers/servers.h"

namespace servers {

namespace {

struct Means {
  int level;
  int64_t vey, gold, cash, others;
  size_t characters, skillCards, goods;  // at least so many
  bool ownsAll;                          // one of each that the tables know
};

Means meansOf(Player& player) {
  Chance& chance = player.chance;
  const int top = tables().GetMaxUserLevel();
  switch (player.kind) {
    case AccountKind::sample:
      return {std::max(top - 2, 1), 500'000'000, 5'000'000, 50'000, 20'000, 8, 40, 16, true};
    case AccountKind::returning:
      return {12, 20'000'000, 200'000, 300, 300, 5, 50, 10, false};  // a lost match leaves too little Vey
    case AccountKind::hoarder:
      return {top, 2'000'000'000'000'000, 900'000'000, 9'000'000, 900'000, 500, 3000, 1000, true};
    case AccountKind::other:
      return {
          int(chance.between(2, top)), chance.between(20, 900) * 1'000'000, 100'000, 500, 0, 0, 0, 0, false};
    default:
      return {1, 250'000'000, 10'000, 50, 0, 0, 0, 0, false};
  }
}

// The first few thousand numbers all have different names.
std::string nickname(uint64_t number) {
  static constexpr const char* firsts[] = {"Lucky", "Brave", "Sunny", "Swift", "Jolly", "Misty",
                                           "Royal", "Tiny",  "Wild",  "Cosy",  "Bold",  "Merry",
                                           "Sly",   "Rosy",  "Grand", "Witty", "Calm"};
  static constexpr const char* seconds[] = {"Fox",  "Otter", "Dice", "Maple", "Comet", "Panda", "Mango",
                                            "Wren", "Baron", "Kiwi", "Pixel", "Tiger", "Olive", "Moose",
                                            "Duke", "Plum",  "Lynx", "Robin", "Acorn"};
  const uint64_t round = number / (std::size(firsts) * std::size(seconds)) % 100;
  return std::string(firsts[number % std::size(firsts)]) + seconds[number % std::size(seconds)] +
         (round == 0 ? "" : std::to_string(round));
}

// `number` chooses grade and level, so that many items in a row have all of them. With 0 the item is new.
void addCharacter(Player& player, int32_t id, size_t number = 0) {
  const auto grade = int32_t(number % Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_MAX);
  const auto level = int32_t(number * 3 % std::max(tables().GetCharacterMaxLevel(grade), 1) + 1);
  const CHARACTER_LEVEL* reached = number > 0 ? tables().GetCharacterLevel(id, grade, level) : nullptr;
  player.state<Belongings>().characters.push_back(
      {.seq = player.nextSeq(), .iteminfo_char_ID = id, .grade = grade, .exp = reached ? reached->exp : 0});
}
void addDice(Player& player, int32_t id, size_t number = 0) {
  const auto* enchant = tables().GetDiceEnchantInfo(id);
  const auto grade = int32_t(enchant ? number % std::max<int64_t>(enchant->enchantValueMax, 1) : 0);
  player.state<Belongings>().dice.push_back(
      {.seq = player.nextSeq(), .iteminfo_dice_ID = id, .grade = grade, .enchant_value = grade});
}
void addSkillCard(Player& player, int32_t id) {
  player.state<Belongings>().skillCards.push_back({.seq = player.nextSeq(), .iteminfo_skill_ID = id});
}
void addGoods(Player& player, const ITEM_GOODS& row, size_t number) {
  const auto& levels = tables()._goodsLevelInfo.find(row.levelIndex);
  player.state<Belongings>().goods.push_back(
      {.seq = player.nextSeq(),
       .iteminfo_ID = row.itemInfoID,
       .grade = row.grade,
       .exp = levels.empty() ? 0 : levels[number * 3 % levels.size()].limitExp});
}

void equipForTheStart(Player& player, int32_t character) {
  const auto& choices = tables()._createSceneCharacterList;
  if (choices.empty()) return;
  const auto* chosen = data::firstWhere(choices, [&](auto& row) { return row.itemInfoID_Char == character; });
  const auto& start = chosen ? *chosen : choices[0];
  const Belongings& owned = player.state<Belongings>();
  addCharacter(player, start.itemInfoID_Char);
  player.equip.character = owned.characters.back();
  addDice(player, start.itemInfoID_Dice);
  player.equip.dice = owned.dice.back();
  for (size_t slot = 0; slot < player.equip.skillList.skillList.size(); ++slot) {
    addSkillCard(player, start.itemInfoID_skill[slot]);
    player.equip.skillList.skillList[slot] = owned.skillCards.back();
    for (auto& deck : player.decks.seq_list) deck[slot] = owned.skillCards.back().seq;
  }
}

template <class Table>
auto ownable(const Table& table) {
  std::vector<std::remove_reference_t<decltype(table[0])>*> rows;
  for (const auto& row : table)
    if (canBeOwned(row)) rows.push_back(&row);
  return rows;
}

// `count` different rows by chance, or all if there are fewer.
template <class Table>
auto someOf(const Table& table, size_t count, Chance& chance) {
  auto rows = ownable(table);
  for (size_t i = 0; i < std::min(count, rows.size()); ++i)
    std::swap(rows[i], rows[chance.between(i, rows.size() - 1)]);
  rows.resize(std::min(count, rows.size()));
  return rows;
}

std::vector<int32_t> playableCharacters() {
  std::vector<int32_t> ids;
  for (const ITEM_CHARACTER& row : tables()._itemCharacterMap)
    if (isPlayable(row)) ids.push_back(row.itemInfoID);
  return ids;
}

std::vector<int32_t> commonDice() {
  std::vector<int32_t> ids;
  for (const ITEM_DICE& row : tables()._itemDiceMap)
    if (row.itemInfoID != lessonDice) ids.push_back(row.itemInfoID);
  return ids;
}

// Other people play with anything that the tables know.
void equipByChance(Player& player) {
  const Belongings& owned = player.state<Belongings>();
  Chance taste(player.chance.next());
  const std::vector<int32_t> playable = playableCharacters();
  const auto anyNumber = [&] { return size_t(taste.between(0, 109)); };
  for (const auto* row : someOf(playable, 1, taste)) {
    addCharacter(player, *row, anyNumber());
    player.equip.character = owned.characters.back();
  }
  const std::vector<int32_t> dice = commonDice();
  for (const auto* row : someOf(dice, 1, taste)) {
    addDice(player, *row, anyNumber());
    player.equip.dice = owned.dice.back();
  }
  auto& cards = player.equip.skillList.skillList;
  const auto chosenCards = someOf(tables()._itemSkillCardMap, cards.size(), taste);
  for (size_t slot = 0; slot < chosenCards.size(); ++slot) {
    addSkillCard(player, chosenCards[slot]->id);
    for (auto& deck : player.decks.seq_list) deck[slot] = owned.skillCards.back().seq;
    cards[slot] = owned.skillCards.back();
  }
  std::vector<ITEM_GOODS> wearable;
  std::ranges::copy_if(tables()._itemGoodsMap, std::back_inserter(wearable), isWearable);
  const size_t goodsCount = taste.between(1, 4);
  const auto chosenGoods = someOf(wearable, goodsCount, taste);
  for (size_t slot = 0; slot < chosenGoods.size(); ++slot) {
    addGoods(player, *chosenGoods[slot], anyNumber());
    player.equip.goodsList.goodsList[slot] = owned.goods.back();
  }
}

// The first deck gets a card of every grade and every kind of effect. The first three are the hand that a
// match starts with: one is aimed at a block, one at a player, one at nothing.
void equipTheBest(Player& player) {
  constexpr std::array cards{22, 19, 1, 5, 7, 29, 36, 39, 41};
  constexpr std::array goods{2, 10, 16, 23};
  const Belongings& owned = player.state<Belongings>();
  for (size_t slot = 0; slot < cards.size(); ++slot)
    if (const auto card =
            std::ranges::find(owned.skillCards, cards[slot], &USER_ITEM_SKILL::iteminfo_skill_ID);
        card != owned.skillCards.end()) {
      player.equip.skillList.skillList[slot] = *card;
      player.decks.seq_list[0][slot] = card->seq;
    }
  for (size_t slot = 0; slot < goods.size(); ++slot)
    if (const auto piece = std::ranges::find(owned.goods, goods[slot], &USER_ITEM_GOODS::iteminfo_ID);
        piece != owned.goods.end())
      player.equip.goodsList.goodsList[slot] = *piece;
}

// The first dice get the grade from which on a player can bring second ones along.
void equipSecondDice(Player& player) {
  auto& dice = player.state<Belongings>().dice;
  const auto best = std::ranges::max_element(dice, {}, &USER_ITEM_DICE::enchant_value);
  if (dice.empty() || best == dice.begin()) return;
  const auto grade = static_cast<int32_t>(setting(GLOBAL_DATA::HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE)) - 1;
  dice.front().enchant_value = dice.front().grade = grade;
  player.equip.dice = dice.front();
  player.equip.secondDice = *best;
}

// Adds the rows of the table, again and again, until `wanted` are owned.
void fillUp(const auto& owned, size_t wanted, const auto& table, auto add) {
  const auto rows = ownable(table);
  for (size_t i = 0; !rows.empty() && owned.size() < wanted; ++i) add(*rows[i % rows.size()]);
}

void giveItems(Player& player, const Means& means) {
  const Belongings& owned = player.state<Belongings>();
  const auto wanted = [&](size_t least, const auto& list, const auto& table) {
    return std::max(least, means.ownsAll ? list.size() + ownable(table).size() : 0);
  };
  const std::vector<int32_t> playable = playableCharacters();
  fillUp(owned.characters, wanted(means.characters, owned.characters, playable), playable,
         [&](int32_t id) { addCharacter(player, id, owned.characters.size()); });
  const auto& cards = tables()._itemSkillCardMap;
  fillUp(owned.skillCards, wanted(means.skillCards, owned.skillCards, cards), cards,
         [&](auto& row) { addSkillCard(player, row.id); });
  const auto& goods = tables()._itemGoodsMap;
  fillUp(owned.goods, wanted(means.goods, owned.goods, goods), goods,
         [&](auto& row) { addGoods(player, row, owned.goods.size()); });
  if (means.ownsAll) {
    // The dice for VIPs are left out, so that they can be made of their dust.
    for (const ITEM_DICE& row : tables()._itemDiceMap)
      if (row.isVip == 0 && row.itemInfoID != lessonDice && &row != tables().DefaultItemDice() &&
          row.itemInfoID != player.equip.dice.iteminfo_dice_ID)
        addDice(player, row.itemInfoID, owned.dice.size());
  }
}

// Some room more than the items take.
void makeRoom(Player& player) {
  const Belongings& owned = player.state<Belongings>();
  const auto room = [](size_t count) {
    return static_cast<int32_t>(std::max<size_t>(50, (count / 25 + 2) * 25));
  };
  player.inventoryCount = {room(owned.characters.size()), room(owned.skillCards.size()),
                           room(owned.goods.size())};
}

void giveHistory(Player& player) {
  USER_GAME_RECORD& record = player.record;
  record.ladderType = Define::LADDER_TYPE_NORMAL;
  if (player.kind == AccountKind::newPlayer) return;
  record.ladderWinCount = player.chance.between(5, 40);
  record.ladderLoseCount = player.chance.between(5, 30);
  record.ladderPlayCount = record.ladderWinCount + record.ladderLoseCount;
  record.totalWin = record.ladderWinCount + player.chance.between(20, 400);
  record.totalLose = record.ladderLoseCount + player.chance.between(20, 300);
}

}  // namespace

Player::Player(Servers& servers, int64_t id, AccountKind kind)
    : servers(servers), id(id), kind(kind), chance(servers.options.seed * 1'000'003 + uint64_t(id)) {
  userInfo.accountSeq = id;
}

void Player::send(const PACKET_BASE& message) const {
  if (connection) connection->send(message);
}

void Player::refuse(int32_t code, int32_t value) const {
  if (connection) connection->refuse(code, value);
}

void furnish(Player& player, int32_t character) {
  const Means means = meansOf(player);
  USER_INFO& info = player.userInfo;
  info.gameDBNo = 1;
  info.serverID = Servers::gameServerId;
  info.guildSeq = 0;
  info.picture_reject_flag = player.kind == AccountKind::other;  // they have no photos
  info.nickName = nickname(uint64_t(player.id) + player.servers.options.seed);
  info.exp = tables().UserLevelToExp(means.level);
  if (means.level > 1)
    info.exp += (info.exp - tables().UserLevelToExp(means.level - 1)) / 2;  // on the way to the next level
  if (player.kind != AccountKind::other) info.sex = Define::SEX_TYPE::SEX_TYPE_PRIVATE;  // until they tell
  if (!tables()._dicNationalFlag.empty()) info.mcc = player.chance.among(tables()._dicNationalFlag).mcc;
  info.logouttime = player.servers.clock.now() - player.chance.between(600, 3 * day);
  if (player.kind == AccountKind::returning) info.logouttime -= 60 * day;
  info.logintime = info.logouttime - 1800;

  WALLET_INFO& wallet = player.wallet;
  wallet.vey_value = means.vey;
  wallet.gold_value = means.gold;
  wallet.cash_value = means.cash;
  wallet.dust_value = wallet.social_value = wallet.mileage_value = wallet.mystic_powder_value =
      wallet.topaz_vlaue = wallet.skillmix_mileage_value = means.others;
  wallet.event_cash = std::min<int64_t>(means.others, 2);  // as many as the gift shop has gifts
  player.privilege.blackpearl_value = means.others;
  const bool isTaught = player.kind != AccountKind::newPlayer || player.servers.options.taught;
  player.privilege.tutorial.fill(isTaught ? 1 : 0);

  if (player.kind == AccountKind::other && character == 0)
    equipByChance(player);
  else
    equipForTheStart(player, character);
  giveItems(player, means);
  if (means.ownsAll || player.kind == AccountKind::returning) equipTheBest(player);
  if (player.kind == AccountKind::returning)  // a greeting tells them that new gear is on
    player.equip.character =
        std::ranges::max(player.state<Belongings>().characters, {},
                         [](const USER_ITEM_CHARACTER& one) { return std::pair(one.grade, one.exp); });
  if (means.ownsAll) equipSecondDice(player);
  makeRoom(player);
  giveHistory(player);
  OnNewAccount::tell(player);
}

}  // namespace servers
