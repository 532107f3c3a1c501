#include "lobby/hub/image_notice.h"

#include "core/single_routines.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "platform/front/tessly_controller.h"
#include "ui/texture_manager.h"
#include "widgets/make.h"

using engine::Object;

namespace {

const engine::ComponentClass<GUILobbyImageNotice> registered{"GUILobbyImageNotice"};

engine::Routine fetchPicture(int index) {
  const std::string url = TesslyController::GetImageNoticeSmallURL(index);
  if (!url.empty()) co_await TextureManager::instance().CoDownloadOrCashingTexture(url);
}

}  // namespace

void GUILobbyImageNotice::Initialize() {
  Object& grid = grid_->object();
  _gridReuse = grid.getOrAdd<UIGridReuse>();
  _gridReuse->RowTemplate_ = widget::addTemplate(object(), "Prefab/ITEM_LOBBY_IMAGE_NOTICE");
  if (_gridReuse->RowTemplate_) _gridReuse->RowTemplate_->setActive(false);
  _gridReuse->CbItemPress_ = [this](int, bool pressed) { OnGridItemPress(pressed); };
  _gridReuse->Initialize([this](int index, Object& item) { OnGridItemActive(index, item); });
  grid.getOrAdd<widget::CenterOnChild>().centered.set([this](Object& item) { OnGridItemCenter(item); }, this);
  SetImageNoticeCount(0);
}

void GUILobbyImageNotice::SetImageNoticeCount(int count) {
  engine::log("SetImageNoticeCount In : " + std::to_string(count));
  const int shown = std::clamp(count, 0, UIDefine::LobbyImageNoticeMax);
  for (int i = 0; i < UIDefine::LobbyImageNoticeMax; ++i) _spNoticeNum[i]->parent()->setActive(i < shown);
  dots_->reposition();
  _noticeIndexMax = shown - 1;
  SetImageNoticePoint(0);
  util::StopSingleRoutine(*this, "CoDownloadTextures");
  util::StopSingleRoutine(*this, "CoUpdateNotice");
  _goNoticeBack->setActive(shown > 0);
  hub::show(object(), "ScrollView", shown > 0);
  if (shown == 0 || !object().activeInHierarchy()) return;
  util::StartSingleRoutine(*this, "CoUpdateNotice", CoUpdateNotice());
  util::StartSingleRoutine(*this, "CoDownloadTextures", CoDownloadTextures());
  _gridReuse->ResetPosition(shown);
}

void GUILobbyImageNotice::SetImageNoticePoint(int index) {
  _noticeIndexCur = index;
  for (int i = 0; i < UIDefine::LobbyImageNoticeMax; ++i) _spNoticeNum[i]->setActive(i == index);
}

void GUILobbyImageNotice::OnGridItemActive(int index, Object& item) {
  start(TextureManager::instance().CoSetDownloadOrCashingTexture(
      item.inChildren<widget::Texture>(true), TesslyController::GetImageNoticeSmallURL(index)));
  item.getOrAdd<widget::DragScroll>();
  hub::onTap(item, [index] { TesslyController::instance().ShowWebView(index); });
}

void GUILobbyImageNotice::OnGridItemPress(bool pressed) {
  if (pressed)
    util::StopSingleRoutine(*this, "CoUpdateNotice");
  else if (object().activeInHierarchy())
    util::StartSingleRoutine(*this, "CoUpdateNotice", CoUpdateNotice());
}

void GUILobbyImageNotice::OnGridItemCenter(Object& item) {
  if (&item == _gridReuse->DummyStart().get()) return SetImageNoticePoint(0);
  if (&item == _gridReuse->DummyEnd().get()) return SetImageNoticePoint(_noticeIndexMax);
  if (const auto row = item.get<UIGridReuseItem>()) SetImageNoticePoint(row->Index_);
}

engine::Routine GUILobbyImageNotice::CoDownloadTextures() {
  for (int index = 0; index <= _noticeIndexMax; ++index) co_await fetchPicture(index);
}

engine::Routine GUILobbyImageNotice::CoUpdateNotice() {
  const int32_t turnSeconds = DataManager::get().GetUiDefineValue(UIDefine::IMG_NOTICE_ROLLING_TIME);
  for (;;) {
    co_await engine::seconds(turnSeconds);
    const int next = _noticeIndexCur < _noticeIndexMax ? _noticeIndexCur + 1 : 0;
    co_await fetchPicture(next);
    SetImageNoticePoint(next);
    _gridReuse->MoveToLine(next, UIGridReuse::CENTER);
  }
}
