// What the server has told of the lagoon: main.state<DiveModel>().
#pragma once

#include <cstdint>
#include <map>

// The server packs a number below 128 and a switch into one word.
struct PackedSwitch {
  explicit PackedSwitch(int32_t word = 0) : number(word & 0x7F), isOn((word >> 24 & 1) != 0) {}
  int32_t number;
  bool isOn;
};

struct DiveModel {
  std::map<int32_t, bool> zones;  // by block: whether it is under water
  int32_t _skillCount = 0;        // the waves of who plays at this device
  bool _isSkillEnable = false;

  bool IsEnableSkill() const { return _skillCount >= 1 && _isSkillEnable; }
};

enum class WaveDirection { None, UpToDown, RightToLeft, DownToUp, LeftToRight };

struct Wave {
  WaveDirection direction = WaveDirection::None;
  int32_t crossBlockId = -1;  // the block that it hits
};
Wave waveFrom(int32_t blockId);
