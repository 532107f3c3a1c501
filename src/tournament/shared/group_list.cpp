#include "tournament/shared/group_list.h"

void GroupListPopup::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  std::vector<int32_t> groups(std::clamp(groupCount(), 0, Define::MAX_TOURNAMENT_GROUPS));
  std::iota(groups.begin(), groups.end(), 1);
  groups_.tapped = [this](const int32_t& group) {
    askGroup(group);
    Close();
  };
  groups_.set(std::move(groups));
}
