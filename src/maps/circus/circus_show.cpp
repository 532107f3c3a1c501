// The circus: tickets are put on cities, and a wheel sends whoever finds one to one of the two tents.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "engine/random.h"
#include "maps/circus/circus_rules.h"
#include "maps/circus/circus_scenery.h"
#include "maps/shared/city_token.h"
#include "maps/shared/over_board.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/effects/board_moments.h"
#include "net/messages/map_items.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

namespace {

struct CircusTickets : CityTokens {};
const MatchHandler tickets{storeCityTokens<CircusTickets, P_GC_USE_CIRCUS_TICKET>};

class CircusShow : public CityTokenTheme {
  void created() override;
  std::string iconOf(const Player& player) const override {
    return GetCircusType(player) == BoardBlock::BT_CIRCUS_ODD ? "circus/ticket_red" : "circus/ticket_blue";
  }
  void pickBegins(const Player& player) override {
    object().get<CircusScenery>()->SetCircusTicketState(CircusScenery::picking,
                                                        player.PlayInfo()._orderNum % 2);
  }
  engine::Routine spinWheel(PieceDeparts move) const;
};
const Theme<CircusShow> registered{MAP_ABILITY_TYPE::MAT_CIRCUS};

void CircusShow::created() {
  setUp({.tokens = &main().state<CircusTickets>(),
         .atTheStart = 1,
         .pick = {.kind = SkillCardHud::EType::CircusTicket,
                  .withoutBuff = BUFF_TYPE::BFT_CIRCUS_TICKET,
                  .status = "SELECT_CIRCUS_TARGET_CITY"},
         .waiting = "circus_map_waiting_ticket",
         .cannotTitle = "cannot_use_circus_ticket_alert_title",
         .cannotText = "cannot_use_circus_ticket_alert_desc",
         .send = NetworkProcess::Send_CG_USE_CIRCUS_TICKET});
  main().at<PieceDeparts>(*this, &CircusShow::spinWheel);
}

engine::Routine CircusShow::spinWheel(PieceDeparts move) const {
  constexpr int32_t byTheWheel = 940001;
  if (move.causeType != byTheWheel) co_return;
  const auto wheel = overBoard(stage(), "INGAME_CIRCUSROULETTE");
  const BoardBlock::Type tent = main().ExpectBlock(move.toBlockId).BlockType();
  const bool isOwnTent = tent == GetCircusType(main().ExpectPlayer(move.playerID));
  wheel->setActive(true);
  for (const char* part : {"Alert", "eff_Light_Firecracker", "eff_dark_Firecracker"})
    showPart(wheel, part, false);
  showPart(wheel, "red", tent == BoardBlock::BT_CIRCUS_ODD);
  showPart(wheel, "blue", tent == BoardBlock::BT_CIRCUS);
  writePart(wheel, "text", text::of(isOwnTent ? "toast_start_circus_desc_1" : "toast_start_circus_desc_2"));
  co_await util::WaitAnimation(wheel, "circusroulette_in");
  SoundManager::PlayEffect("FX_Circus_Wheel");
  co_await util::WaitAnimation(wheel, "circusroulette_idle");
  co_await util::WaitAnimation(wheel, "circusroulette_stop_" + std::to_string(engine::random::range(1, 4)));
  showPart(wheel, "Alert", true);
  showPart(wheel, isOwnTent ? "eff_Light_Firecracker" : "eff_dark_Firecracker", true);
  SoundManager::PlayEffect(isOwnTent ? "FX_Ingame_GiftGet" : "FX_Ingame_Lock");
  co_await util::WaitAnimation(wheel, "circusroulette_result");
  wheel->setActive(false);
}

}  // namespace
