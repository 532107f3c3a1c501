#include "match/popups/block_info.h"

#include "engine/input.h"
#include "match/board/match_stage.h"
#include "match/board_markers.h"
#include "match/core/match_views.h"
#include "match/popups/block_info_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "widgets/events.h"

using engine::Collider2D;
using engine::Ref;

namespace {

const engine::ComponentClass<BlockInfo> registered{"BlockInfo"};
const MatchView<BlockInfo> matchView{700};

}  // namespace

void BlockInfo::created() {
  _main = object().get<ingame_main>();
  _stage = object().get<MatchStage>();
  _popups = ingame_popup_manager::of(*_main);
  _main->loaded.listen(*this, [this] {
    const auto made = _popups->AddToPanel("Prefab/INGAME_POPUP_BLOCK_INFO");
    if (!made) return;
    _blockInfoPopup = made->getOrAdd<popup_block_info>();
    _blockInfoPopup->Init(*_stage);
  });
  _popups->opening.listen(*this, [this](int32_t) { HideBlockInfoPopup(); });
  _main->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { HideBlockInfoPopup(); });
  _main->played.listen(*this, [this](const PACKET_GAME_BASE&) {
    if (IsShowBlockInfoPopup() && factsOf(shownBlock_) != told_) leave();
  });
}

BlockInfo::Facts BlockInfo::factsOf(int32_t blockId) const {
  const BoardBlock* block = _main->GetBlock(blockId);
  return block ? Facts{block->Owner(), _main->GetBlockCurrentToll(block), block->Grade()} : Facts();
}

bool BlockInfo::IsShowBlockInfoPopup() const {
  return _isShowBlockInfoPopup && _blockInfoPopup && _blockInfoPopup->object().active();
}

void BlockInfo::HideBlockInfoPopup() {
  stop("ShowBlockInfoPopup");
  _isShowBlockInfoPopup = false;
  if (_blockInfoPopup) _blockInfoPopup->Hide();
}

engine::Routine BlockInfo::ShowBlockInfoPopup(Ref<BaseBlockLink> link) {
  const Ref<popup_block_info> card = _blockInfoPopup;
  if (_isShowBlockInfoPopup && card && card->object().active()) co_await card->Out();
  _isShowBlockInfoPopup = false;
  if (!_popups->_bEnablePopupBlockInfo || !card || !link) co_return;
  _isShowBlockInfoPopup = true;
  const BoardBlock* block = link->object().get<block_link>() ? _main->GetBlock(link->GetBlockID()) : nullptr;
  shownBlock_ = block ? block->Id() : -1;
  told_ = factsOf(shownBlock_);
  if (block)
    card->Show(*block);
  else if (!link->object().get<block_link>())
    card->Show(*link);
}

engine::Routine BlockInfo::ShowBlockInfoPopup(int32_t blockID) {
  const auto region = _stage->GetRegion(blockID);
  return ShowBlockInfoPopup(region ? region->get<BaseBlockLink>() : nullptr);
}

// --- taps

Ref<Collider2D> BlockInfo::blockAt(engine::Vec2 screen) const {
  if (!_stage->_goMapBlock) return {};
  const auto camera = engine::Camera::ofLayer(_stage->_goMapBlock->layer());
  if (!camera) return {};
  for (const auto& hit : engine::collidersAt(engine::Vec2(camera->screenToWorld({screen.x, screen.y, 0}))))
    if (linkOf(hit->object())) return hit;
  return {};
}

void BlockInfo::update() {
  for (const engine::Touch& touch : engine::Input::get().touches()) {
    const bool isOnBoard = !widget::Events::get().handling();
    const bool isFree = _popups->_bEnablePopupBlockInfo && isOnBoard;
    if (touch.phase == engine::TouchPhase::began) {
      _pressed = isFree ? blockAt(touch.position) : nullptr;
      pressedNothing_ = isOnBoard && !_pressed;
    } else if (touch.phase == engine::TouchPhase::cancelled) {
      _pressed = {};
      pressedNothing_ = false;
    } else if (touch.phase == engine::TouchPhase::ended) {
      const Ref<Collider2D> pressed = std::exchange(_pressed, {});
      if (pressed && isFree && blockAt(touch.position) == pressed) tapped(*pressed);
      if (std::exchange(pressedNothing_, false)) leave();
    }
  }
}

void BlockInfo::leave() {
  if (!IsShowBlockInfoPopup()) return;
  stop("ShowBlockInfoPopup");
  start(ShowBlockInfoPopup(Ref<BaseBlockLink>()), "ShowBlockInfoPopup");
}

void BlockInfo::tapped(const Collider2D& block) {
  if (!_main->server().isOnline()) return;  // who sits at this device together sees the board alike
  stop("ShowBlockInfoPopup");
  start(ShowBlockInfoPopup(linkOf(block.object())), "ShowBlockInfoPopup");
}
