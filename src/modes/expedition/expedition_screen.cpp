// The expeditions' screen: the coins that they have brought, their shop, the loadout, and the opponents.
#include "commerce/adverts/spot_ads.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "modes/expedition/expedition_manager.h"
#include "modes/expedition/expedition_popups.h"
#include "modes/expedition/ladder_panel.h"
#include "net/messages/expedition.h"
#include "text/string_manager.h"
#include "ui/guide_ctrl.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using State = Define::EXPEDITION_STATE_TYPE;

class GUIExpedition : public UIRootEx {
 public:
  void Initialize() override;
  void SetState();
  void SetExpeditionCoin();

 private:
  void followShop();
  void InitComponent();
  void hearServer();
  void introduce();
  engine::Routine CoinEffect(int32_t index, int64_t gained);
  void OnButton_btn_setting();
  engine::Ref<engine::Object> coinEffect(int32_t index) {
    const bool isThere = index >= 0 && index < int32_t(cells_.size());
    return isThere ? cells_[index]->find(text::format("Coin{0}_Effect", index)) : nullptr;
  }
  GUIExpeditionSelectMatch& ladder() { return guiSelectMatch_->getOrAdd<GUIExpeditionSelectMatch>(); }
  GUIExpeditionMatching& matching() { return matching_->getOrAdd<GUIExpeditionMatching>(); }

  using Part = items::Part;
  Part guiSelectMatch_{this, "Anchor/select_match"}, shop_{this, "AnchorBottom/info_expedition/btn_shop"},
      loadout_{this, "AnchorBottom/info_expedition/btn_setting"},
      guide_{this, "Anchor/select_match/info/btn_guide"}, screenGuide_{this, "AnchorTopLeft/btn_guide"};
  Part matching_{this, "Anchor/matching"}, closeMatching_{this, "Anchor/matching/bg"},
      openMatching_{this, "Anchor/select_match/btn_skip/btn_versus"};
  BoundList<widget::Label> lblCoin_{this, "AnchorBottom/info_expedition/Grid/{0..5}/lb"};
  BoundList<widget::Label> gained_{this, "AnchorBottom/info_expedition/Grid/{0..5}/gained"};
  BoundList<widget::Texture> coins_{this, "AnchorBottom/info_expedition/Grid/{0..5}/icon"};
  BoundList<engine::Object> cells_{this, "AnchorBottom/info_expedition/Grid/{0..5}"};
  Countdown lblShopRemainTime_{this, "AnchorBottom/info_expedition/btn_shop/time/Label"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};
};
const TemplateClass<GUIExpedition> registered{"GUIExpedition", "EXPEDITION_UI_ROOT"};

void GUIExpedition::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  InitComponent();
  hearServer();
  SetExpeditionCoin();
  SetState();
  if (!expedition().UsrExpeditionInfo())
    NetworkProcess::Send_CG_EXPEDITION_INFO();  // the login's was refused
  guideCtrl_->Show();
}

void GUIExpedition::InitComponent() {
  items::onTap(*shop_, *this, [this] { open({.popupType = PopupType::EXPEDITION_SHOP}); });
  items::onTap(*loadout_, *this, [this] { OnButton_btn_setting(); });
  items::onTap(*guide_, *this, [this] { open({.popupType = PopupType::EXPEDITION_GUIDE}); });
  for (int32_t i = 0; i < int32_t(cells_.size()); ++i)
    if (const auto effect = coinEffect(i)) effect->setActive(false);
  for (const auto& label : gained_) label->setText("");  // the screen may have been left before
  matching_->setActive(false);
  items::onTap(*closeMatching_, *this, [this] { matching_->setActive(false); });
  items::onTap(*openMatching_, *this, [this] {
    matching_->setActive(true);
    matching().Initialize();
  });
  guideCtrl_->Init([] { return int32_t(EContent::MinigameExpedition); }, object(), screenGuide_.get());
}

void GUIExpedition::hearServer() {
  on<P_GC_EXPEDITION_INFO>(*this, [this](const P_GC_EXPEDITION_INFO&) {
    ladder().RefreshMyInfo();
    followShop();
  });
  on<P_GC_EXPEDITION_VS_INFO>(*this, [this](const P_GC_EXPEDITION_VS_INFO& told) {
    ladder().RefreshEnemyInfo(told.vsInfo);
    ladder().RefreshMyInfo();
    if (matching_->active()) matching().EnemyInfoSet();
  });
  on<P_GC_EXPEDITION_EQUIP>(*this, [this](const P_GC_EXPEDITION_EQUIP&) { ladder().RefreshMyInfo(); });
  on<P_GC_EXPEDITION_DISPATCH>(*this, [this](const P_GC_EXPEDITION_DISPATCH&) {
    SetState();
    if (expedition().state() == State::DISPATCH) spotAds().CheckSpotAds(SpotAdsCtrl::GO_EXPEDITION, 1);
  });
  on<P_GC_EXPEDITION_COMPLETE>(*this, [this](const P_GC_EXPEDITION_COMPLETE& told) {
    matching_->setActive(false);
    open({.popupType = PopupType::EXPEDITION_RESULT,
          .arg = ExpeditionResultArg{told.info, told.vsInfo, [self = engine::Ref<GUIExpedition>(this)] {
                                       if (self) self->ladder().SetBestEffect(true);
                                     }}});
    SetState();
  });
  on<P_GC_EXPEDITION_REWARD>(*this, [this](const P_GC_EXPEDITION_REWARD& told) {
    start(CoinEffect(told.rewardRound, told.rewardItem.reward_iteminfo_value), "CoinEffect");
  });
  listen(engine::changesOf(&ExpeditionManager::coins), [this] { SetExpeditionCoin(); });
}

void GUIExpedition::SetState() {
  introduce();
  ladder().Initialize(*this);
}

// Comes once, to a player who can set out and has no wins to go on from. Who finds an expedition that is over at
// the first visit knows them already, and is never taught.
void GUIExpedition::introduce() {
  const Saved<int32_t> wasTaught{"EXPEDITION_START_TUTORIAL"};
  const bool begins = expedition().state() == State::IDLE && expedition().wins() == 0;
  if (wasTaught != 0 || (!begins && expedition().state() != State::RESULT)) return;
  wasTaught.set(1);
  SceneMessageEx* scene = SceneMessageEx::current();
  if (begins && scene) scene->ProcessTutorialLocal("tutorial_expedition_start");
}

void GUIExpedition::SetExpeditionCoin() {
  for (int32_t i = 0; i < int32_t(lblCoin_.size()); ++i) {
    const EXPEDITION_INFO_DATA* step = tables()._expeditionInfoDataMap.find(i);
    if (!step) continue;
    lblCoin_[i]->setText(
        std::to_string(inventory().GetOtherItemCount(step->rewardItemType, step->rewardItemId)));
    coins_[i]->setPath(StringManager::GetTextureNameFromItemType(step->rewardItemType, step->rewardItemId));
  }
  followShop();
}

void GUIExpedition::followShop() {
  lblShopRemainTime_.stop();
  const auto* window = expedition().shopWindow();
  if (!window || window->endDate <= now()) return;
  lblShopRemainTime_.until(window->endDate, [](int64_t left) {
    return text::of("l_expedition_time_limit") + Countdown::colouredDaysOrClock(left);
  });
}

engine::Routine GUIExpedition::CoinEffect(int32_t index, int64_t gained) {
  if (const auto effect = coinEffect(index)) {
    gained_[index]->setText(text::format("+{0:N0}", gained));
    effect->setActive(true);
    co_await playHeld(effect, "coin_gain");
    if (effect) effect->setActive(false);
  }
  SetState();
  co_await engine::seconds(2);
  for (const auto& label : gained_) label->setText("");
}

void GUIExpedition::OnButton_btn_setting() {
  if (expedition().state() == State::DISPATCH)
    return PopupManager::ShowToastID("s_expedition_equip_error_dispatch");
  openExpeditionLoadout(*this);
}

struct ExpeditionSceneMessage : SceneMessageEx {};
const Scene<ExpeditionSceneMessage> scene{
    SCENE::SCENE_EXPEDITION,
    "GUIExpedition",
    "Prefab/EXPEDITION_UI_ROOT",
    {.entry = true, .localTutorials = true, .backTo = [] { return SCENE::SCENE_MINIGAME; }}};

}  // namespace
