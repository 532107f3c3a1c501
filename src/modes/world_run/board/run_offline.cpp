/*
 * Finds or makes a run record by its account number, and adds notes with a position and colour to
 * a shared list.
 */
#include "modes/world_run/board/run_offline.h"

namespace {
const engine::ComponentClass<RunDummyServer> registered{"RunDummyServer"};
const engine::ComponentClass<SceneDebugText> textRegistered{"SceneDebugText"};
}  // namespace

RunAccountDB& RunDB::Load(int64_t accountSeq) {
  const auto found = std::ranges::find(runAccountDBs, accountSeq, &RunAccountDB::accountSeq);
  // A new record starts without worldRunData; references handed out earlier stay valid.
  return found != runAccountDBs.end() ? *found : runAccountDBs.emplace_back(accountSeq);
}

void SceneDebugText::DrawText(engine::Vec3 position, std::string text, std::optional<engine::Color> color) {
  Instance().Strings.push_back({position, std::move(text), color});
}
