// The parts that a class looks for in its template.
#include "ui/bound.h"

#include <gmock/gmock.h>

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/world.h"
#include "testing/log_watch.h"
#include "ui/popup_base.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/label.h"

namespace {

using engine::Object;

struct POPUP_undrawn : POPUP_Base {
  Bound<widget::Label> title{this, "Anchor/title"};
  Bound<widget::Button> ok{this, "Anchor/btn_ok"};
  Bound<Object> extra{this, "Anchor/later", mayBeMissing};
  Bound<widget::Label> elsewhere{this, "nowhere/label"};
};
const Popup<POPUP_undrawn> registered{"POPUP_undrawn"};

TEST(TemplateClassTest, LaysOutATemplateThatNobodyHasDrawn) {
  engine::World world;
  const engine::Ref<Object> shown = engine::assets::instantiate("Prefab/GUI/UNDRAWN");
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
  EXPECT_THAT(said, testing::ElementsAre("Binding Duplicate Key : title GameObjectName : second"));
}

}  // namespace
