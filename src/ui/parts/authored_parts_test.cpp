// The small components as templates carry them: read from XML and copied, as the game does.
#include <gmock/gmock.h>

#include "core/resource_manager.h"
#include "data/settings/global_so.h"
#include "data/settings/settings_asset.h"
#include "engine/sprite_renderer.h"
#include "engine/template.h"
#include "testing/log_watch.h"
#include "testing/pictures.h"
#include "ui/bound.h"
#include "ui/parts/animators.h"
#include "ui/parts/clip_parts.h"
#include "ui/parts/drag_items.h"
#include "ui/parts/effect_parts.h"
#include "ui/parts/label_layout.h"
#include "ui/parts/moving_texts.h"
#include "ui/parts/object_tools.h"
#include "ui/parts/screen_shape.h"
#include "ui/spring_val.h"
#include "widgets/grid.h"
#include "widgets/test_screen.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct AuthoredParts : testing::Test, TestScreen {
  Ref<Object> top;
  ~AuthoredParts() override { Screen::resize(1280, 720); }

  // Loads other elements in place of the last ones.
  void load(const std::string& elements) {
    if (top) top->destroyNow();
    Object& holder = Object::create("holder");
    holder.setActive(false);
    Object& prototype = Object::create("top", &holder);
    TemplateReader reader([&](std::string_view) { return "<object>" + elements + "</object>"; });
    reader.read(prototype, "parts");
    EXPECT_THAT(reader.problems(), testing::IsEmpty());
    top = prototype.instantiate(&anchor);
    top->setName("top");
    holder.destroyNow();
  }
  Object& at(std::string_view path) const { return *top->find(path); }
  template <class T>
  T& the(std::string_view path = {}) const {
    return *(path.empty() ? *top : at(path)).template get<T>();
  }
  void showAgain() { top->setActive(false), top->setActive(true); }
  void swipe(Vec2 from, Vec2 way) {
    down(from), move(from + way * 0.5f), move(from + way), frame(3), up(from + way), frame(10);
  }
};

TEST_F(AuthoredParts, PlaceSizeAndOrderTheirObjects) {
  using Measure = float (*)(Object&);
  const Measure x = [](Object& it) { return it.position().x; },
                y = [](Object& it) { return it.position().y; },
                scale = [](Object& it) { return it.scale().x; },
                turn = [](Object& it) { return it.angles().z; },
                width = [](Object& it) { return float(it.get<Widget>()->width()); },
                depth = [](Object& it) { return float(it.get<Widget>()->depth()); },
                shown = [](Object& it) { return float(it.active()); },
                sparks = [](Object& it) { return float(it.all<ParticleSystem>().size()); },
                sparkSize = [](Object& it) { return it.get<ParticleSystem>()->sizeMultiplier; },
                queue = [](Object& it) { return float(it.get<Renderer>()->material().queue); };
  constexpr int wide = 1560, tablet = 960;  // by 720
  const auto with = [](const std::string& component, const std::string& kind = "widget") {
    return "<" + kind + R"( path="it" at="10,10"><component class=)" + component + "/></" + kind + ">";
  };
  const auto beside = [](const std::string& pivot) {
    return R"(<label path="text" width="101" height="40" text="Hi" pivot=")" + pivot + R"("/>)";
  };
  const auto icon = [](const std::string& side, const std::string& more = "") {
    return R"(<widget path="it"/><label path="text" width="100" height="40" pivot="topLeft" text="Hi">
      <component class="GUILabelIconAttacher" )" +
           more + R"(><_labelIconAttacherInfo _uiWidget="it" _padding="5,3" _algin=")" + side +
           R"("/></component></label>)";
  };
  const auto pushed = [&](const std::string& edge) {
    return beside("center") + R"(<widget path="it" width="20" height="20"/>
      <component class="UILabelIconPusher" _icons="it" _label="text" _offset="4" _pivotEdge=")" +
           edge + R"("/>)";
  };
  const std::string aspect = R"("AspectHelper" _overPos="-70,0" _overScale="2,2,2" _commonPos="10,10")",
                    cells = R"(<grid path="grid" cellWidth="50"><widget path="{first,it}"/>
                      <component class="AspectHelperGrid" _overSize="30,30"/></grid>)",
                    three = R"(<particles path="{a,b,it}"/><component class="OnEnablePrticleRenderQueue" )";
  const struct {
    std::string elements;
    Measure measure;
    float expected;
    int screenWidth = 1280;
  } cases[] = {
      {icon("RIGHT"), x, 105},
      {icon("LEFT"), x, 5},
      {icon("TOP"), x, 55},
      {icon("BOTTOM"), y, -37},
      {icon("RIGHT", R"(_startOnce="1")"), x, 0},
      {beside("center") +
           with(R"("GUIWidgetAlignmentHelper" _Target="text" _TargetIs="RIGHT" _Padding="10")"),
       x, -60},
      {beside("left") + with(R"("GUIWidgetAlignmentHelper" _Target="text" _Padding="10")"), x, 111},
      {beside("right") + with(R"("GUIWidgetAlignmentHelper" _Target="text" _Padding="10")"), x, 10},
      {beside("left") + with(R"("GUIWidgetResizer" _goTarget="text")"), width, 121},
      {R"(<object path="none"/>)" + with(R"("GUIWidgetResizer" _goTarget="none" _minRange="50,0")"), width,
       50},
      {pushed("Right"), x, 64.5f},
      {pushed("Left"), x, -64.5f},
      {pushed("Top"), y, 34},
      {pushed("Bottom"), y, -34},
      {beside("center") + with(R"("MoveByLabel" _baseLabel="text" _baseWidth="61")"), x, 30},
      {beside("center") + with(R"("MoveByLabel" _baseLabel="text" _baseWidth="110")"), x, 10},
      {beside("center") + with(R"("MoveByLabel" _baseLabel="text" _moveType="HEIGHT")"), y, 20},
      {R"(<table path="rows" columns="1"><widget path="it" width="80" height="20"/>
          <component class="UIWhenRepositionChildPositionUpdate" IsUpdateLocalPositionX="1" LocalPositionX="7"/>
          </table>)",
       x, 7},
      {with(R"("UIWidgetDepthHelper" _widget="it" _depth="44")"), depth, 44},
      {with(R"("FixTextureSize" _texture="it" _textureWidth="33" _textureHeight="9")"), width, 33},
      {with(R"("LeftAnchor")"), x, -130, wide},
      {with(R"("LeftAnchor")"), x, 10, tablet},
      {with(R"("ScreenRateScaleController")"), scale, 1.21875f, wide},
      {with(R"("ScreenRateScaleController")"), scale, 1, tablet},
      {with(R"("ScreenRateScaleController" defaultScale="1")"), scale, 1.3333f, tablet},
      {with(aspect), x, -70, tablet},
      {with(aspect), scale, 2, tablet},
      {with(aspect), x, 10},
      {with(R"("AspectHelper")"), x, 10, tablet},
      {cells, x, 30, tablet},
      {cells, x, 50},
      {with(R"("ActiveObjectByPlatform" _goIOS="it")"), shown, 0},
      {with(R"("FinallyActive" type="Off" seconds="0.1")"), shown, 0},
      {with(R"("FinallyActive" type="Off" seconds="2")"), shown, 1},
      {with(R"("RandomTransform" randomList="3,0|3,1")"), x, 3},
      {with(R"("RandomTransform" transformType="Scale" randomList="4,4,4")"), scale, 4},
      {with(R"("RandomTransform" transformType="Rotation" randomList="0,0,30")"), turn, 30},
      {with(R"("TweenRotation360" from="0,0,0" to="0,0,360" duration="1.6")"), turn, 90},
      {with(R"("ParticleDestroyer" _type="ALL")", "particles"), sparks, 0},
      {with(R"("ParticleDestroyer" _type="MINIGAME")", "particles"), sparks, 1},
      {with(R"("ParticleSystemStartSize" _Scale="2" _exclude_scene="22")", "particles"), sparkSize, 1.5f,
       tablet},
      {with(R"("ParticleSystemStartSize" _Scale="2" _exclude_scene="22")", "particles"), sparkSize, 2, wide},
      {with(R"("ParticleSystemStartSize" _Scale="2")", "particles"), sparkSize, 1},  // there is no scene yet
      {three + R"(renderQueue="3100"/>)", queue, 3100},
      {three + R"(renderQueue="3100" mode="HierarchyAdd"/>)", queue, 3102},
      {with(R"("RenderQueueController" _renderQueue="3500")", "particles"), queue, 3500},
      {with(R"("RenderQueueController")", "particles"), queue, 3000},
  };
  for (const auto& [elements, measure, expected, screenWidth] : cases) {
    SCOPED_TRACE(elements);
    Screen::resize(screenWidth, 720), frame();
    load(elements), frame(4);
    const bool isPlace = measure == x || measure == y;
    EXPECT_NEAR(measure(*top->findDeep("it")), expected, isPlace ? 0.2f : 0.001f);
  }
}

TEST_F(AuthoredParts, FollowWhatChangesLater) {
  load(R"(<widget path="{icon,badge,pushed}" width="20" height="20"/>
    <label path="text" pivot="left" text="Hi">
      <component class="GUILabelIconAttacher"><_labelIconAttacherInfo _uiWidget="icon" _algin="RIGHT"/></component>
      <component class="GUILabelIconAttacherActive" SelfGO="icon" TargetGO="badge"/>
      <component class="UILabelIconPusher" _icons="pushed" _label="text" _pivotEdge="Right"/>
    </label>
    <widget path="pinned" at="0,90"><component class="FixObjectPostion"/></widget>
    <row path="handle" at="0,-200" width="100" height="100"/>)");
  Label& text = the<Label>("text");
  frame(2), text.setText("A longer text"), frame(2);
  const float width = text.width();
  EXPECT_NEAR(at("pushed").position().x, width + 10, 0.2f);
  text.setText("Hi"), frame(2);
  EXPECT_NEAR(at("pushed").position().x, width + 10, 0.2f) << "it is never pulled back";

  at("badge").setActive(false);
  EXPECT_FLOAT_EQ(at("icon").position().x, text.width() + 11.5f);
  at("badge").setActive(true);
  EXPECT_FLOAT_EQ(at("icon").position().x, text.width() + 60);

  down({0, -200}), at("pinned").setPosition({50, 50}), frame();
  EXPECT_EQ(at("pinned").position().x, 50);
  up({0, -200}), frame();
  EXPECT_NEAR(at("pinned").position().y, 90, 0.01f);
}

TEST_F(AuthoredParts, MeasureAndReorderWhenAsked) {
  load(
      R"(<widget path="a/deep" width="101" height="30" depth="3"/><widget path="hidden" depth="1" active="0"/>
    <panel path="menu" depth="2"><component class="UIUpdatePanelDepth" _depth="70"/></panel>
    <component class="AddDepthHelper" _addDepthValue="10"/><component class="WidgetBoundsHelper"/>
    <viewport path="eye" size="5"><component class="OrthographicCameraBounds" topPercent="0.9"/></viewport>)");
  the<AddDepthHelper>().Apply();
  EXPECT_EQ(the<Widget>("a/deep").depth(), 13);
  EXPECT_EQ(the<Widget>("hidden").depth(), 11);
  the<WidgetBoundsHelper>().UpdateBounds(*top);
  EXPECT_EQ(the<WidgetBoundsHelper>().Width, 101);
  the<UIUpdatePanelDepth>("menu").Initialize(), the<UIUpdatePanelDepth>("menu").Refresh();
  EXPECT_EQ(the<Panel>("menu").depth(), 70);

  Screen::resize(1440, 720);
  the<Camera>("eye").size = 5, the<Camera>("eye").viewport = {0, 0, 1, 1};
  const auto& view = the<OrthographicCameraBounds>("eye");
  EXPECT_NEAR(view.Center().y, -0.5f, 0.001f);
  EXPECT_TRUE(view.IsInCharacterBoundary({-10, -5}) && !view.IsInCharacterBoundary({0, 4.1f}));
  for (int i = 0; i < 20; ++i) EXPECT_TRUE(view.IsInCharacterBoundary(view.GetRandomPositionInBoundary()));
}

TEST_F(AuthoredParts, TheTitleIsThatOfTheLanguage) {
  using Language = ResourceManager::LANGUAGE_TYPE;
  for (const auto& [language, name] :
       {std::pair(Language::LT_KOREAN, "LOGIN_TITLE"), std::pair(Language::LT_TAIWAN, "LOGIN_TITLE_CT")}) {
    ResourceManager::SetLangType(language);
    load(R"(<object path="LOGIN_{TITLE,TITLE_EN,TITLE_CT}"/><component class="BIControl" _GoBI="."/>)");
    EXPECT_THAT(TransformEx::GetChildAll(*top), testing::IsEmpty());
    the<BIControl>().ShowBI();
    EXPECT_THAT(TransformEx::GetChildAll(*top), ElementsAre(top->find(name)));
  }
}

TEST_F(AuthoredParts, FadeAndFillOverTime) {
  load(R"(<widget path="group"><widget path="inner" active="0"/></widget>
    <component class="TweenObjectAlphaPingPong" _goTarget="group" _isRecurcive="1" _from="0.2" _duration="1"
               _animationCurve="linear 0:0 0.5:1 1:1"/>
    <progress path="bar"><component class="UpdateUIProgressBarByTime" duration="2"/></progress>)");
  for (int round = 0; round < 2; ++round) {
    EXPECT_FLOAT_EQ(the<Widget>("group/inner").alpha(), 0.2f);
    EXPECT_EQ(the<ProgressBar>("bar").value(), 0);
    frame(5);
    EXPECT_NEAR(the<Widget>("group/inner").alpha(), 1, 0.01f);
    EXPECT_NEAR(the<ProgressBar>("bar").value(), 0.25f, 0.01f);
    frame(20);
    EXPECT_EQ(the<ProgressBar>("bar").value(), 1);
    showAgain();
  }
}

TEST_F(AuthoredParts, ANoticeClosesByItselfUnlessItIsHiddenBefore) {
  load(R"(<popup path="notice"><component class="DelayPopupOut" _seconds="1"/></popup>)");
  int told = 0;
  for (int twice = 0; twice < 2; ++twice)
    the<DelayPopupOut>("notice").SetAction(*anchor.get<Panel>(), [&] { ++told; });
  frame(8), showAgain(), frame(8);
  EXPECT_EQ(told, 0);
  frame(8);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(at("notice").active());
}

TEST_F(AuthoredParts, BadgesTakeTurns) {
  load(R"(<widget path="{one,two}" active="0"><component class="TweenAlpha" from="0" to="1" duration="1"
      curve="linear 0:0 0.5:1 1:0"/></widget>
    <component class="GUIWidgetAlphaRolling" _target1="one" _target2="two"/>)");
  the<GUIWidgetAlphaRolling>().Begin();
  std::string seen;
  for (int i = 0; i < 25; ++i) {
    frame();
    const float one = the<Widget>("one").alpha(), two = the<Widget>("two").alpha();
    EXPECT_LT(std::min(one, two), 0.01f) << i;
    if (const char now = one > two ? '1' : '2'; std::max(one, two) > 0.5f && !seen.ends_with(now))
      seen += now;
  }
  EXPECT_EQ(seen, "212");
  the<GUIWidgetAlphaRolling>().End(true, false), frame(3);
  EXPECT_EQ(the<Widget>("one").alpha(), 1);
  EXPECT_FALSE(at("two").active());
}

TEST_F(AuthoredParts, EditionsBreatheInStep) {
  load(R"(<widget path="{early,late}" alpha="0.9"><component class="EditionTweenAlpha"/></widget>)");
  std::vector<bool> looks;
  auto &early = the<EditionTweenAlpha>("early"), &late = the<EditionTweenAlpha>("late");
  early.Initialize(true, [&](bool look) { looks.push_back(look); });
  frame(3), late.Initialize(true), frame(2);
  const float before = early.value();
  EXPECT_EQ(late.value(), before);
  frame();
  EXPECT_NE(early.value(), before);
  frame(int(20 * util::LoadSo<GlobalSo>().editionTweenAlphaDuration));
  EXPECT_THAT(looks, ElementsAre(false, true));
  early.Initialize(false), frame();
  EXPECT_FLOAT_EQ(early.value(), 0.9f);
}

TEST_F(AuthoredParts, NumbersRunToTheirEnd) {
  load(R"(<component class="SmoothVal"/><component class="SpringVal" _MaxDiff="10"/>)");
  std::vector<int> steps;
  const auto note = [&](float value) { steps.push_back(int(std::lround(value))); };
  int arrived = 0;
  the<SmoothVal>().Play(note, 0, 0, 8, 100);
  the<SpringVal>().OnFinished = [&] { ++arrived; };
  the<SpringVal>().SetTargetVal(8), frame(3);
  EXPECT_NEAR(the<SpringVal>().CurVal, 3, 0.01f);
  frame(20);
  EXPECT_EQ(arrived, 1);
  top->setActive(false), the<SmoothVal>().Play(note, 1, 0, 50, 0);
  EXPECT_THAT(steps, ElementsAre(0, 1, 3, 6, 8, 50));
}

TEST_F(AuthoredParts, ClipsFollowEachOtherAndReachCode) {
  load(R"(<clip name="a" length="0.3"><event time="0.1" method="OnEvnet1"/></clip>
    <clip name="b" length="0.3"><event time="0.1" method="OnEvnet5"/>
      <event time="0.2" method="OnEventCharacterScaleMax"/></clip>
    <component class="AniControlSequence" _arrAnimation="b|a"/><component class="CommonAniEventHandler"/>
    <component class="LockIconAniEventHandler"/><component class="ActivationEventController"/>)");
  std::string told;
  the<CommonAniEventHandler>()._cbEvent1 = [&] { told += '1'; };
  the<CommonAniEventHandler>()._cbEvent5 = [&] { told += '5'; };
  the<LockIconAniEventHandler>()._cbCharacterScaleMax = [&] { told += 'x'; };
  the<ActivationEventController>()._action = [&] { told += '+'; };
  top->setActive(false), the<AniControlSequence>().ActiveAndPlay(), frame(12);
  EXPECT_EQ(told, "+5x1");
}

TEST_F(AuthoredParts, SoundsComeAfterTheirDelayAndWithTheirClip) {
  // Sounds that nobody has made tell when they are asked for.
  std::vector<std::string> asked;
  const int listener = addLogListener([&](const LogEntry& entry) {
    if (const size_t name = entry.text.find("Sound/"); name != entry.text.npos)
      asked.emplace_back(entry.text.substr(name));
  });
  load(R"(<clip name="open" length="1"/>
    <component class="AttachSound"><_soundDatas _soundClip="FX_Late" _delayTime="1"/></component>
    <component class="AnimationAttatchSound"><_soundDatas _animationClip="open" _soundClip="FX_Open"/></component>)");
  frame(7), showAgain(), frame(7);
  EXPECT_THAT(asked, ElementsAre());
  frame(5);
  for (int twice = 0; twice < 2; ++twice) the<ClipPlayer>().play("open"), frame(15);
  EXPECT_THAT(asked, ElementsAre("Sound/FX_Late", "Sound/FX_Open", "Sound/FX_Open"));
  removeLogListener(listener);
}

TEST_F(AuthoredParts, AGestureMovesTheStripOrTheListByHowItBegan) {
  const struct {
    Vec2 way;
    bool strip;
  } cases[] = {{{-80, 60}, true}, {{-60, 60}, false}};
  for (const auto& [way, strip] : cases) {
    load(R"(<list path="list" width="300" height="300">
      <list path="strip" width="300" height="100" at="0,100" movement="horizontal">
        <row path="cell_{1..8}" at="-100,0" step="100,0" width="100" height="100">
          <component class="UIDragScrollViewEx"/></row></list>
      <widget path="rest" at="0,-350" width="300" height="800"/></list>)");
    frame(2), swipe({0, 100}, way);
    EXPECT_EQ(at("list/strip").position().x < -20, strip);
    EXPECT_EQ(at("list").position().y > 20, !strip);
  }
}

TEST_F(AuthoredParts, ATappedRowComesIntoView) {
  load(R"(<list path="list" width="300" height="250" clipCenter="0,-125" cellHeight="100" itemsPerLine="1">
    <row path="Grid/row_{1..6}" width="300" height="100" pivot="top">
      <component class="UIInScrollViewOnClick" sizeY="100"/></row></list>)");
  const auto topOf = [&](const char* row) { return at(row).worldPosition().y * 360; };
  frame(2), tap({0, -225}), frame(20);
  EXPECT_NEAR(topOf("list/Grid/row_3"), -150, 1);
  tap({0, -25}), frame(20);
  EXPECT_NEAR(topOf("list/Grid/row_1"), 0, 1);
}

TEST_F(AuthoredParts, LongTextsSlideAndACursorBlinks) {
  load(R"(<panel path="window" clipping="soft" clipSize="100,40">
      <label path="text" width="140" text="Long"/>
      <component class="PingPongLabel" _Label="window/text" _Speed="50"/></panel>
    <label path="typed" text="Hi"><component class="UILabelLoopCursorBlink" _blinkString="_"/></label>)");
  float least = 0, most = 0;
  std::set<std::string> typed;
  EXPECT_NEAR(at("window/text").position().x, 24, 5.1f);
  frame(8);
  for (int i = 0; i < 40; ++i) {
    least = std::min(least, at("window/text").position().x);
    most = std::max(most, at("window/text").position().x);
    typed.insert(the<Label>("typed").text());
    frame();
  }
  EXPECT_NEAR(least, -30, 6);
  EXPECT_NEAR(most, 30, 6);
  EXPECT_THAT(typed, ElementsAre("Hi", "Hi_"));
}

TEST_F(AuthoredParts, ARunningTextStaysOnTopInACopyOfItsRow) {
  load(R"(<label path="row" width="60" text="A name that is too long"><component class="ScrollLabel"/></label>
    <panel path="carried" depth="9000"/>)");
  frame(3);
  Object& copy = at("row").instantiate(&at("carried"));
  frame(3);
  EXPECT_EQ(copy.allInChildren<Label>().size(), 3u) << "itself, the running text and its follower";
  EXPECT_EQ(copy.inChildren<Panel>()->depth(), 9001);
}

TEST_F(AuthoredParts, ASidewaysDragCountsByItsWeight) {
  for (const auto& [weight, starts] : {std::pair("2", true), std::pair("1", false)}) {
    load(R"(<row path="card" width="200" height="200">
      <component class="GUIRuvDragDropItem" cloneOnDrag="1" restriction="horizontal" _DeltaWeightX=")" +
         std::string(weight) + R"("/></row>)");
    frame(), down({}), move({40, -60});
    EXPECT_EQ(top->childCount(), starts ? 2u : 1u);
    up({40, -60}), frame(20);
    EXPECT_EQ(top->childCount(), 1u);
  }
}

TEST_F(AuthoredParts, OfTwoMarkersTheFirstIsBound) {
  load(R"(<object path="{first,second}"><component class="RUVBinding" _path="title"/></object>
    <component class="PathController"/>)");
  std::vector<std::string> said;
  const int listener = addLogListener([&](const LogEntry& entry) { said.push_back(entry.text); });
  EXPECT_EQ(Bound<Object>(top->components()[0].get(), "title")->name(), "first");
  removeLogListener(listener);
  EXPECT_THAT(said, ElementsAre("Binding Duplicate Key : title GameObjectName : second"));
}

TEST_F(AuthoredParts, TreesAreWalkedMovedAndPooled) {
  using namespace TransformEx;
  load(R"(<object path="big" scale="2"/><object path="hidden/star" /><object path="hidden" active="0"/>
    <particles path="star" at="5,0" shader="Sprites/Default"/>)");
  Object& star = at("star");
  SubstituteShader(*top, "Sprites/Default", "Sprites/TeamTint");
  EXPECT_EQ(star.get<Renderer>()->material().shader(), "Sprites/TeamTint");
  SetParent(star, &at("big"));
  EXPECT_EQ(star.position().x, 5);
  EXPECT_NEAR(star.scale().x, 0.5f, 0.001f);
  DeactivateChildren(*top, "star");
  EXPECT_TRUE(!star.active() && at("hidden/star").active());

  TransformPool pool(star, &at("big"));
  const Ref<Object> one = pool.Rent(), other = pool.Rent();
  pool.Return(*one), pool.Return(*one);
  EXPECT_EQ(pool.Rent(), one);
  EXPECT_NE(pool.Rent(), one);
  EXPECT_EQ(ChildOfIndex(at("big"), *other), 2);
  DestroyChildren(at("big")), frame();
  EXPECT_EQ(at("big").childCount(), 0u);
  EXPECT_FALSE(pool.Rent());
}

TEST_F(AuthoredParts, AnAdvertShowsItsOwnIconWithoutThePass) {
  load(R"(<object path="{ad,free}"/>)");
  UIFreeAdvertisingIcon icon;
  icon.Initialize(at("ad"), at("free")), icon.Initialize(at("free"), at("ad"));
  icon.Refresh();
  EXPECT_THAT(TransformEx::GetChildAll(*top), ElementsAre(top->find("ad")));
}

TEST_F(AuthoredParts, AStorySceneLastsAsLongAsItsClips) {
  load(R"(<object path="Camera/img_panel/update_animation"><clip name="{a,b}" length="1.5"/></object>
    <component class="UIStoryScene_1"/>)");
  the<UIStoryScene_1>().Initialize();
  EXPECT_EQ(the<UIStoryScene_1>().EndTime(), 3);
}

TEST_F(AuthoredParts, AnAnchorIsPlacedAnewWhenTheDeviceIsTurned) {
  load(R"(<anchor path="AnchorTop" enabled="0"><component class="AnchorController"/></anchor>)");
  frame(2);
  EXPECT_EQ(at("AnchorTop").position().y, 0);
  Screen::resize(720, 1280), frame(2);
  EXPECT_GT(at("AnchorTop").position().y, 300);
}

TEST_F(AuthoredParts, AChatIsScrolledByItsBarByDraggingAndByTheWheel) {
  load(R"(<scrollBar path="bar" at="200,0"/>
    <row path="chat" width="300" height="100"><label path="text" width="300" height="100" fontSize="20"/>
      <component class="UITextListEx" scrollBar="bar"/></row>)");
  auto& chat = the<UITextListEx>("chat");
  frame();
  for (int i = 15; i > 0; --i) chat.Add(std::to_string(i));
  the<ScrollBar>("bar").setValue(0.5f);
  EXPECT_EQ(the<Label>("chat/text").text(), "6\n7\n8\n9\n10");
  swipe({0, -20}, {0, 40});
  EXPECT_EQ(the<Label>("chat/text").text(), "8\n9\n10\n11\n12");
  EXPECT_NEAR(the<ScrollBar>("bar").value(), 0.7f, 0.01f);
  chat.onScroll(1);
  EXPECT_EQ(the<Label>("chat/text").text(), "5\n6\n7\n8\n9");
}

TEST_F(AuthoredParts, ParticlesFollowTheirPanelAndTheirGauge) {
  load(R"(<sprite path="below" sprite="common/white"/>
    <progress path="{now,before}" width="212"/>
    <panel path="panel" depth="50"><sprite path="own" sprite="common/white"/>
      <particles path="sparks" at="72,0" texture="Sprite/effect_star">
      <component class="ParticleScaleAlphaAdditive"/><component class="ParticlePanelQueueSync"/>
      <component class="ParticleGaugeMatcher" targetGauge="now" forwardGauge="before"/></particles></panel>)");
  auto& sparks = the<ParticleSystem>("panel/sparks");
  frame(), the<ParticleGaugeMatcher>("panel/sparks").Initialize();
  the<ProgressBar>("now").setValue(0.8f), the<ProgressBar>("before").setValue(0.5f);
  Screen::draw(), frame(2);
  EXPECT_GT(sparks.material().queue, 3000);
  EXPECT_EQ(sparks.material().queue, the<Panel>("panel").firstQueue());
  EXPECT_TRUE(sparks.material().texture());
  EXPECT_NEAR(sparks.material().get<Color>("_Center").r, 0.2f, 0.001f);
  // In the world, 30% of the gauge's 200 units, and 30 right of its middle.
  const Matrix toWorld = sparks.object().toWorld();
  EXPECT_NEAR(toWorld.direction(sparks.shapeScale).x * 360, 60, 0.1f);
  EXPECT_NEAR(toWorld.direction(sparks.shapePosition).x * 360, 30, 0.1f);
}

TEST_F(AuthoredParts, AllThatIsSeenOnOneSheet) {
  load(R"(<sprite path="ground" sprite="common/white" color="#3FA9F5" width="1280" height="720"/>
    <object path="price" at="-560,290"><sprite path="coin" sprite="common/ico_coin" width="40" height="40"/>
      <label path="text" pivot="left" fontSize="32" text="12,500">
        <component class="GUILabelIconAttacher">
          <_labelIconAttacherInfo _uiWidget="price/coin" _algin="RIGHT" _padding="26,0"/></component></label></object>
    <object path="tip" at="-130,290"><sprite path="frame" sprite="common/frame_toast" width="80" height="56"/>
      <label path="text" fontSize="24" text="A frame that grows with its text, and then downwards">
        <component class="GUIWidgetResizerFromLabel" _target="tip/frame" _padding="40,30" _maxWidth="360"/></label></object>
    <label path="line" at="200,310" pivot="topLeft" width="380" height="70" fontSize="28"
           text="A mark follows the last letter of this"><label path="mark" pivot="bottomLeft" text="NEW" color="#FFC93C"/>
      <component class="UILabelUpdatePositionByTargetLastStringPosition" _parentLabel="line" _label="line/mark" offset="8,0"/></label>
    <sprite path="plate_{1..4}" at="-465,170" step="310,0" sprite="common/frame_toast" width="290" height="56"/>
    <panel path="plate_1/window" clipping="soft" clipSize="260,50"><label path="text" fontSize="28" text="This text slides from end to end"/>
      <component class="PingPongLabel" _Label="plate_1/window/text"/></panel>
    <panel path="plate_2/window" clipping="soft" clipSize="260,50"><label path="scroll_text" fontSize="28"/>
      <component class="ScrollText" _speed="200"/></panel>
    <label path="plate_3/text" at="-130,0" pivot="left" width="260" fontSize="28" text="A name that is too long for its row">
      <component class="ScrollLabel"/></label>
    <label path="plate_4/text" at="-130,0" pivot="left" width="260" fontSize="28" text="Short name"><component class="ScrollLabel"/></label>
    <sprite path="chat" at="-420,10" sprite="common/frame_toast" width="380" height="200">
      <label path="text" width="340" height="170" fontSize="24" align="left"/><component class="UITextListEx"/></sprite>
    <panel path="world" depth="500">
      <picture path="plain" at="-100,0" scale="60" sprite="character/fox_happy"/>
      <picture path="tinted" at="100,0" scale="60" sprite="character/fox_happy"><component class="TeamSpriteTint" _HueShift="140" _Alpha="0.8"/></picture>
      <object path="pet" at="300,0"><picture path="body" scale="60" sprite="character/fox_happy"/>
        <component class="SimpleSpriteOutline" _Color="#FFC93C"/></object>
    </panel>
    <widget path="broken" at="520,0" width="128" height="128"><object path="cover"><component class="UITexturePreventSpriteImport"/></object></widget>
    <progress path="gauge" at="0,-230" width="612" height="48" value="0.6"/>
    <particles path="sparks" at="0,-230" texture="Sprite/effect_star" from="box" loop="1" rate="60" speed="0" size="24" queue="3600">
      <component class="ParticleScaleAlphaBlended"/><component class="ParticleGaugeMatcher" targetGauge="gauge"/></particles>)");
  frame();
  the<ScrollText>("plate_2/window").SetText("This text runs past for ever");
  for (const char* line :
       {"Mira: Hello!", "Tom: A line that is so long that it has to be wrapped", "Mira: Ready?"})
    the<UITextListEx>("chat").Add(line);
  the<ParticleGaugeMatcher>("sparks").Initialize();
  expectError("Sprite Import Error:/UIRoot/Anchor/top/broken");
  the<UITexturePreventSpriteImport>("broken/cover").Set(at("broken"), the<Widget>("broken"));
  for (const auto& picture : at("world").allInChildren<SpriteRenderer>()) picture->material().queue = 3500;
  frame(12), pictures::take("small_parts");

  EXPECT_EQ(the<Label>("line/mark").fontSize(), 28);
  EXPECT_FLOAT_EQ(the<SpriteRenderer>("world/tinted").material().get<float>("_Alpha"), 0.2f);
  const auto outline = at("world/pet/body").find("body_Outline");
  ASSERT_TRUE(outline);
  the<SimpleSpriteOutline>("world/pet").Clear(), at("broken/cover").setActive(false), frame();
  EXPECT_FALSE(outline || top->find("broken/cover"));
}

}  // namespace
