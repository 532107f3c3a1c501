/*
 * Sends capsule, note and play lists as the server would and checks how the holdings merge them:
 * for a repeated key the later record counts, and a note already held is updated without being
 * announced again.
 */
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
  capsules.listCapsules = {{1, 19999, 10}, {1, 5, 2}, {1, 19999, 7}};
  P_GC_USER_RESEARCH_NOTE notes;
  notes.listNotes = {{1, 1, 19999, 1, 10}, {1, 1, 19999, 2, 10}, {1, 1, 19999, 1, 30}};
  P_GC_USER_RESEARCH_LOCKED plays;
  plays.listNotesLockInfo = {{1, 1, 19999, 0, 3}, {1, 1, 19999, 1, 9}};
  player().send(capsules);
  player().send(notes);
  player().send(plays);
  pass(0.5);

  EXPECT_EQ(researchHoldings().GetResearchCapsuleCount(19999), 7);
  // Three notes come, but index 1 comes twice, so only two are new.
  EXPECT_EQ(added, 2);
  EXPECT_EQ(researchHoldings().GetUserResearchNote(19999, 1)->m_gauge, 30);
  EXPECT_EQ(researchHoldings().GetUserResearchNotePlayCount(1, 19999), 3);
}

}  // namespace
