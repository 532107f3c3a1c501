// Sets up the loadout for the team tag match. Who has not applied yet does so with it.
#include "app/game_global.h"
#include "items/loadouts/loadout_editor.h"
#include "net/messages/team_tag.h"
#include "tournament/loadout/best_items.h"
#include "tournament/loadout/preset.h"
#include "tournament/shared/item_ban.h"
#include "tournament/team_tag/equip_arg.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using Kind = TournamentItem;

class POPUP_team_tag_popup_equip : public PopupWith<TeamTagEquipArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    take(arg()._myEquipInfo);
    InitBack([this] {
      if (!editor().closeLists()) Close();
    });
    _goBtnOk->clicked.set([this] { start(OnButton_btn_ok(), "ok"); }, this);
    _goBtnAuto->clicked.set([this] { OnButton_btn_AutoSetting(); }, this);
    _goBtnReset->clicked.set([this] { take({}), editor().Refresh(); }, this);
    editor().shown = [this] { return preset::shown(_myEquipInfo); };
    editor().whyNot = [this](LoadoutSlot slot) { return preset::whyNotFill(_myEquipInfo, slot); };
    editor().offer = [this](LoadoutSlot slot) { return preset::offer(slot, best(slot.kind).all(own())); };
    editor().equip = [this](LoadoutSlot slot, const LoadoutItem& item) {
      return preset::put(_myEquipInfo, slot, item);
    };
    on<P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP>(*this, [this](const P_GC_USER_TEAM_TAG_TOURNAMENT_EQUIP&) {
      GameGlobal::Instance()._teamTagEquipInfo = _myEquipInfo;
      Close();
    });
    editor().Refresh();
  }

 private:
  LoadoutEditor& editor() { return object().getOrAdd<LoadoutEditor>(); }
  BestItems::Presets own() const { return {&_myEquipInfo, 1}; }

  // The places for equipment are those of the player's everyday equipment.
  void take(const USER_TOURNAMENT_EQUIP_INFO& equip) {
    _myEquipInfo = {};
    _myEquipInfo.skillcardSeq = equip.skillcardSeq, _myEquipInfo.goodsSeq = equip.goodsSeq;
    _myEquipInfo.diceSeq = equip.diceSeq, _myEquipInfo.characterSeq = equip.characterSeq;
    preset::dropLost(_myEquipInfo);
    preset::lockGoods(_myEquipInfo);
  }

  static BestItems best(Kind::EItem kind) {
    switch (kind) {
      case Kind::SkillCard:
        return GetBestSkillCard();
      case Kind::Dice:
        return GetBestDice();
      case Kind::Goods:
        return GetBestGoods(tournamentItemBan().GetLimitTime());
      default:
        return GetBestCharacter();
    }
  }

  void OnButton_btn_AutoSetting() {
    if (_myEquipInfo.characterSeq < 1) _myEquipInfo.characterSeq = GetBestCharacter().first(own());
    if (_myEquipInfo.diceSeq < 1) _myEquipInfo.diceSeq = GetBestDice().first(own());
    constexpr int64_t always = std::numeric_limits<int64_t>::max();  // it is for all the days to come
    const BestItems goods = GetBestGoods(always), cards = GetBestSkillCard();
    for (int32_t slot = 0; slot < std::ssize(_myEquipInfo.goodsSeq); ++slot)
      if (_myEquipInfo.goodsSeq[slot] == 0 &&
          !preset::whyNotFill(_myEquipInfo, {.kind = Kind::Goods, .index = slot}))
        _myEquipInfo.goodsSeq[slot] = goods.first(own());
    for (int64_t& card : _myEquipInfo.skillcardSeq)
      if (card < 1) card = cards.first(own());
    editor().Refresh();
  }

  engine::Routine OnButton_btn_ok() {
    if (!preset::isComplete(_myEquipInfo)) {
      if (co_await confirm(text::of("tt_preset_setting_alert_desc"))) OnButton_btn_AutoSetting();
      co_return;
    }
    if (!GameGlobal::Instance()._teamTagUserInfo._applyed)
      NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_APPLY();
    NetworkProcess::Send_CG_TEAM_TAG_TOURNAMENT_EQUIP(_myEquipInfo);
  }

  Bound<widget::Button> _goBtnOk{this, "btn_ok"}, _goBtnAuto{this, "btn_auto"},
      _goBtnReset{this, "btn_reset"};
  USER_TOURNAMENT_EQUIP_INFO _myEquipInfo;
};
const Popup<POPUP_team_tag_popup_equip> registered{"POPUP_team_tag_popup_equip"};

}  // namespace
