// "content/tables/<name>.csv" become "Data/<name>.bytes". The first line names the columns as the row type
// names its fields ("tolls[2]"); what has no column keeps its default. Lines that begin with # are notes.
#include "content/csv.h"
#include "content/output.h"
#include "data/records/row_registry.h"

namespace content {

namespace {

std::string rows(const data::TableRowType& type, const std::string& text, const std::string& name) {
  const auto lines = parseCsv(text, name);
  if (lines.empty()) return {};
  const std::vector<std::string>& columns = lines.front().cells;
  std::string bytes;
  for (size_t i = 1; i < lines.size(); ++i) {
    const auto& [line, cells] = lines[i];
    const std::string where = name + ':' + std::to_string(line) + ": ";
    if (cells.size() != columns.size())
      throw Problem(where + std::to_string(cells.size()) + " cells for " + std::to_string(columns.size()) +
                    " columns");
    std::map<std::string_view, std::string_view> values;
    for (size_t column = 0; column < columns.size(); ++column) values[columns[column]] = cells[column];
    const std::shared_ptr<void> row = type.create();
    type.fields(row.get(), [&](const data::Field& field) {
      const auto value = values.extract(field.name);
      if (value.empty() || value.mapped().empty()) return;
      try {
        field.set(value.mapped());
      } catch (const std::exception& error) {
        throw Problem(where + error.what());
      }
    });
    if (!values.empty())
      throw Problem(where + std::string(type.name) + " has no field \"" + std::string(values.begin()->first) +
                    '"');
    const std::vector<uint8_t> own = type.write(row.get());
    bytes.append(own.begin(), own.end());
  }
  return bytes;
}

}  // namespace

void makeTables(Output& output) {
  const std::string layouts = std::to_string(output.sumOfCode("src/data/records"));
  for (const fs::path& file : output.sources("tables", ".csv")) {
    const std::string name =
        file.lexically_relative(output.source / "tables").replace_extension().generic_string();
    const std::string made = "Data/" + name + ".bytes", text = readText(file);
    output.make({made}, text + layouts, [&] {
      const data::TableRowType* type = data::tableRowTypeOf(name);
      if (type == nullptr) throw Problem(output.shortName(file) + ":1: no row type belongs to this table");
      output.write(made, rows(*type, text, output.shortName(file)));
    });
  }
  // What the client reads as JSON stays as it is written.
  for (const fs::path& file : output.sources("tables", ".json"))
    output.makeAsWritten("Data/" + file.stem().string() + ".bytes", readText(file));
}

}  // namespace content
