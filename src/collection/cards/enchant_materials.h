// The materials that enchant a card or put its owner's name on it. Each dries up at a time of its own, so
// each is a record of its own.
#pragma once

#include "core/time_window.h"
#include "data/records/rows_skillcard.h"
#include "items/icons/item_parts.h"
#include "items/owned/skill_card.h"
#include "ui/countdown.h"
#include "ui/rows.h"
#include "ui/tab_binders.h"

struct MaterialInfo {
  enum Type : int32_t { ink, namePlate };  // ITEM_SKILL_ENCHANT_MATERIAL::type
  explicit MaterialInfo(const USER_ITEM_OTHER& record);
  static std::vector<MaterialInfo> owned();  // with those that have dried up

  int64_t seq() const { return item.seq; }
  bool isExpired() const;
  bool isForEdition() const { return row->type == namePlate; }
  bool isBonusFor(const SkillCard& card) const;
  int32_t expFor(const SkillCard& card) const;  // a bonus counts in whole hundreds: 250% works as 200%
  std::string icon() const;
  bool operator==(const MaterialInfo& other) const { return seq() == other.seq(); }

  USER_ITEM_OTHER item;
  const ITEM_SKILL_ENCHANT_MATERIAL* row;  // an empty row for a material that the table lacks
};

// Sorts materials: those that do most for the card come first, then those that dry up sooner. Here a bonus
// counts as it is written, not in whole hundreds.
std::vector<MaterialInfo> rankedFor(const SkillCard& card, std::vector<MaterialInfo> materials);

std::string materialTimeText(int64_t secondsLeft);
std::string materialCountText();  // how many materials the player has and may have

struct EnchantMaterialInfo : ListRow<MaterialInfo> {
  static constexpr const char* templatePath = "Prefab/GUI/Skill/SKILL_UI_ENCHANT_MATERIAL";

  void Show(const MaterialInfo& material) override;
  void SetToggle(bool select) { select_->setActive(select); }

 private:
  Bound<widget::Texture> icon_{this, "img/img_item"}, sub_icon_{this, "img/img_ecraft"};
  Bound<widget::Label> title_{this, "img/title"};
  Countdown limit_time_{this, "img/Label_limit_time"};
  items::Part select_{this, "select"};
};

// The list at the right with its header ("frames/material_list"), for enchanting and for selling.
class MaterialShelf {
 public:
  enum Key { byKind, byTime };

  explicit MaterialShelf(engine::Component* owner) : owner_(owner) {}
  void bind(std::function<void(Key)> sortTapped);
  void showOrder(Key inForce, bool kindGoesUp, bool timeGoesUp) const;
  void slideIn() const;
  void set(std::vector<MaterialInfo> materials);
  bool hasExpired() const;  // true once another material has dried up since the list was shown

 private:
  engine::Component* owner_;
  items::Part kindButton_{owner_, "inventory/tab/btn_type"}, timeButton_{owner_, "inventory/tab/btn_date"},
      countButton_{owner_, "inventory/tab/btn_material_inventory"};
  Bound<widget::Label> inventory_count_{owner_, "inventory/tab/btn_material_inventory/label_inventory_count"};
  UIDefine::SortButton sorts_[2];
  int64_t lessLimitTime_ = TimeWindow::endless;

 public:
  Rows<EnchantMaterialInfo> rows{owner_, "inventory/ScrollView", EnchantMaterialInfo::templatePath};
};
