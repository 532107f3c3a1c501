/*
 * Joins each owned material record with its table row and derives from the two whether it has
 * dried up, what it is worth to a card and how it looks. MaterialShelf shows such materials with
 * sort headers and remembers the earliest time limit, which its owner polls through hasExpired to
 * know when to build the list again. The choice of order stays with the owner: the shelf reports
 * the tapped key and is told what to show.
 */
#include "collection/cards/enchant_materials.h"

#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/cards/card_features.h"
#include "items/owned/inventory.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

constexpr int32_t materialType = Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_MATERIAL;

// Shows owned() as it is, with dried-up materials and plates, and sets no tap on its rows: it is
// for looking, not for choosing.
class POPUP_skill_popup_material_inventory : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    rows_.set(MaterialInfo::owned());
    inventory_count_->setText(materialCountText());
  }

 private:
  Rows<EnchantMaterialInfo> rows_{this, "inventory/ScrollView", EnchantMaterialInfo::templatePath};
  Bound<widget::Label> inventory_count_{this, "inventory/label_inventory_count"};
};

const Popup<POPUP_skill_popup_material_inventory> popup{"POPUP_skill_popup_material_inventory"};
const TemplateClass<EnchantMaterialInfo> row{"EnchantMaterialInfo", "SKILL_UI_ENCHANT_MATERIAL"};

}  // namespace

MaterialInfo::MaterialInfo(const USER_ITEM_OTHER& record)
    : item(record), row(tables().GetSkillEnchantMaterial(record.iteminfo_ID)) {
  // row is never null, so other code reads it unchecked. The empty row is static because copies of
  // a MaterialInfo carry the bare pointer; icon, rankedFor and EnchantMaterialInfo::Show know it
  // by an id below 1.
  static const ITEM_SKILL_ENCHANT_MATERIAL unknown;
  if (!row) row = &unknown;
}

std::vector<MaterialInfo> MaterialInfo::owned() {
  std::vector<MaterialInfo> all;
  for (const OtherItem* record : inventory().GetOtherItemList(materialType)) all.emplace_back(*record);
  return all;
}

// The moment of the limit itself counts as dried up, just as in hasExpired. If the two differed
// there, the tab would find something expired, rebuild the list with it still in, and do so again
// in the next frame.
bool MaterialInfo::isExpired() const { return now() >= item.limittime; }

bool MaterialInfo::isBonusFor(const SkillCard& card) const {
  return row->group == card.enchant_material_bonus_group() && tables().GetEnchantMaterialGroup(row->group);
}

int32_t MaterialInfo::expFor(const SkillCard& card) const {
  // The integer division comes first: 30 exp at 250 gives 30 * 2 = 60, while rankedFor weighs the
  // same material as 75.
  return row->exp * (isBonusFor(card) ? card.enchant_material_bonus_multiply() / 100 : 1);
}

std::string MaterialInfo::icon() const {
  return row->id > 0 ? StringManager::GetTextureNameFromItemType(item.itemtype, item.iteminfo_ID) : "";
}

std::vector<MaterialInfo> rankedFor(const SkillCard& card, std::vector<MaterialInfo> materials) {
  std::erase_if(materials, [](const MaterialInfo& material) { return material.row->id < 1; });
  // The smallest tuple comes first, hence the minus: 50 exp with a bonus of 250 gives -12500 and
  // goes before 100 exp without one at -10000. Equal worth is settled by the nearer time limit,
  // then by having the bonus; the stable sort leaves full ties in the order given.
  std::ranges::stable_sort(materials, {}, [&](const MaterialInfo& material) {
    const bool isBonus = material.isBonusFor(card);
    const int64_t percent = isBonus ? card.enchant_material_bonus_multiply() : 100;
    return std::tuple(-percent * material.row->exp, material.item.limittime, !isBonus);
  });
  return materials;
}

std::string materialTimeText(int64_t secondsLeft) {
  return secondsLeft > 0 ? strings().TimeToStrDayOrHourMin(secondsLeft)
                         : text::of("enchant_material_expired");
}

std::string materialCountText() {
  return text::format("[CCFF58FF]{0}[-]/{1}", inventory().GetOtherItemCount(materialType, -1),
                      tables()._skillEnchantInfo->inventoryCount);
}

void EnchantMaterialInfo::Show(const MaterialInfo& material) {
  const auto show = [](widget::Texture& picture, const std::string& path) {
    picture.object().setActive(!path.empty());
    if (!path.empty()) picture.setPath(path);
  };
  show(*icon_, material.icon());
  show(*sub_icon_, enchantGroupPicture(material.row->group));
  title_->setText(material.row->id > 0 ? text::of(material.row->nameStringIndex.view()) : "");
  limit_time_.until(material.item.limittime, materialTimeText);
  SetToggle(false);
}

void MaterialShelf::bind(std::function<void(Key)> sortTapped) {
  sorts_[byKind].Init(*kindButton_);
  sorts_[byTime].Init(*timeButton_);
  items::onTap(*kindButton_, *owner_, [=] { sortTapped(byKind); });
  items::onTap(*timeButton_, *owner_, [=] { sortTapped(byTime); });
  items::onTap(*countButton_, *owner_, [] {
    PopupManager::ShowPopupEx({.popupType = PopupType::SKILLCARD_ENCHANT_MATERIAL_INVENTORY});
  });
}

void MaterialShelf::showOrder(Key inForce, bool kindGoesUp, bool timeGoesUp) const {
  for (const Key key : {byKind, byTime}) {
    sorts_[key].SetEnable(key == inForce);
    sorts_[key].SetArrowUp(key == byKind ? kindGoesUp : timeGoesUp);
  }
}

void MaterialShelf::slideIn() const { owner_->object().get<engine::ClipPlayer>()->play("slide_in"); }

void MaterialShelf::set(std::vector<MaterialInfo> materials) {
  // Starts from endless on each call, so an empty list has no limit to wait for. Limits of 500,
  // 300 and 900 leave 300. This has to be done before the materials are moved into the rows.
  lessLimitTime_ = TimeWindow::endless;
  for (const MaterialInfo& material : materials)
    lessLimitTime_ = std::min(lessLimitTime_, material.item.limittime);
  rows.set(std::move(materials));
  inventory_count_->setText(materialCountText());
}

bool MaterialShelf::hasExpired() const { return now() >= lessLimitTime_; }
