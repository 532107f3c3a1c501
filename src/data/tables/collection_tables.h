// Collections, crafting, the item books and research notes.
#pragma once

#include "data/tables/table.h"

struct BookItemOpenSetting;
struct COLLECT_ITEM_INFO;
struct COMPLETE_ITEM_INFO;
struct COMPLETE_ITEM_LIMIT_INFO;
struct COMPLETE_ITEM_LIMIT_SKILL_INFO;
struct CharacterBookInfo;
struct GoodsBookInfo;
struct ITEM_CRAFT;
struct MAKE_ITEM_DETAIL_INFO;
struct MAKE_ITEM_INFO;
struct MAKE_ITEM_LIMIT_INFO;
struct RESEARCH_NOTE;
struct SKILLCARD_EDITION_INFO;
struct SkillCardBookInfo;

class CollectionTables {
 public:
  const ITEM_CRAFT* GetItemCraftInfo(int32_t itemInfoID) const;
  // The recipes of a MAKE_ITEM_INFO, by their index.
  std::span<const MAKE_ITEM_DETAIL_INFO> GetMakeItemDetailInfo(int32_t detailIndex) const;
  int32_t GetSkillCardEditionGroup(int32_t rewardEdition) const;  // 0 for none

  // Items that are not open yet. One without a setting is neither closed nor open.
  std::vector<const BookItemOpenSetting*> GetBookItemCloseList(int32_t itemType) const;
  bool IsOpenItem(int32_t itemType, int32_t itemId) const;

  // `noteType` is a Define::NOTE_TYPE. A chapter's number tells its type: 20003 is one of type 2.
  std::span<const RESEARCH_NOTE> GetResearchNoteList(int32_t noteType) const;
  std::vector<const RESEARCH_NOTE*> GetResearchNoteList(int32_t noteType, int32_t chapterId) const;
  std::vector<const RESEARCH_NOTE*> GetResearchNoteListChapterIdx(int32_t noteType, int32_t chapterIdx) const;
  const RESEARCH_NOTE* GetResearchNoteListByChapterId(int32_t chapterId, int32_t chapterIdx) const;
  const RESEARCH_NOTE* GetResearchNote(int32_t noteType, int32_t chapterId) const;

  // By their index, the crafts by their item.
  data::TableMap<COMPLETE_ITEM_INFO, std::string_view> _completeItemNoLimitInfoList;
  data::TableMap<COMPLETE_ITEM_LIMIT_INFO, std::string_view> _completeItemLimitInfoList;
  data::TableMap<COMPLETE_ITEM_LIMIT_SKILL_INFO, std::string_view> _completeItemLimitSkillCardInfoList;
  data::TableMap<COLLECT_ITEM_INFO> _collectItemInfoList;
  data::TableMap<SKILLCARD_EDITION_INFO, std::string_view> _skillCardEdition;
  data::TableMap<ITEM_CRAFT> _item_craft_map;
  data::TableList<MAKE_ITEM_INFO> _makeItemInfoNoLimitList;
  data::TableList<MAKE_ITEM_LIMIT_INFO> _makeItemInfoLimitList;
  data::TableFamily<MAKE_ITEM_DETAIL_INFO> _makeItemDetailInfoMap;  // by detailIndex
  data::TableList<CharacterBookInfo> _characterBookInfoList;
  data::TableList<SkillCardBookInfo> _skillCardBookInfoList;
  data::TableList<GoodsBookInfo> _goodsBookInfoList;
  data::TableList<BookItemOpenSetting> _listBookItemOpenSetting;

 protected:
  CollectionTables();
  ~CollectionTables();

 private:
  data::TableFamily<RESEARCH_NOTE, std::string> researchNotes_;
};
