// Shows what becomes of the blocks: buildings that rise, fall and turn into ghosts, and the prison. Listens
// to every block and every player, and whoever changes them may wait until it has been seen.
#pragma once

#include "match/core/board_block.h"

class MatchStage;
class Player;
enum class PrisonNews : uint8_t;

class block_control : public engine::Component {
 public:
  using Place = engine::Ref<engine::Object>;

  void Init(MatchStage& stage);
  void Listen(const BoardBlock& block);  // from now on
  void Listen(const Player& player);

  Place building(int32_t blockId) const;  // none while the block is empty
  // Puts the building of a block, or its ghost, up as it stands, without its rise.
  void ShowBuilding(const BoardBlock& block);
  engine::Routine DirectionDestroyBuilding(int32_t blockId);        // smoke, then a ghost
  engine::Pending moveBars(engine::Object& region, bool isLocked);  // and nothing else, for lessons

 private:
  engine::Routine DirectionGetBuilding(const BoardBlock& block, int64_t pId, bool isDowngrade,
                                       int32_t causeType);
  engine::Routine wakeCity(const BoardBlock& city, int64_t owner, int32_t causeType);
  engine::Routine raiseCity(const BoardBlock& city, int64_t owner, int32_t causeType);
  engine::Routine DirectionUpgradeBuilding(const BoardBlock& block, int64_t pId);
  engine::Routine DirectionGetResort(const BoardBlock& block, int64_t pId);
  engine::Routine DirectionUpgradeResort(const BoardBlock& block, int64_t pId, bool preBankruptBlock);
  engine::Routine DirectionClearOwner(const BoardBlock& block);
  engine::Routine DirectionBankruptBlock(const BoardBlock& block);
  engine::Routine DirectionPrison(const Player& player, PrisonNews news);
  engine::Routine letOut(const Player& player, Place region, bool hasSatItOut);
  engine::Routine lockUp(const Player& player, Place region);

  bool showsGhost(const BoardBlock& block) const;
  void haunt(const BoardBlock& block, engine::Object& building, bool byOwner) const;
  engine::Routine endGhost(const BoardBlock& block);  // its building is about to be somebody's again
  Place build(const BoardBlock& block, int64_t owner, int32_t causeType);
  void addLandmark(engine::Object& building, int64_t owner, int32_t causeType) const;
  void color(const BoardBlock& block, int64_t owner) const;  // -1: nobody's
  void SetSpecialResortGrade(const BoardBlock& resort) const;
  engine::Routine carry(int64_t playerID, int32_t blockId, engine::Routine motion) const;
  engine::Routine sayPassStart(int64_t playerID, int32_t blockId);
  void showAsItIs();
  void showPrisoner(const Player& player);
  void showTopGrade(const BoardBlock& block) const;
  engine::Routine stand(const BoardBlock& block, bool waitAll) const;

  engine::Ref<MatchStage> stage_;
};

std::string cityClip(int32_t grade, std::string_view what);  // of a city's building
// The landmark of players who have none of their own.
constexpr std::string_view plainLandmark = "Prefab/INGAME_OBJECT_BUILDING4_CHAR_C";
constexpr std::string_view landmarkGlow =
    "ENHANCED_LANDMARK_EFFECT";  // the object of an enhanced one's effect
