// The player's character on the ring. It stands on a block's mount, and walks as the steps' clips say.
#pragma once

#include "engine/object.h"
#include "match/pieces/ingame_character.h"

class BlockRun;
class RunEventCtrl;
class WorldMapRunCtrl;

class CharacterRunCtrl : public engine::Component {
 public:
  void Initialize(RunEventCtrl& runEventCtrl, WorldMapRunCtrl& worldMapRunCtrl,
                  engine::Object& characterParentGo);

  void SetPostion(const BlockRun& block);
  void ResetPosition();  // to the start
  void Teleport(int32_t targetBlockIndex);

  engine::Pending PlayAsync(std::string_view aniName, bool isReserve);  // idles afterwards if `isReserve`
  engine::Pending ForcePlayAniAsync(std::string_view aniName) {
    return ingameCharacter()->ForcePlayAni(aniName);
  }
  void ActiveIdleAni(bool enable) { ingameCharacter()->ActiveIdleAni(enable); }

  engine::Ref<ingame_character> ingameCharacter() const { return object().get<ingame_character>(); }
  int32_t CurrentBlockID() const { return ingameCharacter()->CurrentBlock; }
  engine::Ref<engine::Object> _markMountGo;  // over its head

 private:
  engine::Ref<engine::Object> mountOf(int32_t blockIndex) const;
  void detachFrom(int32_t blockIndex);

  engine::Ref<WorldMapRunCtrl> worldMapRunCtrl_;
  engine::Ref<engine::Object> characterParentGo_;  // its parent between two blocks
};
