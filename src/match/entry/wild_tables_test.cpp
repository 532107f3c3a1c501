// PAVLEK_WILD=20 visits all screens with so many sets of tables, in place of two.
#include <gtest/gtest.h>

#include "core/bundles.h"
#include "data/records/row_registry.h"
#include "data/tables/table.h"
#include "engine/processor_time.h"
#include "match/entry/test_wild.h"
#include "testing/log_watch.h"

namespace {

// Rows keep what they are found by, so that all that the player owns is still there.
bool isKey(std::string_view field) {
  // Lower case lets "ID", "Id" and "Index" count alike.
  const std::string name = engine::lowerCase(field);
  return name.ends_with("id") || name.ends_with("index");
}

// Reads each row by its type, overwrites some integers and writes the row back. The caller has to
// make sure that rowSize is not 0, or the loop would not advance, and that the file holds whole
// rows.
std::vector<uint8_t> withWildNumbers(const data::TableRowType& type, std::span<const uint8_t> file,
                                     servers::Chance& chance) {
  // One rate holds for the whole table: some are nearly intact, others lose almost a third of
  // their numbers.
  const int percent = chance.among(std::array{1, 5, 30});
  std::vector<uint8_t> spoiled;
  for (size_t at = 0; at < file.size(); at += type.table.rowSize) {
    const std::shared_ptr<void> row = type.create();
    type.read(row.get(), file, at);
    bool isFirst = true;
    type.fields(row.get(), [&](const data::Field& field) {
      const bool isNumber = field.kind == data::Field::Kind::integer && field.size >= sizeof(int32_t);
      // The exchange has to stand first: it clears the flag at the first field whatever the other
      // conditions say, so exactly that field is spared for its place.
      if (std::exchange(isFirst, false) || !isNumber || isKey(field.name)) return;
      if (chance.between(1, 100) <= percent)
        field.set(chance.among(std::array{"0", "-1", "1", "999", "100000000", "2147483647", "-2147483648"}));
    });
    const std::vector<uint8_t> own = type.write(row.get());
    spoiled.insert(spoiled.end(), own.begin(), own.end());
  }
  return spoiled;
}

struct WildTables : testing::Test {
  // Without this, later tests in the same process would go on with spoiled tables.
  ~WildTables() override { use({}); }
  static void use(data::TableSource source) {
    data::setTableSource(std::move(source));
    for (data::TableBase* table : data::TableBase::all()) table->reload();
  }
};

// A content server may send any numbers, and many of them are the end of a loop.
TEST_F(WildTables, HoldNoScreenUp) {
  allowError("");
  const char* const asked = std::getenv("PAVLEK_WILD");
  for (uint64_t round = 0; round < (asked ? std::stoull(asked) : 2); ++round) {
    use({});
    WildClient client(false);
    // The client has logged in and reached the lobby with plain tables before the numbers turn
    // wild. The source stays set after the round's variables are gone, hence the copy of round.
    use([round](std::string_view name) -> std::optional<std::vector<uint8_t>> {
      const auto file = util::readDataFile("Data/" + std::string(name));
      const data::TableRowType* type = data::tableRowTypeOf(name);
      if (!file || !type || type->table.rowSize == 0 || file->size() % type->table.rowSize != 0) return file;
      // Seeding by round and name gives a table the same numbers however often it is read in a
      // round, while other tables get their own.
      servers::Chance chance(round + std::hash<std::string_view>()(name));
      return withWildNumbers(*type, *file, chance);
    });
    for (int32_t scene = SCENE::SCENE_LOBBY; scene < SCENE::SCENE_NUM; ++scene) {
      if (scene == SCENE::SCENE_GAME || !engine::ComponentType::find(SceneFlow::GetSceneMessageName(scene)))
        continue;
      const double start = engine::processorTime();
      client.global.ChangeScene(scene, false, true, true);
      client.pass(2);
      // Counts computing, not waiting, so a slow web request does not fail a scene. EXPECT lets
      // the remaining scenes run after a slow one.
      EXPECT_LT(engine::processorTime() - start, 20) << "scene " << scene << ", round " << round;
    }
  }
}

}  // namespace
