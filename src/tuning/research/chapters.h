// The chapters of research as the screens list them: a head with the chapter's own reward, and seven notes
// that capsules fill.
#pragma once

#include <map>
#include <memory>
#include <optional>

#include "data/records/research_records.h"
#include "data/records/rows_collection.h"

class ITEM_alltype_icon;

namespace research {

constexpr int32_t kindsWithTab = 5;

bool isGuildChapter(int32_t chapterId);
bool hasAbility(const RESEARCH_NOTE& note);
std::string abilityText(const RESEARCH_NOTE& note);
void showStrengthened(ITEM_alltype_icon& icon, const RESEARCH_NOTE& note);  // the first item that gains by it
std::string nameOf(int32_t chapterId);  // a chapter is named after the item that opens it

struct ResearchContent {
  int32_t _index = -1;
  const RESEARCH_NOTE* _info = nullptr;
  std::optional<USER_RESEARCH_NOTE_INFO> _userInfo = {};  // none before the player has begun it

  int32_t gauge() const { return _userInfo ? _userInfo->m_gauge : 0; }
  bool isFull() const { return _userInfo && gauge() >= _info->m_max_gauge; }
  bool isClaimed() const { return _userInfo && _userInfo->m_got_reward; }
};

struct ResearchChapter {
  bool _isNew = false, _isLock = true, _isComplete = false, _isExistReward = false;
  int32_t _chapterId = -1;
  // The chapter's head, or the single note that is shown in a list of chapters.
  const RESEARCH_NOTE* _info = nullptr;
  std::vector<ResearchContent> _listChapterContent;  // begins with the head

  int32_t aboutItem() const;  // the id of the item that the chapter is about; -1 for none
  const ResearchContent* head() const;
  const ResearchContent* content(int32_t index) const;
  int32_t full() const;     // notes, without the head
  int32_t claimed() const;  // how many of the full notes were claimed
  void refresh();           // from what the player has now
};
using ChapterPtr = std::shared_ptr<ResearchChapter>;
using Chapters = std::vector<ChapterPtr>;

// The chapters of each kind, 0 to 4. A kind without an open chapter has no entry.
using ResearchNotes = std::map<int32_t, Chapters>;
ResearchNotes openChapters();
// All notes of open chapters that give an ability, each as a chapter of its own. A guild's notes are left
// out.
ResearchNotes notesWithAbility();
ChapterPtr chapterOf(const Chapters& chapters, int32_t chapterId);

// The newest first and marked, then those to work on, the locked ones, and what is done.
void SortChapterList(Chapters& chapters);

// A guild's chapter pays guild points; the screens write them like money.
inline constexpr const char* guildPointPicture = "Sprite/icon_group/icon_guild/common_guild_point";
std::string guildRewardText(const REWARD_ITEM_INFO& reward);

}  // namespace research
