#include "lobby/test_mode/test_rows.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/icons/user_widgets.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/owned/character.h"
#include "items/player_display.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Kind = TEST_MODE_SETTING_STATE;
using Type = Define::ITEM_TYPE;

const TemplateClass<TestModeItem> itemRow{"TestModeItem", "TESTMODE_ITEM_LIST"};
const TemplateClass<ITEM_ladder_ranker_list> rankerRow{"ITEM_ladder_ranker_list", "LADDER_RANKER_LIST"};

}  // namespace

// Every item has its row in the tables, as the lists offer no others.
void TestModeItem::Show(const TestItem& item) {
  auto& icon = ITEM_alltype_icon::at(*icon_);
  const auto show = [&](int32_t type, int64_t grade, std::string_view name) {
    icon.Initialize({.itemType = type, .itemInfoID = item.id, .grade = static_cast<int32_t>(grade)});
    labelName_->setText(text::of(name));
  };
  if (item.kind == Kind::SKILLCARD)
    show(Type::ITEM_TYPE_SKILLCARD, -1, tables()._itemSkillCardMap.find(item.id)->nameStrID);
  else if (item.kind == Kind::CHARACTER)
    show(Type::ITEM_TYPE_CHARACTER, testCharacter(item.id).grade,
         tables()._itemCharacterMap.find(item.id)->nameIndex);
  else if (item.kind == Kind::GOODS)
    show(Type::ITEM_TYPE_GOODS, -1, tables()._itemGoodsMap.find(item.id)->name);
  else
    show(Type::ITEM_TYPE_DICE, testDice(item.id).enchant_value,
         tables()._itemDiceMap.find(item.id)->nameIndex);
  items::setTouchable(icon.object(), false);
  items::onTap(*goInfoBtn_, *this, [this] { OnButton_View_Info(); });
}

void TestModeItem::SelectedItem(bool isSelect, std::function<void()> equip) {
  if (const auto clips = object().get<engine::ClipPlayer>(); clips && isSelect && !goSelect_->active())
    clips->play("testmode_btn_select");
  goSelect_->setActive(isSelect);
  items::onTap(*goEquipBtn_, *this, std::move(equip));
}

void TestModeItem::OnButton_View_Info() const {
  const auto [kind, id] = item();
  if (kind == Kind::SKILLCARD) {
    POPUP_common_popup_skill_large::Show(SkillCard::Create(testCard(id)), {});
  } else if (kind == Kind::GOODS) {
    POPUP_goods_popup_info::Show({._goods = Goods::Create(testGoods(id)), ._isOnlyOkBtn = true});
  } else if (kind == Kind::CHARACTER) {
    const int32_t grade = testCharacter(id).grade;
    PopupManager::ShowPopupEx({.popupType = PopupType::COMPLETE_CHARACTER_INFO,
                               .arg = CharacterArgData{._char_item_info_id = id,
                                                       ._grade = grade,
                                                       ._level = Character::MaxLevel(grade),
                                                       ._hiddenCardID = -1}});
  } else {
    PopupManager::ShowPopupEx({.popupType = PopupType::DICE_INFO, .arg = OwnedDiceArg{testDice(id)}});
  }
}

void ITEM_ladder_ranker_list::Show(const TestRanker& ranker) {
  const UserInfo& user = ranker.user;
  util::showNameOf(*lblGuildName_, user._userkey64, util::guildNameOf(user));
  util::showNameOf(*lblNick_, user._userkey64, user.nickname);
  ITEM_UserPic& picture = ITEM_UserPic::at(*itemUserPic_);
  picture.Refresh(user);
  picture.ShowUserInfoPopupFlag(user.userkey() >= 0);
  goGradeLadder_->setActive(ranker.rank != -1);
  util::SetRank(*goGradeLadder_, ranker.rank);
}
