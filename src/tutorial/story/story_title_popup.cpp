// The card that opens a stage, and two small components for the templates of the story's scenes.
#include "engine/log.h"
#include "tutorial/story/storymode_manager.h"
#include "ui/kit.h"
#include "widgets/panel.h"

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

// Logs in each frame how a label of a scene is drawn, as a help for those who make scenes.
struct STORY_SCENE_1Test : engine::Component {
  engine::Ref<widget::Label> textLabel;
  engine::Ref<engine::Object> panel, panelGo, textPanelGo;
  float accmu = 0, time = 1;

  void update() override {
    const auto tell = [](std::string_view what, const auto& value) {
      engine::log(text::format("{0} {1}", std::string(what), value));
    };
    const auto drawn = panel ? panel->get<widget::Panel>() : nullptr;
    if (!textLabel || !drawn || !panelGo) return;
    tell("textLabel.ambigiousFont", textLabel->font());
    tell("textLabel.gameObject.activeInHierarchy", int32_t(textLabel->object().activeInHierarchy()));
    tell("panel.depth", int32_t(drawn->depth()));
    tell("panelGo.activeInHierarchy", int32_t(panelGo->activeInHierarchy()));
    tell("textLabel.localScale", double(textLabel->object().scale().x));
    tell("textLabel.text", textLabel->text());
    tell("textLabel.layer", int32_t(textLabel->object().layer()));
  }
  void fields(engine::FieldVisitor& f) override {
    f("textLabel", textLabel);
    f("panel", panel);
    f("panelGo", panelGo);
    f("textPanelGo", textPanelGo);
    f("accmu", accmu);
    f("time", time);
  }
};
const engine::ComponentClass<STORY_SCENE_1Test> sceneTest{"STORY_SCENE_1Test"};

}  // namespace
