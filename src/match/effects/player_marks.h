// Marks that players' skills leave on the board and on their pieces. Stands on the match controller's object,
// after the stage.
#pragma once

#include <map>
#include <string_view>

#include "engine/component.h"
#include "engine/routine.h"

class MatchStage;
class ingame_character;
struct ITEM_GOODS;

// The parts of a block with such a mark: its number, below "block_ani".
inline constexpr std::string_view orderMark = "eff_number_order_";
// On a piece whose player has warded a takeover off.
inline constexpr const char* takeOverFailure = "eff_char_ability_takeover_fail";

// Frames the player's panel and marks their piece, because something is aimed at them. Over when the mark on
// the piece is gone.
engine::Pending markAsTarget(MatchStage& stage, int64_t playerID);

// An effect that hangs on the piece itself, where it disturbs no other one. Over when it is gone.
engine::Pending playOnPiece(const ingame_character& piece, const std::string& effect);

class PlayerMarks : public engine::Component {
 public:
  // Blocks that a player has marked with a number; it shows when the piece comes by.
  struct TrickStarTarget {
    int32_t blockId, order;
  };
  // The player's marks are now on these blocks, numbered in this order. A mark where the piece stands is seen
  // at once.
  void SetTrickStarTargets(int64_t playerID, const std::vector<int32_t>& blocks);
  void AddTrickStarTarget(int64_t playerID, int32_t blockId, int32_t order) {
    listTrickStarTarget_[playerID].push_back({blockId, order});
  }
  void ClearTrickStarTarget(int64_t playerID) { listTrickStarTarget_.erase(playerID); }
  std::vector<TrickStarTarget> GetTrickStarTarget(int64_t playerID) const;

  engine::Routine StartStealBlockBuffEffect(int64_t playerID);  // only its beginning, not what stays
  engine::Routine ShowCharSpecialAbility(int64_t playerID, const ITEM_GOODS* goods);

  void created() override;

 private:
  void TrickStarTargetEffect(int64_t playerID, int32_t blockId);
  void showOrder(int32_t blockId, int32_t order);

  engine::Ref<MatchStage> stage_;
  std::map<int64_t, std::vector<TrickStarTarget>> listTrickStarTarget_;
};
