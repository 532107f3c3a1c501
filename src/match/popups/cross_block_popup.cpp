#include "match/popups/cross_block_popup.h"

#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/late_donation.h"
#include "match/popups/lotto_prize.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

namespace {

using Type = BoardBlock::Type;

const MatchPopup<popup_cross_block> lucky{"popup_cross_block", "INGAME_POPUP_LUCKY_ROAD"};
const TemplateUseOf<popup_cross_block> misery{"INGAME_POPUP_MISERY_ROAD"};

constexpr const char* clipName = "ingame_toast_alert";

// Keys of the texts, and the voice that goes with them.
struct Notice {
  const char *title = nullptr, *text = nullptr, *voice = nullptr;
};
struct CrossBlock {
  Type type;
  Notice enabled, disabled;  // `disabled` without a title: `enabled` holds for both
};
constexpr CrossBlock notices[] = {
    {Type::BT_GET_ACQUIRING,
     {"s1683", "lucky_alert_2", "LuckyRoad_map1_1"},
     {"s1908", "s1909", "LuckyRoad_map1_1a"}},
    {Type::BT_GET_BLOCK,
     {"s1684", "lucky_alert_3", "LuckyRoad_map1_2"},
     {"s1689", "s1690", "LuckyRoad_map1_2a"}},
    {Type::BT_LOTTO, {"s1685", "lucky_alert_1", "LuckyRoad_map1_3"}, {}},
    {Type::BT_GO_TAX, {"s1686", "curse_alert_1", "UnluckyRoad_map1_1"}, {}},
    {Type::BT_DONATE_BLOCK, {"s1687", "curse_alert_2", "UnluckyRoad_map1_2"}, {"s1691", "s1692"}},
    {Type::BT_TORNADO,
     {"s1688", "curse_alert_3", "UnluckyRoad_map1_3"},
     {"s1693", "s1694", "UnluckyRoad_map1_3a"}},
    {Type::BT_GO_START, {"pirate_luckyroad1_title", "pirate_luckyroad1_name", "GoStart"}, {}},
    {Type::BT_GUN_SALUTE,
     {"Mistery_LuckyRoad_title_1", "Mistery_LuckyRoad_desc_1", "Salut"},
     {"Mistery_LuckyRoad_title_1error", "Mistery_LuckyRoad_desc_1error"}},
    {Type::BT_PANDORA_BOX,
     {"Mistery_CurseRoead_title_1", "Mistery_CurseRoead_desc_1", "Pandora"},
     {"Mistery_CurseRoead_title_1error", "Mistery_CurseRoead_desc_1error"}},
    {Type::BT_ROBBERY,
     {"map6_19", "summer_map_ability_desc_3", "StealCity"},
     {"map6_19", "summer_map_ability_desc_3_error"}},
    {Type::BT_GO_TAROT,
     {"go_tarot_enable_title", "go_tarot_enable_desc", "LuckyRoad_map1_2"},
     {"go_tarot_disable_title", "go_tarot_disable_desc", "LuckyRoad_map1_2a"}},
    {Type::BT_GO_SPECIAL_BLOCK, {"go_hologram_title", "go_hologram_desc"}, {}},
    {Type::BT_GET_BLOCK_BY_COUNT,
     {"빈땅 획득 제목", "빈땅 획득 내용", "LuckyRoad_map1_1"},
     {"빈땅 없음 제목", "빈땅 없음 내용", "LuckyRoad_map1_1a"}},
};

Notice noticeOf(int32_t blockType, bool enable) {
  for (const CrossBlock& block : notices)
    if (block.type == blockType) return enable || !block.disabled.title ? block.enabled : block.disabled;
  return {};
}

// The effect on the block, for the two types that have one: fireworks and spirits.
const char* effectOf(int32_t blockType) {
  if (blockType == Type::BT_GUN_SALUTE) return "block_ani/eff_gun_salute";
  return blockType == Type::BT_PANDORA_BOX ? "block_ani/eff_pandora_box" : nullptr;
}

}  // namespace

void popup_cross_block::Show(int32_t blockType, bool enable) {
  object().setActive(true);
  const Notice notice = noticeOf(blockType, enable);
  if (notice.title) {
    title_->setText(strings().GetString(notice.title));
    std::string text = strings().GetString(notice.text);
    if (blockType == Type::BT_DONATE_BLOCK && enable && donatesAtRandom(main()))
      text = strings().GetString("school_speicalblock_alert_desc");
    if (blockType == Type::BT_LOTTO)
      text = text::format(text, StringManager::GetStringFromMoney(lottoPrize(main())));
    text_->setText(text);
  }
  if (notice.voice) SoundManager::PlayEffect(std::string("Voice_Ingame_") + notice.voice);
  if (const char* const effect = enable ? effectOf(blockType) : nullptr) {
    const auto* block = main().GetBlock(static_cast<Type>(blockType));
    const auto place = block && !main()._regionMap.empty() ? main()._regionMap.at(block->Id()) : nullptr;
    if (const auto shown = place ? place->find(effect) : nullptr) util::DelayDeactiveByEffectAlive(shown);
  }
  stop("close");  // the last one may still be there
  start(close(enable), "close");
}

engine::Routine popup_cross_block::close(bool enable) {
  const engine::Ref<engine::ClipPlayer> player = object().get<engine::ClipPlayer>();
  if (const auto clip = player ? player->state(clipName) : nullptr) {
    player->stop(clipName);
    clip->speed = 1;
    player->play(clipName);
  }
  co_await engine::seconds(3);
  popups().ResetCurPopup(*this);
  co_await util::WaitAnimationReverse(player, clipName);
  main().OnCrossBlock(enable);
  object().setActive(false);
}
