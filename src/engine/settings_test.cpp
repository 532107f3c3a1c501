/*
 * Checks the settings against the real disk. The tests write through the settings functions or
 * straight into the file `settings` in the persistent folder, then save or reload and compare. The
 * settings are shared by the whole program, so a test that changes the file itself has to reload
 * before it asks for a value.
 */
#include "engine/settings.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/files.h"

namespace engine {
namespace {

struct SettingsTest : testing::Test {
  const std::string folder = files::persistentData();
};

TEST_F(SettingsTest, AllKindsOutlastARestart) {
  // The length is given because the text holds a zero: without it the string would end after 17
  // characters instead of 21.
  const std::string odd("line\nbreak = %41 \0\xff\xfe ", 21);
  settings::setInt("count", -5);
  settings::setFloat("part", 0.1f);
  settings::setText(odd, odd);
  settings::setText("empty", "");
  settings::setInt("gone", 1);
  settings::remove("gone");
  ASSERT_TRUE(settings::save());
  // Set after the save, so reloading has to bring back -5 and not 7.
  settings::setInt("count", 7);
  settings::reload();
  EXPECT_EQ(settings::getInt("count"), -5);
  EXPECT_EQ(settings::getFloat("part"), 0.1f);
  EXPECT_EQ(settings::getText(odd), odd);
  EXPECT_TRUE(settings::has("empty"));
  EXPECT_FALSE(settings::has("gone"));
  EXPECT_EQ(settings::getInt("part", 3), 3) << "of another kind";
}

TEST_F(SettingsTest, OnlyTheOwnerCanReadThem) {
  using std::filesystem::perms;
  settings::setText("token", "secret");
  ASSERT_TRUE(settings::save());
  EXPECT_EQ(std::filesystem::status(folder + "/settings").permissions(),
            perms::owner_read | perms::owner_write);
}

TEST_F(SettingsTest, ADamagedLineCostsOnlyItself) {
  // The lines fail in different ways: a letter behind the number, nothing at all, no known form,
  // an escape cut short. The last one lacks only its line break and still has to count.
  std::ofstream(folder + "/settings") << "i good 1\ni bad 1x\n\nrubbish\nt half %4\nt last end";
  settings::reload();
  EXPECT_EQ(settings::getInt("good"), 1);
  EXPECT_FALSE(settings::has("bad"));
  EXPECT_FALSE(settings::has("half"));
  EXPECT_EQ(settings::getText("last"), "end");
  settings::setInt("good", 2);
  ASSERT_TRUE(settings::save());
  const auto old = files::read(folder + "/settings.damaged").value();
  EXPECT_THAT(std::string(old.begin(), old.end()), testing::HasSubstr("rubbish"));
}

TEST_F(SettingsTest, WhatCannotBeReadIsSetAside) {
  // A folder with something in it can neither be read as the settings file nor simply be replaced
  // by one, so saving depends on its being moved away.
  std::filesystem::create_directories(folder + "/settings/inside");
  settings::reload();
  settings::setInt("new", 1);
  ASSERT_TRUE(settings::save());
  EXPECT_TRUE(std::filesystem::exists(folder + "/settings.damaged/inside"));
  settings::reload();
  EXPECT_EQ(settings::getInt("new"), 1);
}

}  // namespace
}  // namespace engine
