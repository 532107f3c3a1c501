// This week's guilds: the best, those around the player's own, and the one that is looked for.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/ui_define.h"
#include "guild/guild_texts.h"
#include "guild/life/ranked_guild.h"
#include "guild/management/guild_info_popup.h"
#include "guild/shared/guild_search.h"
#include "items/icons/item_parts.h"
#include "items/player_display.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/row_setup.h"
#include "widgets/text_input.h"
#include "widgets/toggle.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// Shows the weekly ranking of guilds in three views: the best, those around the player's own, and
// a search by text. The popup loads the schedule and then the ranking, and SetState switches
// between the views, fills the list and keeps the player's own row below it up to date. That row's
// button calls SetState of the popup again, so it swaps between the best guilds and the near ones.
// The same row class serves the lists, the own guild and the search result, and its type decides
// on layout and buttons.
class ITEM_guild_popup_ranking_list : public ListRow<GuildInfo> {
 public:
  // The first two are for the player's own guild, below the list. Its button leads to the best guilds, or to
  // those around the own one.
  enum TYPE { MYINFO_TOP, MYINFO_MY_AROUND, NORMAL };

  void Show(const GuildInfo& info) override { Refresh(info, NORMAL); }
  // `info` is empty for the own row when the player has no guild; the labels and pictures are then
  // cleared.
  void Refresh(std::optional<GuildInfo> info, TYPE type);

 private:
  struct BaseItem {
    BaseItem(engine::Component* row, const std::string& root)
        : _Go(row, root),
          _texGuildRankGradeIco(row, root + "/grade/Texture"),
          _texGuildFlag(row, root + "/national_flag/flag"),
          _lblGuildRank(row, root + "/rank/label_num"),
          _lblGuildRankPoint(row, root + "/guild_point/label"),
          _lblGuildName(row, root + "/name/label_guildname"),
          _lblGuildMasterNick(row, root + "/name/label_name") {}
    void SetInfo(const GuildInfo& info) const;
    void SetNullInfo() const;
    Part _Go;
    Bound<widget::Texture> _texGuildRankGradeIco, _texGuildFlag;
    Label _lblGuildRank, _lblGuildRankPoint, _lblGuildName, _lblGuildMasterNick;
  };
  void OnButton_btn_detail_info() const;

  BaseItem myItem_{this, "my"}, topRankItem_{this, "top_rank"}, normalRankItem_{this, "normal_rank"};
  Part goBtnMyRank_{this, "my/btn_myrank"}, goBtnRankTop_{this, "my/btn_allrank"};
  Part topDetail_{this, "top_rank/btn_detail_info"}, normalDetail_{this, "normal_rank/btn_detail_info"};
  // The row's own copy, read when the details button is tapped.
  std::optional<GuildInfo> info_;
};
using Row = ITEM_guild_popup_ranking_list;
const TemplateClass<Row> row{"ITEM_guild_popup_ranking_list", "GUILD_POPUP_RANKING_LIST"};

class POPUP_guild_popup_ranking : public POPUP_Base {
 public:
  enum STATE { NONE, TOP, NEAR, SEARCH };

  void OnInitialized() override;
  void SetState(STATE state);

 private:
  engine::Routine load();
  engine::Routine OnSubmit();
  void SetGridOwnerNear();
  // The type names where the button leads, not where the player is: in the view of near guilds it
  // is MYINFO_TOP, otherwise MYINFO_MY_AROUND.
  void SetOwnerGuildInfo(bool nearOwnerGuild) {
    ownRow_->getOrAdd<Row>().Refresh(guild()._ownerGuildInfo,
                                     nearOwnerGuild ? Row::MYINFO_TOP : Row::MYINFO_MY_AROUND);
  }

  static constexpr const char* rowTemplate = "Prefab/GUI/Guild/GUILD_POPUP_RANKING_LIST";
  Rows<Row> top_{this, "all_rank/ScrollViewTop", rowTemplate},
      near_{this, "all_rank/ScrollViewOwnerNear", rowTemplate};
  Part scrollViewTop_{this, "all_rank/ScrollViewTop"},
      scrollViewOwnerNear_{this, "all_rank/ScrollViewOwnerNear"};
  Part allRank_{this, "tab/btn_all_rank"}, search_{this, "tab/btn_search_rank"}, goAll_{this, "all_rank"},
      goSearch_{this, "search"}, ownRow_{this, "all_rank/myInfo"}, foundRow_{this, "search/pivot"};
  TabButton btnTabAllRank_, btnTabSearch_;
  Bound<widget::Toggle> tgGuildName_{this, "search/search/ToggleGuildName"};
  Bound<widget::TextInput> ipSearch_{this, "search/search/Input"};
  Bound<widget::Button> searchButton_{this, "search/search/btn_search"};
  // NONE lasts until the ranking is loaded or a tab is tapped, whichever comes first.
  STATE state_ = NONE;
};
const Popup<POPUP_guild_popup_ranking> popup{"POPUP_guild_popup_ranking"};

// --- a guild

void Row::BaseItem::SetInfo(const GuildInfo& info) const {
  util::SetNationalFlag(_texGuildFlag, info.mcc);
  guildlife::showNames(*_lblGuildName, *_lblGuildMasterNick, info);
  util::SetGuildRankIco(_texGuildRankGradeIco, guild().GetRankRewardGuildInfo(info));
  _lblGuildRank->setText(guildPlaceText(info.rank));
  // The weekly points are shown only for a guild that has a place. One with rank 0 gets "-", even
  // if it has points.
  _lblGuildRankPoint->setText(info.rank >= 1 ? StringManager::GetStringFromMoney(info.week_rankpoint) : "-");
}

void Row::BaseItem::SetNullInfo() const {
  util::SetEmpty(_texGuildRankGradeIco, _texGuildFlag, _lblGuildRank, _lblGuildRankPoint, _lblGuildName,
                 _lblGuildMasterNick);
}

void Row::Refresh(std::optional<GuildInfo> info, TYPE type) {
  info_ = std::move(info);
  const RANK_REWARD_GUILD_INFO* tier = info_ ? guild().GetRankRewardGuildInfo(*info_) : nullptr;
  // The highlighted layout is for list rows whose guild has a reward tier with a `rank_min` other
  // than -1. Without a tier, or in the own row, it stays off.
  const bool isTop = type == NORMAL && tier && tier->rank_min != -1;
  myItem_._Go->setActive(type != NORMAL);
  topRankItem_._Go->setActive(isTop);
  normalRankItem_._Go->setActive(type == NORMAL && !isTop);
  // All three layouts are filled though only one is visible, so none keeps the data of an earlier
  // guild.
  for (const BaseItem* item : {&myItem_, &topRankItem_, &normalRankItem_}) {
    if (info_)
      item->SetInfo(*info_);
    else
      item->SetNullInfo();
  }
  // Both buttons are inside the "my" layout, so in a list row they are hidden with it, whatever is
  // set here.
  goBtnMyRank_->setActive(type != MYINFO_TOP);
  goBtnRankTop_->setActive(type == MYINFO_TOP);

  // The popup is looked up when the button is tapped, not when the row is filled. If there is
  // none, the tap does nothing.
  const auto leadTo = [this](POPUP_guild_popup_ranking::STATE state) {
    if (auto* window = items::hostOf<POPUP_guild_popup_ranking>(*this)) window->SetState(state);
  };
  items::onTap(*goBtnMyRank_, *this, [leadTo] { leadTo(POPUP_guild_popup_ranking::NEAR); });
  items::onTap(*goBtnRankTop_, *this, [leadTo] { leadTo(POPUP_guild_popup_ranking::TOP); });
  for (const Part* button : {&topDetail_, &normalDetail_})
    items::onTap(**button, *this, [this] { OnButton_btn_detail_info(); });
}

void Row::OnButton_btn_detail_info() const {
  // Covers both an empty row and a guild whose key is below 1, such as one that showNames() labels
  // as gone.
  if (!info_ || info_->guild_seq < 1) return PopupManager::ShowToastID("ERROR_INVALID_GUILDKEY");
  PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_INFO, .arg = GuildInfoArg{*info_, false}});
}

// --- the popup

void POPUP_guild_popup_ranking::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  btnTabAllRank_.Init(&*allRank_, [this] { SetState(TOP); }, this);
  btnTabSearch_.Init(&*search_, [this] { SetState(SEARCH); }, this);
  btnTabAllRank_.SetOn(true);
  btnTabSearch_.SetOn(false);
  goSearch_->setActive(false);
  scrollViewOwnerNear_->setActive(false);
  ipSearch_->characterLimit = UIDefine::GuildUserNameMax;
  // The button and the submit event of the input field start the same routine under the same name.
  searchButton_->clicked.set([this] { start(OnSubmit(), "search"); }, this);
  ipSearch_->submitted.set([this] { start(OnSubmit(), "search"); }, this);
  // Fills the own row with what is already known about the guild, before the ranking has arrived.
  SetOwnerGuildInfo(false);
  start(load());
}

// The schedule comes first, because the rewards in the list depend on it.
engine::Routine POPUP_guild_popup_ranking::load() {
  co_await guild().SendGuildSchedule();
  co_await guild().SendGuildRankInfo();
  // If the player has tapped a tab during the two waits, `state_` is no longer NONE, and that
  // choice is kept.
  if (state_ == NONE) SetState(TOP);
}

void POPUP_guild_popup_ranking::SetState(STATE state) {
  if (state == state_) return;
  state_ = state;
  const bool isSearch = state == SEARCH;
  goSearch_->setActive(isSearch);
  goAll_->setActive(!isSearch);
  scrollViewTop_->setActive(state == TOP);
  scrollViewOwnerNear_->setActive(state == NEAR);
  btnTabSearch_.SetOn(isSearch);
  btnTabAllRank_.SetOn(!isSearch);
  // The search has no list and hides the own row together with "all_rank", so it ends here. Each
  // time it is opened, the last result and the typed text are cleared.
  if (isSearch) {
    foundRow_->setActive(false);
    ipSearch_->setValue("");
    return;
  }
  if (state == TOP)
    top_.set(guild()._guildRankInfo._lstTopRank);
  else
    SetGridOwnerNear();
  // Repeated with each change between the two lists, because the button of the own row has to
  // point to the other one.
  SetOwnerGuildInfo(state == NEAR);
}

void POPUP_guild_popup_ranking::SetGridOwnerNear() {
  constexpr size_t inView = 4;
  // A reference, so the sort reorders the guild manager's own list and not a copy. The most points
  // come first, and equal ones keep their order.
  std::vector<GuildInfo>& around = guild()._guildRankInfo._lstMyRankAround;
  std::ranges::stable_sort(around, std::greater<>(), &GuildInfo::week_rankpoint);
  near_.set(around);
  const auto own =
      near_.find([](const GuildInfo& one) { return one.guild_seq == global().OwnerInfo.guildSeq; });
  // Indexes 0 to 3 count as visible without scrolling. An own guild at index 2 leaves the list at
  // its start, one at index 4 is scrolled to. If it isn't in the list, nothing moves.
  if (own && *own >= inView) near_.scrollTo(*own);
}

engine::Routine POPUP_guild_popup_ranking::OnSubmit() {
  // When the search reports false, the routine ends and the row keeps what it showed before.
  if (!co_await searchGuild(ipSearch_->value(), tgGuildName_->value())) co_return;
  const auto& found = guild()._searchResultGuildInfo;
  // A search that went through but found no guild hides the row, so an earlier result doesn't
  // remain.
  foundRow_->setActive(found.has_value());
  if (found) foundRow_->getOrAdd<Row>().Refresh(found, Row::NORMAL);
}

}  // namespace
