// The card that tells what a block is worth, or what it does to who comes there.
#pragma once

#include "ui/back_button.h"
#include "ui/bound.h"
#include "ui/template_class.h"

class BoardBlock;
class MatchStage;

class popup_block_info : public engine::Component {
 public:
  void Init(const MatchStage& stage);
  void Show(const BoardBlock& block);
  void Hide();            // at once
  void Ok();              // the back key, or a tap on it
  engine::Pending Out();  // leaves; then it is hidden

  void destroyed() override { Hide(); }

 private:
  void fillTolls(const BoardBlock& block, engine::Object& board);
  void fillGrade(const BoardBlock& block, engine::Object& row, int32_t grade);
  void fillBuffs(const BoardBlock& block, engine::Object& icons);
  void fillSpecial(const BoardBlock& block);

  engine::Ref<MatchStage> _stage;
  Bound<engine::Object> _window{this, "main/back/frame"};
  Bound<engine::Object> _cityBlockBoard{this, "main/normal_block"};
  Bound<engine::Object> _resortBlockBoard{this, "main/resort_block"};
  Bound<engine::Object> _specialBlockBoard{this, "main/special_block"};
  BackButtonController::Item _backButtonEvent;
};
