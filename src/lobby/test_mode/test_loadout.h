// The loadout of a test match. It is put together from the catalogue and need not be owned.
#pragma once

#include <optional>
#include <vector>

#include "data/records/user_equip.h"

struct LadderRanker;

enum class TEST_MODE_SETTING_STATE { SKILLCARD, CHARACTER, DICE, SECOND_DICE, GOODS };

// A slot is empty while its item's id is below 1.
struct TestLoadout {
  using Kind = TEST_MODE_SETTING_STATE;

  static TestLoadout stored();  // an empty one where nothing can be read
  static TestLoadout own();
  static TestLoadout of(const LadderRanker& ranker);
  static TestLoadout of(const USER_TEST_EQUIP_INFO& sent);

  // The second dice travels in the first socket of the main one.
  USER_TEST_EQUIP_INFO toSend() const;
  void store() const;

  std::vector<int32_t> offers(Kind kind) const;    // the ids that its list shows
  bool equip(Kind kind, size_t slot, int32_t id);  // false: one of that sort is there already
  void FillEmptySlot();                            // the character, the main dice and the cards, at random

  bool hasAllCards() const;

  USER_ITEM_CHARACTER character;
  USER_ITEM_DICE dice, secondDice;
  std::array<USER_ITEM_SKILL, 9> skillList;
  std::array<USER_ITEM_GOODS, 8> goodsList;  // four main slots, then the spare of each
};

// --- an item at the highest grade and level; cards and equipment are not transcended
USER_ITEM_CHARACTER testCharacter(int32_t id);
USER_ITEM_DICE testDice(int32_t id);
USER_ITEM_SKILL testCard(int32_t id);
USER_ITEM_GOODS testGoods(int32_t id);
