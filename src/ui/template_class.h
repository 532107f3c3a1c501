// Classes that run a template: a screen, a popup, a row, a piece of the match. They stand on the template's
// root. What they declare as `Bound` is checked against the template, and lays it out while nobody has drawn
// it yet.
//
//   const TemplateClass<popup_loan> registered{"popup_loan", "INGAME_POPUP_LOAN"};
//   const Popup<POPUP_notice> registered{"POPUP_notice"};              // template "NOTICE", in any folder
#pragma once

#include "engine/component.h"

struct TemplateUse {
  const engine::ComponentType* type;
  std::string templateName;  // without its folder; letter case does not count
};
const std::vector<TemplateUse>& templateUses();

// The parts that the class looks for but the template lacks. Without a template there are none.
std::vector<std::string> missingParts(const TemplateUse& use);

void registerTemplateUse(const engine::ComponentType& type, std::string_view templateName);

// Methods of a base are found as well when it is named as the second type.
template <class T, class Base = engine::Component>
struct TemplateClass : engine::ComponentClass<T, Base> {
  TemplateClass(std::string_view className, std::string_view templateName,
                std::vector<engine::Method> methods = {})
      : engine::ComponentClass<T, Base>(className, std::move(methods)) {
    registerTemplateUse(engine::componentType<T>(), templateName);
  }
};

// Names another template for a class that has one already.
template <class T>
struct TemplateUseOf {
  explicit TemplateUseOf(std::string_view templateName) {
    registerTemplateUse(engine::componentType<T>(), templateName);
  }
};

template <class T>
struct Popup : TemplateClass<T> {
  explicit Popup(std::string_view className, std::vector<engine::Method> methods = {})
      : TemplateClass<T>(className, className.substr(className.find('_') + 1), std::move(methods)) {}
};
