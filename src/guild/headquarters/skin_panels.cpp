/*
 * Lists the groups of guild skins, lets the player try on the skins of one group, and sends the
 * requests to wear a skin, claim a mission's reward or open a skin. The menu keeps the index of
 * the chosen group and the info panel the index within that group. The two don't call each other:
 * both go through the `GUIAgit` they get in `Initialize`, which has to run before the taps and
 * arrows can work. `Refresh` redraws from current data and leaves both choices alone.
 */
#include "guild/headquarters/skin_panels.h"

#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "guild/headquarters/gui_agit.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/guild_rights.h"
#include "items/icons/alltype_icon.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "ui/popup_types.h"
#include "ui/row_setup.h"

namespace {

const TemplateClass<ITEM_guild_skin_icon> icon{"ITEM_guild_skin_icon", "GUILD_AGIT_SKIN_ICON"};

Refusal whyNotWear(const GUILD_SKIN_INFO& skin) {
  // The first reason that applies is told, so a member without the right hears of that even when
  // the skin is locked.
  if (!leadsGuild()) return Refusal::toast("error_skin_change_admin");
  if (isGuildSkinEquipped(skin.id)) return Refusal::toast("error_skin_change_equip");
  if (!ownsGuildSkin(skin.id)) return Refusal::toast("error_skin_change_has_not");
  const auto& own = guild()._ownerGuildInfo;
  // With a reset time of 1000, a try at 940 is refused with 60 left, and one at 1000 passes.
  // Without a guild record there is no wait.
  const int64_t left = own ? own->guild_skin_reset_time - now() : 0;
  if (left > 0) return Refusal::toast("error_skin_change_time_limit", strings().TimeToStr(left, true));
  return {};
}

}  // namespace

// --- the list

void ITEM_guild_skin_icon::Show(const GuildSkinGroup& group) {
  // The first skin lends its icon to the whole group, so a group must not be empty.
  texIcon_->setPath(group._lst.front()->icon.view());
  goLock_->setActive(!group.hasSkin());
  goEquip_->setActive(group.isEquip());
  goNew_->setActive(group.hasNew());
}

void GUIAgitGuildSkinMenu::Initialize(GUIAgit& owner) {
  owner_ = owner;
  // Both handlers are set before `set` fills the list, so that they are there for the first rows.
  rows_.tapped = [this](const GuildSkinGroup& group) { OnClickItem(group); };
  rows_.decorate = [this](ITEM_guild_skin_icon& row) { row.SetSelected(row.item().index == selectedIndex_); };
  rows_.set(guildSkinGroups());
  // Has to follow `set`, because it looks for the worn group among the rows.
  SetDefaultSelectedIndex();
}

void GUIAgitGuildSkinMenu::Refresh() { rows_.update(guildSkinGroups()); }

void GUIAgitGuildSkinMenu::SetDefaultSelectedIndex() {
  // If no group is worn, the index stays as it was.
  if (const auto worn = rows_.find([](const GuildSkinGroup& group) { return group.isEquip(); }))
    selectedIndex_ = static_cast<int32_t>(*worn);
}

// Null if the index doesn't fit the present list. The pointer leads into that list, so it
// shouldn't be kept across a `Refresh`.
const GuildSkinGroup* GUIAgitGuildSkinMenu::_selectedData() const {
  const auto& all = rows_.all();
  return selectedIndex_ >= 0 && selectedIndex_ < std::ssize(all) ? &all[selectedIndex_] : nullptr;
}

void GUIAgitGuildSkinMenu::OnClickItem(const GuildSkinGroup& group) {
  if (group.index == selectedIndex_) return;
  // Set before the owner is called, so that `_selectedData` already gives the new group.
  selectedIndex_ = group.index;
  owner_->showChosenSkin();
}

// --- the one that is tried on

void GUIAgitGuildSkinInfo::Initialize(GUIAgit& owner) {
  owner_ = owner;
  guildSkinInfoIndex_ = 0;
  goSkinDesc_->setActive(false);
  // When the skin is locked, the tap tells what is missing.
  for (const Part* button : {&goBtnEquip_, &goBtnLock_})
    items::onTap(**button, *this, [this] { OnButton_btn_equip(); });
  items::onTap(*goRewardOn_, *this, [this] { OnButton_btn_reward(); });
  items::onTap(*goRewardOpen_, *this, [this] { OnButton_btn_skin_open(); });
  items::onTap(*info_, *this, [this] { goSkinDesc_->setActive(!goSkinDesc_->active()); });
  items::onTap(*goBtnLeft_, *this, [this] { step(-1); });
  items::onTap(*goBtnRight_, *this, [this] { step(1); });
}

// Null without an owner, without a chosen group, or when the index is past the group's end. The
// index needs no test below 0, as `step` and `SetDefaultDataIndex` never let it get there.
const GUILD_SKIN_INFO* GUIAgitGuildSkinInfo::skinOnTrial() const {
  const GuildSkinGroup* const group = owner_ ? owner_->chosenSkins() : nullptr;
  return group && guildSkinInfoIndex_ < std::ssize(group->_lst) ? group->_lst[guildSkinInfoIndex_] : nullptr;
}

int32_t GUIAgitGuildSkinInfo::shownSkin() const { return skinOnTrial() ? skinOnTrial()->id : 0; }

// The one that is worn; else the last that is owned or can be opened.
void GUIAgitGuildSkinInfo::SetDefaultDataIndex() {
  guildSkinInfoIndex_ = 0;
  const GuildSkinGroup* const group = owner_->chosenSkins();
  // A group that begins with id 0 stays at its first skin.
  if (!group || group->_lst.front()->id == 0) return;
  // Goes from the end, so the last match wins; -1 means none.
  const auto last = [&](auto fits) {
    for (int32_t i = static_cast<int32_t>(std::ssize(group->_lst)) - 1; i >= 0; --i)
      if (fits(*group->_lst[i])) return i;
    return -1;
  };
  int32_t found = last([](const GUILD_SKIN_INFO& skin) { return isGuildSkinEquipped(skin.id); });
  // Only tried when nothing in the group is worn. If the skins at 0 and 1 are owned and the
  // mission of the one at 2 has its reward ready, the result is 2.
  if (found < 0)
    found = last([](const GUILD_SKIN_INFO& skin) {
      const auto mission = guildSkinMission(skin.id);
      return ownsGuildSkin(skin.id) || (mission && missionManager().IsRewardPossibleMission(*mission));
    });
  // Turns the -1 of a search without a match into the first skin.
  guildSkinInfoIndex_ = std::max(found, 0);
}

void GUIAgitGuildSkinInfo::Refresh() {
  const GUILD_SKIN_INFO* const skin = skinOnTrial();
  if (!skin) return object().setActive(false);
  lblSkinName_->setText(text::of(skin->skinName));
  lblSkinDesc_->setText(text::of(skin->skinDesc));
  const bool isOwned = ownsGuildSkin(skin->id), isWorn = isGuildSkinEquipped(skin->id);
  // An owned skin offers the button to wear it, unless it is worn already. One that isn't owned
  // shows the lock, whose tap runs the same checks and so tells the reason.
  goBtnEquip_->setActive(isOwned && !isWorn);
  goBtnEquipped_->setActive(isWorn);
  goBtnLock_->setActive(!isOwned);

  const auto mission = guildSkinMission(skin->id);
  goMission_->setActive(mission != nullptr);
  goMissionEmpty_->setActive(!mission);
  // The break goes before each line but the first, so the text doesn't end in an empty line. An
  // empty text also means that the skin has no abilities.
  std::string lines;
  for (const GUILD_SKIN_ABILITY_INFO& ability : skin->skinAbilityInfoList)
    lines += (lines.empty() ? "" : "\n") + text::of(ability.abilityNameIndex, ability.abilityValue);
  lblBuff_->setText(lines);
  goEmptyBuff_->setActive(lines.empty());
  if (mission) showMission(mission);
  SetArrow();
}

void GUIAgitGuildSkinInfo::showMission(const MissionManager::Mission& mission) {
  const MissionManager& missions = missionManager();
  const bool isCompleted = missions.IsCompleted(*mission), isRewarded = isGuildSkinRewarded(*mission);
  const bool isOwned = ownsGuildSkin(shownSkin());  // another member's mission may have unlocked the skin
  // Exactly one of these four is active: still in progress, reward to be claimed, skin to be
  // opened, or all done. A completed and rewarded mission whose skin isn't owned yet gives
  // `goRewardOpen_`. The stamp below depends on the reward alone.
  goRewardProgress_->setActive(!isCompleted);
  goRewardOn_->setActive(isCompleted && !isRewarded);
  goRewardOpen_->setActive(isCompleted && isRewarded && !isOwned);
  goRewardComplete_->setActive(isCompleted && isRewarded && isOwned);
  goRewardCompleteStamp_->setActive(isRewarded);
  ITEM_alltype_icon::at(*alltype_).Initialize(mission->reward);
  lblMission_->setText(MissionInfoHelper::Description(*mission));
  lblMissionReward_->setText(strings().GetItemCountString(mission->reward, false));
  // Without a known value the default progress is shown.
  const auto done = missions.GetCompleteValue(*mission).value_or(MissionManager::Progress{});
  progress_->setText(text::of("guild_skin_progress", done.cur, done.max));
}

void GUIAgitGuildSkinInfo::SetArrow() {
  // `Refresh` calls this only after it has found a skin, so there is a chosen group to read.
  const auto& skins = owner_->chosenSkins()->_lst;
  const auto count = static_cast<int32_t>(std::ssize(skins));
  // The end is exclusive and the skin on trial is left out. At index 2 of 5 the left arrow looks
  // at 0 and 1, the right one at 3 and 4. At either end the range is empty and gives false.
  const auto hasNew = [&](int32_t from, int32_t to) {
    return std::any_of(skins.begin() + from, skins.begin() + to,
                       [](const auto* skin) { return hasGuildSkinReward(*skin); });
  };
  const bool left = guildSkinInfoIndex_ > 0, right = guildSkinInfoIndex_ < count - 1;
  // A single skin with a mission gets two disabled arrows, and one without a mission gets none.
  const bool hasArrows = count > 1 || guildSkinMission(shownSkin());
  goBtnLeft_->setActive(left);
  goBtnLeftDisable_->setActive(!left && hasArrows);
  goBtnRight_->setActive(right);
  goBtnRightDisable_->setActive(!right && hasArrows);
  util::SetActiveNew(*goBtnLeft_, hasNew(0, guildSkinInfoIndex_));
  util::SetActiveNew(*goBtnRight_, hasNew(guildSkinInfoIndex_ + 1, count));
}

void GUIAgitGuildSkinInfo::step(int32_t by) {
  const GuildSkinGroup* const group = owner_->chosenSkins();
  const int32_t next = guildSkinInfoIndex_ + by;
  // The ends don't wrap around: a step of -1 from index 0 does nothing.
  if (!group || next < 0 || next >= std::ssize(group->_lst)) return;
  // Set before the map is changed, because `shownSkin` reads it.
  guildSkinInfoIndex_ = next;
  owner_->ChangeAgitMap(shownSkin());
}

void GUIAgitGuildSkinInfo::OnButton_btn_equip() {
  const GUILD_SKIN_INFO* const skin = skinOnTrial();
  if (!skin || refused(whyNotWear(*skin))) return;
  // The id is copied into the action, so OK asks for the skin named in the popup even if another
  // is on trial by then.
  owner_->open({.popupType = PopupType::TITLE_OKCANCEL,
                .taskName = text::of(skin->skinName),
                .message = text::of("agit_skin_confirm"),
                .okAction = [id = skin->id] { NetworkProcess::Send_CG_CHANGE_GUILD_SKIN(id); }});
}

void GUIAgitGuildSkinInfo::OnButton_btn_reward() const {
  if (refused(guild().whyNoActivity())) return;
  // Looked up again at the tap, as the mission's state may have changed since the button was
  // drawn.
  const auto mission = guildSkinMission(shownSkin());
  if (mission && !missionManager().rval(*mission))
    NetworkProcess::Send_CG_REWARD_USER_MISSION(mission->key());
}

void GUIAgitGuildSkinInfo::OnButton_btn_skin_open() const {
  if (refused(guild().whyNoActivity())) return;
  // The request names the mission and not the skin, so nothing is sent for a skin without one.
  if (const auto mission = guildSkinMission(shownSkin()))
    NetworkProcess::Send_CG_LIBERATION_GUILD_SKIN(mission->mission_seq);
}
