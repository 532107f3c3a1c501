/*
 * Keeps a strip of the latest cards, toys and clockwork abilities on screen and opens one of them
 * in detail at a tap. HistoryView puts the strip up and turns messages into entries of the
 * UsedHistory notes. When the notes change, SkillHistory redraws its slots, where slot 0 is the
 * newest entry. A tap leads to ShowHistoryInfo, which picks the show overload by the entry's type
 * and then fills in user and target. Init has to run before anything else is called on
 * SkillHistory, since it sets the stage and makes the card view.
 */
#include "match/history/skill_history.h"

#include "app/game_global.h"
#include "data/records/rows_map.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_theme_ability.h"
#include "data/records/theme_ability_id.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "items/cards/card_features.h"
#include "match/board/match_stage.h"
#include "match/board/name_plate.h"
#include "match/board/stage_parts.h"
#include "match/board_markers.h"
#include "match/cards/skill_card_view.h"
#include "match/core/map_figure.h"
#include "match/core/match_views.h"
#include "match/history/history_block.h"
#include "net/messages/map_toys.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/texture.h"
#include "widgets/toggle.h"

using engine::Object;
using engine::Ref;

namespace {

constexpr int belowOpenCards = 21, aboveItsEntry = 160;  // the strip's depths

const TemplateClass<SkillHistory> registered{"SkillHistory", "skill_history"};

// With nothing open it returns false, which leaves the key press to others; true uses the press
// up.
bool closeDetails() {
  const auto history = engine::World::current().findComponent<SkillHistory>();
  if (!history || !history->isInfoShown()) return false;
  history->CloseHistoryInfo();
  return true;
}
const BackKey backKey{BackKeyOrder::skillHistory, closeDetails};

constexpr std::string_view historyArt = "Sprite/icon_group/icon_skill_history/";

const UsedHistoryInfo& common(const UsedHistory::Entry& entry) {
  // The return type must be spelled out: without it the lambda would return a copy, and the caller
  // would get a reference to something already gone. The reference lasts no longer than the entry.
  return std::visit([](const UsedHistoryInfo& base) -> const UsedHistoryInfo& { return base; }, entry);
}

const ITEM_SKILLCARD* cardRow(int32_t skillId) { return HeldCard{.skillId = skillId}.row(); }
// Entries that were drawn or transcended are told by these two marks and get another frame, no
// enchantment and no water mark.
bool wasPlayed(const UsedSkillInfo& card) { return card.transcendAbility < 0 && !card.isDrawAbility; }

// Where the table lacks the frames for such cards, the card keeps its own.
int32_t lookOf(const UsedSkillInfo& card) {
  const int32_t look =
      card.transcendAbility >= 0 ? SkillHistory::TRSCND_SKILL_FRAME_ID : SkillHistory::BLACK_SKILL_FRAME_ID;
  return !wasPlayed(card) && cardRow(look) ? look : card.skillId;
}

const TOY_ABILITY_DATA* rowOf(const InstallToyInfo& toy) {
  return data::firstWhere(tables().ToyAbilityData,
                          [&](const TOY_ABILITY_DATA& row) { return row.abId == toy.abilityId; });
}

const CLOCKWORK_ABILITY_DATA* rowOf(const UsedClockWorkAbility& ability) {
  return tables()._clockworkAbilities.find(ability.abilityId);
}

// --- the pictures in the strip; empty for what no table knows

std::string orDefaultArt(const std::string& path) {
  // A path without an asset becomes the picture of the default card. If the tables have no such
  // card, the path goes back unchanged.
  const ITEM_SKILLCARD* const plain = tables().DefaultItemSkillCard();
  return engine::assets::exists(path) || !plain ? path : "Sprite" + plain->spriteName.str();
}

std::string iconOf(const UsedSkillInfo& card) {
  const ITEM_SKILLCARD* const row = cardRow(lookOf(card));
  return row ? orDefaultArt("Sprite" + row->spriteName.str()) : "";
}

std::string iconOf(const UsedClockWorkAbility& ability) {
  constexpr std::array weapons{"shoe", "sword", "wand", "sword_wand"};
  // A negative kind turns into a huge number here and so fails the same bounds test as one that is
  // too large. Kind 2 gives "common_img_8th_wand_history".
  const auto weapon = static_cast<size_t>(themeAbilityKind(ability.abilityId));
  if (!rowOf(ability)) return {};
  if (weapon >= weapons.size()) return orDefaultArt(std::string(historyArt));
  return std::string(historyArt) + "common_img_8th_" + weapons[weapon] + "_history";
}

std::string iconOf(const InstallToyInfo& toy) {
  using enum Define::TEAM_TYPE::Type;
  if (!rowOf(toy)) return {};
  const int32_t type = util::ToyIdToType(toy.abilityId);
  // Whatever is not red counts as blue, so a toy without a team still gets a picture name.
  const int32_t team = toy.teamType == TEAM_RED ? TEAM_RED : TEAM_BLUE;
  const std::string name = util::GetToySpriteName(type, team, "icon_");
  return orDefaultArt(std::string(historyArt) + "common_img_" + name + "_history");
}

// Puts the strip up, and tells the history of all that acts without being played as a card.
class HistoryView : public engine::Component {
 public:
  void created() override;

 private:
  void addDrawn(int64_t playerID, int32_t skillId, int32_t enchantAbilityId) const;
  void addTranscended(const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p) const;

  Ref<MatchStage> stage_;
};
const engine::ComponentClass<HistoryView> viewClass{"HistoryView"};
const MatchView<HistoryView> matchView{ViewOrder::history};

void HistoryView::created() {
  stage_ = object().get<MatchStage>();
  const ingame_main& main = stage_->main();
  main.showState.listen(*this, [this] {
    // The signal may come again, and a second strip must not be made. If the template could not be
    // added, the next signal tries once more.
    if (stage_->_uiRoot->inChildren<SkillHistory>(true)) return;
    if (const auto made = widget::addTemplate(*stage_->_uiRoot, "Prefab/INGAME_UI_ROOT/skill_history")) {
      made->setName("skill_history");
      made->getOrAdd<SkillHistory>().Init(*stage_);
    }
  });
  // A card is seen first, and then in the strip.
  main.after<P_GC_TAKE_SKILLCARD>(*this, [this](const P_GC_TAKE_SKILLCARD& p) {
    // An ordinary draw leaves no trace; only a card that acts on being drawn is told.
    if (p.useSkillWhenDraw) addDrawn(p.playerID, p.skillID, p.enchatAbilityID);
  });
  main.after<P_GC_ONLY_DRAW_SKILLCARD>(
      *this, [this](const P_GC_ONLY_DRAW_SKILLCARD& p) { addDrawn(p.playerID, p.addedSkillId, -1); });
  main.before<P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY>(*this, &HistoryView::addTranscended);
  main.before<P_GC_SHOW_POPUP>(*this, [&main](const P_GC_SHOW_POPUP& p) {
    if (p.popupType != P_GC_SHOW_POPUP::EPopup::Map8th) return;
    // The popup carries the ability in arg1, the target player in arg2 and the target block in
    // arg3. Thus 101, 3, -1 is ability 101 aimed at player 3 and at no block.
    main.notes<UsedHistory>().add(UsedClockWorkAbility{{p.playerID, p.arg2, p.arg3}, p.arg1});
  });
  main.before<P_GC_INSTALL_TOY>(*this, [&main](const P_GC_INSTALL_TOY& p) {
    const TOY_INFO& toy = p.toyInfo;
    // The target player is -1, so that the details turn to the block the toy stands on.
    main.notes<UsedHistory>().add(
        InstallToyInfo{{p.playerID, -1, toy._installBlockId}, toy._teamType, toy._id});
  });
}

UsedSkillInfo entryOf(int64_t playerID, int32_t skillId) {
  UsedSkillInfo card{{.triggerPlayerId = playerID, .targetPlayerId = -1, .targetBlockId = -1}};
  card.skillId = skillId;
  return card;
}

void HistoryView::addDrawn(int64_t playerID, int32_t skillId, int32_t enchantAbilityId) const {
  const ingame_main& main = stage_->main();
  if (!main.GetPlayer(playerID)) return;
  UsedSkillInfo card = entryOf(playerID, skillId);
  card.enchantAbilityId = enchantAbilityId;
  card.isDrawAbility = true;
  // Looked up now and kept in the entry, so the details later show the limit that held when the
  // card was drawn.
  card.termTimeLimit = main.GetTermTimeLimit(playerID, skillId);
  main.notes<UsedHistory>().add(card);
}

void HistoryView::addTranscended(const P_GC_ACTIVE_SKILLCARD_TRANSCEND_ABILITY& p) const {
  if (!stage_->main().GetPlayer(p.playerID)) return;
  // The two arrays belong together by index, and places without a skill hold 0. Skills 5,0,0 with
  // abilities 1,0,0 add a single entry: skill 5 with ability 1.
  for (size_t i = 0; i < p._skillId.size(); ++i) {
    UsedSkillInfo card = entryOf(p.playerID, p._skillId[i]);
    card.transcendAbility = p._transcendId[i];
    if (card.skillId > 0) stage_->main().notes<UsedHistory>().add(card);
  }
}

}  // namespace

// An index is good only until the next entry is added, because the newest goes to the front and
// the others move on by one.
const std::deque<UsedHistory::Entry>& SkillHistory::entries() const {
  return stage_->main().notes<UsedHistory>().entries;
}

void SkillHistory::Init(MatchStage& stage) {
  stage_ = stage;
  const ingame_main& main = stage.main();
  widget::Listener::of(*backdrop_).click.add([this](Object&) { CloseHistoryInfo(); }, this);
  // Slots stay hidden until RefreshList finds an entry for them. The click keeps the slot's
  // number, not the entry, so it opens whatever lies there at the time of the tap.
  for (size_t slot = 0; slot < UsedHistory::_maxCount; ++slot) {
    historyObjs_[slot]->setActive(false);
    widget::Listener::of(*historyObjs_[slot])
        .click.add([this, slot](Object&) { ShowHistoryInfo(slot); }, this);
  }
  uiMessageSkillCard_ = UIMessageSkillCard::makeDummy(*cardPlace_);
  uiMessageSkillCard_->IsHistory = true;
  uiMessageSkillCard_->UseIngameString = false;
  // Without the template skillHistoryBlock_ stays empty, and showTarget then shows the name of the
  // block alone.
  if (const auto map = widget::addTemplate(*block_, "Prefab/SKILL_HISTORY_TARGET_BLOCK")) {
    map->setName("map");
    skillHistoryBlock_ = map->getOrAdd<SkillHistoryBlock>();
    // The miniatures are made once, here, so the region map has to be filled before Init.
    skillHistoryBlock_->MakeBlocks(main._regionMap, main._miniBattleSettingInfo->miniBattleType);
  }
  historyInfo_->setActive(false);

  toggle_->changed.add([this] { ToggleSkillHistory(); }, this);
  // Called once by hand, to bring the arrow and the strip in line with the toggle's first value.
  ToggleSkillHistory();
  main.OnIngamePopupClose.listen(*this, [this](int32_t) { CloseHistoryInfo(); });
  main.before<P_GC_GAME_END>(*this, [this](const P_GC_GAME_END&) { CloseHistoryInfo(); });
  main.notes<UsedHistory>().changed.listen(*this, [this] { RefreshList(true); });
  // Draws the entries that are already there, without the clips for a new one.
  RefreshList(false);
}

// --- the strip

void SkillHistory::ToggleSkillHistory() {
  const bool isIn = toggle_->value();
  if (!isIn) CloseHistoryInfo();
  goToggleArrow_->setAngles({0, 0, isIn ? -90.0f : 90.0f});
  playClips(*strip_, isIn ? "ingame_ui_skill_history_slide_in" : "ingame_ui_skill_history_slide_out");
}

void SkillHistory::RefreshList(bool isNew) {
  if (selected_ && isNew) ++*selected_;  // the entry that is being read has moved on
  // With four places, a selection on 3 moves to 4 and is dropped. The details stay open until they
  // are closed, but no slot is lit for them.
  if (selected_ == UsedHistory::_maxCount) selected_.reset();
  for (size_t slot = 0; slot < entries().size(); ++slot) {
    const UsedHistory::Entry& entry = entries()[slot];
    Object& shown = *historyObjs_[slot];
    const std::string icon = std::visit([](const auto& one) { return iconOf(one); }, entry);
    shown.setActive(true);
    util::GetComponent<widget::Texture>(shown, "skill_icon_ani/img")
        ->setPath(icon.empty() ? orDefaultArt(std::string(historyArt)) : icon);
    util::GetComponent<widget::Sprite>(shown, "skill_icon_ani/frame")
        ->setName("ingame_frame_history_" + colorNameOf(*stage_, common(entry).triggerPlayerId));
    // Pictures have moved from slot to slot, so the light is set anew on all filled ones. An empty
    // selection equals no slot.
    tint(slot, slot == selected_);
    showWaterMark(shown, std::get_if<UsedSkillInfo>(&entry));
    if (isNew)
      playClips(shown.find("skill_icon_ani"),
                slot == 0 ? "ingame_ui_skill_history_use_in" : "ingame_ui_skill_history_down");
  }
}

void SkillHistory::tint(size_t slot, bool isSelected) {
  const float light = isSelected ? 1 : 0.5f;
  util::GetComponent<widget::Texture>(*historyObjs_[slot], "skill_icon_ani/img")
      ->setColor({light, light, light, 1});
}

void SkillHistory::showWaterMark(Object& slot, const UsedSkillInfo* card) const {
  const ITEM_SKILLCARD* const row = card && wasPlayed(*card) ? cardRow(card->skillId) : nullptr;
  const auto mark = slot.findDeep("water_mark");
  // An entry that is not a card comes in as null and has its mark hidden, as does a card that was
  // not played by hand.
  mark->setActive(row && row->water_mark_pivot >= 1 && !row->water_mark_display.empty());
  // An active mark means that row is not null. If the picture cannot be set, the mark is hidden
  // again.
  if (mark->active())
    mark->setActive(mark->get<widget::Texture>()->setPath(cardWaterMark(row->water_mark_display.view())));
}

// --- one entry

void SkillHistory::ShowHistoryInfo(size_t slot) {
  // Leaves out empty slots, the slot already open, and taps after the end of the game.
  if (slot >= entries().size() || slot == selected_ || stage_->main()._isGameEnd) return;
  // Has to come before selected_ is set, because it dims the slot that was selected until now and
  // clears the selection.
  CloseHistoryInfo();
  selected_ = slot;
  tint(slot, true);
  historyInfo_->setActive(true);
  strip_->get<widget::Panel>()->setDepth(aboveItsEntry);
  // The parts share one place, so they are switched off first and the show overload turns on its
  // own.
  for (Object* part : {&uiMessageSkillCard_->object(), &*uiClockWork_, &*goToyInfo_, &*goTranscendName_})
    part->setActive(false);

  const UsedHistory::Entry& entry = entries()[slot];
  // An entry unknown to the tables returns false and gets no clip, but its user and target are
  // still filled in.
  if (std::visit([this](const auto& one) { return show(one); }, entry))
    playClips(historyObjs_[slot]->find("skill_icon_ani"), "ingame_ui_skill_history_touch");
  SetPlayerInfo(*user_, common(entry).triggerPlayerId);
  showTarget(common(entry));
}

void SkillHistory::CloseHistoryInfo() {
  historyInfo_->setActive(false);
  strip_->get<widget::Panel>()->setDepth(belowOpenCards);
  // The selection is cleared while its old value is taken, so closing twice does no harm and dims
  // nothing the second time.
  if (const auto slot = std::exchange(selected_, std::nullopt)) tint(*slot, false);
}

bool SkillHistory::show(const UsedSkillInfo& card) {
  UIMessageSkillCard& view = *uiMessageSkillCard_;
  const bool isItself = wasPlayed(card);
  if (!cardRow(lookOf(card))) return false;
  // A drawn or transcended entry is shown with the row of its frame, if there is one, and without
  // an enchantment.
  HeldCard held{.skillId = lookOf(card),
                .enchantAbilityId = isItself ? card.enchantAbilityId : -1,
                .termTimeLimit = card.termTimeLimit,
                .parameter = card.parameter()};
  if (isItself && card.isTransform)
    held.parameter.useRestrictionTransform = SKILL_USE_RESTRICTIONS_TYPE::SUT_ENABLE_USE;
  view.object().setActive(true);
  view.SetSkillData(stage_->main().GetPlayer(card.triggerPlayerId), held);
  view.ShowIcons(true);
  view.HideUseNotify();
  if (isItself && card.isTransform) view.SetSkillTransformDesc();
  // Uses the value stored with the entry, not the tolls of this moment, which may have changed
  // since.
  view.UpdateChargeShotValue(card.dynamicInfo.chargeShotValue);
  if (card.currentTurnEnhance >= 0) view.SetCurrentTurnEnhance(card.currentTurnEnhance);
  showPart(view.object(), "turnEnhance", false);

  if (card.transcendAbility >= 0) {
    goTranscendName_->setActive(true);
    writePart(*goTranscendName_, "lb_title",
              strings().GetSkillCardTranscendAbilityName(card.transcendAbility));
    // The view was filled from the frame's row, so the ability's own text has to be written over
    // it afterwards.
    view.SetDescText(strings().GetSkillCardTranscendAbilityDesc(card.transcendAbility));
  } else if (const ITEM_SKILLCARD* const drawn = card.isDrawAbility ? cardRow(card.skillId) : nullptr) {
    view.SetDescText(strings().GetSkillCardDesc(*drawn, {.isInGame = true,
                                                         .useWhenDraw = true,
                                                         .timeLimit = global().RoomInfo.roomStartTime,
                                                         .termTimeLimit = card.termTimeLimit}));
  }
  return true;
}

bool SkillHistory::show(const UsedClockWorkAbility& ability) {
  const CLOCKWORK_ABILITY_DATA* const row = rowOf(ability);
  if (!row) return false;
  uiClockWork_->setActive(true);
  util::GetComponent<widget::Texture>(*uiClockWork_, "icon")->setPath(iconOf(ability));
  writePart(*uiClockWork_, "name", strings().GetString(row->name.view()));
  writePart(*uiClockWork_, "Label_explain", strings().GetString(row->description.view()));
  return true;
}

bool SkillHistory::show(const InstallToyInfo& toy) {
  const TOY_ABILITY_DATA* const row = rowOf(toy);
  if (!row) return false;
  const bool isMess = util::ToyIdToType(toy.abilityId) == Define::ToyType::MESS;
  goToyInfo_->setActive(true);
  showPart(*goToyInfo_, "mess", isMess);
  showPart(*goToyInfo_, "toy", !isMess);
  Object& part = *goToyInfo_->find(isMess ? "mess" : "toy");
  const std::string_view key = row->activeDesc.view();
  const std::string text = strings().GetString(key);
  // A text equal to its key counts as not found, and the label is left empty rather than showing
  // the key.
  writePart(part, "Label_explain", text == key ? "" : text);
  // A mess has neither stars nor an icon to fill.
  if (isMess) return true;
  for (int32_t star = 0; star < 5; ++star)
    util::GetComponent<widget::Sprite>(part, "group_star/img_star_" + std::to_string(star + 1))
        ->setName(star < themeAbilityStep(toy.abilityId) ? "ico_star" : "ico_star_off");
  util::GetComponent<widget::Texture>(part, "desc/icon")->setPath(iconOf(toy));
  return true;
}

void SkillHistory::showTarget(const UsedHistoryInfo& entry) {
  // Computer players are asked for separately, as the test for a positive ID alone would not cover
  // them. A player goes before a block when an entry names both.
  const bool isPlayer = entry.targetPlayerId > 0 || ingame_main::IsComputer(entry.targetPlayerId);
  target_->setActive(isPlayer);
  block_->setActive(!isPlayer && entry.targetBlockId >= 1);
  if (isPlayer) SetPlayerInfo(*target_, entry.targetPlayerId);
  if (!block_->active()) return;

  // The old miniature must be hidden before the reference is overwritten, or two would lie on top
  // of each other.
  if (goPreTargetBlock_) goPreTargetBlock_->setActive(false);
  blockName_->setText(blockNameAt(stage_->GetRegion(entry.targetBlockId)));
  goPreTargetBlock_ = skillHistoryBlock_ ? skillHistoryBlock_->GetHistoryBlock(entry.targetBlockId) : nullptr;
  if (goPreTargetBlock_) goPreTargetBlock_->setActive(true);
}

void SkillHistory::SetPlayerInfo(Object& goPlayer, int64_t playerID) const {
  constexpr int32_t doctorsCharacter = 125;
  const Player* const player = stage_->main().GetPlayer(playerID);
  // An ID that is neither a player's nor the map figure's hides the whole plate.
  goPlayer.setActive(player || playerID == figureOfTheMap);
  if (!goPlayer.active()) return;
  const std::string color = player ? colorNameOf(*stage_, playerID) : "green";
  writePart(goPlayer, "text_player_name", player ? player->NickName() : strings().GetString("ch25"));
  util::GetComponent<widget::Sprite>(goPlayer, "img_name_bar")->setName(namePlate(color));
  // From here on only the map's figure is left, which has no Player and gets a fixed frame and
  // portrait.
  if (player) return showPortrait(goPlayer, *stage_, *player);
  util::GetComponent<widget::Sprite>(goPlayer, "bg_character")->setName(portraitFrame(color));
  util::GetComponent<widget::Texture>(goPlayer, "img_portrait")
      ->setPath(StringManager::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER,
                                                  "/ingame_portrait/ingame_Img_user_125", doctorsCharacter));
}
