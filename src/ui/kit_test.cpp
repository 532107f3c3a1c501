// The forms that screens are made of, on a screen that is entered and left like any other.
#include "ui/kit.h"

#include <gmock/gmock.h>

#include "data/records/rows_guide.h"
#include "testing/playing.h"
#include "ui/guide_ctrl.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/search_box.h"
#include "ui/tab_binders.h"
#include "ui/test_ui.h"
#include "ui/while_allowed.h"

namespace {

using engine::Object;
using engine::Ref;
using engine::Routine;
using testing::ElementsAre;

struct NumberRow : ListRow<int> {
  Bound<widget::Label> name{this, "name"};
  void Show(const int& number) override { name->setText("no. " + std::to_string(number)); }
};

enum class Tab { list, parts, window };
struct News {
  engine::Event<int> came;
};

struct GUIKit : UIRootEx {
  Rows<NumberRow> rows{this, "Anchor/list/ScrollView", "Anchor/list/row"};
  Tabs<Tab> tabs{this,
                 {{Tab::list, "Anchor/tab/btn_list", "Anchor/list"},
                  {Tab::parts, "Anchor/tab/btn_parts", "Anchor/parts"},
                  {Tab::window, "Anchor/tab/btn_window", "Anchor/pivot", "Prefab/frames/price_button"}}};
  Countdown remain{this, "Anchor/parts/time"};
  std::string told;
  int price = 85;

  void Initialize() override {
    UIRootEx::Initialize();
    InitBack();
    listen(gameState<News>().came, &GUIKit::hear);
    tabs.open(Tab::list);
  }
  Routine hear(int news) {
    told += std::to_string(news);
    co_return;
  }
  Routine sell() { told += co_await confirm("Sell?") ? "yes" : "no"; }
  Routine buy() {
    const auto whyNot = [this] { return price < 0 ? Refusal::dialog("error_popup_full") : Refusal(); };
    const auto question = [this] { return "Price: " + std::to_string(price); };
    told += co_await askWhileAllowed(whyNot, question) ? "yes" : "no";
  }
  Routine reveal() { told += co_await playSkippable(object(), "reveal") ? "skipped" : "watched"; }
  Routine hold() {
    const InputHold held;
    co_await engine::seconds(100);
  }
  void OnRevealed() { told += "revealed "; }
};
const TemplateClass<GUIKit> screenClass{"GUIKit", "KIT_SAMPLES", {{"OnRevealed", &GUIKit::OnRevealed}}};

// A scene that the game has no controller for.
constexpr auto kitScene = SCENE::SCENE_GOODS_old;
struct KitSceneMessage : SceneMessageEx {};
const Scene<KitSceneMessage> kit{kitScene, "GUIKit", "Prefab/KIT_SAMPLES"};

struct Kit : UiTest {
  Kit() {
    go(SCENE::SCENE_LOBBY);
    go(kitScene);
    screen = world.findComponent<GUIKit>();
  }
  void go(SceneKind scene) {
    game().ChangeScene(scene);
    pass(0.5);
  }
  Ref<GUIKit> screen;
};

TEST_F(Kit, AScreenIsEnteredTenTimesAndStillWorks) {
  for (int visit = 0; visit < 10; ++visit) {
    screen->told.clear();
    gameState<News>().came(visit);
    EXPECT_EQ(screen->told, std::to_string(visit)) << "heard exactly once";
    if (visit % 2 == 0)
      back();
    else
      tap("btn_back");
    pass(0.5);
    ASSERT_EQ(game().currentScene, SCENE::SCENE_LOBBY) << visit;
    gameState<News>().came(99);
    EXPECT_EQ(screen->told, std::to_string(visit)) << "not while it is away";
    go(kitScene);
    ASSERT_TRUE(screen && screen->object().active());
  }
}

TEST_F(Kit, ConfirmAnswersOnce) {
  const struct {
    std::function<void()> act;
    const char* told;
  } cases[] = {{[&] { tap("btn_ok"); }, "yes"},
               {[&] { tap("btn_cancel"); }, "no"},
               {[&] { back(); }, "no"},
               {[&] { PopupManager::CloseAllPopup(); }, "no"},
               {[&] { screen->Release(); }, ""}};
  for (const auto& [act, told] : cases) {
    screen->told.clear();
    screen->start(screen->sell());
    pass(0.4);
    act();
    pass(0.4);
    EXPECT_EQ(screen->told, told);
    EXPECT_EQ(GUIManager::openPopups(), 0) << told;
  }
}

TEST_F(Kit, AQuestionIsAskedAnewWhenItChangesAndEndsWithItsSubject) {
  const auto shownText = [] { return PopupManager::GetPopupRoot(PopupType::OKCANCEL)->_PopupInfo.message; };
  screen->start(screen->buy());
  pass(0.4);
  screen->price = 100;
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(screen->told, "") << "that was meant for the old price";
  EXPECT_EQ(shownText(), "Price: 100");
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(screen->told, "yes");

  screen->start(screen->buy());
  pass(0.4);
  screen->price = -1;
  pass(1);
  EXPECT_EQ(screen->told, "yesno");
  EXPECT_TRUE(PopupManager::GetPopupRoot(PopupType::OK)) << "tells why";
  tap("btn_ok");
  pass(0.5);
  screen->start(screen->buy());
  pass(0.5);
  EXPECT_EQ(screen->told, "yesnono");
  EXPECT_FALSE(PopupManager::GetPopupRoot(PopupType::OKCANCEL));
  screen->price = 1;
  screen->start(screen->buy());
  screen->Release();
  pass(0.5);
  EXPECT_EQ(GUIManager::openPopups(), 0);
}

TEST_F(Kit, ActionsAndChildrenDieWithTheVisitThatAsked) {
  for (const bool left : {false, true}) {
    bool done = false;
    screen->open({.okAction = [&] { done = true; }});
    if (left) {
      screen->Release();
      screen->Initialize();
    }
    pass(0.4);
    tap("btn_ok");
    pass(0.4);
    EXPECT_EQ(done, !left);
  }
  const Ref<Object> child = screen->openChild({.popupType = PopupType::OPTION});
  screen->Release();
  pass(0.4);
  EXPECT_FALSE(child);
}

TEST_F(Kit, StackedDialogsCloseTopFirstAndThenTheScreenIsLeft) {
  const Ref<Object> lower = screen->open({.popupType = PopupType::OPTION});
  const Ref<Object> upper = screen->open({.popupType = PopupType::OKCANCEL, .message = "?"});
  pass(0.4);
  back();
  EXPECT_TRUE(lower && !upper);
  back();
  EXPECT_FALSE(lower);
  EXPECT_EQ(game().currentScene, kitScene);
  back();
  EXPECT_EQ(game().currentScene, SCENE::SCENE_LOBBY);
}

TEST_F(Kit, ThreeThousandRowsScrollFilterAndSort) {
  auto& rows = screen->rows;
  std::vector<int> numbers(3000), tapped;
  std::iota(numbers.begin(), numbers.end(), 0);
  rows.tapped = [&](int number) { tapped.push_back(number); };
  const auto tapRow = [&](size_t index) {
    pass(0.2);
    ASSERT_TRUE(rows.row(index)) << index;
    EXPECT_EQ(rows.row(index)->name->text(), "no. " + std::to_string(rows[index]));
    tap(rows.row(index)->object());
  };
  rows.set(numbers);
  tapRow(1);
  drag({0, -150}, {0, 130});
  EXPECT_FALSE(rows.row(0)) << "a drag on a row scrolls";
  rows.scrollTo(2999);
  tapRow(2999);
  rows.update(numbers);
  tapRow(2998);
  rows.filter([](int number) { return number % 1000 == 7; });
  tapRow(0);
  rows.sort(std::greater());
  tapRow(0);
  EXPECT_THAT(tapped, ElementsAre(1, 2999, 2998, 7, 2007));
  EXPECT_LE(rows.grid()->LstItem().size(), 6u);

  EXPECT_FALSE(shown("empty"));
  rows.filter([](int) { return false; });
  EXPECT_TRUE(shown("empty"));
}

struct KitInUse : Playing {
  GUIKit& enter() {
    go(kitScene);
    return *world().findComponent<GUIKit>();
  }
};

TEST_F(KitInUse, ALongListIsFilteredAsOneTypes) {
  GUIKit& screen = enter();
  std::vector<int> numbers(3000);
  std::iota(numbers.begin(), numbers.end(), 0);
  screen.rows.set(numbers);
  auto& search = *screen.object().inChildren<UISearchController>(true);
  std::vector<std::string> reported;
  search.OnSearch = [&](const std::string& word) {
    reported.push_back(word);
    screen.rows.filter([matches = UISearchController::matcher(word)](int number) {
      return matches("no. " + std::to_string(number));
    });
  };
  search.Initialize();
  search.Show();
  for (const char* part : {"NO. ", "299"}) {
    engine::Input::get().type(part);
    pass(0.1);
  }
  pass(0.3);
  EXPECT_FALSE(sees("search/input/hint"));
  EXPECT_EQ(screen.rows.size(), 11u);
  EXPECT_TRUE(shows("no. 2990"));
  picture("kit_search");
  tap("search/input/btn_close");
  EXPECT_EQ(screen.rows.size(), 3000u);
  tap("btn_parts");
  picture("kit_parts");
  EXPECT_THAT(reported, ElementsAre("NO. 299", "")) << "once the typing pauses, and when the box closes";
}

TEST_F(KitInUse, TheSortMenuTellsTheChoiceOrFoldsAtATapBesideIt) {
  GUIKit& screen = enter();
  UIDefine::SortButton2 menu;
  std::vector<int32_t> chosen;
  menu.Init(
      the("Anchor/sort"),
      [&](int32_t state) {
        chosen.push_back(state);
        menu.Set(state);
      },
      screen);
  menu.SetActiveBtns(true);
  tap("btn_Rating_Up");
  EXPECT_FALSE(sees("btn_Rating_Up"));
  menu.SetActiveBtns(true);
  pass(0.2);
  EXPECT_TRUE(sees("btn_Rating_Up/on") && !sees("btn_Latest_Up/on"));
  picture("kit_sort");
  tapAt({200, 200});
  EXPECT_FALSE(sees("btn_Rating_Up"));
  EXPECT_THAT(chosen, ElementsAre(UIDefine::SORT_STATE::GRADE_ASCENDING));
}

TEST_F(KitInUse, AGuideStepsOnByTapAndComesByItselfOnlyOnce) {
  const auto arrive = [this] {
    GUIKit& screen = enter();
    auto& guide = *screen.object().get<GuideCtrl>();
    guide.Init([] { return guideContent("Shop"); }, screen.object(),
               screen.object().find("Anchor/btn_search").get());
    guide.Show();
    pass(0.2);
  };
  arrive();
  EXPECT_TRUE(shows("Each tab has"));
  EXPECT_FALSE(canTap("btn_parts"));
  picture("kit_guide");
  tap("guide/bg");
  EXPECT_TRUE(shows("what it costs") && !shows("Each tab has"));
  back();
  EXPECT_FALSE(shows("what it costs"));
  EXPECT_EQ(scene(), kitScene) << "the back key has only ended the guide";

  restart();
  arrive();
  EXPECT_FALSE(shows("Each tab has"));
  tap("btn_search");
  EXPECT_TRUE(shows("Each tab has")) << "its button shows it again";
}

TEST_F(KitInUse, AShortcutShowsTheGuideOfTheScreenThatItLeadsTo) {
  using MOVE = UIDefine::DIRECT_MOVE_TYPE;
  GUIKit& screen = enter();
  screen.object().get<GuideCtrl>()->Init([] { return guideContent("Trial"); }, screen.object(), nullptr);
  const auto guidedBy = [&](int32_t move) {
    GuideCtrl::ShowGuide(move);
    pass(0.2);
    const bool guided = shows("what it costs");
    if (guided) tap("guide/bg");
    return guided;
  };
  EXPECT_FALSE(guidedBy(MOVE::SKILL_BOOK));
  EXPECT_TRUE(guidedBy(MOVE::SHOP));
  EXPECT_TRUE(guidedBy(MOVE::GUILD_AGIT))
      << "also once it was seen, and for a shortcut that no guide answers";
}

TEST_F(Kit, NothingIsTouchedWhileAHeldAnimationPlays) {
  screen->start(playHeld(screen->object(), "reveal"));
  tap("btn_parts");
  back();
  EXPECT_TRUE(screen->tabs.isOpen(Tab::list) && game().currentScene == kitScene);
  pass(5);
  tap("btn_parts");
  EXPECT_TRUE(screen->tabs.isOpen(Tab::parts));
}

TEST_F(Kit, TabsOpenTheirPagesUnlessRefused) {
  auto& tabs = screen->tabs;
  std::string& told = screen->told;
  bool locked = true;
  tabs.opened = [&](Tab tab) { told += std::to_string(int(tab)); };
  tabs.tappedAgain = [&](Tab) { told += "again"; };
  tabs.whyNot = [&](Tab tab) { return tab == Tab::window && locked ? Refusal::silent() : Refusal(); };
  tabs.lock(Tab::window, true);
  tabs.mark(Tab::list, true);
  EXPECT_TRUE(shown("btn_window/off/lock") && shown("btn_list/new") && !shown("btn_parts/new"));
  tap("btn_parts");
  tap("btn_parts");
  tap("btn_window");
  EXPECT_EQ(told, "1again");
  EXPECT_TRUE(shown("parts") && !shown("list") && tabs.button(Tab::parts).IsOn());

  const Object& pivot = *screen->object().find("Anchor/pivot");
  EXPECT_EQ(pivot.childCount(), 0u);
  locked = false;
  tap("btn_window");
  tap("btn_list");
  tap("btn_window");
  EXPECT_EQ(pivot.childCount(), 1u) << "made once";
  EXPECT_TRUE(shown("price_button") && !shown("parts"));
}

TEST_F(Kit, AnAnimationIsWatchedOrSkippedWithAllItsEvents) {
  const struct {
    std::function<void()> act;
    const char* told;
  } cases[] = {{[&] { tapAt({-144, 190}); }, "revealed skipped"},  // on a tab, which must not get it
               {[&] { back(); }, "revealed skipped"},
               {[&] { pass(5); }, "revealed watched"}};
  for (const auto& [act, told] : cases) {
    screen->told.clear();
    screen->start(screen->reveal());
    pass(0.2);
    act();
    EXPECT_EQ(screen->told, told);
    EXPECT_TRUE(screen->tabs.isOpen(Tab::list) && game().currentScene == kitScene);
  }
  pass(1);
  tap("btn_parts");
  EXPECT_TRUE(screen->tabs.isOpen(Tab::parts));
}

TEST_F(Kit, AHoldFreesOnlyWhatItTook) {
  screen->start(screen->hold());
  InputHold().release();
  EXPECT_TRUE(game().IsLockPacket()) << "nobody else frees it";
  game().ChangeScene(SCENE::SCENE_LOBBY, false, true);
  pass(0.5);
  EXPECT_FALSE(game().IsLockPacket()) << "it ends with its screen";

  InputHold brief(0.2f);
  pass(0.3);
  EXPECT_FALSE(game().IsLockPacket()) << "its time is over";

  InputHold old;
  game().ClearLock();
  const InputHold next;
  brief.release();
  old.release();
  EXPECT_TRUE(game().IsLockPacket());
}

TEST_F(Kit, ACountdownFollowsTheServersClock) {
  const auto text = [&] { return screen->object().findDeep("time")->get<widget::Label>()->text(); };
  TimeManager::SetUTCStandard(1000);
  screen->tabs.open(Tab::parts);
  screen->remain.until(1000 + 3725, Countdown::clock, [&] { screen->told += "over"; });
  EXPECT_EQ(text(), "01:02:05");
  screen->tabs.open(Tab::list);
  pass(2.2);
  screen->tabs.open(Tab::parts);
  pass(0.05);
  EXPECT_EQ(text(), "01:02:03");
  TimeManager::SetUTCStandard(9000);
  pass(2);
  EXPECT_EQ(text() + screen->told, "00:00:00over");
}

TEST_F(Kit, APickerKeepsItsCapAndTellsWhyNot) {
  Picker<int> picker{2, [] { return Refusal::dialog("error_popup_full"); }};
  picker.whyNot = [](int item) { return item == 13 ? Refusal::silent() : Refusal(); };
  for (const int item : {1, 13, 2, 1, 3}) picker.toggle(item);
  EXPECT_THAT(picker.items(), ElementsAre(2, 3));
  EXPECT_EQ(GUIManager::openPopups(), 0);
  EXPECT_FALSE(picker.add(4));
  EXPECT_EQ(GUIManager::openPopups(), 1);
  picker.setCap(4);
  picker.fill(std::vector{2, 13, 5, 6, 7});
  EXPECT_THAT(picker.items(), ElementsAre(2, 3, 5, 6));

  Picker<int> single{1};
  single.add(1);
  single.add(2);
  EXPECT_THAT(single.items(), ElementsAre(2));
}

}  // namespace
