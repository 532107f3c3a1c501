// Popups outside of the match: where they lie, and every way to close one.
#include "ui/popup_manager.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "engine/world.h"
#include "ui/gui_manager.h"
#include "ui/message_dialogs.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/test_ui.h"
#include "widgets/panel.h"

namespace {

using engine::Object;
using engine::Ref;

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
  } cases[] = {
      {"yes", [&] { tap("btn_ok"); }, "ok gone "},
      {"no", [&] { tap("btn_cancel"); }, "cancel stayed "},
      {"beside it", [&] { tapAt({500, 300}); }, "cancel stayed "},
      {"back key", [&] { back(); }, "cancel stayed "},
      {"by code", [] { PopupManager::ClosePopupEx(GUIManager::Instance()->layer(0)._GoPopup.get()); }, ""}};
  for (const auto& [how, answer, expected] : cases) {
    told.clear();
    ask();
    const Ref<Object> popup = ask();  // in place of the first
    ASSERT_TRUE(popup);
    pass(0.4);
    answer();
    pass(0.4);
    EXPECT_EQ(told, expected) << how;
    EXPECT_FALSE(popup || GUIManager::openPopups() > 0) << how;
    EXPECT_FALSE(GUIManager::Instance()->layer(0)._Pivot->active()) << how;
  }
}

TEST_F(PopupTest, WhileItFadesNothingAnswersItAgainAndTakenAwayItEndsWithoutItsAction) {
  const Ref<Object> popup = ask();
  pass(0.4);
  const engine::Vec3 yes = shown("btn_ok")->worldPosition();
  const auto soon = [&] {
    world.frame(0.01);
    engine::Input::get().endFrame();
  };
  PopupManager::ClosePopupEx(popup.get(), PopupInfo::EVENT_TYPE::OK);
  soon();
  for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) {
    engine::Input::get().touch(0, engine::Vec2(yes) * 360 + engine::Vec2{640, 360}, phase);
    soon();
  }
  engine::Input::get().press(engine::Key::escape);
  soon();
  ASSERT_TRUE(popup);
  popup->get<POPUP_Base>()->OnButton_btn_back_board();
  PopupManager::CloseAllPopup();
  pass(0.4);
  EXPECT_EQ(told, "");
}

TEST_F(PopupTest, OnlyTheFirstOfATypeIsAnnouncedButEachThatGoesAtOnceUnlessAllGo) {
  auto& manager = PopupManager::Instance();
  const auto added = manager.OnPopupTypesAdd.listen([&](PopupType::Type) { told += "+"; });
  const auto removed = manager.OnPopupTypesRemove.listen([&](PopupType::Type) { told += "-"; });
  const PopupInfo guide{.popupType = PopupType::GOODS_DECOMPOSITION_GUIDE};
  const Ref<Object> first = PopupManager::ShowPopupEx(guide), second = PopupManager::ShowPopupEx(guide);
  PopupManager::ClosePopupExImmediately(second.get());
  PopupManager::ClosePopupExImmediately(first.get());
  EXPECT_EQ(told, "+--");
  PopupManager::ShowPopupEx(guide);
  PopupManager::ShowPopupEx(guide);
  PopupManager::CloseAllPopup();
  EXPECT_EQ(GUIManager::openPopups(), 0);
  EXPECT_EQ(told, "+--+");
}

TEST_F(PopupTest, OfThoseThatWaitTheirTurnOnlyTheNewestComes) {
  const auto message = [&] {
    return world.findComponent<POPUP_common_popup_resize_ok>()->_PopupInfo.message;
  };
  const PopupInfo guide{.popupType = PopupType::GOODS_DECOMPOSITION_GUIDE};
  Ref<Object> open = PopupManager::ShowPopupEx(guide);
  PopupManager::ShowWaitPopupEx({.message = "older"});
  PopupManager::ShowWaitPopupEx({.message = "newer"});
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
  PopupManager::CloseAllPopup();
  pass(1);
  EXPECT_TRUE(waiting.isOver);
}

TEST_F(PopupTest, HearNothingWhileTheInputIsLocked) {
  ask();
  pass(0.4);
  InputHold hold;
  const InputHold brief(0.5f);
  tap("btn_ok");
  back();
  hold.release();
  EXPECT_FALSE(global().IsLockPacket());
  EXPECT_EQ(told, "");
  tap("btn_ok");
  EXPECT_EQ(told, "ok ");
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
