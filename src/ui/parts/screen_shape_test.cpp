#include "ui/parts/screen_shape.h"

#include "core/resource_manager.h"
#include "ui/parts/object_tools.h"
#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct ScreenShape : PartsScreen {};

TEST_F(ScreenShape, TheTitleIsThatOfTheLanguage) {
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

TEST_F(ScreenShape, AnAnchorIsPlacedAnewWhenTheDeviceIsTurned) {
  load(R"(<anchor path="AnchorTop" enabled="0"><component class="AnchorController"/></anchor>)");
  top->setParent(nullptr);  // the root places the anchors below it by itself
  frame(2);
  EXPECT_EQ(at("AnchorTop").worldPosition().y, 0);
  Screen::resize(720, 1280);
  for (int twice = 0; twice < 2; ++twice) {
    at("AnchorTop").setPosition({});
    frame(2);
    EXPECT_NEAR(at("AnchorTop").worldPosition().y, 1, 0.01f);
  }
}

TEST_F(ScreenShape, ACamerasBoundsFollowTheScreen) {
  load(
      R"(<viewport path="eye" size="5"><component class="OrthographicCameraBounds" topPercent="0.9"/></viewport>)");
  Screen::resize(1440, 720);
  the<Camera>("eye").size = 5;
  the<Camera>("eye").viewport = {0, 0, 1, 1};
  const auto& view = the<OrthographicCameraBounds>("eye");
  EXPECT_NEAR(view.Center().y, -0.5f, 0.001f);
  EXPECT_TRUE(view.IsInCharacterBoundary({-10, -5}) && !view.IsInCharacterBoundary({0, 4.1f}));
  for (int i = 0; i < 20; ++i) EXPECT_TRUE(view.IsInCharacterBoundary(view.GetRandomPositionInBoundary()));
}

TEST_F(ScreenShape, ARightAnchorStaysAtTheEdgeOfWideScreens) {
  for (const auto [width, height, moved] : {std::tuple{1920, 1080, 0}, {2400, 1080, 160}, {1024, 768, 0}}) {
    Screen::resize(width, height);
    Object& part = Object::create("part");
    part.add<RightAnchor>();
    EXPECT_NEAR(part.position().x, moved, 0.01f);
  }
}

}  // namespace
