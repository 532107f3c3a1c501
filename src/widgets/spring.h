// Bring an object to a place like a spring: fast at first, then slower. They switch themselves off on
// arrival.
#pragma once

#include "engine/object.h"
#include "widgets/handlers.h"

namespace widget {

// Which part of the remaining way a spring goes in that time: a thousandth of its strength each millisecond.
float springPart(float strength, float seconds);

class Spring : public engine::Component {
 public:
  engine::Vec3 target;
  float strength = 10;
  Handlers<> finished;

  void enabled() override;
  void update() override;
  void fields(engine::FieldVisitor& f) override;

 protected:
  template <class T>
  static T& prepare(engine::Object& object, engine::Vec3 target, float strength) {
    T& spring = object.getOrAdd<T>();
    spring.target = target;
    spring.strength = strength;
    spring.setEnabled(true);
    spring.Spring::enabled();
    return spring;
  }
  virtual engine::Vec3 place() const = 0;
  virtual void moveTo(engine::Vec3 place) = 0;

 private:
  float nearEnough_ = 0;
};

// Moves its object, in its parent's space or in the world.
class PositionSpring final : public Spring {
 public:
  bool inWorld = false;
  static PositionSpring& begin(engine::Object& object, engine::Vec3 target, float strength = 10) {
    return prepare<PositionSpring>(object, target, strength);
  }
  void fields(engine::FieldVisitor& f) override;

 private:
  engine::Vec3 place() const override;
  void moveTo(engine::Vec3 place) override;
};

// Scrolls its panel: the clip stays where it is seen.
class PanelSpring final : public Spring {
 public:
  static PanelSpring& begin(engine::Object& object, engine::Vec3 target, float strength = 13) {
    return prepare<PanelSpring>(object, target, strength);
  }

 private:
  engine::Vec3 place() const override { return object().position(); }
  void moveTo(engine::Vec3 place) override;
};

// Moves an object with a panel, and the panel's clip the other way.
void scrollPanel(engine::Object& object, engine::Vec3 amount);

}  // namespace widget
