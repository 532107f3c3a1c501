// Parts of templates that follow the build's region, and a clip.
#pragma once

#include "engine/object.h"

// Shows its object only in the Chinese build, only in the others, or in all; once, a frame after it was made.
class ChinaOnOff : public engine::Component {
 public:
  enum class TYPE { CHINA_ON, GLOBAL_ON, ALL_ON };
  TYPE _type = TYPE::CHINA_ON;

  void Execute();
  void fields(engine::FieldVisitor& f) override { f("type", _type); }
  void fieldsChanged() override { schedule(); }  // works also while the object is hidden
  void created() override { schedule(); }

 private:
  void schedule();
  bool isScheduled_ = false;
};
constexpr const char* valueNames(ChinaOnOff::TYPE) { return "CHINA_ON GLOBAL_ON ALL_ON"; }

// Lets a clip fill the picture on its object.
struct spriteFillAmountControl : engine::Component {
  float FillAmount = 1;

  void lateUpdate() override;
  void fields(engine::FieldVisitor& f) override { f("FillAmount", FillAmount); }
};
