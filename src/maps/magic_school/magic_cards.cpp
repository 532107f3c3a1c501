// The school of magic: a player chooses between a plain spell and a great one that has to ripen, and keeps it
// until they cast it.
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/magic_school/magic_card_buff.h"
#include "maps/shared/ability_rows.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_panel.h"
#include "maps/shared/timed_choice.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/held_cards.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_magic.h"
#include "net/messages/match_talk.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

// Takes the first start-of-game row whose conditionValue1 fits the kind of card, and reads its
// arguments in order as turn, early value and late value. With 5, 10 and 20, the value is 10 while
// six or more rounds are left and 20 from five on. If no row fits, the result is empty and the
// caller has to check for that.
std::optional<USE_MAGIC_CARD_BUFF> UseMagicCardBuffInfo(const ingame_main& main, bool isSpecial) {
  constexpr int32_t normalCard = 44, specialCard = 45;
  for (const MAP_ABILITY_INFO* row : abilityRows(main, MACT_START_GAME))
    if (row->conditionValue1 == (isSpecial ? specialCard : normalCard))
      return USE_MAGIC_CARD_BUFF{wholeArgument(*row, 0), wholeArgument(*row, 1), wholeArgument(*row, 2)};
  return {};
}

namespace {

enum Kind : int32_t { special, normal };  // as the messages count them
// Not the same numbers as Kind: a plain card is 1 in both, but a special one is 0 as a Kind and 2
// as a CardType.
enum CardType : int32_t { normalType = 1, specialType = 2 };
constexpr const char *ownChoice = "INGAME_POPUP_WIZARD_SELECT",
                     *othersChoice = "INGAME_POPUP_WIZARD_SELECT_ENERMY";

struct KeptCard {
  // An id of -1 means that no card is kept. The default state gives the plain back.
  int32_t magicCardId = -1, magicCardState = normal;
  int32_t activeTurn = -1;  // it can be cast once no more rounds than these are left
};
struct KeptCards {
  std::map<int64_t, KeptCard> byPlayer;  // of who plays at this device
};

const MAGIC_CARD_DATA* rowOf(int32_t id) { return tables()._dicMagicCardData.find(id); }

// Cards of players elsewhere are not kept. An unknown id is logged but still stored; no row is
// found for it later, so the button stays hidden.
Routine Deferred_GC_SET_MAGIC_CARD(ingame_main& main, P_GC_SET_MAGIC_CARD p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  if (p.magicCardId != -1 && !rowOf(p.magicCardId))
    engine::logError("there is no magic card " + std::to_string(p.magicCardId));
  main.state<KeptCards>().byPlayer[p.playerID] = {p.magicCardId, p.magicCardState, p.activeTurn};
  co_return;
}
// This handler writes the kept cards into the match state, and MagicCards only reads them from
// there.
const MatchHandler keep{Deferred_GC_SET_MAGIC_CARD};

// The value is what the option stands for when it is picked: a Kind in the choice, the card's id
// in the panel. An unknown card becomes a dash without title or icon.
ThemeOption faceOf(int32_t cardId, int32_t value) {
  const MAGIC_CARD_DATA* row = rowOf(cardId);
  if (!row) return {.value = value, .text = "-"};
  return {.value = value,
          .title = text::of(row->title.str()),
          .text = text::of(row->desc.str()),
          .icon = "Sprite/icon_group/icon_magic_item/" + row->pictoName.str(),
          .note = text::of(row->cardType == specialType ? "magic_great" : "magic_plain")};
}

const char* backOf(int32_t kind) {
  return kind == special ? "magic_school/card_special" : "magic_school/card_normal";
}

class MagicCards : public MatchTheme {
 public:
  void created() override;

 private:
  KeptCard keptBy(int64_t playerID) const;
  void ShowSelectMagicCard(const P_GC_SELECT_MAGIC_CARD& p);
  Routine announce(P_GC_SHARED_STATUS p) const;
  void addButton(int64_t playerID);
  std::vector<ThemeOption> cardOf(int64_t playerID) const;
  std::string bonusOf(int64_t playerID) const;
  void showButtons() const;
  Routine showUse(P_GC_USE_MAGIC_CARD p) const;

  struct Hud {
    engine::Ref<ThemeButton> button;
    engine::Ref<ThemePanel> panel;
  };
  // Filled for local players only, so a message about anyone else must be tested with contains
  // before at is called.
  std::map<int64_t, Hud> huds_;
  engine::Ref<TimedChoice> choice_;  // the last one that was opened
};
const Theme<MagicCards> registered{MAP_ABILITY_TYPE::MAT_MAGIC_SCHOOL};

void MagicCards::created() {
  // The buttons have to be added first, because showButtons walks through huds_ and would find
  // nothing.
  main().showState.listen(*this, [this] {
    for (const auto& player : main()._players)
      if (main().IsLocalPlayer(player->PlayerID())) addButton(player->PlayerID());
    showButtons();
  });
  // Rounds left, bankruptcy and the kept card can change through different messages, so the
  // buttons are redrawn after whichever was played.
  main().played.listen(*this, [this](const PACKET_GAME_BASE&) { showButtons(); });
  main().after<P_GC_SELECT_MAGIC_CARD>(*this, &MagicCards::ShowSelectMagicCard);
  main().after<P_GC_SHARED_STATUS>(*this, &MagicCards::announce);
  main().after<P_GC_SET_MAGIC_CARD>(*this, [this](const P_GC_SET_MAGIC_CARD& p) {
    if (huds_.contains(p.playerID)) huds_.at(p.playerID).panel->close();
  });
  main().after<P_GC_USE_MAGIC_CARD>(*this, &MagicCards::showUse);
}

// --- the choice

// The others see only the backs of the cards.
void MagicCards::ShowSelectMagicCard(const P_GC_SELECT_MAGIC_CARD& p) {
  const bool isMy = main().IsLocalPlayer(p.playerID);
  Choice choice{.title = text::of("magic_choose_title"), .isSeenFirst = true, .staysUntilAnnounced = true};
  if (isMy) {
    // Decided before the player answers: if the special card on offer is the one already kept, the
    // hint speaks of keeping it.
    const bool keepsIt = keptBy(p.playerID).magicCardId == p.specialId;
    choice.popupType = INGAME_POPUP_TYPE::SELECT_MAGIC_CARD;
    choice.hint = text::of(keepsIt ? "ingame_magic_select_L_keep" : "ingame_magic_select_L", p.spActiveTurn);
    // The special card is option 1 and the plain one option 2, while the values count from 0.
    // Tapping option 2 therefore sends 1.
    choice.options = {faceOf(p.specialId, special), faceOf(p.normalId, normal)};
    choice.send = NetworkProcess::Send_CG_SELECT_MAGIC_CARD;
  } else {
    choice.popupType = INGAME_POPUP_TYPE::SELECT_MAGIC_CARD_ENEMY;
    choice.options = {{.value = special, .title = text::of("magic_great"), .icon = backOf(special)},
                      {.value = normal, .title = text::of("magic_plain"), .icon = backOf(normal)}};
    choice.waiting = text::of("theme_chooses_a_card", nameInColor(stage(), p.playerID));
    choice.isWatched = true;
  }
  // The last choice may have used the other popup, so it is dismissed before choice_ is pointed at
  // the new one.
  if (choice_) choice_->dismiss();
  choice_ = TimedChoice::of(main(), isMy ? ownChoice : othersChoice);
  choice_->offer(p.playerID, std::move(choice));
}

Routine MagicCards::announce(P_GC_SHARED_STATUS p) const {
  // choice_ is empty until the first offer, and a status from a player whom the popup does not
  // listen to must not close it.
  if (!choice_ || !choice_->mayHearFrom(p.playerID)) co_return;
  const bool isSpecial = p.status.view() == "SELECT_MAGIC_CARD_SPECIAL";
  if (isSpecial || p.status.view() == "SELECT_MAGIC_CARD_NORMAL")
    co_await choice_->announce(isSpecial ? special : normal);
}

// --- the kept card

KeptCard MagicCards::keptBy(int64_t playerID) const {
  const auto& kept = main().state<KeptCards>().byPlayer;
  const auto found = kept.find(playerID);
  return found == kept.end() ? KeptCard() : found->second;
}

void MagicCards::addButton(int64_t playerID) {
  const auto button = ThemeButton::add(stage(), playerID, backOf(normal));
  if (!button) return;
  // Items, hint and script are functions, so the panel can ask for the card as it is now and not
  // as it was when the button was made. The script is looked up by the option's value, the card's
  // id, and relies on cardOf listing only cards that have a row. Sending ignores the id, since a
  // player keeps one card at a time.
  PanelContents contents{
      .look = "INGAME_MAGICCARD",
      .title = text::of("magic_card_title"),
      .items = [this, playerID] { return cardOf(playerID); },
      .hint = [this, playerID] { return bonusOf(playerID); },
      .status = panelStatuses("INGAME_STATUS_ALERT_SKILL_TRY", ""),
      .use = {.worksDuringCard = true,
              .script = [](int32_t id) { return *rowOf(id)->script; },
              .pick = [] { return picks::ofItem(SkillCardHud::EType::MagicCard); },
              .send = [](int32_t,
                         Aim aim) { NetworkProcess::Send_CG_USE_MAGICCARD(aim.blockId, aim.playerId); }}};
  huds_[playerID] = {button, ThemePanel::add(stage(), button, std::move(contents))};
}

std::vector<ThemeOption> MagicCards::cardOf(int64_t playerID) const {
  const KeptCard kept = keptBy(playerID);
  if (!rowOf(kept.magicCardId)) return {};
  ThemeOption card = faceOf(kept.magicCardId, kept.magicCardId);
  // The kind of restriction comes from the match state, its number from the kept card. The text is
  // asked for with a list of this one rule.
  SKILL_USE_RESTRICTION rule{};
  rule.type = main().state<MapItemRestrictions>().restriction;
  rule.value = kept.activeTurn;
  card.refusal = restrictionText(rule.type, {&rule, 1});
  return {card};
}

std::string MagicCards::bonusOf(int64_t playerID) const {
  const MAGIC_CARD_DATA* row = rowOf(keptBy(playerID).magicCardId);
  // Other card types must leave here, or the lookup below would take them for plain ones, as it
  // only asks whether the card is special.
  if (!row || (row->cardType != specialType && row->cardType != normalType)) return {};
  const auto buff = UseMagicCardBuffInfo(main(), row->cardType == specialType);
  return buff ? text::of("magic_card_bonus", buff->GetValue(main()._remainedCycle)) : "";
}

void MagicCards::showButtons() const {
  for (const auto& [playerID, hud] : huds_) {
    if (!hud.button) continue;
    const KeptCard kept = keptBy(playerID);
    // With 12 rounds left and an activeTurn of 10 the button counts 2; from 10 rounds on it shows
    // no number. The subtraction is done in 64 bits so that it cannot overflow.
    const int64_t roundsToWait = int64_t{main()._remainedCycle} - kept.activeTurn;
    hud.button->show(rowOf(kept.magicCardId) && !main().ExpectPlayer(playerID).Bankruptcy);
    hud.button->setIcon(backOf(kept.magicCardState));
    hud.button->setCount(roundsToWait > 0 ? std::to_string(roundsToWait) : "");
  }
}

Routine MagicCards::showUse(P_GC_USE_MAGIC_CARD p) const {
  const MAGIC_CARD_DATA* row = rowOf(p.magicCardId);
  if (!row) co_return engine::logError("there is no magic card " + std::to_string(p.magicCardId));
  // The clip below is chosen by special or not, so without this check an unknown state would play
  // the plain one.
  if (p.magicCardState != special && p.magicCardState != normal) co_return;
  const auto alert = overBoard(stage(), "INGAME_MAGICCARD_ALERT_USE");
  alert->setActive(true);
  showThemeIcon(*alert, faceOf(row->id, row->id).icon);
  writePart(alert, "text_title", text::of(row->title.str()));
  writePart(alert, "text_sub", text::of(row->desc.str() + "_alert"));
  SoundManager::PlayEffect("FX_Ingame_Warp");
  // The alert has to stay active until its clip has ended, so hiding it waits for this.
  co_await util::WaitAnimation(
      alert, p.magicCardState == special ? "ingame_wizard_special_alert" : "ingame_wizard_nomal_alert");
  alert->setActive(false);
}

}  // namespace
