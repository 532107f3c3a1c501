// Two starts on the same data would break each other's download and lose what the other has saved. So the
// second one says that it waits, and begins when the first is closed.
#include "app/device_checks.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "start/launch.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/listener.h"

namespace {

class HomeTaken : public engine::Component {
 public:
  void created() override {
    widget::Listener::of(*btnQuit_).click.set([](engine::Object&) { util::ApplicationQuit(); });
    start(waitForHome());
  }

 private:
  engine::Routine waitForHome() {
    while (!engine::files::claimHome()) co_await engine::seconds(0.5);
    engine::settings::reload();
    startClient();
  }

  Bound<engine::Object> btnQuit_{this, "btn_quit"};
};
const TemplateClass<HomeTaken> registered{"HomeTaken", "HomeTaken"};

const engine::Scene scene{"scene_home_taken", [] {
                            CheckLanguage();
                            engine::assets::instantiate("ExcludeAssetBundle/HomeTaken")->add<HomeTaken>();
                          }};

}  // namespace
