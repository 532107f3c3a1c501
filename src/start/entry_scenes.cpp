// Scenes that a phone's build may begin with. Both lead to the logos.
#include "app/device_checks.h"
#include "core/mlog.h"
#include "engine/assets.h"
#include "platform/sdk/android_system.h"
#include "ui/bound.h"
#include "ui/template_class.h"
#include "widgets/listener.h"

namespace {

void AOSSplash() { engine::World::current().loadScene("scene_splash"); }
const engine::Scene bootstrap{"scene_aos_splash", AOSSplash};

// Lets the player go on only with the permission for the storage.
class PermissionCheck : public engine::Component {
 public:
  void begin() {
    widget::Listener::of(*btnSettings_).click.set([](engine::Object&) { openApplicationSettings(); });
    widget::Listener::of(*btnQuit_).click.set([](engine::Object&) { util::ApplicationQuit(); });
    MLog::Log("PermissionCheckCoroutine");
    if (mayRead()) return AOSSplash();
    askForPermission("android.permission.WRITE_EXTERNAL_STORAGE");
    isFirstPermissionCheck_ = true;
  }

  // The player is back from the system's question, or from its settings.
  void focused(bool hasFocus) override {
    if (!isFirstPermissionCheck_) return;
    MLog::Log(hasFocus ? "OnApplicationFocus : True" : "OnApplicationFocus : False");
    if (!hasFocus) return;
    const bool isGranted = mayRead();
    MLog::Log(isGranted ? "HasUserAuthorizedPermission : true" : "HasUserAuthorizedPermission : false");
    buttons_->setActive(!isGranted);
    if (isGranted) AOSSplash();
  }

 private:
  static bool mayRead() { return hasPermission("android.permission.READ_EXTERNAL_STORAGE"); }

  Bound<engine::Object> buttons_{this, "Buttons"}, btnSettings_{this, "Buttons/btn_settings"},
      btnQuit_{this, "Buttons/btn_quit"};
  bool isFirstPermissionCheck_ = false;  // the system has been asked
};
const TemplateClass<PermissionCheck> registered{"PermissionCheck", "PermissionCheck"};

const engine::Scene permission{
    "scene_permission", [] {
      engine::assets::instantiate("ExcludeAssetBundle/PermissionCheck")->get<PermissionCheck>()->begin();
    }};

}  // namespace
