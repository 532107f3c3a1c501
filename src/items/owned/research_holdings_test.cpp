#include "items/owned/research_holdings.h"

#include "net/messages/research.h"
#include "testing/playing.h"

namespace {

using ResearchLists = Playing;

TEST_F(ResearchLists, AreMergedIntoWhatIsHeld) {
  int added = 0;
  const auto counting =
      researchHoldings().OnAddResearchNew.listen([&](const USER_RESEARCH_NOTE_INFO&) { ++added; });
  P_GC_USER_CAPSULE capsules;
  capsules.listCapsules = {{1, 4, 10}, {1, 5, 2}, {1, 4, 7}};
  P_GC_USER_RESEARCH_NOTE notes;
  notes.listNotes = {{1, 1, 4, 1, 10}, {1, 1, 4, 2, 10}, {1, 1, 4, 1, 30}};
  P_GC_USER_RESEARCH_LOCKED plays;
  plays.listNotesLockInfo = {{1, 1, 4, 0, 3}, {1, 1, 4, 1, 9}};
  player().send(capsules), player().send(notes), player().send(plays), pass(0.5);

  EXPECT_EQ(researchHoldings().GetResearchCapsuleCount(4), 7);
  EXPECT_EQ(added, 2);
  EXPECT_EQ(researchHoldings()._listResearchNote.at(0).m_gauge, 30);
  ASSERT_EQ(researchHoldings()._listResearchNotePlayCount.size(), 1u);
  EXPECT_EQ(researchHoldings()._listResearchNotePlayCount[0].m_play_count, 3);
}

}  // namespace
