#include "items/war_restrict_button.h"

#include "app/interleague_manager.h"
#include "app/war_restrictions.h"
#include "data/records/rows_mode.h"
#include "text/icon_texts.h"
#include "ui/popup_types.h"
#include "ui/ui_root_ex.h"
#include "widgets/texture.h"

void GUIWarRestrictButton::UpdateState() {
  const InterleagueManager& war = InterleagueManager::instance();
  const bool isOffered =
      war._warMode == war_mode::SINGLE_RESTRICT && war._warUserRestrictInfo.restrict_1 >= 0;
  object().setActive(isOffered);
  if (!isOffered) return;
  items::onTap(object(), *this, [this] {
    object().inParents<UIRootEx>()->open(
        {.popupType = PopupType::NATIONAL_WAR_RESTRICT, .okAction = [this] { UpdateState(); }});
  });

  const WarRestrictions chosen(war._warUserRestrictInfo);
  for (int slot = 0; slot < WarRestrictions::slots; ++slot) {
    const WAR_RESTRICT_INFO* row = WarRestrictions::offered(slot);
    slots_[slot]->setActive(row);
    if (!row) continue;
    const std::string icon = row->resourctPath.str();
    onIcon_[slot]->setPath(IconTexts::GetNationalWarRestrictIcon(icon, true, false));
    offIcon_[slot]->setPath(IconTexts::GetNationalWarRestrictIcon(icon, false, false));
    on_[slot]->setActive(chosen.has(slot));
    off_[slot]->setActive(!chosen.has(slot));
  }
  goRestrictBuffList_->setActive(chosen.first() != -1);
  items::show(label_, chosen.first() == -1);
}

void GUIWarRestrictButton::UpdateState(int32_t currentState) {
  if (currentState == war_state::start)
    UpdateState();
  else
    object().setActive(false);
}

void GUIWarRestrictButton::UpdateState(const std::vector<const WAR_RESTRICT_INFO*>& restrictInfos) {
  object().setActive(!restrictInfos.empty());
  for (size_t slot = 0; slot < slots_.size(); ++slot) {
    const bool isThere = slot < restrictInfos.size();
    slots_[slot]->setActive(isThere);
    on_[slot]->setActive(true);
    off_[slot]->setActive(false);
    if (isThere)
      onIcon_[slot]->setPath(
          IconTexts::GetNationalWarRestrictIcon(restrictInfos[slot]->resourctPath.str(), true, false));
  }
}
