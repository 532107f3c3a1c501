/*
 * Writes item statistics as comma-separated rows, types in ascending order, and reports failures
 * while writing on the console instead of throwing them.
 */
#include "devtools/item_csv.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "data/records/define.h"

namespace devtools {

void SaveUserDataToCsv(ItemKind itemType, const ItemStatistics& dicData, const std::string& folder) {
  const std::string name = constantName(Define::ITEM_TYPE::Type{int32_t{itemType}});
  const auto path = std::filesystem::path(folder) / (name + ".csv");
  try {
    std::filesystem::create_directories(folder);
    std::ofstream file;
    // Without this mask a failed open or write would only set a flag, and the success message
    // would still follow.
    file.exceptions(std::ios::failbit | std::ios::badbit);
    file.open(path, std::ios::trunc);
    file << "Type,EnhanceLevel,ItemGrade,ItemId\n";
    for (const auto& [type, items] : dicData)
      for (const auto& [level, grade, id] : items)
        file << type << ',' << level << ',' << grade << ',' << id << '\n';
    // Closing here flushes what is still buffered, so a late write error is caught too.
    file.close();
    std::printf("CSV 데이터가 성공적으로 파일에 저장되었습니다: %s\n", path.c_str());
  } catch (const std::exception& error) {
    std::printf("파일 저장 중 오류가 발생했습니다: %s\n", error.what());
  }
}

}  // namespace devtools
