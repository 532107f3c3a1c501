// Parts of all kinds side by side: one table of what each does to its object, and one picture.
#include "engine/sprite_renderer.h"
#include "testing/log_watch.h"
#include "testing/pictures.h"
#include "ui/parts/effect_parts.h"
#include "ui/parts/label_layout.h"
#include "ui/parts/moving_texts.h"
#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;

struct AuthoredParts : PartsScreen {};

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
      {with(R"("TweenRotation360" from="60,0,0" to="0,0,60" duration="0.8")"), turn, 42.426f},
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
    Screen::resize(screenWidth, 720);
    frame();
    load(elements);
    frame(4);
    const bool isPlace = measure == x || measure == y;
    EXPECT_NEAR(measure(*top->findDeep("it")), expected, isPlace ? 0.2f : 0.001f);
  }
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
  frame(12);
  pictures::take("small_parts");

  EXPECT_EQ(the<Label>("line/mark").fontSize(), 28);
  EXPECT_FLOAT_EQ(the<SpriteRenderer>("world/tinted").material().get<float>("_Alpha"), 0.2f);
  const auto outline = at("world/pet/body").find("body_Outline");
  ASSERT_TRUE(outline);
  the<SimpleSpriteOutline>("world/pet").Clear();
  at("broken/cover").setActive(false);
  frame();
  EXPECT_FALSE(outline || top->find("broken/cover"));
}

}  // namespace
