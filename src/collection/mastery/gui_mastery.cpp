// The mastery screen: a tab for each kind of item.
#include "app/game_global.h"
#include "app/visited_contents.h"
#include "collection/mastery/board_panel.h"
#include "core/saved.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/corner_widgets.h"
#include "net/messages/mastery.h"
#include "platform/front/share.h"
#include "ui/direct_move_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "ui/tabs.h"
#include "ui/template_class.h"
#include "ui/ui_root_ex.h"

namespace {

using TYPE = Define::MASTERY_TYPE;
using Panel = GUIMasteryChildPanel;

// A kind is open as soon as it has at least one open board.
bool isOpen(int32_t masteryType) { return !tables().GetOpenMasteryTable(masteryType).empty(); }

// Owns the four tabs and stands between the network and the panels: replies and events arrive here
// and go to the panel on show if they concern its board. Panels are set up when their tab is first
// selected and released together with the screen.
class GUIMastery : public UIRootEx {
 public:
  void Initialize() override;
  void Release() override;
  bool OnBackKey() override;

 private:
  void subscribe();
  void SelectedTab(int32_t type);
  void UpdateContent();
  void ShowGuideCtrl();
  engine::Ref<Panel> shown() { return tabs_.panel<Panel>(tabs_.current()); }

  static constexpr const char *chapter = "Prefab/GUI/Mastery/MASTERY_UI_CHAPTER",
                              *panel = "GUIMasteryChildPanel";
  Tabs<int32_t> tabs_{this,
                      {{TYPE::GOODS, "Anchor/tab/btn_tab_1", "Anchor/chapter", chapter, panel},
                       {TYPE::SKILLCARD, "Anchor/tab/btn_tab_2", "Anchor/chapter_skillcard", chapter, panel},
                       {TYPE::CHARACTER, "Anchor/tab/btn_tab_3", "Anchor/chapter_character", chapter, panel},
                       {TYPE::DICE, "Anchor/tab/btn_tab_4", "Anchor/chapter_dice", chapter, panel}}};
  items::Part bag_{this, "Anchor/btn_fragment"}, guideButton_{this, "AnchorTopLeft/btn_guide"},
      corner_{this, "AnchorTopRight"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};
  // Must be filled before the run reply is handled, because the reply handler passes it on to the
  // panel.
  EVENT_MASTERY_INFO outcome_;  // the result of the run whose reply is being handled
};
const TemplateClass<GUIMastery> screen{"GUIMastery", "MASTERY_UI_ROOT"};

void GUIMastery::Initialize() {
  UIRootEx::Initialize();
  InitBack([] { global().ChangeScene(SCENE::SCENE_LOBBY); });
  items::onTap(*bag_, *this, [this] { open({.popupType = PopupType::MASTERY_FRAGMENT_BAG}); });
  auto& corner = corner_->getOrAdd<UICaptureOrGuideButton>();
  corner.Initialize();
  corner.OnCaptureClick = shareScreen;
  subscribe();

  // Set before the first tab is opened below, since SelectedTab is what initializes the panel.
  tabs_.opened = [this](int32_t type) { SelectedTab(type); };
  tabs_.whyNot = [](int32_t type) { return isOpen(type) ? Refusal() : Refusal::toast("mastery_wait"); };
  for (const mastery::Kind& kind : mastery::kinds()) tabs_.lock(kind.type, !isOpen(kind.type));
  // Opens the first kind that has a board. If there is none, no panel gets filled, but the tab
  // marks and the corner are still brought up to date.
  const auto first = std::ranges::find_if(mastery::kinds(), isOpen, &mastery::Kind::type);
  if (first != mastery::kinds().end())
    tabs_.open(first->type);
  else
    UpdateContent();
  ShowGuideCtrl();
}

void GUIMastery::subscribe() {
  engine::Broker& broker = engine::Broker::common();
  listen(broker.received<EVENT_MASTERY_INFO>(), [this](const EVENT_MASTERY_INFO& told) { outcome_ = told; });
  listen(broker.received<EVENT_MASTERY_UPDATE_CONTENT>(),
         [this](const EVENT_MASTERY_UPDATE_CONTENT&) { UpdateContent(); });
  // Selecting the same row again also clears effects and hides the probabilities, which a plain
  // UpdateContent leaves alone.
  listen(broker.received<EVENT_MASTERY_GUI_REFRESH>(), [this](const EVENT_MASTERY_GUI_REFRESH&) {
    if (shown()) shown()->reselect();
  });
  on<P_GC_REFRESH_MASTERY_INFO>(*this, [this](const P_GC_REFRESH_MASTERY_INFO&) { UpdateContent(); });
  on<P_GC_MASTERY_RUN>(*this, [this](const P_GC_MASTERY_RUN& run) {
    // The panel on show plays the light first and refreshes afterwards. In the other case there is
    // nothing to wait for, so the content is updated and a cleared mission announced at once.
    if (shown() && shown()->shows(run.info.id)) return shown()->Recieve_GC_MASTERY_RUN(run, outcome_);
    // Otherwise the player has opened another board since.
    UpdateContent();
    if (outcome_.IsClear) Panel::announceMission();
  });
  on<P_GC_MASTERY_REWARD>(*this, [this](const P_GC_MASTERY_REWARD& reward) {
    // A reward for another board needs nothing here: that board is read afresh when it is
    // selected.
    if (shown() && shown()->shows(reward.info.id)) shown()->OnRecive_GC_MASTERY_REWARD(reward);
  });
}

void GUIMastery::Release() {
  for (const mastery::Kind& kind : mastery::kinds())
    if (const auto made = tabs_.panel<Panel>(kind.type)) made->Release();
  UIRootEx::Release();
}

// While a run is shown, the back key ends the show like a tap does and is used up; otherwise false
// leaves the key to the usual handling.
bool GUIMastery::OnBackKey() {
  if (!shown() || !shown()->TouchBlock()) return false;
  shown()->OnEffectSkip();
  return true;
}

void GUIMastery::SelectedTab(int32_t type) {
  // The type serves as an index, which works because the table of kinds is sorted by type and has
  // an entry for each.
  if (!shown()->isInitialized()) shown()->Initialize(*this, mastery::kinds()[type]);
  shown()->OnVisible();
  UpdateContent();
}

// Marks the tabs whose kind has fragments to spend, then refreshes the visible panel. Panels in
// the background are left as they are, because SelectedTab calls this again when they come up.
void GUIMastery::UpdateContent() {
  for (const mastery::Kind& kind : mastery::kinds()) tabs_.mark(kind.type, hasMasteryFragments(kind.type));
  if (shown()) shown()->UpdateContent();
  corner_->getOrAdd<UICaptureOrGuideButton>().UpdateContents();
}

void GUIMastery::ShowGuideCtrl() {
  guideCtrl_->Init([] { return EContent::MasteryGoods; }, object(), guideButton_.get());
  const Saved<bool> wasShown{"MASTERY_0"};
  // The guide opens by itself on the first visit. The flag is saved before it is shown, so closing
  // the game with the guide open doesn't bring it back.
  if (!wasShown) {
    wasShown.set(true);
    guideCtrl_->Show(true);
  }
}

struct MasterySceneMessage : SceneMessageEx {
  void Initialize() override {
    SceneMessageEx::Initialize();
    // The icon counts as visited just when there are fragments of some kind as the scene starts.
    if (hasMasteryFragments(TYPE::ALL))
      visitedContents().VisitInstantNewIcon(UIDefine::UIInstantNewIconType::MASTERY);
    if (DirectMoveManager& moves = DirectMoveManager::Instance(); moves.HasWork()) moves.DoWork();
  }
};
const Scene<MasterySceneMessage> scene{SCENE::SCENE_MASTERY, "GUIMastery",
                                       "Prefab/GUI/Mastery/MASTERY_UI_ROOT"};

}  // namespace
