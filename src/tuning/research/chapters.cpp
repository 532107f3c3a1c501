#include "tuning/research/chapters.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/research_chapter.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/icons/item_parts.h"
#include "items/owned/research_holdings.h"
#include "text/string_manager.h"
#include "text/token_texts.h"

namespace research {
namespace {

ChapterPtr chapterFrom(int32_t kind, const RESEARCH_NOTE& head) {
  auto chapter = std::make_shared<ResearchChapter>();
  chapter->_chapterId = head.m_chapter_id;
  chapter->_info = &head;
  for (const RESEARCH_NOTE* row : tables().GetResearchNoteList(kind, head.m_chapter_id)) {
    if (chapter->content(row->m_idx))
      engine::logError("ResearchContent already exist idx: " + std::to_string(row->m_idx));
    else
      chapter->_listChapterContent.push_back({row->m_idx, row});
  }
  chapter->refresh();
  return chapter;
}

ChapterPtr entryOf(const RESEARCH_NOTE& note) {
  auto entry = std::make_shared<ResearchChapter>();
  entry->_isLock = false;
  entry->_chapterId = note.m_chapter_id;
  entry->_info = &note;
  return entry;
}

}  // namespace

bool isGuildChapter(int32_t chapterId) { return noteTypeOf(chapterId) == Define::NOTE_TYPE::GUILD; }

bool hasAbility(const RESEARCH_NOTE& note) { return note.m_abilityType > 0 || !note.m_script->empty(); }

std::string abilityText(const RESEARCH_NOTE& note) { return items::noteLines({&note}); }

void showStrengthened(ITEM_alltype_icon& icon, const RESEARCH_NOTE& note) {
  if (note.m_apply_ids->empty() || std::ranges::count(*note.m_apply_ids, -1) > 0)
    return engine::logError("apply id -1");
  icon.Initialize(ITEM_alltype_icon::Item{
      .itemType = note.m_apply_type, .itemInfoID = note.m_apply_ids[0], .grade = note.m_apply_min});
}

std::string nameOf(int32_t chapterId) {
  const RESEARCH_NOTE* head = util::GetResearchNoteIndexZero(chapterId);
  return head ? util::GetResearchNoteDesc(*head, 0) : "";
}

int32_t ResearchChapter::aboutItem() const {
  const RESEARCH_NOTE* about = _listChapterContent.size() > 1 ? _listChapterContent[1]._info : _info;
  return about && !about->m_apply_ids->empty() ? about->m_apply_ids[0] : -1;
}

const ResearchContent* ResearchChapter::content(int32_t index) const {
  const auto found = std::ranges::find(_listChapterContent, index, &ResearchContent::_index);
  return found == _listChapterContent.end() ? nullptr : &*found;
}
const ResearchContent* ResearchChapter::head() const { return content(0); }

int32_t ResearchChapter::full() const {
  return static_cast<int32_t>(std::ranges::count_if(
      _listChapterContent, [](const ResearchContent& one) { return one._index != 0 && one.isFull(); }));
}
int32_t ResearchChapter::claimed() const {
  return static_cast<int32_t>(std::ranges::count_if(_listChapterContent, [](const ResearchContent& one) {
    return one._index != 0 && one.isFull() && one.isClaimed();
  }));
}

void ResearchChapter::refresh() {
  const ResearchHoldings& held = researchHoldings();
  _isLock = held.GetUserResearchNoteList(_chapterId).empty();
  for (ResearchContent& one : _listChapterContent) {
    const USER_RESEARCH_NOTE_INFO* own = held.GetUserResearchNote(_chapterId, one._index);
    one._userInfo = own ? std::optional(*own) : std::nullopt;
  }
  const bool allClaimed = claimed() == notesOfChapter, isRewarded = head() && head()->isClaimed();
  _isExistReward = full() > claimed() || (allClaimed && !isRewarded);
  _isComplete = allClaimed && isRewarded;
}

ResearchNotes openChapters() {
  ResearchNotes notes;
  const int64_t now = ::now();
  for (int32_t kind = 0; kind < kindsWithTab; ++kind)
    for (const RESEARCH_NOTE* head : tables().GetResearchNoteListChapterIdx(kind, 0))
      if (*head->m_open_date <= now && !chapterOf(notes[kind], head->m_chapter_id))
        notes[kind].push_back(chapterFrom(kind, *head));
  std::erase_if(notes, [](const auto& entry) { return entry.second.empty(); });
  return notes;
}

ResearchNotes notesWithAbility() {
  ResearchNotes notes;
  for (const auto& [kind, chapters] : openChapters())
    for (const ChapterPtr& chapter : chapters)
      for (const ResearchContent& one : chapter->_listChapterContent)
        if (kind != Define::NOTE_TYPE::GUILD && hasAbility(*one._info))
          notes[kind].push_back(entryOf(*one._info));
  return notes;
}

ChapterPtr chapterOf(const Chapters& chapters, int32_t chapterId) {
  const auto found = std::ranges::find(chapters, chapterId, &ResearchChapter::_chapterId);
  return found == chapters.end() ? nullptr : *found;
}

void SortChapterList(Chapters& chapters) {
  if (chapters.empty()) return;
  const ChapterPtr newest = *std::ranges::max_element(chapters, {}, &ResearchChapter::_chapterId);
  newest->_isNew = true;
  std::ranges::sort(chapters, {}, [&](const ChapterPtr& one) {
    enum Place { first, open, locked, complete } place = open;
    if (one->_isComplete) place = complete;
    if (one->_isLock) place = locked;
    if (one == newest) place = first;
    return std::pair(place, one->_chapterId);
  });
}

std::string guildRewardText(const REWARD_ITEM_INFO& reward) {
  return strings().GetCountStringFromItemType(Define::ITEM_TYPE::ITEM_TYPE_VEY,
                                              reward.reward_iteminfo_value * Define::ONE_HUNDRED_MILLION);
}

}  // namespace research
