#include "lobby/match_setting/map_sections.h"

#include "app/interleague_manager.h"
#include "app/player_status.h"
#include "app/privileges.h"
#include "commerce/packages/packages.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/cards/small_card.h"
#include "items/subscription_time.h"
#include "rules/deck_locks.h"
#include "rules/play_type_helper.h"
#include "rules/skill_card_rules.h"
#include "rules/war_names.h"
#include "text/map_picture.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_types.h"
#include "widgets/texture.h"

namespace {

using Select = SELECT_PLAY_TYPE;

const SectionAt<MapSection> map{SectionOrder::map, "map"};
const SectionAt<TodayCardSection> todayCard{SectionOrder::todayCard, "today_skill"};

}  // namespace

void showMap(int32_t mapId, widget::Texture& picture, widget::Label& name) {
  const MAP_BASE_INFO* row = tables().GetMapBaseInfo(mapId);
  if (!row) return;
  picture.setPath(mapPicture(*row));
  name.setText(text::of(row->name));
}

void showMapGuide(int32_t mapId, Select::Type selection) {
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::MAP_POPUP_GUIDE,
       .arg = MapGuideArg{._mapID = mapId,
                          ._nationalWarType = guidedWar(selection),
                          ._isOverLimitBetting = util::IsOverLimitBettingSelectedMap(selection)}});
}

void openMapChoice(UIRootEx& owner, Select::Type selection, std::function<void()> changed) {
  util::UpdateMapList();
  owner.open({.popupType = PopupType::POPUP_MAP_SETTING, .arg = selection, .okAction = std::move(changed)});
}

// --- the map

void MapSection::Refresh(const MatchChoice& choice) {
  global().chooseMatch(choice._playType, choice.mapId);
  showMap(choice.mapId, *picture_, *name_);
  showMode(choice);
  drawnMark_->setActive(choice.isRanked() && choice._listSelectMap.size() > 1);
  drawn_->setText(text::of("setting_map_drawn", choice._listSelectMap.size()));
  items::onTap(object(), *this,
               [map = choice.mapId, selection = choice.selection] { showMapGuide(map, selection); });
}

void MapSection::showMode(const MatchChoice& choice) {
  const PlayTypeCategory* category = PlayTypeHelper::GetPlayTypeCategory(choice._playType);
  const bool isFaction = isFactionMatch(choice._playType);
  faction_->setActive(isFaction);
  team_->setActive(!isFaction && category && category->isTeam);
  solo_->setActive(!isFaction && category && !category->isTeam);
  if (category) players_->setText(text::of("setting_players", category->maxUserCount));
  factionName_->setText(text::of(warNameKey(util::selectionOf(choice._playType))));
}

// --- today's card

// A test match is played with the card of the day, whatever the player has subscribed to.
bool TodayCardSection::isSubscribed() const {
  return choice_.selection != Select::TEST && util::IsSubscribeSkillCard();
}

void TodayCardSection::created() {
  const auto cards = [] {
    return std::pair(util::cardsOfToday(), InterleagueManager::instance().currentCardId());
  };
  engine::changesOf(cards).listen(*this, [this] { LoadTodaySkillSetting(); });
}

void TodayCardSection::Refresh(const MatchChoice& choice) {
  choice_ = choice;
  change_->setActive(choice.selection != Select::TEST);
  items::onTap(*change_, *this, [this] { OnButton_btn_change_todaycard(); });
  LoadTodaySkillSetting();
  counting_.end();
  goExtendTime_->setActive(false);
  if (isSubscribed()) counting_ = start(CoSubscribeRemainTime());
}

bool TodayCardSection::showCard(int32_t id, int64_t owner, std::string_view titleKey) {
  const auto card =
      id > 0 ? SkillCard::Create({.seq = -1, .iteminfo_skill_ID = id, .limittime = -1}, owner) : nullptr;
  auto& cell = ITEM_skillcard_small_list::at(*card_);
  cell.Initialize(card, -1);
  cell.SetDraggable(false);
  cell.SetClickCb([this](auto&) { OnButton_btn_todaycard(); });
  title_->setText(text::of(titleKey));
  name_->setText(card ? text::of(card->skillCardInfo()->nameStrID) : "");
  return card != nullptr;
}

void TodayCardSection::LoadTodaySkillSetting() {
  object().setActive(true);
  const auto subscribed = static_cast<int32_t>(privilegeInfo().subscribe_skillEquipID);
  if (isSubscribed() && showCard(subscribed, global().OwnerInfo.accountSeq, "change_skillcard_title")) return;
  if (!choice_.isWar()) return showDayCard();
  showCard(InterleagueManager::instance().currentCardId(), -1, "national_skillcard_title");
}

void TodayCardSection::showDayCard() {
  const TODAY_SKILL_CARD_INFO* day = util::cardsOfToday();
  if (!day) return object().setActive(false);
  int32_t last = -1;
  for (const int32_t id : day->skillCardIndex)
    if (id != -1) last = id;
  showCard(last, -1, "today_skillcard_title");
}

void TodayCardSection::openSubscription() {
  object().inParents<UIRootEx>()->open({.popupType = PopupType::TODAY_CHANGE_CARD,
                                        .arg = choice_.selection,
                                        .okAction = [this] { LoadTodaySkillSetting(); }});
}

void TodayCardSection::OnButton_btn_todaycard() {
  if (isSubscribed())
    openSubscription();
  else if (choice_.isWar())
    PopupManager::ShowPopupEx({.popupType = PopupType::NATIONAL_WAR_SKILLCARD_INFO, .arg = true});
  else if (!refused(util::whyNoCardsOfToday()))
    PopupManager::ShowPopupEx({.popupType = PopupType::TODAY_SKILLCARD});
}

void TodayCardSection::OnButton_btn_change_todaycard() {
  if (isSubscribed()) return openSubscription();
  if (util::IsReview()) return PopupManager::ShowToastID("change_limit_alert");
  refused(whyNoOwnCardOfTheDay());
}

engine::Routine TodayCardSection::CoSubscribeRemainTime() {
  co_await items::showSubscriptionTime(*remain_, *goExtendTime_);
  goExtendTime_->setActive(false);
  LoadTodaySkillSetting();
}
