// Benches on which dice are looked at without a match: `./play --bench throw` and `--bench bounce`.
#pragma once

#include "engine/clip.h"
#include "engine/draw.h"
#include "engine/object.h"
#include "match/pieces/roll_gauge.h"

class DiceManager;
class MatchStage;

namespace devtools {

// The roll button of a map's match; letting it go throws the chosen dice with the chosen faces. What is set
// while it runs (--inspect) counts from the next throw on.
class TestThrowDice : public engine::Component {
 public:
  int _diceId = 1, _diceGrade = 0;  // the item, and its enchant value
  int _mapId = 1;
  float _velocity = 0.65f;  // of the gauge, in parts of its length a second
  float _waitTime = 3.5f;   // that the button stays away after a throw
  struct DiceNumber {
    int Dice1 = 3, Dice2 = 4;
    void fields(engine::FieldVisitor& f) {
      f("Dice1", Dice1);
      f("Dice2", Dice2);
    }
  } _diceNumber;

  void PressRoll();
  void ReleaseRoll();
  bool isHeld() const { return rollPress_; }
  bool isThrowing() const { return isThrow_; }
  float gauge() const;

  void fields(engine::FieldVisitor& f) override;
  void fieldsChanged() override;
  void created() override;
  void update() override;

 private:
  struct ButtonGroup {
    engine::Ref<engine::Object> root, button;
    RollGauge gauge;
  };

  void prepareButton();
  void prepareMap();
  void preparePlayer();
  void showButton(bool on);
  void cancel();
  void applyChanges();
  engine::Routine throwDice();

  engine::Ref<MatchStage> stage_;
  engine::Ref<DiceManager> diceManager_;
  engine::Ref<engine::Object> rollButton_, lockObj_, background_;
  std::vector<ButtonGroup> buttons_;
  ButtonGroup current_;
  int cachedMapId_ = 0;
  bool rollPress_ = false, isThrow_ = false;
};

// One die that bounces with a new face, a new way and a new place each time it is switched on.
class DiceBounceGenerator : public engine::Component {
 public:
  enum class PlayerType { Player1, Player2, Player3, Player4 };

  PlayerType playerType = PlayerType::Player1;
  std::string dicePrefab = "Dice/DICE_common";
  std::vector<std::string> bounceEffectA, bounceEffectB, fullScrEffect, tailEffect;  // templates

  int face() const { return face_; }
  // The clips of a player's throws, of which one is chosen by chance.
  static constexpr int ways = 4;
  static std::string clipOf(PlayerType player, int way, std::string_view prefix = "dice_");  // ways from 1

  const std::string& clipName() const { return clipName_; }
  void PlayBounceEffect(std::string bounceType);  // "1" or "2", from the clips

  void fields(engine::FieldVisitor& f) override;
  void created() override;
  void enabled() override;

 private:
  engine::Routine bounce();

  engine::Ref<engine::Object> diceGo_;
  engine::Vec3 dicePos_;  // of the parent
  std::string clipName_, diceAniClipName_;
  int face_ = 0;
};
constexpr const char* valueNames(DiceBounceGenerator::PlayerType) {
  return "Player1 Player2 Player3 Player4";
}

}  // namespace devtools
