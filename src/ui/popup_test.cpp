// Popups outside of the match: what they need of their templates, where they lie, and every way to close one.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/assets.h"
#include "engine/input.h"
#include "engine/settings.h"
#include "engine/world.h"
#include "testing/log_watch.h"
#include "text/string_manager.h"
#include "ui/back_button.h"
#include "ui/gui_manager.h"
#include "ui/message_dialogs.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/template_class.h"
#include "ui/test_ui.h"
#include "widgets/button.h"
#include "widgets/panel.h"

namespace {

using engine::Object;
using engine::Ref;
using testing::ElementsAre;

struct POPUP_undrawn : POPUP_Base {
  Bound<widget::Label> title{this, "Anchor/title"};
  Bound<widget::Button> ok{this, "Anchor/btn_ok"};
  Bound<Object> extra{this, "Anchor/later", mayBeMissing};
  Bound<widget::Label> elsewhere{this, "nowhere/label"};
};
const Popup<POPUP_undrawn> registered{"POPUP_undrawn"};

TEST(TemplateClassTest, LaysOutATemplateThatNobodyHasDrawn) {
  engine::World world;
  const Ref<Object> shown = engine::assets::instantiate("Prefab/GUI/UNDRAWN");
  ASSERT_TRUE(shown);
  const auto& popup = shown->add<POPUP_undrawn>();
  EXPECT_EQ(popup.title->object().path(), "UNDRAWN/Anchor/title");
  EXPECT_TRUE(popup.ok);
}

TEST(Bound, WritesWhatTheTemplateLacksToAHarmlessStandIn) {
  expectError("popup nowhere/label");
  expectError("popup Anchor/title");
  engine::World world;
  const auto& popup = Object::create("popup").add<POPUP_undrawn>();
  EXPECT_FALSE(popup.elsewhere);
  popup.elsewhere->setText("into the void");
  EXPECT_FALSE(popup.elsewhere->visible());
  EXPECT_EQ(&*popup.elsewhere, &*popup.title);

  // A mark in the template counts wherever its object stands.
  Object& deep = Object::create("deep", &Object::create("x", &popup.object()));
  deep.add<widget::Label>();
  deep.add<RUVBinding>()._path = "nowhere/label";
  EXPECT_EQ(&popup.elsewhere->object(), &deep);
}

TEST(Bound, OfTwoMarkersTheFirstIsBound) {
  engine::World world;
  Object& top = Object::create("top");
  for (const char* name : {"first", "second"}) Object::create(name, &top).add<RUVBinding>()._path = "title";
  std::vector<std::string> said;
  const int listener =
      engine::addLogListener([&](const engine::LogEntry& entry) { said.push_back(entry.text); });
  EXPECT_EQ(Bound<Object>(&top.add<widget::Widget>(), "title")->name(), "first");
  engine::removeLogListener(listener);
  EXPECT_THAT(said, ElementsAre("Binding Duplicate Key : title GameObjectName : second"));
}

struct PopupTest : UiTest {
  PopupTest() { game().currentScene = GameGlobal::SCENE::SCENE_LOBBY; }

  static int layerOf(const Ref<Object>& popup) {
    for (int i = 0; i < GUIManager::MAX_POPUP; ++i)
      if (GUIManager::Instance()->layer(i)._GoPopup == popup) return i;
    return -1;
  }
  Ref<Object> ask() {
    return PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                                      .message = "Leave?",
                                      .okAction = [this] { told += "ok "; },
                                      .cancelAction = [this] { told += "cancel "; },
                                      .endAniOkAction = [this] { told += "gone "; },
                                      .endAniCancelAction = [this] { told += "stayed "; }});
  }

  std::string told;
};

TEST_F(PopupTest, AnswersAndThenGoesAway) {
  const struct {
    const char* how;
    std::function<void()> answer;
    const char* expected;
  } cases[] = {{"yes", [&] { tap("btn_ok"); }, "ok gone "},
               {"no", [&] { tap("btn_cancel"); }, "cancel stayed "},
               {"beside it", [&] { tapAt({500, 300}); }, "cancel stayed "},
               {"back key", [&] { back(); }, "cancel stayed "}};
  for (const auto& [how, answer, expected] : cases) {
    told.clear();
    const Ref<Object> popup = ask();
    ASSERT_TRUE(popup);
    pass(0.4);
    answer();
    pass(0.4);
    EXPECT_EQ(told, expected) << how;
    EXPECT_FALSE(popup) << how;
    EXPECT_FALSE(GUIManager::Instance()->layer(0)._Pivot->active()) << how;
  }
}

TEST_F(PopupTest, ThatIsTakenAwayWhileItFadesEndsWithoutItsAction) {
  const Ref<Object> popup = ask();
  pass(0.4);
  PopupManager::ClosePopupEx(popup.get(), PopupInfo::EVENT_TYPE::OK), pass(0.05);
  ASSERT_TRUE(popup);
  PopupManager::CloseAllPopup(), pass(0.4);
  EXPECT_EQ(told, "");
}

TEST_F(PopupTest, OnlyTheFirstOfATypeIsAnnouncedButEachThatGoesAtOnce) {
  auto& manager = PopupManager::Instance();
  const auto added = manager.OnPopupTypesAdd.listen([&](int32_t) { told += "+"; });
  const auto removed = manager.OnPopupTypesRemove.listen([&](int32_t) { told += "-"; });
  const PopupInfo guide{.popupType = PopupType::GOODS_DECOMPOSITION_GUIDE};
  const Ref<Object> first = PopupManager::ShowPopupEx(guide), second = PopupManager::ShowPopupEx(guide);
  PopupManager::ClosePopupExImmediately(second.get()), PopupManager::ClosePopupExImmediately(first.get());
  EXPECT_EQ(told, "+--");
}

TEST_F(PopupTest, OfThoseThatWaitTheirTurnOnlyTheNewestComes) {
  const auto message = [&] {
    return world.findComponent<POPUP_common_popup_resize_ok>()->_PopupInfo.message;
  };
  const PopupInfo guide{.popupType = PopupType::GOODS_DECOMPOSITION_GUIDE};
  Ref<Object> open = PopupManager::ShowPopupEx(guide);
  PopupManager::ShowWaitPopupEx({.message = "older"}), PopupManager::ShowWaitPopupEx({.message = "newer"});
  pass(0.5);
  EXPECT_EQ(GUIManager::openPopups(), 1);
  PopupManager::ClosePopupEx(open.get());
  pass(0.5);
  EXPECT_EQ(message(), "newer");

  PopupManager::CloseAllPopup();
  open = PopupManager::ShowPopupEx(guide);
  PopupManager::CloseAndShowPopupEx(open.get(), {.message = "next"},
                                    [&] { told = open && open->active() ? "too early" : message(); });
  pass(0.5);
  EXPECT_EQ(told, "next");
}

TEST_F(PopupTest, WhoWaitsForThePopupsWaitsForTheOneThatFollowsToo) {
  struct Waiting : engine::Component {
    engine::Routine wait() {
      co_await util::WaitPopupAsync();
      isOver = true;
    }
    bool isOver = false;
  };
  auto& waiting = Object::create("waiting").add<Waiting>();
  const Ref<Object> open = PopupManager::ShowPopupEx({.message = "first"});
  waiting.start(waiting.wait());
  PopupManager::CloseAndShowPopupEx(open.get(), {.message = "second"});
  pass(1);
  EXPECT_FALSE(waiting.isOver);
  PopupManager::CloseAllPopup(), pass(1);
  EXPECT_TRUE(waiting.isOver);
}

TEST_F(PopupTest, TheBackKeyAsksBeforeTheGameEnds) {
  BackButtonController::instance();
  const auto ask = [&] {
    back();
    return GUIManager::openPopups() == 1;
  };
  EXPECT_TRUE(ask());
  EXPECT_FALSE(ask());  // the second press takes it away
  EXPECT_TRUE(ask());
  EXPECT_FALSE(world.quitting());
  tapAt({-160, -136});
  EXPECT_TRUE(world.quitting());
}

TEST_F(PopupTest, HearNothingWhileTheInputIsLocked) {
  ask();
  pass(0.4);
  global().SetActiveUICameraInput(false);
  global().SetActiveUICameraInput(false, 7, 0.5f);  // its holder forgets it
  tap("btn_ok");
  back();
  global().SetActiveUICameraInput(true);
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_EQ(told, "");
  global().SetActiveUICameraInput(true);  // once too often
  global().SetActiveUICameraInput(false);
  EXPECT_TRUE(global().IsLockPacket());
  global().ClearLock();
  tap("btn_ok");
  EXPECT_EQ(told, "ok ");
}

TEST_F(PopupTest, ToastsFollowEachOtherUntilOneIsUrgent) {
  const auto shown = [] {
    const auto* toast = GUIManager::Instance()->GetPopupRoot<POPUP_common_popup_resize_toast>();
    return toast ? toast->object().find("pivot/common/lblMessage")->get<widget::Label>()->text() : "";
  };
  PopupManager::ShowToastQueue("", "first", 1);
  PopupManager::ShowToastQueue("", "second", 2);
  PopupManager::ShowToastQueue("", "third", 1);
  pass(0.5);
  EXPECT_EQ(shown(), "first");
  pass(2.3);
  EXPECT_EQ(shown(), "second");
  PopupManager::ShowToast("urgent");
  EXPECT_EQ(shown(), "urgent");
  pass(2.5);
  EXPECT_EQ(shown(), "");
}

TEST_F(PopupTest, WaitingForAnAnswerLocksTheInput) {
  const auto covered = [] {
    const auto overlay = GUIManager::Instance()->_PivotAlwaysOnTop->find("COMMON_POPUP_WAITING_LOCK_PACKET");
    return overlay && overlay->active();
  };
  PopupManager::HideWaitLockPacket();  // nobody waits
  PopupManager::ShowWaitLockPacket();
  PopupManager::ShowWaitLockPacket();
  PopupManager::HideWaitLockPacket();
  EXPECT_TRUE(covered() && global().IsLockPacket());
  PopupManager::HideWaitLockPacket();
  EXPECT_FALSE(covered() || global().IsLockPacket());

  PopupManager::ShowWaitLockPacket();
  PopupManager::ShowWaitLockPacket();
  global().ClearLock();  // the connection is lost
  EXPECT_FALSE(covered() || global().IsLockPacket());
}

TEST_F(PopupTest, LieAboveTheUppermostOne) {
  const auto open = [](Ref<Object>& popup) {
    popup = Object::create("popup");
    popup->add<widget::Panel>().setDepth(3);
    Object::create("inner", popup.get()).add<widget::Panel>().setDepth(7);
    return GUIManager::Instance()->SetPopup(*popup, true) != nullptr;
  };
  Ref<Object> popups[5], another;
  for (int i = 0; i < 4; ++i) {
    ASSERT_TRUE(open(popups[i]));
    EXPECT_EQ(layerOf(popups[i]), i);
    EXPECT_EQ(popups[i]->get<widget::Panel>()->depth(), 51 + 10 * i);
    EXPECT_EQ(popups[i]->child(0).get<widget::Panel>()->depth(), 52 + 10 * i);
  }
  popups[1]->destroyNow();
  EXPECT_TRUE(open(popups[4]));
  EXPECT_EQ(layerOf(popups[4]), 4);
  EXPECT_FALSE(open(another));  // though there is a gap below
  EXPECT_FALSE(another);
}

}  // namespace
