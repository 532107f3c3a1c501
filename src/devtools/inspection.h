// Components for people who look into the running scene. The game itself has no use for them.
#pragma once

#include "data/records/named_fields.h"
#include "engine/component.h"

namespace devtools {

using Lines = std::vector<std::string>;

// "name:value" for each field that templates may set.
Lines fieldLines(engine::Component& component);

// The same for a record of a server or a table, with `prefix` before each name.
template <class Record>
Lines recordLines(Record record, const std::string& prefix = "") {
  Lines lines;
  const data::NamedFields::Each add = [&](const data::Field& field) {
    lines.push_back(prefix + std::string(field.name) + ':' + field.text());
  };
  data::NamedFields walk(add);
  record.fields(walk);
  return lines;
}

// A component that tells more than the values of its fields.
struct Telling {
  virtual Lines lines() = 0;

 protected:
  ~Telling() = default;
};

}  // namespace devtools

// A note on an object.
struct ObjectComment : engine::Component {
  std::string _commnet;
  void fields(engine::FieldVisitor& f) override { f("_commnet", _commnet); }
};

// Tells the values of another component's fields.
struct PropertyDebug : engine::Component, devtools::Telling {
  engine::Ref<engine::Component> _target;
  void fields(engine::FieldVisitor& f) override { f("_target", _target); }

  // "name:value" for each field, as it is now. When the target is gone, the lines that were told last.
  devtools::Lines lines() override;

 private:
  devtools::Lines lines_;
};

// Tells the lines that a function gives at this moment.
class DataDebug : public engine::Component, public devtools::Telling {
 public:
  void Init(std::function<devtools::Lines()> target) { target_ = std::move(target); }
  devtools::Lines lines() override { return target_ ? target_() : devtools::Lines(); }

 private:
  std::function<devtools::Lines()> target_;
};
