#include "data/tables/collection_tables.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"

using data::allWhere;
using data::by;
using data::firstWhere;

namespace {

// Goods that last only for a time must not be parts of a set.
void checkParts(const auto& rows) {
  for (const auto& row : rows)
    for (const MAKE_ITEM_PARTS_INFO& part : row.partsInfo)
      if (part.itemType == Define::ITEM_TYPE::ITEM_TYPE_GOODS &&
          tables()._itemGoodsTimeLimitMap.contains(part.itemInfoID))
        engine::logError("MAKE_ITEM_PARTS_INFO Decoding goods id error : " + std::to_string(part.itemInfoID));
}

// A collection takes one card of each kind.
void checkCards(const std::vector<SKILLCARD_EDITION_INFO>& editions) {
  constexpr std::string_view warning =
      "=====================\n"
      "[DataManager::LoadCollectSkillCardEditionInfo] PartsInfo ItemValue is great > 1 \n"
      "========================";
  for (const SKILLCARD_EDITION_INFO& edition : editions)
    for (const SKILLCARD_EDITION_ITEM_INFO& card : edition.itemInfo)
      if (card.value > 1) engine::logWarning(warning);
}

}  // namespace

CollectionTables::CollectionTables()
    : _completeItemNoLimitInfoList(by<&COMPLETE_ITEM_INFO::index>),
      _completeItemLimitInfoList(by<&COMPLETE_ITEM_LIMIT_INFO::index>),
      _completeItemLimitSkillCardInfoList(by<&COMPLETE_ITEM_LIMIT_SKILL_INFO::index>),
      _collectItemInfoList(by<&COLLECT_ITEM_INFO::index>),
      _skillCardEdition(by<&SKILLCARD_EDITION_INFO::index>),
      _item_craft_map(by<&ITEM_CRAFT::itemInfoID>),
      researchNotes_("note_{0}") {
  _completeItemNoLimitInfoList.logRepeats("error LoadCompleteNoLimitInfo: key: {0}");
  _completeItemLimitInfoList.logRepeats("error LoadCompleteLimitInfo: key: {0}");
  _completeItemLimitSkillCardInfoList.logRepeats("error LoadCompleteItemLimitSkillCardInfo: key: {0}");
  _collectItemInfoList.logRepeats("error LoadCollectItemInfo: key: {0}");
  _skillCardEdition.logRepeats("error LoadCollectSkillCardEditionInfo: key: {0}");
  _item_craft_map.logRepeats("LoadItemCraftInfo key duplicated: iteminfoID:{0}");

  _completeItemNoLimitInfoList.afterReading(checkParts<std::vector<COMPLETE_ITEM_INFO>>);
  _completeItemLimitInfoList.afterReading(checkParts<std::vector<COMPLETE_ITEM_LIMIT_INFO>>);
  _completeItemLimitSkillCardInfoList.afterReading(checkParts<std::vector<COMPLETE_ITEM_LIMIT_SKILL_INFO>>);
  _skillCardEdition.afterReading(checkCards);
  _makeItemDetailInfoMap.logMissing("makeItem_Detail_{0} does not exist");
  _makeItemDetailInfoMap.afterReading([](std::vector<MAKE_ITEM_DETAIL_INFO>& details) {
    std::ranges::stable_sort(details, {}, &MAKE_ITEM_DETAIL_INFO::index);
    checkParts(details);
  });
}

CollectionTables::~CollectionTables() = default;

const ITEM_CRAFT* CollectionTables::GetItemCraftInfo(int32_t itemInfoID) const {
  return _item_craft_map.find(itemInfoID);
}

std::span<const MAKE_ITEM_DETAIL_INFO> CollectionTables::GetMakeItemDetailInfo(int32_t detailIndex) const {
  const auto names = [&](const MAKE_ITEM_INFO& item) { return item.detailIndex == detailIndex; };
  if (!firstWhere(_makeItemInfoNoLimitList, names) && !firstWhere(_makeItemInfoLimitList, names)) return {};
  return _makeItemDetailInfoMap.find(detailIndex);
}

int32_t CollectionTables::GetSkillCardEditionGroup(int32_t rewardEdition) const {
  const auto* row = firstWhere(_skillCardEdition, [&](const SKILLCARD_EDITION_INFO& row) {
    return row.rewadEdition == rewardEdition && row.editionGroup > 0;
  });
  return row ? row->editionGroup : 0;
}

std::vector<const BookItemOpenSetting*> CollectionTables::GetBookItemCloseList(int32_t itemType) const {
  const int64_t now = ::now();
  return allWhere(_listBookItemOpenSetting, [&](const BookItemOpenSetting& row) {
    return row.itemType == itemType && now < row.openTime;
  });
}

bool CollectionTables::IsOpenItem(int32_t itemType, int32_t itemId) const {
  const auto* setting = firstWhere(_listBookItemOpenSetting, [&](const BookItemOpenSetting& row) {
    return row.itemType == itemType && row.itemId == itemId;
  });
  return setting && setting->openTime <= now();
}

std::span<const RESEARCH_NOTE> CollectionTables::GetResearchNoteList(int32_t noteType) const {
  static const std::array<std::string, 5> kinds{"char", "dice", "goods", "skill", "guild"};
  if (noteType < 0 || noteType >= std::ssize(kinds)) return {};
  return researchNotes_.find(kinds[noteType]);
}

std::vector<const RESEARCH_NOTE*> CollectionTables::GetResearchNoteList(int32_t noteType,
                                                                        int32_t chapterId) const {
  return allWhere(GetResearchNoteList(noteType),
                  [&](const RESEARCH_NOTE& note) { return note.m_chapter_id == chapterId; });
}

std::vector<const RESEARCH_NOTE*> CollectionTables::GetResearchNoteListChapterIdx(int32_t noteType,
                                                                                  int32_t chapterIdx) const {
  return allWhere(GetResearchNoteList(noteType),
                  [&](const RESEARCH_NOTE& note) { return note.m_idx == chapterIdx; });
}

const RESEARCH_NOTE* CollectionTables::GetResearchNoteListByChapterId(int32_t chapterId,
                                                                      int32_t chapterIdx) const {
  return firstWhere(GetResearchNoteList(noteTypeOf(chapterId)), [&](const RESEARCH_NOTE& note) {
    return note.m_chapter_id == chapterId && note.m_idx == chapterIdx;
  });
}

const RESEARCH_NOTE* CollectionTables::GetResearchNote(int32_t noteType, int32_t chapterId) const {
  return firstWhere(GetResearchNoteList(noteType),
                    [&](const RESEARCH_NOTE& note) { return note.m_chapter_id == chapterId; });
}
