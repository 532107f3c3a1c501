// The server asks for a colour, a city or a block. The choice closes with one answer: what was tapped, or -1
// when the time is over or something else closes it. Nothing is sent when the match ends, when a newer question
// takes its place, or when the player gives up what they have opened themselves (RegionRules::isAskedByButton).
// A view of the match.
#pragma once

#include <span>

#include "engine/object.h"

class ingame_main;
class popup_base;

class SelectRegion : public engine::Component {
 public:
  using Blocks = std::vector<int32_t>;
  enum SelectType : int32_t { cities = 1, resorts, ofBlockType };  // what the server's question is for
  static Blocks listed(std::span<const int32_t> places);           // of a message, without the empty ones

  // `selectGCType` is the id of the message that asks. Nothing opens while the server plays for the player.
  void Show(int32_t selectGCType, const Blocks& excludeBlockList);  // the map says what is chosen
  void Show(int32_t selectGCType, int32_t ownerType, int32_t selectType, int32_t blockType,
            const Blocks& excludeBlockList, int32_t causeId);
  void ShowCityResort(int32_t selectGCType, int32_t ownerType, const Blocks& excludeBlockList);
  void Close() { answer(-1); }

  int32_t limitTime() const;
  std::optional<int32_t> SelectGCType() const { return selectGCType_; }  // none: no choice is open

  void created() override;

 private:
  bool open(int32_t selectGCType);
  void startClock();
  engine::Routine CheckTime();
  void ShowSelectRegion(const Blocks& exclude);
  void ShowSelectDeal();
  void lightWithDark(int32_t blockType, int32_t ownerType, const Blocks& exclude);
  void ShowSelectBlock(int32_t causeId);
  bool showBoardBehindCharms() const;
  void promptForRegion();
  void waitForTap();
  void picked(int32_t blockId);
  void answer(int32_t choice);
  void takeDown();

  engine::Ref<const ingame_main> main_;
  engine::Ref<engine::Object> goTimeCount_;
  engine::Ref<popup_base> prompt_;
  std::optional<int32_t> selectGCType_;
};
