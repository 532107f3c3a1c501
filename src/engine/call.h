// A method to be called by name: what buttons, toggles and triggers list, from a template or from code.
// In a template, with a component field `std::vector<Call> click`:
//
//   <button path="btn_ok"> <click target="." method="OnOk" argument="3"/> </button>
#pragma once

#include <string>

#include "engine/component.h"
#include "engine/fields.h"
#include "engine/object.h"

namespace engine {

struct Call {
  // Every component of this object that has the method is called. Without a target: the object that the list
  // stands on.
  Ref<Object> target;
  Ref<Component> component;  // if set, only this component is called
  std::string method;
  Argument argument;

  void fields(FieldVisitor& f);
  void operator()(Object& owner) const;
};

// "3" is a whole number, "0.5" a number, "'3'" and anything else a text.
Argument parseArgument(std::string_view text);
std::string writtenArgument(const Argument& argument);

}  // namespace engine
