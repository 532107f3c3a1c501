// What a person in front of the screen can see and reach now.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

namespace widget {
class Label;
}

namespace sight {

using Objects = std::vector<engine::Ref<engine::Object>>;

// Something on the screen, named in one of three ways:
//   "btn_ok", "SlotList/slot_0/btn_buy"   its name, behind the names of any objects above it
//   "Buy"                                 the whole text of its label
//   {"btn_buy", "Golden dice"}            the one that stands in a row with a label that contains this text
// A text is best named by its key, "@shop_sold_out": then who edits the game's words breaks no test.
struct Thing {
  Thing(const char* name, std::string_view beside = {}) : name(name), beside(beside) {}
  Thing(std::string_view name, std::string_view beside = {}) : name(name), beside(beside) {}
  Thing(const std::string& name, std::string_view beside = {}) : name(name), beside(beside) {}
  Thing(engine::Ref<engine::Object> object) : name(object ? object->path() : "nothing"), object(object) {}

  std::string name, beside;
  std::optional<engine::Ref<engine::Object>> object;
};

Objects find(const Thing& thing);  // active ones, in the order of the tree
bool isSeen(const engine::Object& object);

std::vector<engine::Ref<widget::Label>> labels();  // those that show a text
std::string textOf(const widget::Label& label);    // without its colours
std::string allTexts();                            // for messages

// A text that is looked for. That of a key, "@shop_needs_points", is found with any values in it.
class Wanted {
 public:
  explicit Wanted(std::string_view text);
  bool is(const std::string& shown) const;
  bool isIn(const std::string& shown) const;

 private:
  std::string pattern_;
};

engine::Vec2 middleOf(const engine::Object& object);  // pixels from the bottom left
bool takesTouches();                                  // no lock keeps them away
// Why a finger on the middle of it would not reach it; empty when it would.
std::string whyOutOfReach(const engine::Object& object);
Objects reachable();  // everything that listens to a finger and would get it

// What is wrong with the picture. Some of it is only wrong when it stays: `place` tells whether it moves.
struct Flaw {
  std::string what;
  engine::Vec2 place = {};
  bool operator==(const Flaw&) const = default;
};
std::vector<Flaw> flaws();
// Templates, pictures, clips and sounds that were asked for and that nobody has made.
std::vector<std::string> missingContent();

}  // namespace sight
