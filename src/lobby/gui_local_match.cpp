// The screen on which a match on this device, or a practice match, is begun.
#include "app/game_global.h"
#include "engine/world.h"
#include "match/local/local_match.h"
#include "rules/play_type_helper.h"
#include "start/practice.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"
#include "ui/ui_root_ex.h"
#include "widgets/button.h"

namespace {

// None of the tap handlers captures the screen; each reaches what it needs through free or static
// calls.
class GUILocalMatch : public UIRootEx {
 public:
  Bound<widget::Button> btn_two{this, "Anchor/btn_two"};
  Bound<widget::Button> btn_computer{this, "Anchor/btn_computer"};
  Bound<widget::Button> btn_option{this, "AnchorTopLeft/btn_option"};
  Bound<widget::Button> btn_quit{this, "AnchorTopRight/btn_quit"};

  void Initialize() override {
    UIRootEx::Initialize();
    btn_two->clicked.set([] { beginLocalMatch(localMatch(LocalMatchKind::two)); });
    btn_computer->clicked.set([] { beginPracticeMatch(); });
    btn_option->clicked.set([] { PopupManager::ShowPopupEx({.popupType = PopupType::OPTION}); });
    btn_quit->clicked.set([] { engine::World::current().requestQuit(); });

    auto& again = GameGlobal::Instance()._QuickMatch;
    // A practice match that is to be played again starts as soon as the screen opens.
    // std::exchange clears the request while reading it, so the next visit waits for a tap. It
    // stands second on purpose: with another play type the first test fails and Use stays as it
    // was.
    if (PlayTypeHelper::IsPlayTypePractice(again.PlayType) && std::exchange(again.Use, false))
      beginPracticeMatch();
  }
};
const TemplateClass<GUILocalMatch> registered{"GUILocalMatch", "LOCAL_MATCH_UI_ROOT"};

}  // namespace
