#include "data/tables/data_manager.h"

#include "data/records/rows_item.h"
#include "data/tables/load_watch.h"
#include "engine/log.h"

namespace {

std::unique_ptr<DataManager>& instance() {
  data::TableBase::all();  // made first, so it outlives the store at the program's end
  static std::unique_ptr<DataManager> instance;
  return instance;
}

}  // namespace

DataManager& DataManager::get() {
  if (!instance()) instance().reset(new DataManager);
  return *instance();
}

void DataManager::Clear() { instance().reset(); }

void DataManager::LoadData() {
  if (isLoad) {
    engine::log("Data already Loaded");
    return;
  }
  engine::log("Data Setting Start");
  tablesLoad(false);
  for (data::TableBase* table : data::TableBase::all()) table->reload();
  // Reading them now shows a broken table here and not in the middle of play.
  for (const data::TableBase* table : std::vector(data::TableBase::all())) table->load();
  LoadLocalTutorials();
  tablesLoad(true);
  isLoad = true;
  engine::log("***********data load complete");
}

int64_t setting(int32_t which) { return tables()._globalDataList[which].value; }
