#include "society/match_log/recorded_items.h"

#include "core/time_manager.h"
#include "data/records/research_records.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"

namespace {

std::vector<const RESEARCH_NOTE*> notesOf(const GameRecordHistory& game, int64_t playerId) {
  const PlayerRecord* const player = playerOf(game, playerId);
  if (!player) return {};
  USER_NOTE_INFO notes;
  for (const ResearchNoteInfo& note : player->notes)
    notes.listChapterData.push_back({note.chapterId, note.idx});
  notes.GenerateAbilityList(
      [](int32_t chapterId, int32_t idx) { return tables().GetResearchNoteListByChapterId(chapterId, idx); });
  return notes.listAbilityResearchNotes;
}

std::string describe(GoodsDesc goods, int64_t hologramTime) {
  goods.checkHologramTime = hologramTime < 1 ? now() : hologramTime;
  return strings().GetGoodsDesc(goods);
}

}  // namespace

std::string RecordItemGoods::_desc() const { return describe(Goods::description(), time_); }
std::string RecordItemGoods::_desc_noTranscend() const {
  GoodsDesc plain = Goods::description();
  plain.transcendAbilityID = 0;
  return describe(plain, time_);
}

const PlayerRecord* playerOf(const GameRecordHistory& game, int64_t playerId) {
  const auto found = std::ranges::find(game.players, playerId, &PlayerRecord::playerId);
  return found == game.players.end() ? nullptr : &*found;
}

std::shared_ptr<SkillCard> recordedCard(const GameRecordHistory& game, const UserItemRecord& use) {
  const SkillCardRecord& played = *use.skillCard;
  USER_ITEM_SKILL record;
  record.iteminfo_skill_ID = played.skillId;
  record.enchantAbilityID = played.enchantId;
  record.transcendAbilityID1 = played.transcendAbilityId;
  for (const auto& step : tables()._skillCardTranscendRequireExpInfoList)
    if (step.level == played.transcendLevel) record.transcendExp = step.exp;
  record.limittime = played.termTimeLimit;
  record.imprintID = played.imprintId;
  record.imprintLevel = played.imprintLevel;
  if (!tables()._itemSkillCardMap.find(played.skillId)) return nullptr;
  const auto card = SkillCard::Create<RecordItemSkillCard>(record, use.triggerPlayerId);
  if (!card) return nullptr;
  card->setHologramTime(game.room.roomStartTime);
  if (auto notes = notesOf(game, use.triggerPlayerId); !notes.empty()) card->_listAbility = std::move(notes);
  const SkillCard::MasteryData mastery(
      {played.mastery.masteryActiveRate, played.mastery.masteryBuffActiveRate},
      played.mastery.masteryAbilityId);
  card->Mastery.Update(&mastery);
  return card;
}

std::shared_ptr<Goods> recordedGoods(const GameRecordHistory& game, const UserItemRecord& use) {
  const GoodsRecord& played = *use.goods;
  USER_ITEM_GOODS record;
  record.iteminfo_ID = played.goodsId;
  record.exp = played.exp;
  record.transcend_grade = played.transcendGrade;
  record.transcend_ability = played.transcendAbilityId;
  record.imprintID = played.imprintId;
  record.imprintLevel = played.imprintLevel;
  record.trialtime = played.trialTime;
  const auto goods = Goods::Create<RecordItemGoods>(record);
  if (!goods) return nullptr;
  goods->setHologramTime(game.room.roomStartTime);
  for (const RESEARCH_NOTE* note : notesOf(game, use.triggerPlayerId))
    goods->_listResearchNote.push_back(note);
  return goods;
}
