/*
 * Checks that a font keeps its signs through a change of language.
 */
#include "core/resource_manager.h"

#include <gtest/gtest.h>

#include "engine/asset_mount.h"
#include "widgets/font.h"

TEST(Languages, MoneyKeepsItsSignsWhenTheLanguageChangesWhileTheyAreNotMounted) {
  const auto hasSign = [] { return widget::Font::named("digits_money").letter("C").sprite != nullptr; };
  ASSERT_TRUE(hasSign());
  engine::assets::mount({}, "none");
  // Has to stand between the two mounts, so that the change happens while the signs are away.
  ResourceManager::SetLangType(ResourceManager::LANGUAGE_TYPE::LT_JAPANESE);
  engine::assets::mount({}, {});
  EXPECT_TRUE(hasSign());
}
