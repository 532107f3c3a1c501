#include "devtools/table_rows.h"

#include <cstdio>

#include "core/build_setting.h"
#include "core/bundles.h"
#include "data/records/row_registry.h"
#include "data/tables/table.h"
#include "engine/switches.h"

namespace devtools {

std::string tableRows(std::string_view file) {
  const data::TableRowType* type = data::tableRowTypeOf(file);
  const auto bytes = data::hasTableFile(file) ? data::tableFile(file) : std::nullopt;
  if (type == nullptr || !bytes) throw std::invalid_argument("there is no table " + std::string(file));
  std::string text;
  int number = 0;
  for (size_t at = 0; at < bytes->size();) {
    const auto row = type->create();
    text += "# " + std::string(type->name) + " " + std::to_string(++number) + "\n";
    try {
      at = type->read(row.get(), *bytes, at);
    } catch (const std::exception& error) {
      text += error.what() + std::string("\n");
      if (type->table.rowSize == 0) return text;  // nobody knows where the next row begins
      at += type->table.rowSize;
      continue;
    }
    type->fields(row.get(), [&](const data::Field& field) {
      text += std::string(field.name) + ": " + field.text() + "\n";
    });
  }
  return text;
}

std::optional<int> printTable(engine::AppOptions& options) {
  const auto table = engine::takeValue(options.rest, "--table", "the name of a table");
  if (!table) return {};
  // The table that the last update brought counts. Without one it is the table that the game was built with.
  BuildSetting::_useResources = false;
  bundles().hasDataArchive = true;
  const bool isDownloaded = data::hasTableFile(*table);
  bundles().hasDataArchive = isDownloaded;
  std::printf("# %s\n%s", isDownloaded ? "downloaded" : "built in", tableRows(*table).c_str());
  return 0;
}

}  // namespace devtools
