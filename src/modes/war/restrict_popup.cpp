// The choice of restrictions for the matches of the war, and its section before a match.
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/war_restrictions.h"
#include "data/records/rows_mode.h"
#include "items/war_restrict_button.h"
#include "lobby/match_setting/setting_sections.h"
#include "modes/war/war_texts.h"
#include "net/messages/national_war.h"
#include "text/icon_texts.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/texture.h"

namespace {

using items::Part;

class RestrictBuffInfo : public engine::Component {
 public:
  void Set(const WAR_RESTRICT_INFO& row, std::function<void()> onSelect) {
    lblName_->setText(text::of(row.nameIdx.str()));
    txIcon_->setPath(IconTexts::GetNationalWarRestrictIcon(row.resourctPath.str(), false, true));
    items::onTap(object(), *this, std::move(onSelect));
  }
  void show(bool isSelected, bool isChosen) {
    goSelect_->setActive(isSelected);
    goApplyed_->setActive(isChosen);
  }

 private:
  Bound<widget::Label> lblName_{this, "Label"};
  Bound<widget::Texture> txIcon_{this, "Texture_icon"};
  Part goSelect_{this, "select_frame"}, goApplyed_{this, "checked_buff"};
};

// The choice holds only once the server has taken it.
class POPUP_restrict_buff_select_popup : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); }, "main/btn_close");
    on<P_GC_NTF_WAR_STATE>(*this, [this](const P_GC_NTF_WAR_STATE&) { Close(); });
    items::onTap(*apply_, *this, [this] { start(Apply()); });
    items::onTap(*goHardcoreOff_, *this, [this] {
      chosen_.toggleHardcore();
      show();
    });
    items::onTap(*info_, *this, [this] { openChild({.popupType = PopupType::NATIONAL_WAR_RESTRICT_GUIDE}); });
    for (int slot = 0; slot < WarRestrictions::slots; ++slot) {
      const WAR_RESTRICT_INFO* row = WarRestrictions::offered(slot);
      slots_[slot]->setActive(row);
      if (row) part(slot).Set(*row, [this, slot] { OnSelectRestrictBuff(slot); });
    }
    selected_ = chosen_.first();
    show();
  }

 private:
  RestrictBuffInfo& part(int slot) const { return slots_[slot]->getOrAdd<RestrictBuffInfo>(); }

  void OnSelectRestrictBuff(int slot) {
    selected_ = slot;
    chosen_.toggle(slot);
    show();
  }

  void show() {
    for (int slot = 0; slot < WarRestrictions::slots; ++slot)
      part(slot).show(slot == selected_, chosen_.has(slot));
    const WAR_RESTRICT_INFO* row = selected_ >= 0 ? WarRestrictions::offered(selected_) : nullptr;
    lblBuffDesc_->setText(row ? text::of(row->descIdx.str(), row->restrictValue)
                              : text::of("restrict_popup_desc"));
    goHardcoreOn_->setActive(chosen_.isHardcore());
    lblTotalAdditionalPoint_->setText(std::to_string(chosen_.points()));
  }

  engine::Routine Apply() {
    const InterleagueManager& war = InterleagueManager::instance();
    war_user_restrict_record wish = chosen_.record();
    wish.season_id = war._warSeasonInfo.season_id;
    wish.user_seq = global().OwnerInfo.accountSeq;
    if (!co_await InterleagueManager::SendWarRestrict(wish, web::locked))
      co_return co_await war::tellAfterError("apply_restrict_fail");
    PopupManager::ShowToastID("apply_restrict_success", {std::to_string(chosen_.points())});
    Accept();
  }

  WarRestrictions chosen_{InterleagueManager::instance()._warUserRestrictInfo};
  int selected_ = -1;
  BoundList<engine::Object> slots_{this, "main/group_restric_buff_select/buff_list/buff{1..3}"};
  Bound<widget::Label> lblTotalAdditionalPoint_{this, "main/extra_points/lb_count"},
      lblBuffDesc_{this, "main/group_restric_buff_select/group_detailinfo/Label_buff_desc"};
  Part goHardcoreOff_{this, "main/exite_option"},
      goHardcoreOn_{this, "main/exite_option/ico_check_off/ico_check_on"}, apply_{this, "main/btn_apply"},
      info_{this, "main/icon_info"};
};
const Popup<POPUP_restrict_buff_select_popup> popup{"POPUP_restrict_buff_select_popup"};

class RestrictionSection : public SettingSection {
 public:
  void Refresh(const MatchChoice& choice) override {
    if (choice.selection != SELECT_PLAY_TYPE::NATIONAL_WAR_RESTRICT) return object().setActive(false);
    object().getOrAdd<GUIWarRestrictButton>().UpdateState(war::season().GetWarCurrentState());
  }
};
const SectionAt<RestrictionSection> section{SectionOrder::warRestriction, "btn_grid/btn_Resrict"};

}  // namespace
