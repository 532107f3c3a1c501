// The two tents, which grow with their side's cities.
#include "data/records/effect_types.h"
#include "maps/circus/circus_rules.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/theme.h"
#include "match/popups/block_card_facts.h"
#include "ui/awaited_motions.h"

using Block = BoardBlock;

namespace {

class CircusTents : public MatchTheme {
 public:
  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  void followOwner(const Block& block, int64_t previous) const;
  void RefreshCircusLevel(int64_t playerId, bool hasMore) const;
  void showLevels() const;
};
const Theme<CircusTents> registered{MAP_ABILITY_TYPE::MAT_CIRCUS};

std::string clipOf(int32_t level) { return "ingame_object_circus_level" + std::to_string(level); }

void CircusTents::created() {
  for (const auto& block : main()._blocks)
    block->ownerSet.listen(*this, [this](const Block& own, int64_t previous) { followOwner(own, previous); });
  main().showState.listen(*this, &CircusTents::showLevels);
}

void CircusTents::followOwner(const Block& block, int64_t previous) const {
  const bool staysOnItsSide = main().GetPlayer(previous) && main().GetPlayer(block.Owner()) &&
                              main().IsSameTeam(previous, block.Owner());
  if (block.BlockType() != Block::BT_DEAL || staysOnItsSide) return;
  RefreshCircusLevel(previous, false);
  RefreshCircusLevel(block.Owner(), true);
}

void CircusTents::RefreshCircusLevel(int64_t playerId, bool hasMore) const {
  const Player* player = main().GetPlayer(playerId);
  if (!player) return;
  constexpr int32_t highest = 5;
  const Block::Type type = GetCircusType(*player);
  const int32_t level = CircusLevel(main(), type);
  const std::string clip = clipOf(level);
  for (const auto& block : main()._blocks) {
    const auto tent = partOfBlock(stage(), block->Id(), "block_ani/INGAME_OBJECT_CIRCUS");
    if (!tent || block->BlockType() != type) continue;
    playClips(tent, clip + "_in", {clip});
    if (!hasMore || level != highest) continue;
    util::DelayDeactiveByEffectAlive(
        tent->find(type == redCircus ? "P_ALL/eff_Circus_maxLv_R" : "P_ALL/eff_Circus_maxLv_B"), {}, true);
  }
}

void CircusTents::fillBlockInfo(const BlockCardOpens& opens) {
  const Block::Type type = opens.block.BlockType();
  if (type != redCircus && type != blueCircus) return;
  opens.facts.circusLevel = CircusLevel(main(), type);
  opens.facts.circusToll = GetCircusToll(main(), type);
}

void CircusTents::showLevels() const {
  for (const auto& block : main()._blocks)
    if (const auto tent = partOfBlock(stage(), block->Id(), "block_ani/INGAME_OBJECT_CIRCUS"))
      playClips(tent, clipOf(CircusLevel(main(), block->BlockType())));
}

}  // namespace
