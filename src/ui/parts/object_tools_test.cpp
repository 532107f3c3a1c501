#include "ui/parts/object_tools.h"

#include "engine/particles.h"
#include "ui/parts/test_parts.h"

namespace {

using namespace engine;
using namespace widget;
using testing::ElementsAre;

struct ObjectTools : PartsScreen {};

TEST_F(ObjectTools, TreesAreWalkedMovedAndPooled) {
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
  pool.Return(*one);
  pool.Return(*one);
  EXPECT_EQ(pool.Rent(), one);
  EXPECT_NE(pool.Rent(), one);
  EXPECT_EQ(ChildOfIndex(at("big"), *other), 2);
  DestroyChildren(at("big"));
  frame();
  EXPECT_EQ(at("big").childCount(), 0u);
  EXPECT_FALSE(pool.Rent());
}

TEST_F(ObjectTools, NamesAreBoundAtAnyDepth) {
  Object& outer = box("star", {});
  Object& inner = box("star", {}, 0, &outer);
  Ref<Object> first;
  std::vector<Ref<Widget>> all;
  BindProperty (*anchor.get<Panel>())("star", first).MultiContains("ta", all);
  EXPECT_EQ(first.get(), &outer);
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(&all[0]->object(), &inner);
}

TEST_F(ObjectTools, AnAdvertShowsItsOwnIconWithoutThePass) {
  load(R"(<object path="{ad,free}"/>)");
  UIFreeAdvertisingIcon icon;
  icon.Initialize(at("ad"), at("free"));
  icon.Initialize(at("free"), at("ad"));
  icon.Refresh();
  EXPECT_THAT(TransformEx::GetChildAll(*top), ElementsAre(top->find("ad")));
}

TEST(CachedNumbers, AreCutOffAfterTwoPlaces) {
  std::string text;
  for (const float value : {12.345f, 3.07f, -1.f}) CachedNumbers::AppendLookup(text += ' ', value);
  EXPECT_EQ(text, " 12.34 3.07 0.00");
}

}  // namespace
