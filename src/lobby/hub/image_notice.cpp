#include "lobby/hub/image_notice.h"

#include "data/tables/data_manager.h"
#include "data/tables/ui_limit.h"
#include "engine/log.h"
#include "platform/front/tessly_controller.h"
#include "ui/texture_manager.h"
#include "widgets/events.h"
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
  gridReuse_ = grid.getOrAdd<UIGridReuse>();
  gridReuse_->RowTemplate = widget::addTemplate(object(), "Prefab/ITEM_LOBBY_IMAGE_NOTICE");
  if (gridReuse_->RowTemplate) gridReuse_->RowTemplate->setActive(false);
  gridReuse_->CbItemPress = [this](int, bool pressed) { OnGridItemPress(pressed); };
  gridReuse_->Initialize([this](int index, Object& item) { OnGridItemActive(index, item); });
  grid.getOrAdd<widget::CenterOnChild>().centered.set([this](Object& item) { OnGridItemCenter(item); }, this);
  SetImageNoticeCount(0);
}

void GUILobbyImageNotice::SetImageNoticeCount(int count) {
  engine::log("SetImageNoticeCount In : " + std::to_string(count));
  const int shown = std::clamp(count, 0, UIDefine::LobbyImageNoticeMax);
  for (int i = 0; i < UIDefine::LobbyImageNoticeMax; ++i) spNoticeNum_[i]->parent()->setActive(i < shown);
  dots_->reposition();
  noticeIndexMax_ = shown - 1;
  SetImageNoticePoint(0);
  stop("CoDownloadTextures");
  stop("CoUpdateNotice");
  goNoticeBack_->setActive(shown > 0);
  hub::show(object(), "ScrollView", shown > 0);
  if (shown == 0 || !object().activeInHierarchy()) return;
  restart(CoUpdateNotice(), "CoUpdateNotice");
  restart(CoDownloadTextures(), "CoDownloadTextures");
  gridReuse_->ResetPosition(shown);
}

void GUILobbyImageNotice::SetImageNoticePoint(int index) {
  noticeIndexCur_ = index;
  for (int i = 0; i < UIDefine::LobbyImageNoticeMax; ++i) spNoticeNum_[i]->setActive(i == index);
}

void GUILobbyImageNotice::OnGridItemActive(int index, Object& item) {
  start(TextureManager::instance().CoSetDownloadOrCashingTexture(
      item.inChildren<widget::Texture>(true), TesslyController::GetImageNoticeSmallURL(index)));
  hub::onTap(item, [index] { TesslyController::instance().ShowWebView(index); });
}

void GUILobbyImageNotice::OnGridItemPress(bool pressed) {
  if (pressed) return stop("CoUpdateNotice");
  if (!object().activeInHierarchy()) return;
  // A tap stops a notice that is just coming in. After a drag the nearest one comes by itself.
  if (!widget::Events::get().touch()->dragging) gridReuse_->MoveToLine(noticeIndexCur_, UIGridReuse::CENTER);
  restart(CoUpdateNotice(), "CoUpdateNotice");
}

void GUILobbyImageNotice::OnGridItemCenter(Object& item) {
  if (&item == gridReuse_->DummyStart().get()) return SetImageNoticePoint(0);
  if (&item == gridReuse_->DummyEnd().get()) return SetImageNoticePoint(noticeIndexMax_);
  if (const auto row = item.get<UIGridReuseItem>()) SetImageNoticePoint(row->Index);
}

engine::Routine GUILobbyImageNotice::CoDownloadTextures() {
  for (int index = 0; index <= noticeIndexMax_; ++index) co_await fetchPicture(index);
}

engine::Routine GUILobbyImageNotice::CoUpdateNotice() {
  const int32_t turnSeconds = uiLimit(UIDefine::IMG_NOTICE_ROLLING_TIME);
  for (;;) {
    co_await engine::seconds(turnSeconds);
    const int next = noticeIndexCur_ < noticeIndexMax_ ? noticeIndexCur_ + 1 : 0;
    co_await fetchPicture(next);
    SetImageNoticePoint(next);
    gridReuse_->MoveToLine(next, UIGridReuse::CENTER);
  }
}
