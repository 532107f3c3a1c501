// For those who make maps, in a running match: `./play --match computer --inspect`, then `add` one of these.
#pragma once

#include <deque>

#include "devtools/inspection.h"
#include "match/core/ingame_main.h"

struct MAP_4TH_BUFF_DATA;

namespace devtools {

// Tells the match's players and tables, opens the guide of any map, fixes the dice, and keeps notes of who
// called.
class MapTestController : public engine::Component, public Telling {
 public:
  static engine::Ref<MapTestController> Instance();  // the last one made

  int mapID = 1;
  struct Dice {
    int x = 1, y = 2;
    void fields(engine::FieldVisitor& f) {
      f("x", x);
      f("y", y);
    }
  } dice;

  struct StackTraceEntry {
    uint64_t frameCount = 0;
    std::string stackTrace;
    std::optional<std::string> value;  // a value that was noted with the call
  };
  const std::deque<StackTraceEntry>& StackTraces() const { return stackTraces_; }  // newest first
  const std::vector<engine::Ref<Player>>& playerList() const { return playerList_; }
  const std::vector<const MAP_4TH_BUFF_DATA*>& map4thBuffDataList() const { return buffRows_; }

  void InitMapData();  // of the match that runs
  void InitMap4thBuffData();
  void ShowMapGuide();
  void RollDice();  // all throws show `dice` from now on, if the server lets testers decide
  void AddStackTrace(std::string value);
  void AddStackString(std::string text, std::string value);

  Lines lines() override;
  void fields(engine::FieldVisitor& f) override {
    f("mapID", mapID);
    f("dice", dice);
  }
  void created() override;

 private:
  std::vector<engine::Ref<Player>> playerList_;
  std::vector<const MAP_4TH_BUFF_DATA*> buffRows_;
  std::deque<StackTraceEntry> stackTraces_;
};

// How a block's toll comes about: `MapBlockInfoController.Init 4`, then `MapBlockInfoController`.
class MapBlockInfoController : public engine::Component, public Telling {
 public:
  void Init(int blockId);
  Lines lines() override;

 private:
  engine::Ref<ingame_main> main_;
  int blockId_ = -1;
};

// Blocks sink under the players who stand on them, and rise again.
class BlockDownTest : public engine::Component {
 public:
  float _speed = 0.02f;    // how far a block moves in a frame
  float _maxValue = 0.5f;  // how far it sinks at most

  void Initialize();  // with the match that runs
  void lateUpdate() override;
  void fields(engine::FieldVisitor& f) override {
    f("_speed", _speed);
    f("_maxValue", _maxValue);
  }

 private:
  engine::Ref<ingame_main> main_;
  std::map<int32_t, engine::Vec3> origPos_;  // by block id
};

}  // namespace devtools
