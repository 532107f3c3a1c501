// A player may put tickets on cities. While they look for one, a ticket waves in the middle of the board.
#include "data/records/effect_types.h"
#include "engine/assets.h"
#include "maps/circus/circus_rules.h"
#include "maps/shared/city_token.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "net/messages/map_items.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"

namespace {

constexpr std::string_view placedStatus = "INSTALL_CIRCUS_TARGET_CITY";

struct CircusTickets : CityTokens {};
const MatchHandler tickets{storeCityTokens<CircusTickets, P_GC_USE_CIRCUS_TICKET>};

bool isOfRed(const Player& player) { return GetCircusType(player) == redCircus; }

class UIMessageCircusTicket : public CityTokenTheme {
  void created() override;
  std::string iconOf(const Player& player) const override {
    return isOfRed(player) ? "circus/ticket_red" : "circus/ticket_blue";
  }
  void pickBegins(const Player& player) override;
  void pickEnds(bool isUsed) override;

  MatchStage::Place ticketing() const { return stage()._goMapBG->find("effect/eff_Circus_ticketing"); }
  void wave(const char* clipOfRed, const char* clipOfBlue) const;
  void sellTicket() const;
  void putAway() const;
  engine::Routine CancelCircusTicketState() const;

  bool isRed_ = false;
  MatchStage::Place goSelectCircusTicket_;
  engine::RoutineHandle clearing_;
};
const Theme<UIMessageCircusTicket> registered{MAP_ABILITY_TYPE::MAT_CIRCUS};

void UIMessageCircusTicket::created() {
  setUp({.tokens = &main().state<CircusTickets>(),
         .countAtStart = 1,
         .pick = {.kind = SkillCardHud::EType::CircusTicket,
                  .withoutBuff = BUFF_TYPE::BFT_CIRCUS_TICKET,
                  .status = "SELECT_CIRCUS_TARGET_CITY"},
         .waiting = "circus_map_waiting_ticket",
         .cannotTitle = "cannot_use_circus_ticket_alert_title",
         .cannotText = "cannot_use_circus_ticket_alert_desc",
         .send = NetworkProcess::Send_CG_USE_CIRCUS_TICKET});
  goSelectCircusTicket_ = engine::assets::instantiate("Prefab/INGAME_POPUP_EVENT_SELECT_CITY_SUMMER",
                                                      stage()._uiPopupPanel.get());
  writePart(goSelectCircusTicket_, "Label", text::of("circus_map_use_ticket"));
  goSelectCircusTicket_->setActive(false);
  main().after<P_GC_SHARED_STATUS>(*this, [this](const P_GC_SHARED_STATUS& p) {
    if (p.status.view() == placedStatus && !main().IsLocalPlayer(p.playerID)) sellTicket();
  });
}

void UIMessageCircusTicket::pickBegins(const Player& player) {
  clearing_.end();
  isRed_ = isOfRed(player);
  goSelectCircusTicket_->setActive(true);
  ticketing()->setActive(true);
  wave("state_3", "state_1");
}

void UIMessageCircusTicket::pickEnds(bool isUsed) {
  goSelectCircusTicket_->setActive(false);
  if (!isUsed) return putAway();
  wave("state_4", "state_2");
  sellTicket();
  clearing_ = start(CancelCircusTicketState());
  SendOnceInTurn_CG_SHARED_STATUS(stage(), placedStatus);
}

engine::Routine UIMessageCircusTicket::CancelCircusTicketState() const {
  co_await engine::seconds(3);
  putAway();
}

void UIMessageCircusTicket::putAway() const {
  ticketing()->setActive(false);
  tellPickIsOver();
}

void UIMessageCircusTicket::wave(const char* clipOfRed, const char* clipOfBlue) const {
  playClips(ticketing()->find("Circus_ticketing"), isRed_ ? clipOfRed : clipOfBlue);
}

void UIMessageCircusTicket::sellTicket() const {
  playClips(stage()._goMapBG->find("background/parts_tiket_in"), "ingame_circus_tiket_build",
            {"ingame_circus_tiket_idle"});
}

}  // namespace
