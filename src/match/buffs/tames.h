// The creatures and things that players hold as tame buffs (core/tame_buffs.h): each stands one block behind
// its player, stays away while they move, and tells its turns. Stands on the match controller's object.
#pragma once

#include "engine/object.h"

class MatchStage;
struct BUFF_INFO;

struct TameKind {
  std::vector<int32_t> types;  // of the buffs
  std::string effect;          // below "Effect/Prefab/skill/"
  enum Tint : uint8_t { ofOwner, ofTrigger } tint;
  std::string in, idle, out;
  std::string act = {};
  bool actsAtEnemy = false;  // plays `act` when it comes to a block of its trigger's opponents
  bool isDrawnLookingLeft = false;
};
const std::vector<TameKind>& tameKinds();

class Tames : public engine::Component {
 public:
  static Tames& of(const MatchStage& stage);

  engine::Ref<engine::Object> GetActiveTameObject(int64_t playerId, int32_t tameType) const;  // or none
  void ShowTameObject(int64_t playerId, int32_t blockId);  // unless the player is about to move again
  void HideTameObjectWhenMove(int64_t playerId);

  // The tame plays and idles again. For a player without that tame nothing happens.
  void PlayAni(int64_t playerID, int32_t buffType, std::string_view playAni) const;
  void act(int64_t playerID, int32_t buffType) const;  // plays the clip `act` of its kind
  engine::Routine ShowAlert(int64_t playerID, int32_t buffType, std::string stringKey, std::string playAni);

  void created() override;

 private:
  struct TameObject {
    int32_t type;
    engine::Ref<engine::Object> figure;
    int64_t triggerId = -1, ownerId = -1;  // -1: the figure is free
    bool isShown = false;
  };
  TameObject& TakeTameObject(int64_t triggerPlayerId, int64_t playerId, int32_t tameType);
  void ReturnTameObject(int64_t playerId, int32_t tameType);

  engine::Routine AddTameToChar(int64_t playerID, int32_t buffType);
  engine::Routine boxIn(int64_t playerID, BUFF_INFO buff);
  void place(TameObject& tame, int32_t blockId);
  void showTurns(const TameObject& tame) const;
  void SetSkillTurn(int64_t playerID) const;
  void showPiece(int64_t playerID, bool on) const;

  engine::Ref<MatchStage> stage_;
  std::vector<TameObject> pool_;
};
