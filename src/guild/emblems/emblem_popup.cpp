// The guild's emblems, and the store of points that are spent to wake them. Every member may fill it with
// guild tokens.
#include "app/guild_manager.h"
#include "data/records/rows_guild.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/broker.h"
#include "engine/world.h"
#include "guild/emblems/emblem_widget.h"
#include "guild/shared/guild_requests.h"
#include "items/owned/inventory.h"
#include "net/messages/errors.h"
#include "net/messages/guild_shop.h"
#include "rules/guild_rewards.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"
#include "widgets/listener.h"

namespace {

constexpr size_t shownEmblems = 3;

int64_t mostPoints() { return setting(GLOBAL_DATA::MAX_GUILD_EMBLEM_CHARGE_POINT); }

void showTokens(int64_t count) {  // in the headquarters behind the popup
  publish(EVENT_FAKE_UPDATE_GUILD_TOKEN_COUNT{count});
}

class POPUP_guild_popup_emblem : public POPUP_Base {
 public:
  void OnInitialized() override;
  void update() override;

 private:
  engine::Routine load();
  void RefreshUI();
  void SetActiveFx();
  Refusal whyNotDonate(int64_t points, int64_t tokens) const;
  void press();
  void release();
  void OnButton_btn_DonateCoin();
  static void SendChargeEmblem(int32_t count) {
    NetworkProcess::Send_CG_CHARGE_GUILD_EMBLEM(inventory().GetGuildCoinSeq(), count);
  }

  BoundList<engine::Object> sockets_{this, "ArtCam_1/socket_0{1..3}"},
      bubbles_{this, "ArtCam_2/info_soket_0{1..3}"};
  items::Part goBtnCharge_{this, "ArtCam_1/btn_charge_gauge"},
      goFXChange_{this, "ArtCam_1/btn_charge_gauge/FX_Charge"}, goBtnGuide_{this, "ArtCam_1/btn_guide"},
      goGuide_{this, "ArtCam_2/Guide"};
  Bound<widget::Label> lblEmblemChargePoint_{this, "ArtCam_1/btn_charge_gauge/gauge_num/label"},
      lblEmblemChargeMaxPoint_{this, "ArtCam_1/btn_charge_gauge/gauge_num/label_max"};
  Bound<widget::Sprite> spriteEmblemGauge_{this, "ArtCam_1/btn_charge_gauge/gauge"};
  GUILD_COMMON_REWARD terms_;  // what one charge costs and gives

  // Holding the button charges again and again, once the player has confirmed a first charge.
  bool hasCharged_ = false, isPressed_ = false;
  double heldFor_ = 0, nextClick_ = 0;
  int32_t deltaCount_ = 0;  // charges that were counted while the button is held, and are not sent yet
  int64_t startChargePoint_ = 0, startTokenCount_ = 0;
};
const Popup<POPUP_guild_popup_emblem> registered{"POPUP_guild_popup_emblem"};

void POPUP_guild_popup_emblem::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(
      [this] {
        if (deltaCount_ > 0) release();
        Cancel();
      },
      "ArtCam_1/btn_close");
  const auto* terms = guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::GUILD_EMBLEM_CHARGE);
  terms_ = terms ? *terms : GUILD_COMMON_REWARD();
  hasCharged_ = isPressed_ = false;
  deltaCount_ = 0;
  widget::Listener::of(*goBtnCharge_)
      .press.set(
          [this](engine::Object&, bool down) {
            if (down)
              press();
            else
              release();
          },
          this);
  for (const items::Part* part : {&goBtnGuide_, &goGuide_})
    items::onTap(**part, *this, [this] { goGuide_->setActive(!goGuide_->active()); });
  goGuide_->setActive(false);

  const auto& emblems = tables()._guildEmblemList;
  for (size_t i = 0; i < shownEmblems; ++i) {
    const bool exists = i < size_t(std::ssize(emblems));
    sockets_[i]->setActive(exists);
    bubbles_[i]->setActive(false);
    if (exists) sockets_[i]->getOrAdd<GUIGuildEmblemInfo>().Initialize(emblems[i], *bubbles_[i]);
  }
  RefreshUI();
  start(load(), "load");
  listen(engine::changesOf([] {
           const GuildEmblemInfo told = guild()._guildEmblemInfo.value_or(GuildEmblemInfo());
           return std::pair(told.DicEmblemInfo, told.emblemChargePoint);
         }),
         [this] {
           if (!isPressed_) RefreshUI();
         });

  on<P_GC_CHARGE_GUILD_EMBLEM>(*this, [this](const P_GC_CHARGE_GUILD_EMBLEM&) {
    hasCharged_ = true;
    RefreshUI();
    SetActiveFx();
  });
  // Takes back the points that were counted while the button was held. Others may have woken an emblem or filled the
  // store meanwhile.
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR&) {
    RefreshUI();
    showTokens(inventory().GetGuildCoinCount());
    restart(load(), "load");
  });
  on<P_GC_USE_GUILD_EMBLEM>(*this, [this](const P_GC_USE_GUILD_EMBLEM& reply) {
    RefreshUI();
    emblemWasWoken.of(reply.emblemID).set(true);
    for (const auto& socket : sockets_)
      if (const auto emblem = socket->get<GUIGuildEmblemInfo>();
          emblem && emblem->emblemID() == reply.emblemID)
        emblem->SetFX_Active();
  });
}

// After a shortcut the guild's data may still be missing, and others may have given tokens since the visit began.
engine::Routine POPUP_guild_popup_emblem::load() {
  if (!guild()._ownerInfo) co_await guild().SendOwnerInfo();
  const bool isMissing = !guild()._guildEmblemInfo;
  co_await guild().SendGuildEmblem(isMissing);
  if (!isPressed_) RefreshUI();
}

void POPUP_guild_popup_emblem::RefreshUI() {
  lblEmblemChargePoint_->setText(std::to_string(emblemPoints()));
  lblEmblemChargeMaxPoint_->setText("/" + std::to_string(mostPoints()));
  spriteEmblemGauge_->setFillAmount(mostPoints() > 0 ? float(emblemPoints()) / float(mostPoints()) : 0);
  for (const auto& socket : sockets_)
    if (const auto emblem = socket->get<GUIGuildEmblemInfo>()) emblem->SetInfo();
}

void POPUP_guild_popup_emblem::SetActiveFx() {
  goFXChange_->setActive(false);
  goFXChange_->setActive(true);
}

Refusal POPUP_guild_popup_emblem::whyNotDonate(int64_t points, int64_t tokens) const {
  if (Refusal tooEarly = guild().whyNoActivity()) return tooEarly;
  if (points >= mostPoints()) return Refusal::toast("s_guild_emblem_full");
  return tokens < terms_.donate_ItemValue ? Refusal::toast("s_guild_coin_lack") : Refusal();
}

void POPUP_guild_popup_emblem::OnButton_btn_DonateCoin() {
  if (refused(whyNotDonate(emblemPoints(), inventory().GetGuildCoinCount()))) return;
  if (hasCharged_) return SendChargeEmblem(1);
  const std::string price =
      amountInWords(terms_.donate_ItemType, terms_.donate_ItemValue, terms_.donate_ItemID);
  open({.popupType = PopupType::OKCANCEL,
        .message = text::of("s_guild_emblem_charge_check", price, terms_.emblemChargePoint),
        .okAction = [] { SendChargeEmblem(1); }});
}

// --- holding

void POPUP_guild_popup_emblem::press() {
  isPressed_ = true;
  heldFor_ = 0;
  deltaCount_ = 0;
  nextClick_ = 0;
  startChargePoint_ = emblemPoints();
  startTokenCount_ = inventory().GetGuildCoinCount();
}

constexpr double untilRepeated = 0.5, betweenCharges = 0.05;  // seconds

void POPUP_guild_popup_emblem::update() {
  if (!isPressed_) return;
  const engine::Time& time = engine::World::current().time;
  heldFor_ += time.frame;
  if (heldFor_ <= untilRepeated || time.real <= nextClick_ || !hasCharged_) return;
  nextClick_ = time.real + betweenCharges;
  const int64_t points = startChargePoint_ + terms_.emblemChargePoint * deltaCount_;
  const int64_t tokens = startTokenCount_ - terms_.donate_ItemValue * deltaCount_;
  if (refused(whyNotDonate(points, tokens))) return release();
  lblEmblemChargePoint_->setText(std::to_string(points));
  showTokens(tokens);
  SetActiveFx();
  ++deltaCount_;
}

void POPUP_guild_popup_emblem::release() {
  if (!std::exchange(isPressed_, false)) return;
  if (heldFor_ < untilRepeated || !hasCharged_) return OnButton_btn_DonateCoin();
  if (deltaCount_ > 0) SendChargeEmblem(std::exchange(deltaCount_, 0));
}

}  // namespace
