// The steps of tutorials on the card screen. The cards that they show are placeholders, whose serial numbers
// count down from the greatest one.
#include "app/game_global.h"
#include "collection/cards/enchant_tab.h"
#include "collection/cards/gui_skill.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/skill_cards.h"
#include "net/messages/story.h"
#include "tutorial/lessons/local_reply.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/present_screen.h"

namespace {

constexpr int64_t dummy = INT64_MAX - 1;
// How many placeholders a draw shows; their serial numbers are those just below `dummy`.
constexpr int64_t drawn = 6;

// Throws for an id that no table knows.
USER_ITEM_SKILL placeholder(int64_t seq, const PhaseArguments& args, size_t place) {
  const auto id = static_cast<int32_t>(args.number(place));
  if (!tables().GetItemInfo<ITEM_SKILLCARD>(id))
    throw std::invalid_argument("GetItemInfo Error:" + std::to_string(id));
  return {.seq = seq, .iteminfo_skill_ID = id, .limittime = -1};
}

void showNewest(GUIskill& cards) { cards.SortBy(UIDefine::SORT_STATE::NEW_DESCENDING, false); }

void addDrawn(GUIskill& cards, const PhaseArguments& args) {
  for (int64_t i = 0; i < drawn; ++i) {
    try {
      const USER_ITEM_SKILL card = placeholder(dummy - 1 - i, args, i + 1);
      if (!inventory().HasSkillCard(card.seq)) inventory().AddSkillCard(card);
    } catch (const std::invalid_argument& error) {
      MLog::LogError("CLIENT_SKILL_GACHA_6EA " + std::to_string(i) + ": " + error.what());
    }
  }
  showNewest(cards);
}

void showEnchanted(const PhaseArguments& args) {
  P_GC_ENCHANT_SKILL reply;
  if (const auto card = inventory().GetSkillCard(dummy))
    reply.userItemInfo.iteminfo_skill_ID = card->iteminfo_skill_ID();
  reply.userItemInfo.seq = reply.seq_list[0] = dummy;
  reply.userItemInfo.limittime = -1;
  reply.userItemInfo.enchantCount = 1;
  reply.userItemInfo.enchantAbilityID = static_cast<int32_t>(args.number(1));
  reply.enchantMultiply[0] = 1000;
  reply.walletInfo = global().WalletInfo;
  if (const OtherItem* used = inventory().GetOtherItem(dummy))
    reply.userItemOther[0] = {.seq = used->seq, .itemtype = used->itemtype, .iteminfo_ID = used->iteminfo_ID};
  deliverLocally(std::move(reply));
}

void showOtherAbility(const PhaseArguments& args) {
  P_GC_ENCHANT_SKILL_ABILITY_CHANGE reply;
  reply.userItemInfo = placeholder(dummy, args, 2);
  reply.userItemInfo.enchantCount = 1;
  reply.userItemInfo.enchantAbilityID = static_cast<int32_t>(args.number(1));
  reply.userItemOther = {
      .seq = dummy, .itemtype = Define::ITEM_TYPE::ITEM_TYPE_SKILLENCHANT_TICKET, .iteminfo_ID = 1};
  deliverLocally(std::move(reply));
}

void custom(GUIskill& cards, const PhaseArguments& args) {
  const std::string_view what = args.text(0);
  if (what == "CLIENT_SKILL_GACHA_1EA") {
    const std::array drawnCard{placeholder(dummy, args, 1)};
    cards.OnReceive_GC_BUY_GACHA_MALL_SKILLCARD(drawnCard, -1, true, SkillCard::Create(drawnCard[0]), {});
  } else if (what == "CLIENT_SKILL_GACHA_6EA") {
    addDrawn(cards, args);
  } else if (what == "CLIENT_SKILL_SORT") {
    showNewest(cards);
  } else if (what == "CLIENT_ONLY_DISPLAY_DUMMY_CARD") {
    const auto owned = inventory().GetSkillCard(dummy);
    cards.AddDummySkillCard(owned ? owned : SkillCard::Create(placeholder(dummy, args, 1)), true);
    if (!owned) cards.RefreshEnchantInfo();
  } else if (what == "CLIENT_ADD_OTHER_ITEM") {
    inventory().AddOrUpdateOtherItem({.seq = dummy,
                                      .itemtype = static_cast<int32_t>(args.number(1)),
                                      .iteminfo_ID = static_cast<int32_t>(args.number(2)),
                                      .value = args.number(3),
                                      .limittime = now()});
  } else if (what == "CLIENT_INIT_ENCHANT_MATERIAL") {
    cards.panel<GUISkillEnchantIventory>().CreateTutorialMaterial(static_cast<int32_t>(args.number(1)));
  } else if (what == "CLIENT_SHOW_ENCHANT_RESULT") {
    showEnchanted(args);
  } else if (what == "CLIENT_REFRESH_TICKET") {
    cards.panel<GUISkillEnchant>().SetChangeAbilityCost();
  } else if (what == "CLIENT_SHOW_CHANGE_ABILITY") {
    showOtherAbility(args);
  }
}

void act(const TutorialPhase& phase) {
  GUIskill* const cards = presentScreen<GUIskill>();
  if (!cards) return;
  if (phase.type == TUTORIAL_PHASE_TYPE::SCROLL_ENABLE)
    cards->SetScrollEnable(phase._argList.text(0) == "TRUE");
  if (phase.type == TUTORIAL_PHASE_TYPE::CUSTOM) custom(*cards, phase._argList);
}

void received(const P_GC_USE_TUTORIAL& reply, std::string_view) {
  const TUTORIAL_INFO* row = tables().GetTutorial(reply.tutorialIndex);
  if (!row) return;
  const std::string_view lesson = row->configFileName;
  const USER_ITEM_SKILL& given = reply.userItemInfo_skill;
  if (lesson == "tutorial_skillcard_mix") {
    for (int64_t i = 0; i <= drawn; ++i) inventory().RemoveSkillCard(dummy - i);
    P_GC_MIX_SKILLCARD mixed;  // its store adds the card
    mixed.userItemInfo = given;
    mixed.walletInfo = global().WalletInfo;
    mixed.userItemTicketInfo = reply.userItemInfo_other;
    if (given.seq > 0) deliverLocally(std::move(mixed));
    return;
  }
  if (lesson != "tutorial_skillcard_gacha" && lesson != "tutorial_skillcard_enchant") return;
  if (lesson == "tutorial_skillcard_enchant") inventory().RemoveSkillCard(dummy);
  if (reply.userItemInfo_other.seq > 0) inventory().UpdateOtherItem(reply.userItemInfo_other);
  if (given.seq > 0) inventory().AddSkillCard(given);
  GUIskill* const cards = presentScreen<GUIskill>();
  if (!cards) return;
  showNewest(*cards);
  if (lesson != "tutorial_skillcard_enchant") return;
  auto& tab = cards->panel<GUISkillEnchant>();
  tab.IsTutorial = false;
  tab.OnNotSelectState();
}

void skipped(std::string_view lesson) {
  if (lesson == "tutorial_skillcard_enchant") {
    // An ink or a ticket that was to be used up next. The server knows neither.
    inventory().RemoveOtherItem(dummy);
    if (GUIskill* const cards = presentScreen<GUIskill>()) cards->panel<GUISkillEnchant>().IsTutorial = false;
  }
  if (lesson != "tutorial_skillcard_mix") return;
  for (int64_t i = 1; i <= drawn; ++i) inventory().RemoveSkillCard(dummy - i);
}

const SceneActs acts{SceneFlow::SCENE::SCENE_SKILL, act, received, skipped};

}  // namespace
