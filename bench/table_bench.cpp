// 24 MB of tables, the same amount for each that the store holds.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "data/records/row_registry.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"

namespace {

namespace fs = std::filesystem;

// Shared out evenly: with 240 files each would get 100,000 bytes.
constexpr size_t totalSize = 24'000'000;

// A value that the field takes. A text may be a number, a list or a date: "-1" reads as each of these.
std::string valueOf(const data::Field& field, int number, bool isKey, std::string_view longText) {
  using Kind = data::Field::Kind;
  // Lower case, so that the searches below find "StartTime" as well as "start_time".
  const std::string name = data::lowerCase(field.name);
  const auto has = [&name](std::string_view part) { return name.find(part) != name.npos; };
  const bool isDate = has("time") || has("date") || has("start");
  const bool isText = field.kind == Kind::text;
  // For row 12 a number of four bytes becomes "12". Fields of one or two bytes are left to the
  // constants below, as a running number could outgrow them. A text gets the number only as a key
  // that is not a date.
  if (field.size > 2 && field.kind != Kind::boolean && (!isText || (isKey && !isDate)))
    return std::to_string(number);
  if (name.ends_with("editions")) return "1;1";
  if (!isText) return "1";
  return field.size >= 128 ? std::string(longText) : "-1";
}

// Rows with numbers of their own, also among the files of one table.
std::vector<uint8_t> rowsWith(std::string_view longText, const data::TableRowType& type, size_t size) {
  // Lives as long as the program: if one file of a type ends with row 500, the next begins with
  // 501. The keys are views, so the names of the types must stay in place.
  static std::map<std::string_view, int> numbers;
  int& number = numbers[type.name];
  std::vector<uint8_t> file;
  // One row serves for the whole file; its fields are set anew before each write.
  const auto row = type.create();
  // Checked between rows, so the file ends with a whole row and may be a little longer than size.
  while (file.size() < size) {
    ++number;
    // The first field that the type lists counts as the key.
    bool isKey = true;
    type.fields(row.get(), [&](const data::Field& field) {
      field.set(valueOf(field, number, isKey, longText));
      isKey = false;
    });
    const auto bytes = type.write(row.get());
    file.insert(file.end(), bytes.begin(), bytes.end());
  }
  return file;
}

// Tries the plain value first. If a field refuses it with invalid_argument, the rows are made
// again from the start; the numbers used by the failed try are skipped, which does no harm as they
// only have to differ.
std::vector<uint8_t> rowsOf(const data::TableRowType& type, size_t size) {
  try {
    return rowsWith("-1", type, size);
  } catch (const std::invalid_argument&) {  // its long texts have to be lists
    return rowsWith("1;1;1;1;1;1;1;1;1;1", type, size);
  }
}

struct Files {
  // The process number keeps programs that run side by side out of each other's files.
  fs::path folder = fs::temp_directory_path() / ("tables." + std::to_string(::getpid()));
  std::vector<std::string> paths;

  Files() {
    tables();
    // A name that several tables list is kept once, so its file is written once and counted once
    // in the division.
    std::map<std::string, const data::TableRowType*> names;
    for (const data::TableBase* table : data::TableBase::all())
      for (const std::string& name : table->files())
        if (const auto* type = data::tableRowTypeOf(name); type && name.find('{') == name.npos)
          names.emplace(name, type);
    names.erase("guild_skin_buff");  // its rows would name skins that there are not, and be logged
    for (const auto& [name, type] : names) {
      const fs::path path = folder / "Data" / (name + ".bytes");
      fs::create_directories(path.parent_path());
      const auto bytes = rowsOf(*type, totalSize / names.size());
      std::ofstream(path, std::ios::binary)
          .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
      paths.push_back(path);
    }
    // Comes last, when all files are complete: each stream above is closed at the end of its
    // statement.
    engine::assets::setFolder(folder);
  }
  ~Files() { fs::remove_all(folder); }
};

// The first call writes the files, later ones return the same object. Benchmarks that ignore the
// result call it for that effect, and the folder goes when the program ends.
const Files& files() {
  static const Files files;
  return files;
}

void readTheSameFiles(benchmark::State& state) {
  const Files& all = files();
  for (auto _ : state)
    for (const std::string& path : all.paths) {
      // Opened at its end, so tellg gives the size; hence the seek back before reading.
      std::ifstream file(path, std::ios::binary | std::ios::ate);
      std::vector<char> bytes(file.tellg());
      file.seekg(0);
      file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
      benchmark::DoNotOptimize(bytes.data());
    }
  state.counters["files"] = static_cast<double>(all.paths.size());
}
BENCHMARK(readTheSameFiles)->Unit(benchmark::kMillisecond);

void openTheStoreAndLookUpOneRow(benchmark::State& state) {
  files();
  for (auto _ : state) {
    state.PauseTiming();
    // Empties the store outside the measured time, so that each pass begins without loaded tables.
    DataManager::Clear();
    state.ResumeTiming();
    DataManager::get().LoadData();
    benchmark::DoNotOptimize(tables()._itemGoodsMap.find(7));
  }
}
BENCHMARK(openTheStoreAndLookUpOneRow)->Unit(benchmark::kMillisecond);

void readAllTables(benchmark::State& state) {
  files();
  for (auto _ : state) {
    state.PauseTiming();
    DataManager::Clear();
    state.ResumeTiming();
    DataManager::get().LoadData();
    // The difference to the benchmark above: every table is loaded, not just one row looked up.
    for (const data::TableBase* table : data::TableBase::all()) table->load();
  }
}
BENCHMARK(readAllTables)->Unit(benchmark::kMillisecond);

void lookUpARow(benchmark::State& state) {
  files();
  const auto& goods = tables()._itemGoodsMap;
  int32_t id = 0;
  const auto count = static_cast<int32_t>(goods.size());
  // Asks for 1, 2, up to count - 1, then 0. As count is the divisor, there must be at least one
  // row.
  for (auto _ : state) benchmark::DoNotOptimize(goods.find(++id % count));
  state.counters["rows"] = count;
}
BENCHMARK(lookUpARow);

}  // namespace
