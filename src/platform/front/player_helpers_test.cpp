/*
 * Checks that GetMovieUrl and OpenWebMovie together open a page only for an item with a movie, and
 * only one at a time.
 */
#include "platform/front/player_helpers.h"

#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "platform/front/test_pages.h"
#include "testing/playing.h"

namespace {

using Front = Playing;
using testing::ElementsAre;

TEST_F(Front, AnItemsMovieIsOpenedOneAtATime) {
  using ITEM = Define::ITEM_TYPE;
  // Only character 1 gets a folder, so the requests for 2 and 999 must open nothing.
  for (const CharacterBookInfo& row : tables()._characterBookInfoList)
    edit(row).web_desc_param = row.iteminfo_id == 1 ? "https://example.org/m" : "";
  desktop::replace("CommonPlugin.ShowWebviewByUI", desktop::success());
  desktop::recordCalls();
  const auto show = [](int32_t id) { util::OpenWebMovie(util::GetMovieUrl(ITEM::ITEM_TYPE_CHARACTER, id)); };
  show(2);
  show(999);
  show(1);
  show(1);
  EXPECT_THAT(pagesOpened(), ElementsAre("https://example.org/m/en/char_1_en.mp4"));
  // Gives the first page time to report its closing, after which the same movie may open again.
  pass(0.2);
  show(1);
  EXPECT_EQ(pagesOpened().size(), 2u);
}

}  // namespace
