// Paying for missing keys, and the box as it opens.
#include "app/game_global.h"
#include "commerce/play_boxes/key_prices.h"
#include "core/sound_manager.h"
#include "data/records/diamonds.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/icons/reward_slots.h"
#include "items/play_box_slot.h"
#include "items/wallet_checks.h"
#include "net/messages/play_boxes.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "widgets/grid.h"

using ITEM = Define::ITEM_TYPE;

std::optional<int64_t> play_boxes::GetRequireGp(const PlayBox& box) {
  for (const ITEM_PLAYBOX_KEY_PRICE_INFO& step : tables().playBoxKeyPriceInfoList)
    if (step.currency == ITEM::ITEM_TYPE_SOCIAL)
      return int64_t{step.price} * playBoxes().GetNeedKeyCount(box);
  return std::nullopt;
}

int64_t play_boxes::GetNormalKeyCash(const PlayBox& box) {
  const int32_t bought = playBoxes().keys(PLAYBOX_KEY_TYPE::NORMAL).buy_count;
  int64_t price = 0;
  for (int32_t key = 1; key <= playBoxes().GetNeedKeyCount(box); ++key) {
    const auto* step = data::firstWhere(tables().playBoxKeyPriceInfoList, [&](const auto& one) {
      const int64_t number = int64_t{bought} + key;
      return one.currency == ITEM::ITEM_TYPE_CASH && one.min_buy_count <= number &&
             number <= one.max_buy_count;
    });
    if (step) price += step->price;
  }
  return price;
}

namespace {

using engine::Routine;
using items::Part;

class POPUP_popup_playbox_open : public PopupWith<PlayBox> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "Anchor/btn_cancel");
    items::onTap(*gpButton_, *this, [this] { SendPacket(); });
    items::onTap(*cashButton_, *this, [this] {
      if (util::CheckWallet(ITEM::ITEM_TYPE_CASH, play_boxes::GetNormalKeyCash(arg()))) return SendPacket();
      if (global().isInMatch()) PopupManager::ShowToastID("r_low_cash");
    });
    on<P_GC_PLAYBOX_KEY_USER_DATA>(*this, [this](const P_GC_PLAYBOX_KEY_USER_DATA&) {
      if (playBoxes().IsEnoughKey(arg()))
        Close();
      else
        Refresh();
    });
    Refresh();
  }

 private:
  void Refresh() {
    const WALLET_INFO& wallet = global().WalletInfo;
    const auto gp = play_boxes::GetRequireGp(arg());
    const int64_t cash = play_boxes::GetNormalKeyCash(arg());
    const bool isEnoughGP = gp && wallet.social_value >= *gp;
    gpButton_->setActive(isEnoughGP);
    cashButton_->setActive(!isEnoughGP);
    gpPrice_->setText(std::to_string(gp.value_or(0)));
    cashPrice_->setText(std::to_string(cash));
    cashPrice_->setColor(engine::Color::hex(diamondsIn(wallet) < cash ? play_boxes::shortColor : 0xFFFFFFFF));
    question_->setText(text::of(isEnoughGP ? "playbox_purchase_key_GP" : "playbox_purchase_key_cash",
                                playBoxes().GetNeedKeyCount(arg()), isEnoughGP ? *gp : cash));
  }

  void SendPacket() {
    if (!isOpen()) return;
    NetworkProcess::Send_CG_PLAYBOX_OPEN(arg());
    Accept();
  }

  Part gpButton_{this, "Anchor/gp_button"}, cashButton_{this, "Anchor/buy_button"};
  Bound<widget::Label> question_{this, "Anchor/set_nick/label"},
      gpPrice_{this, "Anchor/gp_button/price/gp_count"},
      cashPrice_{this, "Anchor/buy_button/price/buy_count"};
};

class POPUP_popup_playbox_result : public PopupWith<PlayBoxResultArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    items::hide(anchor_, plain_, event_);
    InitBack([this] { start(OnButton_btn_ok()); }, "Anchor/btn_ok");
    Set_CbClickBackBoard([] {});
    const auto& opened = arg().openBoxInfo;
    const auto* kind = data::firstWhere(tables().playBoxInfoList,
                                        [&](const auto& one) { return opened && one.id == opened->id; });
    if (!kind) {  // the rewards are shown without the box's name
      engine::log(text::format("playBoxInfoList에 해당 데이터가 없습니다 : id : {0}",
                               opened ? std::to_string(opened->id) : ""));
      return showRewards();
    }
    title_->setText(text::of("playbox_reward_title", items::playBoxName(*kind)));
    start(direct(kind->box_type));
  }

 private:
  Routine direct(int32_t boxType) {
    const engine::Ref<engine::Object> direction = boxType == PLAYBOX_TYPE::EVENT ? event_ : plain_;
    constexpr const char* sprites[] = {"box_01", "box_02", "box_03", "box_event"};
    direction->setActive(true);
    if (boxType >= 1 && boxType <= std::ssize(sprites))
      direction->find("box_icon/icon")->get<widget::Sprite>()->setName(sprites[boxType - 1]);
    SoundManager::PlayEffect("FX_PlayBox_Open");
    co_await playSkippable(direction, "playbox_open");
    direction->setActive(false);
    showRewards();
  }

  void showRewards() {
    anchor_->setActive(true);
    rewards_.show(arg().rewardMailInfo);
    grid_->reposition();
    SoundManager::PlayEffect("FX_Upgrade_Great");
    anchor_->getOrAdd<engine::ClipPlayer>().play("common_popup_in");
  }

  Routine OnButton_btn_ok() {
    if (std::exchange(isLeaving_, true)) co_return;
    if (anchor_->active()) co_await anchor_->getOrAdd<engine::ClipPlayer>().run("common_popup_out");
    Accept();
  }

  Part anchor_{this, "Anchor"}, plain_{this, "direction/key_box"}, event_{this, "direction/key_event_box"};
  Bound<widget::Label> title_{this, "Anchor/title/label"};
  Bound<widget::Grid> grid_{this, "Anchor/grid"};
  items::RewardSlots rewards_{this, "Anchor/grid/item_{1..5}", {.label = "name"}};
  bool isLeaving_ = false;
};

const Popup<POPUP_popup_playbox_open> payForKeys{"POPUP_popup_playbox_open"};
const Popup<POPUP_popup_playbox_result> result{"POPUP_popup_playbox_result"};

}  // namespace
