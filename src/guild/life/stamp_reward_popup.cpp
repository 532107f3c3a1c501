// What the members' attendance of a day is worth, and what the guild's level adds.
#include "app/guild_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/player_display.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

class ITEM_guild_stamp_reward_list : public ListRow<GUILD_STAMP_INFO> {
 public:
  void Show(const GUILD_STAMP_INFO& info) override {
    // The icon follows from the reward's type alone; its item id is not used.
    util::SetPriceIco(texPriceIco_, info.rewardItemInfo.reward_ItemType);
    lblPrice_->setText(text::format(
        "x {0}", StringManager::GetStringThousandMarking(info.rewardItemInfo.reward_iteminfo_value)));
    lblDesc_->setText(strings().GetSpecialString("GUILD_STAMP_REWARD_ITEM", info.memberCount));
  }

 private:
  Label lblPrice_{this, "count"}, lblDesc_{this, "des"};
  Bound<widget::Texture> texPriceIco_{this, "img/list_box/img_item"};
};
const TemplateClass<ITEM_guild_stamp_reward_list> row{"ITEM_guild_stamp_reward_list",
                                                      "ITEM_GUILD_STAMP_REWARD_LIST"};

class POPUP_guild_popup_stamp_reward : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  engine::Routine load();
  void SetInfo();
  void showLevels();

  Rows<ITEM_guild_stamp_reward_list> steps_{this, "ScrollView",
                                            "Prefab/GUI/Guild/ITEM_GUILD_STAMP_REWARD_LIST"};
  Label lblReward_{this, "Label"}, lblCurLevel_{this, "reward/reward/level"},
      lblCurReward_{this, "reward/reward/rewardLabel"}, lblNextReward_{this, "reward/next_reward/des_01"},
      lblNextRewardDesc_{this, "reward/next_reward/des_02"};
  Part iconCurReward_{this, "reward/reward/list_box/PI_ICON"},
      iconNextReward_{this, "reward/next_reward/PI_ICON"}, goMaxLevel_{this, "reward/max"},
      goNextLevel_{this, "reward/next_reward"};
};
const Popup<POPUP_guild_popup_stamp_reward> popup{"POPUP_guild_popup_stamp_reward"};

void POPUP_guild_popup_stamp_reward::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  const auto& rows = tables()._guildStampInfoList;
  steps_.set({rows.begin(), rows.end()});
  // The popup is filled twice: SetInfo below shows at once what the manager already holds, and
  // load calls it again when the answer is in.
  start(load());
  SetInfo();
}

// The wait comes before SetInfo, which reads the stamp data from the manager and would otherwise
// show the old count.
engine::Routine POPUP_guild_popup_stamp_reward::load() {
  co_await guild().SendGuildStampInfo();
  SetInfo();
}

void POPUP_guild_popup_stamp_reward::SetInfo() {
  const auto& stamp = guild()._guildStampInfo;
  const auto& rows = tables()._guildStampInfoList;
  // Before any stamp data has arrived the count is 0, which gives the text for no attendance.
  const int32_t count = stamp ? stamp->count : 0;
  // Finds the first step that needs more members than have attended; its distance from the start
  // is the number of steps reached. With steps at 5, 10 and 20, a count of 12 gives 2, a count of
  // exactly 10 also gives 2, and 25 finds none and gives 3. This needs the table sorted by rising
  // memberCount.
  const auto above =
      std::ranges::find_if(rows, [&](const GUILD_STAMP_INFO& one) { return one.memberCount > count; });
  lblReward_->setText(count != 0 ? strings().GetSpecialString("GUILD_STAMP_REWARD_DESC", count,
                                                              int64_t{std::distance(rows.begin(), above)})
                                 : text::of("GUILD_STAMP_REWARD_DESC2"));
  showLevels();
}

void POPUP_guild_popup_stamp_reward::showLevels() {
  const int32_t level = guild().GetGuildLevel();
  const GUILD_STAMP_LEVEL_INFO* current = GuildManager::GetGuildStampLevelInfo(level);
  // Without an entry for this level the whole part about levels stays as it is, since everything
  // below reads current.
  if (!current) return;
  const auto& levels = tables()._guildStampLevelInfoList;
  lblCurLevel_->setText(text::of("s_guild_stamp_cur_reward", current->level));
  lblCurReward_->setText(strings().GetItemCountString(current->rewardItem, false));
  ITEM_alltype_icon::at(*iconCurReward_).Initialize(current->rewardItem);

  // Two rewards are the same when type, item id and amount all agree. The level is left out on
  // purpose of the comparison, as it differs between entries anyway.
  const auto content = [](const REWARD_ITEM_INFO& reward) {
    return std::tuple(reward.reward_ItemType, reward.reward_iteminfoID, reward.reward_iteminfo_value);
  };
  // Skips higher levels that bring nothing new. If levels 1 to 3 give 10 and level 4 gives 20, a
  // guild at level 2 sees the reward of level 4, not of level 3. The match is the nearest such
  // level as long as the table rises by level.
  const auto* next = data::firstWhere(levels, [&](const GUILD_STAMP_LEVEL_INFO& one) {
    return one.level > level && content(one.rewardItem) != content(current->rewardItem);
  });
  // There is no next reward either when all higher levels give the same.
  const bool isLast = !next;
  // The two parts share one place in the popup's logic: exactly one is on, and both are set each
  // time because SetInfo runs more than once.
  goMaxLevel_->setActive(isLast);
  goNextLevel_->setActive(!isLast);
  // next is null here, so the lines below must not be reached.
  if (isLast) return;
  lblNextReward_->setText(strings().GetItemCountString(next->rewardItem, false));
  // Names the level that brings the change, which can be several above the guild's own.
  lblNextRewardDesc_->setText(text::of("s_guild_stamp_next_reward", next->level));
  ITEM_alltype_icon::at(*iconNextReward_).Initialize(next->rewardItem);
}

}  // namespace
