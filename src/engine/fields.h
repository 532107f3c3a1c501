// The authored fields of a component: templates set them by name, copies take them over, clips animate them.
// An enumeration can be written by name once a function beside it lists the names, from value 0 up:
//   enum class Overflow { shrink, clamp };
//   constexpr const char* valueNames(Overflow) { return "shrink clamp"; }
#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/math.h"
#include "engine/ref.h"

namespace engine {

class Object;
class Component;

// Something that goes over a component's fields, reading or writing them.
class FieldVisitor {
 public:
  virtual ~FieldVisitor() = default;

  template <class T>
  void operator()(const char* name, T& field) {
    if constexpr (std::is_enum_v<T>) {
      int number = static_cast<int>(field);
      if constexpr (requires { valueNames(field); })
        visitNamed(name, number, valueNames(field));
      else
        visit(name, number);
      field = static_cast<T>(number);
    } else if constexpr (requires { field.fields(*this); }) {
      enter(name);
      field.fields(*this);
      leave();
    } else {
      visit(name, field);
    }
  }
  // A reference to an object or a component of the same template.
  template <class T>
  void operator()(const char* name, Ref<T>& field) {
    if constexpr (std::is_same_v<T, Object>) {
      visit(name, field);
    } else {
      Ref<Component> any = field;
      visit(name, any, [](Component& candidate) { return dynamic_cast<T*>(&candidate) != nullptr; });
      field = Ref<T>(dynamic_cast<T*>(any.get()));
    }
  }
  template <class T>
  void operator()(const char* name, std::vector<T>& items) {
    size_t count = items.size();
    visitCount(name, count);
    items.resize(count);
    for (auto& item : items) (*this)(name, item);
  }

  // For fields without a text form: copies share the value, and templates can't set it.
  template <class T>
  void shared(const char* name, std::shared_ptr<T>& field) {
    std::shared_ptr<const void> any = field;
    visitShared(name, any);
    field = std::const_pointer_cast<T>(std::static_pointer_cast<const T>(any));
  }

 protected:
  virtual void visitShared(const char*, std::shared_ptr<const void>&) {}
  virtual void visit(const char* name, bool& field) = 0;
  virtual void visit(const char* name, int& field) = 0;
  virtual void visit(const char* name, float& field) = 0;
  virtual void visit(const char* name, std::string& field) = 0;
  virtual void visit(const char* name, Vec2& field) = 0;
  virtual void visit(const char* name, Vec3& field) = 0;
  virtual void visit(const char* name, Color& field) = 0;
  virtual void visit(const char* name, Ref<Object>& field) = 0;
  virtual void visit(const char* name, Ref<Component>& field, bool (*fits)(Component&)) = 0;
  virtual void visitCount(const char* name, size_t& count) = 0;
  virtual void visitNamed(const char* name, int& field, const char* /*valueNames*/) { visit(name, field); }
  // Called before and after the fields of a structure.
  virtual void enter(const char* /*name*/) {}
  virtual void leave() {}
};

}  // namespace engine
