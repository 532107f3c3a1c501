// Numbers that float over blocks: by how much their toll is multiplied.
#pragma once

#include <array>

#include "engine/clip.h"
#include "engine/object.h"

class BoardBlock;
class MatchStage;

// By how much the block's toll is multiplied, in tenths, halves to the even one: 1.25 is 1.2.
double shownTollFactor(const BoardBlock& block);

// A number on the screen: for each place one object for every digit, of which one at a time is shown.
class DigitGrid {
 public:
  using Place = engine::Ref<engine::Object>;
  void fill(engine::Object& root, const std::vector<std::string>& places);  // from the lowest up; hides all
  void show(size_t place, int digit);                                       // this one alone; -1: none
  void hideAll();

 private:
  std::vector<std::array<Place, 10>> digits_;
};

// "x2.5" over a block whose toll is multiplied: up to four digits and one decimal.
class BlockMultipleToll : public engine::Component {
 public:
  // Hidden until `Show`. It listens to nothing: whoever changes the block's toll brings it up to date.
  void Init(const BoardBlock& owner);

  bool IsEnableActive() const;        // whether the block has something to show
  engine::Pending Show(bool isShow);  // shows it, hides it or brings it up to date
  void UpdateBlockMultipleToll();     // while shown: brings it up to date, or hides it if nothing is left
  void Event_ChangeMultiplyValue(int digitNum);  // a place shows its new digit; clips call this too
  static int GetCipherCount(double value);

 private:
  engine::Routine appear();
  engine::Routine disappear();
  engine::Routine OnChangeMultiplyBlockToll();
  engine::Routine priceUp();
  void read();
  void redraw();
  engine::Pending play(const std::string& clip) const;

  DigitGrid digits_;
  engine::Ref<engine::Object> dotObj_;
  const BoardBlock* owner_ = nullptr;
  double curMultiplyValue_ = 0;  // with one decimal
  bool isShow_ = false;
};

// A whole number of up to three digits over a block.
class BlockNumber : public engine::Component {
 public:
  // The object for such a number; none for an unknown block.
  static engine::Ref<engine::Object> placeOn(const MatchStage& stage, int32_t blockId);

  int32_t CurMultiplyValue = 1;

  void Event_ChangeMultiplyValue(int digitNum);  // 1 to 3; clips call this too
  static int GetCipherCount(int32_t value);

 protected:
  void findDigits();  // and hides them
  bool change(int32_t multiplyValue);
  void turnDigits();
  void glow() const;  // lets the block glow, more as the number grows

 private:
  DigitGrid digits_;
  int32_t prevMultiplyValue_ = 1;
};

// On a block that hands buffs out.
class BuffBlockMultiple : public BlockNumber {
 public:
  void SetMultiplyValue(int32_t multiplyValue) { change(multiplyValue); }  // shown with the next update
  void UpdateMultiplyValue();

  void created() override;
};

class MiniBattleMultiple : public BlockNumber {
 public:
  void SetMultiplyValue(int32_t multiplyValue);

  void created() override { findDigits(); }
};

// On a stone that is raised step by step.
class StepNumber : public BlockNumber {
 public:
  void Show(int32_t step);

  void created() override { findDigits(); }
};
