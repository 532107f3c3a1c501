#include "app/war_restrictions.h"

#include "app/interleague_manager.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"

namespace {

constexpr int32_t war_user_restrict_record::* fields[] = {&war_user_restrict_record::restrict_1,
                                                          &war_user_restrict_record::restrict_2,
                                                          &war_user_restrict_record::restrict_3};

std::optional<int32_t> configured(int32_t key) {
  const auto& all = InterleagueManager::instance()._warRestrictInfos;
  const auto found = all.find(key);
  return found == all.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace

const WAR_RESTRICT_INFO* WarRestrictions::offered(int slot) {
  const auto type = configured(war_config_key::restrict_1 + slot);
  if (!type) return nullptr;
  const auto& rows = tables().WarRestrictInfos;
  const auto found = std::ranges::find(rows, *type, &WAR_RESTRICT_INFO::restrictType);
  if (found != rows.end()) return &*found;
  engine::logWarning("RestrictInfo not found for restrictType: " + std::to_string(*type));
  return nullptr;
}

int32_t WarRestrictions::at(int slot) const { return record_.*fields[slot]; }

int WarRestrictions::first() const {
  for (int slot = 0; slot < slots; ++slot)
    if (has(slot)) return slot;
  return -1;
}

int32_t WarRestrictions::points() const {
  int32_t sum = isHardcore() ? configured(war_config_key::restrict_point_hardcore).value_or(0) : 0;
  for (int slot = 0; slot < slots; ++slot)
    if (has(slot)) sum += configured(war_config_key::restrict_point_1 + slot).value_or(0);
  return sum;
}

void WarRestrictions::toggle(int slot) {
  const WAR_RESTRICT_INFO* row = has(slot) ? nullptr : offered(slot);
  record_.*fields[slot] = row ? row->restrictType : 0;
  if (first() == -1) record_.restrict_hardcore = 0;
}

void WarRestrictions::toggleHardcore() { record_.restrict_hardcore = first() != -1 && !isHardcore(); }
