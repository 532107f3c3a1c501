// The player's play boxes, what one may hold, and the guide.
#include "app/mission_link.h"
#include "commerce/adverts/spot_ads.h"
#include "commerce/play_boxes/key_prices.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "items/play_box_slot.h"
#include "net/messages/errors.h"
#include "net/messages/play_boxes.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/replies.h"
#include "ui/show_only.h"

namespace {

using engine::Routine;
using items::Part;

class POPUP_popup_playbox_new : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] {
      MissionLink::get().notice(Define::MISSION_LOG_TYPE::MLT_MOVE_PLAYBOX);
      Close();
    });
    items::onTap(*guide_, *this, [this] { open({.popupType = PopupType::PLAYBOX_GUIDE}); });
    on<P_GC_PLAYBOX_USER_DATA>(*this, [this](const P_GC_PLAYBOX_USER_DATA&) {
      // While a box is being opened, the list is refreshed after its reward was shown.
      if (!playBoxes().OPEN_BOX_INFO) Refresh();
    });
    on<P_GC_ERROR>(*this, [this](const P_GC_ERROR&) { Refresh(); });
    on<P_GC_PLAYBOX_KEY_USER_DATA>(*this, [this](const P_GC_PLAYBOX_KEY_USER_DATA&) { showKeys(); });
    on<P_GC_PLAYBOX_OPEN>(*this, &POPUP_popup_playbox_new::showResult);
    playBoxes().OPEN_BOX_INFO.reset();  // a match's result may have closed before it showed the rewards
    Refresh();
  }

 private:
  void Refresh() {
    showSlots();
    expiring_.end();
    expiring_ = start(items::watchEventBox([this] {
      PopupManager::ShowToastID("playbox_time_over");
      showSlots();
    }));
  }

  void showSlots() {
    constexpr int ThreeWidth = 763, FourWidth = 976;
    const int width = playBoxes().liveEventBox() ? FourWidth : ThreeWidth;
    const float corner = float(width) / 2 - 18;
    background_->setWidth(width);
    guide_->setPosition({-corner, guide_->position().y, 0});
    close_->setPosition({corner, close_->position().y, 0});
    ITEM_PlayBox::fill(*grid_, playBoxes().slots());
    showKeys();
  }

  void showKeys() {
    keys_->setText(text::format("[FEEE21FF]{0}[FFFFFF]/{1}",
                                playBoxes().keys(PLAYBOX_KEY_TYPE::NORMAL).key_count,
                                tables().playBoxConfigDic[PLAYBOX_CONFIG_KEY::KEY_COUNT_MAX]));
    eventGroup_->setActive(playBoxes().liveEventBox() != nullptr);
    eventKeys_->setText(std::to_string(playBoxes().keys(PLAYBOX_KEY_TYPE::EVENT).key_count));
  }

  void showResult(const P_GC_PLAYBOX_OPEN& opened) {
    const auto seen = [self = engine::Ref<POPUP_popup_playbox_new>(*this)] {
      playBoxes().SetPrePlayBox();
      playBoxes().OPEN_BOX_INFO.reset();
      if (self) self->Refresh();
      spotAds().CheckSpotAds(SpotAdsCtrl::OPEN_PLAYBOX, 1);
    };
    const PlayBoxResultArg result{{opened.rewardMailInfo.begin(), opened.rewardMailInfo.end()},
                                  playBoxes().OPEN_BOX_INFO};
    if (!PopupManager::ShowPopupEx({.popupType = PopupType::PLAYBOX_RESULT, .arg = result, .okAction = seen}))
      seen();
  }

  Part close_{this, "btn_close"}, guide_{this, "top/btn_info"}, grid_{this, "PlayBoxPanel/Grid"},
      eventGroup_{this, "key_event"};
  Bound<widget::Label> keys_{this, "key/key_info/key_num"}, eventKeys_{this, "key_event/key_num"};
  Bound<widget::Sprite> background_{this, "Background"};
  engine::RoutineHandle expiring_;
};

class ITEM_playbox_reward_list : public ListRow<REWARD_ITEM_INFO> {
  void Show(const REWARD_ITEM_INFO& reward) override {
    ITEM_alltype_icon::at(*icon_).Initialize(reward);
    name_->setText(strings().GetItemCountString(reward, false));
  }
  Part icon_{this, "PI"};
  Bound<widget::Label> name_{this, "info/name"};
};

// What a play box may hold. The popup keeps a copy of the box, because the slots behind it are made anew.
class POPUP_popup_playbox_item_get_info : public PopupWith<PlayBox> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack({}, "main/btn_close");
    items::onTap(*open_, *this, [this] { OnClickBox(); });
    items::onTap(*disabled_, *this, [] { PopupManager::ShowToastID("playbox_undone"); });
    const ITEM_PLAYBOX_INFO& kind = arg().playBoxInfo;
    name_->setText(items::playBoxName(kind));
    showOnly(icons_, kind.box_type - 1);
    showRewards(tables()._itemRandomBoxtMap.find(kind.reward));
    on<P_GC_PLAYBOX_KEY_USER_DATA>(*this, [this](const P_GC_PLAYBOX_KEY_USER_DATA&) { RefreshButton(); });
    on<P_GC_PLAYBOX_USER_DATA>(*this, [this](const P_GC_PLAYBOX_USER_DATA&) { followBox(); });
    RefreshButton();
    start(items::watchEventBox([this] { Close(); }));
  }

 private:
  void showRewards(const ITEM_RANDOM_BOX* box) {
    std::vector<REWARD_ITEM_INFO> rewards;
    for (const PLAYBOX_REWARD& row : tables()._playBoxRewardList)
      if (box && row.boxID == box->itemInfoID)
        rewards.push_back({row.reward_ItemType, row.reward_iteminfoID, row.reward_itemValue});
    rewards_.tapped = [](const REWARD_ITEM_INFO& reward) {
      util::ShowPopupItemGetInfo(reward.reward_ItemType, reward.reward_iteminfoID);
    };
    rewards_.set(std::move(rewards));
    odds_->setActive(box != nullptr);
    items::onTap(*odds_, *this, [this] {
      openChild({.popupType = PopupType::PROBABILITY,
                 .arg = BoxTicketProbabilityArg{Define::ITEM_TYPE::ITEM_TYPE_RANDOM_BOX,
                                                arg().playBoxInfo.reward}});
    });
  }

  void followBox() {
    for (const PlayBox& box : playBoxes()._playBoxList)
      if (box.userItemPlayBox.seq == arg().userItemPlayBox.seq) {
        arg() = box;
        return RefreshButton();
      }
    closeChildren();
    Close();
  }

  void RefreshButton() {
    using engine::Color;
    const ITEM_PLAYBOX_INFO& kind = arg().playBoxInfo;
    const bool isFull = OwnedPlayBoxes::isFull(arg()), hasKeys = playBoxes().IsEnoughKey(arg());
    open_->setActive(isFull);
    keyInfo_->setActive(isFull);
    disabled_->setActive(!isFull);
    price_->setColor(Color::hex(hasKeys ? 0xFFFFFFFF : play_boxes::shortColor));
    disabledPrice_->setColor(Color::hex(hasKeys ? 0x989898FF : 0x903136FF));
    for (widget::Label* label : {&*price_, &*disabledPrice_}) label->setText(std::to_string(kind.key_count));
    for (const auto& key : keyIcons_)
      key->setName(kind.key_type == PLAYBOX_KEY_TYPE::NORMAL ? "img_key_nomal" : "img_key_event");
    held_->setText(std::to_string(playBoxes().keys(kind.key_type).key_count));
  }

  void OnClickBox() {
    if (!isOpen() || !OwnedPlayBoxes::isFull(arg())) return;
    if (playBoxes().IsEnoughKey(arg())) {
      NetworkProcess::Send_CG_PLAYBOX_OPEN(arg());
      Close();
    } else if (arg().playBoxInfo.box_type == PLAYBOX_TYPE::EVENT) {
      PopupManager::ShowToastID("playbox_event_key_lack");
    } else {
      openChild({.popupType = PopupType::PLAYBOX_OPEN, .arg = arg(), .okAction = [this] { Close(); }});
    }
  }

  Bound<widget::Label> name_{this, "main/title/lb_name"}, held_{this, "main/key_info/key_count"},
      price_{this, "main/btn_open/price/buy_count"},
      disabledPrice_{this, "main/btn_open_disable/price/buy_count"};
  Part open_{this, "main/btn_open"}, disabled_{this, "main/btn_open_disable"},
      keyInfo_{this, "main/key_info"}, odds_{this, "main/btn_probability"};
  std::array<Part, 4> icons_{{{this, "main/box/box_img/box_01"},
                              {this, "main/box/box_img/box_02"},
                              {this, "main/box/box_img/box_03"},
                              {this, "main/box/box_img/box_event"}}};
  std::array<Bound<widget::Sprite>, 3> keyIcons_{{{this, "main/btn_open/price/light_key"},
                                                  {this, "main/btn_open_disable/price/img_key"},
                                                  {this, "main/key_info/img_key"}}};
  Rows<ITEM_playbox_reward_list> rewards_{this, "main/reward/info/ScrollView",
                                          "Prefab/GUI/TimeBox/ITEM_PLAYBOX_REWARD_LIST"};
};

struct POPUP_lobby_popup_playbox_guide : POPUP_GuideBase {};

const Popup<POPUP_popup_playbox_new> boxes{"POPUP_popup_playbox_new"};
const Popup<POPUP_popup_playbox_item_get_info> info{"POPUP_popup_playbox_item_get_info"};
const Popup<POPUP_lobby_popup_playbox_guide> guide{"POPUP_lobby_popup_playbox_guide"};

}  // namespace
