// Stands in a template for another one: an icon, a row of stars, a card. The screen that owns it says when
// the piece is made.
#pragma once

#include "engine/object.h"
#include "widgets/widget.h"

class PrefabInstance : public engine::Component {
 public:
  std::string _prefab;                            // path of the template
  int _addDepth = 0;                              // added to the depth of all its widgets
  engine::Ref<widget::Widget> _uiDepthRefWidget;  // if set, the piece lies right above this widget instead
  float _zPos = 0;                                // the depth in the world; 0 leaves it unchanged

  void Initialize();  // once
  const engine::Ref<engine::Object>& Instance() const { return instance_; }
  engine::Ref<engine::Object> AddChild(engine::Object& parent, std::string_view path) const;

  void fields(engine::FieldVisitor& f) override;
  void destroyed() override;

 private:
  engine::Ref<engine::Object> instance_;
  bool initialized_ = false;
};

using TemplateInstance = PrefabInstance;
