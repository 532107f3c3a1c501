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

constexpr size_t totalSize = 24'000'000;

// Rows with numbers of their own, also among the files of one table. Texts read as a number, as a list and as
// no date alike; long ones may have to be lists of some length.
std::vector<uint8_t> rowsOf(const data::TableRowType& type, size_t size,
                            std::string_view longText = "-1") try {
  static std::map<std::string_view, int> numbers;
  int& number = numbers[type.name];
  std::vector<uint8_t> file;
  const auto row = type.create();
  while (file.size() < size) {
    ++number;
    bool isKey = true;
    type.fields(row.get(), [&](const data::Field& field) {
      using Kind = data::Field::Kind;
      const std::string name = data::lowerCase(field.name);
      const bool isDate =
          name.find("time") != name.npos || name.find("date") != name.npos || name.find("start") != name.npos;
      const bool isNumber =
          (field.kind != Kind::text || (isKey && !isDate)) && field.kind != Kind::boolean && field.size > 2;
      field.set(isNumber                     ? std::to_string(number)
                : name.ends_with("editions") ? "1;1"
                : field.kind != Kind::text   ? "1"
                : field.size >= 128          ? longText
                                             : "-1");
      isKey = false;
    });
    const auto bytes = type.write(row.get());
    file.insert(file.end(), bytes.begin(), bytes.end());
  }
  return file;
} catch (const std::invalid_argument&) {
  constexpr std::string_view tenNumbers = "1;1;1;1;1;1;1;1;1;1";
  if (longText == tenNumbers) throw;
  return rowsOf(type, size, tenNumbers);
}

struct Files {
  fs::path folder = fs::temp_directory_path() / ("tables." + std::to_string(::getpid()));
  std::vector<std::string> paths;

  Files() {
    tables();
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
    engine::assets::setFolder(folder);
  }
  ~Files() { fs::remove_all(folder); }
};

const Files& files() {
  static const Files files;
  return files;
}

void readTheSameFiles(benchmark::State& state) {
  const Files& all = files();
  for (auto _ : state)
    for (const std::string& path : all.paths) {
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
    for (const data::TableBase* table : data::TableBase::all()) table->load();
  }
}
BENCHMARK(readAllTables)->Unit(benchmark::kMillisecond);

void lookUpARow(benchmark::State& state) {
  files();
  const auto& goods = tables()._itemGoodsMap;
  int32_t id = 0;
  const auto count = static_cast<int32_t>(goods.size());
  for (auto _ : state) benchmark::DoNotOptimize(goods.find(++id % count));
  state.counters["rows"] = count;
}
BENCHMARK(lookUpARow);

}  // namespace
