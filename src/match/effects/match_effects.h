// What is seen on the board when the server's messages change something, beside what the pieces and the
// buildings show by themselves. Stands on the match controller's object, after the stage.
#pragma once

#include "engine/component.h"

class BoardBlock;
class MatchStage;
class Player;
class ingame_main;
struct BUFF_INFO;
struct P_GC_CHANGE_BLOCK_GRADE;
struct P_GC_CHANGE_BLOCK_OWNER;
struct P_GC_MOVE_FORWARD;
struct P_GC_MOVE_MONEY;
struct P_GC_PAY_TAX;
struct P_GC_PAY_TOLL;

class MatchEffects : public engine::Component {
 public:
  void created() override;

 private:
  engine::Routine beforeMove(P_GC_MOVE_FORWARD p);
  engine::Routine beforeMoney(P_GC_MOVE_MONEY p);
  engine::Routine beforeToll(P_GC_PAY_TOLL p);
  engine::Routine callCars(P_GC_PAY_TOLL p);
  void showTax(const P_GC_PAY_TAX& p);
  engine::Routine beforeGrade(P_GC_CHANGE_BLOCK_GRADE p);
  engine::Routine beforeOwner(P_GC_CHANGE_BLOCK_OWNER p);
  engine::Routine PlayAutoGetEffect(int32_t blockId, int64_t playerID);
  engine::Routine showTakeOver(int64_t previous, int64_t owner);

  engine::Routine arrive(int64_t playerID);
  engine::Routine showArrivalBuff(const Player& player, const BoardBlock& block);
  void reactTo(const BoardBlock& block, const Player& player);
  void play(int64_t playerID, std::string_view animation);
  void showBuff(int32_t blockId, int32_t buffType);
  engine::Routine showMonopoly(int32_t blockId, BUFF_INFO buff);

  engine::Ref<ingame_main> _main;
  engine::Ref<MatchStage> _stage;
  engine::Ref<engine::Object> _changeOwnershipEffect;
};
