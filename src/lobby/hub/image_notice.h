// The pictures of the platform's notices, which take turns in a corner of the lobby.
#pragma once

#include "lobby/hub/hub_parts.h"
#include "ui/ui_grid_reuse.h"

class GUILobbyImageNotice : public engine::Component {
 public:
  void Initialize();
  void SetImageNoticeCount(int count);

 private:
  void OnGridItemActive(int index, engine::Object& item);
  void OnGridItemPress(bool pressed);
  void OnGridItemCenter(engine::Object& item);
  void SetImageNoticePoint(int index);
  engine::Routine CoDownloadTextures();
  engine::Routine CoUpdateNotice();

  Bound<engine::Object> goNoticeBack_{this, "bg"};
  Bound<widget::Grid> grid_{this, "ScrollView/grid"};
  Bound<widget::Grid> dots_{this, "rolling"};
  // The braces stand for the digits 0 to 9, so ten objects are bound, from point0 to point9. A
  // tenth index or beyond has none.
  BoundList<engine::Object> spNoticeNum_{this, "rolling/point{0..9}/front"};
  engine::Ref<UIGridReuse> gridReuse_;
  // Both start at -1, which is no index, so an unset value can't be mistaken for the first notice,
  // 0.
  int noticeIndexCur_ = -1, noticeIndexMax_ = -1;
};
