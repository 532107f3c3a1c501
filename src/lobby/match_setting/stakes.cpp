#include "lobby/match_setting/stakes.h"

#include "data/records/rows_channel.h"
#include "data/tables/data_manager.h"
#include "lobby/match_setting/setting_sections.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

// On the button that starts the match.
class StakeSection : public SettingSection {
 public:
  void Refresh(const MatchChoice& choice) override {
    const PlayKind type = choice._playType;
    const bool takesTicket = PlayTypeHelper::IsGuildMatch(type) || PlayTypeHelper::IsPlayGuildRaid(type);
    stake_->setText((takesTicket ? text::of("match_one_ticket") + " · " : "") + stakeLine(type));
  }

 private:
  Bound<widget::Label> stake_{this, "stake"};
};
const SectionAt<StakeSection> section{SectionOrder::stake, "btn_grid/btn_start"};

}  // namespace

std::string stakeOf(PlayKind playType) {
  const auto* channel = tables().GetChannelGradeInfo(playType);
  return StringManager::GetStringFromMoney(channel ? channel->startVey : 0);
}

std::string stakeLine(PlayKind playType) {
  if (PlayTypeHelper::IsPlayTypeFree(playType)) return text::of("match_no_stake");
  return text::of(PlayTypeHelper::IsPlayTypeGrade(playType) ? "s3202" : "match_stake", stakeOf(playType));
}
