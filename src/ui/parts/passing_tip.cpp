// A tip that a button of its own shows. The next tap hides it again, wherever it is:
//
//   <sprite path="tip" active="0"><component class="PassingTip"/></sprite>
#include "widgets/events.h"

namespace {

class PassingTip : public engine::Component {
 public:
  void enabled() override { hasBegun_ = false; }
  void lateUpdate() override {  // after the tap has done what it does, which may be to hide the tip
    for (const widget::TouchPtr& touch : widget::Events::get().touches()) {
      if (!touch->over)
        hasBegun_ = true;
      else if (hasBegun_)  // otherwise it is the tap that has shown the tip
        return object().setActive(false);
    }
  }

 private:
  bool hasBegun_ = false;
};
const engine::ComponentClass<PassingTip> registered{"PassingTip"};

}  // namespace
