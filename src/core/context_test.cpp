/*
 * Checks that a Context finds a value by its exact type or by a related class, and that anything
 * else yields the caller's default.
 */
#include "core/context.h"

#include <gmock/gmock.h>

#include "engine/world.h"
#include "widgets/label.h"
#include "widgets/panel.h"

namespace {

using engine::Ref;

TEST(Context, KeepsTypesApart) {
  Context context;
  context.AddContextData("PetId", int64_t(7));
  context.AddContextData("Model", "red");
  EXPECT_THROW(context.AddContextData("Model", 3), std::invalid_argument);
  // Stored as int64_t, so asking for an int finds nothing.
  EXPECT_EQ(context.GetValue("PetId", -1), -1);
  EXPECT_EQ(context.GetValue("PetId", int64_t(-1)), 7);
  EXPECT_EQ(context.GetValue("Model", "none"), "red");
  context.ChangeValue("IsLock", true);
  EXPECT_FALSE(context.Contains("IsLock"));
  context.Set("Model", 3);
  context.ChangeValue("Model", 4);
  // The entry has been an int since Set, so the text is refused and 4 stays.
  context.ChangeValue("Model", "blue");
  EXPECT_EQ(context.GetValue("Model", 0), 4);
}

TEST(Context, GivesDerivedClassesAsTheirBase) {
  struct Item {
    int id = 0;
  };
  struct Dice : Item {};
  engine::World world;
  auto& label = engine::Object::create("label").add<widget::Label>();
  const auto dice = std::make_shared<Dice>(Dice{{4}});
  Context context;
  context.Set("value", *dice), context.Set("shared", dice), context.Set("pointer", dice.get());
  context.Set("handle", Ref<widget::Widget>(label)), context.Set("none", static_cast<Item*>(nullptr));

  EXPECT_EQ(context.GetValue<Item>("value").id, 4);
  EXPECT_EQ(context.GetValue<std::shared_ptr<Item>>("shared"), dice);
  EXPECT_EQ(context.GetValue<const Item*>("pointer"), dice.get());
  // A stored null pointer counts as no value, although its type fits.
  EXPECT_EQ(context.GetValue<Item*>("none", dice.get()), dice.get());
  EXPECT_EQ(context.GetValue<Ref<engine::Component>>("handle").get(), &label);
  // Stored as a Widget, yet found as the Label it really is, by the dynamic_cast in Entry::as. It
  // is no Panel, so the next lookup gives an empty Ref.
  EXPECT_EQ(context.GetValue<Ref<widget::Label>>("handle").get(), &label);
  EXPECT_FALSE(context.GetValue<Ref<widget::Panel>>("handle"));
  EXPECT_EQ(context.GetValue("value", -1), -1);
}

}  // namespace
