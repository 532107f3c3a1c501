// On the version label: twenty quick taps change between the live and the test version server.
#include "app/soft_restart.h"
#include "core/build_setting.h"
#include "engine/world.h"
#include "net/web/web_define_url.h"
#include "ui/popup_manager.h"
#include "widgets/collider.h"
#include "widgets/events.h"

namespace {

class VersionServerChanger : public widget::Receiver {
 public:
  void created() override {
    const auto label = object().get<widget::Label>();
    if (!label) return;
    // A new collider is fitted first and then cut loose, so that widening the label to 600 by 40
    // does not widen the area that takes taps.
    if (!object().get<widget::Collider>()) {
      object().add<widget::Collider>();
      label->fitCollider();
    }
    label->setColliderFollows(false);
    label->setSize(600, 40);
  }

  void onClick() override {
    const double now = engine::World::current().time.now;
    // The limit applies between neighbouring taps, not to the whole series: 4 seconds after the
    // last tap the count goes on, 6 seconds after it starts again at 1.
    if (now - std::exchange(lastClickTime_, now) > LIMIT_CLICK_TIME) curClickCount_ = 0;
    ++curClickCount_;
    engine::log(text::format("ClickVersionLabel:{0}, {1}", now, curClickCount_));
    // The count is not cleared here, only by a pause or an agreement, so after a refusal one more
    // quick tap asks again.
    if (curClickCount_ < MAX_CLICK_COUNT) return;
    if (!BuildSetting::_isVersion)
      return PopupManager::ShowToast("Not Available in BuildSetting._isVersion == false");
    const bool qa = !WebDefineURL::IsVersionServerQA();
    BuildSetting::_isQA = qa;  // kept once the player agrees
    PopupManager::ShowPopupEx({.message = text::format("Change to {0}  Server", qa ? "QA" : "Live"),
                               .okAction = [self = engine::Ref<VersionServerChanger>(this), qa] {
                                 // The component may be gone when the player answers, so the reset
                                 // of the count checks for it. The server is set before the
                                 // restart.
                                 WebDefineURL::SetIsVersionServerQA(qa);
                                 if (self) self->curClickCount_ = 0;
                                 restartGame();
                               }});
  }

 private:
  static constexpr double LIMIT_CLICK_TIME = 5;
  static constexpr int MAX_CLICK_COUNT = 20;
  double lastClickTime_ = 0;
  int curClickCount_ = 0;
};
const engine::ComponentClass<VersionServerChanger> registered{"VersionServerChanger"};

}  // namespace
