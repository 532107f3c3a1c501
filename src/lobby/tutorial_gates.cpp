#include "lobby/tutorial_gates.h"

#include "app/game_global.h"
#include "data/records/rows_channel.h"
#include "data/tables/data_manager.h"

bool isTutorialOpen(std::span<const TutorialGate> gates, std::string_view tutorial) {
  const auto gate = std::ranges::find(gates, tutorial, &TutorialGate::tutorial);
  if (gate == gates.end()) return true;
  const ContentLevelLimitInfo* row = tables().GetContentLevelLimitInfo(gate->content);
  return row && row->tutorial && global().GetMyLevel() >= row->limitLevel;
}
