#include "devtools/inspection.h"

#include <gmock/gmock.h>

#include "engine/world.h"

namespace {

using testing::ElementsAre;

struct Watched : engine::Component {
  struct Part {
    float x = 0.5;
    void fields(engine::FieldVisitor& f) { f("x", x); }
  };
  int count = 3;
  std::string label = "a";
  Part part;
  engine::Ref<engine::Object> friendly;
  void fields(engine::FieldVisitor& f) override {
    f("count", count);
    f("label", label);
    f("part", part);
    f("friendly", friendly);
  }
};

TEST(PropertyDebug, TellsTheFieldsOfItsTargetAndTheLastOnesWhenThatIsGone) {
  engine::World world;
  auto& object = engine::Object::create("thing");
  auto& watched = object.add<Watched>();
  auto& debug = object.add<PropertyDebug>();
  EXPECT_THAT(debug.lines(), ElementsAre());

  debug._target = watched;
  EXPECT_THAT(debug.lines(), ElementsAre("count:3", "label:a", "part.x:0.5", "friendly:none"));
  watched.count = 4;
  watched.friendly = object;
  EXPECT_THAT(debug.lines(), ElementsAre("count:4", "label:a", "part.x:0.5", "friendly:thing"));
  watched.destroyNow();
  EXPECT_THAT(debug.lines(), ElementsAre("count:4", "label:a", "part.x:0.5", "friendly:thing"));
}

}  // namespace
