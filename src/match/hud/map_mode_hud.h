// Small pieces that the themes of the maps put on the screen of a match. Stands on the match
// controller's object.
#pragma once

#include "engine/object.h"

class MatchStage;

class MapModeHud : public engine::Component {
 public:
  static MapModeHud& of(MatchStage& stage);

  // Over the piece, unless it is there already.
  void ShowItemAlertByBlockBuff(int64_t playerId, std::string_view alertName) const;

  void created() override;

 private:
  void OnPassRegion(int32_t blockId, int64_t id) const;

  engine::Ref<MatchStage> stage_;
};
