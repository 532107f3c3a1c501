#include "match/aiming/select_prompts.h"

#include "data/records/rows_map.h"
#include "match/aiming/region_rules.h"
#include "match/aiming/select_region.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/core/theme_trait.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/packet_ids.h"
#include "text/string_manager.h"
#include "widgets/button.h"
#include "widgets/label.h"

namespace {

// The same popup on a template of its own.
class popup_select_concert_block : public popup_select_block {};

const MatchPopup<popup_select_region> region{"popup_select_region", "INGAME_POPUP_EVENT_SELECT_CITY_SUMMER"};
const MatchPopup<popup_select_block> block{"popup_select_block", "INGAME_ALERT_SELECT_BLOCK"};
const MatchPopup<popup_select_concert_block> concert{"popup_select_concert_block",
                                                     "INGAME_ALERT_SELECT_CONCERT_BLOCK"};
const MatchPopup<popup_select_block_timer> timer{"popup_select_block_timer",
                                                 "INGAME_POPUP_EVENT_SELECT_CITY_TAROT"};

}  // namespace

engine::Routine countDown(engine::Ref<engine::Object> clock, int32_t seconds) {
  for (; seconds > 0; --seconds) {
    writePart(clock, "time_num", std::to_string(seconds));
    co_await engine::seconds(1);
  }
  writePart(clock, "time_num", "0");
}

engine::Routine countDownAt(engine::Ref<engine::Object> place, int32_t seconds) {
  return countDown(childFrom(*place, "INGAME_POPUP_TIME_COUNT", "Prefab/INGAME_POPUP_TIME_COUNT"), seconds);
}

void popup_select_region::OnShow() {
  const RegionRules& rules = themeTrait<RegionRules>(main());
  if (rules.prompt) label_->setText(strings().GetString(rules.prompt));
  frame_->setActive(rules.hasFrame);
  // A map's own prompt says what the choice does; otherwise the question tells it.
  const std::optional<int32_t> question = main().object().get<SelectRegion>()->SelectGCType();
  const char* effect = nullptr;
  if (question == Packet_GC::GC_SELECT_TELEPORT_CITY) effect = "aim_travels";
  if (question == Packet_GC::GC_SELECT_REGION) effect = "aim_whole_colour";
  showPart(frame_, "effect", effect && !rules.prompt);
  if (effect) writePart(frame_, "txt_effect", strings().GetString(effect));
}

void popup_select_block::Show(int32_t limitTime, std::function<void()> closeAction, std::string_view descStr,
                              bool isCancelButton) {
  closeAction_ = std::move(closeAction);
  // Each choice writes into the label, so the template's own text is kept before the first one does.
  if (plainText_.empty()) plainText_ = text_->text();
  text_->setText(descStr.empty() ? plainText_ : strings().GetString(descStr));
  back_->setScale(descStr.empty() ? engine::Vec3(0.76f, 0.5f, 1) : engine::Vec3(1, 0.7f, 1));
  cancel_->object().setActive(isCancelButton);
  cancel_->clicked.set([this] { closeAction_(); }, this);
  popup_base::Show();
  restart(runOut(limitTime), "runOut");
}

engine::Routine popup_select_block::runOut(int32_t limitTime) {
  co_await countDownAt(*clock_, limitTime);
  closeAction_();
}

engine::Pending popup_select_block::OnClosing() {
  stop("runOut");
  return {};
}

void popup_select_block_timer::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  limitTime_ = main().MapLogicInfo().charmBlockSelectTime;
}

engine::Ref<popup_select_block_timer> popup_select_block_timer::open(const ingame_main& main) {
  ingame_popup_manager& popups = ingame_popup_manager::of(main);
  auto prompt = popups.panel()->inChildren<popup_select_block_timer>(true);
  if (!prompt) {
    const auto made = popups.AddToPanel("Prefab/INGAME_POPUP_EVENT_SELECT_CITY_TAROT");
    if (!made) return {};
    prompt = made->add<popup_select_block_timer>();
    prompt->Init(popups);
  }
  prompt->Show();
  return prompt;
}
