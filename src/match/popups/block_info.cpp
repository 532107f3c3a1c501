#include "match/popups/block_info.h"

#include "engine/input.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/board_markers.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/board_hold.h"
#include "match/core/match_views.h"
#include "match/popups/block_info_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "widgets/events.h"
#include "widgets/sprite.h"

using engine::Collider2D;
using engine::Ref;

namespace {

const engine::ComponentClass<BlockInfo> registered{"BlockInfo"};
const MatchView<BlockInfo> matchView{ViewOrder::blockInfo};

}  // namespace

void BlockInfo::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  popups_ = ingame_popup_manager::of(*main_);
  main_->loaded.listen(*this, [this] {
    const auto made = popups_->AddToPanel("Prefab/INGAME_POPUP_BLOCK_INFO");
    if (!made) return;
    blockInfoPopup_ = made->getOrAdd<popup_block_info>();
    blockInfoPopup_->Init(*stage_);
  });
  popups_->opening.listen(*this, [this](int32_t) { HideBlockInfoPopup(); });
  main_->OnIngamePopupClose.listen(*this, [this](int32_t type) {
    if (type == Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE) leave();
  });
  main_->before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN&) { HideBlockInfoPopup(); });
  main_->played.listen(*this, [this](const PACKET_GAME_BASE&) {
    if (IsShowBlockInfoPopup() && factsOf(shownBlock_) != told_) leave();
  });
}

BlockInfo::Facts BlockInfo::factsOf(int32_t blockId) const {
  const BoardBlock* block = main_->GetBlock(blockId);
  return block ? Facts{block->Owner(), main_->GetBlockCurrentToll(block), block->Grade()} : Facts();
}

bool BlockInfo::IsShowBlockInfoPopup() const {
  return isShowBlockInfoPopup_ && blockInfoPopup_ && blockInfoPopup_->object().active();
}

bool BlockInfo::mayOpen() const {
  return !popups_->coversBoard() && !BoardHold::isAny(*main_) && !SkillCardHud::of(*main_)->busy;
}

void BlockInfo::HideBlockInfoPopup() {
  stop("ShowBlockInfoPopup");
  isShowBlockInfoPopup_ = false;
  if (blockInfoPopup_) blockInfoPopup_->Hide();
}

engine::Routine BlockInfo::ShowBlockInfoPopup(Ref<BaseBlockLink> link) {
  const Ref<popup_block_info> card = blockInfoPopup_;
  if (isShowBlockInfoPopup_ && card && card->object().active()) co_await card->Out();
  isShowBlockInfoPopup_ = false;
  if (!mayOpen() || !card || !link) co_return;
  isShowBlockInfoPopup_ = true;
  const bool isOnBoard = link->object().get<block_link>().alive();  // and not on a theme's own road
  const BoardBlock* block = isOnBoard ? main_->GetBlock(link->GetBlockID()) : nullptr;
  shownBlock_ = block ? block->Id() : -1;
  told_ = factsOf(shownBlock_);
  if (block)
    card->Show(*block);
  else if (!isOnBoard)
    card->Show(*link);
}

engine::Routine BlockInfo::ShowBlockInfoPopup(int32_t blockID) {
  const auto region = stage_->GetRegion(blockID);
  return ShowBlockInfoPopup(region ? region->get<BaseBlockLink>() : nullptr);
}

// --- taps

// What is said of blocks and pieces belongs to the board.
bool BlockInfo::isCovered(engine::Vec2 screen) const {
  const auto ui = stage_->_uiRoot;
  const auto camera = ui ? engine::Camera::ofLayer(ui->layer()) : nullptr;
  if (!camera) return false;
  const engine::Vec3 touched = camera->screenToWorld({screen.x, screen.y, 0});
  const auto isOfBoard = [&](const engine::Object& part) {
    return std::ranges::any_of(std::array{"block_marks", "Anchor/Panel/alert_mount"}, [&](const char* path) {
      const auto place = ui->find(path);
      return place && part.isChildOf(*place);
    });
  };
  return std::ranges::any_of(ui->allInChildren<widget::Sprite>(), [&](const auto& sprite) {
    const auto picture = sprite->picture();
    const bool isFrame = picture && picture->border.left > 0 && sprite->visible();
    if (!isFrame || isOfBoard(sprite->object())) return false;
    const auto [low, upperLeft, high, lowerRight] = sprite->worldCorners();
    return touched.x > low.x && touched.x < high.x && touched.y > low.y && touched.y < high.y;
  });
}

Ref<Collider2D> BlockInfo::blockAt(engine::Vec2 screen) const {
  if (!stage_->_goMapBlock || isCovered(screen)) return {};
  const auto camera = engine::Camera::ofLayer(stage_->_goMapBlock->layer());
  if (!camera) return {};
  for (const auto& hit : engine::collidersAt(engine::Vec2(camera->screenToWorld({screen.x, screen.y, 0}))))
    if (linkOf(hit->object())) return hit;
  return {};
}

void BlockInfo::update() {
  // A last tap may still be meant for the question that has just left.
  constexpr double lateTaps = 0.5;
  const double now = engine::World::current().time.now;
  if (popups_->IsPopupOpen()) quietUntil_ = now + lateTaps;
  for (const engine::Touch& touch : engine::Input::get().touches()) {
    const bool isOnBoard = !widget::Events::get().handling();
    const bool isFree = mayOpen() && isOnBoard && now >= quietUntil_;
    if (touch.phase == engine::TouchPhase::began) {
      pressed_ = isFree ? blockAt(touch.position) : nullptr;
      pressedNothing_ = isOnBoard && !pressed_;
    } else if (touch.phase == engine::TouchPhase::cancelled) {
      pressed_ = {};
      pressedNothing_ = false;
    } else if (touch.phase == engine::TouchPhase::ended) {
      const Ref<Collider2D> pressed = std::exchange(pressed_, {});
      if (pressed && isFree && blockAt(touch.position) == pressed) tapped(*pressed);
      if (pressedNothing_) leave();
      pressedNothing_ = false;
    }
  }
}

void BlockInfo::leave() {
  if (!IsShowBlockInfoPopup()) return;
  const Ref<BaseBlockLink> none;  // the card leaves, and no other one comes
  restart(ShowBlockInfoPopup(none), "ShowBlockInfoPopup");
}

void BlockInfo::tapped(const Collider2D& block) {
  if (!main_->server().isOnline()) return;  // a match on this device alone has no cards of blocks
  restart(ShowBlockInfoPopup(linkOf(block.object())), "ShowBlockInfoPopup");
}
