// The list of all rewards of the badge collection.
#include "collection/badges/badge_reward_button.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "net/messages/badges.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

struct BadgeReward : engine::Component {
  BadgeRewardButton button{this, {"item/PI_Icon", "ico_stamp", "eff_reward_icon", "count/label"}};
};
const TemplateClass<BadgeReward> slot{"BadgeReward", "BADGE_REWARD_SLOT"};

class POPUP_common_popup_badge_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    const auto& rows = tables()._badgeRewardInfoList;
    if (rows.size() > rewards_.size()) engine::logError("The list of badge rewards has too few places");
    for (size_t i = 0; i < rewards_.size(); ++i) {
      const BADGE_REWARD_INFO* row = rows.at(i);
      rewards_[i]->setActive(row != nullptr);
      if (row) rewards_[i]->getOrAdd<BadgeReward>().button.show(*row);
    }
    on<P_GC_BADGE_REWARD>(*this, [this](const P_GC_BADGE_REWARD& reply) {
      open(takenReward(reply.reward_index, [this, index = reply.reward_index] { stamp(index); }));
    });
  }

 private:
  void stamp(int32_t index) {
    const auto& rows = tables()._badgeRewardInfoList;
    for (size_t i = 0; i < std::min(rows.size(), rewards_.size()); ++i)
      if (rows[i].reward_index == index) rewards_[i]->getOrAdd<BadgeReward>().button.playStamp();
  }

  BoundList<engine::Object> rewards_{this, "reward_{1..5}"};
};
const Popup<POPUP_common_popup_badge_reward> popup{"POPUP_common_popup_badge_reward"};

}  // namespace
