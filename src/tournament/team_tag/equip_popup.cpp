// Sets up the loadout for the team tag match. Who has not applied yet does so with it.
#include "app/game_global.h"
#include "data/records/rows_lobby_event.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "items/loadouts/loadout_editor.h"
#include "items/wallet_checks.h"
#include "net/messages/team_tag.h"
#include "text/amount_in_words.h"
#include "tournament/loadout/best_items.h"
#include "tournament/loadout/preset.h"
#include "tournament/shared/loadout_rules.h"
#include "tournament/team_tag/equip_arg.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using Kind = TournamentItem;

// The loadout is for all the days to come.
constexpr int64_t always = std::numeric_limits<int64_t>::max();

class POPUP_team_tag_popup_equip : public PopupWith<TeamTagEquipArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    take(arg()._myEquipInfo);
    InitBack([this] {
      if (!editor().closeLists()) Close();
    });
    goBtnOk_->clicked.set([this] { start(OnButton_btn_ok(), "ok"); }, this);
    if (!global()._teamTagUserInfo._applyed)
      ok_->setText(text::of("Tournament_45") + " · " +
                   amountInWords(tables()._teamTagApplyInfo->_applyItemInfo));
    goBtnAuto_->clicked.set([this] { OnButton_btn_AutoSetting(); }, this);
    goBtnReset_->clicked.set(
        [this] {
          take({});
          editor().Refresh();
        },
        this);
    editor().shown = [this] { return preset::shown(myEquipInfo_); };
    editor().whyNot = [this](LoadoutSlot slot) { return preset::whyNotFill(myEquipInfo_, slot); };
    editor().offer = [this](LoadoutSlot slot) { return preset::offer(slot, best(slot.kind).all(own())); };
    editor().equip = [this](LoadoutSlot slot, const LoadoutItem& item) {
      return preset::put(myEquipInfo_, slot, item);
    };
    on<P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP>(*this, [this](const P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP&) {
      global()._teamTagEquipInfo = myEquipInfo_;
      Close();
    });
    editor().Refresh();
  }

 private:
  LoadoutEditor& editor() { return object().getOrAdd<LoadoutEditor>(); }
  BestItems::Presets own() const { return {&myEquipInfo_, 1}; }

  // The places for equipment are those of the player's everyday equipment.
  void take(const USER_TOURNAMENT_EQUIP_INFO& equip) {
    myEquipInfo_ = {};
    myEquipInfo_.skillcardSeq = equip.skillcardSeq;
    myEquipInfo_.goodsSeq = equip.goodsSeq;
    myEquipInfo_.diceSeq = equip.diceSeq;
    myEquipInfo_.characterSeq = equip.characterSeq;
    preset::dropLost(myEquipInfo_);
    preset::lockGoods(myEquipInfo_);
  }

  static BestItems best(Kind::EItem kind) {
    switch (kind) {
      case Kind::SkillCard:
        return GetBestSkillCard();
      case Kind::Dice:
        return GetBestDice();
      case Kind::Goods:
        return GetBestGoods(always);
      default:
        return GetBestCharacter();
    }
  }

  void OnButton_btn_AutoSetting() {
    if (myEquipInfo_.characterSeq < 1) myEquipInfo_.characterSeq = GetBestCharacter().first(own());
    if (myEquipInfo_.diceSeq < 1) myEquipInfo_.diceSeq = GetBestDice().first(own());
    const BestItems goods = GetBestGoods(always), cards = GetBestSkillCard();
    for (int32_t slot = 0; slot < std::ssize(myEquipInfo_.goodsSeq); ++slot)
      if (myEquipInfo_.goodsSeq[slot] == 0 &&
          !preset::whyNotFill(myEquipInfo_, {.kind = Kind::Goods, .index = slot}))
        myEquipInfo_.goodsSeq[slot] = goods.first(own());
    for (int64_t& card : myEquipInfo_.skillcardSeq)
      if (card < 1) card = cards.first(own());
    editor().Refresh();
  }

  engine::Routine OnButton_btn_ok() {
    if (!isLoadoutComplete(myEquipInfo_)) {
      if (co_await confirm(text::of("tt_preset_setting_alert_desc"))) OnButton_btn_AutoSetting();
      co_return;
    }
    if (!global()._teamTagUserInfo._applyed) {
      const REWARD_ITEM_INFO& fee = tables()._teamTagApplyInfo->_applyItemInfo;
      if (currencyOf(fee.reward_ItemType) &&
          !util::CheckWallet(fee.reward_ItemType, fee.reward_iteminfo_value))
        co_return;
      NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_APPLY();
    }
    // Who waits in vain is told so.
    co_await reply<P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP>(
        NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_EQUIP(myEquipInfo_));
  }

  Bound<widget::Button> goBtnOk_{this, "btn_ok"}, goBtnAuto_{this, "btn_auto"},
      goBtnReset_{this, "btn_reset"};
  Bound<widget::Label> ok_{this, "btn_ok/label"};
  USER_TOURNAMENT_EQUIP_INFO myEquipInfo_;
};
const Popup<POPUP_team_tag_popup_equip> registered{"POPUP_team_tag_popup_equip"};

}  // namespace
