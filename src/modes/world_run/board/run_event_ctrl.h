// Walks the character from block to block: each step is a clip of its template, whose events call the DL_
// methods, and those tell the character and the ring.
#pragma once

#include "engine/clip.h"
#include "engine/event.h"

class RunController;
class ingame_character;

class RunEventCtrl : public engine::Component {
 public:
  using Character = engine::Ref<ingame_character>;

  engine::Event<std::string> OnCharacterAnimation;
  engine::Event<float> OnMoveCharacterPositionToNextRegion;  // in so many seconds
  engine::Event<> OnAttachCharacterToCurrentRegion, OnDetachCharacterFromCurrentRegion;
  engine::Event<> OnAttachCharacterToNextRegion, OnDetachCharacterFromNextRegion;
  engine::Event<std::string, Character> OnCurrentRegionAnimation, OnNextRegionAnimation;

  void Initialize(RunController& runCtrl);
  engine::Pending Play(std::string_view clip) const;  // from its start; done when it is over

  // --- for the clips
  void DL_CharacterAnimation(std::string name) { OnCharacterAnimation(name); }
  void DL_MoveCharacterPositionToNextRegion(float time) { OnMoveCharacterPositionToNextRegion(time); }
  void DL_AttachCharacterToCurrentRegion() { OnAttachCharacterToCurrentRegion(); }
  void DL_DetachCharacterFromCurrentRegion() { OnDetachCharacterFromCurrentRegion(); }
  void DL_AttachCharacterToNextRegion() { OnAttachCharacterToNextRegion(); }
  void DL_DetachCharacterFromNextRegion() { OnDetachCharacterFromNextRegion(); }
  void DL_CurrentRegionAnimation(std::string name);
  void DL_NextRegionAnimation(std::string name);

 private:
  Character character() const;
  engine::Ref<RunController> runCtrl_;
};
