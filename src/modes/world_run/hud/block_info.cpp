// What a block does and what lies on it, after a touch.
#include "data/records/rows_world_run.h"
#include "items/icons/alltype_icon.h"
#include "modes/world_run/board/block_run.h"
#include "modes/world_run/hud/run_part.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "text/text_of.h"

namespace {

using engine::Ref;
using Label = Bound<widget::Label>;
using Kind = BLOCK_RUN_INFO::Kind;

// A hidden panel that a touched block fills and opens, and that a tap on its cancel area closes.
// That area takes touches only while the panel stands open, so a tap during either motion can't
// start another closing.
class UIRunBlockInfo : public RunPart {
 public:
  void Initialize(RunController& run) override {
    object().setPosition({});
    object().setActive(false);
    items::onTap(*btn_cancel_color_, *this, [this] {
      items::setTouchable(*btn_cancel_color_, false);
      restart(run::popOut(object(), duration), motion);
    });
    run.events.blockTouched.listen(*this, &UIRunBlockInfo::Show);
  }

 private:
  static constexpr float duration = 0.2f;
  static constexpr const char* motion = "motion";  // opening and closing end each other

  void Show(Ref<BlockRun> block) {
    // Without a row there is nothing to tell, and the panel stays as it is.
    if (!block || !block->_blockRunInfo) return;
    Refresh(*block);
    // It may still be touchable from an earlier opening; open() enables it again after the pop-in.
    items::setTouchable(*btn_cancel_color_, false);
    object().setActive(true);
    restart(open(), motion);
  }

  engine::Routine open() {
    co_await run::popIn(object(), duration);
    items::setTouchable(*btn_cancel_color_, true);
  }

  void Refresh(const BlockRun& block) {
    const BLOCK_RUN_INFO& row = *block._blockRunInfo;
    // Three cases follow. A row of kind Empty has no picture; one of type Empty but another kind
    // borrows the sprite on top of the block itself; any other shows its icon. The two picture
    // widgets thus exclude each other.
    const bool isPlain = row.type == BLOCK_RUN_INFO::Type::Empty, hasPicture = row.kind != Kind::Empty;
    run::showSprite(*ui2DSprite_, hasPicture && isPlain && block._topSpriteRenderer
                                      ? block._topSpriteRenderer->sprite()
                                      : nullptr);
    // The path is set only when the icon is shown, as the other rows are not asked for one.
    img_explanation_->object().setActive(hasPicture && !isPlain);
    if (hasPicture && !isPlain) img_explanation_->setPath(run::iconPath(row));
    text_name_->setText(text::of(row.blockName.view()));
    text_explanation_->setText(text::of(row.desc.view()));

    const auto& gift = block._runBlockRewardItem;
    const BLOCK_REWARD_RUN_INFO* reward = gift ? gift->_blockRewardRunInfo : nullptr;
    item_inf_->setActive(reward != nullptr);
    // The reward's labels keep their old content here, which does no harm because their parent has
    // just been switched off.
    if (!reward) return;
    const REWARD_ITEM_INFO& item = reward->rewardItemInfo;
    ITEM_alltype_icon::at(*icon_).Initialize(item);
    lb_count_->setText(text::format("X{0:N0}", text::countOf(item)));
    lb_name_->setText(strings().GetItemTypeString(item.reward_ItemType, item.reward_iteminfoID));
  }

  items::Part btn_cancel_color_{this, "back/btn_cancel_color"}, item_inf_{this, "item_inf"},
      icon_{this, "item_inf/reward0/icon"};
  Label lb_count_{this, "item_inf/reward0/lb_count"}, lb_name_{this, "item_inf/reward0/lb_name"},
      text_explanation_{this, "special_block/text_explanation"}, text_name_{this, "special_block/text_name"};
  Bound<widget::Texture> img_explanation_{this, "special_block/img_explanation"},
      ui2DSprite_{this, "special_block/UI2DSprite"};
};
const engine::ComponentClass<UIRunBlockInfo> registered{"UIRunBlockInfo"};

}  // namespace
