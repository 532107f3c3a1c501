#include "guild/shared/raid_item_list.h"

#include "app/guild_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "guild/shared/raid_teams.h"
#include "items/icons/alltype_icon.h"
#include "items/loadouts/loadout_item.h"
#include "items/owned/inventory.h"
#include "rules/dice_rules.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"

namespace {

using enum Define::ITEM_TYPE::Type;

const TemplateClass<GuildRaidEquipItem> registered{"GuildRaidEquipItem", "TESTMODE_ITEM_LIST"};

template <class Lent>
const Lent* lentBy(int64_t account, const std::map<int64_t, Lent>& all) {
  const auto found = all.find(account);
  return found != all.end() && found->second.IsVaild() ? &found->second : nullptr;
}

}  // namespace

// --- an item

std::shared_ptr<Goods> RaidItem::goods() const {
  if (itemType != ITEM_TYPE_GOODS || seq < 1) return nullptr;
  if (lender == 0) return inventory().GetGoods(seq);
  const auto* lent = lentBy(lender, guild()._dicGuildRaidGoodsItem);
  return lent && lent->goods.seq == seq ? Goods::Create(lent->goods) : nullptr;
}

std::shared_ptr<SkillCard> RaidItem::card() const {
  if (itemType != ITEM_TYPE_SKILLCARD || seq < 1) return nullptr;
  if (lender == 0) return inventory().GetSkillCard(seq);
  const auto* lent = lentBy(lender, guild()._dicGuildRaidSkillItem);
  return lent && lent->skill.seq == seq ? SkillCard::Create(lent->skill) : nullptr;
}

bool RaidItem::isBanned() const {
  if (const auto worn = goods()) return raid::isBanned(itemType, worn->_type());
  const auto held = card();
  return held && raid::isBanned(itemType, held->skillCardInfo()->type);
}

// --- its row

void GuildRaidEquipItem::Show(const RaidItem& item) {
  auto& icon = ITEM_alltype_icon::at(*icon_);
  const auto show = [&](const ITEM_alltype_icon::Item& face, std::string name) {
    icon.Initialize(face);
    labelName_->setText(name);
  };
  if (const auto goods = item.goods()) {
    show({.itemType = ITEM_TYPE_GOODS,
          .itemInfoID = goods->_id(),
          .transcendLevel = goods->_transcendGrade(),
          .nameTagID = goods->_userItemGoods.nameTagID},
         goods->_name());
  } else if (const auto card = item.card()) {
    const USER_ITEM_SKILL& record = card->UserItemSkill();
    show({.itemType = ITEM_TYPE_SKILLCARD,
          .itemInfoID = card->iteminfo_skill_ID(),
          .transcendLevel = card->GetTranscendLevel(),
          .nameTagID = record.nameTagID,
          .imprintID = record.imprintID,
          .imprintLevel = record.imprintLevel},
         text::of(card->skillCardInfo()->nameStrID.view()));
  } else if (item.itemType == ITEM_TYPE_CHARACTER) {
    if (const auto character = inventory().GetCharacter(item.seq, false);
        character && character->characterInfo)
      show({.itemType = ITEM_TYPE_CHARACTER,
            .itemInfoID = character->iteminfo_char_ID(),
            .grade = character->grade()},
           text::of(character->characterInfo->nameIndex.view()));
  } else if (const auto dice = inventory().GetDiceBySeq(item.seq)) {
    const ITEM_DICE* row = tables()._itemDiceMap.find(dice->iteminfo_dice_ID);
    show({.itemType = ITEM_TYPE_DICE,
          .itemInfoID = dice->iteminfo_dice_ID,
          .grade = static_cast<int32_t>(dice->enchant_value),
          .transcendLevel = ExtensionDefine::GetHoleCount(*dice)},
         row ? text::of(row->nameIndex.view()) : "");
  }
  items::setTouchable(icon.object(), false);
  bgBlack_->setActive(item.isTaken || item.isBanned());
  goSupportRegstUser_->setActive(item.lender != 0);
  const GuildUserInfo* lender = guild().GetGuildUserInfo(item.lender);
  lender_->setText(lender ? lender->nickname : "");
  items::onTap(*goInfoBtn_, *this, [this] { tellAbout(); });
}

void GuildRaidEquipItem::select(bool on, std::function<void()> equip) {
  if (const auto clips = object().get<engine::ClipPlayer>(); clips && on && !goSelect_->active())
    clips->play("testmode_btn_select");
  goSelect_->setActive(on);
  goSupportRegstUser_->setActive(!on && item().lender != 0);  // the buttons take its place
  items::onTap(*goEquipBtn_, *this, std::move(equip));
}

void GuildRaidEquipItem::tellAbout() const {
  const RaidItem& own = item();
  const bool isLent = own.lender != 0;
  const LoadoutItem shown =
      isLent ? LoadoutItem::othersOwn(own.itemType, {.card = own.card(), .goods = own.goods()})
             : LoadoutItem{.itemType = own.itemType, .seq = own.seq};
  shown.tellAbout();
}

// --- the list

void RaidItemList::show(std::string_view side, std::string_view titleKey, std::vector<RaidItem> items,
                        bool isModal) {
  side_ = side;
  selected_ = {};
  title_->setText(text::of(titleKey));
  outside_->setActive(isModal);
  for (const items::Part* way : {&close_, &outside_}) items::onTap(**way, *this, [this] { closed(); });
  rows_.tapped = [this](const RaidItem& item) {
    selected_ = {item.seq, item.lender};
    rows_.refresh();
  };
  rows_.decorate = [this](GuildRaidEquipItem& row) {
    row.select(std::pair(row.item().seq, row.item().lender) == selected_, [this, item = row.item()] {
      if (isShown_) equip(item);
    });
  };
  object().setActive(true);
  rows_.set(std::move(items));
  if (!std::exchange(isShown_, true)) start(slide("_in"), "slide");
}

void RaidItemList::hide() {
  if (!std::exchange(isShown_, false)) return;
  outside_->setActive(false);
  start(slide("_out"), "slide");
}

engine::Routine RaidItemList::slide(std::string way) {
  co_await util::WaitAnimation(object(), "GUILD_POPUP_WIDGET_" + side_ + way);
  object().setActive(isShown_);
}
