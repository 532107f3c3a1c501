// One of the layers that popups lie in.
#pragma once

#include "engine/draw.h"
#include "engine/object.h"

class POPUP_Base;

struct GUILayer {
  engine::Ref<engine::Object> _GoPopup;  // the popup in this layer
  engine::Ref<engine::Object> _Pivot;
  int _Layer = 0;  // the object layer that its camera draws
  engine::Ref<engine::Camera> _Camera;
  engine::Ref<POPUP_Base> _PopupBase;
};
