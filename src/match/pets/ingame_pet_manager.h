// The players' pets: each sits one block behind its owner, and stays away while the owner moves, while a tame
// has its place and while it speaks. A view of the match.
#pragma once

#include <map>
#include <set>

#include "engine/object.h"

class MatchStage;
class Player;
class UIMessagePet;
class ingame_main;
struct P_GC_GIVE_TURN;

class IngamePetManager : public engine::Component {
 public:
  struct PetObject {
    int32_t PetId = 0;
    engine::Ref<engine::Object> Root, RenderObject, figure;
    std::string BaseAniName;
    bool isShown = false;
  };
  PetObject* GetPet(int64_t playerId);  // null for a player without one

  engine::Ref<UIMessagePet> UIMsgPet;  // the viewer's button; none unless their pet knows a language

  void created() override;

 private:
  const ingame_main& main() const;
  void join(const Player& player);
  void showState();
  void beginTurn(const P_GC_GIVE_TURN& turn);
  void makeButton(const Player& viewer);

  void TryAdd(int64_t playerId, int32_t petId);
  bool IsShowPossible(const Player& player);
  PetObject* bringOut(int64_t playerId);  // puts it behind its owner; null when it has to stay away
  bool UpdateTransform(const PetObject& pet, int32_t blockId) const;
  engine::Routine CoShowPet(int64_t playerId);
  engine::Routine CoHidePet(int64_t playerId);
  void SortPetPos(int64_t frontId);

  // The match waits for it, so each pet is heard once in a turn, however often its owner has it speak.
  engine::Routine CoUsePetLang(int64_t playerId, int32_t usePetLangSlot);
  // Shows the player's pet alone in the alert, and returns its figure.
  engine::Ref<engine::Object> showSpeaker(const Player& player) const;

  engine::Ref<MatchStage> stage_;
  std::map<int64_t, PetObject> dicPetObjects_;
  std::set<int64_t> haveSpoken_;  // in this turn, by owner
  engine::Ref<engine::Object> goPetLangAlert_;
};
