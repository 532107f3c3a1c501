#include "guild/headquarters/agit_block.h"

#include "core/color_texts.h"
#include "data/tables/ui_define.h"
#include "guild/shared/raid_best_guilds.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/make.h"

namespace {

const TemplateClass<ITEM_agit_block> registered{"ITEM_agit_block", "ITEM_AGIT_BLOCK"};

}  // namespace

void ITEM_agit_block::Initialize(bool isOnPodium, int place) {
  // The podium shows its number below the feet.
  constexpr float overHead = 104;
  if (isOnPodium) lblName_->object().setPosition({0, overHead, 0});
  // What two neighbours say can be read only while one bubble lies wholly over the other.
  constexpr int layersOfOne = 10;
  widget::addDepth(*bubble_, layersOfOne * (1 + place));
  bubble_->setActive(false);
  HideRaid();
  SetName("");
}

void ITEM_agit_block::SetName(std::string_view name, bool isMe, bool isBoss) {
  engine::Color color{1, 1, 1, 1};
  if (isBoss) color = engine::Color::hex(0xFFC93CFF);
  if (isMe) color = util::GetColorFromHexStr_notAlpha(UIDefine::AGIT_NAME_ME_COLOR);
  lblName_->object().setActive(!name.empty());
  lblName_->setText(name);
  lblName_->setColor(color);
}

void ITEM_agit_block::ShowBubble(std::string_view msg) {
  bubble_->getOrAdd<ITEM_agit_bubble>().ShowBubble(msg);
}

void ITEM_agit_block::HideRaid() {
  stop("Co_ShowBestRaid");  // the names may still be on their way
  goActiveRaid_->setActive(false);
  goBestRaid_->setActive(false);
}

void ITEM_agit_block::ShowBestRaid(int32_t season) { restart(Co_ShowBestRaid(season), "Co_ShowBestRaid"); }

engine::Routine ITEM_agit_block::Co_ShowBestRaid(int32_t season) {
  const auto reply = co_await WebNetworkMgr::SendGuildRaidBestList(season, false);
  if (!reply) co_return;
  std::array<std::string, 3> names;
  bool hasAny = false;
  for (const auto& guild : reply->_bestInfo) {
    if (!guild) continue;
    hasAny = true;
    if (guild->_guildRank >= 1 && guild->_guildRank <= 3) names[guild->_guildRank - 1] = guild->_guildName;
  }
  if (!hasAny) co_return;
  goBestRaid_->setActive(true);
  best_->setText(text::of("agit_boss_ranking", names[0], names[1], names[2]));
}
