/*
 * Fills one row of a member list with a nickname and its points, and lights the icon for the kind
 * of points.
 */
#include "guild/headquarters/ranking_row.h"

#include "guild/guild_texts.h"
#include "text/string_manager.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_guild_member_ranking_list> registered{"ITEM_guild_member_ranking_list",
                                                               "GUILD_MEMBER_RANGKING_LIST"};

}  // namespace

void ITEM_guild_member_ranking_list::Show(const RankedMember& one) {
  lblNickName_->setText(one.member.nickname);
  // One flag picks the points and the icon, so they can't disagree.
  lblPoint_->setText(one.isRaid ? StringManager::GetStringFromRaidPoint(one.member.raidPoint)
                                : GetGuildRankPointStr(one.member, true));
  week_->setActive(!one.isRaid);
  raid_->setActive(one.isRaid);
}
