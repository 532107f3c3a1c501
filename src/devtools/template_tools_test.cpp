#include "devtools/template_tools.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/world.h"

namespace {

using engine::Object;
namespace fs = std::filesystem;

TEST(TemplateTools, WriteTheMembersOfAScreen) {
  engine::World world;
  Object& root = Object::create("SHOP");
  Object& row = Object::create("row", &Object::create("Anchor", &root));
  Object::create("title", &row);
  Object::create("btn_ok", &root);
  std::vector<devtools::InitComponent> widgets;
  for (const char* word : {"title", "ok=btn_ok:Sprite:tap", "=row", "whole=Anchor:Object"})
    widgets.push_back(devtools::initComponentOf(word));
  EXPECT_EQ(
      devtools::Convert(root, widgets),
      "Bound<widget::Label> title{this, titlePath};\t"
      "static constexpr std::string_view titlePath = \"Anchor/row/title\";\n"
      "Bound<widget::Sprite> ok{this, okPath};\tstatic constexpr std::string_view okPath = \"btn_ok\";\n"
      "Bound<engine::Object> whole{this, wholePath};\t"
      "static constexpr std::string_view wholePath = \"Anchor\";\n"
      "widget::Listener::of(ok->object()).click.set([this](engine::Object&) {}, this);\n");
  EXPECT_THROW(devtools::initComponentOf("title:Lable"), std::invalid_argument);
  EXPECT_THROW(devtools::Convert(root, {devtools::initComponentOf("nothing")}), std::invalid_argument);
}

TEST(TemplateTools, RelinkWholeNamesOnly) {
  const fs::path folder = fs::temp_directory_path() / ("relink" + std::to_string(getpid()));
  fs::create_directories(folder / "below");
  const auto write = [&](const char* name, const char* text) { std::ofstream(folder / name) << text; };
  const auto read = [&](const char* name) {
    std::ostringstream text;
    text << std::ifstream(folder / name).rdbuf();
    return text.str();
  };
  write("a.xml",
        R"(<include file="frames/row"/><include file="frames/row_small"/><include file="frames/old"/>)");
  write("below/b.xml", R"(<object base="frames/row"/>)");
  write("c.xml", R"(<object base="frames/rows"/>)");
  write("d.txt", "frames/row");
  EXPECT_THAT(devtools::relinkTemplates(folder, {"frames/row", "frames/old"}, "frames/line"),
              testing::ElementsAre((folder / "a.xml").string(), (folder / "below/b.xml").string()));
  EXPECT_EQ(
      read("a.xml"),
      R"(<include file="frames/line"/><include file="frames/row_small"/><include file="frames/line"/>)");
  EXPECT_EQ(read("below/b.xml"), R"(<object base="frames/line"/>)");
  EXPECT_EQ(read("d.txt"), "frames/row");
  EXPECT_THROW(devtools::relinkTemplates(folder / "none", {"x"}, "y"), std::invalid_argument);
  fs::remove_all(folder);
}

}  // namespace
