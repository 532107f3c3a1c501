// The solid dice that roll over the board: a set for each player, a second one for who has it equipped.
#pragma once

#include <array>
#include <map>
#include <memory>

#include "engine/clip.h"
#include "engine/object.h"

class MatchStage;
class Player;
struct DICE_EFFECT;
struct USER_ITEM_DICE;

// On parts of a bounce's effect that face the middle of the board.
struct MirrorScaleByPosition : engine::Component {
  void MirrorScale(float pivotValue);
};

// On each die: its throw's clips say when it bounces.
class DiceBounceEffect : public engine::Component {
 public:
  int Player_Index = 0, Dice_Index = 0;
  engine::Ref<engine::Object> _Particle_Root;
  std::array<std::string, 2> _Bounce_Effect;  // templates by kind; empty: none
  std::string _Bounce_Sound;                  // without the number at its end
  int bounces = 0;                            // since it was thrown

  void PlayBounceEffect(std::string bounce_index);  // "1" or "2"
};

class DiceManager : public engine::Component {
 public:
  static constexpr float DICE_DEFAULT_DISPLAY_TIME = 3.5f;
  static float ADDITIONAL_DICE_SPEED();  // 1 or faster
  static float DICE_DISPLAYTIME() { return DICE_DEFAULT_DISPLAY_TIME / ADDITIONAL_DICE_SPEED(); }

  void SetupDice(const MatchStage& stage, const Player& player);
  // Faces of 0 are not thrown.
  void ThrowDice(const Player& pl, int32_t playerIndex, int32_t diceId, std::array<int32_t, 3> faces);
  void HideDice(int32_t playerIndex);  // by the place of the player's panel
  bool areDiceShown() const;

  // How the model of a die is turned to show a face; in degrees.
  static engine::Vec3 GetRotationForDiceNum(int32_t face);

  void created() override;
  void update() override;
  void destroyed() override;

 private:
  struct Die;
  struct cDiceObject;
  using Sets = std::map<int32_t, std::shared_ptr<cDiceObject>>;

  std::shared_ptr<cDiceObject> SetupMainDice(const MatchStage& stage, int32_t hudIndex,
                                             const USER_ITEM_DICE& dice);
  static void addEffects(cDiceObject& set, const MatchStage& stage, const DICE_EFFECT& effect, bool isCommon,
                         int64_t level);
  void makeDie(cDiceObject& set, int32_t hudIndex, int32_t index) const;
  static void addThrowClips(cDiceObject& set, const Die& die, int32_t hudIndex, const DICE_EFFECT& effect);
  static void Throw(cDiceObject& dice, Die& die);
  static void HideDice(cDiceObject& dice);
  static engine::Vec3 GetEndPos(size_t index, size_t count);

  Sets diceObjectList_, secondDiceObjectList_;
  engine::Ref<engine::Object> diceList_, particleRoot_;
};
