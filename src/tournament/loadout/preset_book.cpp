/*
 * Holds the loadouts of all stages of one content from opening to saving, and adds to the rules
 * for a single loadout those that span stages. The constructor matches stored loadouts to tabs by
 * stage number, drops what can't be used and keeps a copy to compare with. Edits then go through
 * put, swap, reset, copyOwn and fillUp, and save sends the result. When the league lends cards,
 * limitSkillCard_ is the pool shared by the stages: put and reset move ids between it and the
 * loadouts, and offer lists what is left.
 */
#include "tournament/loadout/preset_book.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_tournament.h"
#include "data/settings/mode_settings.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "text/text_of.h"
#include "tournament/loadout/best_items.h"
#include "tournament/shared/loadout_rules.h"
#include "tournament/shared/tournament_texts.h"

using Ban = TournamentItemBan;
using Mode = LEAGUE_TOURNAMENT_LIMIT_MODE;
using preset::Preset;

namespace {

const TournamentItemBanSo& settings() { return util::LoadSo<TournamentItemBanSo>(); }

// What isChanged compares. The stage is left out, so the number that fillUpAll writes does not
// count as a change.
auto contents(const Preset& one) {
  return std::tie(one.characterSeq, one.characterSubSeq, one.diceSeq, one.skillcardSeq, one.skillcardID,
                  one.goodsSeq);
}

size_t stagesOf(Ban::EContent content) {
  if (!Ban::isOn(content)) return 0;
  switch (content) {
    case Ban::LeagueTournament:
      return settings().leagueTournamentStages.size();
    case Ban::FinalTournament:
      return settings().finalTournamentStages.size();
    case Ban::Tournament:
      return std::min<size_t>(Ban::GetGroupIndexes().size(), Define::MAX_TOURNAMENT_EQUIP_COUNT);
  }
}

// Stages count from 0 here, but cupRound and the stage stored in a loadout count from 1. A stage
// past the configured titles gets an empty one.
std::string cupStageTitle(int32_t stage) {
  const auto& titles = settings().tournamentStages;
  return stage < std::ssize(titles) ? text::of(titles[stage], cupRound(stage + 1)) : "";
}

// The cup's last rounds get their loadouts in a pause before them. Empty when they are the ones that are set up.
std::string laterRounds() {
  const auto stages = Ban::GetGroupIndexes();
  if (stages.empty() || stages.back() == 0) return "";
  std::string later;
  // Counts down from the stage before the last listed one: if stages ends with 2, the loop adds
  // the titles of 1 and then 0.
  for (int32_t stage = stages.back(); stage-- > 0;)
    later += (later.empty() ? "" : ", ") + cupStageTitle(stage);
  return text::of("tour_preset_later", later, cupStageTitle(stages.back())) + "\n";
}

}  // namespace

PresetBook::PresetBook(Ban::EContent content) : content_(content) {
  if (lendsCards())
    for (const ListedIdRow& row : tables()._leagueTournamentLimitSkillCardList)
      limitSkillCard_.push_back(row.id);
  presets_.resize(stagesOf(content_));
  const auto& stored = tournamentItemBan().loadouts(content_);
  for (size_t tab = 0; tab < presets_.size(); ++tab) {
    const auto found = std::ranges::find(stored, stageOf(tab), &Preset::stage);
    if (found != stored.end()) presets_[tab] = *found;
    dropLost(presets_[tab]);
  }
  // Cards in use leave the pool only after the loop above, because dropLost clears each id that
  // the pool lacks. Running dropLost once the pool has shrunk would wipe the lent cards from the
  // loadouts that hold them.
  for (const Preset& one : presets_)
    for (const int32_t id : one.skillcardID) std::erase(limitSkillCard_, id);
  // Copied after the dropping, so that items lost since the last save are not taken for a change
  // by the player.
  opened_ = presets_;
}

void PresetBook::dropLost(Preset& preset) const {
  preset::dropLost(preset);
  // A piece still owned now has to go, too, if it runs out too early for this content's limit
  // time.
  for (int64_t& seq : preset.goodsSeq)
    if (const auto goods = inventory().GetGoods(seq);
        goods && !isThereAfter(Ban::GetLimitTime(content_), goods->_userItemGoods.limittime))
      seq = 0;
  if (!inventory().IsOwnDice(preset.diceID)) preset.diceID = 0;
  for (int32_t& id : preset.skillcardID)
    if (std::ranges::count(limitSkillCard_, id) == 0) id = 0;
  // Marks come last, since the steps above leave 0 in places that may be locked. In LG_GOODS mode
  // all places are 0 and carry no marks.
  if (limitMode() == Mode::LG_GOODS)
    preset.goodsSeq.fill(0);
  else
    preset::lockGoods(preset);
}

// Only the league has a mode. Before its info is there the answer is LG_NONE, so no cards are lent
// and goods are allowed.
int32_t PresetBook::limitMode() const {
  const auto& info = league().info;
  return content_ == Ban::LeagueTournament && info ? info->limitMode : Mode::LG_NONE;
}

std::string PresetBook::title(size_t tab) const {
  if (content_ == Ban::LeagueTournament) return text::of(settings().leagueTournamentStages.at(tab).title);
  if (content_ == Ban::FinalTournament) return text::of(settings().finalTournamentStages.at(tab).title);
  const auto stages = Ban::GetGroupIndexes();
  return tab < stages.size() ? cupStageTitle(stages[tab]) : "";
}

std::string PresetBook::guide() const {
  if (content_ == Ban::Tournament) return laterRounds() + text::of("tour_preset_guide");
  return text::of(content_ == Ban::LeagueTournament ? "l_tour_preset_guide" : "fl_tour_preset_guide");
}

int32_t PresetBook::stageOf(size_t tab) const {
  if (content_ == Ban::LeagueTournament) return settings().leagueTournamentStages.at(tab).stage;
  if (content_ == Ban::FinalTournament) return settings().finalTournamentStages.at(tab).stage;
  const auto stages = Ban::GetGroupIndexes();
  // The group indexes are asked for on each call and may be fewer than the tabs; such a tab keeps
  // the stage that it already has.
  return tab < stages.size() ? stages[tab] + 1 : presets_[tab].stage;
}

bool PresetBook::isComplete() const {
  // Each loadout is taken by value, so copying lent ids over skillcardSeq does not touch the book.
  // A book without stages counts as complete.
  return std::ranges::all_of(presets_, [this](Preset one) {
    // Lent cards count as the player's own.
    if (lendsCards()) std::ranges::copy(one.skillcardID, one.skillcardSeq.begin());
    return isLoadoutComplete(one);
  });
}

bool PresetBook::isChanged() const {
  return !std::ranges::equal(presets_, opened_,
                             [](const Preset& a, const Preset& b) { return contents(a) == contents(b); });
}

// --- its places

ShownLoadout PresetBook::shown(size_t tab) const {
  return preset::shown(presets_[tab], schedules().SubCharacterCount, lendsCards());
}

Refusal PresetBook::whyNotFill(size_t tab, LoadoutSlot slot) const {
  if (slot.kind == TournamentItem::Goods && limitMode() == Mode::LG_GOODS) return Refusal::silent();
  return preset::whyNotFill(presets_[tab], slot);
}

LoadoutOffer PresetBook::offer(size_t tab, LoadoutSlot slot) const {
  switch (slot.kind) {
    case TournamentItem::Character:
      return preset::offer(slot, GetBestCharacter().all(presets_));
    case TournamentItem::TeamCharacter:
      return preset::offer(slot, GetBestSubCharacter(presets_[tab].characterSeq).all(presets_));
    case TournamentItem::Dice:
      return preset::offer(slot, GetBestDice().all(presets_));
    case TournamentItem::Goods:
      return preset::offer(slot, GetBestGoods(Ban::GetLimitTime(content_)).all(presets_));
    default:
      break;
  }
  if (!lendsCards()) return preset::offer(slot, GetBestSkillCard().all(presets_));
  // An offer made from no seqs still has one page, which the loop fills. Seq 0 with an id is what
  // marks a card as lent when it comes back through put.
  LoadoutOffer lent = preset::offer(slot, {});
  for (const int32_t id : limitSkillCard_)
    lent.pages[0].push_back({Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, 0, id});
  return lent;
}

Refusal PresetBook::put(size_t tab, LoadoutSlot slot, const LoadoutItem& item) {
  const bool isLent = slot.kind == TournamentItem::SkillCard && item.seq < 1;
  // Read before the change, because preset::put overwrites the id that has to return to the pool.
  // A refusal leaves the pool as it was.
  const int32_t before = isLent ? presets_[tab].skillcardID.at(slot.index) : 0;
  const Refusal refusal = preset::put(presets_[tab], slot, item);
  if (refusal || !isLent) return refusal;
  // The old card goes back before the new one is taken out. If card 7 is put where 7 already lies,
  // it is added and then erased; the other way round it would be in the loadout and in the pool at
  // once.
  if (before > 0) limitSkillCard_.insert(limitSkillCard_.begin(), before);
  std::erase(limitSkillCard_, item.id);
  return {};
}

// Lent cards must return to the pool before the loadout is cleared, or no stage could pick them
// again.
void PresetBook::reset(size_t tab) {
  for (const int32_t id : presets_[tab].skillcardID)
    if (id != 0) limitSkillCard_.insert(limitSkillCard_.begin(), id);
  presets_[tab] = {};
  if (limitMode() != Mode::LG_GOODS) preset::lockGoods(presets_[tab]);
}

void PresetBook::copyOwn(size_t tab) {
  // Has to come first: otherwise the stage's own old items would count as needed in the search
  // below and not be taken.
  reset(tab);
  const USER_EQUIP_INFO& own = global().EquipInfo;
  Preset& copy = presets_[tab];
  // A place keeps its empty value or lock mark if the seq is below 1 or a loadout already has the
  // item. This stage is searched, too, so nothing is taken twice. A character who helps in some
  // stage is also passed over.
  const auto take = [&](int64_t& place, TournamentItem::EItem kind, int64_t seq) {
    const bool isNeeded = std::ranges::any_of(presets_, [&](const Preset& one) {
      return one.IsExistItem(kind, seq) ||
             (kind == TournamentItem::Character && std::ranges::count(one.characterSubSeq, seq) > 0);
    });
    if (seq >= 1 && !isNeeded) place = seq;
  };
  take(copy.characterSeq, TournamentItem::Character, own.character.seq);
  take(copy.diceSeq, TournamentItem::Dice, own.dice.seq);
  for (size_t i = 0; i < copy.skillcardSeq.size() && !lendsCards(); ++i)
    take(copy.skillcardSeq[i], TournamentItem::SkillCard, own.skillList.skillList[i].seq);
  // Main places come first in the array, so by the time a later place is reached its main place is
  // settled. If place 1 got nothing, the place mainGoodsSlots further on stays empty as well.
  for (size_t i = 0; i < copy.goodsSeq.size() && limitMode() != Mode::LG_GOODS; ++i)
    if (i < mainGoodsSlots || copy.goodsSeq[i - mainGoodsSlots] > 0)
      take(copy.goodsSeq[i], TournamentItem::Goods, own.goodsList.goodsList[i].seq);
}

bool PresetBook::fillUp(size_t tab) {
  // A reference into presets_, so each item picked below is already among the loadouts when first
  // looks for the next one. Places that are filled keep what they have.
  Preset& one = presets_[tab];
  const int64_t limitTime = Ban::GetLimitTime(content_);
  if (lendsCards()) {
    for (int32_t& id : one.skillcardID)
      if (id < 1) id = GetBestListLimitSkillCardAutoEquip(one, limitSkillCard_);
  } else {
    const BestItems cards = GetBestSkillCardAutoEquip(limitTime);
    for (int64_t& seq : one.skillcardSeq)
      if (seq < 1) seq = cards.first(presets_);
  }
  if (one.characterSeq < 1) one.characterSeq = GetBestCharacter().first(presets_);
  if (one.diceSeq < 1) one.diceSeq = GetBestDice().first(presets_);
  if (limitMode() != Mode::LG_GOODS) {
    const BestItems goods = GetBestGoodsAutoEquip(limitTime);
    // Compares with 0 and not with "below 1" as the others do, since a negative value is a lock
    // mark that must stay.
    for (int64_t& seq : one.goodsSeq)
      if (seq == 0) seq = goods.first(presets_);
  }
  return lendsCards() ? hasCharacterAndDice(one) : isLoadoutComplete(one);
}

// Stops at the first stage that can't be filled; the stages before it, and what this one got, stay
// filled. A loadout that was not stored before, or was reset, gets its stage number only here, and
// save sends that number as it stands.
Refusal PresetBook::fillUpAll() {
  for (size_t tab = 0; tab < size(); ++tab) {
    if (!fillUp(tab)) return Refusal::toast("preset_not_enough_items");
    presets_[tab].stage = stageOf(tab);
  }
  return {};
}

net::Sent PresetBook::save() const {
  // The three requests differ in type and in the name of their array, hence the pointer to member.
  // At most places.size() loadouts are copied; spare places keep the request's initial values.
  const auto send = [this](auto request, auto presets) {
    auto& places = request.*presets;
    std::ranges::copy(presets_ | std::views::take(places.size()), places.begin());
    return net::send(request);
  };
  if (content_ == Ban::LeagueTournament)
    return send(P_CG_USER_LEAGUE_TOURNAMENT_EQUIP(), &P_CG_USER_LEAGUE_TOURNAMENT_EQUIP::equipInfo);
  if (content_ == Ban::FinalTournament)
    return send(P_CG_USER_FINAL_TOURNAMENT_EQUIP(), &P_CG_USER_FINAL_TOURNAMENT_EQUIP::_equipInfo);
  return send(P_CG_USER_TOURNAMENT_EQUIP(), &P_CG_USER_TOURNAMENT_EQUIP::equipInfo);
}
