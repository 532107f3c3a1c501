// For developers: the runs that a stand-in server in the client would keep, and notes at places of the board.
#pragma once

#include <deque>
#include <optional>

#include "core/singleton_obj.h"
#include "data/records/world_run.h"
#include "engine/math.h"

struct RunDummyServer : SingletonObj<RunDummyServer> {};

struct RunAccountDB {
  int64_t accountSeq = 0;
  std::optional<USER_WORLD_RUN_INFO> worldRunData;
};

struct RunDB {
  std::deque<RunAccountDB> runAccountDBs;  // their places stay
  RunAccountDB& Load(int64_t accountSeq);  // made at its first use
};

// Kept until they are cleared. The game itself draws none of them.
class SceneDebugText : public SingletonObj<SceneDebugText> {
 public:
  struct Debug2String {
    engine::Vec3 pos;
    std::string text;
    std::optional<engine::Color> color;
  };
  std::vector<Debug2String> Strings;

  static void DrawText(engine::Vec3 position, std::string text, std::optional<engine::Color> color = {});
  static void Clear() { Instance().Strings.clear(); }
};
