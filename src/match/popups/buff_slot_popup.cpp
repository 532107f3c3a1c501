#include "match/popups/buff_slot_popup.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/random.h"
#include "match/core/ingame_main.h"
#include "match/popups/ingame_popup_manager.h"

namespace {

const MatchPopup<popup_buff_slot> registered{"popup_buff_slot", "INGAME_POPUP_BUFF_SLOT"};

std::string iconOf(int32_t group) {
  constexpr const char* icons[] = {"common_icon_info_community", "common_icon_info_goods_gacha",
                                   "common_icon_info_character", "common_ico_info_exchange_item"};
  const bool isKnown = group >= 1 && group <= 4;
  return std::string("Sprite/icon_group/icon_info/") + (isKnown ? icons[group - 1] : "");
}

}  // namespace

void popup_buff_slot::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  on_->clicked.set([this] { Cancel(); }, this);
}

void popup_buff_slot::Show(int32_t resultIndex, std::vector<int64_t> targetPlayerList) {
  popup_base::Show();
  popups().SeeThroughBackdrop(true);
  targetPlayerList_ = std::move(targetPlayerList);
  const MAP_BUFF_SLOT_DATA* row = tables().GetBuffSlotData(resultIndex);
  group_->setPath(iconOf(row ? row->_group : 0));
  who_->setText("");
  what_->setName("game_01");
  if (const auto spinning = what_->object().get<engine::ClipPlayer>()) spinning->play("spin");
}

void popup_buff_slot::ShowResult(int32_t resultIndex) {
  if (IsShow()) start(stopAt(resultIndex), "ShowResult");
}

engine::Routine popup_buff_slot::stopAt(int32_t resultIndex) {
  stop("CheckTime");
  stop("HideShowMapDesc");
  const Player* target = targetPlayerList_.empty() ? nullptr : main().GetPlayer(targetPlayerList_.front());
  who_->setText(target ? target->NickName() : "NONE");
  start(shuffle(), "shuffle");
  co_await engine::seconds(2);
  stop("shuffle");
  if (const MAP_BUFF_SLOT_DATA* row = tables().GetBuffSlotData(resultIndex))
    what_->setName("ingame_img_block_" + std::string(*row->_buffSlotResourceName));
  if (const auto spinning = what_->object().get<engine::ClipPlayer>()) spinning->stop();
  what_->object().setAngles({});
  co_await engine::seconds(2);
  SimpleCancel();
}

engine::Routine popup_buff_slot::shuffle() {
  for (;;) {
    what_->setName("0" + std::to_string(engine::random::range(1, 7)));
    co_await engine::seconds(0.02f);
  }
}
