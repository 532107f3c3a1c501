// The first moments of a match on the game server: the players are introduced, in a raid the boss makes its
// entrance, and the cards of the day are shown.
#include "match/core/opening.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "match/board/scenery.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/entry/profiles.h"
#include "match/opening/first_player_board.h"
#include "match/popups/card_face.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/popup_openers.h"
#include "rules/play_type_helper.h"
#include "rules/skill_card_rules.h"
#include "text/boss_picture.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/texture.h"

using engine::Routine;

namespace {

const ROOM_INFO& room() { return global().RoomInfo; }

class popup_guild_raid_boss_appear : public engine::Component {
 public:
  Routine CoShow(const GUILD_RAID_BOSS_INFO* boss) {
    for (const auto* picture : {&characterImage_, &characterBg_}) (*picture)->setPath(bossPicture(*boss));
    bossName_->setText(strings().GetString(boss->bossName.str()));
    co_await util::DelayDeactiveByAnimation(object(), "INGAME_GUILD_RAID_BOSS_APPEAR");
  }
  void OnBgAnimationStart() { backgroundDue(); }
  engine::Event<> backgroundDue;

 private:
  Bound<widget::Texture> characterImage_{this, "boss_appear/char/char_1001/char_1001"},
      characterBg_{this, "boss_appear/char/char_1001/char_1001_bg"};
  Bound<widget::Label> bossName_{this, "boss_appear/Sprite_boss_name"};
};
const TemplateClass<popup_guild_raid_boss_appear> entrance{
    "popup_guild_raid_boss_appear",
    "INGAME_GUILD_RAID_BOSS_APPEAR",
    {{"OnBgAnimationStart", &popup_guild_raid_boss_appear::OnBgAnimationStart}}};

class Opening : public engine::Component {
 public:
  void created() override;

 private:
  const ingame_main& main() const { return stage_->main(); }
  ingame_popup_manager& popups() const { return ingame_popup_manager::of(main()); }
  Routine introduce(OpeningDue);
  Routine bossAppears();
  Routine changeBackground();
  Routine ApplyTodaySkillCard();

  engine::Ref<MatchStage> stage_;
};
const MatchView<Opening> view{ViewOrder::opening};

void Opening::created() {
  stage_ = object().get<MatchStage>();
  main().at<OpeningDue>(*this, &Opening::introduce);
  main().at<OpeningOver>(*this, [this](OpeningOver) {
    if (!gameState<StoryMatch>().isPlaying) start(PopupOpeners::of(main()).ShowWaitingOtherPlayerPopup());
  });
}

Routine Opening::introduce(OpeningDue) {
  constexpr float longest = 5;  // seconds; pictures and ranks are also shown when they come later
  co_await main().whenOrAfter([this] { return !main().state<Profiles>().areAwaited; }, longest);
  global().HideLoadingPopup();
  if (gameState<StoryMatch>().isPlaying) co_return;
  const std::string path = popup_choose_first_player::templateOf(room().playType);
  engine::log("Create " + path.substr(path.rfind('/') + 1) + ' ' + std::to_string(room().playType));
  const auto board = popups().AddToPanel(path);
  if (!board) co_return;
  board->setName("INGAME_POPUP_CHOOSE_FIRST_PLAYER");
  co_await board->getOrAdd<popup_choose_first_player>().Show(*stage_);
  if (board) board->destroy();
  if (PlayTypeHelper::IsPlayGuildRaid(room().playType)) co_await bossAppears();
  co_await ApplyTodaySkillCard();  // the start money is told next, in the same place
}

Routine Opening::bossAppears() {
  const GUILD_RAID_BOSS_INFO* boss = tables().GetGuildRaidBossInfo(room().guildRaidBossId);
  const auto shown = boss ? popups().AddToPanel("Prefab/INGAME_GUILD_RAID_BOSS_APPEAR") : nullptr;
  if (!shown) co_return;
  auto& appearance = shown->getOrAdd<popup_guild_raid_boss_appear>();
  engine::Pending background;
  appearance.backgroundDue.listen(appearance, [&] { background = start(changeBackground()); });
  SkillCardHud::of(main())->SetMySkillCardView(false);
  co_await appearance.CoShow(boss);
  if (shown) shown->destroy();
  co_await background;
  SkillCardHud::of(main())->SetMySkillCardView(true);
}

Routine Opening::changeBackground() {
  co_await util::WaitAnimation(stage_->_goMapBG, "ingame_7th_A_idle");
  co_await util::WaitAnimation(stage_->_goMapBG, "ingame_7th_change");
  playClips(stage_->_goMapBG, raidBackground);
}

// The cards that everybody finds in their deck today; in the national war, the nation's one.
Routine Opening::ApplyTodaySkillCard() {
  const bool isWar = PlayTypeHelper::IsPlayNationalWar(room().playType);
  std::vector<int32_t> cards;
  if (isWar) {
    const auto own = std::ranges::find(room().SkillInfo, main().CurrentMyPlayerID, &war_skill::account_seq);
    if (own != room().SkillInfo.end()) cards = {own->war_skill_index};
  } else if (const auto* today = util::cardsOfDay(room().daySkillSettingIndex)) {
    cards.assign(today->skillCardIndex.begin(), today->skillCardIndex.end());
  }
  std::erase_if(cards, [](int32_t id) { return id < 1; });
  if (cards.empty()) co_return;

  const auto alert = popups().AddToPanel(isWar ? "Prefab/GUI/NationalWar/INGAME_ALERT_NATIONAL_SKILLCARD"
                                               : "Prefab/INGAME_ALERT_TODAY_SKILLCARD");
  if (!alert) co_return;
  const std::vector<const char*> places =
      cards.size() == 2
          ? std::vector{"skillcard_pos_left_01", "skillcard_pos_right_01"}
          : std::vector{"skillcard_pos_center", "skillcard_pos_left_02", "skillcard_pos_right_02"};
  for (size_t i = 0; i < cards.size(); ++i)
    if (const auto place = util::Find(*alert, places[i])) showCardFace(*place, cards[i]);
  co_await util::WaitAnimation(alert, "ingame_alert_todaybuff");
  if (alert) alert->destroy();
}

}  // namespace
