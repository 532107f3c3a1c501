// The card that opens a stage.
#include "tutorial/story/storymode_manager.h"
#include "ui/kit.h"

namespace {

class POPUP_story_popup_title : public PopupWith<StoryTitleArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    title_->setText(arg().title);
    number_->setText(arg().number);
    start(Co_WaitAndClose());
  }

 private:
  engine::Routine Co_WaitAndClose() {
    constexpr float shownFor = 2;
    BackButtonController::instance().WaitFor(shownFor);
    co_await engine::seconds(shownFor);
    StorymodeManager::Instance().MoveNext(true);
    closeUnlessMatchFollows(*this);
  }

  Bound<widget::Label> title_{this, "panel/ani/title"}, number_{this, "panel/ani/number"};
};
const Popup<POPUP_story_popup_title> registered{"POPUP_story_popup_title"};

// A line of a synopsis, for templates that change it as they go.
struct SynopsysStringController : engine::Component {
  engine::Ref<widget::Label> _uiSynopsysString;
  void ChangeString(const std::string& key) {
    if (_uiSynopsysString) _uiSynopsysString->setText(key.empty() || key == "none" ? "" : text::of(key));
  }
  void fields(engine::FieldVisitor& f) override { f("_uiSynopsysString", _uiSynopsysString); }
};
const engine::ComponentClass<SynopsysStringController> synopsis{
    "SynopsysStringController", {{"ChangeString", &SynopsysStringController::ChangeString}}};

}  // namespace
