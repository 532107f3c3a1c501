#include "tuning/research/chapters.h"

#include <gmock/gmock.h>

#include "tuning/research/chapter_groups.h"

namespace {

enum class State { open, locked, complete };

research::ChapterPtr chapter(int32_t id, State state = State::open) {
  auto made = std::make_shared<research::ResearchChapter>();
  made->_chapterId = id;
  made->_isLock = state == State::locked;
  made->_isComplete = state == State::complete;
  return made;
}

std::vector<int32_t> idsOf(const research::Chapters& chapters) {
  std::vector<int32_t> ids;
  for (const research::ChapterPtr& one : chapters) ids.push_back(one->_chapterId);
  return ids;
}

TEST(ResearchChapters, AreListedByWhatThereIsToDo) {
  research::Chapters list{chapter(10001), chapter(10002, State::locked), chapter(10004, State::complete),
                          chapter(10005), chapter(10006, State::locked)};
  research::SortChapterList(list);
  EXPECT_THAT(idsOf(list), testing::ElementsAre(10006, 10001, 10005, 10002, 10004));
  EXPECT_TRUE(list[0]->_isNew);

  research::Chapters group{chapter(20003), chapter(20005, State::locked), chapter(20007, State::complete),
                           chapter(20001)};
  research::SortingChapters(group);
  EXPECT_THAT(idsOf(group), testing::ElementsAre(20003, 20001, 20005, 20007));
}

}  // namespace
