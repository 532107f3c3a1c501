// The camera over the board: fits the whole of it on the screen, follows a piece, zooms in and out again.
#pragma once

#include "engine/draw.h"
#include "engine/object.h"
#include "engine/routine.h"

struct MAP_LOGIC_INFO;

class camera_control : public engine::Component {
 public:
  enum Size : int32_t { usual, wide, widest };             // MAP_LOGIC_INFO::cameraSizeOption
  void Init();                                             // finds "Main Camera"
  void SetCameraSize(const MAP_LOGIC_INFO& mapLogicInfo);  // some maps are larger; once for each match
  const engine::Ref<engine::Camera>& MainCamera() const { return cam_; }
  float zoom() const { return cam_ ? camOriginSize_ / cam_->size : 1; }  // 1 while it sees the whole board

  // --- following, while `_traceTarget` is set
  engine::Ref<engine::Object> _targetObj;
  float _targetSize = 0;  // comes as near as this; 0: stays as far away as it is
  bool _traceTarget = false;
  engine::Routine DelayTrace(float time);

  // --- moving by itself
  engine::Routine ProcessZoom(engine::Vec3 targetPos, float targetSize, float time);
  engine::Routine ZoomOut(float time);                  // back to the whole board
  engine::Pending PlayAnim(std::string_view animName);  // one of the camera's clips
  void AddAnim(std::string_view aniPath, std::string_view aniName);

  void update() override;
  void destroyed() override;

 private:
  void fitScreen();
  engine::Vec3 insideBoard(engine::Vec3 place, float size) const;

  engine::Ref<engine::Camera> cam_;
  engine::Vec3 camOriginPos_;
  float camOriginSize_ = 0;
  float fittedAspect_ = 0;
  float mapScale_ = 1;
  float traceSpeed_ = 0;  // how fast it comes nearer, in size a second
};

// The scale with which a widget lies on the board as if it was drawn there: for one unit of the board, pictures
// are a hundred units wide. On wide screens the board is smaller than the widgets around it.
float scaleOnBoard(const engine::Object& place, const engine::Object& mark);
