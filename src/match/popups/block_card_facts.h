// What a theme adds to the card of one block. Texts that all blocks of a type share are a trait instead
// (block_card_texts.h). The theme is asked whenever a card opens:
//
//   main.at<BlockCardOpens>(*this, [this](const BlockCardOpens& opens) {
//     opens.facts.campOwner = ownerOf(opens.block.Id());
//   });
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class BoardBlock;
class popup_block_info;
struct BaseBlockLink;

// What only a theme knows of a block. The defaults are those of a block that nobody has touched.
struct BlockCardFacts {
  struct Charm {
    int32_t charmId;
    int64_t playerId;
    bool isPaper = false;  // else it is a stone
  };
  std::optional<Charm> charm;

  struct CowKing {
    int64_t owner;
    int32_t cowkingStep;
    int32_t ownerCount;  // how many such blocks the owner's side has
  };
  std::optional<CowKing> cowKing;

  int64_t campOwner = -1;  // of a crown or a castle
  int32_t campAbility = -1;
  int32_t circusLevel = 1;
  int64_t circusToll = 0;
  int64_t mainActorId = -1;
  int32_t brodWayMissionId = 0;
  std::vector<int32_t> clockworkAbility;  // by tower

  std::string explanation;  // a key, in place of the usual one
  bool isFilled = false;    // the theme shows a board of its own below the card's "main"
};

// Told by `main.moment()` whenever a card opens.
struct BlockCardOpens {
  const BoardBlock& block;
  popup_block_info& card;
  BlockCardFacts& facts;
};

// The same for a block of a theme's own road, which the board does not know. It opens only when it is filled.
struct OffBoardCardOpens {
  const BaseBlockLink& link;
  popup_block_info& card;
  BlockCardFacts& facts;
};
