#include "guild/headquarters/agit_bubble.h"

#include "data/tables/ui_define.h"
#include "ui/chat_window.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_agit_bubble> registered{"ITEM_agit_bubble", "ITEM_AGIT_BUBBLE"};

}  // namespace

void ITEM_agit_bubble::ShowBubble(std::string_view msg) {
  object().setActive(false);
  object().setActive(true);     // restarts its clip
  constexpr int mostLines = 3;  // the chat has the rest
  showLine(*lbl_, msg, mostLines);
  restart(Co_ShowBubble(), "Co_ShowBubble");
}

engine::Routine ITEM_agit_bubble::Co_ShowBubble() {
  co_await engine::seconds(UIDefine::GUILD_CHAT_BUBBLE_SHOW_TIME);
  object().setActive(false);
}
