#include "engine/template.h"

#include <gmock/gmock.h>

#include "engine/call.h"
#include "engine/clip.h"
#include "engine/world.h"

namespace engine {
namespace {

using testing::ElementsAre;

enum class Fit { none, wide };
constexpr const char* valueNames(Fit) { return "none wide"; }

struct Plate : Component {
  int width = 100;
  float alpha = 1;
  std::string text;
  Fit fit = Fit::none;
  std::vector<int> steps;
  std::vector<Call> click;
  Ref<Plate> other;
  void fields(FieldVisitor& f) override {
    f("width", width);
    f("alpha", alpha);
    f("text", text);
    f("fit", fit);
    f("steps", steps);
    f("click", click);
    f("other", other);
  }
};
const ComponentClass<Plate> registered{"Plate"};
const ElementKind plate{"testPlate", [](Element& e) { e.need<Plate>(); }};
const ElementKind key{"testKey", [](Element& e) {
                        e.suggest("width", "200");
                        e.suggest("face.text", "?");
                        e.rename("text", "face.text");
                        e.need<Plate>();
                        e.part("face", "testPlate");
                      }};

struct TemplateTest : testing::Test {
  World world;
  std::map<std::string, std::string, std::less<>> files;
  Object& root = Object::create("root");
  std::vector<std::string> problems;

  void read(std::string text) {
    files["main"] = std::move(text);
    TemplateReader reader([&](std::string_view file) {
      const auto found = files.find(file);
      return found == files.end() ? std::nullopt : std::optional(found->second);
    });
    EXPECT_TRUE(reader.read(root, "main"));
    problems = reader.problems();
  }
  Plate& at(std::string_view path) { return *root.find(path)->get<Plate>(); }
};

TEST_F(TemplateTest, ElementsBecomeObjectsWithFields) {
  read(R"(<object>
    <testPlate path="a/b" at="1,2" scale="2" width="7" alpha="0.5" fit="wide" steps="1|2|3" other="c"/>
    <testKey path="c" text="go" active="0">
      <click target="a/b" method="Press" argument="3"/>
      <click method="Other" argument="'3'"/>
      <testPlate path="new" width="1"/>
    </testKey>
  </object>)");
  EXPECT_THAT(problems, ElementsAre());
  EXPECT_EQ(root.find("a/b")->position(), Vec3(1, 2));
  EXPECT_EQ(at("a/b").width, 7);
  EXPECT_EQ(at("a/b").alpha, 0.5f);
  EXPECT_EQ(at("a/b").fit, Fit::wide);
  EXPECT_THAT(at("a/b").steps, ElementsAre(1, 2, 3));
  EXPECT_EQ(at("a/b").other.get(), &at("c"));
  EXPECT_EQ(at("c").width, 200);
  EXPECT_FALSE(root.find("c")->active());
  EXPECT_EQ(at("c/face").text, "go");
  EXPECT_EQ(at("c/new").width, 1);
  ASSERT_EQ(at("c").click.size(), 2u);
  EXPECT_EQ(at("c").click[0].target, root.find("a/b"));
  EXPECT_EQ(std::get<int>(at("c").click[0].argument), 3);
  EXPECT_EQ(std::get<std::string>(at("c").click[1].argument), "3");
}

TEST_F(TemplateTest, FramesAreIncludedVariantsChangeTheirBaseAndSiblingsRepeat) {
  files["frame"] =
      R"(<object><testKey path="ok" text="ok" other="title"/><testPlate path="title"/></object>)";
  files["base"] = R"(<object><include path="body" file="frame"/></object>)";
  read(R"(<object base="base">
    <testKey path="body/ok" text="yes"/>
    <testPlate path="slot_{1..3}" at="10,0" step="5,0"><testPlate path="num" text="no {#}"/></testPlate>
    <testPlate path="lamp{,_dim}" enabled="false"/>
    <clip name="fly_{08..10}" length="1"/>
  </object>)");
  EXPECT_THAT(problems, ElementsAre());
  EXPECT_EQ(at("body/ok").width, 200);
  EXPECT_EQ(at("body/ok/face").text, "yes");
  EXPECT_EQ(at("body/ok").other.get(), &at("body/title"));
  EXPECT_EQ(root.find("slot_3")->position(), Vec3(20, 0));
  EXPECT_EQ(at("slot_2/num").text, "no 2");
  EXPECT_FALSE(at("lamp").isEnabled() || at("lamp_dim").isEnabled());
  EXPECT_TRUE(root.get<ClipPlayer>()->has("fly_08"));
  EXPECT_TRUE(root.get<ClipPlayer>()->has("fly_10"));
}

TEST_F(TemplateTest, ProblemsNameFileLineAndReason) {
  struct Case {
    const char *text, *problem;
  };
  for (const auto& [text, problem] : std::initializer_list<Case>{
           {"<object>\n<lable path='a'/></object>", "main:2: there is no kind of element called \"lable\""},
           {"<object>\n\n<testPlate path='a' widht='3'/></object>", "main:3: nothing here takes \"widht\""},
           {"<object><testPlate path='a' width='3x'/></object>", "main:1: width: \"3x\" is no number"},
           {"<object><testPlate path='a' fit='big'/></object>", "main:1: fit: \"big\" is none of: none wide"},
           {"<object><testPlate path='a' enabled='no'/></object>",
            "main:1: enabled: \"no\" is neither 1 nor 0"},
           {"<object><testPlate path='a' other='b'/></object>", "main:1: nothing that fits at \"b\""},
           {"<object><object path='a' at='1'/></object>", "main:1: at: \"1\" is no place like \"10,-20\""},
           {"<object>\n<component class='Lost'/></object>", "main:2: there is no component class \"Lost\""},
           {"<object>\n<clip><turn/></clip></object>", "main:2: a clip has no <turn>: move or event"},
           {"<object><include file='main'/></object>", "main:1: \"main\" includes itself"},
           {"<object>\n<testPlate path='a'></object>", "main:2: Start-end tags mismatch"},
       }) {
    read(text);
    EXPECT_THAT(problems, ElementsAre(problem)) << text;
  }
}

TEST_F(TemplateTest, DepthDoesNotExhaustTheStack) {
  std::string text = "<object>";
  for (int i = 0; i < 100'000; ++i) text += "<object path='a'>";
  for (int i = 0; i < 100'000; ++i) text += "</object>";
  read(text + "</object>");
  EXPECT_THAT(problems, ElementsAre("main:1: it is nested too deep"));
}

TEST_F(TemplateTest, WhatWouldFillTheMemoryIsLeftOut) {
  std::string path = "a";
  for (int i = 0; i < 1000; ++i) path += "/a";
  read("<object><object path='" + path + "'/></object>");
  EXPECT_THAT(problems, ElementsAre("main:1: it is nested too deep"));
  read("<object><object path='a{0..2147483647}'/></object>");
  EXPECT_THAT(problems, ElementsAre("main:1: \"a{0..2147483647}\" stands for more than 1000 names"));

  files["0"] = "<object/>";
  for (int file = 1; file <= 9; ++file) {
    std::string text = "<object>";
    for (int i = 0; i < 10; ++i)
      text += "<include path='" + std::to_string(i) + "' file='" + std::to_string(file - 1) + "'/>";
    files[std::to_string(file)] = text + "</object>";
  }
  read(files["9"]);
  EXPECT_THAT(problems, ElementsAre(testing::EndsWith("it is too large to be read to its end")));
}

TEST_F(TemplateTest, AnUndrawnTemplateIsLaidOutFromWhatItsClassLooksUp) {
  const std::vector<TemplatePart> parts{
      {"Anchor/ok", "testKey"}, {"Anchor/ok/face", "testPlate"}, {"x", "unknown"}};
  read(outline(parts));
  EXPECT_THAT(problems, ElementsAre());
  EXPECT_TRUE(root.find("Anchor/ok")->get<Plate>());
  EXPECT_NE(root.find("Anchor/ok")->position(), root.find("x")->position());
}

}  // namespace
}  // namespace engine
