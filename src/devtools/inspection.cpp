#include "devtools/inspection.h"

#include <sstream>

#include "engine/object.h"

namespace {

const engine::ComponentClass<ObjectComment> comment{"ObjectComment"};
const engine::ComponentClass<PropertyDebug> debug{"PropertyDebug"};
const engine::ComponentClass<DataDebug> dataDebug{"DataDebug"};

class FieldLines : public engine::FieldVisitor {
 public:
  std::vector<std::string> lines;

 protected:
  void visit(const char* name, bool& field) override { add(name, field ? "true" : "false"); }
  void visit(const char* name, int& field) override { add(name, field); }
  void visit(const char* name, float& field) override { add(name, field); }
  void visit(const char* name, std::string& field) override { add(name, field); }
  void visit(const char* name, engine::Vec2& field) override { add(name, field.x, field.y); }
  void visit(const char* name, engine::Vec3& field) override { add(name, field.x, field.y, field.z); }
  void visit(const char* name, engine::Color& field) override {
    add(name, field.r, field.g, field.b, field.a);
  }
  void visit(const char* name, engine::Ref<engine::Object>& field) override {
    add(name, field ? field->name() : "none");
  }
  void visit(const char* name, engine::Ref<engine::Component>& field, bool (*)(engine::Component&)) override {
    add(name, field ? field->object().name() : "none");
  }
  void visitCount(const char* name, size_t& count) override { add(name, count); }
  void enter(const char* name) override { groups_.push_back(name); }
  void leave() override { groups_.pop_back(); }

 private:
  void add(const char* name, const auto& first, const auto&... more) {
    std::ostringstream line;
    for (const char* group : groups_) line << group << '.';
    line << name << ':' << first;
    ((line << ", " << more), ...);
    lines.push_back(line.str());
  }
  std::vector<const char*> groups_;
};

}  // namespace

devtools::Lines devtools::fieldLines(engine::Component& component) {
  FieldLines fields;
  component.fields(fields);
  return std::move(fields.lines);
}

devtools::Lines PropertyDebug::lines() {
  if (_target) lines_ = devtools::fieldLines(*_target);
  return lines_;
}
