// What stands on a block for as long as a buff lies there. One table says how each thing comes, idles and
// goes; a buff that arrives, one that ends and a match that is shown anew all read it.
#pragma once

#include <span>
#include <string>

#include "engine/object.h"
#include "engine/routine.h"

class BoardBlock;
class MatchStage;
struct BUFF_INFO;

// A buff and the block on which it lies.
struct BuffOnBlock;

struct LastingLook {
  enum Tint : uint8_t {
    ofTrigger,   // the colour of who has put it there
    withBlock,   // the same, and dark while the block is
    ofOnePlayer  // that player's own colour, also where teams play
  };
  static constexpr int ownObject = -1;

  std::vector<int32_t> types;  // of the buffs
  // A template below "Effect/Prefab/skill/", or a whole path. Empty: it is a part of the block.
  std::string effect = {};
  int slot = ownObject;             // or the slot of the block's effects that it takes
  std::string mount = "block_ani";  // a part of the block, at any depth; empty: the block itself
  std::string name = {};            // of the object; by default the template's
  Tint tint = ofTrigger;

  std::string animated = {};  // the part that has the clips; by default the object itself
  std::string in = {}, idle = {}, out = {};
  bool inIsAwaited = false, outIsAwaited = false;
  std::string farewell = {};  // an effect when the server takes it away, in this slot:
  int farewellSlot = 0;
  bool waitsForServer = false;  // stays after its last turn, until the server takes it away

  std::string targetsPart = {};  // a part that only the buff's target sees
  // What is special about a row: `adapt` changes the row for one buff, `dress` does more with the object.
  void (*adapt)(LastingLook& look, const BuffOnBlock& buff) = nullptr;
  void (*dress)(engine::Object& thing, const BuffOnBlock& buff, bool isOn) = nullptr;

  std::string templatePath() const;
  std::string objectName() const;
};

std::span<const LastingLook> lastingLooks();
// None for a buff that leaves nothing on its block, and for a pirate's knife, whose swords differ by block.
const LastingLook* lookOfBuff(int32_t buffType);
// Whether the buff guards a city without the tornado that others of its type put there.
bool guardsUnseen(const BUFF_INFO& buff);

// Puts up the look of `lookType`; over when the messages may go on. A buff that is gone again gets none.
engine::Pending putOn(MatchStage& stage, int32_t blockId, int32_t lookType, const BUFF_INFO& buff);
// The same without its arrival, as it is while the buff lasts.
void showLasting(MatchStage& stage, int32_t blockId, const BUFF_INFO& buff);
// For a buff that has just left the block's list. A look that another buff there shares stays.
engine::Pending takeOff(MatchStage& stage, int32_t blockId, int32_t buffType, bool byServer);
// Whether a buff that covers the block is there: slot 1 of the block's effects belongs to it.
bool isCovered(const BoardBlock& block);
// The thing as it stands there; none while it is not seen, and for a pirate's knife.
engine::Ref<engine::Object> standingOn(const MatchStage& stage, int32_t blockId, int32_t buffType);

// --- what some looks do while they stand
bool isLargeCandy(const BUFF_INFO& candy);
bool isAboutToBurst(const BUFF_INFO& bubble);  // with the next round; it trembles until then
inline constexpr const char* tremblingBubble = "ani_bubble_emergency";
inline constexpr const char* shootingCat = "eff_skill_NaughtyCat_shoot";  // ends before the cat may leave
// What lures opponents to a candy house, by its size.
inline constexpr const char *smallCandyLure = "effect_build_small", *largeCandyLure = "effect_build_large";
// Plays a clip, and idles again.
void stir(const MatchStage& stage, int32_t blockId, int32_t buffType, std::string_view clip);
// Takes the ice off the block; `effect` is the template of its melting.
void melt(const MatchStage& stage, int32_t blockId,
          const std::string& effect = "Effect/Prefab/skill/eff_skill_Frost_3");
void PlayAnimationDevilDollAction(const MatchStage& stage, int32_t blockId);
engine::Pending PlayCrowBlockAnimation(const MatchStage& stage, int32_t blockId);

int32_t GetPirateSwordNumber(int32_t blockId);  // the side of the barrel that faces a knife's block
std::string pirateSword(int32_t number);        // the part that sticks in that side
std::string pirateBounce(int32_t blockId);      // the clip of a block with a knife

// What a blizzard leaves below a block: shown while the block is covered with ice.
inline constexpr const char* blizzardIce = "eff_icecity_blizzardice";
