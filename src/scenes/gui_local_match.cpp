// The screen on which a match on this device is begun.
#include "app/game_global.h"
#include "engine/world.h"
#include "text/string_manager.h"
#include "ui/ui_root_ex.h"
#include "widgets/button.h"

namespace {

class GUILocalMatch : public UIRootEx {
 public:
  Bound<widget::Button> btn_two{this, "Anchor/btn_two"};
  Bound<widget::Button> btn_computer{this, "Anchor/btn_computer"};
  Bound<widget::Button> btn_quit{this, "AnchorTopRight/btn_quit"};

  void Initialize() override {
    UIRootEx::Initialize();
    btn_two->clicked.set([this] { begin(false); });
    btn_computer->clicked.set([this] { begin(true); });
    btn_quit->clicked.set([] { engine::World::current().requestQuit(); });
  }

 private:
  static void begin(bool againstComputer) {
    const auto text = [](std::string_view key) { return StringManager::Instance().GetString(key); };
    LocalMatch match;
    match.seats[0].name = text(againstComputer ? "local_match_you" : "local_match_player_1");
    match.seats[1] = {againstComputer ? "local_match_computer" : text("local_match_player_2"),
                      againstComputer};
    GameGlobal::Instance().localMatch = match;
    GameGlobal::Instance().ChangeScene(GameGlobal::SCENE::SCENE_GAME);
  }
};
const engine::ComponentClass<GUILocalMatch> registered{"GUILocalMatch"};

}  // namespace
